/*
 * Turns the wheels that stand as buildings on an event map, by taps in their windows or by direct
 * calls to moduleActivityTurntable, and compares the account's items with the drawn table row.
 * OpenTurntable clears the screen and clicks the building, and Rest waits for the static
 * IsSpinning flag that the windows share. Other tests move the server's clock past the end of an
 * event to see what becomes of turns, chests and the score button. The account begins with 20
 * anchors, and a single turn costs 2, which explains most of the numbers below.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The wheels of fortune of events: what a turn costs and pays, and that a wheel never blocks taps after it was
/// closed.</summary>
public sealed class ActivityTurntableTests() : MenuTest("fair", 301)
{
    const string SHIP = "2432001", CARDS = "2432002", TOKEN = "3201";

    /// <summary>
    /// Single throws unless exactly one building on the map has this resource id, so a wrong map is
    /// noticed here and not later as a missing window.
    /// </summary>
    static BaseGameObjectData House(string kind) =>
        MapManager.Instance.GetGameObjectDict().Values.Single(data => $"{data.resource_id}" == kind);

    T OpenTurntable<T>(string kind) where T : ActivityTurntableWindow
    {
        // An open window or a running transition could swallow the click, so everything but the
        // main menu goes first and the window manager has to be idle.
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        ((BuildGameObject)House(kind).mBaseGameObject!).OnClick();
        return Opened<T>();
    }

    int Owned(string item) => Account.Owns(item);

    void Rest() => Until(static () => !ModuleActivityTurntable.IsSpinning, 12);

    [Fact]
    public void Three_turns_at_once_cost_and_pay_three_times_as_much()
    {
        var view = OpenTurntable<RewardTurntableView>(SHIP);
        // The rates exclude each other: switching on the second, which is threefold, switches the
        // first off.
        view.tgl_rate[1].On = true;
        Assert.Equal([false, true, false], view.tgl_rate.Select(static rate => rate.On));
        // Must hold every item this wheel can pay, for the lookup of the drawn prize in before
        // throws on an id that is missing.
        string[] prizes = ["money", "1205", "superMoney", "1306", "10099", "1504", "1501", "1406"];
        var before = prizes.ToDictionary(static id => id, Owned);
        // The second tap must not pay again: 20 - 3 * 2 leaves 14 anchors, while two accepted
        // turns would leave 8.
        Tap(view.btn_spin.Node, times: 2);
        view.tgl_rate[0].On = true; // ignored while the wheel turns
        Rest();
        var drawn = moduleTpl.GetRewardTurntableLibTpl(moduleActivityTurntable.GetLastResult("301", $"{House(SHIP).id}"))!;
        Assert.Equal((14, 3 * drawn.rewardNum), (Owned(TOKEN), Owned(drawn.rewardId) - before[drawn.rewardId]));
        Assert.Equal(("14/6", $"x{3 * drawn.rewardNum}"),
            (view.txt_spin_cost.Value, LotteryTurntableTests.UnderThePointer(view.turntable)));
        Assert.Equal([false, true, false], view.tgl_rate.Select(static rate => rate.On));
        // One tap at the threefold rate counts as three turns towards the chests.
        Assert.Equal(3, moduleActivityTurntable.GetTotalTimes("3201"));
    }

    [Fact]
    public void Every_ten_turns_a_chest_is_due_once()
    {
        // Ten turns take 20 of the 120 anchors, so the refusals at the end can't come from a lack
        // of them.
        Account.Give(TOKEN, 100);
        string house = $"{House(SHIP).id}";
        Assert.True(Wait(moduleActivityTurntable.PlayRewardTurntable("301", house, 10, "3201")));
        Assert.True(moduleActivityTurntable.CanClaimRewardTurntableTargetReward(SHIP));
        var view = OpenTurntable<RewardTurntableView>(SHIP);
        int gems = Owned("superMoney");
        // Three quick taps may bring the chest's gems once only, which is why the sum below adds a
        // single reward.
        Tap(view.img_reward.Node, times: 3);
        Step(60);
        Assert.Equal((gems + Account.Need<TplRewardTurntableTargetLib>("3212001").Brings("superMoney"), "10/30", false),
            (Owned("superMoney"), view.txt_reward.Value, moduleActivityTurntable.CanClaimRewardTurntableTargetReward(SHIP)));
        // Index 0 has been claimed already, and index 1 is not due after ten turns, as its counter
        // reads 10/30.
        Assert.False(Wait(moduleActivityTurntable.GetRewardTurntableTargetReward("301", house, 0, "3201")));
        Assert.False(Wait(moduleActivityTurntable.GetRewardTurntableTargetReward("301", house, 1, "3201")));
        Assert.False(Wait(moduleActivityTurntable.PlayRewardTurntable("301", house, 7, "3201"))); // seven turns at once aren't offered
        Assert.False(Wait(moduleActivityTurntable.PlayRewardTurntable("301", house, -1, "3201")));
    }

    [Fact]
    public void The_maples_of_a_Lantern_Night_drop_enough_anchors_for_all_chests()
    {
        // Adds up the average yield of each map resource that can drop the token. The pattern
        // keeps the token's position, which picks its own entries from the minimum and maximum
        // lists: 1 to 3 anchors count as 2.
        double anchors = PlayerMap.Of(Account, "301").Objects
            .Select(thing => thing.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE ? Account.Tables.Row<TplMapResource>(thing.resourceId) : null)
            .Sum(static row => row is not null && Array.IndexOf(row.endOutputIds, TOKEN) is >= 0 and var place
                ? (row.endOutputMin[place] + row.endOutputMax[place]) / 2.0
                : 0);
        // The dearest chest must be within reach of the average yield: at 2 anchors a turn, 60 of
        // them allow 30 turns. The lower bound of 1 fails if no chest asks for any turns.
        Assert.InRange(Account.Tables.Sorted<TplRewardTurntableTargetLib>().Max(static chest => chest.times), 1,
            anchors / Account.Need<TplRewardTurntable>(TOKEN).costNum);
    }

    /// <summary>Its ranking stays open for some days more, but turns don't count there any longer.</summary>
    [Fact]
    public void Points_show_while_their_contest_runs()
    {
        string contest = Account.BeginAct("3650");
        Assert.True(Shown(ActivityState.RUNNING));
        Server.World.Ahead += TimeSpan.FromDays(4);
        Assert.False(Shown(ActivityState.ENDED));

        bool Shown(int status)
        {
            // The client learns of the new status only after some frames, so the window is opened
            // once it has arrived. It is hidden again before returning, so the next call opens it
            // afresh.
            Until(() => moduleActivity.GetOperationSchedeleDataByScheduleId(contest)?.status == status, 10);
            var view = OpenTurntable<RewardTurntableView>(SHIP);
            bool isShown = view.btn_score.Active;
            view.Hide();
            return isShown;
        }
    }

    /// <summary>Also for players who only come back during the run after the next one.</summary>
    [Theory]
    [InlineData(0), InlineData(14 * DAY)]
    public void The_next_event_has_all_chests_again_and_unopened_ones_come_by_letter_once(int away)
    {
        Account.Give(TOKEN, 100);
        string house = $"{House(SHIP).id}";
        // Thirty turns make the first two chests due. Only index 0 is claimed below, so index 1 is
        // the one left for the letter.
        for (int i = 0; i < 3; i++) Assert.True(Wait(moduleActivityTurntable.PlayRewardTurntable("301", house, 10, "3201")));
        Assert.True(Wait(moduleActivityTurntable.GetRewardTurntableTargetReward("301", house, 0, "3201")));
        int end = moduleMap.GetMapInfo("301")!.endTime;
        if (away == 0) GoOn(end + 1);
        else
        {
            int now = Account.Now;
            StopServer();
            StartServerAgain();
            // The clock is set after the server is up but before the client restarts, so the
            // player's return is what meets the new time. It lands one second after the end, plus
            // the time away.
            Server.World.Ahead = TimeSpan.FromSeconds(end + away + 1 - now);
            Restart();
            Until(static () => Windows.IsInit);
            Enter("fair");
            LoadMap(1);
        }
        Assert.Equal((0, false),
            (moduleActivityTurntable.GetTotalTimes("3201"), moduleActivityTurntable.CanClaimRewardTurntableTargetReward(SHIP)));
        Assert.Single(Letters());
        // The turns of the old run no longer count, so the chest that went out by letter can't be
        // claimed at the wheel as well.
        Refused(ErrorCodes.TOO_EARLY, new ReqGetRewardTurntableTargetReward("301", house, index: 1));

        // Goes past the end of the run that is now on, two weeks after the previous one. No turns
        // were made in it, so the number of letters must stay at one.
        GoOn(end + 14 * DAY + away + 1);
        Assert.Single(Letters());
        LoadMap(301);
        Assert.True(Wait(moduleActivityTurntable.PlayRewardTurntable("301", house, 10, "3201")));
        Assert.True(Wait(moduleActivityTurntable.GetRewardTurntableTargetReward("301", house, 0, "3201")));

        // Takes a point in time, whereas Ahead is an offset, so only the difference from the
        // account's present time is added. The steps afterwards let the client notice the change.
        void GoOn(int time)
        {
            Server.World.Ahead += TimeSpan.FromSeconds(time - Account.Now);
            Step(190);
        }

        // Asks the server for each mail in full and pairs reward ids with their amounts, so two of
        // item 1308 read as "1308 2". A chest sent twice gives two entries, and Assert.Single
        // fails.
        string[] Letters() =>
        [
            .. from mail in Account.Ask(new ReqGetMailList()).data
               let letter = Account.Ask(new ReqGetMailInfo(mail.gId)).data
               let prizes = letter.rewardIds.Zip(letter.rewardNums, static (id, num) => $"{id} {num}").Order()
               where letter.mailId == "3903" && prizes.Contains("1308 2") // prizes of contests come with them
               select string.Join(", ", prizes)
        ];
    }

    /// <summary>A story or a lost connection may close it at any time.</summary>
    [Theory]
    [InlineData(0), InlineData(3), InlineData(100), InlineData(245), InlineData(300)]
    public void A_wheel_that_closes_in_the_middle_of_a_turn_gives_the_taps_back(int frames)
    {
        var view = OpenTurntable<RewardTurntableView>(SHIP);
        // Calls the handler directly, so that with 0 frames the window closes right after the turn
        // has begun.
        EventListener.Get(view.btn_spin.Node).onClick!(view.btn_spin.Node);
        Assert.True(ModuleActivityTurntable.IsSpinning);
        Step(frames);
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Step(20);
        Assert.False(ModuleActivityTurntable.IsSpinning);
        view = OpenTurntable<RewardTurntableView>(SHIP);
        Tap(view.btn_spin.Node);
        Step(120);
        Assert.True(ModuleActivityTurntable.IsSpinning); // the end of the first turn doesn't end the second
        Rest();
        // Both turns were paid, the interrupted one too: 20 - 2 - 2.
        Assert.Equal(16, Owned(TOKEN));
    }

    [Fact]
    public void Nobody_sees_what_a_card_brings_before_it_lies_there()
    {
        var view = OpenTurntable<GamblingTableTurntableView>(CARDS);
        for (int turn = 0; turn < 5; turn++)
        {
            int before = Owned(TOKEN);
            Tap(view.btn_spin.Node);
            while (ModuleActivityTurntable.IsSpinning)
            {
                // These cards pay in the same token they cost, so the counter could betray the
                // prize. From 20 it must read 18 in each frame of the turn, and a card worth 3 may
                // raise it to 21 only at rest.
                Assert.Equal($"{before - 2}", view.txt_cost.Value);
                Step();
            }
            var card = moduleTpl.GetGamblingTableTurntableLibTpl(moduleActivityTurntable.GetLastResult("301", $"{House(CARDS).id}"))!;
            Assert.Equal((before - 2 + card.rewardNum, $"{Owned(TOKEN)}"), (Owned(TOKEN), view.txt_cost.Value));
            Assert.Equal((UtilsFunc.I18n(card.npcDesc), $"x{card.rewardNum}"),
                (view.txt_tips.Value, LotteryTurntableTests.UnderThePointer(view.turntable)));
        }
    }
}
