namespace Town;

/// <summary>Asks how the player likes the game, with one to five stars. It asks seldom, and never twice after the best answer.</summary>
public sealed class RateView : LayoutBase
{
    const int RATE_RATED = 0, RATE_NEVER = 1, RATE_LATER = 2, NOTHING = -1;
    const int BEST = 5, GOOD = 4, BAD = 1;

    /// <summary>For how many seconds after a login nobody is asked.</summary>
    const int PEACE = 180;

    public Node mask, btnNow, btnNever, btnLater;
    public Toggle[] tglStars;
    public Node[] img_stars;

    bool _isPressing;
    int _stars;

    public override bool HideMainMenu => true;

    // ---- when it opens

    /// <summary>Asks after a certain task. Returns whether the window opens, now or as soon as it can.</summary>
    public static bool CheckFirstShow(string taskId)
    {
        if (LoadOption() != NOTHING || taskId != Settings.FirstRateTaskId) return false;
        ShowOrWait();
        return true;
    }

    /// <summary>Asks with a new level, if the player wanted to be asked later.</summary>
    public static void CheckNextShow()
    {
        if (LoadOption() == RATE_LATER && HasRested) ShowOrWait();
    }

    /// <summary>Asks at home: for the first time, after a new version, or if the player wanted to be asked later. Returns whether the
    /// window opens.</summary>
    public static bool CheckOnEnterMap()
    {
        if (moduleUser is not { auth.rateOpen: true } || !moduleMap.IsHomeMap() || Now - moduleUser.loginTime < PEACE) return false;
        bool isNewVersion = moduleUser.GetConfig("rateVersion") != $"{moduleUpdate.version}";
        bool opens = LoadOption() switch
        {
            RATE_RATED => moduleUser.GetConfig("rateStars").ToInt() != BEST && isNewVersion,
            RATE_NEVER => isNewVersion,
            RATE_LATER => HasRested || isNewVersion,
            _ => true
        };
        if (opens) OpenWhenIdle();
        return opens;
    }

    /// <summary>Opens the window when nothing else is in the way, such as a prize, unless the player has answered meanwhile.</summary>
    static void OpenWhenIdle()
    {
        string answered = moduleUser.GetConfig("rateTime");
        GUIManager.Instance.WhenWelcome(() =>
        {
            if (moduleUser.GetConfig("rateTime") == answered) GUIManager.Instance.ShowLayout(LayoutType.RateView);
        }).Forget();
    }

    static int LoadOption() => moduleUser.GetConfig("rateOption", $"{NOTHING}").ToInt();

    static bool HasRested => Now - moduleUser.GetConfig("rateTime").ToInt() >= Settings.NextRateInterval;

    static bool _ShowRate()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || GUIManager.Instance.HasViewOpenExceptMainMenu()) return false;
        OpenWhenIdle();
        return true;
    }

    static void ShowOrWait()
    {
        if (_ShowRate()) return;
        StopTrying(); // it may be waiting already
        moduleStory.RegistListener(ModuleStory.EVENT_STORY_END, OnStoryEnd);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIClosed);
    }

    static void StopTrying()
    {
        moduleStory.RemoveListener(ModuleStory.EVENT_STORY_END, OnStoryEnd);
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIClosed);
    }

    static void OnStoryEnd(string eventName, object?[] param) => OnUIClosed(param);

    static void OnUIClosed(object?[] all_params)
    {
        if (_ShowRate()) StopTrying();
    }

    // ---- the window

    public override void OnShow()
    {
        _isPressing = false;
        SetStars(-1);
        foreach (var (i, star) in tglStars.Index())
        {
            var listener = EventListener.Get(star.Node);
            listener.onPress = (_, isDown) =>
            {
                _isPressing = isDown || listener.is_drag; // a finger that moves on to the next star has left this one
                if (isDown) SetStars(i);
            };
            listener.onEndDrag = _ => _isPressing = false;
            listener.onEnter = _ => { if (_isPressing) SetStars(i); }; // a finger may slide across the stars
        }
        btnNow.OnTap(Rate);
        btnNever.OnTap(() => Close(RATE_NEVER));
        btnLater.OnTap(() => Close(RATE_LATER));
    }

    void SetStars(int last)
    {
        _stars = last + 1;
        foreach (var (i, star) in tglStars.Index())
        {
            star.On = i <= last;
            img_stars[i].SetActive(star.On);
        }
    }

    void Rate()
    {
        if (_stars == 0)
        {
            moduleView.ShowStaticTipsWithId("ui.rate.select.star");
            return;
        }
        Close(RATE_RATED);
        if (_stars >= GOOD) PlatformManager.Instance.PlatformSDK.JumptoReview();
        if (_stars <= BAD && moduleUser.auth?.fbCloudUrl is { Length: > 0 } page)
            MessageView.Show(CommonTexts.SERVICE, "ui.rate.recommand", "ui.rate.try.now", () => Browser.Open(page));
    }

    /// <summary>A tap beside the window means "later".</summary>
    protected override void CloseByHand() => Close(RATE_LATER);

    void Close(int option)
    {
        Hide();
        moduleUser.SetConfig("rateOption", option);
        moduleUser.SetConfig("rateTime", Now);
        moduleUser.SetConfig("rateStars", _stars);
        moduleUser.SetConfig("rateVersion", $"{moduleUpdate.version}");
    }
}
