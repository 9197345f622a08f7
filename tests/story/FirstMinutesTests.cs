/*
 * Plays the opening of the game as a newcomer would, led by hints, and checks where the finger
 * points once the player strays from them. A test signs in through Begin, triggers a story or lets
 * that of a new account run, and drives it with Follow, which keeps Act routines going until a
 * condition holds. Results are read from shared singletons: StoryDataManager for the story,
 * GuideArrow for the target, MapManager for things on the map. Sign-in and map have to come before
 * a story is triggered by id.
 */
using System.Collections;
using Town.Server;

namespace Town.Tests;

/// <summary>Somebody who has never seen the game does nothing but what fingers show,
/// and what the one green button of a window says.</summary>
public sealed class FirstMinutesTests : GameTest
{
    const int LAMP = 2010101;

    public FirstMinutesTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    void Begin(string ticket)
    {
        Enter(ticket);
        LoadMap(1);
    }

    /// <summary>
    /// Status 0 means finished. A lamp that the lookup doesn't find gives null, which fails the
    /// pattern and so counts as unlit.
    /// </summary>
    static bool IsLit(int lamp) => MapManager.Instance.GetObjectDataByResourceID(lamp) is { status: 0 };

    /// <summary>
    /// Polls the condition and starts a new Act whenever the last one is over, so one Follow never
    /// has two fingers at work. Act is started before the condition is read, so a press may still
    /// be under way when this returns. The story id in the failure message is read once, when the
    /// wait begins.
    /// </summary>
    void Follow(Func<bool> isThere, float seconds)
    {
        Routine? act = null;
        Until(() =>
        {
            if (act is null or { IsOver: true }) act = CoroutineManager.instance!.StartRoutine(Act());
            return isThere();
        }, seconds, $"{StoryDataManager.Instance.GetCurrentStoryConfig()?.id}");
    }

    /// <summary>
    /// Mines one log after another until the arrow turns to the lamp; no arrow at all counts as not
    /// yet. There is no time limit here: if the logs run out first, First throws and the test
    /// fails.
    /// </summary>
    void CutWoodForTheLamp()
    {
        while (GuideArrow.Target?.GetConfigID() != LAMP)
        {
            var log = MapManager.Instance.GetGameObjectDict().Values
                .First(static thing => thing is { type: OBJECT_TYPE.RESOURCE, LeftCost: 1 } && !thing.IsInFog());
            MapManager.Instance.RequestMine(MapManager.CurMapId, log.id).Forget();
            Step(90);
        }
    }

    /// <summary>
    /// One action of the player. The building window is handled here, and only once it is shown,
    /// has stopped opening and its button has a place on the screen; in any other case the finger
    /// decides.
    /// </summary>
    static IEnumerator Act()
    {
        if (Window<BuildBuildingsView>() is { isShow: true, is_open_animate: false } site && Hand.PlaceOf(site.btnBuild) is { } button)
            yield return Hand.Press(button, button);
        else yield return FingerFollower.Act();
    }

    /// <summary>
    /// Goes the whole way without a correction: lamp lit, task window opened, three main tasks
    /// listed. Order() makes the check independent of how the list sorts them.
    /// </summary>
    [Fact]
    public void Fingers_lead_from_the_first_words_to_the_first_lamp()
    {
        Begin("new");
        Follow(static () => IsLit(2010101), 240);
        Follow(static () => Window<TaskView>() is { isShow: true }, 60); // the button has come with the story of the lane
        Assert.Equal([1001, 1002, 1003], Window<TaskView>()!.main_task_list.Select(static task => task.Id).Order());
        Assert.True(Account.IsTold("10010"));
        Assert.True(Account.IsTold("10020"));
    }

    /// <summary>
    /// The arrow has to come back twice: by itself after the window is closed with Escape, and
    /// again after Hide, or else Follow would have nothing to lead it to the lamp.
    /// </summary>
    [Fact]
    public void Whoever_closes_the_first_lamp_without_lighting_it_is_shown_it_again()
    {
        Begin("new");
        Follow(static () => Window<BuildBuildingsView>() is { isShow: true }, 240);
        Step(60);
        Input.FeedEscape();
        Until(static () => GuideArrow.Target?.GetConfigID() == LAMP, 10);
        GuideArrow.Hide(); // as any touch does
        Follow(static () => IsLit(LAMP), 20);
    }

    /// <summary>
    /// Three rounds, because one could not show whether the arrow takes turns between chest and
    /// lamp.
    /// </summary>
    [Fact]
    public void Whoever_cuts_wood_before_opening_the_first_chest_is_shown_the_lamp_and_not_the_chest_in_turn()
    {
        Begin("new");
        Follow(static () => GuideArrow.Target is { m_data.type: OBJECT_TYPE.CHEST }, 120);
        GuideArrow.Hide();
        CutWoodForTheLamp();
        for (int i = 0; i < 3; i++)
        {
            GuideArrow.Hide(); // as any touch does
            // Waits for any target rather than for the lamp, so that a chest fails the check below
            // instead of being waited out.
            Until(static () => GuideArrow.Target is not null, 10);
            Assert.Equal(LAMP, GuideArrow.Target!.GetConfigID());
        }
    }

    /// <summary>The chest's story would otherwise be the end of it.</summary>
    [Fact]
    public void Whoever_opens_the_first_chest_after_cutting_wood_is_shown_the_lamp_again()
    {
        Begin("new");
        Follow(static () => GuideArrow.Target is { m_data.type: OBJECT_TYPE.CHEST }, 120);
        // Kept before the arrow is hidden, since the target is gone afterwards.
        var chest = GuideArrow.Target!;
        GuideArrow.Hide();
        CutWoodForTheLamp();
        GuideArrow.Hide();
        chest.CheckClick();
        // The story has to be seen playing first; otherwise the next wait, for no story, would be
        // over at once.
        Until(static () => StoryDataManager.Instance.IsCurrentStoryPlaying(), 10);
        Follow(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 120);
        GuideArrow.Hide();
        Until(static () => GuideArrow.Target is not null, 10);
        Assert.Equal(LAMP, GuideArrow.Target!.GetConfigID());
    }

    [Fact]
    public void Whoever_signs_out_before_lighting_the_first_lamp_is_shown_it_again()
    {
        Begin("new");
        Follow(static () => GuideArrow.Target?.GetConfigID() == LAMP, 240);
        Step(60); // the last tap on it opens its window
        GUIManager.Instance.HideLayouts([]);
        Begin("new");
        // Signing in again brings up the reward window, which is closed before the arrow is
        // expected.
        Opened<LoginRewardView>().Hide();
        Until(static () => GuideArrow.Target?.GetConfigID() == LAMP, 20);
    }

    [Fact]
    public void A_finger_leads_to_the_shop_which_opens_at_the_first_house_and_forbids_nothing_there()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        Step(60);
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10050"));
        Follow(static () => Window<MarketView>() is { isShow: true }, 120);
        // Until and not Follow: nobody presses anything more, so the story has to end by itself
        // once the shop is open.
        Until(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 20);
        Assert.Contains(Window<MarketView>()!.Node.All<MarketUIItem>(), static card => card.Node.Active && card.Node.Name == "2030001");
    }

    /// <summary>A tap on it would only tell the player to follow the finger.</summary>
    [Fact]
    public void No_bubble_calls_a_player_whom_a_finger_leads_elsewhere()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        // The bubble has to be there first, or its absence later would prove nothing. Bubble()! in
        // IsOnScreen relies on this wait too.
        Until(static () => Bubble() is { Active: true }, 10);
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10050"));
        Follow(static () => StoryDataManager.Instance.current_button_name == "btn_shop", 60);
        Assert.False(IsOnScreen());
        Follow(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        Until(IsOnScreen, 5);

        static Node? Bubble() => Scene.Find("hud_magnifier_tips");
        // Compares the height alone: a bubble at or beyond Screen.Height counts as gone, and so
        // does one without a place.
        static bool IsOnScreen() => Hand.PlaceOf(Bubble()!) is { } at && at.Y < Screen.Height;
    }

    /// <summary>
    /// Counts how often the goods change between shown and hidden up to the finger at the shop.
    /// Exactly two changes mean that they went once and came back once; flickering between lines
    /// would give more.
    /// </summary>
    [Fact]
    public void Goods_make_room_for_a_talk_once_and_not_for_each_of_its_lines()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        Until(IsShown, 10);
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10050"));
        int changes = 0;
        Follow(() =>
        {
            // An even count means that the goods were last seen shown, an odd one hidden. From 0,
            // hidden goods give false == false and the count becomes 1; when they return, true ==
            // true makes it 2. An unchanged state adds nothing.
            if (IsShown() == (changes % 2 == 1)) changes++;
            return StoryDataManager.Instance.current_button_name == "btn_shop";
        }, 60);
        Assert.Equal(2, changes);

        static bool IsShown() =>
            GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>().Exists(static goods => goods.root.ActiveSelf);
    }

    /// <summary>A player who placed the sawbench before being asked is shown its site, or nothing if it is finished.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Who_has_placed_the_sawbench_already_is_not_held(int status)
    {
        const int SAWBENCH = 2030001;
        Begin("told");
        var bench = PutUp($"{SAWBENCH}");
        bench.status = status;
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10050"));
        Follow(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        Assert.Null(Window<MarketView>());
        // With status 1 the arrow has to point at the unfinished site; with status 0 there must be
        // no target at all. In both cases the shop stays shut.
        Assert.Equal(status == 0 ? null : SAWBENCH, GuideArrow.Target?.GetConfigID());
    }

    [Fact]
    public void Who_has_cleared_something_needs_no_lesson_and_is_shown_what_a_tap_reaches()
    {
        const int LOG_PILE = 31001;
        Begin("told");
        // Has to be counted before the story is triggered, as this is what makes the lesson
        // needless.
        moduleUser.CountCleared();
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10020"));
        Follow(static () =>
        {
            // Checked at each poll and not just at the end, because a lesson could set the id and
            // clear it again before the story is over.
            Assert.False(StoryDataManager.Instance.mine_trigger_id > 0);
            return !StoryDataManager.Instance.IsCurrentStoryPlaying();
        }, 60);
        Assert.Equal(LOG_PILE, GuideArrow.Target?.GetConfigID());
        Assert.True(MapManager.IsInFront(GuideArrow.Target!));
    }

    /// <summary>
    /// Same pattern as with the cleared log: the mark is set first, and the id of the lesson is
    /// watched for as long as the story runs.
    /// </summary>
    [Fact]
    public void Who_has_cut_a_field_is_only_shown_the_ripe_ones()
    {
        Begin("told");
        moduleProduct.HasReaped = true;
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10040"));
        Follow(static () =>
        {
            Assert.False(StoryDataManager.Instance.map_obj_crops_id > 0);
            return !StoryDataManager.Instance.IsCurrentStoryPlaying();
        }, 60);
        // Zero time left means ripe. A target without crop data gives null, which isn't 0 either,
        // so pointing at something else fails too.
        Assert.Equal(0, CropsDataManager.Instance.GetCropsData(GuideArrow.Target!.GetID())?.GetRemainTime());
    }

    /// <summary>The button is still sliding in when the finger appears.</summary>
    [Fact]
    public void The_finger_at_the_maps_outlasts_a_tap_too_many_and_leads_there()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        var stories = StoryDataManager.Instance;
        Assert.True(stories.TriggerStoryById("10280"));
        // Touches at every poll to hurry through the lines, until the story reports that it is
        // over.
        Until(() =>
        {
            stories.GetCurrentStory()?.Touch();
            return stories.GetCurrentStory() is { IsOver: true };
        });
        // The tap too many, in the middle of the screen. If it took the finger away, Finger()!
        // would have nothing to offer the next click.
        ClickAt(new(Screen.Width / 2f, Screen.Height / 2f), thenWait: 90);
        ClickAt(Hand.PlaceOf(Finger()!)!.Value);
        Opened<ChapterView>();

        static Node? Finger() => GUIManager.Instance.HUDController!.GuildPanel.All<UIFingerAnim>().FirstOrDefault()?.Node;
    }

    /// <summary>Tells a story that ends with a finger, and returns the thing that this points at.</summary>
    BaseGameObject PointedOutBy(string story)
    {
        var stories = StoryDataManager.Instance;
        Assert.True(stories.TriggerStoryById(story));
        Until(() =>
        {
            stories.GetCurrentStory()?.Touch();
            return !stories.IsCurrentStoryPlaying();
        });
        // Time for the arrow to appear. It isn't waited for by condition, so without a target the
        // callers get null despite the return type.
        Step(90);
        return GuideArrow.Target!;
    }

    [Fact]
    public void A_tap_too_many_after_a_talk_takes_the_finger_away_for_a_moment_only()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        var shown = PointedOutBy("10110");
        // A fifth of the screen to the right, so that the tap misses the thing itself.
        var beside = Hand.PlaceOf(shown) + new Vector2(0.2f * Screen.Width, 0);
        ClickAt(beside, 60);
        Assert.Null(GuideArrow.Target);
        // The first stray tap costs the finger a moment, and it must return to the same thing.
        // After the second it has to stay away for all 600 steps.
        Until(() => GuideArrow.Target == shown, 6);
        ClickAt(beside, 600);
        Assert.Null(GuideArrow.Target); // whoever doesn't want to go there is left alone
    }

    [Fact]
    public void A_field_that_a_quick_hand_has_cut_after_a_tap_too_many_isnt_pointed_out_again()
    {
        Begin("told");
        GUIManager.Instance.ShowMainMenu();
        moduleProduct.HasReaped = true;
        var field = PointedOutBy("10040");
        var place = Hand.PlaceOf(field);
        ClickAt(place + new Vector2(0, 0.25f * Screen.Height), 20);
        // Follows 20 steps after the stray tap, while the finger is still away; this opens the
        // tools at the field.
        ClickAt(place, 20);
        var tool = Scene.AllRoots.SelectMany(static root => root.All<FieldToolItem>()).First(static tool => tool.Node.Active);
        var sickle = Hand.PlaceOf(tool.Node)!.Value;
        Input.Feed(TouchPhase.Began, sickle);
        // Drags the sickle from its button to the field in tenths of the way, with two steps
        // between moves, since a jump would not be a stroke of the hand. The touch ends on the
        // field itself.
        for (float way = 0.1f; way < 1; way += 0.1f)
        {
            Step(2);
            Input.Feed(TouchPhase.Moved, Vector2.Lerp(sickle, place, way));
        }
        Step(2);
        Input.Feed(TouchPhase.Ended, place);
        // Long enough for a finger that wanted to come back to do so. The missing crop data then
        // proves that the field was really cut.
        Step(360);
        Assert.Null(CropsDataManager.Instance.GetCropsData(field.GetID()));
        Assert.NotEqual(field, GuideArrow.Target);
    }

    [Fact]
    public void After_the_first_minutes_a_finger_only_shows_and_who_wants_something_else_touches_that()
    {
        Begin("told");
        Assert.True(StoryDataManager.Instance.TriggerStoryById("10110"));
        Follow(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        Assert.Equal(2010201, GuideArrow.Target?.GetConfigID());
        Until(static () => Scene.Find("btn_bag") is { Active: true }, 5);
        // The button is active before it has settled, so the tap waits a little longer.
        Step(60);
        Tap(Scene.Find("btn_bag")!);
        Opened<BagView>();
    }
}
