namespace Town;

/// <summary>A statue that takes gifts, and offers a choice of blessings for each one. In the game it is a night-light.</summary>
[ForBuildings(BuildType.GMineGod)]
public sealed class BuildGuildMineGodGameObject() : BuildWithBubble("hud_gmgod_tips",
    BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved, (null, EventConfig.BAG_INFO_UPDATE))
{
    /// <summary>Whether the player has something that it wants.</summary>
    protected override bool HasSomethingToDo =>
        !m_data.IsFinished && moduleTpl.GetMapBuildingTpl(m_data.resource_id) is { stageCost1: [var cost, ..] }
        && moduleTpl.GetMapBuildingCostTpl(cost) is { costIds: [var present, ..] } && moduleItem.GetItemCount(present) > 0;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!moduleOtherUser.Viewing) Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, param) =>
        {
            if ($"{param.FirstOrDefault()}" == $"{GetID()}") CheckPopBuffView();
        });
    }

    bool CheckPopBuffView()
    {
        string mapId = moduleMap.curMapId;
        string itemId = $"{GetID()}";
        if (moduleGuildMine.GetBuildingBuffData(mapId, itemId) is null) return false;
        GuildMineBuffView.Show(mapId, itemId, isProfiteer: false);
        return true;
    }

    protected override void FillBubble(Node bubble) => bubble.OnTap(() => MapManager.Instance.OnClickSceneObj(this));

    public override void OnClick()
    {
        if (!CheckPopBuffView()) base.OnClick();
    }
}

/// <summary>A lamp that gives a blessing when it is lit: for a while, maps have no fog.</summary>
[ForBuildings(BuildType.GMineAddBuff)]
public sealed class BuildGuildMineAddBuffGameObject() : BuildWithBubble("hud_lighthouse_tips",
    BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved)
{
    protected override bool HasSomethingToDo => !m_data.IsFinished;

    protected override void FillBubble(Node bubble) => bubble.OnTap(() => MapManager.Instance.OnClickSceneObj(this));
}

/// <summary>The profiteer (Orlo, asleep), who exchanges blessings. His bubble shows until he has traded.</summary>
[ForBuildings(BuildType.GMineProfiteer)]
public sealed class BuildGuildMineProfiteerGameObject() : BuildWithBubble("hud_profiteer_tips",
    BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved, (moduleGuildMine, ModuleGuildMine.EVENT_BUFF_UPDATE))
{
    protected override bool HasSomethingToDo => !m_data.IsFinished && moduleGuildMine.GetForeverBuffList(isProfitter: true).Count > 0;

    public override void OnClick()
    {
        string mapId = moduleMap.curMapId;
        string itemId = $"{GetID()}";
        if (m_data.status != Construction.UNUSED) base.OnClick();
        else if (moduleGuildMine.GetProfiteerBuffData(mapId, itemId) is not null) GuildMineBuffView.Show(mapId, itemId, isProfiteer: true);
        else GuildMineProfiteerView.Show(mapId, itemId);
    }
}

/// <summary>The magic mirror, which exchanges the map of a stage ahead, once.</summary>
[ForBuildings(BuildType.GMineMagicMirror)]
public sealed class BuildGuildMineMirrorGameObject() : BuildWithBubble("hud_mirror_tips",
    BubbleRule.OutOfFog | BubbleRule.AtHome | BubbleRule.NotMoved, (moduleGuildMine, ModuleGuildMine.EVENT_MIRROR_UPDATE))
{
    protected override bool HasSomethingToDo => !m_data.IsFinished;

    public override void OnClick()
    {
        if (m_data.status == Construction.UNUSED) GuildMineMirrorView.Show($"{GetID()}", $"{m_data.resource_id}");
        else base.OnClick();
    }
}
