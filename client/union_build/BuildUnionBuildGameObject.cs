/*
 * Keeps the model and bubble of the shared building on the map in step with moduleUnionBuild,
 * which holds the state. Listeners set up in Init redraw the bubble and set the model's name, and
 * RefreshTips and FillBubble hand the current ShowType to HudUnionBuild. The building's resource
 * id, as text, is the key in the module's calls and events.
 */
namespace Town;

/// <summary>The building that all players put up together, on the map. Its bubble says that a chest waits, or else that the player has
/// something to give.</summary>
[ForBuildings(BuildType.UnionBuild)]
public sealed class BuildUnionBuildGameObject() : BuildWithBubble("hud_union_build",
    BubbleRule.Built | BubbleRule.OutOfFog | BubbleRule.AtHome, (moduleUnionBuild, ModuleUnionBuild.EVENT_SCORE_REWARD),
    (moduleUnionBuild, ModuleUnionBuild.EVENT_SCORE_CHANGED), (moduleUnionBuild, ModuleUnionBuild._EVENT_PLAY_FINISHED),
    (null, EventConfig.BAG_INFO_UPDATE))
{
    string Kind => $"{m_data.resource_id}";

    /// <summary>
    /// A waiting chest wins: with a chest to open and goods to give as well, the result is Rewards.
    /// </summary>
    HudUnionBuild.ShowType _GetShowType() =>
        moduleUnionBuild.IsRewardsAvaiable(Kind) ? HudUnionBuild.ShowType.Rewards
        : moduleUnionBuild.IsItemsAvaiable(Kind) ? HudUnionBuild.ShowType.Items
        : HudUnionBuild.ShowType.None;

    protected override bool HasSomethingToDo => _GetShowType() != HudUnionBuild.ShowType.None;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleUnionBuild, ModuleUnionBuild.EVENT_STAGE_CHANGED, (_, param) =>
        {
            if (param[0] as string != Kind) return;
            RefreshTips(false);
            SetModelName(m_data.GetResName());
        });
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, param) =>
        {
            // Matched by the id of this object on the map, not by Kind; an event without
            // parameters gives an empty text and is passed over.
            if ($"{param.FirstOrDefault()}" != $"{m_data.id}") return;
            RefreshTips(false);
            if (m_data.IsFinished) moduleUnionBuild.GetUnionBuildData(Kind).Forget();
        });
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        // The base may have left no bubble, and then there is nothing to fill.
        if (Bubble is { } bubble) FillBubble(bubble);
    }

    protected override void FillBubble(Node bubble)
    {
        base.FillBubble(bubble);
        bubble.Get<HudUnionBuild>()!.Refresh(_GetShowType());
    }

    protected override string Grown(BaseGameObjectData data) =>
        Numbered("_stage", moduleUnionBuild.GetUnionBuildStage($"{data.resource_id}"));

    public override void OnClick() => UnionBuildView.Show(Kind);
}

/// <summary>The bubble over the building that all players put up together.</summary>
public sealed class HudUnionBuild : Component
{
    public enum ShowType { None, Items, Rewards }

    public Node imageItems, imageRewards;

    public void Refresh(ShowType type)
    {
        // None matches neither picture, so both are hidden.
        imageItems.SetActive(type == ShowType.Items);
        imageRewards.SetActive(type == ShowType.Rewards);
    }
}
