namespace Town;

/// <summary>The town market: its stalls, and a trader who can be hired to look for goods. In the game he is a cousin of Orlo's.</summary>
public sealed class ModuleTownMarket : ModuleBase
{
    public const string MARKET_INFO_UPDATE = nameof(MARKET_INFO_UPDATE);

    MarketData? marketData;

    /// <summary>Whether the trader is running. Meanwhile the player can't buy from him or send him again.</summary>
    public bool isSearching;

    /// <summary>How many stalls the player can get in all for having friends.</summary>
    public int friendSlotNum { get; private set; }

    public override void Init()
    {
        WatchState<RespMarketData>(StoreMarket);
        WatchState<RespUpdateMarketData>(StoreChanges);
        WatchState<RespHireMarketTraderData>(StoreTrader);
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => DispatchEvent(MARKET_INFO_UPDATE)); // discounts
    }

    public override void ClearUserCache() => marketData = null;

    public override Task<bool> OnGameInit() => Load(new ReqGetMarketData(), StoreMarket);

    void StoreMarket(RespMarketData? news)
    {
        if (news is not null) marketData = news.data;
        friendSlotNum = moduleTpl.GetNumberTpl(Settings.MarketFriendUnlockSlotDictId)?.keyList.LastOrDefault().ToInt() ?? 0;
    }

    void StoreChanges(RespUpdateMarketData push)
    {
        if (marketData is null) return;
        if (push.slotNum != -1) marketData.slotNum = push.slotNum;
        if (push.friendSlotNum != -1) marketData.friendSlotNum = push.friendSlotNum;
        if (push.refreshCount != -1) marketData.refreshCount = push.refreshCount;
        if (push.refreshTime != -1) marketData.refreshTime = push.refreshTime;
        if (push.slotsList is { } changed)
        {
            var slots = marketData.slotsList;
            bool isKnown = slots.Any(slot => changed.Any(one => one.slotIndex == slot.slotIndex));
            marketData.slotsList = isKnown
                ? [.. slots.Select(slot => Array.FindLast(changed, one => one.slotIndex == slot.slotIndex) ?? slot)]
                : [.. slots, .. changed];
        }
        DispatchEvent(MARKET_INFO_UPDATE);
    }

    void StoreTrader(RespHireMarketTraderData hired)
    {
        if (marketData is not null)
        {
            marketData.traderEndTime = hired.traderEndTime;
            marketData.traderCDEndTime = hired.traderCDEndTime;
            marketData.traderSlots = hired.traderSlots;
        }
    }

    // ---- what there is

    public MarketData? GetMarketData() => marketData;

    /// <summary>Seconds until the hired trader leaves.</summary>
    public int GetTraderEndTIme() => marketData is { traderEndTime: not 0 and var end } ? end - Now : 0;

    /// <summary>Seconds until the trader has rested.</summary>
    public int GetTraderCDTime() => marketData is { traderCDEndTime: not 0 and var end } ? end - Now : 0;

    /// <summary>Whether a trader is hired and ready to run.</summary>
    public bool GetBuildingTipsShow() => marketData is { } market && Now < market.traderEndTime && market.traderCDEndTime < Now;

    /// <summary>Whether no trader is hired.</summary>
    public bool GetBuildingTraderTipsShow() => marketData is { } market && market.traderEndTime < Now;

    public string GetMarketItemIdByIdx(string itemId) => moduleTpl.marketItem.FirstOrDefault(row => row.itemId == itemId)?.id ?? "";

    /// <summary>The goods of one kind that the trader can look for.</summary>
    public List<string> GetMarketItemIdList(string category) =>
    [
        .. from row in moduleTpl.marketItem
           where row.canSearch == 1 && moduleTpl.GetItemTpl(row.itemId)?.category == category
           where category != QMConfig.ITEM_CATEGORY_TOOL || moduleItem.CheckBuyGoods(row.itemId)
           select row.itemId
    ];

    /// <inheritdoc cref="GameSettings.TownMarketLimitDiscountStoryId"/>
    public string LimitDiscountStoryId => Settings.TownMarketLimitDiscountStoryId;

    public override bool IsOwnStory(string id) => id == LimitDiscountStoryId;

    // ---- what can be done

    /// <summary>Buys fresh goods for the stalls.</summary>
    public async Task RefreshMarket()
    {
        if (await moduleNet.SendOnceAsync(new ReqRefreshMarket()) is not { } reply || marketData is null) return;
        marketData.refreshCount = reply.refreshCount;
        marketData.slotsList = reply.slotsList;
        DispatchEvent(MARKET_INFO_UPDATE);
    }

    public async Task UnlockSlot(int index) => await moduleNet.SendOnceAsync(new ReqUnlockSlot(index));

    /// <param name="price">The price for all of it, as the player was shown it.</param>
    /// <returns>What the player got; null if the purchase failed.</returns>
    public async Task<Player.DropOut?> BuyMarketGoods(string goodsId, int index, int price)
    {
        if (moduleNet.IsWaiting<ReqBuyMarketGoods>()
                || await moduleNet.SendAsync(new ReqBuyMarketGoods(index, goodsId, price)) is not { } reply)
            return null;
        SoundManager.Instance.PlayEffect("till");
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        return reply.AsPlayerDropOut(BagDataManager.IN_A_WINDOW);
    }

    public async Task HireMarketTeader(string id)
    {
        if (await moduleNet.SendOnceAsync(new ReqHireMarketTrader(id)) is { } reply) StoreTrader(reply);
    }

    public async Task<bool> SearchGoods(string marketItemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqSearchGoods(marketItemId)) is not { } reply || marketData is null) return false;
        marketData.traderSlots = reply.traderSlots;
        return true;
    }

    /// <returns>Whether the purchase succeeded.</returns>
    public async Task<bool> BuyTraderGoods(int index)
    {
        var reply = await moduleNet.SendOnceAsync(new ReqBuyTraderGoods(index));
        if (reply is not null) SoundManager.Instance.PlayEffect("till");
        if (reply is not null && marketData is not null)
        {
            marketData.traderCDEndTime = reply.traderCDEndTime;
            marketData.traderSlots = reply.traderSlots;
        }
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        return reply is not null;
    }
}
