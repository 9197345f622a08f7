namespace Town;

/// <summary>Exchange boards (swap ropes), on which the player swaps items with others: they hang up wishes, and fill those of others.
/// A board has the id of its building.</summary>
public sealed partial class ModuleExchangeBoard : ModuleBase
{
    public const string EVENT_EXBOARD_SELF_UPDATE = nameof(EVENT_EXBOARD_SELF_UPDATE),
        EVENT_EXBOARD_ORDER_UPDATE = nameof(EVENT_EXBOARD_ORDER_UPDATE), EVENT_EXBOARD_REWARD_UPDATE = nameof(EVENT_EXBOARD_REWARD_UPDATE);

    /// <summary>Sent when somebody's wish couldn't be filled, with the key of the text that says why.</summary>
    public const string EVENT_EXBOARD_ERROR_UPDATE = nameof(EVENT_EXBOARD_ERROR_UPDATE);

    /// <summary>The player's side of each board, and the wishes of others. Null after a login, until the server has sent them.</summary>
    List<RespExchangeBoard.BaseDataList>? _baseDataList = [];
    List<RespExchangeBoard.ShowData>? _showDataList = [];

    /// <summary>Whether an id is that of a player. Townspeople have the id of their row.</summary>
    public static bool IsPlayer(string playerId) => playerId.Contains("GameAccount", StringComparison.Ordinal);

    public override void Init() => WatchState<RespExchangeBoard.UpdateOrder>(StoreFilled);

    public override void ClearUserCache() => (_baseDataList, _showDataList) = (null, null);

    /// <summary>Loads the boards. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetExchangeBoardData();
        return true;
    }

    void StoreFilled(RespExchangeBoard.UpdateOrder push)
    {
        _baseDataList ??= [];
        foreach (var order in GetSendListByBuildId(push.buildId)?.Where(order => order.gId == push.gId) ?? [])
        {
            order.status = push.status;
            order.playerId = push.playerId;
            if (IsPlayer(push.playerId))
            {
                order.name = push.name;
                order.icon = push.icon;
            }
        }
        DispatchEvent(EVENT_EXBOARD_SELF_UPDATE);
    }

    // ---- its rules

    public TplExchangeBoard? GetExTpl(string buildId) =>
        moduleTpl.GetExchangeBoardTpl(moduleTpl.GetMapBuildingParamTpl(buildId)?.exchangeBoardId);

    /// <summary>What can be given and asked for.</summary>
    public TplExchangeBoardLib[]? GetExLib(string buildId) =>
        GetExTpl(buildId) is { } board ? moduleTpl.GetExchangeBoardLibByLibId(board.libId) : null;

    /// <summary>The rewards for swapping, from the lowest score to the highest.</summary>
    public TplExchangeBoardReward[]? GetRewardLib(string buildId) =>
        GetExTpl(buildId) is { } board && moduleTpl.GetExchangeBoardRewardByLibId(board.rewardLibId) is { } steps
            ? [.. steps.OrderBy(static step => step.score)]
            : null;

    public int GetExItemNum(string buildId, string itemId, int itemNum, string exItemId) =>
        ExchangeBoardRules.Wanted(GetExLib(buildId), itemId, itemNum, exItemId);

    /// <param name="rewardId">The last step that was claimed; empty before the first.</param>
    /// <returns>The step after it, or the last one again after the last. Null for an unknown step.</returns>
    public string? GetNextRewardId(string buildId, string rewardId)
    {
        var steps = GetRewardLib(buildId) ?? [];
        return StepAfter(steps, rewardId)?.id ?? steps.LastOrDefault(step => step.id == rewardId)?.id;
    }

    /// <summary>The score that the next step takes; -1 after the last one.</summary>
    public int GetNextScore(string buildId, string rewardId) => StepAfter(GetRewardLib(buildId) ?? [], rewardId)?.score ?? -1;

    static TplExchangeBoardReward? StepAfter(TplExchangeBoardReward[] steps, string rewardId)
    {
        if (rewardId == "") return steps.FirstOrDefault();
        int claimed = Array.FindIndex(steps, step => step.id == rewardId);
        return claimed < 0 ? null : steps.ElementAtOrDefault(claimed + 1);
    }

    // ---- the player's own side

    public List<RespExchangeBoard.BaseDataList>? GetBaseDataList() => _baseDataList;

    public RespExchangeBoard.BaseDataList? GetBaseDataByBuildId(string buildId) => _baseDataList?.Find(board => board.buildId == buildId);

    public List<RespExchangeBoard.Send>? GetSendListByBuildId(string buildId) => GetBaseDataByBuildId(buildId)?.sendList;

    [ForScripts] public List<RespExchangeBoard.Log>? GetLogListByBuildId(string buildId) => GetBaseDataByBuildId(buildId)?.logList;

    [ForScripts] public int GetScore(string buildId) => GetBaseDataByBuildId(buildId)?.score ?? -1;

    public int GetShareTime(string buildId) => GetBaseDataByBuildId(buildId)?.nextShareTime ?? -1;

    /// <summary>Whether a filled wish has brought something to fetch.</summary>
    public bool canClaimExItem(string buildId) => GetSendListByBuildId(buildId)?.Exists(static order => order.IsFilled) ?? false;

    public bool canClaimReward(string buildId) =>
        GetBaseDataByBuildId(buildId) is { } board && GetNextScore(buildId, board.rewardId) is >= 1 and var next && board.score >= next;

    /// <summary>Whether there is a free place, and the player has enough of something to offer.</summary>
    public bool canSendOrder(string buildId) =>
        GetExTpl(buildId) is { } board && GetSendListByBuildId(buildId) is { } own && own.Count < board.sendBoardCount
        && (GetExLib(buildId) ?? []).Any(static row => row.selNumList is [var least, ..] && moduleItem.CountInMainBag(row.itemId) >= least);

    /// <summary>The face of whoever filled a wish last; null when nobody did.</summary>
    public string[]? GetHelperIcon(string buildId) =>
        NewestFirst(GetSendListByBuildId(buildId) ?? []).FirstOrDefault() is { playerId: { } who } order ? FaceOf(who, order.icon) : null;

    public static IEnumerable<RespExchangeBoard.Send> NewestFirst(IEnumerable<RespExchangeBoard.Send> orders) =>
        orders.OrderByDescending(static order => order.status).ThenByDescending(static order => order.startTime);

    public static string[]? FaceOf(string playerId, string icon) =>
        IsPlayer(playerId) ? moduleUser.GetAccountIcon(icon)?.icon
        : moduleTpl.GetNPCTpl(playerId) is { } person ? moduleUser.GetAccountIcon(person.iconHead)?.icon
        : null;

    // ---- what hangs there from others

    [ForScripts] public List<RespExchangeBoard.ShowData>? GetShowDataList() => _showDataList;

    public List<RespExchangeBoard.Show>? GetShowListByBuildId(string buildId)
    {
        var shown = _showDataList?.Find(board => board.buildId == buildId)?.showList;
        shown?.Sort(static (a, b) => a.index.CompareTo(b.index));
        return shown;
    }

    [ForScripts] public bool ShowDataListContains(string buildId, string boardGId) => GetShowFromCache(buildId, boardGId) is not null;

    public RespExchangeBoard.Show? GetShowFromCache(string buildId, string boardGId) =>
        GetShowListByBuildId(buildId)?.Find(order => order.boardGId == boardGId);
}
