/*
 * Fills one place of the market and binds what a tap on it does. SetData clears what the cell
 * showed before, then hands over to ShowTrader, ShowRoom, ShowSet or ShowGoods, depending on the
 * index and the stall. Goods for gold are bought directly through Buy, while goods for gems and
 * sets open a buy window first. Fly is shared with the trader's offers and the reward window, so
 * that their items reach the bag the same way.
 */
namespace Town;

/// <summary>One place of the market: the trader for hire, a stall with its goods, or room for another one.</summary>
public sealed partial class TownMarketSlotItem : Component
{
    /// <summary>
    /// About 0.7 opacity, for the backdrop of a place without a stall.
    /// </summary>
    const float PALE = 178 / 255f;

    /// <summary>The three looks of a place: the trader, one good or room for a stall, and several goods together.</summary>
    public Node obj_trader, obj_common, obj_special;

    public Graphic bg_common_back, bg_common_front;
    public Node bg_green_back, bg_green_front, bg_limit_back, bg_limit_front, bg_common_count, bg_limit_count;
    public Picture icon_item;
    public Node obj_count;
    public Text lbl_count;

    /// <summary>What the counter says: sold out, or a price: in gems, in gold, reduced, or for goods that only a discount brings.</summary>
    public Node obj_empty, obj_green_price, obj_common_price;
    public Text lbl_common_price;
    public Node obj_discount_price;
    public Text lbl_discount_price, lbl_limit_common_price;
    public Node obj_limit_gem_price;
    public Picture icon_finance_type;
    public Text lbl_limit_gem_price;

    public Picture[] icon_items;
    public Text[] lbl_item_count;

    /// <summary>Room for a stall, which the player gets for having friends or for gems.</summary>
    public Node obj_add, btn_add_gem, btn_add_friend;
    public Text lbl_unlock_desc, lbl_friend_count;
    public Node obj_cost;
    public Text lbl_cost_count;
    public Node obj_free;

    /// <summary>
    /// Kept for RefreshInfo and VisitTrader, which read the trader's times from it later; until
    /// SetData has run they do nothing.
    /// </summary>
    MarketData? _marketData;

    /// <param name="stall">Null for the trader, and where there is room for a stall.</param>
    /// <param name="index">The number of the place; 0 is the trader's.</param>
    public void SetData(MarketData marketData, MarketGridData? stall, int index, bool isForFriends)
    {
        _marketData = marketData;
        // Two or more goods make a set. A null stall counts as no set, and a stall with one good
        // or none goes to ShowGoods.
        bool isSet = stall is { goodsInfo.Length: > 1 };
        obj_trader.SetActive(index == 0);
        obj_common.SetActive(index > 0 && !isSet);
        obj_special.SetActive(isSet);
        if (index == 0) ShowTrader();
        else
        {
            // A cell that showed the trader before would otherwise keep its endless tween.
            StopWiggle();
            // Each branch below turns on only what it needs, so whatever an earlier filling left
            // visible has to go first.
            foreach (var piece in (Node[])[icon_item.Node, obj_count, obj_empty, obj_green_price, obj_common_price, obj_discount_price,
                    obj_limit_gem_price, obj_add, lbl_friend_count.Node, obj_cost, obj_free, bg_limit_count])
                piece.SetActive(false);
            bg_common_back.Color = bg_common_front.Color = Color.White with { A = stall is null ? PALE : 1 };
            SetBoxStatus(isCommon: true, isLimit: false);
            if (stall is null) ShowRoom(marketData, isForFriends);
            else if (isSet) ShowSet(stall);
            else ShowGoods(stall);
        }
    }

    /// <summary>
    /// One of three backdrops shows, and isLimit wins over isCommon: (true, true) gives the limited
    /// one, (true, false) the common one and (false, false) the green one.
    /// </summary>
    void SetBoxStatus(bool isCommon, bool isLimit)
    {
        foreach (var piece in (Node[])[bg_common_back.Node, bg_common_front.Node]) piece.SetActive(isCommon && !isLimit);
        foreach (var piece in (Node[])[bg_green_back, bg_green_front]) piece.SetActive(!isCommon && !isLimit);
        foreach (var piece in (Node[])[bg_limit_back, bg_limit_front, bg_limit_count]) piece.SetActive(isLimit);
        bg_common_count.SetActive(!isLimit);
    }

    void ShowSet(MarketGridData slot)
    {
        for (int i = 0; i < icon_items.Length; i++)
        {
            // The parent is switched so that the whole cell goes, not just the picture. With 4
            // cells and 3 goods the last is hidden; goods beyond the number of cells aren't shown.
            icon_items[i].Node.Parent!.SetActive(i < slot.goodsInfo.Length);
            if (i >= slot.goodsInfo.Length) continue;
            icon_items[i].SetTexture(IconOf(slot.goodsInfo[i].id));
            lbl_item_count[i].Value = $"x{slot.goodsInfo[i].num}";
        }
        Node.OnTap(() => TownMarketBuyView.Show(slot, isOne: false, () => Celebrate(slot).Forget(), null));

        static async Task Celebrate(MarketGridData slot)
        {
            await Delay(500);
            // Without a drop, the reward window lists the goods of the stall itself.
            TownMarketItemRewardAnimView.Show(slot, null, isLimit: false);
        }
    }

    /// <summary>
    /// Goes from the market's row to the item and from there to its picture; null if the item has
    /// no row.
    /// </summary>
    public static string[]? IconOf(string marketItemId) => ItemConfig.GetRow(moduleTpl.GetItemIdByMarketItemId(marketItemId).ToInt())?.icon;

    void ShowGoods(MarketGridData slot)
    {
        // Clears the earlier tap before the return below, so that a sold-out stall or one with an
        // unknown good can't be tapped.
        Node.OnTap((Action?)null);
        obj_empty.SetActive(slot.goodsId == "");
        if (slot.goodsId == "" || slot.goodsInfo is not [var goods, ..] || moduleTpl.GetMarketItemTpl(goods.id) is not { } row) return;
        icon_item.Node.SetActive(true);
        icon_item.SetTexture(IconOf(goods.id));
        moduleView.BindTipsForItem(icon_item.Node, row.itemId, held: true);
        obj_count.SetActive(true);
        lbl_count.Value = $"x{goods.num}";

        var discount = moduleActivity.GetLimitTownMarketScheduleData()?.actTpl;
        // Goods count as limited when they come from the same library that the running discount
        // names.
        bool isLimited = discount is not null && discount.marketLibId == moduleTpl.GetMarketGoodsTpl(slot.goodsId)?.libId,
            isGold = row.financeType == QMConfig.PRICE_TYPE_MONEY;
        // 4 pieces at 50 make 200. Only a price in gold is reduced by the discount; one in gems
        // stays at 200 even while it runs.
        int full = goods.num * goods.price,
            price = isGold && discount is not null ? MarketPrices.AtStall(full, discount.percent) : full;
        SetBoxStatus(isGold || isLimited, isLimited);
        // Exactly one of these four shows: limited goods come first, then gems, then gold with or
        // without a discount.
        obj_limit_gem_price.SetActive(isLimited);
        obj_green_price.SetActive(!isLimited && !isGold);
        obj_common_price.SetActive(!isLimited && isGold && discount is null);
        obj_discount_price.SetActive(!isLimited && isGold && discount is not null);
        icon_finance_type.SetTexture(ItemConfig.GetRow(isGold ? 2 : 1)?.icon);
        lbl_limit_common_price.Value = $"{full}";
        lbl_common_price.Value = lbl_discount_price.Value = lbl_limit_gem_price.Value = $"{price}";
        // The price is captured here, so Buy checks and sends the one that the player saw.
        Node.OnTap(isGold ? () => Buy(slot, price) : () =>
        {
            TownMarketBuyView.Show(slot, isOne: true, null, Node);
            return Task.CompletedTask;
        });
        icon_item.Node.LeadsTo(Node);
    }

    async Task Buy(MarketGridData slot, int price)
    {
        if (PlayerDataManager.Instance.Player is not { } player) return;
        if (player.GoldNum < price)
        {
            PaymentView.Show(PaymentView.GOLD);
            return;
        }
        QuickTaps.IgnoreTapsBelow(Node, makesRoom: true); // the next hourglasses for sale move under the finger
        // Taken before the await, because the place may have moved or been filled anew when the
        // answer comes.
        var from = Node.Position;
        // Without an item in the answer nothing flies; otherwise the first one does, with the id
        // and count from the answer rather than from the stall.
        if (await moduleTownMarket.BuyMarketGoods(slot.goodsId, slot.slotIndex, price) is { ItemDrops: [var bought, ..] })
            Fly(bought.ItemId, bought.ItemNum, from);
    }

    /// <summary>Lets an item fly to the bag, or, if it gives stamina, to the counter of that.</summary>
    public static void Fly(int itemId, int count, Vector3 from)
    {
        // The menu's buttons are where the flight ends, so without the main menu, or for an
        // unknown item, nothing is shown.
        if (moduleView.GetLayout(LayoutType.MainMenuView) is not MainMenuView menu || ItemConfig.GetRow(itemId) is not { } item) return;
        bool isStamina = moduleTpl.GetItemTpl(itemId)?.logic == QMConfig.ITEM_LOGIC_ADDSTAMINA;
        UIItemAnimationManager.Instance.PlayCloverAnim(from, (isStamina ? menu.btn_power : menu.btn_bag).Position, item.icon, count,
            isStamina ? static () => EventManager.Instance.PostEvent(EventConfig.PLAYER_POWER_CHANGE) : null, fromUI: true, prefix: "X");
    }

    void ShowRoom(MarketData market, bool isForFriends)
    {
        obj_add.SetActive(true);
        btn_add_friend.SetActive(isForFriends);
        btn_add_gem.SetActive(!isForFriends);
        lbl_friend_count.Node.SetActive(isForFriends);
        lbl_unlock_desc.Value = UtilsFunc.I18n(isForFriends ? "ui.market.unlockbyfriend" : "ui.market.unlockbox");
        if (isForFriends)
        {
            var steps = moduleTpl.GetNumberTpl(Settings.MarketFriendUnlockSlotDictId);
            // The number of stalls already gained through friends decides how many friends the
            // next one takes. With 3 friends and 5 needed the label reads 3/5.
            int needed = MarketPrices.FriendsFor(steps, market.friendSlotNum), friends = moduleFriend.GetFriendCount();
            lbl_friend_count.Value = friends < needed ? $"{friends}/{needed}" : UtilsFunc.I18n("ui.market.canunlock");
            Node.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.market.friend.notenough"));
            return;
        }
        // Priced by slotNum, not by the length of the list that is passed on below. A cost of 0
        // shows the free label instead of a number.
        int cost = TownMarketView.PriceOf(Settings.MarketUnlockSlotCostDictId, market.slotNum);
        obj_free.SetActive(cost == 0);
        obj_cost.SetActive(cost != 0);
        lbl_cost_count.Value = $"{cost}";
        // The window splits this number again: with 6 stalls, 2 of them from friends, it keeps 4
        // and adds the friends' stalls at the time of purchase, so a third one gained meanwhile
        // makes it 7. The empty trader and the last 0 belong to the other questions.
        Node.OnTap(() => TownMarketCertainView.Show(TownMarketCertainView.SLOT, "", market.slotsList.Length, cost, 0));
    }
}
