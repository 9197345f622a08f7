/*
 * Lets stories act on the town and compares what the player sees with what the server has stored.
 * The constructor defines one story per number, built from single steps by One; Tell runs a story
 * to its end, while other tests trigger it and step in with touches, windows or a new level.
 * Somebody looks a person up on the loaded map and Registered in the stored home map, so many
 * effects are checked on both sides. Counts given to Step matter in the talk tests, as a touch
 * counts differently soon after a line appears.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What steps of stories do with people, things and the camera.</summary>
public sealed class StageTests : StoryTest
{
    const string Any = "logic: 'story', param1: '1'";
    /// <summary>
    /// The markup of the stories mostly spells these ids out as text, so a changed constant has to
    /// be changed there too.
    /// </summary>
    const int MAYOR = 25003, VANE = 25009, GRANNY = 25012, FOUNTAIN = 2010202;

    /// <summary>
    /// Gives each step a node of its own, so stories of several steps are simply joined strings.
    /// </summary>
    static string One(string step) => $"<Node name=\"s\">{step}</Node>";

    public StageTests() : base("told",
        ("21", Any, One("""<NPCAppearTrigger resource_id="25012" position="80,86" dir="LEFT"/>""")
            + One("""<NPCMoveTrigger resource_id="25012" end_pos="84,86"/>""")
            + One("""<NPCSavePositionTrigger resource_id="25012" position="84,86" dir="RIGHT"/>""")),
        ("22", Any, One("""<NPCDisappearTrigger resource_id="25003"/>""")),
        ("23", Any,
            One("""<NPCTalkTrigger resource_id="25003" talk_text="The first line of a talk is long enough to be typed." left_npc_id="25003" right_npc_id="25001" talk_anim_type="Forward"/>""")
                + One("""<NPCTalkTriggerEx resource_id="25003" faceto_resource_id="25001" talk_text="The second one"/>""")),
        ("24", Any, One("""<CameraMoveTrigger end_pos="60,82" time="1" z_position="15"/>""")
            + One("<CameraShakeTrigger amplitude_y=\"0.5\" duration=\"0.5\"/>")),
        ("25", Any, One("""<LightSwitchTrigger controls="resource_id=2010202 light_name=lantern"/>""")
            + One("""<ResourceFadeoutTrigger resource_id="2010202" duration="0.2"/>""")),
        ("26", Any, One("""<NPCAllMoveTrigger npcs="resource_id=25003 end_pos=84,86;resource_id=25008 end_pos=80,78"/>""")
            + One("""<AnimationTrigger resource_id="25003" anim_name="walk2" play_times="2"/>""")),
        ("29", Any, One("""<CameraPositionTrigger isTalkTrigger="yes" camera_pos="64,96"/>""")
            + One("""<NPCAppearTrigger isTalkTrigger="yes" resource_id="25012" position="76,86" dir="LEFT"/>""")
            + One("""<NPCAppearTrigger isTalkTrigger="yes" resource_id="25003" position="90,86" dir="LEFT"/>""")
            + string.Concat(Enumerable.Range(1, 4).Select(static line =>
                One($"""<NPCTalkTriggerEx resource_id="{(line % 2 == 0 ? MAYOR : GRANNY)}" talk_text="Line {line}"/>""")
                + One($"""<DelayTrigger isTalkTrigger="yes" delayTime="{(line == 3 ? 600 : 300)}"/>""")))),
        ("28", Any, One("""<NPCMoveTrigger resource_id="25003" end_pos="80,86" speed="0.5"/>""")),
        ("30", Any, One("""<MapBrightnessTrigger targetBrightness="0.4"/>""")),
        ("31", Any, One("""<NPCAppearTrigger resource_id="25012" position="85,81"/>""") // the fountain
            + One("""<NPCMoveTrigger resource_id="25012" end_pos="90,82"/>""")), // another building
        ("32", Any, One("""<NPCMoveTrigger resource_id="25008" end_pos="96,90" force_flash="yes" end_on_enter="yes"/>""")
            + One("""<NPCMoveTrigger resource_id="25003" end_resource_id="25008" end_cells="1"/>""")),
        ("27", Any, string.Concat(((string[])[ // nobody and nothing that they speak of is there
            """<NPCMoveTrigger resource_id="25013" end_pos="60,82"/>""",
            """<NPCMoveTrigger resource_id="25003" end_resource_id="2999999"/>""",
            """<NPCAppearTrigger resource_id="25012" end_resource_id="2999999"/>""",
            """<NPCDisappearTrigger resource_id="25013"/>""", """<NPCSavePositionTrigger resource_id="25013"/>""",
            """<AnimationTrigger resource_id="2999999" anim_name="work" play_times="1"/>""",
            """<CameraMoveTrigger end_pos_type="NPCPosition" end_resource_id="2999999"/>""",
            """<CameraFollowTrigger resource_id="25013"/>""", """<NPCAllMoveTrigger/>""", """<StoryReviewTrigger reviewId="none"/>""",
            """<LightSwitchTrigger controls="resource_id=2999999 light_name=lantern"/>""",
            """<ResourceFadeoutTrigger resource_id="2999999"/>""", """<ShowObjectTrigger ObjectName="nothing" Duration="1"/>""",
            """<CheckBuildingExistTrigger resource_id="2999999" _timeout="1"/>""",
            """<CheckFogUnlockTrigger x="10" y="10" _timeout="1"/>""", """<ResourceCheckTrigger resource_id="1402"/>""",
            """<AirshipTrigger position="0,0"/>"""]).Select(One))))
    { }

    /// <summary>
    /// The person on the map that is loaded now, or null if there is nobody with this id.
    /// </summary>
    static BaseGameObjectData? Somebody(int who) => MapManager.Instance.GetActorObjectData(who);

    /// <summary>
    /// The stored entry in the account's home map, or null. The type is compared as well as the id,
    /// so only actors are found.
    /// </summary>
    RespCommon.MapItemInfo? Registered(int who) =>
        PlayerMap.Home(Account).Objects.FirstOrDefault(item => item.resourceType == (int)OBJECT_TYPE.ACTOR && item.resourceId == $"{who}");

    /// <summary>
    /// Fails if the story is refused, and returns once it is over, so the callers can check the
    /// final state directly.
    /// </summary>
    void Tell(string id, float seconds = 30)
    {
        Assert.True(Stories.TriggerStoryById(id));
        UntilFree(seconds);
    }

    [Fact]
    public void Who_appears_is_there_afterwards_too_and_walks_where_the_story_wants()
    {
        Assert.Null(Registered(GRANNY));
        Tell("21");
        Assert.Equal(new Vector2i(84, 86), Somebody(GRANNY)!.mBaseGameObject!.GetLogicPosition());
        // A stored place is x + y * 112, here 84 + 86 * 112 = 9716. Style 1 is what the saved
        // direction RIGHT becomes.
        Assert.Equal((84 + 86 * 112, 1), (Registered(GRANNY)!.posId, Registered(GRANNY)!.style));
        Tell("21"); // once more: she is the same, not a second one
        Assert.Single(PlayerMap.Home(Account).Objects, static item => item.resourceId == $"{GRANNY}");
    }

    /// <summary>
    /// The first walker's step ends as soon as it is entered, so the mayor sets out while the other
    /// is still on the way and has to aim at the goal, (96, 90). The squared distance may be 1 to
    /// 8: not the same cell, but at most two cells off each way, as 2 * 2 + 2 * 2 = 8.
    /// </summary>
    [Fact]
    public void Who_joins_somebody_goes_where_they_are_about_to_appear()
    {
        Tell("32");
        var place = Somebody(MAYOR)!.mBaseGameObject!.GetLogicPosition();
        Assert.InRange((place - new Vector2i(96, 90)).sqrMagnitude, 1, 8);
    }

    [Fact]
    public void Over_somebody_who_talks_three_dots_hop_side_by_side()
    {
        FrameTime = 0.1f; // as when the bubble has only just been loaded
        Stories.TriggerStoryById("23");
        Image[] dots = [];
        // Collects the dots anew at each poll and stops at the first list that isn't empty.
        Until(() => (dots = [.. Windows.HUDController!.TalkPanel.All<Image>().Where(static part => part.Sprite?.Name == "badge-grey")]) is not []);
        Step(5);
        // Counts different horizontal places, so dots lying on top of each other would give fewer
        // than three.
        Assert.Equal(3, dots.Select(static dot => dot.Node.Position.X).Distinct().Count());
    }

    /// <summary>
    /// Story 31 puts her on the fountain and then sends her into another building. Both the stored
    /// place and the one on the map must be free; -1 means that nothing is registered there.
    /// </summary>
    [Fact]
    public void Nobody_stands_in_what_has_been_built_there()
    {
        Tell("31");
        var map = MapManager.Instance;
        Vector2i[] places = [map.Index2Pos(Registered(GRANNY)!.posId), Somebody(GRANNY)!.mBaseGameObject!.GetLogicPosition()];
        Assert.All(places, place => Assert.Equal(-1, map.GetRegistObjNotPlayer(place.x, place.y)));
    }

    /// <summary>
    /// A plant id other than 0 means that a stroke is going on. The story is refused then, and even
    /// TellWaitingStory must not start it. It stays due, though, and begins without a second
    /// trigger once the id is 0 and the event is posted.
    /// </summary>
    [Fact]
    public void Nobody_talks_into_a_stroke_of_the_sickle()
    {
        MapCameraController.instance.current_plant_map_obj_id = 1;
        Assert.False(Stories.TriggerStoryById("21"));
        Stories.TellWaitingStory();
        Assert.False(Stories.IsCurrentStoryPlaying());
        MapCameraController.instance.current_plant_map_obj_id = 0;
        EventManager.Instance.PostEvent(EventConfig.EVENT_UI_HIDE); // with the sickle its window goes
        Step(5);
        Assert.Equal("21", Now);
        UntilFree();
    }

    /// <summary>The double gets the place in the list that the removed mayor had.</summary>
    [Fact]
    public void Who_waits_in_the_fog_is_not_taken_for_his_double_with_a_wish()
    {
        var map = MapManager.Instance;
        var vane = Somebody(VANE);
        map.DestroyGameObject(Somebody(MAYOR)!.id, now: true, isBomb: false);
        map.CreateMapGameObject(new() { id = map.GetUniqueID(), type = OBJECT_TYPE.ACTOR, resource_id = VANE, logic_pos = new(85, 90) },
            static _ => { });
        // Both carry the same resource id, so only comparing references can tell the first one
        // from the double.
        Assert.Same(vane, Somebody(VANE));
    }

    /// <summary>
    /// The arrow is shown with needHide off, and the sign is checked to be there, so that it takes
    /// the story to remove them.
    /// </summary>
    [Fact]
    public void The_finger_at_the_order_board_and_the_sign_over_a_house_are_gone_before_anybody_speaks()
    {
        moduleMap.isShowOrderBoardGuideArrow = true;
        GuideArrow.Show(OrderBoardBuildGameObject.instance!, needOffset: false, needMove: false, needHide: false);
        Windows.HUDController!.SetWorkerInfo(MapManager.Instance.GetObjectDataByResourceID(FOUNTAIN));
        Assert.Single(Windows.HUDController.CostPanel.All<hud_worker_info>());
        Tell("24");
        Assert.Null(GuideArrow.Target);
        Assert.Empty(Windows.HUDController.CostPanel.All<hud_worker_info>());
    }

    /// <summary>
    /// The brightness belongs to the map: the other one shows 1, and the 0.4 of the story must
    /// return with the first.
    /// </summary>
    [Fact]
    public void A_map_that_a_story_has_darkened_is_still_dark_when_the_player_comes_back()
    {
        Tell("30");
        LoadMap(101);
        Assert.Equal(1, LightMask.instance!.bgBrightness);
        LoadMap(1);
        Assert.Equal(0.4f, LightMask.instance!.bgBrightness);
    }

    /// <summary>
    /// Null on the map alone would not do, since a person still stored could come back with the
    /// next loading.
    /// </summary>
    [Fact]
    public void Who_leaves_is_gone_on_both_sides()
    {
        Tell("22");
        Assert.Equal((null, null), (Somebody(MAYOR), Registered(MAYOR)));
    }

    /// <summary>
    /// Follows one line through its stages: a touch while the window is coming does nothing, the
    /// next completes the typing, one right after that is ignored, and one 30 steps later goes on.
    /// The speaker is the left person of the story, hence the name on the left only.
    /// </summary>
    [Fact]
    public void The_first_touch_completes_a_line_and_the_next_one_goes_on()
    {
        Stories.TriggerStoryById("23");
        Until(() => NPCTalkView.Instance is not null, 5);
        var window = NPCTalkView.Instance!;
        Step(2);
        Touch(); // too early: the window is still coming
        Assert.True(window.GetTypewriterEffectExIsActive());
        Step(36);
        Touch();
        Touch(); // the second click of a double click: nobody has read the line yet
        Assert.False(window.GetTypewriterEffectExIsActive());
        Step(30);
        Assert.True(window.isShow && window.img_left.Node.ActiveSelf);
        Assert.Equal((true, false), (window.obj_left_name_root.ActiveSelf, window.obj_right_name_root.ActiveSelf));
        Touch();
        Until(() => NPCTalkView.Instance is null && Bubble is not null, 5);
        Assert.Equal("The second one", Bubble!.lbl_text.Value);
        Step(30);
        Touch();
        UntilFree(5);
        Assert.Null(Bubble);
    }

    /// <summary>
    /// Here the line finishes typing by itself just before the touch. That touch was meant to hurry
    /// it and must not skip it; one made 30 steps later does go on.
    /// </summary>
    [Fact]
    public void A_touch_that_comes_too_late_to_hurry_a_line_leaves_it_there()
    {
        Stories.TriggerStoryById("23");
        Until(static () => NPCTalkView.Instance is not null, 5);
        Until(static () => !NPCTalkView.Instance!.GetTypewriterEffectExIsActive(), 5);
        Touch();
        Step(30);
        Assert.NotNull(NPCTalkView.Instance);
        Touch();
        Until(() => Bubble is not null, 5);
    }

    [Fact]
    public void A_tap_that_was_meant_for_something_else_does_not_swallow_the_first_line()
    {
        Stories.TriggerStoryById("29");
        Until(() => Bubble is not null && !Windows.IsMapBusy, 10);
        Touch();
        Step(65);
        Assert.Equal("Line 1", Bubble!.lbl_text.Value);
        Touch();
        foreach (string next in (string[])["Line 2", "Line 3"])
        {
            Until(() => Bubble?.lbl_text.Value == next, 5);
            Touch(); // the second click of a double click: nobody has read this line yet
            Step(25);
            Assert.Equal(next, Bubble?.lbl_text.Value);
            Touch();
        }
        Until(() => Bubble is { lbl_text.Value: "Line 4" }, 5);
        Touch(); // after a pause the tap may be meant for something else
        Step(30);
        Assert.Equal("Line 4", Bubble?.lbl_text.Value);
        // The last line is still open and nobody touches it any more, so the story is ended by
        // force.
        Stories.ForceEndCurrentStory().Forget();
        UntilFree(5);
    }

    /// <summary>
    /// Null also when the window exists but is hidden, so callers can test for null alone.
    /// </summary>
    static LevelUpView? LevelNews => Window<LevelUpView>() is { isShow: true } news ? news : null;

    /// <summary>
    /// Gives exactly the experience that is missing: if the next level asks for 100 and the account
    /// has 30, it gives 70. Then it waits until the client knows the level too, since the change
    /// begins on the server's side.
    /// </summary>
    void Rise()
    {
        int level = Account.Record.level;
        Account.GiveExperience(Account.Tables.Row<TplAccountLevel>(level + 1)!.levelUpExp - Account.Record.exp);
        Until(() => moduleUser.GetLevel() == level + 1);
    }

    /// <summary>Waits for the news of a level. The window about a new face may come first.</summary>
    void UntilNews() => Until(static () =>
    {
        Window<AccountInfoUnlockView>()?.Hide();
        return LevelNews is not null;
    }, 10);

    /// <summary>
    /// Clicks the button through its listener, without a place on the screen, so nothing lying
    /// above it can catch the click.
    /// </summary>
    static void Close(LevelUpView news) => EventListener.Get(news.btnClose).OnClick(new() { Pressed = news.btnClose });

    /// <summary>
    /// The gift of the first day is taken before the clock moves on, so that a second one is due.
    /// The check that would show it runs during the story, and the window may come only after the
    /// end, without being asked for again.
    /// </summary>
    [Fact]
    public void Whom_a_story_greets_gets_the_gift_of_the_day_after_it()
    {
        Ask(new ReqGetGiftSign(isViewAds: false, msgSendTime: 0));
        Time.Now += TimeSpan.FromDays(1);
        Until(static () => moduleGift is { signDays: 2, signStatus: 1 }, 10);
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        Assert.True(Stories.TriggerStoryById("24"));
        MapManager.Instance.CheckTriggerExclusionEvents(checkDeepLink: false);
        Until(static () => !Stories.IsCurrentStoryPlaying(), 10);
        Assert.Null(Window<LoginRewardView>());
        Opened<LoginRewardView>(30); // it lets others finish what they say
    }

    [Fact]
    public void News_of_a_level_waits_for_the_end_of_a_talk_and_for_eyes()
    {
        Stories.TriggerStoryById("23");
        Until(static () => NPCTalkView.Instance is not null, 5);
        Rise();
        Never(static () => LevelNews is not null, 2);
        Stories.ForceEndCurrentStory().Forget();
        UntilNews();
        // This close has to be ignored. If it worked, LevelNews would be null at the next Close
        // and the test would fail there.
        Close(LevelNews!); // a tap that was meant for the town
        Step(180);
        Close(LevelNews!);
        // Long enough to show that the news doesn't come a second time.
        Step(240);
        Assert.Null(LevelNews);
    }

    /// <summary>
    /// The refused talk is remembered and begins by itself when the news is closed. The 240 steps
    /// before make sure that the closing counts, as early clicks are ignored.
    /// </summary>
    [Fact]
    public void A_talk_waits_for_whoever_reads_about_his_level()
    {
        Opened<LoginRewardView>().Hide();
        Rise();
        UntilNews();
        Assert.False(Stories.TriggerStoryById("23"));
        Step(240);
        Close(LevelNews!);
        Until(static () => NPCTalkView.Instance is not null, 5);
    }

    /// <summary>
    /// While a prize is still growing, its scale is below 1, and neither the button nor going back
    /// may close the window. Both are tried in every round. After the last prize and 90 more steps
    /// the button has to work.
    /// </summary>
    [Fact]
    public void Nobody_sends_his_prizes_away_before_he_has_seen_them()
    {
        Opened<LoginRewardView>().Hide();
        Rise();
        UntilNews();
        var prizes = LevelNews!.Node.All<LevelUpRewardItem>();
        Assert.NotEmpty(prizes);
        while (prizes.Exists(static prize => prize.Node.LocalScale.X < 1))
        {
            Close(LevelNews!);
            LevelNews!.GoBack();
            Step(20);
            Assert.NotNull(LevelNews);
        }
        Step(90);
        Close(LevelNews!);
        Until(static () => LevelNews is null, 2);
    }

    /// <summary>
    /// A waiting talk must not close the list by itself: it is still open after 240 steps, and
    /// hiding it is what starts the talk.
    /// </summary>
    [Fact]
    public void A_talk_begins_when_the_list_of_tasks_is_closed_by_hand()
    {
        TaskView.Show(0, 0);
        var list = Opened<TaskView>();
        Assert.False(Stories.TriggerStoryById("23"));
        Step(240);
        Assert.True(list.isShow);
        list.Hide();
        Until(static () => NPCTalkView.Instance is not null, 5);
    }

    /// <summary>
    /// Unlike a list that is merely open, one from which a prize was claimed closes by itself when
    /// a talk is waiting. The claim is what sets this off, so a finished task is needed first.
    /// </summary>
    [Fact]
    public void What_somebody_says_with_his_thanks_comes_before_the_next_task()
    {
        Opened<LoginRewardView>().Hide();
        Rise(); // or the next level would come between
        UntilNews();
        Step(240);
        Close(LevelNews!);
        Account.Did(Deeds.BuyBuild, "1", "2020002", 3);
        Until(static () => TaskDataManager.Instance.IsDoneTask(), 5);
        TaskView.Show(0, 0);
        var list = Opened<TaskView>();
        Assert.False(Stories.TriggerStoryById("23"));
        Step(60);
        Tap(list.gv_main_list.Node.All<TaskMainItem>().First(static card => card.Node.Active && card.btn_claim.ActiveSelf).Node
            .Find("btn_click")!);
        Until(static () => TaskView.IsPaying, 5);
        Until(() => !list.gv_main_list.Node.Active, 0.2f); // nobody could read the next cards
        // Looks at every single step, because cards that came back for a moment before the window
        // closes would be missed by one check at the end.
        while (list.isShow)
        {
            Assert.False(list.gv_main_list.Node.Active);
            Step(1);
        }
        Until(static () => NPCTalkView.Instance is not null, 5);
    }

    /// <summary>
    /// The level is reached while the bag is open. The news must hold back for as long as that
    /// lasts and then appear without a new cause.
    /// </summary>
    [Fact]
    public void News_of_a_level_lies_over_no_other_window()
    {
        Opened<LoginRewardView>().Hide();
        var bag = Open<BagView>();
        Rise();
        Never(static () => LevelNews is not null, 2);
        bag.Hide();
        UntilNews();
    }

    /// <summary>A finger has led the player to the list while the news waited, so the next tap is meant for the button in it.</summary>
    [Fact]
    public void News_of_a_level_keeps_nobody_from_his_thanks()
    {
        Opened<LoginRewardView>().Hide();
        TaskView.Show(0, 0);
        var list = Opened<TaskView>();
        Rise();
        // Four seconds with the list open and no news; only closing the list may bring it.
        Never(static () => LevelNews is not null, 4);
        list.Hide();
        UntilNews();
    }

    /// <summary>
    /// The camera's place is stored once the first line stands and must be exactly the same for the
    /// other three, though the speakers take turns.
    /// </summary>
    [Fact]
    public void One_view_holds_two_who_talk_and_the_menu_stays_away_till_the_end()
    {
        var eye = MapCameraController.instance;
        Stories.TriggerStoryById("29");
        Until(static () => Bubble is not null, 20);
        Step(60);
        var view = eye.main_camera.Node.Position;
        for (int line = 2; line < 5; line++)
        {
            Touch();
            // Serves twice: it watches the menu for a second and gives the next line the time to
            // appear before its text is read.
            Never(static () => IsMenuOpen, 1);
            Assert.Equal($"Line {line}", Bubble!.lbl_text.Value);
            Assert.Equal(view, eye.main_camera.Node.Position);
        }
        Step(60);
        Touch();
        UntilFree(5);
    }

    static NpcTalkHudEx? Bubble => Windows.HUDController!.TalkPanel.GetBelow<NpcTalkHudEx>();

    /// <summary>
    /// The signs of both directions choose the pose. With up at 0 there is no fifth case: to the
    /// right it counts as up and gives Left, to the left it counts as down and gives Right.
    /// </summary>
    [Theory]
    [InlineData(1, 1, NPCTalkAnimationType.Left)]
    [InlineData(1, -1, NPCTalkAnimationType.Forward)]
    [InlineData(-1, 1, NPCTalkAnimationType.Back)]
    [InlineData(-1, -1, NPCTalkAnimationType.Right)]
    [InlineData(1, 0, NPCTalkAnimationType.Left)]
    [InlineData(-1, 0, NPCTalkAnimationType.Right)]
    public void Speakers_look_at_whom_they_speak_to(float right, float up, NPCTalkAnimationType pose) =>
        Assert.Equal(pose, NPCTalkTriggerEx.Towards(new(right, up)));

    [Fact]
    public void The_camera_glides_to_its_place_and_gives_the_zoom_back()
    {
        var eye = MapCameraController.instance;
        // Moves the zoom away from where it was, so that giving it back can be told from resetting
        // it to a fixed value.
        eye.SetCameraZPosition(-6);
        float zoom = eye.ZDistance;
        Stories.TriggerStoryById("24");
        // The shake comes after the move, so reaching it means that the glide is over and the
        // place can be measured, to within 1 of the goal.
        Until(() => Stories.GetCurrentStory()?.GetCurrentTrigger() is CameraShakeTrigger, 10);
        Assert.InRange(Vector2.Distance(eye.main_camera.Node.Position.xy(), MapManager.Logic2WorldPos(new Vector2i(60, 82))), 0, 1);
        UntilFree(10);
        Step(90);
        Assert.Equal(zoom, eye.ZDistance, 0.01);
    }

    /// <summary>
    /// Single fails if the stored fountain is gone or doubled, so one check covers both that it was
    /// kept and that its light is still on.
    /// </summary>
    [Fact]
    public void Lights_stay_on_and_only_what_may_fade_goes_for_good()
    {
        Tell("25");
        // The server keeps the fountain, as no table says that it may fade.
        Assert.Equal("lantern", PlayerMap.Home(Account).Objects.Single(static item => item.resourceId == $"{FOUNTAIN}").lightName);
    }

    /// <summary>
    /// One step moves two people and a later one plays an animation twice. The walking flag must be
    /// off afterwards, or the mayor would keep walking on the spot.
    /// </summary>
    [Fact]
    public void Several_people_walk_at_once_and_afterwards_hold_themselves_as_before()
    {
        Tell("26");
        Assert.Equal(new Vector2i(84, 86), Somebody(MAYOR)!.mBaseGameObject!.GetLogicPosition());
        Assert.False(((ActorGameObject)Somebody(MAYOR)!.mBaseGameObject!).mAnimator!.GetBool("b_walk"));
    }

    /// <summary>
    /// The slow speed leaves time to send the mayor elsewhere. He then never reaches the goal of
    /// the step, and the story must end all the same.
    /// </summary>
    [Fact]
    public void Who_is_called_away_on_his_way_holds_nobody_up()
    {
        Stories.TriggerStoryById("28");
        var mayor = (ActorGameObject)Somebody(MAYOR)!.mBaseGameObject!;
        Until(() => mayor.isMoving, 5);
        mayor.Move(new(86, 84), 5); // a leader whom he follows could send him elsewhere like this
        UntilFree(5);
    }

    /// <summary>
    /// Nothing is touched here, so each step has to give up by itself, some after the _timeout of 1
    /// in their markup. The errors are part of the expected result: they are reported, but none of
    /// them may stop the story.
    /// </summary>
    [Fact]
    public void A_story_goes_on_without_whatever_is_missing()
    {
        Tell("27", 60);
        ExpectError("npc_id 是 25013");
        ExpectError("2999999", times: 5);
        ExpectError("镜头结束位置为：(0, 0)");
        ExpectError("there are no slides none");
    }
}
