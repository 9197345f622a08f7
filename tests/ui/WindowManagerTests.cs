/*
 * Sends requests to open and close windows to GUIManager and checks their order, their depth and
 * who gets an answer. Requests are queued and take frames, so tests call Rest before they look at
 * the outcome through Opened or OrderOf. Events of opening and closing are gathered in _heard.
 * Buttons are pressed in two ways: Tap calls the click handler directly, while Touch sends a
 * finger through the input, where a touch can be refused.
 */
namespace Town.Tests;

/// <summary>Windows of the sample world open and close; no player is signed in.</summary>
public sealed class WindowManagerTests : ClientTest
{
    /// <summary>
    /// The windows that the random test opens and closes; ConfirmView is left out because it serves
    /// there as the upper bound.
    /// </summary>
    static readonly LayoutType[] Some = [LayoutType.UserAgreementView, LayoutType.MessageView, LayoutType.LanguageSwitchView,
        LayoutType.SimpleMsgView, LayoutType.LoadingView];

    /// <summary>
    /// Holds "+" for shown and "-" for hidden with the window's type, in the order of the events.
    /// </summary>
    readonly List<string> _heard = [];

    public WindowManagerTests() : base(sampleWorld: true)
    {
        Start();
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_SHOW, data => _heard.Add($"+{((LayoutData)data[0]!).layout_type}"));
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, data => _heard.Add($"-{((LayoutData)data[0]!).layout_type}"));
    }

    static GUIManager Windows => GUIManager.Instance;

    /// <summary>
    /// Null means that the window isn't open; its layout data must exist in either case.
    /// </summary>
    static LayoutBase? Opened(LayoutType type) => Windows.GetLayoutData(type)!.LayoutIntance;

    static int OrderOf(LayoutType type) => Opened(type)!.Get<Canvas>()!.Order;

    /// <summary>
    /// Without this a test would look at windows that are still waiting for their turn.
    /// </summary>
    void Rest() => Until(() => !Windows.IsBusy);

    void Tap(Node node)
    {
        Step(20);
        // The handler is called without any touch, so nothing that holds back fingers applies
        // here. A node without a handler fails the test.
        EventListener.Get(node).onClick!(node);
        Rest();
    }

    [Fact]
    public void Requests_have_their_turns_in_their_order()
    {
        Windows.ShowLayout(LayoutType.UserAgreementView);
        Windows.ShowLayout(LayoutType.MessageView);
        Windows.HideLayout(LayoutType.UserAgreementView);
        Windows.ShowLayout(LayoutType.UserAgreementView);
        // Nothing has been stepped yet, so the requests are still pending. Showing, hiding and
        // showing the same window must not be merged into one, as the events below prove.
        Assert.True(Windows.IsHandlingRequest());
        Rest();
        Assert.Equal("+UserAgreementView +MessageView -UserAgreementView +UserAgreementView", string.Join(' ', _heard));
        // The agreement was opened again after the message, so it now lies above it.
        Assert.True(OrderOf(LayoutType.UserAgreementView) > OrderOf(LayoutType.MessageView));
    }

    [Fact]
    public void What_nobody_wants_any_more_closes_as_soon_as_it_is_there()
    {
        Windows.ShowLayout(LayoutType.UserAgreementView);
        Windows.ShowLayout(LayoutType.MessageView);
        // The list names the windows to keep. MessageView is still on its way at this moment and
        // has to be closed although it wasn't there yet.
        Windows.HideLayouts([LayoutType.UserAgreementView]);
        Rest();
        Assert.NotNull(Opened(LayoutType.UserAgreementView));
        Assert.Null(Opened(LayoutType.MessageView));
        Windows.ShowLayout(LayoutType.MessageView);
        Rest();
        Assert.NotNull(Opened(LayoutType.MessageView)); // the request to close it counted only once
    }

    [Fact]
    public void A_window_that_cannot_be_made_keeps_nobody_waiting()
    {
        Step();
        // This window can't be made here. The task has to end with null rather than stay open, and
        // the queue must come to rest afterwards.
        var shown = moduleView.ShowLayout(LayoutType.WishingPoolCancelView);
        Until(() => shown.IsCompleted);
        Assert.Null(shown.Result);
        Rest();
        ExpectError("WishingPoolCancelView");
    }

    [Fact]
    public void Nothing_climbs_however_often_windows_open()
    {
        // The fixed seed gives the same sequence in every run, so a failure can be repeated.
        var dice = new Random(7);
        ConfirmView.Show("title", "text");
        Rest();
        ((ConfirmView)Opened(LayoutType.ConfirmView)!).BringTop();
        for (int i = 0; i < 300; i++)
        {
            var type = Some[dice.Next(Some.Length)];
            if (dice.Next(2) == 0) Windows.ShowLayout(type);
            else Windows.HideLayout(type, immediately: dice.Next(2) == 0);
            // Resting after about a third of the requests lets the others pile up and overlap.
            if (dice.Next(3) == 0) Rest();
        }
        Rest();
        // The question was raised by BringTop before the loop, so however often the others open,
        // their orders must stay between 13 and the one just below it.
        foreach (var type in Some.Where(static type => Opened(type) is not null))
            Assert.InRange(OrderOf(type), 13, OrderOf(LayoutType.ConfirmView) - 1);
        // An empty list keeps nothing open. The depth then falls back to 12, and the next window
        // gets 13 again, so depths are given back and not used up.
        Windows.HideLayouts([]);
        Rest();
        Assert.Equal(12, Windows.GetCurMaxDepth());
        Windows.ShowLayout(LayoutType.MessageView);
        Rest();
        Assert.Equal(13, OrderOf(LayoutType.MessageView));
    }

    [Fact]
    public void Of_windows_above_each_other_only_the_uppermost_shows_its_title()
    {
        ConfirmView.Show("title", "text");
        Rest();
        var lower = ((ConfirmView)Opened(LayoutType.ConfirmView)!).lbl_title.Node;
        Windows.ShowLayout(LayoutType.LanguageSwitchView);
        Rest();
        // A covered title is scaled to nothing, not switched off, so its scale is what tells.
        Assert.Equal(Vector3.Zero, lower.LocalScale);
        Windows.HideLayout(LayoutType.ConfirmView); // although it is covered
        Rest();
        ConfirmView.Show("title", "text");
        Rest();
        // The window was closed while its title was hidden; opened anew, it must not keep the
        // scale of zero.
        Assert.Equal(Vector3.One, ((ConfirmView)Opened(LayoutType.ConfirmView)!).lbl_title.Node.LocalScale);
        Windows.HideLayout(LayoutType.ConfirmView);
        // The title is recognised by the ribbon picture on the same node as the text.
        var upper = Opened(LayoutType.LanguageSwitchView)!.Node.All<Text>()
            .Find(static text => text.Node.Get<Image>()?.Sprite?.Name.StartsWith("ribbon", StringComparison.Ordinal) == true);
        Assert.Equal(Vector3.One, upper!.Node.LocalScale);
    }

    [Fact]
    public void A_question_pushed_aside_comes_back()
    {
        var answers = new List<string>();
        ConfirmView.Show("first", "", funcOK: () => answers.Add("first"));
        // The second question replaces the first, which waits. Its answer opens a third, so the
        // first may return only after that one has been answered too.
        ConfirmView.Show("second", "", funcOK: () =>
        {
            answers.Add("second");
            ConfirmView.Show("third", "", funcCancel: () => answers.Add("not third"));
        });
        Rest();
        var box = (ConfirmView)Opened(LayoutType.ConfirmView)!;
        Assert.Equal("second", box.lbl_title.Value);
        Tap(box.btn_ok);
        Until(() => box.lbl_title.Value == "third");
        Tap(box.btn_close);
        Until(() => box.lbl_title.Value == "first"); // the question pushed aside may need a moment to come back
        Tap(box.btn_ok);
        Assert.Null(Opened(LayoutType.ConfirmView));
        // The third question was given nothing but a cancel handler, so "not third" proves that
        // the close button counts as a no.
        Assert.Equal(["second", "not third", "first"], answers);
    }

    /// <summary>Otherwise the button that has asked would wait for ever, and be dead.</summary>
    [Fact]
    public void Whoever_asks_is_answered_also_when_something_else_closes_the_question_or_asks_another()
    {
        var pushedAside = MessageView.ShowAsync("title", "text", "ok");
        var closed = MessageView.ShowAsync("title", "text", "ok");
        var short_ = SimpleMsgView.ShowAsync("text", "ok");
        Rest();
        // Unlike a ConfirmView, a message that is replaced by another doesn't wait to come back:
        // its task ends at once.
        Assert.Equal((true, false, false), (pushedAside.IsCompleted, closed.IsCompleted, short_.IsCompleted));
        Windows.HideLayouts([]);
        Rest();
        // IsCompleted is asked first because Result would block on an unfinished task. As that
        // also makes an unanswered task look like a no, the next assertion checks completion by
        // itself.
        Assert.Equal([false, false, false],
            new[] { pushedAside, closed, short_ }.Select(static answer => answer.IsCompleted && answer.Result));
        Assert.True(closed.IsCompleted && short_.IsCompleted);
    }

    [Fact]
    public void The_back_key_closes_what_is_on_top_and_asks_only_when_nothing_is_open()
    {
        var answer = MessageView.ShowAsync("title", "text", "ok");
        Windows.ShowLayout(LayoutType.LanguageSwitchView);
        Rest();
        Back();
        Assert.Equal((true, false), (Opened(LayoutType.LanguageSwitchView) is null, answer.IsCompleted));
        Back();
        // The key that closes the message also answers it, with false.
        Assert.False(answer.Result);
        Assert.Null(Opened(LayoutType.ConfirmView));
        Back();
        var question = (ConfirmView)Opened(LayoutType.ConfirmView)!;
        Assert.NotNull(question.tips_tex.Texture); // it shows who asks
        Back();
        Assert.Null(Opened(LayoutType.ConfirmView)); // the key means no

        void Back()
        {
            Step(20);
            Input.FeedEscape();
            // Gives the key frames in which to become a request; otherwise Rest might find nothing
            // to wait for.
            Step(2);
            Rest();
            Step(20);
        }
    }

    [Fact]
    public void During_a_story_only_a_raised_question_can_be_answered()
    {
        using var lua = new LuaEnv(static _ => []);
        int answers = 0;
        ConfirmView.Show("title", "text", funcOK: () => answers++);
        Rest();
        Step(20);
        // From here on the game believes that a story is playing. The question was opened before,
        // so what is tested is the answering and not the opening.
        lua.DoString("patch('Town.StoryDataManager', 'IsCurrentStoryPlaying', function() return true end)");
        var box = (ConfirmView)Opened(LayoutType.ConfirmView)!;
        Touch(box.btn_ok);
        Assert.Equal(0, answers);
        // The same tap that was refused now gets through, as the question has been raised above
        // the rest.
        box.BringTop();
        Touch(box.btn_ok);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void A_second_click_answers_no_question_that_has_just_come()
    {
        int answers = 0;
        ConfirmView.Show("first", "", funcOK: () => ConfirmView.Show("second", "", funcOK: () => answers++));
        Rest();
        Step(30);
        var box = (ConfirmView)Opened(LayoutType.ConfirmView)!;
        Touch(box.btn_ok);
        Step(12);
        Touch(box.btn_ok);
        // The second question is already on show, but the tap came too soon after it to count.
        // After 40 more frames the same tap is accepted.
        Assert.Equal(("second", 0), (box.lbl_title.Value, answers));
        Step(40);
        Touch(box.btn_ok);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void A_question_that_comes_under_the_finger_is_not_answered_when_it_lets_go()
    {
        List<string> answers = [];
        ConfirmView.Show("first", "", funcOK: () => answers.Add("first"));
        Rest();
        Step(60);
        var box = (ConfirmView)Opened(LayoutType.ConfirmView)!;
        // The place is read once, as both questions use the same button at the same spot.
        var at = Hand.PlaceOf(box.btn_ok)!.Value;
        Input.Feed(TouchPhase.Began, at);
        Step(30);
        ConfirmView.Show("second", "", funcOK: () => answers.Add("second"));
        Step(60);
        // The press began on the first question and ends on the second, so it may answer neither.
        Input.Feed(TouchPhase.Ended, at);
        Step(60);
        Assert.Equal(("second", 0), (box.lbl_title.Value, answers.Count));
        // The first click answers "second", which lets "first" come back for the other click.
        foreach (int wait in (int[])[60, 60]) ClickAt(at, wait);
        Assert.Equal(["second", "first"], answers);
    }

    /// <summary>Taps with a finger, so that the tap can be held back.</summary>
    void Touch(Node node)
    {
        // A finger needs pixels, so the node's world position goes through the camera of its own
        // canvas.
        var at = Canvas.Of(node)!.Camera!.ToScreen(node.Position).xy();
        ClickAt(at);
        // Moves the pointer away from the button, to the origin of the screen.
        Input.Feed(TouchPhase.Moved, default);
        Rest();
    }
}
