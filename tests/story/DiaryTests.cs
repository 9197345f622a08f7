/*
 * Opens the log, a memoir and the slides of a story, taps through them, and checks both the window
 * and the account. OpenLog waits until the log is shown and the interface is at rest, because
 * earlier taps could be lost; IsRead looks into the account and not at the window. Several tests
 * reshape the account or the templates first and let the module load again, so that step must come
 * before the window opens. The rest send requests straight to the server and expect it to refuse
 * them.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The lamplighter's log, a book, and lantern slides, used by tapping them.</summary>
public sealed class DiaryTests() : MenuTest("log")
{
    DiaryView OpenLog()
    {
        DiaryView.ShowDiary();
        Until(static () => GUIManager.Instance.GetLayoutData(LayoutType.DiaryView)?.LayoutIntance is DiaryView { isShow: true }
            && !GUIManager.Instance.IsBusy);
        Step(20);
        return (DiaryView)GUIManager.Instance.GetLayoutData(LayoutType.DiaryView)!.LayoutIntance!;
    }

    /// <summary>
    /// A page counts as read once it has a time of reading. Single throws if the account doesn't
    /// have the page, so ask only for pages that were found.
    /// </summary>
    bool IsRead(string page) => Account.Get<Diary>().pages.Single(one => one.diaryId == page).readTime > 0;

    [Fact]
    public void The_log_opens_at_the_earliest_page_that_nobody_has_read_and_to_show_is_to_read()
    {
        var log = OpenLog();
        // The number is that of the last page in view: 4/14 means that the third and fourth lie
        // open.
        Assert.Equal("4/14", log.PageText.Value);
        Assert.True(log.LeftStoryItem.NewTipsObj.ActiveSelf && log.RightStoryItem.NewTipsObj.ActiveSelf);
        // Showing the pages is enough to mark them, but the account learns of it with a delay.
        // Page 1706 lies on the next spread and stays unread.
        Until(() => IsRead("1703") && IsRead("1704"), 5);
        Assert.False(IsRead("1706"));
        Tap(log.RightBtn);
        // The fifth is still out in the fog.
        Assert.Equal(("6/14", false, true),
            (log.PageText.Value, log.LeftStoryItem.DisplayPart.ActiveSelf, log.RightStoryItem.DisplayPart.ActiveSelf));
        Tap(log.LeftBtn);
        Tap(log.LeftBtn);
        // Two turns back lead from 6 over 4 to 2, the first spread, where the button for turning
        // back is gone.
        Assert.Equal(("2/14", false), (log.PageText.Value, log.LeftBtn.ActiveSelf));
    }

    [Fact]
    public void Whoever_reads_a_page_is_not_interrupted_by_what_it_brings_about()
    {
        var log = OpenLog();
        // False means only that the story doesn't begin now. It is kept, and starts by itself once
        // the log is hidden.
        Assert.False(StoryDataManager.Instance.TriggerStoryById("10300"));
        Step(120);
        Assert.True(log.isShow);
        log.Hide();
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == "10300", 10);
    }

    [Fact]
    public void Notes_are_hidden_until_one_has_met_whom_they_are_about()
    {
        Account.Get<ToldStories>().status.Remove("10030");
        Account.Get<Diary>().pages.RemoveAll(static page => page.diaryId is "25002" or "25004");
        // Loading again compares the pages with the stories told. Page 25002 comes back, while
        // 25004 stays closed until the server opens it.
        Wait(moduleStory.OnGameInit());
        Assert.False(moduleStory.CheckDiaryUnlock("2500401"));
        Assert.True(moduleStory.CheckDiaryUnlock("2500201")); // its story was told before there was such a page
        Account.OpenDiary("25004");
        Step(10);
        Assert.True(moduleStory.CheckDiaryUnlock("2500401"));
        Assert.True(moduleStory.hasNewDiary);
    }

    /// <summary>
    /// The columns are the pages in the log, the number shown at first, and whether the left and
    /// right pages are there. A single page lies on the left, and five pages open at 2/5.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, false)]
    [InlineData(1, 1, true, false)]
    [InlineData(2, 2, true, true)]
    [InlineData(5, 2, true, true)]
    public void A_thin_log_can_be_opened_and_turned(int pages, int first, bool left, bool right)
    {
        // With each page read there is no unread one to open at, so the log begins at its first
        // spread.
        foreach (var page in Account.Get<Diary>().pages) page.readTime = 1;
        moduleStory.ClearUserCache();
        Wait(moduleStory.OnGameInit());
        var all = moduleStory.GetStoryDiaryIdList();
        // Shortens the module's own list, which the log then shows; a copy would have no effect on
        // it.
        all.RemoveRange(pages, all.Count - pages);
        var log = OpenLog();
        Assert.Equal(($"{first}/{pages}", left, right),
            (log.PageText.Value, log.LeftStoryItem.Node.ActiveSelf, log.RightStoryItem.Node.ActiveSelf));
        // Ten taps are more than five pages need. Those beyond the end must leave the number at
        // the last page.
        for (int i = 0; i < 10; i++)
        {
            Tap(log.RightBtn);
        }
        Assert.Equal($"{pages}/{pages}", log.PageText.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_closed_log_says_where_its_first_page_is_and_opens_only_the_task_that_leads_there(bool hasTask)
    {
        moduleUser.account!.diaryUnlock = 0;
        if (hasTask)
        {
            // Builds the task with all its goals still open and pushes it as the server would, so
            // that the client has something to show.
            RespCommon.TaskSubData[] goals = [.. moduleTpl.GetTaskMainTpl(1029)!.subTaskList.Select(static id =>
                new RespCommon.TaskSubData { taskMainId = "1029", taskSubId = id, status = TaskState.DOING })];
            Account.Push(new RespTaskCreate { data = new() { taskMainId = "1029", taskSubs = goals } });
        }
        Step(10);
        ((BuildGameObject)MapManager.Instance.GetGameObjectData(21704)!.mBaseGameObject!).OnClick();
        Step(60);
        // The tip appears in both cases, the window of tasks only if the task is there.
        Assert.Equal(hasTask, Window<TaskView>() is not null);
        Assert.Contains(Windows.HUDController!.FrontPanel.All<hud_tips_info>(), static tip => tip.Said == UtilsFunc.I18n("100017"));
    }

    [Fact]
    public void Nobody_reads_a_page_that_he_hasnt_found()
    {
        Refused(ErrorCodes.IMPOSSIBLE, new ReqReadDiary(["1712"]));
        // One unknown page spoils the whole request: 1706 is named beside it and still isn't
        // marked as read.
        Refused(ErrorCodes.IMPOSSIBLE, new ReqReadDiary(["1706", "none"]));
        Assert.False(IsRead("1706"));
    }

    [Fact]
    public void A_book_turns_its_leaves_one_at_a_time()
    {
        MemoirView.Show("1713");
        Until(static () => GUIManager.Instance.GetLayoutData(LayoutType.MemoirView)?.LayoutIntance is MemoirView { isShow: true }
            && !GUIManager.Instance.IsBusy);
        Step(30);
        var book = (MemoirView)GUIManager.Instance.GetLayoutData(LayoutType.MemoirView)!.LayoutIntance!;
        Assert.False(book.btnPrev.ActiveSelf);
        // Three quick taps turn one leaf, since those that come while it is turning are ignored.
        // The book is then at spread 1.
        Tap(book.btnNext, 3); // too fast for paper
        Step(60);
        Assert.Equal((1, true, true), (book.pageContainer.currentPage, book.btnPrev.ActiveSelf, book.btnNext.ActiveSelf));
        Tap(book.btnNext);
        Step(60);
        Assert.Equal((2, false), (book.pageContainer.currentPage, book.btnNext.ActiveSelf)); // five pages, three spreads
        Tap(book.btnPrev);
        Step(60);
        // The finger moves 30 to the right and lets go. The book must stay at spread 1, where the
        // button has just brought it.
        var page = Hand.PlaceOf(book.pageContainer.RightNext)!.Value;
        book.StartRoutine(Hand.Press(page, page + new Vector2(30, 0))); // too short for a swipe, and no tap
        Step(60);
        Assert.Equal(1, book.pageContainer.currentPage);
        book.GoBack();
        Until(static () => GUIManager.Instance.GetLayoutData(LayoutType.MemoirView)?.LayoutIntance is null, 5);
    }

    [Fact]
    public void Nobody_talks_before_a_book_is_closed()
    {
        MemoirView.Show("1713");
        var book = Opened<MemoirView>();
        var stories = StoryDataManager.Instance;
        // As with the log, the story is put off and not lost: it begins after the book is closed.
        Assert.False(stories.TryTriggerStory(moduleTpl.GetStoryTpl("10610")!));
        Step(60);
        Assert.True(book.isShow);
        book.GoBack();
        Until(stories.IsCurrentStoryPlaying, 10);
    }

    [Fact]
    public void The_last_slide_pays_once_and_only_who_was_invited()
    {
        int tea = Account.Record.stamina;
        // The first request brings one thing and raises the stamina. The second is answered too,
        // but with an empty list.
        Assert.Single(Ask(new ReqGetStoryReviewReward("points")).itemDrop!);
        Assert.True(Account.Record.stamina > tea);
        Assert.Empty(Ask(new ReqGetStoryReviewReward("points")).itemDrop!);
        // Without its story among those told, the slides of "years" pay nothing and the request is
        // refused.
        Account.Get<ToldStories>().status.Remove("1017003");
        Refused(ErrorCodes.TOO_EARLY, new ReqGetStoryReviewReward("years"));
    }

    [Fact]
    public void A_book_without_pages_can_be_closed()
    {
        MemoirView.Show("none");
        var book = Opened<MemoirView>();
        // An unknown book opens without pages, so neither button may appear.
        Never(() => book.btnPrev.ActiveSelf || book.btnNext.ActiveSelf, 0.5f);
        book.GoBack();
        Until(static () => Window<MemoirView>() is null, 5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(12)]
    public void Slides_in_a_story_end_it_however_many_there_are_and_however_often_one_taps(int slides)
    {
        var evening = moduleTpl.GetStoryReviewTpl("years")!;
        // Repeats the pictures that are there until the wanted number is reached. The new list is
        // complete before it replaces the old one, so the remainder is taken from the old length.
        evening.images = [.. Enumerable.Range(0, slides).Select(i => evening.images[i % evening.images.Length])];
        int gold = Account.Finance("money");
        PlayerMap.Home(Account).LiftFog(); // else the story would miss the hall, before which it takes place
        LoadMap(1);
        Assert.True(StoryDataManager.Instance.TriggerStoryById("1017003"));
        // The limit of 4000 rounds keeps a story that hangs from running on for good; the check
        // below then fails.
        for (int i = 0; i < 4000 && StoryDataManager.Instance.IsCurrentStoryPlaying(); i++)
        {
            if (Scene.Find(StoryReviewView.NEXT) is { } next) Tap(next);
            else StoryDataManager.Instance.GetCurrentStory()?.Touch();
            Step(4);
        }
        Assert.False(StoryDataManager.Instance.IsCurrentStoryPlaying());
        // The prize of 1712 is paid once and a single 1715 is given, whatever the number of slides
        // or taps.
        Assert.Equal((gold + Account.PrizeIn("1712", QMConfig.ITEM_MONEY), 1), (Account.Finance("money"), Account.Count("1715")));
    }

    [Fact]
    public void The_stage_refuses_what_no_story_does()
    {
        const string LECTERN = "21704";
        // A request that the server accepts, as the last line shows. Each refusal up to posId
        // changes one value of it, so that value alone must be the cause.
        var somebody = new ReqCreateNpc("1", "900001", posId: 100, "25012", style: 0, "");
        int before = PlayerMap.Home(Account).Objects.Count();
        Refused(ErrorCodes.NOT_THERE, somebody with { npcId = "99999" });
        Refused(ErrorCodes.NO_SUCH_ACTOR, somebody with { itemId = "5" }); // not a number of the client
        Refused(ErrorCodes.NO_SUCH_ACTOR, somebody with { npcId = "25003" }); // she is here already, under another number
        Refused(ErrorCodes.NO_ROOM, somebody with { posId = -1 });
        // The lectern belongs to the map: it can be removed neither as a person nor as a thing.
        Refused(ErrorCodes.NO_SUCH_ACTOR, new ReqDeleteNpc("1", LECTERN));
        Refused(ErrorCodes.IMPOSSIBLE, new ReqDeleteMapItem("1", LECTERN));
        // Counted before the good request is sent, since only the refused ones must leave the map
        // unchanged.
        Assert.Equal(before, PlayerMap.Home(Account).Objects.Count());
        Ask(somebody);
    }
}
