/*
 * Follows the trader from the first tap on him through sales and thanks to his departure, and
 * checks what becomes of him when time passes or his template is gone. Person finds him on the
 * map, Trader holds what he has bought so far, and Order says what he wants. The first two work
 * only while he is there, so tests keep his id in a local before he may leave. Goods are sold
 * through the window or through moduleOrder.BusinessmanOrderSubmit, and the clock is moved on the
 * server.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The trader, who stands on the square and buys goods.</summary>
public sealed class TraderTests : GameTest
{
    public TraderTests() : base(sampleWorld: true)
    {
        Start();
        Enter("trader");
        LoadMap(1);
        Step(5);
    }

    /// <summary>
    /// Single throws if there is no trader or more than one, so each use also checks that exactly
    /// one is there.
    /// </summary>
    static BaseGameObjectData Person => MapManager.Instance.GetGameObjectDict().Values.Single(static data => data.trader_id > 0);

    static Player.BusinessmanInfo Trader => MapTraderDataManager.Instance.GetTraderInfoByID(Person.id)!;

    /// <summary>
    /// The template is found by trader_id, whereas Trader and the requests use the id of the object
    /// on the map.
    /// </summary>
    TplOrderBusinessman Order => Account.Need<TplOrderBusinessman>($"{Person.trader_id}");

    TraderView Meet()
    {
        Person.mBaseGameObject!.OnClick();
        var window = Opened<TraderView>();
        Step(10);
        return window;
    }

    [Fact]
    public void The_trader_takes_what_there_is_and_thanks_for_all_of_it()
    {
        var order = Order;
        int id = Person.id;
        // One piece fewer than he wants, so that a partial sale can be seen. This needs an order
        // of at least two, or there would be nothing to sell.
        Have(order.itemIds[0], order.itemNums[0] - 1);
        for (int k = 1; k < 4; k++) Have(order.itemIds[k], order.itemNums[k]);
        Have(order.specialId, order.specialNum - 1);
        var window = Meet();
        Assert.False(window.limited_deal.btn_deal.ActiveSelf); // the special good is only bought in full
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        ClickAt(Hand.PlaceOf(window.simple_deals[0].lbl_nums.Node)!.Value, thenWait: 30); // only the button sells
        Assert.Equal(0, Trader.SaleInfoes[0]);
        Tap(window.simple_deals[0].btn_deal, times: 3);
        Until(() => Trader.SaleInfoes[0] > 0, 5);
        // A partial sale pays for each piece: were 5 wanted at 10 each, the 4 at hand would bring
        // 40. Three taps must not sell more than once.
        Assert.Equal((order.itemNums[0] - 1, gold + order.itemPrices[0] * (order.itemNums[0] - 1)),
            (Trader.SaleInfoes[0], Account.Finance(QMConfig.PRICE_TYPE_MONEY)));
        // The thanks are refused as long as anything is missing, even when the window is passed
        // by.
        Refused(ErrorCodes.TOO_EARLY, new ReqGetOrderBusinessmanReward("1", $"{id}"));

        Have(order.itemIds[0], 1);
        Have(order.specialId, order.specialNum);
        // 0 to 3 are the usual goods and 4 is the special one. The first call only delivers the
        // piece that was missing.
        for (int k = 0; k <= 4; k++) Assert.True(Wait(moduleOrder.BusinessmanOrderSubmit("1", $"{id}", k)));
        Step(5);
        Assert.True(window.btn_claim_all.ActiveSelf);
        int clocks = Account.Count("1501");
        Tap(window.btn_claim_all, times: 3);
        Until(() => Account.Count("1501") > clocks, 5);
        Step(5);
        // Three taps on the button bring a single reward.
        Assert.Equal(clocks + 1, Account.Count("1501"));
        Assert.Null(Window<TraderView>());
        Until(() => MapManager.Instance.GetGameObjectData(id) is null, 30); // the trader leaves
    }

    [Fact]
    public void The_special_good_is_wanted_for_half_an_hour_and_the_trader_stays_for_one()
    {
        var order = Order;
        int id = Person.id;
        // All but the special good is delivered, so that it alone holds back the thanks.
        for (int k = 0; k < 4; k++)
        {
            Have(order.itemIds[k], order.itemNums[k]);
            Wait(moduleOrder.BusinessmanOrderSubmit("1", $"{id}", k));
        }
        var window = Meet();
        Assert.False(window.btn_claim_all.ActiveSelf);
        Server.World.Ahead += TimeSpan.FromMinutes(30);
        Ask(new ReqGetOrderMapData()); // the reply tells the new time
        Step(70);
        // The special good is no longer wanted after half an hour, so the usual ones are enough
        // now.
        Assert.True(window.btn_claim_all.ActiveSelf);
        Assert.False(Wait(moduleOrder.BusinessmanOrderSubmit("1", $"{id}", RespCommon.OrderBusinessmanInfo.SPECIAL)));
        // With this the full hour is over; the window has to close although nobody touches it.
        Server.World.Ahead += TimeSpan.FromMinutes(30);
        Until(() => Window<TraderView>() is null, 5);
        Assert.Null(MapManager.Instance.GetGameObjectData(id));
        Assert.True(Account.HasMail(Mail.UNCLAIMED)); // the trader's thanks, which the player hasn't claimed
    }

    /// <summary>Only one of them wants what this player can get.</summary>
    [Fact]
    public void Whoever_comes_once_a_day_meets_a_trader_each_time()
    {
        for (int day = 0; day < 3; day++)
        {
            // Noted before the day passes, as Person finds whoever is there at the moment.
            int last = Person.id;
            Later(DAY);
            Step(60);
            Assert.NotEqual(last, Person.id);
        }
    }

    /// <summary>A new version of the content may no longer have this trader.</summary>
    [Fact]
    public void A_trader_of_whom_nothing_is_known_any_more_leaves_and_keeps_nobody_out()
    {
        const string TABLE = "OrderBusinessmanTemplate";
        var traders = Json.Parse(File.ReadAllText(Path.Combine(TestContent.Packed, "Template", $"{TABLE}.json")));
        // Person is read while the old game still runs. The table is exchanged between stopping
        // and starting the server, so the server comes back with a saved trader whose template is
        // missing.
        traders.Remove($"{Person.trader_id}");
        StopServer();
        Content.Table(TABLE, $"{traders}");
        StartServerAgain();
        // A trader stays for an hour, so this one is due to leave.
        Server.World.Ahead = TimeSpan.FromHours(1);
        Restart();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("trader");
        Step(90);
        LoadMap(1);
        Assert.DoesNotContain(MapManager.Instance.GetGameObjectDict().Values, static data => data.trader_id > 0);
    }
}
