namespace Town;

// What happens when the connection breaks or the server refuses something.
public partial class ModuleView
{
    public const string EVENT_AUTO_RECONNECT = nameof(EVENT_AUTO_RECONNECT);

    /// <summary>The reason given for the end of a connection when somebody else has signed in with the same account.</summary>
    const string LOGOUT = "logout";

    /// <summary>Whether the game is reconnecting. Results of what the player did before no longer count.</summary>
    public bool isReconnect { get; private set; }

    /// <summary>Tells the player what went wrong. Without a code the server hasn't answered, which the player has to confirm.</summary>
    public async Task ShowNetError(int? err)
    {
        if (err == 0) return;
        if (err is not { } code)
        {
            await MessageBox(UtilsFunc.I18n(CommonTexts.SERVICE), UtilsFunc.I18n(CommonTexts.NO_ANSWER), top: true);
            return;
        }
        string id = $"{Math.Abs((long)code)}";
        if (moduleUser?.auth?.ignoreErrors?.Contains(Math.Abs(code)) != true) ModuleSDK.BuglyReport(QMConfig.RECEIVE_ERROR_CODE, $"{code}");
        string text = moduleLang.GetText(id);
        ShowStaticTips(code > 0 || text == id || text == "" ? moduleLang.FormatText(CommonTexts.TROUBLE, code) : $"{text}({code})",
            "NetError");
    }

    /// <summary>Returns to the login window, wherever the player is.</summary>
    public async Task ShowLoginView()
    {
        moduleNet.Disconnect();
        MapManager.Instance.OrNull()?.StopLoading();
        if (GetLayout(LayoutType.LoginView) is LoginView open)
        {
            open.Restore();
            return;
        }
        await ShowLayout(LayoutType.LoginView);
        await StoryDataManager.Instance.ForceEndCurrentStory();
        CloseConsole();
        GUIManager.Instance.HideLayouts([LayoutType.LoginView]);
    }

    /// <summary>Signs in again behind a still picture and returns to the player's map. Does nothing while that is under way.</summary>
    public async Task _Reconnect()
    {
        if (isReconnect) return;
        isReconnect = true;
        try { await Reconnect(); }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error("reconnecting", failure);
            await ShowNetError(null);
            await ShowLoginView();
        }
        finally { isReconnect = false; }
    }

    async Task Reconnect()
    {
        Log.Info("reconnect to game server...\n");
        DispatchEvent(EVENT_AUTO_RECONNECT);
        MapManager.Instance.OrNull()?.StopLoading(); // its end would uncover the town too early
        await ShowLayout(LayoutType.ReconnectView);
        await StoryDataManager.Instance.ForceEndCurrentStory();
        CloseConsole();
        (GetLayout(LayoutType.ConsoleView) as ConsoleView)?.Clear(); // calling off its change would open a window over the new map
        if (GetLayout(LayoutType.ReconnectView) is null) await ShowLayout(LayoutType.ReconnectView);
        GUIManager.Instance.HideLayouts([LayoutType.ReconnectView]);
        while (GUIManager.Instance.IsBusy) await Delay(AFTER_CALLBACK_MS); // closing windows still use the data cleared next
        MapManager.Instance.OrNull()?.NoticeActorCancelMine();
        MapManager.Instance.OrNull()?.SelectResObject(null, show_nearby: true);

        var user = moduleUser;
        user.ClearAllManager();
        if (!await Check(await user.Auth(user.ticket, user.urlIndex)) || !await Check(await user.Login())) return;
        if (!await ZOZire.GameInit(null))
        {
            // If the line broke, the player reads that first: see OnNetFailed.
            if (moduleNet.isConnected) await ShowLoginView();
            return;
        }
        Log.Info("~~~~~~~~ LoadMap: Show SwitchSceneView");
        MapManager.Instance.LoadMap(user.GetMapId().ToInt(), force: false);
    }

    async Task<bool> Check(int? err)
    {
        if (err == 0) return true;
        await ShowNetError(err);
        await ShowLoginView();
        if (err == ErrorCodes.WRONG_TICKET) PlatformManager.Instance.PlatformSDK.SDKLogout();
        return false;
    }

    /// <summary>Puts back whatever is in hand, also while it is being stored and has no bar.</summary>
    public static void CloseConsole()
    {
        if (csConsoleLayout.Instance is { Node.Active: true } console) console.HideConsole();
        if (MapCameraController.instance.OrNull() is { InputStatus: not MapInputStatus.Normal } hand) hand.CancelBuilding();
    }

    // ---- what the connection says

    void _OnNetFailed(string name, object?[] param) => OnNetFailed(param is [string reason, ..] ? reason : "").Forget();

    async Task OnNetFailed(string reason)
    {
        if (moduleUser is not { gameInited: true }) return;
        if (moduleMap.hasEntered && reason != LOGOUT)
        {
            await _Reconnect();
            return;
        }
        GUIManager.Instance.HideAll3DView();
        Input.UnblockAll();
        if (reason == LOGOUT) await MessageBox(UtilsFunc.I18n(CommonTexts.SERVICE), UtilsFunc.I18n("ui.login.elsewhere"), top: true);
        else await ShowNetError(null);
        await ShowLoginView();
    }

    void _OnProtoError(string name, object?[] param) => OnProtoError(Json.Read<RespBase>(param[0] as JObject)).Forget();

    async Task OnProtoError(RespBase? reply)
    {
        if (reply is null || moduleUser is not { gameInited: true }) return;
        if (moduleMap.IsSentAway && reply.op != "enterMap") return; // the player is about to read that
        await ShowNetError(reply.err);
        if (reply.op == "enterMap") await ShowLoginView();
        else if (!GUIManager.Instance.hasViewOpen()) GUIManager.Instance.ShowMainMenu();
    }

    void _OnNetWaiting(string name, object?[] param) { }

    /// <summary>Reconnects when the server's clock has been changed, as every countdown would be wrong.
    /// While that is under way, the new connection already has the new time.</summary>
    void _OnServerTimeChange(JObject? body)
    {
        if (isReconnect) return;
        moduleNet.Disconnect();
        _Reconnect().Forget();
    }
}
