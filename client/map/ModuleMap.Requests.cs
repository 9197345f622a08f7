namespace Town;

// What the requests of this class have in common.
public partial class ModuleMap
{
    /// <summary>What an opening of the fog has found, as every request that opens fog carries it.</summary>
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

    /// <summary>Most requests name an object of the current map and nothing else.</summary>
    Task<T?> Ask<T>(string op, object itemId) where T : class =>
        ZOZire.moduleNet.SendAsync<T>(new { op, mapId = curMapId, itemId = $"{itemId}" });

    async Task<bool> Ask(string op, object itemId) =>
        await ZOZire.moduleNet.SendAsync(new { op, mapId = curMapId, itemId = $"{itemId}" }) is not null;

    /// <summary>The same has been asked for this object and there is no answer yet.</summary>
    static bool IsAsked(string op, object itemId) => ZOZire.moduleNet.IsWaitingProto(new { op, itemId = $"{itemId}" });

    /// <summary>Counters wait until what was won has flown there.</summary>
    static void AnnounceLater(string name) => TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(name), 0.3f);
}
