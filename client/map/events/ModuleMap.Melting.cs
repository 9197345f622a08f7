/*
 * Keeps the latest melting state of each building by item id, and sends the requests that change
 * it. MapMeltItem checks the queue and the bag before it sends a piece; ClearMeltCD speeds up one
 * queue. Their replies and the server's pushes all end in TakeMelting, which replaces the stored
 * state and hands on the whole list. A failed request leaves the stored state as it was.
 */
namespace Town;

// What melts on this map. Points that are on their way count as if they had arrived, so that quick hands never overfill a queue.
public partial class ModuleMap
{
    const int MELT_QUEUES = 3;

    public RespCommon.MeltItemData? GetMeltItem(object itemId) => _dictMeltItem.GetValueOrDefault($"{itemId}");

    /// <summary>A melt that gave a box: the window opens it after its effect.</summary>
    public RespMeltItem? GetMeltItemRes(object itemId) => _dictMeltItemRes.GetValueOrDefault($"{itemId}");

    public void ClearMeltItemRes(object itemId) => _dictMeltItemRes.Remove($"{itemId}");

    /// <summary>Melts one piece.</summary>
    public async Task MapMeltItem(object mapId, object itemId, object ingredientsId)
    {
        if ($"{mapId}".ToInt() == 0) return;
        int globalId = $"{itemId}".ToInt();
        string buildingId = $"{MapManager.GetItemId(globalId)}", partitionId = MapManager.GetPartitionId(globalId), ingredient = $"{ingredientsId}";
        var building = GetMapItem($"{itemId}");
        int capacity = ZOZire.moduleTpl.GetMapBuildingTpl(building?.resourceId)?.meltPoint ?? 0;
        // The pattern names no ingredient, so waiting pieces of other kinds add their points too.
        // It has to match the fields sent below, or waiting pieces are missed.
        string[] onTheirWay = [.. ZOZire.moduleNet.GetWaitProtos(new { op = "meltItem", mapId = $"{mapId}", itemId = buildingId, partitionId }).Select(static request => (string)Json.Token(request)["ingredientsId"]!)];
        int coming = onTheirWay.Sum(static id => ItemConfig.GetRow(id.ToInt())?.energy_value ?? 0);

        bool givesBox = false;
        if (GetMeltItem(itemId) is { } melting && building is not null)
        {
            // The new piece's own points aren't counted: with a capacity of 100, a total of 90
            // still lets it go, 100 doesn't. Without a known state this check is skipped.
            if (melting.currQueuePoint + coming >= capacity) return;
            givesBox = MapBuildingConfig.GetRow(building.resourceId.ToInt())?.compose_item_id is [var product, ..] && ItemConfig.GetRow(product) is { is_autouse_box: true };
        }
        // Waiting pieces are still in the bag count: with two in the bag and two on their way,
        // none is left to send.
        if (BagDataManager.Instance.GetItemCountById(ingredient.ToInt(), 0) <= onTheirWay.Count(id => id == ingredient)) return;

        var reply = await ZOZire.moduleNet.SendAsync<RespMeltItem>(new { op = "meltItem", mapId = $"{mapId}", itemId = buildingId, ingredientsId = ingredient, partitionId });
        if (reply?.data is not { } data) return;
        if (reply.rewards is not null && givesBox) _dictMeltItemRes[data.itemId] = reply;
        TakeMelting(data);
        if (GetMeltItem(itemId) is not { } now || building is null) return;
        int busy = new[] { now.endTime1, now.endTime2, now.endTime3 }.Count(static end => end > ZOZire.moduleNet.sysTime);
        // A running queue counts as full. With a capacity of 100, two running queues and 100
        // points reach the 300 that trigger the ad.
        if (now.currQueuePoint + busy * capacity + coming >= MELT_QUEUES * capacity && ZOZire.moduleAd.IsAdEnabledForBuilding(building.resourceId)) ZOZire.moduleAd.TryTriggerAd("speedMelt", $"{itemId}");
    }

    /// <param name="index">The queue, from 0 on.</param>
    public async Task<bool> ClearMeltCD(object mapId, object itemId, int index)
    {
        int globalId = $"{itemId}".ToInt();
        // The server counts queues from 1, so index 0 goes out as 1.
        var request = new { op = "speedMelt", mapId = $"{mapId}", itemId = $"{MapManager.GetItemId(globalId)}", index = index + 1, partitionId = MapManager.GetPartitionId(globalId) };
        if ((await ZOZire.moduleNet.SendAsync<RespMeltItem>(request))?.data is not { } data) return false;
        TakeMelting(data);
        return true;
    }

    void _OnMeltUpdate(JObject? data)
    {
        if (Json.Read<RespCommon.MeltItemData>(data?["data"]) is { } melting) TakeMelting(melting);
    }

    void TakeMelting(RespCommon.MeltItemData data)
    {
        _dictMeltItem[data.itemId] = data;
        _UpdateMeltList();
    }

    void _UpdateMeltList() => CsNetworkHandler.RpMeltHandler(new Player.MeltList { MeltItems = [.. _dictMeltItem.Values.Select(ProductionReplies.AsPlayerMeltItem)] });
}
