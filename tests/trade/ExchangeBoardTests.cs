/*
 * Plays the exchange board through module calls and through taps in its windows, then compares
 * goods, gems, score and the wishes on show. The constructor loads the board first, because the
 * helpers rely on its data being there. Fill and Post only start a request; Wait drives it to its
 * end and hands back whether it was accepted. Pauses and drying places depend on the clock, so
 * tests move it with Later, or with Server.World.Ahead for the server. The last test mixes random
 * swaps with faults and checks that client and server agree.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The swap rope: the goods on it and in the bag add up, whatever is swapped, taken down or refused.</summary>
public sealed class ExchangeBoardTests : GameTest
{
    const string BOARD = "2423000";

    public ExchangeBoardTests() : base(sampleWorld: true)
    {
        Start();
        Enter("rope");
        Wait(moduleExchangeBoard.GetExchangeBoardShowData(BOARD));
    }

    /// <summary>
    /// Asks the module anew at each use, as does Shown, so that a check after a request doesn't
    /// look at a list fetched before it.
    /// </summary>
    static RespExchangeBoard.BaseDataList Own => moduleExchangeBoard.GetBaseDataByBuildId(BOARD)!;

    static List<RespExchangeBoard.Show> Shown => moduleExchangeBoard.GetShowListByBuildId(BOARD)!;

    static TplExchangeBoard Rules => moduleExchangeBoard.GetExTpl(BOARD)!;

    /// <summary>
    /// What the one who fills the wish has to pay, in pieces of exItemId.
    /// </summary>
    static int Wanted(RespExchangeBoard.Show wish) => moduleExchangeBoard.GetExItemNum(BOARD, wish.itemId, wish.num, wish.exItemId);

    static int Held(string item) => moduleItem.GetItemCount(item);

    /// <summary>
    /// The index goes along because boardGId alone doesn't tell wishes apart: those of townspeople
    /// share ACCOUNT_NPC.
    /// </summary>
    Task<bool> Fill(RespExchangeBoard.Show wish) => moduleExchangeBoard.SubmitExchangeBoard(BOARD, wish.boardGId, $"{wish.index}");

    /// <summary>
    /// The price is worked out on the client from the same ratios and sent with the wish.
    /// </summary>
    static Task<bool> Post(string item, int num, string wanted) =>
        moduleExchangeBoard.SendExchangeBoard(BOARD, item, num, wanted, moduleExchangeBoard.GetExItemNum(BOARD, item, num, wanted));

    /// <summary>
    /// The count is num times the ratio of the wanted good, divided by the ratio of the given one,
    /// without the fraction: 3 * 6 / 2 = 9, and 5 * 2 / 6 gives 1. The -6 for an unknown good fits
    /// a ratio of -1, and a ratio of 0 gives 0 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData("a", 3, "b", 9)]
    [InlineData("b", 5, "a", 1)]
    [InlineData("unknown", 3, "a", -6)]
    [InlineData("nothing", 3, "a", 0)]
    public void What_is_asked_for_follows_from_the_ratios(string item, int num, string wanted, int count) =>
        Assert.Equal(count, ExchangeBoardRules.Wanted(
            [new() { itemId = "a", ratio = 2 }, new() { itemId = "b", ratio = 6 }, new() { itemId = "nothing", ratio = 0 }],
            item, num, wanted));

    [Fact]
    public void Who_has_too_little_for_a_wish_hears_how_much_it_takes()
    {
        // Empties the bag of all goods the board knows, so that the 5 berries given next are the
        // best the player has, and still fewer than the 12 a wish takes.
        foreach (var good in moduleExchangeBoard.GetExLib(BOARD)!) Account.Pay(good.itemId, Account.Count(good.itemId));
        Account.Give("1006", 5);
        Step(5);
        ExchangeBoardView.Show(BOARD).Forget();
        var window = Opened<ExchangeBoardView>();
        Step(20);
        Tap(window.btn_new_order);
        Never(static () => Window<ExchangeBoardSendView>() is not null, 0.5f);
        Assert.Contains("A wish takes 12 of one thing. Berries: you have 5.",
            GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said));
    }

    [Fact]
    public void What_the_mouse_has_turned_to_is_wished_for_though_its_strip_still_moves()
    {
        ExchangeBoardSendView.Show(BOARD);
        var window = Opened<ExchangeBoardSendView>();
        Step(30);
        // The pointer has to be over the list of wanted goods, so that the turn of the wheel goes
        // there.
        Input.Feed(TouchPhase.Moved, Hand.PlaceOf(window.gv_exItem.Node)!.Value);
        Input.FeedWheel(-1);
        // Two steps are too few for the strip to come to rest, so the button is tapped while it
        // still moves.
        Step(2);
        Tap(window.btn_send);
        Assert.Equal(moduleExchangeBoard.GetExLib(BOARD)![2].itemId, Own.sendList.Single().exItemId); // the first is what the player offers
    }

    /// <summary>
    /// The division drops fractions, so a badly chosen ratio or first amount could make a wish that
    /// costs nothing.
    /// </summary>
    [Fact]
    public void Every_pair_of_goods_asks_for_something()
    {
        var goods = moduleExchangeBoard.GetExLib(BOARD)!;
        Assert.All(from given in goods
                   from wanted in goods
                   where given != wanted
                   select moduleExchangeBoard.GetExItemNum(BOARD, given.itemId, given.selNumList[0], wanted.itemId),
            static count => Assert.True(count >= 1));
    }

    [Fact]
    public void A_wish_told_in_a_circle_is_filled_once_and_by_its_members_only()
    {
        Account.Ask(new ReqGuildSelect("")); // this creates the Circles
        var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        fern.Guild!.Add(Account);
        // Running Fern's habits makes her share a wish; Single below fails if there is none or
        // more than one.
        HabitAttribute.Run(fern);
        var wish = Ask(new ReqGuildGetInfo()).exchangeBoardShares.Single(one => one.playerId == fern.Id);
        string id = wish.boardGId, given = wish.itemId!, wanted = wish.exItemId!;
        var before = (Held(given), Held(wanted));
        // Taken out of the Circle on the server only, so the client still knows the wish and can
        // send the request, which has to be refused without moving any goods.
        fern.Guild!.Remove(Account);
        Assert.False(Wait(moduleExchangeBoard.SubmitExchangeBoard(BOARD, id, "")));
        Assert.Equal(before, (Held(given), Held(wanted)));
        fern.Guild!.Add(Account);
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(i == 0, Wait(moduleExchangeBoard.SubmitExchangeBoard(BOARD, id, ""))); // the second attempt is refused
            // Waits longer than the pause between two swaps, so that the second refusal can only
            // come from the wish being used up.
            Later(Rules.submitCd + 1);
            Assert.Equal(before.Item1 + wish.num, Held(given));
        }
        // The payment is checked only roughly: at least one piece is gone and the count is not
        // below zero.
        Assert.InRange(Held(wanted), 0, before.Item2 - 1);
    }

    [Fact]
    public void Whoever_looks_at_the_rope_first_thing_sees_who_belongs_to_his_Circle()
    {
        var wish = Shown.Find(static wish => ModuleExchangeBoard.IsPlayer(wish.playerId))!;
        Account.Ask(new ReqGuildSelect("")); // this creates the Circles
        var guild = Townspeople.Neighbour(Server.World, Townspeople.FERN).Guild!;
        // Author and player join the same Circle directly on the server. Then the player enters
        // again and opens the board at once, so the mark has to come from what this start loads.
        foreach (var member in (Account[])[Server.World.Find(wish.playerId)!, Account]) guild.Add(member);
        Enter("rope");
        ExchangeBoardView.Show(BOARD).Forget();
        var window = Opened<ExchangeBoardView>();
        Step(20);
        Assert.True(window.order_items[wish.index].bg_guild.Active);
    }

    [Fact]
    public void A_new_rope_belongs_to_the_neighbours_until_their_first_wishes_are_filled()
    {
        Enter("told");
        LoadMap(1);
        PutUp(BOARD);
        foreach (var good in moduleExchangeBoard.GetExLib(BOARD)!) Account.Give(good.itemId, 60);
        Wait(moduleExchangeBoard.GetExchangeBoardData());
        Wait(moduleExchangeBoard.GetExchangeBoardShowData(BOARD));
        Assert.All(Shown, static wish => Assert.Equal(QMConfig.ACCOUNT_NPC, wish.boardGId));
        // A new board shows fewer wishes than it has room for, and posting is refused as long as
        // these first ones hang there.
        Assert.InRange(Shown.Count, 1, Rules.showBoardCount - 1);
        Assert.False(Wait(Post("1402", 6, "1003")));
        // The number is read once, because the list doesn't shrink to nothing: after the last swap
        // it holds showBoardCount wishes. The wait in each round covers the pause required between
        // swaps.
        for (int count = Shown.Count; count > 0; count--)
        {
            Assert.True(Wait(Fill(Shown[0])));
            Later(Rules.submitCd);
        }
        Assert.Equal(Rules.showBoardCount, Shown.Count);
        Assert.True(Wait(Post("1402", 6, "1003")));
    }

    [Fact]
    public void A_wish_is_filled_once_and_its_place_gets_another()
    {
        var wish = Shown[2];
        // Paid is noted before the price is given, so a correct swap brings the count back to
        // exactly this value.
        int wanted = Wanted(wish), paid = Held(wish.exItemId), got = Held(wish.itemId);
        Account.Give(wish.exItemId, wanted);
        ExchangeBoardView.Show(BOARD).Forget();
        var window = Opened<ExchangeBoardView>();
        Step(20);
        Tap(window.order_items[2].Node);
        // Three quick taps must make one swap, which the score of 1 and the exact counts below
        // prove.
        Tap(window.btn_submit.Node, times: 3);
        Until(() => Own.score == 1, 5);
        Step(30);
        Assert.Equal((paid, got + wish.num, 1, Rules.showBoardCount), (Held(wish.exItemId), Held(wish.itemId), Own.score, Shown.Count));
        // Compares the objects themselves, since a fresh wish could ask for the same goods as the
        // old one.
        Assert.NotSame(wish, Shown[2]);
        Assert.False(Wait(Fill(Shown[2]))); // there has to be a pause between two
    }

    [Fact]
    public void What_somebody_else_has_filled_is_declined_with_a_reason_and_replaced()
    {
        var wish = Shown.First(static wish => wish.boardGId != QMConfig.ACCOUNT_NPC);
        Account.Give(wish.exItemId, 100);
        Step(5);
        int held = Held(wish.exItemId);
        // Only the server's clock leaps ahead. The client takes no step before it sends the
        // request, so it still offers a wish that somebody else has filled meanwhile.
        Server.World.Ahead += TimeSpan.FromHours(2);
        object?[]? why = null;
        moduleExchangeBoard.RegistListener(ModuleExchangeBoard.EVENT_EXBOARD_ERROR_UPDATE, (_, args) => why = args);
        // The call reports success although no goods move; the refusal arrives as an event with
        // the code -1.
        Assert.True(Wait(Fill(wish)));
        Assert.Equal([-1], why!);
        // The code needs a text of its own, or the player would read the bare number.
        Assert.NotEqual("-1", UtilsFunc.I18n("-1"));
        Assert.Equal((held, Rules.showBoardCount), (Held(wish.exItemId), Shown.Count));
        Assert.DoesNotContain(wish, Shown);
    }

    [Fact]
    public void A_declined_wish_leaves_an_empty_place_that_dries_or_is_dried_for_gems()
    {
        // Both copies are relabelled, the client's here and the server's in the next line, because
        // the request names the wish by ACCOUNT_NPC and its place, and the two sides have to agree
        // on it.
        foreach (var wish in Shown) wish.boardGId = QMConfig.ACCOUNT_NPC; // as if all of them were wishes of townspeople
        foreach (var wish in ServerSide()) wish.boardGId = QMConfig.ACCOUNT_NPC;
        Assert.True(Wait(moduleExchangeBoard.DeleteExchangeBoard(BOARD, QMConfig.ACCOUNT_NPC, 3)));
        // A refreshTime other than 0 marks an empty place that is drying; 0 means that a wish
        // hangs there.
        Assert.Equal([3], Shown.Where(static wish => wish.refreshTime != 0).Select(static wish => wish.index));
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // The price depends on the time left, so it is worked out right before the request;
        // refreshTime is a point in time, hence the subtraction of Now.
        int price = ExchangeBoardRules.HurryPrice(Rules, Shown[3].refreshTime - Account.Now + 1);
        Assert.True(price > 0 && Wait(moduleExchangeBoard.SpeedExchangeBoard(BOARD, 3)));
        Assert.Equal((gems - price, 0), (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Shown[3].refreshTime));

        // The next place dries by itself. A tap on it then shows its new wish.
        Assert.True(Wait(moduleExchangeBoard.DeleteExchangeBoard(BOARD, Shown[4].boardGId, 4)));
        ExchangeBoardView.Show(BOARD).Forget();
        var window = Opened<ExchangeBoardView>();
        Later(Rules.deleteCd + 1);
        Tap(window.order_items[4].Node);
        Until(() => Shown[4].refreshTime == 0, 5);
    }

    [Fact]
    public void A_slow_double_click_dries_a_place_but_does_not_swap_for_its_new_wish()
    {
        // Goods and gems are plentiful, so an unwanted swap by the second click would succeed and
        // be noticed, instead of failing for want of goods.
        foreach (var good in moduleExchangeBoard.GetExLib(BOARD)!) Account.Give(good.itemId, 100);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Assert.True(Wait(moduleExchangeBoard.DeleteExchangeBoard(BOARD, Shown[0].boardGId, 0)));
        ExchangeBoardView.Show(BOARD).Forget();
        var window = Opened<ExchangeBoardView>();
        Step(120);
        // The place is noted once, so that both clicks land on the same spot, whatever has taken
        // the button's place by the second one.
        var at = Hand.PlaceOf(window.btn_speed_up)!.Value;
        DoubleClick(at, gap: 40);
        Step(60);
        // A nextSubmitTime of 0 shows that no swap was made, while the refreshTime of 0 shows that
        // the first click did dry the place.
        Assert.Equal((0, 0), (Shown[0].refreshTime, Own.nextSubmitTime));
        Assert.True(window.btn_submit.Node.Active);
    }

    /// <summary>
    /// Hands out the server's own list by reflection, so that changes to its wishes take effect
    /// there. The type, the method Get and the fields ropes and shown are found by name: renaming
    /// one still compiles and fails only when the test runs. Type and fields have to exist and the
    /// fields and Get have to be public, as no binding flags are given.
    /// </summary>
    List<RespExchangeBoard.Show> ServerSide()
    {
        var type = typeof(Account).Assembly.GetType("Town.Server.ExchangeBoard+Boards")!;
        object boards = typeof(Account).GetMethod("Get")!.MakeGenericMethod(type).Invoke(Account, null)!;
        dynamic? board = ((System.Collections.IDictionary)type.GetField("ropes")!.GetValue(boards)!)[BOARD];
        return (List<RespExchangeBoard.Show>)((object)board!).GetType().GetField("shown")!.GetValue(board)!;
    }

    [Fact]
    public void Fresh_wishes_cost_a_fresh_rope_or_gems()
    {
        int boards = Held(Rules.refreshAllItem), gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // Without a single item the loop would be skipped and prove nothing.
        Assert.True(boards > 0);
        for (; boards > 0; boards--)
        {
            Assert.True(Wait(moduleExchangeBoard.RefreshExchangeBoard(BOARD, autoBuy: false)));
            Assert.Equal(boards - 1, Held(Rules.refreshAllItem));
        }
        // With the items used up and autoBuy off, the request must fail and leave the gems alone;
        // only autoBuy may spend them.
        Assert.False(Wait(moduleExchangeBoard.RefreshExchangeBoard(BOARD, autoBuy: false)));
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.True(Wait(moduleExchangeBoard.RefreshExchangeBoard(BOARD, autoBuy: true)));
        Assert.True(Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY) < gems);
    }

    [Fact]
    public void An_own_wish_comes_true_is_fetched_once_and_brings_thanks()
    {
        int bread = Held("1402"), clay = Held("1003"), wanted = moduleExchangeBoard.GetExItemNum(BOARD, "1402", 6, "1003");
        Assert.True(Wait(Post("1402", 6, "1003")));
        Assert.False(Wait(Post("1402", 6, "1003"))); // too soon after the first
        string id = Own.sendList.Single().gId;
        // Right after posting, the wish can't be taken back either.
        Assert.False(Wait(moduleExchangeBoard.CancelExchangeBoard(BOARD, id)));
        Later(600);
        Until(() => moduleExchangeBoard.canClaimExItem(BOARD), 5);
        Assert.NotNull(moduleExchangeBoard.GetHelperIcon(BOARD));
        // Both requests are started before either is waited for, so they overlap. Exactly one may
        // succeed, and the clay below must have come in once.
        var first = moduleExchangeBoard.GetExchangeBoardExItem(BOARD, id);
        var second = moduleExchangeBoard.GetExchangeBoardExItem(BOARD, id);
        Assert.Equal((true, false), (Wait(first), Wait(second)));
        Assert.Equal((bread - 6, clay + wanted, 1, 1, 0), (Held("1402"), Held("1003"), Own.score, Own.logList.Count, Own.sendList.Count));

        // One swap is too little for the first reward. The two fills that follow bring the score
        // from 1 to 3, which has to be enough.
        Assert.False(Wait(moduleExchangeBoard.GetExchangeBoardReward(BOARD, moduleExchangeBoard.GetNextRewardId(BOARD, "")!)));
        for (int i = 0; i < 2; i++)
        {
            Account.Give(Shown[i].exItemId, Wanted(Shown[i]));
            Assert.True(Wait(Fill(Shown[i])));
            Later(Rules.submitCd);
        }
        Assert.True(moduleExchangeBoard.canClaimReward(BOARD));
        string step = moduleExchangeBoard.GetNextRewardId(BOARD, "")!;
        Assert.True(Wait(moduleExchangeBoard.GetExchangeBoardReward(BOARD, step)));
        Assert.False(Wait(moduleExchangeBoard.GetExchangeBoardReward(BOARD, step)));
        Assert.Equal(step, Own.rewardId);
    }

    /// <summary>Some replies are late or refusals, and some requests are wrong. Client and server still count the same goods, and nothing
    /// gets lost.</summary>
    [Fact]
    public void Goods_in_the_bag_and_on_the_rope_add_up()
    {
        // The fixed seed repeats the same choices in every run, so a failure can be looked into.
        var dice = new Random(7);
        var goods = moduleExchangeBoard.GetExLib(BOARD)!;
        foreach (var good in goods) Account.Give(good.itemId, 5000);
        Step(5);
        // TOWN_LONG holds the number of rounds itself.
        int rounds = Environment.GetEnvironmentVariable("TOWN_LONG") is { } many ? many.ToInt() : 250;
        for (int i = 0; i < rounds; i++)
        {
            // Refusal and delay are drawn separately, each in about one round of twelve, so both
            // can be set in the same round.
            if (dice.Next(12) == 0) Server.Faults.Next("", Fault.Refuse(ErrorCodes.SERVER));
            if (dice.Next(12) == 0) Server.Faults.Next("", Fault.Late(dice.NextDouble()));
            var given = goods[dice.Next(goods.Length)];
            var wanted = goods[dice.Next(goods.Length)];
            int index = dice.Next(Shown.Count);
            // Is null when there are fewer orders than the number drawn; the requests below then
            // go out with an id that belongs to no order. Given and wanted can be the same good as
            // well. These are the wrong requests of the summary.
            var own = Own.sendList.ElementAtOrDefault(dice.Next(3));
            // The answer is not checked, since acceptance and refusal are both fine here; only the
            // sums at the end count.
            Wait(dice.Next(6) switch
            {
                0 => Post(given.itemId, given.selNumList[dice.Next(3)], wanted.itemId),
                1 => Fill(Shown[index]),
                2 => moduleExchangeBoard.DeleteExchangeBoard(BOARD, Shown[index].boardGId, index),
                3 => moduleExchangeBoard.CancelExchangeBoard(BOARD, own?.gId ?? "none"),
                4 => moduleExchangeBoard.GetExchangeBoardExItem(BOARD, own?.gId ?? "none"),
                _ => moduleExchangeBoard.GetExchangeBoardShowData(BOARD)
            });
            Server.World.Ahead += TimeSpan.FromSeconds(dice.Next(200));
            Step(61);
        }
        // Fetches the base data once more, so that the checks below don't rest on the answer to a
        // disturbed request.
        Wait(moduleExchangeBoard.GetExchangeBoardData());
        var told = Own;
        Assert.All(told.sendList,
            static order => Assert.True(moduleExchangeBoard.GetExItemNum(BOARD, order.itemId, order.num, order.exItemId) >= 1));
        // Compares the server's count of each good with the client's.
        Assert.All(goods, good => Assert.Equal(Account.Count(good.itemId), Held(good.itemId)));
        Assert.InRange(told.sendList.Count, 0, Rules.sendBoardCount);
        // Makes sure that the run wasn't made of refusals only: 250 rounds need at least 13 swaps,
        // as 250 / 20 is 12.
        Assert.True(told.score > rounds / 20, $"only {told.score} swaps");
    }
}
