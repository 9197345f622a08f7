/*
 * Buys from shops that are open for a limited time, through their windows or directly through
 * moduleLimitStore, and checks price, stock and delivery. Visit turns a store's id into the
 * schedule id of its present stay, which purchases and stock counts are keyed by. CellOf then
 * finds an article in the open window by its translated name. The last tests close the shop, by
 * hand or by a message from the server, and check what disappears with it.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Shops that stay for a few days: what is left, what it costs, and where a purchase counts.</summary>
public sealed class LimitStoreTests() : MenuTest("fair")
{
    const string HOURGLASS = "3401001", FIREWORK = "3401002", ROCKETS = "3401003", DEED = "3401009", BERRIES = "3401010", OIL = "1303";

    /// <summary>
    /// Single throws when the store isn't in town or is listed twice, so this works only while its
    /// stay lasts.
    /// </summary>
    static string Visit(string store) => moduleLimitStore.GetScheduleId().Single(id => moduleLimitStore.GetStoreId(id) == store);

    static TplLimitStoreGoods Goods(string id) => moduleTpl.GetLimitStoreGoodsTpl(id)!;

    LimitStoreView OpenStore(string target = "")
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        LimitStoreView.Show(Visit("1"), target);
        return Opened<LimitStoreView>();
    }

    /// <summary>
    /// Builds a reward from the article's table row just to learn its name, and returns null if no
    /// cell in the window bears that title.
    /// </summary>
    static LimitStoreItem? CellOf(LimitStoreView view, string goods) =>
        view.Node.All<LimitStoreItem>().Find(cell =>
            cell.title.Value == UtilsFunc.I18n(new RewardItemData(Goods(goods).rewardId, Goods(goods).rewardType, 1).nameId));

    [Fact]
    public void A_purchase_takes_its_price_and_the_shop_has_less()
    {
        var view = OpenStore();
        int fireworks = Account.Owns("10099");
        Tap(CellOf(view, FIREWORK)!.btnBuy.Node);
        var shop = Opened<BuyLimitGoodsView>();
        // Five presses with their releases would go beyond three, but a firework costs 4 oil and
        // there are 12, so the count stops at 3.
        for (int i = 0; i < 5; i++)
        {
            EventListener.Get(shop.btn_add).onPress!(shop.btn_add, true);
            EventListener.Get(shop.btn_add).onPress!(shop.btn_add, false);
        }
        Assert.Equal(("3", "12"), (shop.lbl_count.Value, shop.obj_cost[0].item_num!.Value)); // there is oil for three
        Tap(shop.btn_buy.Node, times: 3);
        Until(static () => Window<BuyLimitGoodsView>() is null or { isShow: false }, 5);
        // Three taps on the button made one purchase: three fireworks more, no oil left, and 7
        // still in the shop.
        Assert.Equal((fireworks + 3, 0, 7),
            (Account.Owns("10099"), Account.Owns(OIL), moduleLimitStore.GetRemainCount(Goods(FIREWORK), Visit("1"))));
        // Without any oil the purchase window doesn't open at all.
        Tap(CellOf(view, FIREWORK)!.btnBuy.Node);
        Assert.False(Window<BuyLimitGoodsView>() is { isShow: true });
    }

    /// <summary>Both shops are in town, and the player has bought in one.</summary>
    [Fact]
    public void What_is_bought_counts_in_its_own_shop_only()
    {
        string basket = Visit("1"), market = Visit("2");
        Account.Give(OIL, 100);
        Step(5);
        Assert.False(Wait(moduleLimitStore.BuyLimitStoreGoods(HOURGLASS, market, 1))); // that one doesn't have it
        // Six hourglasses are in stock, so 7 is just one too many. Zero and negative amounts must
        // not pass as free or paying purchases.
        foreach (int nonsense in (int[])[0, -3, 7, int.MaxValue])
            Assert.False(Wait(moduleLimitStore.BuyLimitStoreGoods(HOURGLASS, basket, nonsense)));
        // So large an amount times a price above 1 no longer fits in an int, and must not wrap
        // round to a price the player can afford.
        Assert.False(Wait(moduleLimitStore.BuyLimitStoreGoods(BERRIES, basket, int.MaxValue)));
        Assert.True(Wait(moduleLimitStore.BuyLimitStoreGoods(HOURGLASS, basket, 6)));
        Assert.False(Wait(moduleLimitStore.BuyLimitStoreGoods(HOURGLASS, basket, 1)));
        // Emptying one shop leaves the other's stock at 4.
        Assert.Equal((0, 4),
            (moduleLimitStore.GetRemainCount(Goods(HOURGLASS), basket), moduleLimitStore.GetRemainCount(Goods("3402001"), market)));
        var view = OpenStore();
        // CellOf searches only the cells that the window holds at the moment, so the list is moved
        // to the sold-out article first.
        view.scrollCtrl.MoveToItemPos(9, tween: false);
        Step(5);
        // What is sold out comes after everything else.
        Assert.Equal((UtilsFunc.I18n("ui.limitstore.allsold"), true),
            (CellOf(view, HOURGLASS)!.txtInStock.Value, CellOf(view, HOURGLASS)!.mask.Active));
    }

    [Fact]
    public void A_building_waits_among_the_prizes()
    {
        Assert.True(Wait(moduleLimitStore.BuyLimitStoreGoods(ROCKETS, Visit("1"), 2)));
        Step(5);
        // A bought building isn't placed in town by itself: both rockets are kept as one prize
        // entry with the number 2.
        Assert.Contains(moduleGift.GetPrizeDataList(), static prize => prize is { tplId: "2434012", num: 2 });
    }

    [Fact]
    public void The_finger_goes_with_the_shop()
    {
        var view = OpenStore(target: DEED);
        // The target given to OpenStore makes the arrow lead to that article. It has to be seen
        // leading first, or its absence at the end would prove nothing.
        Until(static () => GuideArrow.IsLeading, 5);
        view.GoBack();
        Step(60);
        Assert.False(GuideArrow.IsLeading);
    }

    [Fact]
    public void The_shop_closes_under_whoever_is_still_in_it()
    {
        OpenStore(target: DEED);
        Step(60);
        // Looked up before the message, because Visit can no longer count on finding the shop once
        // its stay is over.
        string basket = Visit("1");
        Account.Push(new RespOprationData { data = new() { scheduleId = basket, status = ActivityState.OVER } });
        Until(static () => Window<LimitStoreView>() is null or { isShow: false }, 5);
        Assert.False(moduleLimitStore.IsLimitStoreOpen(basket));
    }
}
