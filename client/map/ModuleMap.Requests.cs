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

    static JObject Body(object start, MapManager.TriggerParams found)
    {
        var body = (JObject)Json.Token(start);
        body.Merge(Json.Token(Found(found)));
        return body;
    }

    /// <summary>Sends a request that names an object of the current map and nothing else, as most do.</summary>
    Task<T?> Ask<T>(string op, object itemId) where T : class =>
        ZOZire.moduleNet.SendAsync<T>(new { op, mapId = curMapId, itemId = $"{itemId}" });

    async Task<bool> Ask(string op, object itemId) =>
        await ZOZire.moduleNet.SendAsync(new { op, mapId = curMapId, itemId = $"{itemId}" }) is not null;

    /// <summary>Whether this request has been sent for this object and hasn't been answered yet.</summary>
    static bool IsAsked(string op, object itemId) => ZOZire.moduleNet.IsWaitingProto(new { op, itemId = $"{itemId}" });

    /// <summary>Posts an event a little later: counters wait until what was won has flown there.</summary>
    static void AnnounceLater(string name) => TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(name), 0.3f);
}
