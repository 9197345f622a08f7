namespace Town;

// Which windows are open, and which lies above which.
public partial class GUIManager
{
    /// <summary>Whether any window other than a main menu is open, or a request to open or close one is waiting.</summary>
    public bool hasViewOpen() => visiable_layouts.Count > 0 || gui_request_queue.Count > 0;

    /// <summary>
    /// Shows good news that the player hasn't asked for. Each piece waits until no window or story is in the way and the hand rests, so
    /// that it is read and doesn't catch a tap meant for the town. In somebody else's town it waits until the player is back: most of it
    /// leads to something of their own.
    /// </summary>
    /// <param name="rest">Seconds that must have passed since the player's last touch.</param>
    public Task WhenFree(Action tell, float rest = 2) =>
        RunWhen(tell, UNREAD, () => IsCalm(rest) && !moduleOtherUser.Viewing && HUDController is not { IsTelling: true });

    /// <summary>
    /// Shows news about what the player has just done: at once, or as soon as the window or talk about it has ended, or when the player
    /// pauses, but never in the middle of the next thing they do. Banners may lie below, and so may the list of tasks between two rewards,
    /// but not before the first one: that would keep the player from it.
    /// </summary>
    public Task AtOnceOrLater(Action tell)
    {
        const float AT_ONCE = 4, UP = 0.3f, PAUSE = 5;
        double freeSince = Clock.Time;
        return RunWhen(tell, UNREAD, () =>
        {
            if (!IsFree(overThanks: true)) freeSince = Clock.Time;
            else if (Clock.Time < freeSince + AT_ONCE
                    ? Clock.Time >= InputManager.Instance.LastTouch + UP
                    : InputManager.Instance.HasRested(PAUSE) && !IsWorking)
                return true;
            return false;
        });
    }

    /// <summary>Keeps what the player has won in a window until that shows it. If he leaves before, he sees it as soon as nothing is in the
    /// way.</summary>
    /// <returns>Shows it at once. It is shown only once.</returns>
    public Action HereOrLater(Action show)
    {
        bool isSeen = false;
        WhenFree(Show).Forget();
        return Show;

        void Show()
        {
            if (isSeen) return;
            isSeen = true;
            show();
        }
    }

    /// <summary>Waits until the player can look at something new:
    /// at home, with nothing under way, and with the hand at rest for a while.</summary>
    public Task WhenIdle(Action ask) => RunWhen(ask, UNASKED, () => IsIdle);

    /// <summary>
    /// Opens a window that the player hasn't asked for and that wants something: money, praise, a look at prizes. It waits until something
    /// has gone well since the game began, and the last such window was a while ago.
    /// </summary>
    public Task WhenWelcome(Action ask) => RunWhen(() =>
    {
        ask();
        if (IsBusy) _welcomeFrom = Now + PEACE; // a window is about to open
    }, UNASKED, () => IsWelcome);

    public bool IsWelcome => IsIdle && Now >= _welcomeFrom && moduleUser.HasGainedExperience;

    /// <summary>Seconds between two windows that want something.</summary>
    const int PEACE = 300;

    int _welcomeFrom;

    public bool IsIdle
    {
        get
        {
            const float REST = 6, THINKS = 30;
            return IsCalm(HUDController?.HasSelection == true ? THINKS : REST)
                && moduleMap.IsAtHome && !GuideArrow.IsLeading && !IsWorking
                && moduleTask is { fingerAniBuildingId: 0, isNeedFingerAni: false }; // a finger at the menu goes with it
        }
    }

    static bool IsWorking => MapManager.Instance.CurPlayerGameobject is { IsMining: true };

    /// <summary>Waits for the right moment. If another player signs in before that, it is cancelled, as the news was for the last one.
    /// </summary>
    async Task RunWhen(Action tell, float unread, Func<bool> isTime)
    {
        const int LOOK_AGAIN_MS = 300;
        string player = moduleUser.userId;
        while (!isTime())
        {
            await Delay(LOOK_AGAIN_MS);
            if (player != "" && moduleUser.userId is not "" and var now && now != player) throw new OperationCanceledException();
        }
        _unread = unread;
        tell();
        if (!IsBusy) _unread = 0; // no window is about to open
    }

    /// <summary>Seconds in which the next window to open ignores taps, because it opens by itself.</summary>
    float _unread;

    bool IsCalm(float rest) => InputManager.Instance.HasRested(rest) && IsFree();

    public bool IsFree(bool overThanks = false)
    {
        return !IsBusy && !TaskView.IsPaying && !Stacked.Any(IsInTheWay) && !IsPlayerOccupied && !IsSomebodyTalking && !IsMapInUse
            && Clock.Time >= _freeUntil;

        bool IsInTheWay(LayoutBase window) =>
            window.type != MainMenuType && !(overThanks && window is BannerWindow or TaskView { HasPaid: true });
    }

    /// <summary>Whether the player holds or looks at something, or another map is loading.</summary>
    bool IsPlayerOccupied => all_layouts.Values.Any(static data =>
        data.LayoutIntance is (BubbleView or FieldToolView or BuildCostInfoView or SwitchSceneView or ReconnectView) and { isShow: true });

    static bool IsSomebodyTalking => StoryDataManager.Instance.IsCurrentStoryPlaying() || NpcTalkHudEx.IsSpeaking;

    static bool IsMapInUse =>
        csConsoleLayout.Instance is { Node.Active: true } || MapCameraController.instance is { InputStatus: not MapInputStatus.Normal }
        || FogManager.Instance.IsOpening || MapManager.Instance.isBombing || moduleMap.IsMoleHuntComingOrOpen;

    /// <summary>Whether a window is about to open.</summary>
    public bool IsComing(LayoutType type) => showing_layouts.Contains(type) && !needclose_layouts.Contains(type);

    /// <summary>Whether an open window is about to close.</summary>
    public bool IsGoing(LayoutType type) => gui_request_queue.Any(request => request.type == type && !request.is_show);

    /// <param name="excludeHiding">Requests to close something don't count.</param>
    public bool HasViewOpenExceptMainMenu(bool excludeHiding = false)
    {
        var menu = MainMenuType;
        return Stacked.Any(window => window.type != menu)
            || gui_request_queue.Any(request => request.type != menu && (request.is_show || !excludeHiding));
    }

    /// <summary>Whether something keeps the player from the map. Banners don't.</summary>
    public bool IsMapCovered => HasViewOpenExceptMainMenu() && (IsBusy || IsWindowOpen);

    public bool IsWindowOpen => OverMap.Any();

    /// <summary>The open windows other than the main menu and banners, topmost first.</summary>
    public IEnumerable<LayoutBase> OverMap => Stacked.Where(window => window.type != MainMenuType && window is not BannerWindow).Reverse();

    public IEnumerable<BannerWindow> Banners => Stacked.OfType<BannerWindow>();

    public bool HasOtherViewOpenNeedHideMainMenu(LayoutType self) => Stacked.Any(window => window.HideMainMenu && window.type != self);

    /// <summary>Whether a window is still growing to its size, so that its buttons aren't in their places yet.</summary>
    public bool IsHaveOpenAnimteLayout() => all_layouts.Values.Any(static data => data.LayoutIntance is { is_open_animate: true });

    /// <summary>Shows or hides all stacked windows for a while. They stay open, and lists in them stay where they are.</summary>
    public void SetLayoutsTempShowStatus(bool isShow, IReadOnlyCollection<LayoutType>? exclude_list = null)
    {
        foreach (var window in Stacked.ToArray())
        {
            if (exclude_list?.Contains(window.type) == true) continue;
            var inSight = window.Node.All<ScrollArea>();
            window.Node.SetActive(isShow);
            foreach (var list in inSight) list.WasLeft = false;
        }
        ShowTopTitle();
    }

    /// <summary>The drawing order above which the next window begins. A box that was raised stays above it.</summary>
    public int GetCurMaxDepth() =>
        Stacked.LastOrDefault(static window => window is not RaisableBox { isTop: true }) is { } top
            ? GetMaxChildrenPanelDepth(top.Node)
            : DrawingOrder.MENU;

    public int GetMaxChildrenPanelDepth(Node go) =>
        go.All<Renderer>(inactiveToo: true).Select(static renderer => renderer.Order).Append(0).Max();

    /// <summary>Raises all canvases of a window so far that the lowest lies above this order.</summary>
    public static void MatchSortingOrder(int sortingOrder, Node child)
    {
        var canvases = child.All<Canvas>(inactiveToo: true);
        int lowest = canvases.Count == 0 ? int.MaxValue : canvases.Min(static canvas => canvas.Order);
        if (lowest > sortingOrder) return;
        foreach (var canvas in canvases) canvas.Order += sortingOrder + 1 - lowest;
    }

    /// <summary>Hides the title of every window below another one with a title: two titles in sight would be one too many.</summary>
    void ShowTopTitle()
    {
        bool isCovered = false;
        foreach (var window in Stacked.Reverse())
        {
            var titles = window.Titles.ToArray();
            foreach (var title in titles) title.Node.LocalScale = new(isCovered ? 0 : 1);
            isCovered |= Array.Exists(titles, static title => title.Node.Active);
        }
    }

    IEnumerable<LayoutBase> Stacked => visiable_layouts.Select(static node => node.Get<LayoutBase>()).OfType<LayoutBase>();
}
