/*
 * Tests the jar puzzle at three levels: the pure rules in WaterSortRules, the game window, and the
 * requests that start, finish and pay a game. Window tests begin a game, compute the same draw as
 * the client with Drawn, let Solve find the moves and press the jars at places noted beforehand.
 * Faults set on the server make single replies fail. What is paid is then compared with the prize
 * shown and with the account before.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The sorting puzzle: every game can be won, hasty fingers spoil nothing, and what is shown is what is paid.</summary>
public sealed class WaterSortTests() : MenuTest("jars")
{
    const string HOUSE = "24200";

    /// <summary>Where the jars stand on the screen, also while one of them pours elsewhere.</summary>
    Vector2[] _places = [];

    static TplWaterSorting Row => moduleTpl.GetWaterSortingTpl("2442000")!;

    /// <summary>
    /// The window is shown only after the server has accepted the start. Play on its own opens a
    /// game that is already running.
    /// </summary>
    WaterSortGameView Begin()
    {
        Assert.True(Wait(moduleWaterSort.RequestStartGame(HOUSE)));
        return Play();
    }

    WaterSortGameView Play()
    {
        WaterSortGameView.Show(HOUSE);
        var window = Opened<WaterSortGameView>();
        Step(20);
        // Noted once the jars have come to rest, and used by Press for the whole game. Only the
        // five jars of the start are covered, not one that is bought later.
        _places = [.. Enumerable.Range(0, 5).Select(bottle => Hand.PlaceOf(Bottle(window, bottle))!.Value)];
        return window;
    }

    static Node Bottle(WaterSortGameView window, int index) => window.Node.FindDeep($"Bottle{index + 1}")!;

    void Press(int bottle)
    {
        CoroutineManager.instance!.StartRoutine(Hand.Press(_places[bottle], _places[bottle]));
        Step(6);
    }

    /// <summary>
    /// Calls the click handler directly, so it works wherever the node stands. Jars are pressed by
    /// position with Press instead.
    /// </summary>
    static void Tap(Node node) => EventListener.Get(node).OnClick(new() { Pressed = node });

    /// <summary>Returns the moves that sort the jars.</summary>
    static List<(int From, int To)> Solve(List<List<int>> bottles)
    {
        var seen = new HashSet<string>();
        var open = new Queue<(List<List<int>> Bottles, List<(int, int)> Way)>([(bottles, [])]);
        while (open.TryDequeue(out var now))
        {
            if (WaterSortRules.IsSorted(now.Bottles, 4)) return now.Way;
            // The key keeps the order of the jars: [[0, 1], [], [2]] becomes "0,1||2". A state
            // seen before is dropped, which keeps the search finite although liquid can be poured
            // back and forth.
            if (!seen.Add(string.Join('|', now.Bottles.Select(static bottle => string.Join(',', bottle))))) continue;
            for (int from = 0; from < bottles.Count; from++)
                for (int to = 0; to < bottles.Count; to++)
                {
                    // Pour changes the lists it is given, so each attempt works on its own deep
                    // copy.
                    var next = now.Bottles.ConvertAll(static bottle => new List<int>(bottle));
                    // A jar that counts as sorted by itself is not poured out, which spares many
                    // useless branches.
                    if (!WaterSortRules.IsSorted([next[from]], 4) && WaterSortRules.Pour(next, 4, from, to))
                        open.Enqueue((next, [.. now.Way, (from, to)]));
                }
        }
        return [];
    }

    List<List<int>> Drawn()
    {
        var record = moduleWaterSort.GetRespData(HOUSE);
        // The draw depends on the player's number, which is the last part of the user id, and on
        // the house and the count of finished games. With the same input it gives the jars that
        // the window shows, so the moves fit without reading the screen.
        int user = moduleUser.userId.Split('-')[^1].ToInt();
        var levels = moduleTpl.GetWaterSortingLevelTplsByLibId(WaterSortRules.LibraryOf(Row, record.finishCount))!;
        return WaterSortRules.Draw(Row, levels, 4, user, HOUSE.ToInt(), record.finishCount, isSorted: false).Jars;
    }

    [Fact]
    public void Every_draw_can_be_sorted_and_comes_again()
    {
        // Games 0, 2 and 5 are the first ones from the libraries 4201, 4202 and 4203.
        foreach (int game in (int[])[0, 2, 5])
            for (int user = 0; user < 300; user++)
            {
                var levels = moduleTpl.GetWaterSortingLevelTplsByLibId(WaterSortRules.LibraryOf(Row, game))!;
                var (level, bottles) = WaterSortRules.Draw(Row, levels, 4, user, 24200, game, isSorted: false);
                Assert.Equal(level.maxVials, bottles.Count);
                // A jar holds four, so a colour whose amount is no multiple of four could never
                // fill its jars.
                Assert.All(bottles.SelectMany(static bottle => bottle).CountBy(static color => color),
                    static color => Assert.Equal(0, color.Value % 4));
                Assert.InRange(bottles.SelectMany(static bottle => bottle).Max(), 0, 5); // the next one looks like the first
                Assert.False(WaterSortRules.IsSorted(bottles, 4));
                Assert.True(WaterSortRules.CanBeSorted(bottles, 4), $"game {game} of player {user}");
                Assert.Equal(bottles, WaterSortRules.Draw(Row, levels, 4, user, 24200, game, isSorted: false).Jars);
                Assert.True(WaterSortRules.IsSorted(WaterSortRules.Draw(Row, levels, 4, user, 24200, game, isSorted: true).Jars, 4));
            }
        // The libraries last two, three and five games. After these ten the round starts again, so
        // game 10 uses 4201 once more.
        Assert.Equal(["4201", "4201", "4202", "4202", "4202", "4203", "4203", "4203", "4203", "4203", "4201"],
            Enumerable.Range(0, 11).Select(static game => WaterSortRules.LibraryOf(Row, game)));
    }

    [Fact]
    public void Only_what_fits_is_poured()
    {
        // The last number of a list is the top of the jar. The refused moves are a jar into
        // itself, an empty jar, a full target, another colour on top, and an index outside the
        // list.
        List<List<int>> bottles = [[0, 1, 1, 1], [2, 2, 1], [], [1, 1, 1, 1], [0]];
        Assert.False(WaterSortRules.Pour(bottles, 4, 0, 0));
        Assert.False(WaterSortRules.Pour(bottles, 4, 2, 0));
        Assert.False(WaterSortRules.Pour(bottles, 4, 0, 3));
        Assert.False(WaterSortRules.Pour(bottles, 4, 0, 4));
        Assert.False(WaterSortRules.Pour(bottles, 4, 0, 9));
        Assert.True(WaterSortRules.Pour(bottles, 4, 0, 1)); // one goes over, two stay
        Assert.Equal([[0, 1, 1], [2, 2, 1, 1], [], [1, 1, 1, 1], [0]], bottles);
        // An empty jar has room for the whole run of equal colour on top, so both ones go over and
        // the 0 below stays.
        Assert.True(WaterSortRules.Pour(bottles, 4, 0, 2));
        Assert.Equal([1, 1], bottles[2]);
        // Both jars are full, so no first move exists.
        Assert.False(WaterSortRules.CanBeSorted([[0, 1, 0, 1], [1, 0, 1, 0]], 4));
    }

    [Fact]
    public void A_quick_player_gets_what_he_sees_even_when_replies_are_lost()
    {
        var window = Begin();
        // Set before the first move, because the result is reported once the last pour is done.
        Server.Faults.Next("waterSortingFinish", Fault.Refuse(ErrorCodes.TOO_EARLY));
        foreach (var (from, to) in Solve(Drawn()))
        {
            // The source must be free to rise and the target ready to receive before each press,
            // as either may still be busy with the move before.
            Until(() => Bottle(window, from).Get<WaterSortBottleItem>()!.CanMoveUp, 10);
            Press(from);
            Until(() => Bottle(window, to).Get<WaterSortBottleItem>()!.CanReceive, 10);
            Press(to);
        }
        Until(() => window.btnReward.Active, 20);
        // The report was refused, so the game still counts as running although the window already
        // shows the reward button.
        Assert.Equal(QMConfig.WATERSORTING_STATUS_RUN, moduleWaterSort.GetRespData(HOUSE).status);
        Step(40);
        Tap(window.btnReward); // reports the result again
        Until(() => window.btnReward.Active && moduleWaterSort.GetRespData(HOUSE).HasPassedBefore(), 20);
        Step(40);

        window.Hide(); // a player who leaves now finds the same prize later
        Step(40);
        window = Play();
        Until(() => window.btnReward.Active, 20);
        Step(40);
        Assert.Equal("4213", moduleWaterSort.GetRespData(HOUSE).rewardId);
        var prizes = Account.Need<TplWaterSortingReward>("4213");
        Assert.Equal(prizes.rewardNums.Select(static num => $"+{num}"),
            window.rewardItems.Where(static cell => cell.Node.Active).Select(static cell => cell.lbl_num.Value));
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        // GoBack and the button both follow here, yet the gold below must have grown by one prize.
        window.GoBack(); // takes the prize
        Tap(window.btnReward);
        Opened<WaterSortEntryView>();
        Assert.Equal((gold + prizes.Brings(QMConfig.PRICE_TYPE_MONEY), 1),
            (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Count("5212")));
        // One game is finished, and the next one has to be paid for.
        Assert.Equal((1, true), (moduleWaterSort.GetRespData(HOUSE).finishCount, moduleWaterSort.GetRespData(HOUSE).NeedCostItems()));
    }

    [Fact]
    public void A_jar_that_is_tapped_while_it_swings_back_stands_upright_again()
    {
        var window = Begin();
        var (from, to) = Solve(Drawn())[0];
        var bottle = Bottle(window, from).Get<WaterSortBottleItem>()!;
        Press(from);
        Press(to);
        // The press has to fall into the swing back, so the test waits for that very state.
        // Afterwards the jar must be idle with no tilt left.
        Until(() => bottle.State == WaterSortBottleItem.Status.BackPour, 5);
        Press(from);
        Step(60);
        Assert.Equal((WaterSortBottleItem.Status.Idle, 0), (bottle.State, bottle.Node.LocalAngles.Z));
    }

    [Fact]
    public void Time_runs_out_but_stands_still_while_a_jar_is_bought()
    {
        var window = Begin();
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Tap(window.imgBuy);
        Until(() => Bottle(window, 5) is { Active: true }, 10);
        Step(120);
        Tap(window.imgBuy);
        Step(20);
        // Compared after both taps on the buy button, which together may cost ten gems.
        Assert.Equal(gems - 10, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Tap(window.imgAdd);
        Tap(window.imgAdd);
        Never(() => window.panelReward.Active, 60); // five seconds more than a minute
        Until(() => window.btnReward.Active, 20);
        Assert.Equal(QMConfig.WATERSORTING_STATUS_RUN, moduleWaterSort.GetRespData(HOUSE).status);
        Step(40);
        Tap(window.btnReward); // the same game again, free of charge
        Step(20);
        Assert.False(window.panelReward.Active);
        // The game begins again with its five jars, so the bought sixth is gone.
        Assert.Equal(5, window.Node.All<WaterSortBottleItem>().Count);
    }

    [Fact]
    public void The_server_pays_only_for_what_was_played()
    {
        // No game has been started yet, so there is nothing to finish.
        Assert.False(Wait(moduleWaterSort.RequestFinish(HOUSE, "4213", "")));
        Server.Faults.Next("waterSortingStart", Fault.Refuse(ErrorCodes.TOO_EARLY));
        Assert.False(Wait(moduleWaterSort.RequestStartGame(HOUSE)));
        Assert.True(Wait(moduleWaterSort.RequestStartGame(HOUSE))); // paid already
        Assert.Equal(12, Account.Count("1006"));
        // The game is running but has no result, so there is no prize to take.
        Assert.False(Wait(moduleWaterSort.RequestReward(HOUSE, isAd: false)));
        // After these four refusals the game must still be open, since the valid tier is accepted
        // next.
        foreach (var (tier, extra) in (ReadOnlySpan<(string, string)>)[("4233", ""), ("4213", "4299"), ("", ""), ("9", "")])
            Assert.False(Wait(moduleWaterSort.RequestFinish(HOUSE, tier, extra)));
        Assert.True(Wait(moduleWaterSort.RequestFinish(HOUSE, "4211", "")));
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Assert.True(Wait(moduleWaterSort.RequestReward(HOUSE, isAd: true)));
        // Its answer is not checked. What counts is that the gold rises by one prize and the count
        // of finished games by one, however often the prize is asked for.
        Wait(moduleWaterSort.RequestReward(HOUSE, isAd: false));
        Assert.Equal((gold + Account.Need<TplWaterSortingReward>("4211").Brings(QMConfig.PRICE_TYPE_MONEY), 1),
            (Account.Finance(QMConfig.PRICE_TYPE_MONEY), moduleWaterSort.GetRespData(HOUSE).finishCount));
    }
}
