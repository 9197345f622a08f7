namespace Town;

// Watching adverts, and other ways to get something for free.
public sealed partial class ModuleAd
{
    /// <summary>Shows an advert: one from the network, or one of the game's own, as the server says for this account.</summary>
    public static void PlayAdvert(Action onRewarded)
    {
        string player = moduleUser.userId;
        moduleSDK.ShowRewardAd(sdk: moduleUser.GetAdStatus() != QMConfig.AD_STATUS_INTERNAL,
            () => TellWhenBack(player, onRewarded).Forget());
    }

    /// <summary>Shows the advert for an offered favour.</summary>
    /// <param name="callback">Called after it was watched to its end; asks for the favour with
    /// <see cref="FinishWatchAdvertisement"/>.</param>
    public void WatchAd(string logic, Action callback) => Watch(logic, callback).Forget();

    async Task Watch(string logic, Action callback)
    {
        if (await StartWatchAdvertisement(logic)) PlayAdvert(callback);
    }

    /// <summary>Calls back at once or, if the connection was lost during the advert, when the player is back on their map. If somebody else
    /// has signed in meanwhile, they get nothing for it.</summary>
    static async Task TellWhenBack(string player, Action callback)
    {
        if (!moduleNet.isConnected || !moduleUser.gameInited) await moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        if (moduleUser.userId == player) callback();
    }

    public Task<bool> StartWatchAdvertisement(string logic) => SendOnce(new ReqAdFunctionStartWatch(logic));

    public async Task<bool> FinishWatchAdvertisement(string logic, string mapId, string itemId, string partitionId, string productGid,
        int index, string scheduleId)
    {
        (mapId, itemId, partitionId) = PlaceOf(mapId, itemId, partitionId);
        if (!await SendOnce(new ReqAdFunctionFinishWatch(logic, mapId, itemId, partitionId, productGid, index, scheduleId))) return false;
        ResetAdFunction(logic);
        return true;
    }

    /// <summary>Shows an advert that a feature offers by itself. Calls back when the player has watched it to its end, or has waited for
    /// one long enough.</summary>
    public void WatchStaticAd(Action? call_back)
    {
        StartWatchAdvertisement(QMConfig.AD_LOGIC_STATIC).Forget(); // otherwise the server wouldn't believe later that there was an advert
        if (!moduleUser.IsAdOpen() || !moduleSDK.IsAdRewardReady()) LoadingAdView.Show(call_back);
        else PlayAdvert(() => call_back?.Invoke());
    }

    // ---- the wall of offers: "Diamonds" or "Energe"

    static string SeenKey(string type) => $"offerWallNew_{moduleUser.userId}_{type}";

    /// <summary>Whether there is an offer that the player hasn't looked at yet.</summary>
    public bool GetOfferWallNew(string type) =>
        IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL) && Platform.TapJoyIsAdReady(type) && Preferences.GetInt(SeenKey(type)) == 0;

    public void SetOfferWallNew(string type, bool is_new = false)
    {
        Preferences.Set(SeenKey(type), is_new ? 0 : 1);
        DispatchEvent(EVENT_OFFER_WALL_UPDATE);
    }

    public Task<bool> StartWatchOfferWall(string rewardType) => SendOnce(new ReqOfferWallStartWatch(rewardType));

    /// <summary>Handles a tap on such an offer: opens it, and hides the mark of a new one.</summary>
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
        if (await moduleNet.SendOnceAsync(new ReqGetFreeGiftBag()) is not { } gift) return false;
        BagDataManager.Instance.OnMineOutput(gift.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
