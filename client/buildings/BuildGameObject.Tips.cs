using System.Collections;

namespace Town;

// What hangs over a building: that it waits for a task, that it can become something better, and how good it is already.
public partial class BuildGameObject
{
    const int WAITS_FOR_TASK = -2;

    readonly PooledHud taskHud = new("npc_task_ui_manual"), hud_building_change_tips = new("hud_building_change_tips"), hud_building_level_info = new("hud_building_level_info");
    bool canChange, _watchesBag;

    public bool NeedShowTaskHud() => m_data.status == WAITS_FOR_TASK && !StoryDataManager.Instance.IsCurrentStoryPlaying() && !ZOZire.moduleOtherUser.Viewing && !m_data.IsInFog() && this.Exists();

    public void RefreshTaskHud()
    {
        if (NeedShowTaskHud()) ShowTaskHud();
        else HideTaskHud();
    }

    public void ShowTaskHud() => taskHud.Show(this, _ =>
    {
        StartRoutine(UpdateTaskHudPos());
        RefreshTaskHud();
    });

    public void HideTaskHud()
    {
        taskHud.Hide();
        StopRoutine(nameof(UpdateTaskHudPos));
    }

    IEnumerator UpdateTaskHudPos()
    {
        while (taskHud.Piece is { } bubble)
        {
            bubble.LocalPosition = GetUIPosition(false, false, 300, false);
            yield return null;
        }
    }

    // ---- the change into something better

    void ShowChangeTips()
    {
        canChange = ZOZire.moduleTpl.GetMapBuildingChangeTpl(m_data.resource_id) is not null;
        if (canChange && !_watchesBag)
        {
            _watchesBag = true;
            EventManager.Instance.RegisterEvent(EventConfig.BAG_INFO_UPDATE, RefreshBuildingChangeTips);
        }
        RefreshChangeHud();
        RefreshLevelStar();
    }

    void HideChangeTips()
    {
        hud_building_change_tips.Hide();
        hud_building_level_info.Hide();
        if (_watchesBag) EventManager.Instance.UnRegisterEvent(EventConfig.BAG_INFO_UPDATE, RefreshBuildingChangeTips);
        _watchesBag = false;
    }

    public void RefreshChangeHud()
    {
        if (canChange)
            hud_building_change_tips.Show(this, tip =>
            {
                EventListener.Get(tip).onClick = _ => MapManager.Instance.OnClickSceneObj(this, show_nearby: true);
                tip.Get<hud_building_change_tips>()?.SetData(this);
                RefreshTips(false);
            });
        if (ZOZire.moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.GetParam("level") is { Length: > 0 }) hud_building_level_info.Show(this, _ => RefreshLevelStar());
    }

    public void RefreshLevelStar() => hud_building_level_info.Piece?.GetBelow<ObjBuildingChangeNode>(inactiveToo: true)?.ShowStarLevel(m_data.resource_id, this);

    void RefreshBuildingChangeTips(object?[] all_params) => RefreshTips(false);
}
