namespace Town;

/// <summary>
/// Purchases for real money, and offers. The goods come from the server; here purchases are only counted, as soon as the store reports
/// them, so that nothing can be bought that is sold out.
/// </summary>
public sealed partial class ModulePayment : ModuleBase
{
    public const string EVENT_PAYMENT_UPDATE = nameof(EVENT_PAYMENT_UPDATE),
        EVENT_PAYPREFERENTIAL_UPDATE = nameof(EVENT_PAYPREFERENTIAL_UPDATE), EVENT_PAYLEVELGIFT_UPDATE = nameof(EVENT_PAYLEVELGIFT_UPDATE),
        EVENT_PAYLEVELGIFT_NEW = nameof(EVENT_PAYLEVELGIFT_NEW), EVENT_PAYLIMIT_NEW = nameof(EVENT_PAYLIMIT_NEW);

    static readonly string[] ShownInAWindow = [Causes.PayTimeLimit, Causes.PayPreferential, Causes.PayLevelGift,
        Causes.BuySlotMachineShopItem, Causes.BuySlotMachineGiftBag];

    /// <summary>Called when the window closes that shows what was bought.</summary>
    Action? callback;

    static PlatformSDK Store => PlatformManager.Instance.PlatformSDK;

    public override void Init()
    {
        Watch<RespPayTimeLimit.InfoData>(news => { if (news.data is { } offer) _PayTimeLimitUpdate(offer); });
        Watch<RespSyncRewardsData>(_OnPayTimeLimitRewarded);
        Watch<RespPayPreferential.RespUpdatePayPreferentialData>(_PayPreferentialUpdate);
        Watch<RespUpdatePayLevelGift>(_PayLevelGiftUpdate);
    }

    public override void ClearUserCache()
    {
        _payTimeLimitList.Clear();
        _payPreferentialData.Clear();
        _combineInfo.Clear();
        _guildMineCombineInfo.Clear();
        countDown = 0;
        _dictPayLevelGiftTimes = null;
        callback = null;
    }

    /// <summary>Loads offers and gifts. The game also starts without them.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetPayTimeLimit();
        await GetPayLevelGift();
        return true;
    }

    public override void OnUpdate()
    {
        if (countDown <= 0) return;
        countDown -= Clock.Delta;
        if (countDown <= 0) CheckPayTimeLimitReopen();
    }

    /// <summary>Called when the store has been paid. The goods are still on their way then.</summary>
    /// <param name="ext">What was bought: a kind and its ids, joined with "|".</param>
    public void RechargeCallback([ForScripts] string goodsId, string ext)
    {
        string[] what = ext.Split('|');
        switch (what)
        {
            case [Purchases.OFFER, var scheduleId, var tplId, ..]: _RemovePayTimeLimit(scheduleId, tplId); break;
            case [Purchases.SALE, var scheduleId, var tplId, ..]: _AddPayPreferentialTimes(scheduleId, tplId); break;
            case [Purchases.LEVEL_GIFT, var tplId, ..]: _AddPayLevelGiftTimes(tplId); break;
        }
        ZOZire.Tell(module => module.OnPaid(what));
    }

    void _OnPayTimeLimitRewarded(JObject? body)
    {
        if (Json.Read<RespSyncRewardsData>(body) is not { } push) return;
        if (ShownInAWindow.Contains(push.logEventId))
            BagDataManager.Instance.OnMineOutput(push.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), QMConfig.MAPITEM_TYPE_ITEM, callback);
        if (push.logEventId == Causes.BuyPiggyBank)
            CommonChestRewardAnimView.ShowRewards([.. push.rewards?.AsPlayerRewardList() ?? []],
                ["piggybankicon", "Piggybank_pig_icon1"], manualOpen: true);
        if (push.logEventId == Causes.BuySlotMachineGiftBag) GUIManager.Instance.HideLayout(LayoutType.SlotGiftBagView);
    }

    public void SetCallBackFunc(Action func) => callback = func;

    /// <summary>To be called when something costs more gems than the player has: offers packs first, then opens the shop.</summary>
    public void HandleGemNotEnough()
    {
        bool hasPacks = GetCombineInfoList(moduleMap.IsNearDreams())
            .Exists(entry => GetPayTimeLimitInfo(entry.Split('|')[0]) is { type: "multi" });
        // Packs always have the first button.
        if (hasPacks && moduleView.GetLayout(LayoutType.PayTimeLimitView) is null)
            PayTimeLimitView.Show(0, static () =>
            {
                if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) ShowGems();
            }, isAutoReopen: false);
        else ShowGems();

        static void ShowGems()
        {
            if (!moduleView.IsAway) PaymentView.Show(PaymentView.GEMS);
        }
    }

    // ---- what lies on the shop's pages: "" for the pass, then gifts of the player's level, then goods, two on a card

    internal static string[] GoodsOf(int type) =>
        type == PaymentView.GEMS ? Settings.GemGoodsIds : Settings.GoldGoodsIds;

    static bool SellsPass => moduleSeasonPass.GetSeasonPassData() is { status: SeasonPassData.RUNNING, isExtra: 0 };

    IEnumerable<string> GiftsOf(int type) =>
        from gift in moduleTpl.GetLevelPayGiftListByLevel(moduleUser.GetLevel())
        where gift.type == type && !IsSoldOut(gift)
        select gift.id;

    /// <summary>Whether there are gifts of this kind for the player's level that they haven't looked at.</summary>
    public bool HasNewGifts(int type) => GetPayLevelNew(type) && GiftsOf(type).Any();

    /// <param name="length">How many entries come before the goods.</param>
    /// <param name="isActivity">Whether to return only goods.</param>
    public List<string> GetPayIDList(int type, out int length, bool isActivity)
    {
        string[] goods = GoodsOf(type);
        List<string> list = isActivity ? [] : [.. SellsPass ? [""] : Array.Empty<string>(), .. GiftsOf(type)];
        length = list.Count;
        list.AddRange(goods.Where(static (_, index) => index % 2 == 0));
        // Free things take the place of the first two goods. All others move on by one card, so there is one card more.
        if (type == PaymentView.GEMS && goods.Length > 0 && HasOfferWall)
            list.Add($"{goods[^1].ToInt() + (goods.Length % 2 == 0 ? 1 : 2)}");
        return list;
    }

    /// <summary>The beginning of that list.</summary>
    public List<string> GetSimplePayIDList(int type, out int length, bool isActivity)
    {
        const int MOST = 2;
        List<string> list = isActivity
            ? []
            : [.. (SellsPass ? [""] : Array.Empty<string>()).Concat(moduleUser.account is null ? [] : GiftsOf(type)).Take(MOST)];
        length = list.Count;
        string[] goods = GoodsOf(type);
        list.AddRange([goods[0], goods[2]]);
        return list;
    }

    internal static bool HasOfferWall =>
        moduleAd.IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL) && Store.TapJoyIsAdReady(QMConfig.OFFERWALL_DIAMONDS);
}
