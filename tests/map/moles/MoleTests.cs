/*
 * Plays the mole hunt on map 302 against the test server, with a clock the tests can push forward.
 * Play starts a hunt, waits for the countdown, and in each round taps the holes that Worth gives
 * points for and the test's own rule agrees to. The result is read from the score and from the
 * kind of chest: 55000 stands there without a prize, 55003 after a good hunt. Other tests drive
 * the hunt themselves to disturb its end, or move the clock on by a week to see what becomes of
 * the chest.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The mole hunt in Hiccup Hollow, from the first hit to the chest, and the week after.</summary>
public sealed class MoleTests : GameTest
{
    const int WEEK = 7 * 24 * 3600;

    public MoleTests() : base(sampleWorld: true)
    {
        Start();
        Enter("moles");
        LoadMap(302);
        Step(5);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
    }

    /// <summary>
    /// Single also throws when there are two of a kind, so a chest left standing beside its
    /// successor would be noticed.
    /// </summary>
    static T Only<T>() where T : BaseGameObject =>
        MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<T>().Single();

    /// <summary>The points for what looks out of a hole; null if it is empty.</summary>
    static int? Worth(BuildMoleGameObject hole) =>
        hole.moleNode is { } node && Array.FindIndex(node.moles, static mole => mole.GetBool("work")) is >= 0 and var kind
            ? moduleTpl.GetWhackAMoleTpl(302)!.scoreNums[kind]
            : null;

    /// <summary>Plays a whole hunt, and taps what looks out if "hits" agrees to its points.</summary>
    void Play(Func<int, bool> hits)
    {
        moduleMap.StartWhackingMole();
        Until(moduleMap.IsWhackingMole, 10);
        while (moduleMap.IsWhackingMole())
        {
            // The rule is asked only about holes with something in them, once per hole and round,
            // so the tests can count inside it.
            foreach (var hole in moduleMap.moles)
                if (Worth(hole) is { } score && hits(score)) hole.OnClick();
            Step(6);
        }
        Step(10);
    }

    [Fact]
    public void The_better_the_hunt_the_better_the_chest_and_once_it_is_open_all_sleep_until_next_week()
    {
        int left = 1;
        // The count goes down only when a mole for one point looks out: 1 > 0 allows the first, 0
        // > 0 refuses the next.
        Play(score => score == 1 && left-- > 0);
        var chest = Only<ChestGameObject>();
        Assert.Equal((1, 55000), (moduleMap.GetWhackingMoleScore(), chest.GetConfigID())); // one mole is too few for a prize

        Play(static score => score > 0);
        // Looked up again, because the hunt may have put another object in the place of the first
        // chest.
        chest = Only<ChestGameObject>();
        Assert.Equal(55003, chest.GetConfigID());
        int gems = Account.Count("1");
        chest.OnClick();
        // More gems than before only shows that something has arrived; the exact sum is checked
        // after some more steps.
        Until(() => Account.Count("1") > gems);
        Step(10);
        Assert.Equal(gems + Account.PrizeIn("5013", "1"), Account.Count("1"));
        Assert.Empty(MapManager.Instance.GetGameObjectDict().Values
            .Select(static data => data.mBaseGameObject).OfType<BuildMoleStartGameObject>());

        Time.Now += TimeSpan.FromSeconds(WEEK);
        Until(static () => moduleMap.curMapId == "1"); // the event that had ended sent everybody home
        Assert.Contains("302", moduleMap.curEventMapId); // the next one has begun
        Assert.Contains(PlayerMap.Of(Account, "302").Objects, static item => item.resourceId == "55000");
    }

    [Fact]
    public void The_board_keeps_the_last_hits()
    {
        moduleMap.StartWhackingMole();
        Until(moduleMap.IsWhackingMole, 10);
        while (moduleMap.IsWhackingMole())
        {
            // Adds hits right up to the end, so the board is wrong if it misses those of the last
            // moment.
            if (moduleMap.GetWhackingMoleRemainTime() < 2) moduleMap.AddMoleHitCount(3);
            Step(12);
        }
        Step(60);
        Assert.Equal($"{moduleMap.GetWhackingMoleScore()}",
            Only<BuildMoleScoreGameObject>().hud_mole_info!.lbl_score!.All<TextMesh>()[0].Text);
    }

    [Fact]
    public void A_picture_that_stands_still_over_the_end_costs_no_prize()
    {
        moduleMap.StartWhackingMole();
        Until(moduleMap.IsWhackingMole, 10);
        while (moduleMap.GetWhackingMoleRemainTime() > 5)
        {
            foreach (var hole in moduleMap.moles)
                if (Worth(hole) > 0) hole.OnClick();
            Step(6);
        }
        // The fault has to be in place before the clock jumps, as the jump ends the hunt and with
        // it comes the request to finish.
        Server.Faults.Next("wamGameFinish", Fault.Late(0.5));
        // More than the time that was left, so the end is passed in a single leap.
        Time.Now += TimeSpan.FromSeconds(10);
        Step(55);
        Assert.Equal((55003, false), (Only<ChestGameObject>().GetConfigID(), moduleMap.IsMoleHuntOpen));
    }

    [Fact]
    public void Hits_count_also_when_the_chest_was_opened_between_them()
    {
        int accepted = 0;
        // Only a reply with an "err" of 0 counts; a missing reply or a missing field compares as
        // null and adds nothing.
        moduleNet.RegistHandler("wamGameFinish", reply => accepted += (int?)reply?["err"] == 0 ? 1 : 0);
        Play(static score => score > 0);
        var chest = Only<ChestGameObject>();
        // The chest of the first hunt is opened as soon as anything looks out in the second.
        // Exists stops further clicks once it is gone.
        Play(score =>
        {
            if (chest.Exists()) chest.OnClick();
            return score > 0;
        });
        // One accepted finish for each of the two hunts.
        Assert.Equal((false, 2), (chest.Exists(), accepted));
    }

    [Fact]
    public void A_chest_that_nobody_has_opened_comes_by_letter()
    {
        var map = PlayerMap.Of(Account, "302");
        var chest = map.Objects.First(static item => item.resourceId == "55000");
        // Turns the empty chest into a full one on the server, which spares the test a whole hunt.
        chest.resourceId = "55003";
        map.Change(chest);
        Time.Now += TimeSpan.FromSeconds(WEEK);
        Until(() => Account.HasMail(Mail.UNCLAIMED), 10);
        // Counted after the letter has come but before its content is taken, so the difference is
        // what the letter held.
        int gems = Account.Count("1");
        var letter = Account.Ask(new ReqGetMailList()).data.Single(static mail => mail.mailId == Mail.UNCLAIMED);
        Account.Ask(new ReqGetMailAttach([letter.gId]));
        Assert.Equal(gems + Account.PrizeIn("5013", "1"), Account.Count("1"));
    }

    [Fact]
    public void News_waits_from_the_countdown_to_the_end()
    {
        bool isTold = false;
        moduleMap.StartWhackingMole();
        // Asked for after the hunt was started but before the moles come out, so the countdown has
        // to hold the news back too.
        GUIManager.Instance.WhenFree(() => isTold = true).Forget();
        Until(moduleMap.IsWhackingMole, 10);
        while (moduleMap.IsWhackingMole())
        {
            Assert.False(isTold);
            Step(30);
        }
        Until(() => isTold, 10);
    }

    [Fact]
    public void Alarm_clocks_cost_points_but_never_below_none()
    {
        int bombs = 0;
        // Only things with negative points move the counter: 0 and 1 are below 2, so two clocks
        // are hit, and the score must stay at 0.
        Play(score => score < 0 && bombs++ < 2);
        Assert.Equal((0, 55000), (moduleMap.GetWhackingMoleScore(), Only<ChestGameObject>().GetConfigID()));
    }
}
