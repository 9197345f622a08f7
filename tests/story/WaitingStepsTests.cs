/*
 * Plays stories whose steps wait for a tap, a window or a thing on the map, and checks what the
 * player can do meanwhile. The constructor writes seven stories; a test begins one by id, waits
 * until a finger or GuideArrow shows that its step is waiting, then taps, drags or opens windows.
 * Now tells whether the story is still held by that step. Tests that leave the step unfulfilled
 * push it on with ForceEnterNextTrigger, and UntilFree checks that nothing is left over.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Steps of stories that wait for the player: meanwhile nothing else reacts, and if something never comes, the story soon goes
/// on.</summary>
public sealed class WaitingStepsTests : StoryTest
{
    const int LOG_PILE = 31001;
    /// <summary>
    /// The rows can share one condition because the tests here begin their stories by id and not by
    /// an event.
    /// </summary>
    const string Any = "logic: 'story', param1: '1'";

    /// <summary>Every step that waits for something, with something that isn't there.</summary>
    static readonly string[] Hopeless =
    [
        "UIButtonTrigger button_name=\"nothing\"", "UIButtonTrigger button_name=\"nothing\" is_slip=\"yes\" anim_type=\"drag_top\"",
        "UIButtonTrigger button_name=\"btnClose\" is_forbid_scorll=\"yes\"",
        "GotoShopBuildingTrigger building_id=\"1\" button_name=\"nothing\"", "GotoMapTrigger mapId=\"102\"",
        "GotoMapTrigger mapId=\"77\"", "GotoCropsTrigger resource_id=\"7\" is_plant=\"yes\"", "GotoMapChestTrigger chest_id=\"7\"",
        "GotoMapChestTrigger chest_id=\"51000\" click_not_receive=\"yes\"", "GotoMapResourceTrigger resource_id=\"7\"",
        "GotoMapResourceTrigger item_id=\"7\"", "ClickMapResourceTrigger resource_id=\"7\"", "ClickMapBuildingTrigger resource_id=\"7\"",
        "ClickMapChestTrigger chest_id=\"51000\" click_not_receive=\"yes\"", "MineMapResourceTrigger resource_id=\"7\"",
        "ClickMapBombTrigger resource_id=\"7\"", "CropsTrigger need_guide_anim=\"yes\"", "SpotlightFadeinTrigger button_name=\"nothing\"",
        "SpotlightBlackTrigger speed=\"0\"", "SpotlightBlackInTrigger", "SpotlightBlackOutTrigger",
        "SpotlightFadeoutTrigger", "SpotlightBlackWithTextTrigger desc=\"nothing\" duration=\"0\"", "SmokeShowTrigger", "SmokeHideTrigger",
        "MaskOrthLightTrigger alpha=\"0.5\" mode=\"Target\" item_name=\"nothing|more\"",
        "MaskOrthLightTrigger alpha=\"0.5\" is_click_end=\"no\"", "MaskOrthLightTrigger is_click_end=\"no\"",
        "FullScreenPictureTrigger icon=\"nothing\" time=\"1\"", "SoundTrigger sound_id=\"\"", "VibrationTrigger",
        "SlotEventTrigger", "ResourceCheckTrigger resource_id=\"1402\" count=\"99999\"", "OpenUITrigger uiType=\"MemoirView\"",
        "CloseUITrigger layout_type=\"BagView\"", "NoteTrigger diary_id=\" nowhere \""
    ];

    /// <summary>
    /// Story 1 puts a note with the text i after entry i of Hopeless, so Notes shows which waits
    /// were passed and in what order. Stories 2, 3 and 4 have a single step, so ending it ends the
    /// story. Stories 5, 6 and 7 have several, for what has to hold or be undone between one step
    /// and the next.
    /// </summary>
    public WaitingStepsTests() : base("told",
        [("1", Any, string.Concat(Hopeless.Select(static (step, i) =>
                $"<Node name=\"{i}\"><{step}/></Node><Node name=\"n{i}\"><NoteTrigger text=\"{i}\" seconds=\"0\"/></Node>"))),
            ("2", Any, "<Node name=\"a\"><UIButtonTrigger button_name=\"btn_bag\"/></Node>"),
            ("3", Any, $"<Node name=\"a\"><MineMapResourceTrigger resource_id=\"{LOG_PILE}\" show_finger=\"yes\"/></Node>"),
            ("4", Any, $"<Node name=\"a\"><GotoMapResourceTrigger resource_id=\"2010201\"/></Node>"),
            ("5", Any, "<Node name=\"remark\"><NPCAssistantTrigger text=\"story.hint.tap\" click_end=\"yes\"/></Node>"
                + "<Node name=\"first\"><UIButtonTrigger button_name=\"btn_bag\"/></Node>"
                + "<Node name=\"second\"><UIButtonTrigger button_name=\"btn_shop\"/></Node>"),
            ("6", Any, "<Node name=\"bag\"><UIButtonTrigger button_name=\"btn_bag\"/></Node>"
                + "<Node name=\"close\"><UIButtonTrigger button_name=\"btnClose\" is_forbid_scorll=\"yes\"/></Node>"),
            ("7", Any, "<Node name=\"clear\"><MaskOrthLightTrigger/></Node>"
                + "<Node name=\"dark\"><MaskOrthLightTrigger alpha=\"0.5\"/></Node>")])
    {
        NoteTrigger.Told = text => Notes.Add(text);
        Notes.Clear();
    }

    [Fact]
    public void What_never_comes_holds_nobody_for_long()
    {
        moduleMap.isShowOrderBoard = true; // otherwise an arrow would point at it after such a long time without taps
        Stories.TriggerStoryById("1");
        // There are 36 hopeless steps, so 600 seconds leave about 16 for each one together with
        // its note.
        UntilFree(600);
        // The texts must be 0 to 35 in this order: a gap means a skipped note, a repeat means a
        // step that ran twice. The last entry of Hopeless is a NoteTrigger too, and must add
        // nothing here.
        Assert.Equal(Hopeless.Select(static (_, i) => $"{i}"), Notes);
        Assert.False(StoryMask.instance!.Node.Active);
        Assert.False(GuideArrow.Instance!.Node.Active);
        Assert.Empty(Windows.HUDController!.GuildPanel.All<UIFingerAnim>());
    }

    [Fact]
    public void A_list_that_was_held_still_can_be_scrolled_again_although_the_tap_closed_its_window()
    {
        Stories.TriggerStoryById("6");
        // One finger in the panel is the sign that the button step has begun to wait; a tap before
        // that wouldn't answer it.
        Until(static () => Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count == 1, 10);
        Step(60); // the first taps may still be meant for the talk before
        Touch(Hand.PlaceOf(Scene.Find("btn_bag")!));
        // The list goes off when the second step begins to wait for btnClose. Seeing it off first
        // matters, as otherwise the last check would also pass if it had never been held.
        Until(static () => Window<BagView>()?.gvItems.GetEnabled(include_tween: false) == false, 20);
        Step(60);
        Touch(Hand.PlaceOf(Scene.Find("btnClose")!));
        UntilFree();
        // The tap closed the window together with its list, so it has to be opened again to see
        // whether the list was released.
        Open<BagView>();
        Assert.True(Opened<BagView>().gvItems.GetEnabled(include_tween: false));
    }

    [Fact]
    public void A_light_that_darkens_nothing_can_be_followed_by_another()
    {
        Stories.TriggerStoryById("7");
        // One tap for each of the two steps. Now is checked before each tap, so neither step may
        // end by itself within 60 steps, nor may the first tap end both.
        for (int taps = 0; taps < 2; taps++)
        {
            Step(60);
            Assert.Equal("7", Now);
            Touch();
        }
        UntilFree(5);
    }

    /// <summary>Taps at random places, but not near the finger.</summary>
    void TapAround(Vector2 finger)
    {
        // The fixed seed gives the same places in every run. Those within 160 pixels of the finger
        // are left out, so there may be fewer than 60 taps.
        var dice = new Random(5);
        for (int i = 0; i < 60; i++)
        {
            var at = new Vector2(dice.Next(Screen.Width), dice.Next(Screen.Height));
            if (Vector2.Distance(at, finger) > 160) Touch(at);
        }
    }

    [Fact]
    public void Only_the_button_that_the_finger_shows_answers()
    {
        Stories.TriggerStoryById("2");
        Until(() => Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count == 1, 10);
        // The finger lies in the space of the UI camera, while Touch and TapAround take places on
        // the screen.
        var finger = Windows.m_ui_camera!.ToScreen(Windows.HUDController!.GuildPanel.All<UIFingerAnim>()[0].Node.Position).xy();
        var hand = Windows.HUDController!.GuildPanel.All<UIFingerAnim>()[0].animator.Node;
        Step(60); // the first taps may still be meant for the talk before
        Touch(Hand.PlaceOf(((MainMenuView)moduleView.GetLayout(LayoutType.MainMenuView)!).btn_shop));
        Step(4);
        Assert.NotEqual(Vector3.One, hand.LocalScale); // the finger hops to draw attention
        TapAround(finger);
        Step(60);
        // The hop has to end by itself; a hand that kept another scale would show that the many
        // taps had piled up on each other.
        Assert.Equal(Vector3.One, hand.LocalScale);
        Assert.Equal("2", Now);
        Assert.False(Windows.HasViewOpenExceptMainMenu());
        // The same place that TapAround spared now opens the bag, so the taps before were refused
        // for where they fell and not because input was off altogether.
        Touch(finger);
        Opened<BagView>().Hide();
        UntilFree(10);
    }

    /// <summary>Talk doesn't hide them, and they don't flicker between two fingers.</summary>
    [Fact]
    public void Bubbles_leave_with_the_first_finger_and_come_back_after_the_last()
    {
        List<string?> changes = [];
        Until(IsOnScreen, 10);
        Stories.TriggerStoryById("5");
        Until(() =>
        {
            // An even count means that the bubble was last seen on the screen, an odd one that it
            // was gone. So an entry is added only when that flips, with the name of the step at
            // that moment, or null once no story plays. Leaving during the talk would give
            // "remark" first, and a flicker between the fingers would add further entries.
            if (IsOnScreen() == (changes.Count % 2 == 1)) changes.Add(Stories.GetCurrentStory()?.GetCurrentTrigger()?.Node.Name);
            if (Window<NPCAssistantView>() is { isShow: true, is_open_animate: false }) Touch();
            // Passes the button steps without tapping, so no bag or shop opens over the bubble.
            if (Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count > 0) Stories.ForceEnterNextTrigger(false);
            return !Stories.IsCurrentStoryPlaying() && IsOnScreen();
        }, 30);
        Assert.Equal(["first", null], changes);

        // The bubble counts as gone if it can't be found or if it has been moved to Screen.Height
        // or beyond.
        static bool IsOnScreen() => Scene.Find("hud_magnifier_tips") is { } bubble && Hand.PlaceOf(bubble)!.Value.Y < Screen.Height;
    }

    [Fact]
    public void A_window_that_comes_over_the_button_holds_the_player_only_for_a_moment()
    {
        Stories.TriggerStoryById("2");
        Until(() => Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count == 1, 10);
        ConfirmView.Show("", "The fog says hello.");
        // The story has to give up while the window is still open, so the window is hidden only
        // after this wait.
        Until(static () => !Stories.IsCurrentStoryPlaying(), 15);
        Opened<ConfirmView>().Hide();
        UntilFree(10);
    }

    [Fact]
    public void Who_shall_clear_something_may_look_around_first()
    {
        Stories.TriggerStoryById("3");
        Until(static () => GuideArrow.Target is not null, 10);
        // Takes the arrow away from the log pile, so that the check after 90 steps can show that
        // the waiting step has claimed it back.
        GuideArrow.Show(MapManager.Instance.GetObjectDataByResourceID(2010201)!.mBaseGameObject!,
            needOffset: false, needMove: false, needHide: true);
        Step(90);
        Assert.Equal(LOG_PILE, GuideArrow.Target?.GetConfigID()); // even after a task has pointed at something else
        var eye = MapCameraController.instance;
        var place = eye.main_camera.Node.Position;
        float distance = eye.ZDistance;
        var hand = new Vector2(Screen.Width * 0.3f, Screen.Height * 0.4f);
        // Drags 12 times by 12 pixels, 144 in all, with a step before each move so that the game
        // sees a movement and not a single jump. The place and distance were read before, for
        // comparison.
        Input.Feed(TouchPhase.Began, hand);
        for (int i = 0; i < 12; i++)
        {
            Step();
            Input.Feed(TouchPhase.Moved, hand += new Vector2(12, 0));
        }
        Input.Feed(TouchPhase.Ended, hand);
        Step(2);
        Assert.NotEqual(place, eye.main_camera.Node.Position);
        // No message says that the player did something wrong.
        Assert.DoesNotContain(Windows.HUDController!.FrontPanel.All<hud_tips_info>(), static tip => tip.Node.Active);
        Input.FeedWheel(-2);
        Step(30);
        Assert.NotEqual(distance, eye.ZDistance);
        Assert.Equal("3", Now);
        // Without input for this long, the view has to return until the pile lies in the middle 60
        // percent of the width.
        Step(300);
        Assert.InRange(Hand.PlaceOf(GuideArrow.Target!).X, Screen.Width * 0.2f, Screen.Width * 0.8f); // players who rest are led back
        // The pile was never cleared, so the step would go on waiting; as it is the only one,
        // pushing it on ends the story.
        Stories.ForceEnterNextTrigger(false);
        UntilFree(10);
    }

    [Fact]
    public void Who_has_no_pep_for_a_lesson_can_buy_some_in_the_middle_of_it()
    {
        // Both sides have to know: the record is what the account holds, and the push tells the
        // running game, which the next wait confirms.
        Account.Record.stamina = 0;
        Account.Push(new RespAccountUpdate { stamina = 0 });
        Until(static () => moduleUser.GetStamina() == 0, 10);
        Stories.TriggerStoryById("3");
        Until(static () => GuideArrow.Target is not null, 10);
        var pile = GuideArrow.Target!;
        TapAround(Hand.PlaceOf(pile));
        Assert.Equal("3", Now);
        // One tap on the pile need not be enough, so up to three are made, each with time to take
        // effect. The loop stops once the window is there, so that no tap lands on it.
        for (int i = 0; i < 3 && Window<GemChargeView>() is null; i++)
        {
            Touch(Hand.PlaceOf(pile));
            Step(300);
        }
        Opened<GemChargeView>();
        Step(60);
        Input.FeedEscape();
        Until(static () => Window<GemChargeView>() is null, 5);
        Assert.Equal("3", Now);
        Stories.ForceEnterNextTrigger(false);
        UntilFree(10);
    }

    /// <summary>A lamp may need these, so players can take them while a story waits for something else.</summary>
    const string PLANKS = "1301";

    /// <summary>
    /// Gives the material, puts up the building and orders one plank, then lets 720 steps pass so
    /// that it is ready but not yet taken. The caller gets the building in order to find its
    /// bubble.
    /// </summary>
    BaseGameObjectData MakePlank()
    {
        Account.Give("1001", 20);
        var sawbench = PutUp("2030001");
        Assert.True(Wait(moduleProduct.ProductMake(sawbench.id, PLANKS, QMConfig.MAPITEM_TYPE_ITEM, sawbench.resource_id)));
        Step(60 * 12);
        return sawbench;
    }

    /// <summary>
    /// The bubble has to be on the screen, so call LookAt first. A single tap must add exactly one
    /// plank; First throws if the building has no bubble.
    /// </summary>
    void TakePlank(BaseGameObjectData sawbench)
    {
        int before = Account.Count(PLANKS);
        Touch(Hand.PlaceOf(Windows.HUDController!.Node.All<BuildingItemHud>()
            .First(bubble => bubble.building_obj == sawbench.mBaseGameObject).root));
        Step(30);
        Assert.Equal(before + 1, Account.Count(PLANKS));
    }

    /// <summary>
    /// Keeps the zoom and waits 90 steps for the movement to end, as a place on the screen taken
    /// earlier would no longer be right when it is tapped.
    /// </summary>
    void LookAt(BaseGameObjectData thing)
    {
        MapCameraController.instance.TweenCameraPos(thing.mBaseGameObject!.GetCenterWorldPos(), null, ZoomType.Stay);
        Step(90);
    }

    [Fact]
    public void Goods_that_are_ready_can_be_taken_while_something_else_is_awaited()
    {
        var sawbench = MakePlank();
        Stories.TriggerStoryById("3");
        Until(static () => GuideArrow.Target is not null, 10);
        LookAt(sawbench);
        TakePlank(sawbench);
        Assert.Equal("3", Now);
        Stories.ForceEnterNextTrigger(false);
        UntilFree(10);
    }

    [Fact]
    public void Goods_that_are_ready_can_be_taken_while_people_chat()
    {
        var sawbench = MakePlank();
        Windows.HideLayouts([LayoutType.MainMenuView]); // nobody chats while the gift of the day is shown
        LookAt(sawbench);
        CoroutineManager.instance!.StartRoutine(NpcTalkHudEx.Say(25003, "hello"));
        Until(static () => NpcTalkHudEx.IsSpeaking, 5);
        Step(2);
        TakePlank(sawbench);
        // Taking the plank must not cut the talk short either.
        Assert.True(NpcTalkHudEx.IsSpeaking);
    }

    [Fact]
    public void Thanks_for_a_task_can_be_fetched_while_something_else_is_awaited()
    {
        Stories.TriggerStoryById("3");
        Until(static () => GuideArrow.Target is not null, 10);
        var button = Hand.PlaceOf(((MainMenuView)moduleView.GetLayout(LayoutType.MainMenuView)!).btn_task);
        Touch(button);
        // Shows that the button is held back as long as no task is done; without this, its opening
        // later would prove nothing about the task.
        Never(static () => Window<TaskView>() is not null, 1); // there is nothing to fetch yet
        // Makes a task done from outside, as the player can't build while the story waits for the
        // pile. The next wait lets the news reach TaskDataManager before the button is tapped
        // again.
        Account.Did(Deeds.BuildingFinish, "1", "2010105");
        Until(static () => TaskDataManager.Instance.IsDoneTask(), 5);
        Touch(button);
        var list = Opened<TaskView>();
        Step(60);
        Touch(Hand.PlaceOf(list.gv_main_list.GetItemByIndex(0)!.Find("btn_click")!));
        Until(static () => !TaskDataManager.Instance.IsDoneTask(), 5);
        Step(180);
        list.GoBack();
        // Once the window is closed the arrow has to come back, so the detour has only interrupted
        // the step and not ended it.
        Until(static () => Window<TaskView>() is null && GuideArrow.Instance!.Node.Active, 10);
        Assert.Equal("3", Now);
        Stories.ForceEnterNextTrigger(false);
        UntilFree(10);
    }

    [Fact]
    public void A_tap_on_the_thing_at_the_finger_ends_its_step()
    {
        Stories.TriggerStoryById("4");
        Until(static () => GuideArrow.Target is not null, 10);
        Touch(Hand.PlaceOf(GuideArrow.Target!));
        // Nothing pushes the story on here, so the one tap must have ended its only step.
        Until(static () => !Stories.IsCurrentStoryPlaying(), 5);
    }
}
