/*
 * Keeps the melt records, keyed by item id as text, and sends the melt and speed-up requests.
 * MapMeltItem and ClearMeltCD wait for a reply and pass its data to StoreMelting, as _OnMeltUpdate
 * does with the data it is given; StoreMelting replaces the record and hands the whole list on.
 * Replies that gave a box are held in a second table until the window has used them or
 * ForgetMelting clears both.
 */
namespace Town;

// Melting on this map. Points of unanswered requests count as if they had arrived, so that quick taps never overfill a queue.
public partial class ModuleMap
{
    readonly Dictionary<string, RespCommon.MeltItemData> _dictMeltItem = [];
    readonly Dictionary<string, RespMeltItem> _dictMeltItemRes = [];

    void ForgetMelting()
    {
        _dictMeltItem.Clear();
        _dictMeltItemRes.Clear();
    }

    public RespCommon.MeltItemData? GetMeltItem(object itemId) => _dictMeltItem.GetValueOrDefault($"{itemId}");

    /// <summary>Returns the reply to a melt that gave a box. The window opens the box after its effect.</summary>
    public RespMeltItem? GetMeltItemRes(object itemId) => _dictMeltItemRes.GetValueOrDefault($"{itemId}");

    public void ClearMeltItemRes(object itemId) => _dictMeltItemRes.Remove($"{itemId}");

    /// <summary>Returns the ingredients that were sent to a building and not answered yet.</summary>
    static string[] OnTheirWay(object mapId, int globalId)
    {
        // Has to split the global id in the same way as the request in MapMeltItem, or no pending
        // request would match.
        var place = ($"{mapId}", $"{MapManager.GetItemId(globalId)}", MapManager.GetPartitionId(globalId));
        return [.. moduleNet.Pending<ReqMeltItem>().Where(ask => (ask.mapId, ask.itemId, ask.partitionId) == place)
            .Select(static ask => ask.ingredientsId)];
    }

    static int WorthOf(string[] ingredients) => ingredients.Sum(static id => ItemConfig.GetRow(id.ToInt())?.energy_value ?? 0);

    /// <summary>
    /// Gives 0 if the building or its template is missing. CanMelt then refuses a building that has
    /// a record, since even 0 points reach that capacity.
    /// </summary>
    int CapacityOf(object itemId) => moduleTpl.GetMapBuildingTpl(GetMapItem($"{itemId}")?.resourceId)?.meltPoint ?? 0;

    /// <summary>Whether a building has room for one more of an ingredient, and the bag has one.</summary>
    public bool CanMelt(object itemId, object ingredientsId)
    {
        string[] coming = OnTheirWay(curMapId, $"{itemId}".ToInt());
        // The worth of the new piece is not counted. At a capacity of 10, 8 points and 1 on the
        // way leave room for it, but 8 and 2 do not. A building without a record skips this test.
        if (GetMeltItem(itemId) is { } melting && melting.currQueuePoint + WorthOf(coming) >= CapacityOf(itemId)) return false;
        // Pieces on the way are taken off the bag's count: with 3 owned and 2 sent, one more may
        // go; with 3 sent, none.
        return BagDataManager.Instance.GetItemCountById($"{ingredientsId}".ToInt(), 0) > coming.Count(id => id == $"{ingredientsId}");
    }

    /// <summary>Melts one piece.</summary>
    public async Task MapMeltItem(object mapId, object itemId, object ingredientsId)
    {
        if ($"{mapId}".ToInt() == 0 || !CanMelt(itemId, ingredientsId)) return;
        SoundManager.Instance.PlayEffect("feed");
        // The points on the way are added up before the send, so they don't include this piece.
        int globalId = $"{itemId}".ToInt(), capacity = CapacityOf(itemId), coming = WorthOf(OnTheirWay(mapId, globalId));
        var building = GetMapItem($"{itemId}");
        bool givesBox = building is not null && GetMeltItem(itemId) is not null
            && MapBuildingConfig.GetRow(building.resourceId.ToInt())?.compose_item_id is [var product, ..]
            && ItemConfig.GetRow(product) is { is_autouse_box: true };

        var reply = await moduleNet.SendAsync(new ReqMeltItem($"{mapId}", $"{MapManager.GetItemId(globalId)}", $"{ingredientsId}",
            MapManager.GetPartitionId(globalId)));
        if (reply?.data is not { } data) return;
        // Comes before StoreMelting, since the update that follows can start the effect, which
        // looks this reply up.
        if (reply.rewards is not null && givesBox) _dictMeltItemRes[data.itemId] = reply;
        StoreMelting(data);
        if (GetMeltItem(itemId) is not { } now || building is null) return;
        // Each cooling queue counts as full. If MOULDS is 3 and the capacity 10, two cooling
        // queues, 7 points and 3 on the way make 30, which is enough to try an advert.
        int busy = new[] { now.endTime1, now.endTime2, now.endTime3 }.Count(static end => end > Now);
        if (now.currQueuePoint + busy * capacity + coming >= RespCommon.MeltItemData.MOULDS * capacity
                && moduleAd.IsAdEnabledForBuilding(building.resourceId))
            moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_MELT, $"{itemId}");
        moduleAnalyze.ReportMelt($"{mapId}", building, $"{ingredientsId}");
    }

    /// <param name="index">The queue, from 0 on.</param>
    public async Task<bool> ClearMeltCD(object mapId, object itemId, int index)
    {
        int globalId = $"{itemId}".ToInt();
        // The request counts queues from 1, so index 0 is sent as 1.
        var request = new ReqSpeedMelt($"{mapId}", $"{MapManager.GetItemId(globalId)}", index + 1, MapManager.GetPartitionId(globalId));
        if (await moduleNet.SendAsync(request) is not { data: { } data }) return false;
        StoreMelting(data);
        return true;
    }

    void _OnMeltUpdate(JObject? data)
    {
        // A null result leaves the records as they are.
        if (Json.Read<RespCommon.MeltItemData>(data?["data"]) is { } melting) StoreMelting(melting);
    }

    void StoreMelting(RespCommon.MeltItemData data)
    {
        _dictMeltItem[data.itemId] = data;
        _UpdateMeltList();
    }

    void _UpdateMeltList() => CsNetworkHandler.RpMeltHandler(new Player.MeltList
    {
        MeltItems = [.. _dictMeltItem.Values.Select(ProductionReplies.AsPlayerMeltItem)]
    });
}
