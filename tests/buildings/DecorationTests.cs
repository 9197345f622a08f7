/*
 * Covers the parts of one house from two sides. The first two tests speak to moduleMapBuilding and
 * the HUD, and check what a level unlocks and what remains after logging in again. The others open
 * BuildDecorateView to turn its wheels by drag, tap or mouse wheel, to see them filled, or to
 * count what repeated openings leave behind. Frame lets a test choose the length of each frame,
 * where the rest use Step.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Decorating the summer house: which parts the player owns, where they go, and the wheels to choose them.</summary>
public sealed class DecorationTests : GameTest
{
    const string HOUSE = "2417002", FLAG = "1711", MOON = "1712", COCK = "1713", OWL = "1741";

    public DecorationTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
    }

    bool Keep(string part) => Wait(moduleMapBuilding.SetBuildingPart(HOUSE, ["1"], [part]));

    [Fact]
    public void Parts_come_with_the_level_and_many_of_them_bring_another_one()
    {
        Assert.Equal(FLAG, moduleMapBuilding.GetPartByPlace(HOUSE, "1"));
        Assert.False(Keep(COCK));
        Assert.True(Keep(MOON));
        // Reward 0 can be fetched once, and reward 1 not before more parts are unlocked.
        Assert.True(Wait(moduleMapBuilding.GetBuildingPartUnlockReward(HOUSE, 0)));
        Assert.False(Wait(moduleMapBuilding.GetBuildingPartUnlockReward(HOUSE, 0)));
        Assert.False(Wait(moduleMapBuilding.GetBuildingPartUnlockReward(HOUSE, 1)));

        Account.GiveExperience(15_000);
        Step(5);
        Assert.True(moduleMapBuilding.IsNewUnlockedPart(COCK));
        Assert.True(Keep(COCK));
        Assert.Equal("", moduleMapBuilding.GetPartByPlace(HOUSE, "4"));
        Assert.True(Wait(moduleMapBuilding.GetBuildingPartUnlockReward(HOUSE, 1)));
        Step(3);
        Assert.Equal(OWL, moduleMapBuilding.GetPartByPlace(HOUSE, "4"));

        // Logging in anew checks that the choice outlives the session.
        moduleNet.Disconnect();
        Enter();
        Assert.Equal((COCK, OWL), (moduleMapBuilding.GetPartByPlace(HOUSE, "1"), moduleMapBuilding.GetPartByPlace(HOUSE, "4")));
    }

    [Fact]
    public void Each_time_somebody_comes_the_badge_of_the_summer_house_says_that_there_is_something_new()
    {
        const int LASHWOOD = 101;
        Account.GiveExperience(15_000);
        // The second round catches a badge that only comes the first time.
        for (int i = 0; i < 2; i++)
        {
            LoadMap(LASHWOOD);
            Until(static () => GUIManager.Instance.HUDController!.Node.GetBelow<HudDecorate>() is not null, 10);
            LoadMap(1);
        }
    }

    /// <summary>
    /// Frames repeat in a circle: steady rates of 30, 60 and 144 a second, and a jerky one with a
    /// frame of no length and one of 0.2 seconds.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1 / 30.0 })]
    [InlineData(new[] { 1 / 60.0 })]
    [InlineData(new[] { 1 / 144.0 })]
    [InlineData(new[] { 0, 0.2, 1 / 60.0 })]
    public void A_wheel_comes_to_rest_on_a_part_whatever_the_frames_do(double[] frames)
    {
        Until(static () => GUIManager.Instance.IsInit);
        BuildDecorateView.Show(HOUSE);
        var wheel = Opened<BuildDecorateView>().scrollCtrls[0];
        float cell = wheel.items[0].Node.Rect.Height, from = wheel.content.LocalPosition.Y;
        var touch = EventListener.Get(wheel.scrollRoot);

        touch.onBeginDrag!(wheel.scrollRoot);
        for (int i = 0; i < 6; i++)
        {
            touch.onDrag!(wheel.scrollRoot, new(0, 25));
            Frame(frames[i % frames.Length]);
        }
        touch.onEndDrag!(wheel.scrollRoot);
        Assert.True(wheel.IsScrolling());
        double time = 0;
        // Adds up simulated time, so every rate gets the same 4 seconds: about 120 frames at 1/30,
        // about 576 at 1/144.
        for (int i = 0; time < 4; i++) time += Frame(frames[i % frames.Length]);

        float cells = (wheel.content.LocalPosition.Y - from) / cell;
        // Compared without tolerance: the wheel must stop exactly on a multiple of the cell's
        // height.
        Assert.Equal((false, MathF.Round(cells)), (wheel.IsScrolling(), cells));
        Assert.True(cells > 0);
    }

    [Fact]
    public void A_tap_on_a_part_brings_it_to_the_middle_and_so_does_the_mouse_wheel()
    {
        Until(static () => GUIManager.Instance.IsInit);
        BuildDecorateView.Show(HOUSE);
        var wheel = Opened<BuildDecorateView>().scrollCtrls[0];
        Step(60);
        float height = wheel.items[0].Node.Rect.Height;
        int now = Turned();
        // Parts are stacked upwards, one height apart: with part 2 in the middle, the next one
        // lies at 3 * height.
        var next = wheel.Node.All<BuildDecorateScrollItem>().First(part => part.Node.LocalPosition.Y == (now + 1) * height);
        var above = Hand.PlaceOf(next.Node)!.Value;
        var middle = Hand.PlaceOf(wheel.scrollRoot)!.Value;

        int heard = SoundManager.Instance.EffectsPlayed;
        Input.Feed(TouchPhase.Began, above);
        Step(2);
        Assert.Equal(heard, SoundManager.Instance.EffectsPlayed); // it may become a drag
        Input.Feed(TouchPhase.Ended, above);
        Step(60);
        Assert.Equal(now + 1, Turned());

        Input.Feed(TouchPhase.Moved, middle);
        // Notches add up from one pass to the next: now + 1 + 1 is now + 2, and three back make
        // now - 1.
        foreach (var (notches, part) in ((float, int)[])[(1, now + 2), (-3, now - 1)])
        {
            Input.FeedWheel(notches);
            Step(240);
            Assert.Equal(part, Turned());
        }

        foreach (var (phase, at) in ((TouchPhase, Vector2)[])[(TouchPhase.Began, middle), (TouchPhase.Moved, middle + new Vector2(0, 60))])
        {
            Input.Feed(phase, at);
            Step(2);
        }
        Input.FeedEscape(); // the window closes, and then the finger lets go
        Step(60);
        Input.Feed(TouchPhase.Ended, middle);
        Step(2);
        BuildDecorateView.Show(HOUSE);
        Opened<BuildDecorateView>();
        Input.FeedWheel(1);
        Step(240);
        // Opened again, the wheel starts at now, since nothing was kept, so one notch ends at now
        // + 1; a drag left hanging would spoil that.
        Assert.Equal(now + 1, Turned());

        // The content moves down as higher parts come to the middle, hence the minus: -2 * height
        // gives 2.
        int Turned() => (int)MathF.Round(-wheel.content.LocalPosition.Y / height);
    }

    [Fact]
    public void All_wheels_are_full_at_the_first_look()
    {
        LoadMap(1);
        BuildDecorateView.Show(HOUSE);
        var wheels = Opened<BuildDecorateView>().scrollCtrls;
        Assert.Single(wheels.Select(static wheel => wheel.Node.All<BuildDecorateScrollItem>().Count).Distinct());
    }

    [Fact]
    public void The_window_of_the_summer_house_gives_back_what_it_borrows()
    {
        Until(static () => GUIManager.Instance.IsInit);
        int after = 0;
        for (int i = 0; i < 30; i++)
        {
            BuildDecorateView.Show(HOUSE);
            Opened<BuildDecorateView>();
            Step(5);
            GUIManager.Instance.HideLayout(LayoutType.BuildDecorateView);
            Step(20);
            // Counted after the third round, when whatever is made once and kept should exist; the
            // 27 rounds after it mustn't add any.
            if (i == 2) after = Pictures();
        }
        Assert.Equal(after, Pictures());

        static int Pictures() => Scene.AllRoots.Sum(static root => root.All<SpriteRenderer>(inactiveToo: true).Count);
    }

    double Frame(double seconds)
    {
        Time.Now += TimeSpan.FromSeconds(seconds);
        EngineTest.Step();
        Settle();
        return seconds;
    }
}
