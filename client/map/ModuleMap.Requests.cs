namespace Town;

// What the requests of this class have in common.
public partial class ModuleMap
{
    /// <summary>What was found when fog opened, in the form in which every request that opens fog sends it.</summary>
    sealed record FoundInFog(string[] traderIdList, string[] interactiveTargetIdList,
        ReqCommon.UnlockItemData[] findItemData, string storyId);

    static FoundInFog Found(MapManager.TriggerParams found) => new(
        [.. found.triggered_trader_id_list.Select(static id => $"{id}")],
        [.. found.triggered_interactive_target_ids.Select(static id => $"{id}")],
        [.. found.triggered_task_item_data],
        found.triggered_story_id > 0 ? $"{found.triggered_story_id}" : "");

    /// <summary>Posts an event a little later: counters wait until what was won has flown there.</summary>
    static void AnnounceLater(string name) => TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(name), 0.3f);
}
