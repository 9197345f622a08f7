using static Town.FreighterData;

namespace Town;

/// <summary>The player's freighters: what they wait for, where they are, and what they bring home.
/// During a visit it answers for the host's.</summary>
public sealed partial class ModuleFreighter : ModuleBase
{
    // The argument is the ship's place in the table; EVENT_ORDER_REFRESH may add the crate that was just filled.
    public const string EVENT_SHIP_REFRESH = nameof(EVENT_SHIP_REFRESH), EVENT_ORDER_REFRESH = nameof(EVENT_ORDER_REFRESH),
        EVENT_ORDER_DONE = nameof(EVENT_ORDER_DONE), EVENT_SHIP_BACK = nameof(EVENT_SHIP_BACK),
        EVENT_SHIP_UNLOCK = nameof(EVENT_SHIP_UNLOCK);

    /// <summary>The player's ships by the ids of their rows; null until the server has sent them.</summary>
    Dictionary<string, FreighterData>? _dictFreighterData;

    /// <summary>Cranes that have something to do.</summary>
    readonly HashSet<int> _cranes = [];

    /// <summary>Whether a crate was filled since the window opened.</summary>
    public bool isSubmit;

    public override void Init() => WatchState<UpdateFreighterData>(StoreShip);

    public override void ClearUserCache()
    {
        _dictFreighterData = null;
        _cranes.Clear();
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetFreighterData(), reply =>
    {
        _dictFreighterData = [];
        foreach (var ship in reply?.data ?? []) _dictFreighterData[ship.tplId] = ship;
    });

    void StoreShip(UpdateFreighterData news)
    {
        if (news.data is not { } ship) return;
        int index = moduleTpl.GetFreighterIndex(ship.tplId), before = _dictFreighterData?.GetValueOrDefault(ship.tplId)?.status ?? -1;
        if (_dictFreighterData is not null) _dictFreighterData[ship.tplId] = ship;
        if (moduleOtherUser.Viewing) return; // what is on the screen belongs to somebody else
        string[] events = (ship.status, before) switch
        {
            (LOADING, RETURNED) => [EVENT_SHIP_REFRESH],
            (LOADING, -1) => [EVENT_SHIP_UNLOCK, EVENT_ORDER_REFRESH],
            (LOADING, _) => [EVENT_ORDER_REFRESH],
            (AWAY, not AWAY) => [EVENT_ORDER_DONE],
            (RETURNED, not RETURNED) => [EVENT_SHIP_BACK],
            _ => []
        };
        foreach (string name in events) DispatchEvent(name, index);
        EventManager.Instance.PostEvent(EventConfig.EVENT_SHIPREWARE_TIP_UPDATE, index);
        if ((ship.status, before) != (LOADING, RETURNED)) EventManager.Instance.PostEvent(EventConfig.EVEMT_SHIPHELP_TIP_UPDATE, index);
    }

    // ---- what there is

    FreighterData? Own(string? tplId) => tplId is null ? null : _dictFreighterData?.GetValueOrDefault(tplId);

    IEnumerable<FreighterData> Ships => _dictFreighterData?.Values ?? Enumerable.Empty<FreighterData>();

    public int GetFreighterCount() => Ships.Count();

    public bool GetFreighterIsOpen() => GetFreighterCount() > 0;

    public bool IsFreighterUnlock(string freighterId) => Own(freighterId) is not null;

    public FreighterData? GetFreighterDataByTplId(string tplId) =>
        moduleOtherUser.Viewing ? moduleOtherUser.GetFreighterDataByTplId(tplId) : Own(tplId);

    /// <param name="index">The ship's place in the table.</param>
    public FreighterData? GetFreighterDataByIdx(int index) =>
        moduleTpl.GetFreighterIdByIndex(index) is { } id ? GetFreighterDataByTplId(id) : null;

    /// <summary>Whether a crate is filled.</summary>
    [ForScripts]
    public bool GetIsSubmit(int freighterIdx, int index) => GetFreighterDataByIdx(freighterIdx)?.progress.Contains(index) ?? false;

    public bool GetIsSubmitAllOrder(string tplId) =>
        !moduleOtherUser.Viewing && Own(tplId) is { status: LOADING, progress.Length: > 0 } ship
            && ship.progress.Length >= ship.order.Length;

    /// <summary>Whether a ship is back with rewards.</summary>
    public bool GetHasReward() => Ships.Any(static ship => ship.status == RETURNED);

    /// <summary>Whether a friend has helped and still waits for thanks.</summary>
    public bool GetIsSendAllThanksLetter() => Ships.Any(static ship => ship.helpInfo is { accountId: not "", isSend: 0 });

    /// <summary>The model with as many places as there are crates. On its return a ship has one that faces the other way.</summary>
    public string GetModelName(int index)
    {
        if (GetFreighterDataByIdx(index) is not { status: LOADING or AWAY or RETURNED } ship) return "";
        bool isBack = ship.status == RETURNED;
        int crates = isBack ? ship.rewards.Length : ship.order is { Length: > 0 } orders ? orders.Length : ship.progress.Length;
        return crates is >= 3 and <= 5 ? $"m_b_pfb{2030902 + crates}{(isBack ? "_style1" : "")}" : "";
    }

    /// <summary>How many gems it costs to bring a ship home now.</summary>
    public int GetFreighterSpeedCostById(string tplId) =>
        Own(tplId) is { } ship ? moduleTpl.GetOrderSpeedupCostGem(ship.cdTime - Now, ship.totalTime) : 0;

    // ---- cranes

    /// <summary>Notes that the crane at a ship's dock has work. The last dock has a crane of its own.</summary>
    public void SetCraneStatus(string tplId)
    {
        if (tplId == "") _cranes.Remove(0);
        else _cranes.Add(moduleTpl.GetFreighterIndex(tplId) == 2 ? 1 : 0);
    }

    public List<int> GetCraneStatus() => [.. _cranes];

    public void ClearCraneStatus() => _cranes.Clear();
}
