/*
 * Compares what the client works out with what the server does for the same account, so that a
 * prize, price or season that is shown also holds. The constructor waits for the GUI, and Come
 * then picks account and map; the two tests that only reckon with season bounds do without it.
 * Requests go to the server through Ask, and time passes by adding to Server.World.Ahead.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What a window works out for itself is what the server does: prices, prizes and seasons that depend on the player.</summary>
public sealed class PromiseTests : GameTest
{
    const string LANTERNS = "301", MINE = "711", DOG = "2020019", BASKET = "2434011", DEED = "1502", FIREWORK = "10099", BISCUIT = "5001",
        SKY_LANTERN = "5241";
    const int HUFF = 2450015, STONE = 2428111;

    public PromiseTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    void Come(string account, string map)
    {
        Enter(account);
        LoadMap(map.ToInt());
        Step(5);
    }

    [Fact]
    public void The_last_gift_of_a_fortnight_is_a_dog_and_then_a_deed()
    {
        Come("told", "1");
        Assert.Equal(("building.name." + DOG, 1), Promise());
        PassAFortnight();
        Assert.Equal((1, 0), (Waiting(DOG), Account.Count(DEED)));
        Assert.Equal(("item.name." + DEED, 1), Promise());
        PassAFortnight();
        Assert.Equal((1, 1), (Waiting(DOG), Account.Count(DEED)));

        // Looked up again at each call, because day 14 names another prize once the dog has been
        // received.
        static (string, int) Promise()
        {
            var day = moduleTpl.GetGiftSignTpl("14")!;
            var shown = new RewardItemData(day.rewardIds[0], day.rewardTypes[0], day.rewardNums[0]);
            return (shown.nameId, shown.rewardCount);
        }

        void PassAFortnight()
        {
            // Days 1 to 13 are taken by bare requests and day 14 through the window. The clock
            // moves on a day after each gift, the last included, so a second round can follow at
            // once.
            for (int day = 1; day <= 14; day++)
            {
                Step(120); // until the client knows of the new day
                if (day < 14) Ask(new ReqGetGiftSign(isViewAds: false, msgSendTime: 0));
                else TakeTheLast();
                Server.World.Ahead += TimeSpan.FromDays(1);
            }
            Step(5);
        }

        // Building windows left over from earlier gifts are closed first, in a loop because there
        // may be several. Otherwise Opened could return an old one instead of the one for this
        // gift.
        void TakeTheLast()
        {
            while (Window<ShowBuildingView>() is { isShow: true } earlier) Close(earlier);
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews); // hides the prizes
            Step(60);
            GUIManager.Instance.ShowLayout(LayoutType.LoginRewardView);
            Tap(Opened<LoginRewardView>().obj_close_btn);
            Close(Opened<ShowBuildingView>()); // whatever it is, it is shown
        }

        void Close(ShowBuildingView window)
        {
            Tap(window.btn_ok);
            Step(60);
        }
    }

    /// <summary>How many buildings of this kind wait among the prizes.</summary>
    int Waiting(string building) => Ask(new ReqGetPrizeData()).data.Count(prize => prize.tplId == building);

    [Fact]
    public void Magda_sells_one_flower_basket_and_then_what_lets_it_fly()
    {
        Come("fair", "1");
        var goods = moduleTpl.Row<TplLimitStoreGoods>("3401004")!;
        string scheduleId = moduleActivity.GetOperationScheduleDataByActId("3401")!.scheduleId;
        Assert.Equal((BASKET, QMConfig.MAPITEM_TYPE_BUILD), Shown());
        int fireworks = Account.Count(FIREWORK);
        // One request for two pieces crosses the limit: the first piece is the basket, the second
        // a firework. Fireworks are counted as a gain, since the account may hold some already.
        Ask(new ReqBuyLimitStoreGoods(scheduleId, "3401004", goodsCount: 2));
        Step(5);
        Assert.Equal((1, 1), (Waiting(BASKET), Account.Count(FIREWORK) - fireworks));
        Assert.Equal((FIREWORK, QMConfig.MAPITEM_TYPE_ITEM), Shown());

        (string, int) Shown()
        {
            var shown = LimitGoodsLooks.GoodsOf(goods, isBig: false);
            return (shown.rewardId, shown.rewardType);
        }
    }

    [Fact]
    public void In_dreams_a_stone_is_turned_for_hush()
    {
        Come("huff", MINE);
        var stones = MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.resource_id == STONE)
            .Select(static data => (BuildStonePillarGameObject)data.mBaseGameObject!).ToArray();
        Assert.Equal(3, stones.Length);
        (int spiritual, int stamina) = (Spiritual, Account.Record.stamina);
        int turns = 0, price = stones[0].Cost.ToInt();
        // Each turn adds one to the style and 3 wraps to 0, which ends the loop: a stone at style
        // 1 takes three turns, one at style 3 a single turn. The loop relies on CheckCost
        // returning true at a later call.
        foreach (var stone in stones)
            while (stone.m_data is { style: not 0, status: not 0 })
            {
                if (!stone.CheckCost()) continue; // the first tap says what it costs
                int next = (stone.m_data.style + 1) % 4;
                Ask(new ReqRotatingStonePillar(MINE, $"{stone.GetID()}", next, checkFinish: false, [], [], [], "", ""));
                // The request does not pass through the stone object, so its style is set by hand;
                // the loop's condition and the next turn are worked out from it.
                stone.m_data.style = next;
                turns++;
            }
        // All five turns are reckoned at the first stone's price, and stamina must stay untouched.
        Assert.Equal((5, spiritual - 5 * price, stamina), (turns, Spiritual, Account.Record.stamina));
    }

    int Spiritual => Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL);

    [Fact]
    public void On_Lantern_Night_a_Huff_likes_lanterns_best()
    {
        Come("lanterns", LANTERNS);
        int huff = MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == HUFF).id,
            biscuits = Account.Count(BISCUIT);
        Account.Give(SKY_LANTERN, 1 - Account.Count(SKY_LANTERN));
        // The request names no item, so the server chooses. With one lantern in stock it must take
        // that and no biscuit, and with none left one biscuit, just as the client's
        // GetLuckyBulletItemId says.
        foreach (var (lucky, lanterns, eaten) in new[] { (SKY_LANTERN, 0, 0), (BISCUIT, 0, 1) })
        {
            Step(5);
            Assert.Equal(lucky, moduleItem.GetLuckyBulletItemId());
            Ask(new ReqHunting(LANTERNS, $"{huff}", useLuckItem: true));
            Assert.Equal((lanterns, eaten), (Account.Count(SKY_LANTERN), biscuits - Account.Count(BISCUIT)));
        }
    }

    /// <summary>
    /// A start later in the year than the end makes the season run over New Year, and the day after
    /// its end already gives the next one. An end on 02-29 becomes 02-28 in a common year. Bounds
    /// that contain a year are returned as they stand, even when they are past.
    /// </summary>
    [Theory]
    [InlineData("2026-12-31", "12-20", "01-06", "2026-12-20", "2027-01-06")]
    [InlineData("2027-01-06", "12-20", "01-06", "2026-12-20", "2027-01-06")]
    [InlineData("2027-01-07", "12-20", "01-06", "2027-12-20", "2028-01-06")]
    [InlineData("2028-02-29", "12-01", "02-29", "2027-12-01", "2028-02-29")]
    [InlineData("2027-02-28", "12-01", "02-29", "2026-12-01", "2027-02-28")]
    [InlineData("2040-06-01", "03-01", "05-31", "2041-03-01", "2041-05-31")]
    [InlineData("2040-06-01", "2026-03-01", "2026-05-31", "2026-03-01", "2026-05-31")]
    public void A_season_comes_again_every_year(string day, string start, string end, string from, string to) =>
        Assert.Equal((from, to), Seasons.At(DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture), start, end));

    /// <summary>
    /// Both bounds are exclusive, and the end bound is the day's last second: second 0 and second
    /// DAY - 1 are outside, 1 and DAY - 2 inside.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(DAY - 2, true)]
    [InlineData(DAY - 1, false)]
    public void A_season_of_a_day_begins_after_its_first_second_and_ends_before_its_last(int second, bool isOn)
    {
        // Sets the clock to the given second after the next midnight. The date below must be read
        // after this, or it would be the day before.
        Server.World.Ahead += TimeSpan.FromSeconds(Server.World.NextMidnight + second - Server.World.Now);
        string today = Server.World.WallTime.ToString("MM-dd", System.Globalization.CultureInfo.InvariantCulture);
        Assert.Equal(isOn, Server.World.IsBetween(today, today));
    }

    [Fact]
    public void What_belongs_to_a_season_is_sold_in_it_and_in_every_year()
    {
        Come("rich", "1");
        string[] trees = [.. moduleTpl.mapBuildingLimits.Select(static sale => sale.id)];
        for (int quarter = 0; quarter < 5; quarter++)
        {
            // Money is topped up in each round, so that a refusal comes from the season and not
            // from an empty purse.
            Account.Give(QMConfig.ITEM_MONEY, 1000);
            string sold = Assert.Single(trees, static tree => MarketDataManager.Instance.IsSelling(tree.ToInt()));
            foreach (string tree in trees)
            {
                var plant = new ReqBuild("1", FreePlace(), tree, style: 0, autoBuy: false);
                if (tree == sold) Ask(plant);
                else Refused(ErrorCodes.TOO_EARLY, plant);
            }
            // Four rounds lie 91 days apart and cover a year. The jump after the fourth puts the
            // fifth 273 + 1825 = 2098 days after the first, which shows that the seasons are not
            // tied to one year.
            Server.World.Ahead += TimeSpan.FromDays(quarter == 3 ? 365 * 5 : 91);
            Ask(new ReqGetFinanceData()); // the reply tells the new time
        }
    }
}
