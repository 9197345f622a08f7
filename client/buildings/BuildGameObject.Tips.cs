/*
 * Shows, refreshes and hides three pooled labels: Init decides on the one for the task, InitAfter
 * on the other two through ShowChangeTips. The callbacks given to Show fill a label or check its
 * condition again. RefreshTips settles whether the change tip is visible, also on each
 * BAG_INFO_UPDATE.
 */
namespace Town;

// The labels over a building: that it waits for a task, that it can be changed into a better one, and its level.
public partial class BuildGameObject
{
    const int WAITS_FOR_TASK = -2;

    readonly PooledHud taskHud = new("npc_task_ui_manual"), hud_building_change_tips = new("hud_building_change_tips"),
        hud_building_level_info = new("hud_building_level_info");
    bool canChange;

    public bool NeedShowTaskHud() =>
        m_data.status == WAITS_FOR_TASK && !StoryDataManager.Instance.IsCurrentStoryPlaying() && !moduleOtherUser.Viewing
        && !m_data.IsInFog() && this.Exists();

    public void RefreshTaskHud()
    {
        if (NeedShowTaskHud()) ShowTaskHud();
        else HideTaskHud();
    }

    /// <summary>
    /// The callback checks the condition again, so a label that is no longer needed by then gets
    /// hidden.
    /// </summary>
    public void ShowTaskHud() => taskHud.Show(this, _ => RefreshTaskHud());

    public void HideTaskHud() => taskHud.Hide();

    // ---- the change into something better

    void ShowChangeTips()
    {
        // Listens only when canChange turns from false to true, so a repeated call adds no second
        // listener; Clear sets it back to false.
        bool couldChange = canChange;
        canChange = moduleTpl.GetMapBuildingChangeTpl(m_data.resource_id) is not null;
        if (canChange && !couldChange) Listen(EventConfig.BAG_INFO_UPDATE, RefreshBuildingChangeTips);
        RefreshChangeHud();
        RefreshLevelStar();
    }

    public void RefreshChangeHud()
    {
        if (canChange)
            hud_building_change_tips.Show(this, tip =>
            {
                tip.Get<hud_building_change_tips>()?.SetData(this);
                // RefreshTips returns early while the tip has no piece, so it must run from here.
                RefreshTips(false);
            });
        // Doesn't depend on canChange: a building with no further change still shows its level.
        if (moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.level is not null)
            hud_building_level_info.Show(this, _ => RefreshLevelStar());
    }

    public void RefreshLevelStar() =>
        hud_building_level_info.Piece?.GetBelow<ObjBuildingChangeNode>(inactiveToo: true)?.ShowStarLevel(m_data.resource_id, this);

    void RefreshBuildingChangeTips(object?[] all_params) => RefreshTips(false);
}
