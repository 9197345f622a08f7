/*
 * Ends visits to the machine in many ways and at many moments, and checks that the town is usable
 * again. A test usually enters with ToMachine, interrupts by closing windows, by a message pushed
 * from the server or by moving the server's clock, and then waits for IsInTown or a certain
 * window. Until waits for something to come true, while Never watches that it doesn't happen
 * afterwards, which catches windows that open late. The last tests look at what goes on around a
 * visit: packs, the log of visitors and tea earned in town.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>However a visit ends, and whenever: soon afterwards the town answers again, and nothing of the machine lies over it.</summary>
public sealed class SlotVisitTests : SlotTest
{
    /// <summary>
    /// Four ways to end times four moments make sixteen cases, so that the end meets the entrance
    /// of a spin as well as its later phases.
    /// </summary>
    public static TheoryData<string, int> Ends
    {
        get
        {
            var all = new TheoryData<string, int>();
            foreach (string how in (string[])["close", "over", "story", "back"])
                foreach (int frames in (int[])[2, 130, 205, 380]) all.Add(how, frames);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Ends))]
    public void Any_moment_may_be_the_last(string how, int frames)
    {
        var view = ToMachine();
        // Autoplay keeps the machine busy, so the end comes in the midst of something.
        view.EnableAutoPlay();
        Step(frames);
        switch (how)
        {
            case "close": GUIManager.Instance.HideAllSlotView(); break;
            case "over":
                Account.Push(new RespOprationData
                {
                    data = new() { scheduleId = moduleSlot.GetActiveScheduleId(), status = ActivityState.OVER }
                });
                break;
            case "story": GUIManager.Instance.HideLayouts([GUIManager.Instance.MainMenuType]); break;
            // Leaving three times in a row must have the same effect as leaving once.
            case "back": view.GoBack(); view.GoBack(); GUIManager.Instance.HideAllSlotView(); break;
        }
        Step(300);
        // The views still present are joined into one text, with a word added for each flag left
        // behind, so a failure tells at once what remained.
        Assert.Equal("",
            string.Join(" ",
                    GUIManager.AllSlotViews.Where(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null))
                + (ModuleSlot.IsInSlot ? " in" : "") + (ModuleSlot.IsBlockingInput ? " blocked" : ""));
        // A step that was still pending could bring a window back after the first check.
        Never(static () => !IsInTown, 10);
        Assert.False(ModuleSlot.AutoPlay && Window<SlotView>() is not null);
        Until(() => Menu is { isShow: true }, 2);
    }

    [Fact]
    public void Nobody_is_asked_to_leave_the_game_while_it_gets_dark()
    {
        CloseWindows();
        moduleSlot.SelectSlotView();
        // Ten presses, four frames apart, cover the first forty frames of the way in. The visit
        // itself must go on regardless, as the last line checks.
        for (int i = 0; i < 10; i++)
        {
            Input.FeedEscape();
            Step(4);
            Assert.Null(Window<ConfirmView>());
        }
        Arrive<SlotView>();
    }

    /// <summary>The screen is getting dark already, and the windows are about to change.</summary>
    [Fact]
    public void Who_takes_the_mask_away_leaves_nobody_in_the_dark()
    {
        ToMachine();
        GUIManager.Instance.HideAllSlotView();
        Step(5);
        StoryMask.Close();
        Step(300);
        Assert.True(IsInTown);
    }

    /// <summary>Prizes can still be claimed, but the status changes in the record that all windows share.</summary>
    [Theory]
    [InlineData("spinning")]
    [InlineData("shelf")]
    [InlineData("rooms")]
    [InlineData("places")]
    [InlineData("lesson")]
    [InlineData("door")]
    public void An_event_that_ends_leads_to_its_places_from_wherever_one_is(string where)
    {
        CloseWindows();
        var view = ToMachine();
        if (where == "spinning") view.EnableAutoPlay();
        else if (where == "shelf") Tap(view.main.btn_store);
        else if (where == "places") Tap(view.main.btn_rank);
        else if (where == "lesson")
        {
            // The lesson is carried past its two masked remarks to the point where it waits for
            // btn_slot, and the event ends there.
            var stories = BeginLesson();
            for (int i = 0; i < 2; i++)
            {
                Until(() => stories.current_button_name == NPCAssistantView.MASK, 10);
                stories.ForceEnterNextTrigger(isCancel: false);
            }
            Until(() => stories.current_button_name == "btn_slot", 10);
        }
        else if (where == "door")
        {
            GUIManager.Instance.HideAllSlotView();
            Until(static () => IsInTown, 5);
        }
        else
        {
            Tap(view.main.btn_buildings);
            Tap(Arrive<SlotMapView>().main.btn_upgrade);
        }
        Step(60);
        // Here the event ends while the player is just on the way in, so the visit starts only
        // after the pause.
        if (where == "door") moduleSlot.SelectSlotView();
        int told = 0;
        // Two equal messages follow, and the listener is expected to have counted one change of
        // status.
        moduleSlot.RegistListener(ModuleSlot.EVENT_STATUS_UPDATE, (_, _) => told++);
        for (int i = 0; i < 2; i++) // other events end at the same midnight
            Account.Push(new RespOprationData
            {
                data = new() { scheduleId = moduleSlot.GetActiveScheduleId(), status = ActivityState.ENDED }
            });
        Until(() => told == 1, 5);
        Until(static () => Window<SlotRankView>() is { isShow: true } && !ModuleSlot.IsInSlot, 15);
        // The ranking must be the only slot view left, whichever window was open before.
        Assert.Single(GUIManager.AllSlotViews, static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null);
        CloseWindows();
        // Once closed, the ranking must not be opened again by the second message.
        Never(static () => Window<SlotRankView>() is not null, 5);
        Assert.True(Menu is { isShow: true });
    }

    static StoryDataManager BeginLesson()
    {
        var stories = StoryDataManager.Instance;
        // The story is marked as unfinished before it is triggered, so that it can run even for a
        // player who has had it.
        stories.SetStoryFinishLocal(ModuleSlot.GUIDE_ID.ToInt(), finished: false);
        stories.TriggerStoryById(ModuleSlot.GUIDE_ID);
        return stories;
    }

    /// <summary>The remarks lie over a room, which takes clicks of its own.</summary>
    [Fact]
    public void Who_clicks_through_the_lesson_finds_its_next_button_free()
    {
        CloseWindows();
        var stories = BeginLesson();
        // The condition does the work itself: every check clicks the same place and gives the
        // lesson 12 frames, until it waits for btn_slot.
        Until(() =>
        {
            ClickAt(new(960, 540), thenWait: 12);
            return stories.current_button_name == "btn_slot";
        });
        Assert.Null(Window<NPCAssistantView>());
    }

    [Fact]
    public void No_pack_is_on_offer_longer_than_the_event_lasts()
    {
        int end = moduleSlot.GetScheduleData()!.endTime, last = 0;
        // The clock is moved so that 60 seconds of the event are left.
        Server.World.Ahead += TimeSpan.FromSeconds(end - Account.Now - 60);
        // Whoever is attacked is offered a pack.
        Until(() => (last = moduleSlot.GetAllGiftBagData()!.Max(static pack => (int?)pack.expireTime) ?? 0) > end - 60, 10);
        Assert.Equal(end, last);
    }

    [Fact]
    public void Coming_and_going_leaves_nothing_behind()
    {
        // The first visit creates what is kept for later ones, so counting starts after it.
        Visit();
        int nodes = Count();
        for (int i = 0; i < 6; i++) Visit();
        // Six more visits may add five nodes at most; a single node left behind by each would
        // already be too many.
        Assert.InRange(Count(), 0, nodes + 5);

        void Visit()
        {
            Tap(ToMachine().main.btn_buildings);
            Arrive<SlotMapView>();
            GUIManager.Instance.HideAllSlotView();
            Until(static () => IsInTown, 5);
            Step(30);
        }

        static int Count() => ObjectPoolManager.Instance.ui_root.Tree().Count();
    }

    /// <summary>Neighbours attack while the player is away: only a few do, and blankets stop the first cushions.</summary>
    [Fact]
    public void Who_was_away_finds_a_few_visitors_in_the_log()
    {
        // Both numbers are taken before the clock moves, since the visits of those hours change
        // them.
        int known = moduleSlot.GetLogData()!.Count, blankets = Truth.shields;
        Server.World.Ahead += TimeSpan.FromHours(30);
        Until(() => moduleSlot.GetLogData()!.Count > known, 10);
        Step(120);
        Assert.InRange(moduleSlot.GetLogData()!.Count - known, 1, 4);
        // New entries stand at the front. With five entries of which three were known, the first
        // two remain.
        var log = moduleSlot.GetLogData()![..^known];
        int cushions = log.Count(static visit => visit.type == SlotMapView.ATTACK);
        // Each blanket stops one cushion, marked by param 1: two blankets against three cushions
        // stop two and leave none, two against one leave one.
        Assert.Equal(Math.Min(blankets, cushions), log.Count(static visit => visit is { type: SlotMapView.ATTACK, param: 1 }));
        Assert.Equal(blankets - Math.Min(blankets, cushions), Truth.shields);
        Assert.True(moduleSlot.HasUnreadLog());
        moduleSlot.SetLatestReadLogTime();
        Assert.False(moduleSlot.HasUnreadLog());
    }

    [Fact]
    public void An_order_in_town_puts_the_kettle_on()
    {
        int tea = Truth.stamina;
        Account.Did(Deeds.SubmitOrderBoard, "1", "1");
        Step(3);
        // The five cups must arrive on the server and in the client's copy alike.
        Assert.Equal((tea + 5, tea + 5), (Truth.stamina, moduleSlot.GetBaseData()!.stamina));
    }
}
