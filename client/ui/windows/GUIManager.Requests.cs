namespace Town;

// Opening and closing windows. One request runs at a time; others wait, and the next one starts a frame after it has ended. Until all
// are done no tap counts, so a request must always end: errors of a window are logged, and the queue goes on.
public partial class GUIManager
{
    /// <summary>Windows that are still being packed after this time let others go first.</summary>
    const int PATIENCE_MS = 700;

    /// <summary>A closing animation that takes longer has forgotten to say that it is over.</summary>
    const int LONGEST_CLOSING_MS = 3000;

    /// <summary>Seconds in which nobody can have read good news, or an offer, that has just opened:
    /// taps were meant for what was there before.</summary>
    const float UNREAD = 0.5f, UNASKED = 1;

    /// <param name="failed">Called in the place of <paramref name="call_back"/> when the window cannot be made.</param>
    public sealed record GUIRequest(LayoutType type, Action<LayoutBase?>? call_back = null, bool is_show = true, string asset_name = "",
        bool immediately = false, Action? failed = null);

    public readonly Queue<GUIRequest> gui_request_queue = [];

    /// <summary>Types of windows that are about to open, and those of them that are to be closed again at once.</summary>
    readonly HashSet<LayoutType> showing_layouts = [], needclose_layouts = [];

    /// <summary>Those that are still being packed.</summary>
    readonly HashSet<LayoutType> _late = [];

    /// <summary>The open windows that lie above each other, the topmost last.</summary>
    readonly List<Node> visiable_layouts = [];

    bool is_handling_request;
    LayoutType handling_type;

    [ForScripts] public bool IsHandlingRequest() => is_handling_request;

    /// <summary>Whether a window is opening or closing, or will in a moment. Meanwhile no tap counts.</summary>
    public bool IsBusy => is_handling_request || gui_request_queue.Count > 0;

    static bool IsBanner(LayoutType type) => AuthoredFields.TypeOf<BannerWindow>($"{type}") is not null;

    /// <summary>Whether taps on the map don't count now. Banners may come and go while the player works there.</summary>
    public bool IsMapBusy =>
        (is_handling_request && !IsBanner(handling_type)) || gui_request_queue.Any(static request => !IsBanner(request.type));

    /// <summary>Opens a window. The callback gets it, even if it was already open, or null for a type that isn't registered.</summary>
    /// <param name="assetName">Another template for this type. It stays chosen until another is named.</param>
    /// <param name="showAs3D">Whether it stands among models. A window that has to wait for its turn doesn't.</param>
    public void ShowLayout(LayoutType type, Action<LayoutBase?>? call_back = null, string? assetName = null, bool showAs3D = false) =>
        ShowLayout(type, call_back, assetName, showAs3D, null);

    double _freeUntil;

    /// <summary>Holds back good news for some seconds while the player should see the map, for example fog rolling back.</summary>
    public void KeepViewFree(float seconds) => _freeUntil = Math.Max(_freeUntil, Clock.Time + seconds);

    internal void ShowLayout(LayoutType type, Action<LayoutBase?>? call_back, string? assetName, bool showAs3D, Action? failed)
    {
        showing_layouts.Add(type);
        if (is_handling_request)
        {
            gui_request_queue.Enqueue(new(type, call_back, asset_name: assetName ?? "", failed: failed));
            return;
        }
        is_handling_request = true;
        handling_type = type;
        if (GetLayoutData(type) is not { } data)
        {
            SayUnknown(type);
            Guard(type, () => call_back?.Invoke(null));
        }
        else if (data.LayoutIntance is { } open) Guard(type, () => call_back?.Invoke(open));
        else
        {
            if (!string.IsNullOrEmpty(assetName)) data.asset_name = assetName;
            Fetch(data, call_back, showAs3D, failed);
            return;
        }
        showing_layouts.Remove(type);
        EndRequest();
    }

    /// <summary>Gets a window from its pool. If it is still being packed, the player reads that and can go on;
    /// the window opens when it is there.</summary>
    void Fetch(LayoutData data, Action<LayoutBase?>? call_back, bool showAs3D, Action? failed)
    {
        var root = ui_root_;
        var type = data.layout_type;
        string name = data.asset_name;
        bool isThere = false, isLate = false;
        ObjectPoolManager.Instance.GetObject(data.bundle_name, name, window =>
        {
            isThere = true;
            if (root != ui_root_) return;
            if (!isLate) Arrive(data, window, call_back, showAs3D, failed);
            else
            {
                if (window is not null) ObjectPoolManager.Instance.ReturnObject(data.bundle_name, name, window, is_ui: true);
                _late.Remove(type);
                (GetLayoutData(LayoutType.LoginView)?.LayoutIntance as LoginView)?.UpdateLoadingTips(); // they said that it was late
                ShowLayout(type, call_back, name, showAs3D, failed);
            }
        }, is_ui: true);
        if (!isThere && Packing.IsGoingOn(Folders.Content)) LetOthersGoFirst().Forget();

        async Task LetOthersGoFirst()
        {
            await Delay(PATIENCE_MS);
            if (isThere || root != ui_root_) return;
            isLate = true;
            _late.Add(type);
            MissingBundles.SayLate();
            EndRequest();
        }
    }

    void Arrive(LayoutData data, Node? node, Action<LayoutBase?>? call_back, bool showAs3D, Action? failed)
    {
        var type = data.layout_type;
        if (node?.Get<LayoutBase>() is not { } window)
        {
            Log.Error($"UI界面没有挂上对应的脚本{type}"); // its template is missing or names no class
            if (node is not null) ObjectPoolManager.Instance.ReturnObject(data.bundle_name, data.asset_name, node, is_ui: true);
            showing_layouts.Remove(type);
            needclose_layouts.Remove(type);
            EndRequest();
            failed?.Invoke();
            return;
        }
        window.type = type;
        data.SetLayoutInstance(window);
        node.SetParent((data.is_3d || showAs3D ? m_3d_canvas : null) ?? ugui_cache_root, keepPlace: false);
        window.isShow = true;
        window.AnswersFrom = Clock.Time + _unread;
        _unread = 0;
        // A window that opens by itself may find something on the map still selected. A banner leaves the town to the player.
        if (window is { IsStaticDepth: false } and not BannerWindow)
            MapManager.Instance.OrNull()?.SelectResObject(null, show_nearby: true);
        Guard(type, window.TweenAniDefault);
        Guard(type, window.Opened);
        Guard(type, window.OnShow);
        Guard(type, () => call_back?.Invoke(window));
        Guard(type, () => EventManager.Instance.PostEvent(EventConfig.EVENT_UI_SHOW, data));
        if (!window.IsStaticDepth)
        {
            HUDController?.ClearTitle();
            window.KeepDrawingOrders();
            MatchSortingOrder(GetCurMaxDepth(), node);
            visiable_layouts.Add(node);
            ShowTopTitle();
        }
        Guard(type, window.OnMatchSortingOrderFinish);
        is_handling_request = false;
        showing_layouts.Remove(type);
        if (needclose_layouts.Remove(type) || (moduleView.IsOnTitle && !OnTitle.Contains(type)))
        {
            Log.Info($"this layout need to be closed!! {type}");
            HideLayout(type, null, immediately: true);
        }
        HandleQueuedRequest().Forget();
        Switch3DCamera();
    }

    /// <summary>Closes a window. The callback isn't called if the window isn't open. One that still waits for its turn to open may open all
    /// the same: <see cref="HideLayouts"/> closes such windows, too.</summary>
    /// <param name="immediately">Without its closing animation.</param>
    public void HideLayout(LayoutType type, Action<LayoutBase?>? callback = null, bool immediately = false)
    {
        if (is_handling_request)
        {
            // Only if there is something to close: each request takes a frame in which no tap counts.
            if (GetLayoutData(type)?.LayoutIntance is not null || showing_layouts.Contains(type))
                gui_request_queue.Enqueue(new(type, callback, is_show: false, immediately: immediately));
            return;
        }
        is_handling_request = true;
        handling_type = type;
        CheckAwaitedBuildings();
        if (GetLayoutData(type) is not { } data)
        {
            SayUnknown(type);
            EndRequest();
            return;
        }
        if (data.LayoutIntance is not { } window)
        {
            if (_late.Contains(type)) needclose_layouts.Add(type);
            EndRequest();
        }
        else
        {
            if (visiable_layouts.Remove(window.Node)) ShowTopTitle();
            if (window.before_hide_func is { } before && !immediately) Close(data, window, before, callback);
            else
            {
                Finish(data, window);
                Guard(type, () => callback?.Invoke(window));
                EndRequest();
            }
        }
        Switch3DCamera();
    }

    /// <summary>Closes those of these windows that are open.</summary>
    public void Hide(params IEnumerable<LayoutType> types)
    {
        foreach (var type in types) HideLayout(type);
    }

    void Close(LayoutData data, LayoutBase window, LayoutBase.BeforeHideFunc before, Action<LayoutBase?>? callback)
    {
        bool isOver = false;
        window.StopListening(); // while it fades nothing in it changes any more
        try { before(End); }
        catch (Exception failure)
        {
            Log.Error($"closing {data.layout_type}", failure);
            End();
        }
        if (!isOver && isDebugVersion) Watch().Forget();

        void End()
        {
            if (isOver || data.LayoutIntance != window) return;
            isOver = true;
            Log.Warning($"hide func call {data.layout_type}");
            Finish(data, window);
            EndRequest();
            Guard(data.layout_type, () => callback?.Invoke(window));
        }

        async Task Watch()
        {
            await Delay(LONGEST_CLOSING_MS);
            if (!isOver && data.LayoutIntance == window)
                Log.Error($"{data.layout_type} hasn't reported that it is closed, so no other window can open");
        }
    }

    void Finish(LayoutData data, LayoutBase window)
    {
        Guard(data.layout_type, window.Closed);
        Guard(data.layout_type, window.OnHide);
        window.StopListening();
        Guard(data.layout_type, () => EventManager.Instance.PostEvent(EventConfig.EVENT_UI_HIDE, data));
        window.RestoreDrawingOrders();
        ObjectPoolManager.Instance.ReturnObject(data.bundle_name, data.asset_name, window.Node, is_ui: true);
        window.isShow = false;
        data.SetLayoutInstance(null);
        Guard(data.layout_type, window.StopAllWaiting);
    }

    /// <summary>Closes every window that is open or about to open, except these.</summary>
    public void HideLayouts(IReadOnlyCollection<LayoutType> exclude_list, bool immediately = true)
    {
        ZOZire.Tell(module => module.OnWindowsClosing(exclude_list)); // may bring the main menu back, which may have to close, too
        foreach (var (type, data) in all_layouts.ToArray())
        {
            if (exclude_list.Contains(type)) continue;
            if (data.LayoutIntance is not null) HideLayout(type, null, immediately);
            // The title screen comes even if a story begins at that moment: there is no connection any more.
            else if (showing_layouts.Contains(type) && type != LayoutType.LoginView) needclose_layouts.Add(type);
        }
    }

    public void HideAll3DView() => Hide(All3DViews);

    /// <summary>Logs a type that isn't registered. A client without content has no windows at all, and nothing to log.</summary>
    void SayUnknown(LayoutType type)
    {
        if (all_layouts.Count > 0) Log.Error($"UI 界面没有注册{type}");
    }

    void EndRequest()
    {
        is_handling_request = false;
        HandleQueuedRequest().Forget();
    }

    /// <summary>Runs the oldest waiting request in the next frame. When that ends, it calls this again for the one after it.</summary>
    async Task HandleQueuedRequest()
    {
        if (gui_request_queue.Count == 0) return;
        await Clock.Delay(1);
        if (is_handling_request || !gui_request_queue.TryDequeue(out var request)) return;
        if (request.is_show) ShowLayout(request.type, request.call_back, request.asset_name, showAs3D: false, request.failed);
        else HideLayout(request.type, request.call_back, request.immediately);
    }

    /// <summary>Checks the buildings that the player is waiting for: something gained in a window may have made one possible.</summary>
    void CheckAwaitedBuildings()
    {
        if (moduleMap is { awaitBuildIds.Count: > 0 } map && HasViewOpenExceptMainMenu()) Guard(handling_type, map.CheckAwaitedBuildings);
    }

    void Switch3DCamera() => m_3d_camera?.SetActive(m_3d_canvas is { Children.Count: > 0 });

    static void Guard(LayoutType type, Action step) => Loop.Guard($"{type}", step);
}
