/*
 * Tests the windows in which the game asks the player something or lets him ask: the rating, the
 * survey, help and support, and the consent to films. Each test prepares what the player has said
 * or done before, through stored settings or the server's account, then taps through the windows.
 * Two tests don't use Play but call Start themselves, because they need windows that come before
 * the map.
 */
using Town.Server;

namespace Town.Tests;

public sealed class QuestionTests : PlatformGame
{
    [Fact]
    public void Stars_are_asked_for_seldom()
    {
        Play("offers");
        Assert.False(RateView.CheckOnEnterMap()); // nobody is asked right after signing in
        // Moves the clock past the time after signing in during which nobody is asked.
        Time.Now += TimeSpan.FromSeconds(180);
        Step();
        // What the player has said before, and whether the next homecoming brings the question again.
        foreach (var (option, stars, isNewVersion, ago, opens) in ((int, int, bool, int, bool)[])[(-1, 0, false, 0, true),
            (0, 5, true, 0, false), (0, 4, false, 0, false), (0, 4, true, 0, true), (1, 0, false, 0, false), (1, 0, true, 0, true),
            (2, 0, false, 100, false), (2, 0, false, 259200, true)])
        {
            // Option -1 stands for no answer yet, and the question comes. With 0, five stars end
            // it for good, and fewer bring it back with a new version; 1 also waits for a new
            // version. With 2 only time counts: 100 seconds are too few, 259200 (three days) are
            // enough.
            moduleUser.SetConfig("rateOption", option);
            moduleUser.SetConfig("rateStars", stars);
            moduleUser.SetConfig("rateVersion", isNewVersion ? "an older one" : $"{moduleUpdate.version}");
            moduleUser.SetConfig("rateTime", Now - ago);
            Assert.True(opens == RateView.CheckOnEnterMap(), $"{option} with {stars} stars, new version: {isNewVersion}, {ago} s ago");
        }
    }

    [Fact]
    public void Five_stars_are_kept_and_sent_on()
    {
        Play("told");
        var window = Open<RateView>();
        Tap(window.btnNow);
        Assert.True(window.isShow); // without a star there is nothing to send
        Step(30);
        // The finger goes down on the second star and is lifted on the fifth. The star it ends on
        // counts, so 5 is stored.
        CoroutineManager.instance!.StartRoutine(Hand.Press(Hand.PlaceOf(window.tglStars[1].Node)!.Value,
            Hand.PlaceOf(window.tglStars[4].Node)!.Value));
        Step(40);
        Tap(window.btnNow);
        Assert.Contains("JumptoReview", File.ReadAllText(Path.Combine(Folders.Home, "reports.txt")), StringComparison.OrdinalIgnoreCase);
        Assert.Equal(("0", "5"), (moduleUser.GetConfig("rateOption"), moduleUser.GetConfig("rateStars")));
    }

    [Fact]
    public void A_survey_grows_with_its_answers_and_counts_once()
    {
        Play("told");
        // The level is set on the server and in the client's copy, so that both judge by the same
        // one.
        Account.Record.level = moduleUser.account!.level = 1;
        var lamp = moduleTpl.GetTaskSubTpl("10311")!; // when it burns the Mayor has questions
        // Books the task as done on the server. Its reward is then collected before the survey is
        // opened.
        Account.Did(lamp.logic, "1", lamp.targetIds[0]);
        Step(5);
        Assert.True(Wait(moduleTask.GetReward(1031, null)));
        QuestionnaireView.Show("5500");
        var window = Opened<QuestionnaireView>();
        Tap(window.btn_start);
        Tap(window.btn_next);
        // Going on without an answer only shows the reminder.
        Assert.True(window.obj_must.Active);
        Answer(2); // what did you do first
        Answer(0); // were you lost? Then one more question comes
        Answer(1);
        Assert.True(window.obj_message.Active);
        window.message.Text = "More hens";
        Tap(window.btn_next);
        Until(static () => Window<QuestionnaireView>() is null);
        Step(30);
        // The server's list holds the survey once, although answers were sent on with double
        // clicks.
        Assert.Equal(["5500"], Ask(new ReqGetPlayerSurveyData()).data);
        Assert.True(TaskDataManager.Instance.IsFinishMainTask(1050));

        void Answer(int index)
        {
            window.toogles[index].On = true;
            Step(60);
            // The second click comes so soon that it must not skip the question that has just
            // appeared.
            DoubleClick(Hand.PlaceOf(window.btn_next)!.Value, gap: 20);
        }
    }

    /// <summary>
    /// Each row goes too far in one way only: 1000 questions with one number each, or one question
    /// with 101 numbers.
    /// </summary>
    [Theory]
    [InlineData(1000, 1)]
    [InlineData(1, 101)]
    public void Answers_without_an_end_are_not_kept(int questions, int numbers)
    {
        Play("told");
        string[] questionList = [.. Enumerable.Repeat(moduleTpl.GetSurveyQuestionTpl("5501")!.id, questions)];
        int[][] answerList = [.. questionList.Select(_ => new int[numbers])];
        Refused(ErrorCodes.IMPOSSIBLE, new ReqSubmitPlayerSurveyData("5500", questionList, answerList, feedback: null));
    }

    [Fact]
    public void Help_on_the_title_is_something_to_read_and_in_the_game_somebody_to_write_to()
    {
        // The base class has set this to 1. With 0 the agreement comes up before the title.
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 0);
        Start();
        Opened<UserAgreementView>().Hide();
        Until(static () => !GUIManager.Instance.IsBusy);
        var title = Opened<LoginView>();
        // Three ways out: the same button again, going back, and Escape. Each may close only the
        // choice, so the title stays and no question about leaving the game appears.
        foreach (var leave in (Action[])[() => Tap(title.btnTest!), () => title.GoBack(),
            () => EventManager.Instance.PostEvent(EventConfig.EVENT_ESCAPE)])
        {
            Tap(title.btnTest!);
            Assert.True(title.IsAsking);
            leave();
            Step(30);
            Assert.Equal((false, true, false), (title.IsAsking, title.isShow, Window<ConfirmView>() is not null));
        }
        Tap(title.btnHelp);
        Opened<HelpItemView>().Hide();
        // Agreed from here on, so that the sign-in can go through to the map.
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1);
        Until(static () => !GUIManager.Instance.IsBusy);
        Tap(Opened<LoginView>().btnSDKLogin);
        Until(static () => RandomGame.IsOnMap, 90);
        PlatformManager.Instance.PlatformSDK.ShowSupport(true);
        Until(static () => Window<FeedbackView>() is not null, 10);
    }

    [Fact]
    public void Help_is_something_to_read_and_in_the_game_leads_on_to_the_support()
    {
        Play("offers");
        var settings = Open<SettingView>();
        Tap(settings.btnFeedBack);
        Tap(Opened<HelpItemView>().btn_write);
        Opened<FeedbackView>().Hide();
        // With this sign set the same button leads straight to the support and skips the help.
        moduleUser.SetCommunicateSign(true);
        Tap(settings.btnFeedBack);
        Opened<FeedbackView>();
        var signedOut = moduleView.ShowLoginView();
        Until(() => signedOut.IsCompleted);
        var title = Opened<LoginView>();
        Tap(title.btnHelp);
        var help = Opened<HelpItemView>();
        Assert.False(help.btn_write.Active);
        help.Hide();
        Tap(title.btnSDKLogin);
        // Connected, but the map isn't open yet. Help must still come without the button for
        // writing.
        Until(static () => moduleNet.isConnected, 30);
        HelpItemView.Show(HelpItemView.FIRST);
        Assert.False(Opened<HelpItemView>().btn_write.Active); // nobody plays yet
    }

    [Fact]
    public void Help_can_be_read_on_the_way_to_another_map()
    {
        Play("offers");
        SwitchSceneView.Show("101").Forget();
        var way = Opened<SwitchSceneView>();
        Step(60);
        MustBeInFront(way.btnHelp);
        Tap(way.btnHelp);
        var help = Opened<HelpItemView>();
        Step(60);
        MustBeInFront(help.obj_itemData);

        help.Hide();
        way.Hide();
        Until(static () => Window<SwitchSceneView>() is null);
        HelpItemView.Show(HelpItemView.FIRST);
        // Help was raised above the window of the journey before. Opened from the map it must be
        // back in its usual range, below the questions.
        Assert.InRange(Opened<HelpItemView>().Get<Canvas>()!.Order, DrawingOrder.MENU, DrawingOrder.QUESTIONS - 1);
    }

    [Fact]
    public void Whoever_must_be_asked_about_films_is_asked_once_before_he_comes_in()
    {
        AppContext.SetData(QMConfig.ACCOUNT, "told");
        // Makes the store demand consent. This has to happen before Start, as the question comes
        // during the sign-in. The request runs on another thread, so its continuations don't need
        // this one, which is blocked until the answer is there.
        using (var http = new HttpClient())
        using (var form = new FormUrlEncodedContent([new("consent", "true")]))
            Task.Run(() => http.PostAsync(QMConfig.URLS_DEBUG("store")[1], form)).GetAwaiter().GetResult().Dispose();
        Start();
        var question = Opened<GDPRAgreementView>();
        // The player must see plain words, with no markup left in them.
        Assert.DoesNotContain("<", question.txtMessage.Value);
        Tap(question.btnOK);
        Until(static () => RandomGame.IsOnMap, 90);
        Assert.Equal(1, Preferences.GetInt("GDPR_Agreement"));
        moduleView.ShowLoginView().Forget();
        Until(static () => Window<LoginView>() is { isShow: true });
        // Signs in a second time. The stored answer must be enough, so the question stays away.
        PlatformManager.Instance.PlatformSDK.SDKLogin();
        Never(static () => Window<GDPRAgreementView>() is not null, 1);
    }
}
