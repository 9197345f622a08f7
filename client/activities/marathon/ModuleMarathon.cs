namespace Town;

/// <summary>The marathon, a contest that lasts a day (Long Tuesday): the board of jobs, and the one that the player works on.</summary>
public sealed class ModuleMarathon : ModuleBase
{
    public const string EVENT_UPDATE_MARATHON = nameof(EVENT_UPDATE_MARATHON);

    /// <summary>The type of a change to the board that needn't be announced.</summary>
    const int SILENT = 7;

    static string[] Stories =>
    [
        Settings.AccpetGroupRewardStoryId, Settings.AccpetGlobalRewardStoryId, Settings.GuideBtnMarathonRewardStoryId,
        Settings.WatchGlobalRankStoryId, Settings.AccpetScoreRewardStoryId, Settings.ActivityStartGuideContractStoryId
    ];

    readonly Dictionary<string, RespMarathonData> _dictMarathonData = [];
    readonly Dictionary<string, SortedDictionary<int, MarathonOrder>> _dictMarathonOrder = [];

    public override void Init()
    {
        Watch<RespUpdateMarathonOrderList>(_UpdateMarathonOrderList);
        Watch<RespUpdateMarathonOrder>(_UpdateMarathonOrder);
    }

    public override void ClearUserCache()
    {
        _dictMarathonData.Clear();
        _dictMarathonOrder.Clear();
    }

    public async Task<bool> UpdateMarathon(string scheduleId)
    {
        if (scheduleId == "" || await moduleNet.SendAsync(new ReqGetMarathonData(scheduleId)) is not { data: { } data } reply) return false;
        Merge(data.scheduleId, data.orderList);
        _dictMarathonData[data.scheduleId] = reply;
        return true;
    }

    void Merge(string scheduleId, MarathonOrder[]? places)
    {
        var board = _dictMarathonOrder.GetOrAdd(scheduleId);
        foreach (var place in places ?? []) board[place.Index] = place;
    }

    MarathonData RecordOf(string scheduleId) => _dictMarathonData.GetOrAdd(scheduleId, static _ => new() { data = new() }).data;

    void _UpdateMarathonOrderList(JObject? body)
    {
        if (Json.Read<RespUpdateMarathonOrderList>(body)?.data is not { } board) return;
        Merge(board.scheduleId, board.list);
        RecordOf(board.scheduleId);
        if (board.type != SILENT) DispatchEvent(EVENT_UPDATE_MARATHON);
    }

    void _UpdateMarathonOrder(JObject? body)
    {
        if (Json.Read<RespUpdateMarathonOrder>(body) is not { } work) return;
        var record = RecordOf(work.scheduleId);
        record.scheduleId = work.scheduleId;
        record.current = work.current;
        record.OrderIndex = work.OrderIndex;
        DispatchEvent(EVENT_UPDATE_MARATHON);
    }

    // ---- the board

    public RespMarathonData? GetMarathonItemData(string scheduleId) => _dictMarathonData.GetValueOrDefault(scheduleId);

    /// <summary>The place of the job that the player works on; -1: none.</summary>
    public int GetMarathonOrderIndex(string scheduleId) => GetMarathonItemData(scheduleId)?.data.OrderIndex ?? -1;

    public List<MarathonOrder> GetMarathonOrderList(string scheduleId) =>
        [.. _dictMarathonOrder.GetValueOrDefault(scheduleId)?.Values ?? Enumerable.Empty<MarathonOrder>()];

    MarathonOrder? PlaceOf(string scheduleId, int index) => _dictMarathonOrder.GetValueOrDefault(scheduleId)?.GetValueOrDefault(index);

    public TplMarathonOrder? GetMarathonOrderTplByIndex(string scheduleId, int index) =>
        PlaceOf(scheduleId, index) is { } place ? moduleTpl.GetMarathonOrderTpl(place.orderId) : null;

    public bool IsCurContractFinish(string scheduleId) =>
        GetMarathonItemData(scheduleId)?.data is { OrderIndex: not -1 } work
        && GetMarathonOrderTplByIndex(scheduleId, work.OrderIndex) is { } row && work.current >= row.targetNum;

    /// <summary>Seconds until the job runs out; below 0 once it has.</summary>
    public static int GetDoingRemainTime(RespMarathonData? record) => record?.data is { } work ? work.orderEndTime - Now : 0;

    /// <summary>Seconds until there is another job at this place.</summary>
    public int GetRefestRemainTime(string scheduleId, int index) => PlaceOf(scheduleId, index) is { } place ? place.time - Now : 0;

    public int GetSpeedUpGemNum(string scheduleId, int index) => Prices.HurryPrice(GetRefestRemainTime(scheduleId, index),
        Settings.MarathonDelOrderCD, Settings.MarathonSpeedOrderCost);

    // ---- what the player does

    public async Task StartMarathonOrder(int index, string scheduleId)
    {
        if (await moduleNet.SendOnceAsync(new ReqStartMarathonOrder(scheduleId, $"{index}")) is not { } reply) return;
        if (GetMarathonItemData(scheduleId)?.data is not { } record) return;
        record.OrderIndex = index;
        record.orderStartTime = reply.orderStartTime;
        record.orderEndTime = reply.orderEndTime;
        DispatchEvent(EVENT_UPDATE_MARATHON);
    }

    public Task DeleteMarathonOrder(int index, string scheduleId) => Do(new ReqDeleteMarathonOrder(scheduleId, $"{index}"));

    public Task SpeedUpMarathonOrder(int index, string scheduleId) => Do(new ReqSpeedMarathonOrder(scheduleId, index));

    /// <summary>Sends a request whose results come as a push.</summary>
    async Task Do(Request request)
    {
        if (await moduleNet.SendOnceAsync(request)) DispatchEvent(EVENT_UPDATE_MARATHON);
    }

    /// <summary>Asks where the player can find the things that jobs of a kind count. Null if the server doesn't say.</summary>
    public Task<RespFindResourcesAllMap?> SendGotoResources(int orderType) =>
        moduleNet.SendOnceAsync(new ReqFindResourceByAllMap(orderType));

    /// <summary>Leads to where a job can be done.</summary>
    public static void MarathonGoto(MarathonOrder order)
    {
        if (moduleTpl.GetMarathonOrderTpl(order.orderId) is { } row) TaskDataManager.Instance.TaskGoto(row);
    }

    /// <summary>Whether a story is one of the marathon's own. For these, the story module doesn't keep whether they were told.</summary>
    public bool IsMarathonStoryId(string storyId) => storyId != "" && Stories.Contains(storyId);

    public override bool IsOwnStory(string id) => IsMarathonStoryId(id);
}
