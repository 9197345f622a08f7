namespace Town;

// Watching adverts, and what else costs nothing.
public sealed partial class ModuleAd
{
    /// <summary>Shows an advert from wherever this account has them.</summary>
    public static void Film(Action onRewarded)
    {
        string player = ZOZire.moduleUser.userId;
        ZOZire.moduleSDK.ShowRewardAd(sdk: ZOZire.moduleUser.GetAdStatus() != 2, () => TellWhenBack(player, onRewarded).Forget());
    }

    /// <summary>The advert of an offered favour.</summary>
    /// <param name="callback">Runs when it was watched to its end; it asks for the favour by
    /// <see cref="FinishWatchAdvertisement"/>.</param>
    public void WatchAd(string logic, Action callback) => Watch(logic, callback).Forget();

    async Task Watch(string logic, Action callback)
    {
        if (await StartWatchAdvertisement(logic)) Film(callback);
    }

    /// <summary>At once, or if the line broke during the film, when the player is back on his map. Nobody else has seen it.</summary>
    static async Task TellWhenBack(string player, Action callback)
    {
        if (!ZOZire.moduleNet.isConnected || !ZOZire.moduleUser.gameInited)
            await ZOZire.moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        if (ZOZire.moduleUser.userId == player) callback();
    }

    public Task<bool> StartWatchAdvertisement(string logic) => SendOnce("adFunctionStartWatch", new { op = "adFunctionStartWatch", logic });

    public async Task<bool> FinishWatchAdvertisement(string logic, string mapId, string itemId, string partitionId, string productGid,
        int index, string scheduleId)
    {
        (mapId, itemId, partitionId) = PlaceOf(mapId, itemId, partitionId);
        if (!await SendOnce("adFunctionFinishWatch",
                new { op = "adFunctionFinishWatch", logic, mapId, itemId, partitionId, productGid, index, scheduleId }))
            return false;
        ResetAdFunction(logic);
        return true;
    }

    /// <summary>An advert that a feature offers by itself. Calls back when the player has watched it to its end,
    /// or has waited for one long enough.</summary>
    public void WatchStaticAd(Action? call_back)
    {
        StartWatchAdvertisement(QMConfig.AD_LOGIC_STATIC).Forget(); // or nobody would believe later that there was a film
        if (!ZOZire.moduleUser.IsAdOpen() || !ZOZire.moduleSDK.IsAdRewardReady()) LoadingAdView.Show(call_back);
        else Film(() => call_back?.Invoke());
    }

    // ---- the wall of offers: "Diamonds" or "Energe"

    static string SeenKey(string type) => $"offerWallNew_{ZOZire.moduleUser.userId}_{type}";

    /// <summary>The player has not looked at it yet.</summary>
    public bool GetOfferWallNew(string type) =>
        IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL) && Platform.TapJoyIsAdReady(type) && Preferences.GetInt(SeenKey(type)) == 0;

    public void SetOfferWallNew(string type, bool is_new = false)
    {
        Preferences.Set(SeenKey(type), is_new ? 0 : 1);
        DispatchEvent(EVENT_OFFER_WALL_UPDATE);
    }

    public Task<bool> StartWatchOfferWall(string rewardType) =>
        SendOnce("offerWallStartWatch", new { op = "offerWallStartWatch", rewardType });

    /// <summary>Everything that a tap on such an offer does.</summary>
    public void OpenOfferWall(string type, Node mark)
    {
        if (!Platform.TapJoyIsAdReady(type)) return;
        if (mark.ActiveSelf) SetOfferWallNew(type);
        mark.SetActive(false);
        StartWatchOfferWall(type).Forget();
        Platform.TapJoyShowAd(type);
    }

    public async Task<bool> GetFreeGiftBag()
    {
        if (await ZOZire.moduleNet.SendOnceAsync<RespGetCommonReward>(new { op = "getFreeGiftBag" }) is not { } gift) return false;
        BagDataManager.Instance.OnMineOutput(gift.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
