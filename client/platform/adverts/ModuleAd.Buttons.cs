using System.Globalization;

namespace Town;

// The button that offers a favour for an advert. It stays for a while, for one thing, and is stored on this machine to outlast a restart.
public sealed partial class ModuleAd
{
    const string TRADER_DAY = "lastTraderAdTriggerTime";

    static string KeyOf(string logic) => $"{moduleUser.userId}-adShowStatus-{logic}";

    /// <summary>Until when a favour is offered, and for what; null if it isn't.</summary>
    static (int End, string Param)? Offer(string logic) =>
        Preferences.GetText(KeyOf(logic)).Split('|', 2) is [var end, var param]
        && int.TryParse(end, CultureInfo.InvariantCulture, out int time) ? (time, param) : null;

    /// <summary>Until when a favour is offered, and for what; empty if it isn't.</summary>
    public string[] GetShowingAdParam(string logic) => Offer(logic) is var (end, param) ? [$"{end}", param] : [];

    /// <summary>Whether a button offers such an advert now. If its time is over, it is removed.</summary>
    public bool IsShowingAdBtn(string logic)
    {
        if (Offer(logic) is not var (end, _)) return false;
        if (Now < end) return true;
        ResetAdFunction(logic);
        return false;
    }

    public bool IsAnyShowingAdBtn() => _adDataList?.Select(static record => record.logic).ToArray().Any(IsShowingAdBtn) == true;

    /// <summary>How much of the button's time is left, from 1 to 0, for the ring around it.</summary>
    public float GetBarValue(string logic)
    {
        if (Offer(logic) is not var (end, _)) return 0;
        float left = Math.Clamp((float)(end - moduleNet.sysTime) / AD_BUTTON_TIME, 0, 1);
        if (left <= 0) ResetAdFunction(logic);
        return left;
    }

    /// <summary>Whether this thing can be helped by an advert now. For a worker any building will do.</summary>
    public bool CanWatch(string logic, string? param)
    {
        if (Offer(logic) is not var (_, offered)) return false;
        bool isMeant = offered == (param ?? "") || (logic == QMConfig.AD_LOGIC_WORKER && string.IsNullOrEmpty(param));
        return IsAdReady(logic) && CanDisplayAd(logic, param ?? "") && GetBarValue(logic) > 0 && isMeant;
    }

    public void ResetAdFunction(string logic)
    {
        Preferences.Set(KeyOf(logic), "");
        RefreshAdHud(logic);
    }

    public void RefreshAdHud(string logic) => DispatchEvent(EVENT_AD_STATUS_UPDATE, logic);

    // ---- offering one

    /// <summary>To be called where an advert would help: offers one now and then.</summary>
    public void TryTriggerAd(string logic, string? param) => Offer(logic, param ?? "").Forget();

    [Sample("pep")]
    static void OfferStamina() => moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_STAMINA, "");

    async Task Offer(string logic, string param)
    {
        int since = Now - GetLatestTriggerTime();
        if (!IsAdReady(logic) || TotalTriggerTimesExceeded() || moduleMap?.IsGuildMineMap() != false || IsAnyShowingAdBtn()
                || since <= AD_INTERVAL)
            return;
        if (GetAdData(logic) is not { leftTimes: >= 1, openStatus: 1 } record || since <= record.triggerInterval
                || !CanDisplayAd(logic, param))
            return;
        if (moduleTpl.GetAdFunctionTpl(logic) is not { } row) return;
        // There is one chance a day, whether it succeeds or not.
        if (logic == QMConfig.AD_LOGIC_MARKET_HIRE) moduleUser.SetConfig(TRADER_DAY, $"{Now}");
        if (Luck.Dice().Next(1, 100) > row.triggerChance) return;
        bool isForBuilding = logic is QMConfig.AD_LOGIC_WORKER or QMConfig.AD_LOGIC_COMPOSE_TIME or QMConfig.AD_LOGIC_COMPOSE_QUEUE
            or QMConfig.AD_LOGIC_MELT;
        if (!await TriggerAdvertisement(logic, "", isForBuilding ? param : "", "")) return;
        Begin(logic, param);
    }

    /// <summary>Starts the button's time. It starts over when the player opens the offer, so that nobody has to hurry.</summary>
    public void Begin(string logic, string param = "")
    {
        Preferences.Set(KeyOf(logic), $"{Now + AD_BUTTON_TIME}|{param}");
        RefreshAdHud(logic);
    }

    public Task<bool> TriggerAdvertisement(string logic, string mapId, string itemId, string partitionId)
    {
        (mapId, itemId, partitionId) = PlaceOf(mapId, itemId, partitionId);
        return SendOnce(new ReqAdFunctionTriggered(logic, mapId, itemId, partitionId));
    }

    /// <summary>Sends a request. Returns false while another one of that name is waiting, whatever it is about.</summary>
    static async Task<bool> SendOnce<T>(T request) where T : Request => !moduleNet.IsWaiting<T>() && await moduleNet.SendAsync(request);

    /// <summary>If the id is that of a part of a building, splits it into building and part.</summary>
    static (string Map, string Item, string Partition) PlaceOf(string mapId, string itemId, string partitionId)
    {
        if (itemId == "") return (mapId, itemId, partitionId);
        int id = itemId.ToInt();
        return MapManager.IsPartition(id)
            ? (moduleMap.curMapId, $"{MapManager.GetItemId(id)}", $"{MapManager.GetPartitionId(id)}")
            : (moduleMap.curMapId, itemId, partitionId);
    }

    public bool IsTraderAdTriggeredToday() => moduleUser.GetConfig(TRADER_DAY, "0").ToInt() / DAY == Now / DAY;

    // ---- what would help

    /// <summary>Whether the favour would do anything for this thing.</summary>
    public bool CanDisplayAd(string logic, string param) => logic switch
    {
        QMConfig.AD_LOGIC_COMPOSE_TIME => WouldHurry(param),
        QMConfig.AD_LOGIC_COMPOSE_QUEUE => WouldQueue(param),
        QMConfig.AD_LOGIC_ORDER_REFRESH => true,
        QMConfig.AD_LOGIC_MARKET_HIRE => moduleTownMarket.GetTraderCDTime() < 1 && moduleTownMarket.GetTraderEndTIme() < 1,
        QMConfig.AD_LOGIC_STAMINA => moduleUser.GetStaminaPotVal() < 1,
        QMConfig.AD_LOGIC_WORKER => param == "" || WouldWork(param),
        QMConfig.AD_LOGIC_MELT => WouldCool(param),
        _ => false
    };

    static RespCommon.ProductInfo[] Working(string building) => [.. moduleProduct.GetProductByItem(building, QMConfig.PRODUCT_STATUS_WORK)];

    static BaseGameObjectData? Find(string building) => MapManager.Instance.OrNull()?.GetGameObjectData(building.ToInt());

    bool WouldHurry(string building)
    {
        if (Working(building) is not [var first, ..]) return false;
        int left = first.endTime - Now,
            limit = moduleTpl.GetAdFunctionTpl(QMConfig.AD_LOGIC_COMPOSE_TIME)?.minTimeTrigger ?? 0;
        return left < limit && (left > AD_BUTTON_TIME || IsShowingAdBtn(QMConfig.AD_LOGIC_COMPOSE_TIME));
    }

    bool WouldQueue(string building)
    {
        const int MOST = 6;
        if (Find(building) is not { } data || moduleProduct.HasTempQueue(building)) return false;
        int working = Working(building).Length;
        if (working == 0) return false;
        bool isFull = (int)moduleIndustry.GetIndustryBuffByBuilding("queue", $"{data.resource_id}") + data.queue_num == working;
        return isFull ? working < MOST : IsShowingAdBtn(QMConfig.AD_LOGIC_COMPOSE_QUEUE);
    }

    bool WouldWork(string building)
    {
        if (Find(building) is not { } data || Working(building).Length > 0
                || MapBuildingConfig.GetRow(data.resource_id) is not { worker_num: var full })
            return false;
        int usable = WorkerDataManager.Instance.GetUsableWorksCountByBuildingId(data.id);
        return usable >= 0 && usable < full && !UsingTempAdWorker();
    }

    bool WouldCool(string building)
    {
        if (Find(building) is not { } data || moduleTpl.GetMapBuildingTpl(data.resource_id) is not { composeItemSpeedUpRatio: > 0 } row)
            return false;
        return (IsShowingAdBtn(QMConfig.AD_LOGIC_MELT) || AD_BUTTON_TIME < row.meltCooldown)
            && MeltDataManager.Instance.GetMeltInfoById(data.id)?.EndTimes.Max() > Now;
    }
}
