/*
 * Plays the garden's market through its window and through the client module, and compares the
 * seeds, coins and stall data held there with what the server grants or refuses. Most tests begin
 * with Open; Offer then puts the player's goods into slot 0, Mine reads that same slot, and Places
 * gives the shelf items to tap. Step lets frames pass and Later seconds, while Server.Faults holds
 * back or refuses answers.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The garden's market, where the player and the neighbours trade.</summary>
public sealed class PlantTradingTests : GardenTest
{
    const string SEED = "2021", COIN = "1601";

    static List<PlantingTradingStallItem> Places => Window<PlantingTradingView>()!.trader.stall_scroll.Node.All<PlantingTradingStallItem>();

    int Seeds =>
        moduleGarden.GetSeedDatas()!.Where(static seed => (seed.seedId, seed.parentTplId) == (SEED, Gardening.WILD))
            .Sum(static seed => seed.stack);

    PlantingStallData Mine => modulePlantTrading.GetSelfPlantingData()[0];

    void Open()
    {
        MapManager.Instance.GetObjectDataByResourceID(2421000)!.mBaseGameObject!.OnClick();
        Opened<PlantingTradingView>();
        Step(60);
    }

    void Offer(int num, int price) =>
        Assert.True(Wait(modulePlantTrading.SellPlantingTradingGoods(0, QMConfig.MAPITEM_TYPE_SEED, SEED, Gardening.WILD, num, price, "")));

    [Fact]
    public void Whoever_comes_back_before_the_answers_finds_the_shelf()
    {
        // The window is hidden while its first requests are still out and opened again 20 frames
        // later; the late answers must still fill the shelf.
        Server.Faults.Each = static _ => Fault.Late(2);
        modulePlantTrading.ClearUserCache();
        PlantingTradingView.Show();
        Opened<PlantingTradingView>().Hide();
        Step(20);
        Open();
        Until(static () => !moduleNet.isWaiting);
        Step(5);
        Assert.NotEmpty(Places);
    }

    [Fact]
    public void Neighbours_who_come_late_are_shown_when_they_come()
    {
        Server.Faults.Next("getPlantingTradingDataByShowList", Fault.Late(3));
        Open();
        Until(static () => !moduleNet.isWaiting, 5);
        Step(5);
        Assert.True(Window<PlantingTradingView>()!.obj_right.Active);
    }

    [Fact]
    public void What_is_cheap_is_sold_and_paid()
    {
        Open();
        int seeds = Seeds, coins = Account.Count(COIN);
        Offer(2, 3);
        Step(5);
        Assert.Equal((seeds - 2, QMConfig.PLANTINGSTALL_STATUS_SALE), (Seeds, Mine.status));
        // Ten seconds short of eight hours (28800): cheap goods are sold before their time on the
        // shelf runs out.
        Later(28790);
        Assert.Equal(QMConfig.PLANTINGSTALL_STATUS_REWARD, Mine.status);
        Assert.NotEqual("", Mine.name);
        Assert.True(modulePlantTrading.GetHasReward());
        // Three taps, one payment: a second one would make it 10 coins instead of 5. Total sales
        // counts the full 2 * 3 = 6, not the share that is paid out.
        Tap(Places[0].Node, times: 3);
        Step(60);
        // 80 % of 6, rounded up.
        Assert.Equal((coins + 5, 6, false),
            (Account.Count(COIN), modulePlantTrading.GetTotalSales(isSelf: true, ""), modulePlantTrading.GetHasReward()));
    }

    [Fact]
    public void What_nobody_wants_comes_home_and_gems_bring_it_home_sooner()
    {
        // Each round of the loop below may sell a seed for good, so there must be plenty of them.
        Truth.GiveSeed(SEED, Gardening.WILD, 50);
        Open();
        int seeds = Seeds, gems = Account.Finance("superMoney");
        Offer(1, 9);
        Places[0].Node.Get<EventListener>()!.OnClick(new());
        Tap(Opened<CancelSalePlantingView>().btn_annul);
        Step(30);
        Assert.Equal((seeds, gems - Account.Need<TplPlantingTradingBase>(1).cancelCost, QMConfig.PLANTINGSTALL_STATUS_EMPTY),
            (Seeds, Account.Finance("superMoney"), Mine.status));

        // One second past eight hours an unsold offer is OVERDUE and ends the loop. If it was
        // sold, the reward is fetched first, which frees slot 0 for the next try.
        Until(() =>
        {
            Offer(1, 9); // at the highest price perhaps nobody buys it
            Later(28801);
            if (Mine.status == QMConfig.PLANTINGSTALL_STATUS_OVERDUE) return true;
            Wait(modulePlantTrading.GetPlantingTradingRewards(0));
            return false;
        }, 600);
        int before = Seeds;
        Assert.True(Wait(modulePlantTrading.GetPlantingTradingGoods(0)));
        Step(5);
        Assert.Equal(before + 1, Seeds);
    }

    [Fact]
    public void A_hundred_taps_buy_one_thing()
    {
        Account.Give(COIN, 500);
        Open();
        // Entry 0 is the player's own shelf, so one step to the right shows entry 1, the neighbour
        // whose data is read below.
        Tap(Window<PlantingTradingView>()!.obj_right);
        Step(60);
        string neighbour = modulePlantTrading.GetPlayerPlantingData()[1].playerId;
        var offer = modulePlantTrading.GetPlayerPlantingData(neighbour)[0];
        int coins = Account.Count(COIN);
        Tap(Places[0].Node);
        var window = Opened<BuyPlantingCertainView>();
        // The handler is called directly with no frame in between, so the later clicks come before
        // the window can react to an answer. Only one price may be gone afterwards.
        for (int i = 0; i < 100; i++) EventListener.Get(window.btn_buy).onClick!(window.btn_buy);
        Step(60);
        Assert.Equal((coins - offer.num * offer.price, QMConfig.PLANTINGSTALL_STATUS_EMPTY), (Account.Count(COIN), offer.status));
        Assert.False(window.isShow);
        // Puts only the client's copy back on sale, so that it is left to the server to say that
        // the thing is sold.
        offer.status = QMConfig.PLANTINGSTALL_STATUS_SALE;
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD, Wait(modulePlantTrading.BuyPlantingTradingGoods(neighbour,
            offer.index, offer.goodsType, offer.goodsId, offer.paramStr, offer.num, offer.price)));
    }

    [Fact]
    public void An_offer_stays_open_until_that_very_thing_has_gone()
    {
        // The test plays this neighbour through Let. The steps below count on finding them at
        // entry 1, where both the right arrow and RefreshPlayerStall(1) lead.
        var neighbour = Server.World.Open("garden#2");
        neighbour.Record.lastLoginTime = neighbour.Now;
        Let(new ReqBuyPlantingTradingBox());
        PutOut(0);
        Open();
        Tap(Window<PlantingTradingView>()!.obj_right);
        Step(60);
        Tap(Places[0].Node);
        var window = Opened<BuyPlantingCertainView>();
        // A second offer changes the list but not the thing on show, so the window has to stay.
        PutOut(1);
        LookAgain();
        Assert.Equal(2, modulePlantTrading.GetPlayerPlantingData(neighbour.Id).Count);
        Assert.True(window.isShow);
        Let(new ReqCancelPlantingTradingGoods(index: 0));
        LookAgain();
        Assert.False(window.isShow);
        Step(60);
        Tap(Places[1].Node);
        window = Opened<BuyPlantingCertainView>();
        Let(new ReqCancelPlantingTradingGoods(index: 1)); // the last one
        LookAgain();
        Assert.False(window.isShow);

        void LookAgain()
        {
            Window<PlantingTradingView>()!.RefreshPlayerStall(1).Forget();
            Step(60);
        }

        void PutOut(int index) =>
            Let(new ReqSellPlantingTradingGoods(index, QMConfig.MAPITEM_TYPE_SEED, SEED, Gardening.WILD, num: 1, price: 9));

        void Let(Request request) => neighbour.Ask(request);
    }

    [Fact]
    public void Whoever_offers_something_has_a_garden_to_visit()
    {
        Assert.True(Wait(modulePlantTrading.GetPlantingTradingDataByShowList(true)));
        var neighbours = modulePlantTrading.GetPlayerPlantingData()[1..];
        Assert.Equal(6, neighbours.Count);
        Assert.All(neighbours, neighbour => Ask(new ReqGetOtherPlayerGardenData(neighbour.playerId)));
        Later(3600); // others are on the list now, but the window still shows these
        Assert.All(neighbours,
            neighbour => Assert.NotEmpty(Ask(new ReqGetPlantingTradingDataByPlayer(neighbour.playerId, checkTime: 0)).list ?? []));
    }

    [Fact]
    public void A_refused_list_is_not_asked_for_in_every_frame()
    {
        // Asking in each of the 3600 frames would soon use up these hundred refusals; 12 requests
        // in that minute are one in five seconds.
        for (int i = 0; i < 100; i++) Server.Faults.Next("getPlantingTradingDataByShowList", Fault.Refuse(ErrorCodes.NOT_THERE));
        Open();
        int asked = 0;
        moduleNet.RegistHandler("getPlantingTradingDataByShowList", _ => asked++);
        Step(60 * 60);
        Assert.InRange(asked, 1, 12);
    }

    [Fact]
    public void The_server_trusts_no_offer()
    {
        // A valid offer: each copy made by "with" changes one field, which is then the reason for
        // the refusal. It is placed only after the checks that need slot 0 empty.
        var offer = new ReqSellPlantingTradingGoods(index: 0, QMConfig.MAPITEM_TYPE_SEED, SEED, Gardening.WILD, num: 1, price: 3);
        Refused(ErrorCodes.IMPOSSIBLE, offer with { price = 99 }, offer with { num = 6 });
        Refused(ErrorCodes.NOT_THERE,
            offer with { index = 7 },
            new ReqSellPlantingTradingGoods(index: 0, QMConfig.MAPITEM_TYPE_PLANT, "2051", "2", num: 1, price: 4, "no such plant"),
            new ReqGetPlantingTradingRewards(index: 0), new ReqGetPlantingTradingGoods(index: 0));
        Refused(ErrorCodes.NOT_ENOUGH, offer with { num = -1 });
        Refused(ErrorCodes.TOO_LATE, new ReqCancelPlantingTradingGoods(index: 0));
        Ask(offer);
        Ask(new ReqBuyPlantingTradingBox());
        Ask(new ReqBuyPlantingTradingBox());
        Refused(ErrorCodes.NO_MORE, new ReqBuyPlantingTradingBox());
    }

    /// <summary>
    /// Index 0 is the player's own shelf, and the neighbours are 1 to count - 1. With three
    /// shelves, left of 0 is the last one, 2, and right of 2 skips 0 and leads to 1. With nobody
    /// else there, both give 0.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 2, 1)]
    [InlineData(1, 3, 2, 2)]
    [InlineData(2, 3, 1, 1)]
    [InlineData(0, 2, 1, 1)]
    [InlineData(1, 2, 1, 1)] // the player's own shelf: no arrow
    [InlineData(0, 1, 0, 0)]
    public void Arrows_go_round_among_neighbours(int index, int count, int left, int right) =>
        Assert.Equal((left, right), (PlantingTradingView.LeftOf(index, count), PlantingTradingView.RightOf(index, count)));

    /// <summary>
    /// A threshold counts as soon as it is reached: 49 gives 0, 50 gives 1, and 9999 is past all
    /// three and stays at 3.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(49, 0)]
    [InlineData(50, 1)]
    [InlineData(9999, 3)]
    public void Sales_make_a_level(int total, int level) => Assert.Equal(level, PlantingTradingView.SalesLevel([50, 200, 600], total));

    [Fact]
    public void Whoever_holds_the_coins_in_the_chest_reads_what_they_are()
    {
        PlantingTradingView.Show();
        var coins = Opened<PlantingTradingView>().obj_gold_num;
        Step(30);
        var hit = PointerEvents.Hit(Hand.PlaceOf(coins)!.Value)!;
        Assert.True(hit == coins || hit.IsBelow(coins), hit.Path);
    }
}
