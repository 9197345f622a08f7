namespace Town;

// The rift shop: the server says what is for sale and until when.
public partial class ModuleRift
{
    /// <summary>What is on offer, and how many of each the player has bought since it was laid out.</summary>
    Dictionary<string, int> _dictShopGoods = [];
    int _adTimes, _adNextTime, _adStatus;

    /// <summary>Whether the player has been told that the goods are new, and that there is another film.</summary>
    bool _shopHudUpdated, _shopAdUpdated;

    public static string ShopCoinId => ModulePlantTrading.RiftGoldItemId;

    public static int ShopCoinCount => moduleItem.CountInMainBag(ShopCoinId);

    /// <summary>When there are new goods.</summary>
    public int shopRefreshTime { get; private set; }

    /// <summary>What the player has spent there in all.</summary>
    public int shopCost { get; private set; }

    // Why a visit is worth while.
    public bool shopCanAdBuy { get; private set; }
    public bool shopCanBuy { get; private set; }
    public bool shopRefreshed { get; private set; }

    public bool shopHudVisible => shopCanAdBuy || shopCanBuy || shopRefreshed;

    public bool shopRedPointVisible => shopCanAdBuy || shopRefreshed;

    /// <summary>Whether a film was seen to its end and its present not taken yet.</summary>
    public bool adWatched => _adStatus == RespRiftShopData.WATCHED;

    public int adRemainTimes => Math.Max(0, baseTpl.riftShopAdTimes - _adTimes);

    public int adNextTime => adRemainTimes < 1 ? TimeManager.GetServerNewDayTime() : _adNextTime;

    public int adTimeRemain => adNextTime - Now;

    public bool adCanBuyNow => !adWatched && adTimeRemain < 0;

    void ForgetShop()
    {
        _dictShopGoods = [];
        shopRefreshTime = shopCost = _adTimes = _adNextTime = _adStatus = 0;
        shopCanAdBuy = shopCanBuy = shopRefreshed = _shopHudUpdated = _shopAdUpdated = false;
    }

    // ---- news

    void _RefreshRiftShop(RespRiftShopData reply)
    {
        _dictShopGoods = (reply.list ?? []).ToDictionary(static goods => goods.goodsId, static goods => goods.times);
        shopRefreshTime = reply.shopRefreshTime;
        shopCost = reply.shopCost;
        _adTimes = reply.adTimes;
        _adNextTime = reply.adNextTime;
        _adStatus = reply.adStatus;
        _shopHudUpdated = false;
        _shopAdUpdated = false;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
        shopCanBuy = _CanBuyGoods();
        DispatchEvent(EVENT_RIFT_SHOP_HUD);
    }

    void _OnUpdateRiftShopData(JObject? body)
    {
        if (Json.Read<RespRiftShopData>(body) is not { } news) return;
        foreach (var goods in news.list ?? []) _dictShopGoods[goods.goodsId] = goods.times;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
    }

    void _OnResetRiftShopRefreshTime(JObject? body)
    {
        if (Json.Read<RespResetRiftShopRefreshTime>(body)?.shopRefreshTime is not { } time) return;
        shopRefreshTime = time;
        _shopHudUpdated = false;
    }

    void OpenShop()
    {
        shopRefreshed = true;
        DispatchEvent(EVENT_RIFT_SHOP_HUD);
    }

    void BeginShopDay()
    {
        _adTimes = _adNextTime = _adStatus = 0;
        _shopAdUpdated = false;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
    }

    /// <summary>Called once a second. Notes when there are new goods or another film, so that the shop tells of them once.</summary>
    void CheckShop()
    {
        int now = Now;
        bool isRestocked = !_shopHudUpdated && shopRefreshTime > 0 && shopRefreshTime < now,
            isRested = !_shopAdUpdated && _adNextTime > 0 && _adNextTime < now && adRemainTimes > 0;
        if (isRestocked) shopRefreshed = _shopHudUpdated = true;
        if (isRested)
        {
            _shopAdUpdated = true;
            shopCanAdBuy = adCanBuyNow;
        }
        if (isRestocked || isRested) DispatchEvent(EVENT_RIFT_SHOP_HUD);
    }

    public void HideShopHud()
    {
        if (!shopHudVisible) return;
        shopCanAdBuy = false;
        shopCanBuy = false;
        shopRefreshed = false;
        DispatchEvent(EVENT_RIFT_SHOP_HUD);
    }

    // ---- goods

    /// <summary>How many of a good are left for the player; -1 for any number.</summary>
    public int GetRemainCount(TplRiftShopGoods tpl) =>
        tpl.times < 0 ? -1 : Math.Max(0, tpl.times - _dictShopGoods.GetValueOrDefault(tpl.id));

    public static bool IsLocked(TplRiftShopGoods tpl) =>
        tpl.unlockGardenMaxLevel > 0 && moduleGarden.GetGardenMaxLevel() < tpl.unlockGardenMaxLevel;

    IEnumerable<TplRiftShopGoods> Offers => _dictShopGoods.Keys.Select(moduleTpl.GetRiftShopGoodsTpl).OfType<TplRiftShopGoods>();

    bool _CanBuyGoods() => Offers.Any(tpl => GetRemainCount(tpl) != 0 && tpl.costNum <= ShopCoinCount && !IsLocked(tpl));

    /// <summary>The goods in their order: a present for a film, then what can be bought, then the rest, each shelf by shelf.</summary>
    public List<TplRiftShopGoods> GetGoodsList() =>
    [
        .. adRemainTimes > 0 && baseTpl.riftShopAdItemIds.Length > 0 ? [baseTpl.GetAdGoodsTpl()] : Array.Empty<TplRiftShopGoods>(),
        .. Offers.Where(tpl => GetRemainCount(tpl) != 0 || tpl.notReset == 0)
            .OrderBy(tpl => IsLocked(tpl) || GetRemainCount(tpl) == 0)
            .ThenBy(static tpl => moduleTpl.GetRiftShopLibTpl(tpl.libId)?.sort ?? 0).ThenBy(static tpl => tpl.sort)
    ];

    /// <summary>Loads the goods when those at hand are out of date.</summary>
    public void RequestGoodsList()
    {
        if (Now < shopRefreshTime) DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
        else _GetRiftShopData().Forget();
    }

    async Task<bool> _GetRiftShopData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetRiftShopData()) is not { } reply) return false;
        _RefreshRiftShop(reply);
        return true;
    }

    public async Task<bool> BuyRiftGoods(string goodsId, int times)
    {
        if (await moduleNet.SendOnceAsync(new ReqBuyRiftGoods(goodsId, times)) is not { } reply) return false;
        _dictShopGoods[goodsId] = reply.times;
        shopCost = reply.shopCost ?? shopCost;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
        Present(reply.rewards);
        return true;
    }

    public static void NotifyRiftShopOpen() => moduleNet.Send(new ReqRiftShopOpen());

    // ---- films

    public async Task<bool> RiftShopAdFinish()
    {
        if (await moduleNet.SendOnceAsync(new ReqRiftShopAdFinish()) is not { } reply) return false;
        _adStatus = reply.adStatus;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
        return true;
    }

    public async Task<bool> RiftShopAdReward()
    {
        if (await moduleNet.SendOnceAsync(new ReqRiftShopAdReward()) is not { } reply) return false;
        _adTimes = reply.adTimes;
        _adNextTime = reply.adNextTime;
        _adStatus = reply.adStatus;
        _shopAdUpdated = false;
        DispatchEvent(EVENT_RIFT_SHOP_UPDATE);
        Present(reply.rewards);
        return true;
    }
}
