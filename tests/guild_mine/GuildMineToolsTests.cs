/*
 * Taps through the windows around the guild mine as a player would, and checks the outcome in the
 * client's bag or the server's account. The two classes use different sample accounts: one stands
 * at the entrance, map 701, the other beside the shop in dream 711. Their constructors load the
 * map, and the expected numbers rest on what these accounts own at the start, such as 12 socks, 9
 * milk, 30 sunflowers and 120 sand. Two theories check the rules for brewing and shop prices with
 * bare numbers.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What there is at the entrance to the guild mine: upgrades for tools, energy drinks, and the incubator.</summary>
public sealed class GuildMineToolsTests : GameTest
{
    const string SOCKS = "2811", SHEEP = "2812", MILK = "1202", SUNFLOWERS = "1103", WARM_MILK = "2821";

    public GuildMineToolsTests() : base(sampleWorld: true)
    {
        Start();
        Until(() => GUIManager.Instance.IsInit);
        Enter("dreamshop");
        LoadMap(701);
        // Tool levels come with a request of their own, so they are fetched before a test reads
        // them.
        Wait(moduleGuildMine.GuildMineGetToolsAttrData());
    }

    static int Owned(string item) => moduleItem.GetItemCount(item, QMConfig.BAG_TYPE_FORCE_NORMAL);

    [Fact]
    public void A_tool_gets_better_for_finds_and_things_cost_less()
    {
        GuildMineToolsAttrView.Show();
        var rack = Opened<GuildMineToolsAttrView>();
        var axe = rack.attr_list.GetItemByIndex(0)!.Get<GuildMineToolsAttrItem>()!;
        Tap(axe.btn_upgrade);
        Tap(axe.btn_upgrade);
        Step(10);
        // Two upgrades take 6 of the 12 socks together.
        Assert.Equal((2, 6), (moduleGuildMine.GetToolsLevel("gMineToolsAxe"), Owned(SOCKS)));
        // The marks count from 0: at level 2 the one at index 1 is lit and the one at index 2 is
        // not.
        Assert.Equal((true, false), (axe.fill_level[1].ActiveSelf, axe.fill_level[2].ActiveSelf));
        Tap(axe.btn_upgrade); // one sock too few
        Step(10);
        Assert.Equal((2, 2), (moduleGuildMine.GetToolsLevel("gMineToolsAxe"), GuildMineTools.Level(Account, "gMineToolsAxe")));
        Assert.Equal(16, GuildMineRules.At(moduleTpl.GetGuildMineToolsTplByAttr("gMineToolsAxe"), 2)!.value);
    }

    [Fact]
    public void A_slow_double_click_pays_for_one_level()
    {
        GuildMineToolsAttrView.Show();
        var axe = Opened<GuildMineToolsAttrView>().attr_list.GetItemByIndex(0)!.Get<GuildMineToolsAttrItem>()!;
        // Lets the window settle first, so that both clicks count and the second meets a button in
        // use.
        Step(60);
        DoubleClick(Hand.PlaceOf(axe.btn_upgrade)!.Value, gap: 22);
        Assert.Equal(1, GuildMineTools.Level(Account, "gMineToolsAxe"));
    }

    [Fact]
    public void A_slow_double_click_drinks_only_what_was_chosen()
    {
        string[] drinks = moduleGuildMine.GetTplGuildMine()!.spiritualItemList;
        // With no hush at all there is room for a drink, and the window has a reason to choose
        // one.
        Account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, -Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL));
        Have(drinks[0], 9);
        Have(drinks[^1], 1); // the strongest, but not enough
        AddSpiritualView.Show();
        var button = Opened<AddSpiritualView>().btn_certain;
        Step(60);
        DoubleClick(Hand.PlaceOf(button)!.Value, gap: 22);
        // The one strong drink is gone after the first click. The second must not go on with the
        // nine weaker ones.
        Assert.Equal((9, 0), (Account.Count(drinks[0]), Account.Count(drinks[^1])));
    }

    /// <summary>
    /// Only the level right after the present one can be bought. From level 0, asking for 2 skips
    /// one and asking for 0 gains nothing, while the third row names a tool that does not exist.
    /// </summary>
    [Theory]
    [InlineData("gMineToolsAxe", 2)]
    [InlineData("gMineToolsAxe", 0)]
    [InlineData("gMineToolsTeeth", 1)]
    public void No_level_is_left_out(string attr, int level)
    {
        Assert.False(Wait(moduleGuildMine.GuildMineLevelUpToolsAttr(attr, level)));
        Assert.Equal((0, 12), (moduleGuildMine.GetToolsLevel(attr), Owned(SOCKS)));
    }

    [Fact]
    public void Something_quiet_makes_more_tea()
    {
        GuildMineSpirtualCompossView.Show();
        var pot = Opened<GuildMineSpirtualCompossView>();
        Tap(pot.item_view.GetItemByIndex(0)!); // 30 sunflowers, of which 24 go in
        Assert.Equal(("24", "+2"), (pot.lbl_choose_num.Value, pot.lbl_spirtual_num1.Value));
        Tap(pot.btn_compose);
        Step(30);
        // One warm milk comes from the recipe itself and two from the 24 sunflowers, at 12 for
        // each. Four milk are used, and the six sunflowers left are half a portion.
        Assert.Equal((3, 5, 6), (Owned(WARM_MILK), Owned(MILK), Owned(SUNFLOWERS)));
        Assert.Equal(("6/12", "+0"), (pot.lbl_choose_num.Value, pot.lbl_spirtual_num1.Value));
    }

    /// <summary>
    /// Five things worth 5 make 25, of which two portions of 10 count: four go in for two extra.
    /// With 100 owned, maxScore stops at 30, so six for three. One thing worth two portions is not
    /// split, and zero or negative numbers give nothing.
    /// </summary>
    [Theory]
    [InlineData(10, 30, 5, 5, 4, 2)]
    [InlineData(10, 30, 5, 1, 0, 0)]
    [InlineData(10, 30, 5, 100, 6, 3)]
    [InlineData(12, 24, 24, 9, 0, 0)]
    [InlineData(0, 30, 5, 9, 0, 0)]
    [InlineData(10, 30, 0, 9, 0, 0)]
    [InlineData(10, 30, 5, -3, 0, 0)]
    public void Only_whole_portions_go_in(int score, int maxScore, int worth, int owned, int used, int extra) =>
        Assert.Equal((used, extra), GuildMineShopRules.Brew(new() { score = score, maxScore = maxScore }, worth, owned));

    /// <summary>
    /// A portion is 12 sunflowers: -12 is negative, 13 is no whole portion, 36 is more than the 30
    /// owned, and the last row offers something else. Nothing may be used up.
    /// </summary>
    [Theory]
    [InlineData(SUNFLOWERS, -12)]
    [InlineData(SUNFLOWERS, 13)]
    [InlineData(SUNFLOWERS, 36)]
    [InlineData("1001", 12)]
    public void The_pot_takes_nothing_that_is_not_there(string optional, int count)
    {
        Assert.False(Wait(moduleGuildMine.GuildMineSpirtualCompose(WARM_MILK, optional, count)));
        Assert.Equal((0, 9, 30), (Owned(WARM_MILK), Owned(MILK), Owned(SUNFLOWERS)));
    }

    [Fact]
    public void What_is_kept_warm_hatches()
    {
        var cosy = MapManager.Instance.GetGameObjectData(22852)!;
        ItemComposeIncubatorView.Show(cosy);
        var window = Opened<ItemComposeIncubatorView>();
        // Each one takes two sheep, so the third tap finds only one left and must change nothing.
        for (int i = 0; i < 3; i++) Tap(window.items[1].icon.Node); // five sheep are enough for two
        Step(10);
        Assert.Equal((1, 2), (Owned(SHEEP), moduleProduct.GetProductByItem(cosy.id, QMConfig.PRODUCT_STATUS_WORK).Count));
        Until(() => Owned(WARM_MILK) == 2, 90);
        Assert.False(window.queue_items[0].icon.Node.ActiveSelf);
        Tap(window.btn_close);
    }
}

/// <summary>Buying in the shop inside the guild mine.</summary>
public sealed class GuildMineShopTests : GameTest
{
    const string MAP = "711", SHOP = "7511", SAND = "2800";

    public GuildMineShopTests() : base(sampleWorld: true)
    {
        Start();
        Until(() => GUIManager.Instance.IsInit);
        Enter("dreamshop#1");
        LoadMap(MAP.ToInt());
    }

    static int Sand => moduleItem.GetItemCount(SAND);

    /// <summary>
    /// What the client last heard of this shop. It has to be fetched first, as Open does.
    /// </summary>
    static RespGuildMineShopData Shop => moduleGuildMine.GetShopData(MAP, SHOP)!;

    GuildMineShopView Open()
    {
        Assert.True(Wait(moduleGuildMine.GuildMineGetShopData(MAP, SHOP)));
        GuildMineShopView.Show(MAP, SHOP);
        return Opened<GuildMineShopView>();
    }

    void Buy(GuildMineShopView shop, int index)
    {
        Tap(shop.list_view.GetItemByIndex(index)!);
        // A purchase has to be confirmed, so Buy works only for goods that can still be bought.
        Tap(Opened<ConfirmView>().btn_ok);
        Step(30);
    }

    [Fact]
    public void Calm_and_star_dust_are_always_there()
    {
        var shop = Open();
        int restless = moduleGuildMine.GetBaseData()!.awakeValue;
        Assert.Equal(("28001", 6), (Shop.goodsList[0], Shop.goodsList.Length));
        Buy(shop, 0);
        // Calm costs 40 sand and takes 50 off the restlessness, but never leads below 0: from 30
        // it ends at 0.
        Assert.Equal((Math.Max(0, restless - 50), 80), (moduleGuildMine.GetBaseData()!.awakeValue, Sand));
        Tap(shop.list_view.GetItemByIndex(0)!); // sold already
        Step(10);
        Assert.Equal(80, Sand);
        int dust = Account.Count("2901");
        Buy(shop, 1);
        Assert.Equal((dust + 2, 50), (Account.Count("2901"), Sand)); // it goes home at once
        // One number holds what was bought: 0 for nothing, and 3 once the goods at 0 and 1 are
        // sold.
        Assert.Equal(3, Shop.buyIdxs);
        Assert.True(moduleGuildMine.GetShowShopTips(MAP, SHOP));
    }

    [Fact]
    public void What_is_refused_neither_flies_nor_is_stamped()
    {
        var shop = Open();
        // Has to be set before the purchase, as it applies to the next request of this name.
        Server.Faults.Next("guildMineBuyShopGoods", Fault.Refuse(ErrorCodes.NOT_ENOUGH));
        Buy(shop, 1);
        Assert.Equal((0, false), (Shop.buyIdxs, shop.list_view.GetItemByIndex(1)!.Get<GuildMineShopItem>()!.obj_sellout.ActiveSelf));
    }

    /// <summary>
    /// The player stands on map 711. The rows name goods that are not on offer, a building that is
    /// not the shop, and the shop of another map.
    /// </summary>
    [Theory]
    [InlineData("711", "7511", "28099")]
    [InlineData("711", "1", "28001")]
    [InlineData("713", "7531", "28001")]
    public void The_sheep_sells_only_here_and_only_what_hangs_there(string map, string shop, string goods)
    {
        Wait(moduleGuildMine.GuildMineGetShopData(MAP, SHOP));
        Assert.False(Wait(moduleGuildMine.GuildMineBuyShopGoods(map, shop, goods)));
        Assert.Equal(120, Sand);
    }

    /// <summary>
    /// The reduction comes off first, then the discounts multiply, and the result is rounded up:
    /// (100 - 5) * 0.9 * 0.9 = 76.95 costs 77, and 15 * 0.81 = 12.15 costs 13. A reduction above
    /// the cost or a discount above 100 ends at 0.
    /// </summary>
    [Theory]
    [InlineData(15, 0, 20, 0, 12)]
    [InlineData(100, 0, 10, 10, 81)]
    [InlineData(15, 0, 10, 10, 13)]
    [InlineData(100, 5, 10, 10, 77)]
    [InlineData(100, 0, 100, 0, 0)]
    [InlineData(4, 9, 0, 0, 0)]
    [InlineData(10, 0, 130, 0, 0)]
    public void Blessings_lower_a_price_but_never_below_nothing(int cost, int reduction, int shop, int plate, int price) =>
        Assert.Equal(price, GuildMineShopRules.Price(new() { cost = cost }, param => param switch
        {
            QMConfig.GMINESHOPREDUCTION => reduction, QMConfig.GMINESHOPDISCOUNT => shop,
            QMConfig.GMINESTARPLATESHOPDISCOUNT => plate, _ => 0
        }));
}
