namespace Town;

/// <summary>The title screen, with the button that starts the game and the progress of loading it.</summary>
public sealed class LoginView : LayoutBase
{
    const string LAST_NAME = "lq_last_login_name", SKIP_FTE = "skip_fte";
    const int TIPS = 8;

    public Node objSDK, btnSDKLogin, btnUserAgreement, objCheckMarkAgreement, btnCleanup, btnUploadLog, btnHelp;
    public Text lbl_tips;
    public Slider progressLoading;

    /// <summary>For testers, who choose the account and the server.</summary>
    public Node? objDebug, btnTest, btnLogin, mask;
    public Toggle? btn_skip_fte;
    public TextInput? accountInput;
    public DropDown? _grLoginDropDown;

    int _curLoginServerIndex;
    Task _news = Task.CompletedTask;

    public override bool HideMainMenu => true;

    /// <summary>False, as the main menu comes with the map of the player who signs in next.</summary>
    protected override bool BringsMenuBack => false;

    // ---- what the platform calls

    /// <summary>Opens the window if need be and shows or hides its controls.</summary>
    public static void s_SetBtnsActive(bool show, Action? call_back = null) => Open<LoginView>(view =>
    {
        view.SetBtnsActive(show);
        call_back?.Invoke();
    });

    public static void s_SDKLogin(string ticket, string socialToken, string socialName) =>
        (moduleView.GetLayout(LayoutType.LoginView) as LoginView)?.RequestSDKLogin(ticket, socialToken, socialName);

    public void RequestSDKLogin(string ticket, [ForScripts] string socialToken, [ForScripts] string socialName) =>
        GoInAfterNews(ticket).Forget();

    /// <summary>Enters the game when the player has read the news. News that takes long to load isn't waited for.</summary>
    async Task GoInAfterNews(string ticket)
    {
        const int PATIENCE = 2;
        if (!_news.IsCompleted) await Task.WhenAny(_news, Delay(PATIENCE * 1000));
        double since = Clock.Time;
        while (NoticeBeforeLoginView.IsOpen || (NoticeBeforeLoginView.IsLoading && Clock.Time < since + PATIENCE))
        {
            if (NoticeBeforeLoginView.IsOpen) since = Clock.Time;
            await Clock.Delay(1);
        }
        if (isShow) await RequestQMLogin(ticket, 0);
    }

    // ---- the window

    protected override void OnCreated()
    {
        (_news = NoticeBeforeLoginView.Fetch()).Forget();
        FillServers().Forget();
        btnSDKLogin.OnTap(PlatformManager.Instance.PlatformSDK.SDKLogin);
        btnUserAgreement.OnTap(static () => GUIManager.Instance.ShowLayout(LayoutType.UserAgreementView));
        ClientCare.Wire(btnCleanup, btnUploadLog, btnHelp);
        btnTest?.OnTap(() => AskWho(!IsAsking));
        btnLogin?.OnTap(() => RequestQMDebugLogin(_grLoginDropDown.OrNull()?.Value ?? _curLoginServerIndex));
    }

    public override void OnShow()
    {
        MapAssetsDownload.DoAfterShowLogin();
        SoundManager.Instance.StopBGM();
        Listen(EventConfig.USERAGREEMENT_UPDATE, UserAgreementUpdate);
        accountInput?.Text = Preferences.GetText(LAST_NAME);
        ShowSkipping();
        Restore();
        btnHelp.SetActive(true);
        btnTest?.SetActive(isDebugVersion);
    }

    public override void OnHide()
    {
        MapAssetsDownload.StopDownload();
        if (accountInput is not null) Preferences.Set(LAST_NAME, accountInput.Text);
    }

    /// <summary>Whether a tester is being asked for an account. A tap beside the question or the back key closes it.</summary>
    public bool IsAsking => objDebug is { ActiveSelf: true };

    void AskWho(bool asks)
    {
        objDebug?.SetActive(asks);
        mask?.SetActive(asks);
    }

    protected override void CloseByHand() => AskWho(false);

    public void SetBtnsActive(bool show)
    {
        AskWho(false);
        objSDK.SetActive(show);
        btnUserAgreement.SetActive(show);
        if (show) UserAgreementUpdate([]);
    }

    /// <summary>Makes the window look as if it had just opened, after something went wrong on the way into the game.</summary>
    public void Restore()
    {
        SetBtnsActive(true);
        ShowUpload();
        progressLoading.Value = 0;
        progressLoading.Node.SetActive(false);
        UpdateLoadingTips();
    }

    /// <summary>Shows whether the player has accepted the agreement. Until then its box wobbles.</summary>
    public void UserAgreementUpdate(object?[] all_params)
    {
        const float REST = 1.2f;
        var box = objCheckMarkAgreement.Parent!;
        Tweens.Kill(box);
        box.LocalAngles = Vector3.Zero;
        objCheckMarkAgreement.SetActive(Preferences.GetInt(UserAgreementView.ANSWER) == 1);
        if (!objCheckMarkAgreement.ActiveSelf) box.Wobble(REST);
    }

    public void UpdateLoadingTips() => lbl_tips.Value = UtilsFunc.I18n($"loading.tips.{Luck.Dice().Next(1, TIPS + 1)}");

    public void UpdateProgress(float value)
    {
        progressLoading.Node.SetActive(true);
        progressLoading.Value = value;
    }

    void ShowUpload() => btnUploadLog.SetActive(moduleUser.auth is { uploadLog: true });

    /// <summary>Shows the switch with which testers can skip the first stories.</summary>
    void ShowSkipping()
    {
        Skip(Preferences.GetInt(SKIP_FTE) == 1);
        StoryDataManager.Instance.skip_all_story = false;
        if (btn_skip_fte is null) return;
        btn_skip_fte.On = StoryDataManager.Instance.is_skip_fte;
        btn_skip_fte.Node.OnTap(() =>
        {
            Preferences.Set(SKIP_FTE, btn_skip_fte.On ? 1 : 0);
            Skip(btn_skip_fte.On);
        });

        static void Skip(bool skips) => StoryDataManager.Instance.is_skip_fte = skips;
    }

    async Task FillServers()
    {
        await moduleUser.GetAuthPlatformUrlList();
        var servers = moduleUser.AuthUrlDataList;
        _curLoginServerIndex = Math.Max(0,
            servers.FindIndex(static server => server.Name == Preferences.GetText("last_login_server_name")));
        if (!_grLoginDropDown.Exists()) return;
        _grLoginDropDown.Options = [.. servers.Select(static server => server.Name)];
        _grLoginDropDown.Value = _curLoginServerIndex;
    }

    // ---- into the game

    /// <summary>Signs in with a ticket, up to the loading screen of the player's map. If anything fails, the controls come back.</summary>
    public async Task RequestQMLogin(string ticket, int index)
    {
        try
        {
            if (!await Enter(ticket, index) && isShow) Restore();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error("signing in", failure);
            if (isShow) Restore();
            await moduleView.ShowNetError(null);
        }
    }

    async Task<bool> Enter(string ticket, int index)
    {
        var user = moduleUser;
        SetBtnsActive(false);
        UpdateProgress(0.3f);
        if (!await CheckResp(await user.Auth(ticket, index))) return false;
        ShowUpload();
        UpdateProgress(0.4f);
        user.ClearAllManager(); // somebody else may have played until now
        TaskDataManager.Instance.ForgetErrands();
        MarketDataManager.Destroy();
        foreach (var closed in ObjectPoolManager.Instance.ui_root.Children) closed.Destroy(); // they keep what was typed
        if (!await CheckResp(await user.Login())) return false;
        UpdateProgress(0.5f);
        if (!await ZOZire.GameInit(new Progress<float>(share =>
        {
            if (this.Exists() && !objSDK.Active) UpdateProgress(0.5f + 0.5f * share);
        })))
            return false;
        Log.Info("~~~~~~~~ LoadMap: Show SwitchSceneView");
        await SwitchSceneView.Show(user.GetMapId());
        TakeBackQuestions(); // whether to leave the game
        await moduleView.HideLayout(LayoutType.LoginView);
        MapManager.Instance.LoadMap(user.GetMapId().ToInt(), force: false);
        return true;
    }

    static async Task<bool> CheckResp(int? err)
    {
        if (err == 0) return true;
        await moduleView.ShowNetError(err);
        if (err == ErrorCodes.WRONG_TICKET) PlatformManager.Instance.PlatformSDK.SDKLogout();
        return false;
    }

    // ---- for developers

    public void RequestQMDebugLogin(int index)
    {
        if (accountInput is not { Text: { Length: > 0 } name }) ConfirmView.Show("提示", "请输入用户名", oneBtn: true);
        else RequestQMLogin(name, index).Forget();
    }

    [ForScripts] public void RequestDebugLogin(ServerConfig server)
    {
        if (Preferences.GetInt(UserAgreementView.ANSWER) == 1) RequestQMLogin(accountInput?.Text ?? "", 0).Forget();
        else GUIManager.Instance.ShowLayout(LayoutType.UserAgreementView);
    }

    [ForScripts] public void CheckServerTpl(int index) => moduleUser.CheckServerTpl(index).Forget();
}
