/*
 * Lets visitors come to the player's home map and follows them until they are gone. ComeHome logs
 * in and loads map 1, which can set an event off; EndStory taps through what is told; Guest finds
 * the visitor among the server's objects by resource and by an item id from 100000 on; and Settle
 * does what the visitor wants. Time passes when a test raises Server.World.Ahead, after which the
 * client needs some frames, a reply or a new homecoming to notice. Faults and edited server data
 * bring about what goes wrong in between.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Knocks at the door: whatever happens in town, and whatever goes wrong, each visit comes to an end.</summary>
public sealed class HomeEventTests : GameTest
{
    public HomeEventTests() : base(sampleWorld: true) => Start();

    static StoryDataManager Stories => StoryDataManager.Instance;

    /// <summary>
    /// Enter must wait until the GUI is ready, and the steps at the end leave the event time to
    /// arrive and its story time to begin.
    /// </summary>
    void ComeHome(string ticket)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter(ticket);
        LoadMap(1);
        Step(60);
    }

    /// <summary>Taps through the story until it ends.</summary>
    void EndStory()
    {
        // Does nothing when no story is playing, so tests may call it without knowing. While a
        // button is named the next trigger is forced, otherwise a touch moves the story on; the
        // limit of 600 rounds keeps a stuck story from hanging the test.
        for (int i = 0; i < 600 && Stories.IsCurrentStoryPlaying(); i++)
        {
            if (Stories.current_button_name != "") Stories.ForceEnterNextTrigger(false);
            else Stories.GetCurrentStory()?.Touch();
            Step(4);
        }
        Assert.False(Stories.IsCurrentStoryPlaying());
        Step(60);
    }

    /// <summary>The person or thing that the event has brought; null if there is none.</summary>
    RespCommon.MapItemInfo? Guest(string resource) =>
        PlayerMap.Home(Account).Objects.FirstOrDefault(item => item.resourceId == resource && item.itemId.ToInt() >= 100_000);

    /// <summary>
    /// Chests, hunts and clearing are asked of the server directly. An event id without a case of
    /// its own is taken for a guest with a task.
    /// </summary>
    void Settle(RespCommon.MapItemInfo guest, string eventId)
    {
        string mapId = "1", itemId = guest.itemId;
        switch (eventId)
        {
            case "5101": Ask(new ReqReceiveChest(mapId, itemId, costItemId: null)); break;
            case "5102": for (int i = 0; i < 3; i++) Ask(new ReqItemHunting(mapId, itemId, "5320")); break;
            case "5105" or "5106": Ask(Clearing(mapId, itemId, cost: 2)); break;
            default:
                // Only a guest with the manual status has to be promised the task first; for the
                // others it must be there already.
                if (guest.status == QMConfig.NPC_STATUS_MANUAL_TASK)
                {
                    Assert.True(moduleHomeEvent.GetExpireTime(itemId) > 0);
                    Assert.True(Wait(moduleRift.OpenTaskMain(mapId, itemId, moduleTpl.GetHomeEventTpl(eventId)!.targetId)));
                    Assert.Equal(0, moduleHomeEvent.GetExpireTime(itemId)); // a guest who was promised something waits without a limit
                }
                Assert.Equal(moduleHomeEvent.GetRelatedTaskId(itemId), moduleTpl.GetHomeEventTpl(eventId)!.targetId);
                // Enters the deeds without playing them. All three kinds are booked whichever
                // guest it is, so a task with another goal in the tables would need more here.
                Account.Did(Deeds.Pick, mapId, "1102", 4);
                Account.Did(Deeds.Pick, mapId, "1103", 6);
                Account.Did(Deeds.Produce, mapId, "1403", 2);
                Ask(new ReqGetTaskReward(moduleTpl.GetHomeEventTpl(eventId)!.targetId, []));
                break;
        }
    }

    [Theory]
    [InlineData(1, ""), InlineData(2, ""), InlineData(3, ""), InlineData(5, ""), InlineData(7, ""), InlineData(9, "")]
    [InlineData(1, "triggerHomeEvent"), InlineData(3, "homeEventEnd")]
    public void Each_visitor_comes_is_seen_to_and_goes(int which, string refused)
    {
        // Set before the homecoming, since that already sends triggerHomeEvent. The fault for
        // homeEventEnd lies waiting until the visit is over.
        if (refused != "") Server.Faults.Next(refused, Fault.Deny(-1001));
        string eventId = $"510{which}", resource = "";
        ComeHome($"knocks#{which}");
        resource = moduleTpl.GetHomeEventTpl(eventId)!.resourceId;
        if (refused == "triggerHomeEvent")
        {
            Assert.False(Stories.IsCurrentStoryPlaying());
            Assert.False(moduleHomeEvent.CheckHomeEventTrigger()); // it waits for a later try, and doesn't hold up other greetings
            Step(60);
            Assert.True(Wait(ZOZire.GameInit(null)));
            LoadMap(1);
            Step(60);
        }
        Until(() => Guest(resource) is not null, 10);
        Assert.Equal(refused != "triggerHomeEvent", Stories.IsCurrentStoryPlaying()); // this player has heard all stories before
        EndStory();
        Settle(Guest(resource)!, eventId);
        Step(130);
        EndStory();
        // The refused end has to be made up for at the next homecoming.
        if (refused == "homeEventEnd")
        {
            LoadMap(1);
            Step(60);
            EndStory();
        }
        Until(() => Guest(resource) is null, 10);
        LoadMap(1);
        Never(Stories.IsCurrentStoryPlaying, 1);
        Assert.False(moduleHomeEvent.CheckHomeEventTrigger() || moduleHomeEvent.CheckHomeEventEndTrigger());
        Assert.Equal(0, moduleHomeEvent.GetExpireTime("100001"));
    }

    [Fact]
    public void Whoever_leaves_unseen_takes_the_mark_of_his_wish_along()
    {
        ComeHome("knocks#3");
        Assert.True(TaskDataManager.Instance.IsNewTask());
        Server.World.Ahead += TimeSpan.FromHours(5);
        // No homecoming here: the guest's time runs out while the player stays, and the mark for a
        // new task has to go with him.
        Step(190);
        Assert.False(TaskDataManager.Instance.IsNewTask());
        TaskDataManager.Instance.LoadNewTasks(); // nor does it come back with the next start
        Assert.False(TaskDataManager.Instance.IsNewTask());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_gifts_of_the_day_wait_for_whoever_has_knocked_and_then_come(bool visits)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("knocks#1");
        Server.World.Ahead += TimeSpan.FromHours(13); // on the first day the gift waits until a journey has ended
        Ask(new ReqGetFinanceData()); // the reply tells the new time
        LoadMap(1);
        Until(static () => Stories.IsCurrentStoryPlaying(), 10);
        Assert.Null(Window<LoginRewardView>());
        EndStory();
        if (visits)
        {
            // The gift may not open in somebody else's town, only after coming back.
            moduleOtherUser.ViewHomeMap(Townspeople.Neighbour(Server.World, Townspeople.FERN).Id, onBackHome: null, isGarden: false);
            Never(static () => Window<ActivityLoginRewardView>() is not null, 10);
            moduleOtherUser.BackToSelfMap(isGarden: false);
        }
        int frames = 0;
        Until(() => // the hand never rests
        {
            // x wanders between 500 and 549, so that a touch is fed at each check and the window
            // can't count on a pause.
            Input.Feed(TouchPhase.Moved, new(500 + frames++ % 50, 500));
            return Window<ActivityLoginRewardView>() is { isShow: true };
        }, 30);
        Opened<ActivityLoginRewardView>();
        Step(60); // what has opened by itself ignores taps for a moment
        Input.FeedEscape();
        Opened<LoginRewardView>();
    }

    [Theory]
    [InlineData("knocks#1", "55101", 2), InlineData("knocks#3", "25012", 4), InlineData("soup", "2451000", 4)]
    public void What_nobody_cares_about_goes_by_itself(string ticket, string resource, int hours)
    {
        ComeHome(ticket);
        Until(() => Guest(resource) is not null, 10);
        EndStory();
        Assert.True(Wait(moduleHomeEvent.GetHomeEventData())); // the server says the same again
        // Some time has passed since the guest came, so up to 100 seconds may be missing: for two
        // hours, 7100 to 7200.
        Assert.InRange(moduleHomeEvent.GetExpireTime(Guest(resource)!.itemId) - Server.World.Now, hours * 3600 - 100, hours * 3600);
        Server.World.Ahead += TimeSpan.FromHours(hours);
        Until(() => Guest(resource) is null, 10);
        Step(5);
        // A guest who leaves takes the wish along.
        Assert.True(moduleTask.GetTaskMain("5101") is null or { status: TaskState.OVER });
    }

    [Fact]
    public void The_story_about_somebody_who_found_no_place_waits_until_the_hand_is_free()
    {
        ComeHome("told");
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        // A story that began now would disturb the placing, so it must hold back until the escape
        // has put the house down.
        var house = TakeHouseInHand();
        const string HUFF = "5102";
        Account.Push(new RespHomeEvent.Event { eventId = HUFF }, "eventTriggerFail");
        Never(Stories.IsCurrentStoryPlaying, 5);
        Assert.Equal(house, MapCameraController.instance.CurEditingObj);
        csConsoleLayout.Instance!.EventEscape([]);
        Until(static () => Stories.IsCurrentStoryPlaying(), 10);
    }

    [Fact]
    public void Who_only_comes_on_Saturdays_meets_the_visitors_of_the_last_one()
    {
        const string SATURDAYS = "knocks#1", PARCEL = "55101";
        Until(static () => GUIManager.Instance.IsInit);
        // He goes offline before his home map is loaded; a week later the visitor must still turn
        // up.
        Enter(SATURDAYS);
        GoOffline();
        Server.World.Ahead += TimeSpan.FromDays(7);
        ComeHome(SATURDAYS);
        Until(() => Guest(PARCEL) is not null, 10);
    }

    /// <summary>He asks for it only once, but a player who was away at the time hasn't been asked.</summary>
    [Fact]
    public void Bram_comes_again_until_his_favour_is_taken_on()
    {
        const string BRAM = "25005", FAVOUR = "1901";
        ComeHome("knocks#10");
        for (int visit = 0; visit < 2; visit++)
        {
            for (int i = 0; i < 30 && Guest(BRAM) is null; i++) Pass(hours: 1); // others come first
            Assert.NotNull(Guest(BRAM));
            EndStory();
            // The first time nobody takes on the favour, and after two hours the loop looks for
            // him again. The second time it is taken on, and then five hours don't send him away.
            if (visit == 0) Pass(hours: 2);
        }
        Assert.True(Wait(moduleRift.OpenTaskMain("1", Guest(BRAM)!.itemId, FAVOUR)));
        Pass(hours: 5);
        Assert.NotNull(Guest(BRAM));

        void Pass(int hours)
        {
            // The clock goes first, then a reply that carries it, and only then the homecoming,
            // which would otherwise go by the old time.
            Server.World.Ahead += TimeSpan.FromHours(hours);
            Ask(new ReqGetFinanceData()); // the reply tells the new time
            LoadMap(1);
            Step(60);
            EndStory();
        }
    }

    [Fact]
    public void Nobody_cooks_too_much_for_himself()
    {
        ComeHome("knocks#4"); // without a Circle
        Assert.False(Stories.IsCurrentStoryPlaying());
        Assert.Null(Guest("2451000"));
        Assert.Empty(moduleHomeEvent.OwnChests);
    }

    /// <summary>While Magda waits for her flowers, everybody else comes and goes, until she would be due a second time.</summary>
    [Fact]
    public void Nobody_comes_who_is_there_already()
    {
        const string MAGDA = "25011";
        ComeHome("knocks#9");
        Until(static () => Stories.IsCurrentStoryPlaying(), 10);
        EndStory();
        Assert.True(Wait(moduleRift.OpenTaskMain("1", Guest(MAGDA)!.itemId, "5103")));
        HashSet<string> seen = [];
        // Twelve rounds of five hours make 60 hours. Five is more than the two or four hours after
        // which unheeded guests go in the test above, so a round can bring somebody else, while
        // Magda stays because of her task.
        for (int visit = 0; visit < 12; visit++)
        {
            Server.World.Ahead += TimeSpan.FromHours(5);
            Step(130);
            LoadMap(1);
            Step(60);
            EndStory();
            Assert.Distinct(PlayerMap.Home(Account).Objects.Where(static one => one.resourceType == QMConfig.MAPITEM_TYPE_ROLE)
                .Select(static person => person.resourceId));
            seen.UnionWith(Account.Ask(new ReqGetHomeEventData()).data!.triggerEvents!.Select(static it => it.eventId));
        }
        Assert.Equal(["5101", "5102", "5103", "5105", "5106", "5109", "5110"], seen.Order()); // all but 5107, which would bring Magda again
    }

    [Fact]
    public void Guests_who_were_promised_something_keep_nobody_away()
    {
        ComeHome("knocks#9");
        Promise("25011", "5103");
        // Begun directly on the server, so that Bram comes next, whatever the order would have
        // been.
        HomeEvents.Begin(Account, "510", "5110");
        Return();
        Promise("25005", "1901");
        Server.World.Ahead += TimeSpan.FromHours(5);
        Step(130);
        Return();
        // Two guests with a promise still stand there, so a third event shows that they don't take
        // up a newcomer's place.
        Assert.Equal(3, Account.Ask(new ReqGetHomeEventData()).data!.triggerEvents!.Count);

        void Promise(string guest, string task)
        {
            Until(() => Guest(guest) is not null, 10);
            EndStory();
            Assert.True(Wait(moduleRift.OpenTaskMain("1", Guest(guest)!.itemId, task)));
        }

        void Return()
        {
            LoadMap(1);
            Step(60);
            EndStory();
        }
    }

    /// <summary>The tables may change while a guest waits.</summary>
    [Fact]
    public void A_guest_goes_also_when_somebody_else_comes_for_his_event_by_now()
    {
        const string VANE = "25009";
        ComeHome("knocks#9");
        Until(() => Guest("25011") is not null, 10);
        EndStory();
        // Now the person on the map is no longer the one named in the event's row, and the visit
        // still has to end on time.
        Guest("25011")!.resourceId = VANE;
        Assert.NotNull(Guest(VANE));
        Server.World.Ahead += TimeSpan.FromHours(2);
        Until(() => Guest(VANE) is null, 10);
    }

    [Theory]
    [InlineData(70)]
    [InlineData(26 * 3600)] // the next evening, after an hour on other maps
    public void Something_that_waits_comes_with_a_later_homecoming(int seconds)
    {
        ComeHome("knocks#6");
        EndStory();
        Assert.Null(Guest("35102"));
        LoadMap(1);
        Never(() => Guest("35102") is not null, 1); // a minute has to pass
        Later(seconds);
        LoadMap(1);
        Until(() => Guest("35102") is not null, 10);
    }

    [Fact]
    public void A_parcel_that_was_told_of_before_stays_told_when_something_interrupts_the_second_time()
    {
        const string PARCEL = "1051001";
        ComeHome("told");
        HomeEvents.Begin(Account, "510", "5101");
        Step(5);
        LoadMap(1);
        Until(static () => Stories.GetCurrentStory() is not null && Stories.GetCurrentStoryConfig()?.id == PARCEL, 10);
        Step(60);
        // The story had been heard before, so this is a repeat. Cutting it short must not take
        // back the mark that it is finished.
        var isOver = Stories.ForceEndCurrentStory();
        Until(() => isOver.IsCompleted);
        Assert.True(moduleStory.IsStoryTriggeredAndFinished(PARCEL));
    }

    [Fact]
    public void Nothing_may_stand_where_the_row_does_not_allow_it()
    {
        ComeHome("told");
        HomeEvents.Begin(Account, "510", "5101");
        // -1 and 112 * 112 + 5 = 12549 lie outside a field of 112 by 112 cells, whose indices run
        // from 0 to 12543; 0 and 112 * 30 + 50 = 3410 lie inside it and are refused all the same.
        foreach (int posId in new[] { -1, 0, 112 * 30 + 50, 112 * 112 + 5 })
            Refused(ErrorCodes.NO_ROOM, new ReqTriggerHomeEvent("510", "5101", posId));
        // As no place was accepted, the event has brought nobody, and there is nothing to end.
        Refused(ErrorCodes.NOT_THERE, new ReqHomeEventEnd("510", "5101"));
    }

    [Theory]
    [InlineData("level8", false)] // a young town has few places
    [InlineData("soup", true)]
    public void Nothing_waits_in_the_fog_or_behind_houses(string town, bool hasNewHouse)
    {
        ComeHome(town);
        var home = PlayerMap.Home(Account);
        var places = Places();
        if (!hasNewHouse) return;
        Vector2i before = new(-2, 1), size = new(2, 2);
        // Looks for a place beside which a 2 by 2 house fits, starting 2 less in x and 1 more in
        // y, so that the house hides it from view. One such place must exist, or First throws.
        var hidden = places.First(place => home.IsFree(Account.Tables, place + before, size));
        var house = home.New("2010101", home.IndexOf(hidden + before));
        house.status = Construction.FINISHED;
        home.Change(house);
        // The client has to hear of the house first; only when it counts the spot as hidden does a
        // second round of places mean anything.
        Until(() => MapManager.HiddenPoints(hidden, new(1, 1)) > 1, 10);
        Places();

        // i % 8 + 1 runs through rows 5101 to 5108, so 80 calls give ten places for each.
        Vector2i[] Places() => [.. Enumerable.Range(0, 80).Select(i => Place(moduleTpl.GetHomeEventTpl($"510{i % 8 + 1}")!))];

        Vector2i Place(TplHomeEvent row)
        {
            var place = MapManager.Instance.Index2Pos(ModuleHomeEvent.PlaceFor(row)!.Value);
            var room = new Vector2i(row.triggerSizeX, row.triggerSizeY);
            // Both sides are asked: the server whether the ground is free, streets included, and
            // the client how much of it is hidden.
            Assert.True(home.IsFree(Account.Tables, place, room, streetsToo: true));
            Assert.InRange(MapManager.HiddenPoints(place, room), 0, 1); // of five
            return place;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the answer comes, but nobody can read it
    public void A_lost_answer_at_login_takes_away_no_chest(bool comes)
    {
        ComeHome("soup");
        Until(() => Guest("2451000") is not null, 10);
        EndStory();
        if (comes) moduleNet.RegistHandler("getAllSharedChestData", static body => body!["data"] = "soup");
        else Server.Faults.Next("getAllSharedChestData", Fault.Refuse(-1001));
        Assert.True(Wait(ZOZire.GameInit(null)));
        LoadMap(1);
        Step(130);
        // Failing to learn of the chests must not be taken for having none.
        Assert.NotNull(Guest("2451000"));
        if (comes) ExpectError("\"getAllSharedChestData\" is no ");
    }
}
