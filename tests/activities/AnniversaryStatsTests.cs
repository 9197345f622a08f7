/*
 * Checks the report that GetStats fetches and GetCachedData keeps by key, first as data and then
 * as a pile of four cards. The constructor starts the server, waits for the interface and enters
 * as "friends", so each test begins with that account. The tests about the window fetch first,
 * because AnniversaryStatsView.Show is given the cached pages and not the key.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The yearly report speaks of what the player really did.</summary>
public sealed class AnniversaryStatsTests : GameTest
{
    public AnniversaryStatsTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("friends");
    }

    [Fact]
    public void The_yearly_report_knows_figures_and_friends()
    {
        // The figure is set before the report is asked for, and comes back as text with a
        // thousands separator: 1234 is expected as "1,234".
        Account.Figures.submitOrderBoard = 1234;
        Assert.False(Wait(moduleAnniversaryStats.GetStats("1999")));
        Assert.Null(moduleAnniversaryStats.GetCachedData("1999"));
        Assert.True(Wait(moduleAnniversaryStats.GetStats("now")));
        var pages = moduleAnniversaryStats.GetCachedData("now")!;
        Assert.Equal([1, 2, 3, 4], pages.Select(static page => page.page));
        Assert.Contains(pages[1].data[1].Params[0], static it => it.GetParam() == "1,234");
        Assert.Contains(pages[2].data[2].Params[0], static it => it is { type: "nameId", value: "npc.name.25004" });
    }

    /// <summary>Even where a tap would turn them the other way.</summary>
    [Fact]
    public void Cards_of_the_yearly_report_follow_the_finger()
    {
        Assert.True(Wait(moduleAnniversaryStats.GetStats("now")));
        AnniversaryStatsView.Show(moduleAnniversaryStats.GetCachedData("now")!);
        var report = Opened<AnniversaryStatsView>();
        // Each swipe covers 15% of the width and stays in its own half of the screen. Moving right
        // from 0.3 leads to card 1, moving left from 0.7 leads back to card 0. The cards run in
        // sequence, so each expected index depends on the swipe before it.
        foreach (var (from, to, card) in ((float, float, int)[])[(0.3f, 0.45f, 1), (0.7f, 0.55f, 0), (0.3f, 0.45f, 1)])
        {
            Step(300); // time to read it
            var swipe = report.StartRoutine(Hand.Press(Place(from), Place(to)));
            Until(() => swipe.IsOver, 5);
            Step(10);
            Assert.Equal(card, Array.FindIndex(report.dots, static dot => dot.ActiveSelf));
        }

        static Vector2 Place(float share) => new(Screen.Width * share, Screen.Height / 2f);
    }

    [Fact]
    public void The_pile_stays_in_order_however_quickly_somebody_turns_it()
    {
        Assert.True(Wait(moduleAnniversaryStats.GetStats("now")));
        AnniversaryStatsView.Show(moduleAnniversaryStats.GetCachedData("now")!);
        var report = Opened<AnniversaryStatsView>();
        for (int page = 0; page < 3; page++)
        {
            Step(300); // time to read it
            ClickAt(Hand.PlaceOf(report.arrow_r)!.Value);
        }
        Step(300);
        // Three taps have led from the first of the four pages to the last. These turns go back,
        // on, back, on, only 15 frames apart, so that one begins soon after the other.
        for (int i = 0; i < 4; i++)
        {
            (i % 2 == 0 ? (Action)report.PrevPage : report.NextPage)();
            Step(15);
        }
        Step(120);
        // Once 120 frames have passed, each sheet has to lie at the zero position again, whichever
        // turn moved it last.
        Assert.All(report.items, static card => Assert.Equal(default, card.sheet.LocalPosition));
    }
}
