/*
 * Plays the jar-sorting game through its window and by direct requests, and checks the rules in
 * JarRules on plain lists. Begin has the game started by the server, then Play opens the window
 * and stores the jars' places, which Press needs. For a full game, Drawn works out the mixed jars
 * from the data the draw depends on, Solve searches for the moves, and the test presses them jar
 * by jar. The end of most window tests compares the account with the state it had before.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The rain jars: every game can be won, hasty fingers spoil nothing, and what is shown is what is paid.</summary>
public sealed class JarTests() : MenuTest("jars")
{
    const string SHELF = "24200";

    /// <summary>Where the jars stand on the screen, also while one of them pours elsewhere.</summary>
    Vector2[] _places = [];

    static ModuleWaterSort WaterSort => ZOZire.moduleWaterSort;

    static TplWaterSorting Row => ZOZire.moduleTpl.GetWaterSortingTpl("2442000")!;

    WaterSortGameView Begin()
    {
        Assert.True(Wait(WaterSort.RequestStartGame(SHELF)));
        return Play();
    }

    WaterSortGameView Play()
    {
        WaterSortGameView.Show(SHELF);
        var window = Opened<WaterSortGameView>();
        Step(20);
        // These are the places of the five jars at rest. Press relies on them, so Play has to run
        // first, and a sixth jar that is bought later has no entry here.
        _places = [.. Enumerable.Range(0, 5).Select(jar => Hand.PlaceOf(Jar(window, jar))!.Value)];
        return window;
    }

    /// <summary>
    /// Indexes count from zero but the nodes from one: index 0 finds Bottle1, and index 5 finds
    /// Bottle6, the jar that can be bought.
    /// </summary>
    static Node Jar(WaterSortGameView window, int index) => window.Node.FindDeep($"Bottle{index + 1}")!;

    void Press(int jar)
    {
        CoroutineManager.instance!.StartRoutine(Hand.Press(_places[jar], _places[jar]));
        Step(6);
    }

    static void Tap(Node node) => EventListener.Get(node).OnClick(new() { Pressed = node });

    /// <summary>Returns the moves that sort the jars.</summary>
    static List<(int From, int To)> Solve(List<List<int>> jars)
    {
        // The search goes breadth first, so the first sorted state that leaves the queue was
        // reached with the fewest pours. An empty result means either that the jars were sorted at
        // the start or that no way exists.
        var seen = new HashSet<string>();
        var open = new Queue<(List<List<int>> Jars, List<(int, int)> Way)>([(jars, [])]);
        while (open.TryDequeue(out var now))
        {
            if (JarRules.IsSorted(now.Jars, 4)) return now.Way;
            // A state is known by its jars in order, such as "0,1|2,2|". One that was met before
            // is dropped, because pours can lead back to it and the search would not end.
            if (!seen.Add(string.Join('|', now.Jars.Select(static jar => string.Join(',', jar))))) continue;
            for (int from = 0; from < jars.Count; from++)
                for (int to = 0; to < jars.Count; to++)
                {
                    // Pour changes the lists it is given, so each attempt works on its own copy,
                    // and a refused pour leaves nothing behind in the state that other attempts
                    // start from.
                    var next = now.Jars.ConvertAll(static jar => new List<int>(jar));
                    // The source jar is tested as a list of its own: a jar like [1,1,1,1] is
                    // finished, and pouring from it would merely add states to the search.
                    if (!JarRules.IsSorted([next[from]], 4) && JarRules.Pour(next, 4, from, to))
                        open.Enqueue((next, [.. now.Way, (from, to)]));
                }
        }
        return [];
    }

    List<List<int>> Drawn()
    {
        var record = WaterSort.GetRespData(SHELF);
        // The draw takes a number for the player, which is the part of the id after its last
        // hyphen.
        int user = ZOZire.moduleUser.userId.Split('-')[^1].ToInt();
        // The library depends on how many games are finished, so Drawn describes the running game
        // as long as its prize hasn't been taken.
        var levels = ZOZire.moduleTpl.GetWaterSortingLevelTplsByLibId(JarRules.LibraryOf(Row, record.finishCount))!;
        return JarRules.Draw(Row, levels, 4, user, SHELF.ToInt(), record.finishCount, isSorted: false).Jars;
    }

    [Fact]
    public void Every_draw_can_be_sorted_and_comes_again()
    {
        // Games 0, 2 and 5 are the first ones that use libraries 4201, 4202 and 4203, as the list
        // at the end of this test shows. That makes 900 draws.
        foreach (int game in (int[])[0, 2, 5])
            for (int user = 0; user < 300; user++)
            {
                var levels = ZOZire.moduleTpl.GetWaterSortingLevelTplsByLibId(JarRules.LibraryOf(Row, game))!;
                var (level, jars) = JarRules.Draw(Row, levels, 4, user, 24200, game, isSorted: false);
                Assert.Equal(level.maxVials, jars.Count);
                // A finished jar holds four of one colour, so a colour that occurs 6 times could
                // not be sorted, while 8 fill two jars.
                Assert.All(jars.SelectMany(static jar => jar).CountBy(static color => color),
                    static color => Assert.Equal(0, color.Value % 4));
                Assert.False(JarRules.IsSorted(jars, 4));
                Assert.True(JarRules.CanBeSorted(jars, 4), $"game {game} of player {user}");
                // The same arguments must give the same jars again. Drawn depends on this to know
                // what stands in the window.
                Assert.Equal(jars, JarRules.Draw(Row, levels, 4, user, 24200, game, isSorted: false).Jars);
                Assert.True(JarRules.IsSorted(JarRules.Draw(Row, levels, 4, user, 24200, game, isSorted: true).Jars, 4));
            }
        // The libraries serve two, three and five games. After these ten, game 10 begins again
        // with 4201.
        Assert.Equal(["4201", "4201", "4202", "4202", "4202", "4203", "4203", "4203", "4203", "4203", "4201"],
            Enumerable.Range(0, 11).Select(static game => JarRules.LibraryOf(Row, game)));
    }

    [Fact]
    public void Only_what_fits_is_poured()
    {
        // The last number in a list is the top of the jar. The refusals below are, in order: a jar
        // into itself, an empty source, a full target, another colour on top, and an index without
        // a jar.
        List<List<int>> jars = [[0, 1, 1, 1], [2, 2, 1], [], [1, 1, 1, 1], [0]];
        Assert.False(JarRules.Pour(jars, 4, 0, 0));
        Assert.False(JarRules.Pour(jars, 4, 2, 0));
        Assert.False(JarRules.Pour(jars, 4, 0, 3));
        Assert.False(JarRules.Pour(jars, 4, 0, 4));
        Assert.False(JarRules.Pour(jars, 4, 0, 9));
        Assert.True(JarRules.Pour(jars, 4, 0, 1)); // one goes over, two stay
        Assert.Equal([[0, 1, 1], [2, 2, 1, 1], [], [1, 1, 1, 1], [0]], jars);
        Assert.True(JarRules.Pour(jars, 4, 0, 2));
        Assert.Equal([1, 1], jars[2]);
        // Both jars are full and there is no empty one, so no first pour is possible.
        Assert.False(JarRules.CanBeSorted([[0, 1, 0, 1], [1, 0, 1, 0]], 4));
    }

    [Fact]
    public void A_quick_player_gets_what_he_sees_even_when_replies_are_lost()
    {
        var window = Begin();
        // The report at the end of the game is refused once. The reward button must appear all the
        // same, with the status still at RUN, and a tap on it has to send the report anew.
        Server.Faults.Next("waterSortingFinish", Fault.Refuse(ErrorCodes.TOO_EARLY));
        foreach (var (from, to) in Solve(Drawn()))
        {
            // The jars are animated, so each press waits until its jar can take part. A press that
            // came too early would be lost, and the later moves would no longer fit the jars.
            Until(() => Jar(window, from).Get<WaterSortBottleItem>()!.CanMoveUp, 10);
            Press(from);
            Until(() => Jar(window, to).Get<WaterSortBottleItem>()!.CanReceive, 10);
            Press(to);
        }
        Until(() => window.btnReward.Active, 20);
        Assert.Equal(QMConfig.WATERSORTING_STATUS_RUN, WaterSort.GetRespData(SHELF).status);
        Step(40);
        Tap(window.btnReward); // reports the result again
        Until(() => window.btnReward.Active && WaterSort.GetRespData(SHELF).HasPassedBefore(), 20);
        Step(40);

        window.Hide(); // a player who leaves now finds the same prize later
        Step(40);
        window = Play();
        Until(() => window.btnReward.Active, 20);
        Step(40);
        Assert.Equal("4213", WaterSort.GetRespData(SHELF).rewardId);
        var prizes = Account.Need<TplWaterSortingReward>("4213");
        // The amounts in the visible cells must match the reward row that the account is paid from
        // below.
        Assert.Equal(prizes.rewardNums.Select(static num => $"+{num}"),
            window.rewardItems.Where(static cell => cell.Node.Active).Select(static cell => cell.lbl_num.Value));
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        window.GoBack(); // takes the prize
        // This second way to take the prize follows at once. The gold may still grow by one prize
        // and finishCount by one.
        Tap(window.btnReward);
        Opened<WaterSortEntryView>();
        Assert.Equal((gold + prizes.Brings(QMConfig.PRICE_TYPE_MONEY), 1),
            (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Count("5212")));
        Assert.Equal((1, true), (WaterSort.GetRespData(SHELF).finishCount, WaterSort.GetRespData(SHELF).NeedCostItems()));
    }

    [Fact]
    public void A_jar_that_is_tapped_while_it_swings_back_stands_upright_again()
    {
        var window = Begin();
        // The list has a first move, since a draw is unsorted and can be sorted.
        var (from, to) = Solve(Drawn())[0];
        var jar = Jar(window, from).Get<WaterSortBottleItem>()!;
        Press(from);
        Press(to);
        Until(() => jar.State == WaterSortBottleItem.Status.BackPour, 5);
        Press(from);
        Step(60);
        // The angle is compared exactly, so a jar that stops slightly tilted fails here.
        Assert.Equal((WaterSortBottleItem.Status.Idle, 0), (jar.State, jar.Node.LocalAngles.Z));
    }

    [Fact]
    public void Time_runs_out_but_stands_still_while_a_jar_is_bought()
    {
        var window = Begin();
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Tap(window.imgBuy);
        Until(() => Jar(window, 5) is { Active: true }, 10);
        Step(120);
        Tap(window.imgBuy);
        Step(20);
        // Both taps on the buy button together cost ten gems.
        Assert.Equal(gems - 10, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Tap(window.imgAdd);
        Tap(window.imgAdd);
        // At sixty steps a second this is one minute.
        Step(60 * 60);
        Assert.False(window.panelReward.Active); // five seconds more than a minute
        Until(() => window.btnReward.Active, 20);
        Assert.Equal(QMConfig.WATERSORTING_STATUS_RUN, WaterSort.GetRespData(SHELF).status);
        Step(40);
        Tap(window.btnReward); // the same game again, free of charge
        Step(20);
        Assert.False(window.panelReward.Active);
        // The jar bought for the lost game is gone, and the five of the draw are back.
        Assert.Equal(5, window.Node.All<WaterSortBottleItem>().Count);
    }

    [Fact]
    public void The_server_pays_only_for_what_was_played()
    {
        Assert.False(Wait(WaterSort.RequestFinish(SHELF, "4213", "")));
        Server.Faults.Next("waterSortingStart", Fault.Refuse(ErrorCodes.TOO_EARLY));
        // The caller sees a failure, but the price is taken. The repeated start must succeed
        // without a second payment, which the count of 1006 confirms.
        Assert.False(Wait(WaterSort.RequestStartGame(SHELF)));
        Assert.True(Wait(WaterSort.RequestStartGame(SHELF))); // paid already
        Assert.Equal(12, Account.Count("1006"));
        Assert.False(Wait(WaterSort.RequestReward(SHELF, isAd: false)));
        // After these refusals the game must still be open, or the finish with 4211 below would
        // fail.
        foreach (var (tier, extra) in (ReadOnlySpan<(string, string)>)[("4233", ""), ("4213", "4299"), ("", ""), ("9", "")])
            Assert.False(Wait(WaterSort.RequestFinish(SHELF, tier, extra)));
        Assert.True(Wait(WaterSort.RequestFinish(SHELF, "4211", "")));
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Assert.True(Wait(WaterSort.RequestReward(SHELF, isAd: true)));
        // The answer is ignored on purpose: what counts is that gold and finishCount show a single
        // prize.
        Wait(WaterSort.RequestReward(SHELF, isAd: false));
        Assert.Equal((gold + Account.Need<TplWaterSortingReward>("4211").Brings(QMConfig.PRICE_TYPE_MONEY), 1),
            (Account.Finance(QMConfig.PRICE_TYPE_MONEY), WaterSort.GetRespData(SHELF).finishCount));
    }
}
