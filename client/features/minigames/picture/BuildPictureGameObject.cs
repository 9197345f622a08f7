namespace Town;

/// <summary>The building of a jigsaw puzzle: torn pictures, one after the other; its status is the number of the current one.
/// After the last one it opens the fog around it, if its table says so.</summary>
[ForBuildings(BuildType.Picture)]
public sealed class BuildPictureGameObject() : BuildWithBubble("hud_picture_info", BubbleRule.OutOfFog | BubbleRule.AtHome,
    (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE), (moduleUser, ModuleUser.EVENT_PICTURE_UPDATE))
{
    /// <summary>The current picture; "" when all are done.</summary>
    string PictureId =>
        m_data.status > 0
            ? moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.pictures.ElementAtOrDefault(m_data.status - 1) ?? ""
            : "";

    int Pieces => moduleUser.GetPictureData(PictureId)?.fragments.Length ?? 0;

    protected override bool HasSomethingToDo => Pieces > 0;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        Begin();
        Listen(EventConfig.EVENT_FOG_UNLOCK, param => { if (param is [int id] && id == m_data.id) Learn(); });
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE,
            (_, param) => { if (param is [string id, ..] && id == $"{m_data.id}") Begin(); });
    }

    void Begin()
    {
        if (PictureId == "") CheckUnlockFog();
        else Learn();
    }

    /// <summary>Gives the player the first pieces as soon as the building is out of the fog.</summary>
    void Learn()
    {
        if (PictureId != "" && moduleUser.GetPictureData(PictureId) is null && !m_data.IsInFog())
            moduleUser.InitPicture(PictureId).Forget();
    }

    void CheckUnlockFog()
    {
        if (moduleTpl.GetMapBuildingTpl(m_data.resource_id) is not { unlockFog: not 0 }) return;
        var found = new MapManager.TriggerParams();
        if (FogManager.Instance.CheckUnlockFog(m_data, found) && FogManager.Instance.GetFogData() is { } fog)
            moduleMap.SetFogData(moduleMap.curMapId, Convert.ToBase64String(fog), found);
    }

    protected override void FillBubble(Node bubble)
    {
        base.FillBubble(bubble);
        bubble.GetBelow<Text>(inactiveToo: true)?.Value = $"{Pieces}";
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        if (Bubble is { } bubble) FillBubble(bubble);
    }

    public override bool AnswersUnfinished => true;

    protected override bool HasStages(MapBuildingConfig row) =>
        base.HasStages(row) || moduleTpl.GetMapBuildingParamTpl(row.id) is { pictures: not [""] };

    public override void OnClick()
    {
        if (PictureId != "" && !m_data.IsInFog() && !moduleOtherUser.Viewing) PictureView.Show(PictureId, $"{m_data.id}", showOnly: false);
        else base.OnClick();
    }
}
