namespace Town;

// Which windows are open, and which lies above which.
public partial class GUIManager
{
    /// <summary>Main menus and the labels of the map lie below it, the first window above.</summary>
    public bool hasViewOpen() => visiable_layouts.Count > 0 || gui_request_queue.Count > 0;

    /// <summary>
    /// For good news that nobody has asked for: each comes alone, when no window and no story is in the way and the hand rests, so that it
    /// is read and takes no tap that was meant for the town.
    /// </summary>
    /// <param name="rest">Seconds since the hand did something.</param>
    public Task WhenFree(Action tell, float rest = 2) => Tell(tell, UNREAD, () => IsCalm(rest) && HUDController is not { IsTelling: true });

    /// <summary>
    /// For news that belongs to what the player has just done: it comes at once, or as soon as the window or the talk about it has ended,
    /// or when he pauses, never across the next thing he does. Banners may lie below, and the list of tasks between two thanks: nobody who
    /// has just opened it is kept from the first.
    /// </summary>
    public Task AtOnceOrLater(Action tell)
    {
        const float AT_ONCE = 4, UP = 0.3f, PAUSE = 5;
        double freeSince = Clock.Time;
        return Tell(tell, UNREAD, () =>
        {
            if (!IsFree(overThanks: true)) freeSince = Clock.Time;
            else if (Clock.Time < freeSince + AT_ONCE
                    ? Clock.Time >= InputManager.Instance.LastTouch + UP
                    : InputManager.Instance.HasRested(PAUSE) && !IsWorking)
                return true;
            return false;
        });
    }

    /// <summary>For what needs the player's eyes: he is at home, has nothing under way, and has let go of the mouse for a while.</summary>
    public Task WhenIdle(Action ask) => Tell(ask, UNASKED, () => IsIdle);

    /// <summary>
    /// For windows that nobody has asked for, and that want something: money, praise, a look at prizes. The player has enjoyed something
    /// since he came, and the last of them was a while ago.
    /// </summary>
    /// <param name="isTime">What it waits for besides.</param>
    public Task WhenWelcome(Action ask, Func<bool>? isTime = null) => Tell(() =>
    {
        ask();
        if (IsBusy) _welcomeFrom = TimeManager.Instance.GetServerTime() + PEACE; // it is on its way to the screen
    }, UNASKED, () => IsWelcome && isTime?.Invoke() != false);

    public bool IsWelcome => IsIdle && TimeManager.Instance.GetServerTime() >= _welcomeFrom && ZOZire.moduleUser.HasGrown;

    /// <summary>Seconds.</summary>
    const int PEACE = 300;

    int _welcomeFrom;

    public bool IsIdle
    {
        get
        {
            const float REST = 6, THINKS = 30;
            return IsCalm(HUDController?.HasSelection == true ? THINKS : REST)
                && ZOZire.moduleMap.IsHomeMap() && !ZOZire.moduleOtherUser.Viewing && !GuideArrow.IsLeading && !IsWorking;
        }
    }

    static bool IsWorking => MapManager.Instance.CurPlayerGameobject is { IsMining: true };

    async Task Tell(Action tell, float unread, Func<bool> isTime)
    {
        const int LOOK_AGAIN_MS = 300;
        while (!isTime()) await ZOZire.Delay(LOOK_AGAIN_MS);
        _unread = unread;
        tell();
        if (!IsBusy) _unread = 0; // nothing is on its way to the screen
    }

    /// <summary>The next window to open comes by itself: for so many seconds it doesn't answer.</summary>
    float _unread;

    bool IsCalm(float rest) => InputManager.Instance.HasRested(rest) && IsFree();

    public bool IsFree(bool overThanks = false) =>
        !IsBusy && !TaskView.IsPaying
        && !Stacked.Any(window => window.type != MainMenuType && !(overThanks && window is BannerWindow or TaskView { HasPaid: true }))
        // Something in the hand, or being looked at, or the way to another map.
        && !all_layouts.Values.Any(static data =>
            data.LayoutIntance is (SpeechView or FieldToolView or BuildCostInfoView or SwitchSceneView or ReconnectView) and { isShow: true })
        && !StoryDataManager.Instance.IsCurrentStoryPlaying() && !NpcTalkHudEx.IsHeard
        && csConsoleLayout.Instance is not { Node.Active: true }
        && MapCameraController.instance is not { InputStatus: not MapInputStatus.Normal } && !FogManager.Instance.IsOpening
        && !MapManager.Instance.isBombing && !ZOZire.moduleMap.IsMoleHuntComingOrOpen
        && Clock.Time >= _freeUntil;

    /// <summary>It is on its way to the screen.</summary>
    public bool IsComing(LayoutType type) => showing_layouts.Contains(type) && !needclose_layouts.Contains(type);

    /// <param name="excludeHiding">Requests to close something don't count.</param>
    public bool HasViewOpenExceptMainMenu(bool excludeHiding = false)
    {
        var menu = MainMenuType;
        return Stacked.Any(window => window.type != menu)
            || gui_request_queue.Any(request => request.type != menu && (request.is_show || !excludeHiding));
    }

    /// <summary>Something lies over the map. A banner leaves it to the player.</summary>
    public bool IsMapCovered => HasViewOpenExceptMainMenu() && (IsBusy || IsWindowOpen);

    public bool IsWindowOpen => OverMap.Any();

    /// <summary>All that is larger than a banner, and no menu, the topmost first.</summary>
    public IEnumerable<LayoutBase> OverMap => Stacked.Where(window => window.type != MainMenuType && window is not BannerWindow).Reverse();

    public IEnumerable<BannerWindow> Banners => Stacked.OfType<BannerWindow>();

    public bool HasOtherViewOpenNeedHideMainMenu(LayoutType self) => Stacked.Any(window => window.HideMainMenu && window.type != self);

    /// <summary>Some window is still growing to its size: whoever wants to point at a button waits.</summary>
    public bool IsHaveOpenAnimteLayout() => all_layouts.Values.Any(static data => data.LayoutIntance is { is_open_animate: true });

    /// <summary>Shows or hides all stacked windows for a while. They stay open.</summary>
    public void SetLayoutsTempShowStatus(bool isShow, IReadOnlyCollection<LayoutType>? exclude_list = null)
    {
        foreach (var window in Stacked.ToArray())
            if (exclude_list?.Contains(window.type) != true) window.Node.SetActive(isShow);
        ShowTopTitle();
    }

    /// <summary>Where the next window begins. A box that was raised stays above it.</summary>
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

    /// <summary>Two titles in sight are one too many: a window has none as long as another with a title lies above it.</summary>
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
