namespace Town;

/// <summary>Opens windows, boxes and tips for the other parts of the game.</summary>
public sealed partial class ModuleView : ModuleBase
{
    const int AFTER_CALLBACK_MS = 10, POLL_MS = 100;

    /// <summary>Whether the loading window closes at the end of the frame.</summary>
    public bool isHideLoading;

    public override void Init()
    {
        WatchEvent(moduleNet, ModuleNet.EVENT_NET_FAILED, _OnNetFailed);
        WatchEvent(moduleNet, ModuleNet.EVENT_NET_WAITING, _OnNetWaiting);
        WatchEvent(moduleNet, ModuleNet.EVENT_PROTO_ERROR, _OnProtoError);
        Watch<RespServerTimeChange>(_OnServerTimeChange);
    }

    // ---- windows

    /// <summary>Opens a window. The task ends when it is open, or with null if it couldn't be opened.</summary>
    public Task<LayoutBase?> ShowLayout(LayoutType type, Action? callback = null)
    {
        var shown = new TaskCompletionSource<LayoutBase?>();
        GUIManager.Instance.ShowLayout(type, window =>
        {
            callback?.Invoke();
            Finish(window).Forget();
        }, null, showAs3D: false, failed: () => shown.TrySetResult(null));
        return shown.Task;

        async Task Finish(LayoutBase? window)
        {
            await Delay(AFTER_CALLBACK_MS);
            shown.TrySetResult(window);
        }
    }

    /// <summary>Closes a window. The task ends when it has closed, and never if it wasn't open.</summary>
    public Task<LayoutBase?> HideLayout(LayoutType type)
    {
        var hidden = new TaskCompletionSource<LayoutBase?>();
        GUIManager.Instance.HideLayout(type, hidden.SetResult);
        return hidden.Task;
    }

    /// <summary>Waits until a window that is open, or about to open, has closed.</summary>
    public async Task Closed(LayoutType type)
    {
        while (IsOpenOrComing(type)) await Delay(1);
    }

    public bool IsOpenOrComing(LayoutType type) => GetLayout(type) is not null || GUIManager.Instance.IsComing(type);

    /// <summary>The open window of a type.</summary>
    public LayoutBase? GetLayout(LayoutType type) => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance;

    /// <summary>Whether the player has left the game: what it still has to show mustn't open here.</summary>
    public bool IsOnTitle => GetLayout(LayoutType.LoginView) is not null;

    /// <summary>Whether the player has lost the connection, so that no story or greeting may begin before the next login.</summary>
    public bool IsCutOff => isReconnect || IsOnTitle;

    /// <summary>Whether the player is on the title screen, on the way to a map, or without a connection.</summary>
    public bool IsAway => IsOnTitle || GetLayout(LayoutType.SwitchSceneView) is not null || GetLayout(LayoutType.ReconnectView) is not null;

    /// <summary>Opens the loading window before data is requested, or lets it close when the data is there.</summary>
    public void ShowLoadingView(bool isShow)
    {
        isHideLoading = !isShow;
        if (isShow) GUIManager.Instance.ShowLayout(LayoutType.LoadingView);
    }

    /// <summary>Waits for an answer, and shows the loading window meanwhile if it isn't there yet.</summary>
    public async Task<T> Load<T>(Task<T> answer)
    {
        if (answer.IsCompleted) return await answer;
        using (Meanwhile.On(ShowLoadingView)) return await answer;
    }

    // ---- boxes; they take texts, not keys

    /// <summary>Shows a message. The task ends when the player has closed it.</summary>
    public async Task MessageBox(string title, string tips, bool top)
    {
        var answer = new TaskCompletionSource();
        ConfirmView.Show(title, tips, funcOK: answer.SetResult, oneBtn: true, btnOK: UtilsFunc.I18n("ui.ok"), funcCancel: answer.SetResult);
        if (top) _BringConfirmViewTop().Forget();
        await IsAnswered(answer.Task);
        await Delay(AFTER_CALLBACK_MS); // until the box has closed
    }

    [ForScripts] public async Task<bool> ConfirmBox(string title, string tips, bool top) => await Ask(title, tips, top) == true;

    /// <summary>Asks a question. Null if something else than the player has closed it.</summary>
    public async Task<bool?> Ask(string title, string tips, bool top)
    {
        var answer = new TaskCompletionSource<bool>();
        ConfirmView.Show(title, tips, funcOK: () => answer.SetResult(true), btnOK: UtilsFunc.I18n("ui.yes"),
            btnCancel: UtilsFunc.I18n("ui.no"), funcCancel: () => answer.SetResult(false));
        if (top) _BringConfirmViewTop().Forget();
        return await IsAnswered(answer.Task) ? answer.Task.Result : null;
    }

    /// <summary>Waits for the answer, and returns whether there is one: a story or a change of map may close the box without.</summary>
    async Task<bool> IsAnswered(Task answer)
    {
        while (!answer.IsCompleted && IsOpenOrComing(LayoutType.ConfirmView)) await Delay(POLL_MS);
        return answer.IsCompleted;
    }

    async Task _BringConfirmViewTop()
    {
        ConfirmView? box;
        while ((box = GetLayout(LayoutType.ConfirmView) as ConfirmView) is null) await Delay(POLL_MS);
        box.BringTop();
    }

    // ---- short texts over everything

    /// <summary>Shows a short text, unless one with the same key is still being read.</summary>
    public void ShowStaticTips(string text, string key = "default", string color = "FFFFFF") =>
        GUIManager.Instance.HUDController?.AddStaticTips(text, key, color);

    public void ShowStaticTipsWithId(string textId, string key = "default", string color = "FFFFFF") =>
        ShowStaticTips(moduleLang.GetText(textId), key, color);
}
