namespace Town;

/// <summary>A window. Its template has the name of its class. Its static method Show opens it and hands over what it needs.</summary>
public abstract class LayoutBase : ListeningComponent
{
    const float CLOSED_SCALE = 0.9f, POP_TIME = 0.1f;

    /// <summary>Plays the closing animation and then calls <paramref name="hide"/>, exactly once.</summary>
    public delegate void BeforeHideFunc(Action hide);

    [NonSerialized] public LayoutType type;

    /// <summary>Whether it is open.</summary>
    public bool isShow { get => field && this.Exists(); internal set; }

    protected override bool IsInUse => isShow;

    /// <summary>Whether the window pops up when it opens and shrinks when it closes.</summary>
    public bool twn_default;

    /// <summary>Taps before this moment were not meant for it.</summary>
    internal double AnswersFrom;

    public BeforeHideFunc? before_hide_func;

    (Canvas Canvas, int Order)[] _orders = [];
    Repeat? _tick;
    Action? _fill;
    object? _about;
    bool _isOver;

    /// <summary>Whether the opening animation is running.</summary>
    public bool is_open_animate { get; set; }

    /// <summary>Whether the main menu is hidden while this window is open.</summary>
    public virtual bool HideMainMenu => false;

    /// <summary>Whether it keeps the drawing order of its template instead of opening above the other windows.</summary>
    public virtual bool IsStaticDepth => false;

    /// <summary>Whether a tap in it may pay or give something away without a further question,
    /// so that a slow double click must not do it.</summary>
    internal virtual bool MayCost => !IsStaticDepth;

    /// <summary>Whether the main menu returns when it closes. If not, the code that closes it decides what comes next.</summary>
    protected virtual bool BringsMenuBack => true;

    /// <summary>Called when it has opened, just before it gets its data. Subclasses needn't call the base method.</summary>
    public virtual void OnShow() { }

    /// <summary>Called when it has closed. What it has listened to since <see cref="OnShow"/> ends by itself.</summary>
    public virtual void OnHide() { }

    internal void Opened()
    {
        _wrapped = [];
        _isOver = false;
        foreach (var way in WaysOut(hiddenToo: true)) EventListener.Get(way).onClick ??= _ => CloseByHand();
        if (HideMainMenu && !GUIManager.Instance.HasOtherViewOpenNeedHideMainMenu(type)) GUIManager.Instance.HideMainMenu();
        _tick?.Stop();
        _tick = Repeat(UpdatePerSecond, 0, 1);
    }

    internal void Closed()
    {
        _tick?.Stop();
        _fill = null;
        foreach (var list in Node.All<ScrollArea>(inactiveToo: true)) list.WasLeft = true; // those on hidden pages, too
        QuickTaps.IgnoreTapsBelow(Node, makesRoom: IsStaticDepth);
        if (HideMainMenu && BringsMenuBack && !GUIManager.Instance.HasOtherViewOpenNeedHideMainMenu(type))
            GUIManager.Instance.ShowMainMenu();
    }

    /// <summary>Ends what the window and everything in it waits for.</summary>
    internal void StopAllWaiting()
    {
        foreach (var piece in Node.All<Component>(inactiveToo: true)) piece.StopWaiting();
    }

    /// <summary>
    /// The close buttons, and the veil behind the window. They close it unless its class sets another action for them. Their fields are
    /// there for scripts.
    /// </summary>
    IEnumerable<Node> WaysOut(bool hiddenToo) =>
        Node.All<Button>(hiddenToo).Where(static button => button.Sound == "close").Select(static button => button.Node)
            .Append(Node.Find("mask")).OfType<Node>();

    /// <summary>The ribbons with its name.</summary>
    internal IEnumerable<Image> Titles =>
        Node.All<Image>(inactiveToo: true).Where(static image => image.Sprite?.Name.StartsWith("ribbon", StringComparison.Ordinal) == true);

    internal bool IsWayOut(Node node) => WaysOut(hiddenToo: true).Contains(node);

    /// <summary>Called when it opens, then every second.</summary>
    public virtual void UpdatePerSecond() { }

    /// <summary>Called when it has its place above the other windows. Moves the effects in it there, too.</summary>
    public virtual void OnMatchSortingOrderFinish()
    {
        foreach (var effect in Node.All<Particles>(inactiveToo: true))
            effect.Order = (Canvas.Of(effect.Node)?.Order ?? 0) + (effect.Get<RenderOrderOffset>()?.Offset ?? 0);
    }

    public void Hide() => GUIManager.Instance.HideLayout(type);

    /// <summary>Closes the window when an answer is there, unless it is open for something else by then.</summary>
    protected async Task HideAfter(Task answer)
    {
        object? about = _about;
        await answer;
        if (isShow && Equals(_about, about)) Hide();
    }

    /// <summary>Does the same, but leaves the window open if the answer is false or null. Returns the answer.</summary>
    protected async Task<T> HideIf<T>(Task<T> answer)
    {
        object? about = _about;
        var result = await answer;
        if (result is not (null or false) && isShow && Equals(_about, about)) Hide();
        return result;
    }

    /// <summary>Closes the window because what it shows is over,
    /// along with any question that it has just asked. Can be called in every frame.</summary>
    protected void Expire()
    {
        if (_isOver) return;
        _isOver = true;
        TakeBackQuestions();
        Hide();
    }

    /// <summary>Closes the questions that a window has asked because they no longer apply. The window itself stays.</summary>
    protected static void TakeBackQuestions()
    {
        foreach (var question in (LayoutType[])[LayoutType.ConfirmView, LayoutType.CostGemConfirmView, LayoutType.BuyOrderItemView])
            if (GUIManager.Instance.GetLayoutData(question)?.LayoutIntance is not RaisableBox { isTop: true }) // a raised one says why
                GUIManager.Instance.HideLayout(question);
        QuickTaps.IgnoreTapsBelow(Input.Position); // a tap that was meant for the answer must hit nothing below
    }

    /// <summary>What a tap on a close button or the veil does.</summary>
    protected virtual void CloseByHand() => Hide();

    /// <summary>Does the same as a tap on the close button or beside the window;
    /// what is open within it closes first. Windows with neither stay.</summary>
    public void GoBack()
    {
        var within = Node.All<EventListener>().LastOrDefault(static listener => listener.leadsBack);
        if ((within?.Node ?? WaysOut(hiddenToo: false).FirstOrDefault()) is { } way) EventListener.Get(way).ClickByKey();
    }

    public void TweenAniDefault()
    {
        if (!IsStaticDepth) FadeTo(1, POP_TIME, from: 0);
        if (!twn_default) return;
        is_open_animate = true;
        Tweens.Kill(Node);
        Node.LocalScale = new(CLOSED_SCALE);
        Node.Scale(1, POP_TIME).SetEase(Ease.OutBack).OnEnd(() => is_open_animate = false);
        SoundManager.Instance.PlayEffect("layout_open_close");
        before_hide_func = hide =>
        {
            Tweens.Kill(Node);
            FadeTo(0, POP_TIME);
            Node.LocalScale = Vector3.One;
            Node.Scale(CLOSED_SCALE, POP_TIME).SetEase(Ease.InBack).OnEnd(hide);
        };
    }

    /// <summary>The prizes and buttons that appear one after the other, and when the first one does.</summary>
    Node[] _wrapped = [];
    double _unwrapsFrom;

    /// <summary>Whether it shows prizes one after the other before it takes taps.</summary>
    internal bool HasWrappedPrizes => _wrapped is not [];

    /// <summary>Lets one prize after the other jump in, and last of all the buttons.
    /// No tap counts before that, so that nobody closes the window before seeing them.</summary>
    /// <param name="first">Seconds until the first prize.</param>
    protected void Unwrap(IEnumerable<Node> prizes, IEnumerable<Node> buttons, float first = 0.4f)
    {
        const float STEP = 0.12f, GROWS = 0.25f, SEEN = 0.6f;
        _unwrapsFrom = Clock.Time + first;
        Node[] won = [.. prizes], last = [.. buttons];
        foreach (var prize in won) Appear(prize, first += STEP);
        first += SEEN;
        foreach (var button in last) Appear(button, first);
        _wrapped = [.. won, .. last];
        AnswersFrom = Clock.Time + first;

        static void Appear(Node piece, float delay)
        {
            Tweens.Kill(piece);
            piece.LocalScale = Vector3.Zero;
            piece.Scale(1, GROWS).SetEase(Ease.OutBack).SetDelay(delay);
        }
    }

    /// <summary>Handles a tap that comes too early to count. If it hits prizes that are still appearing, all appear at once and taps
    /// count after a short look. Any other window ignores taps a little longer, as the player hasn't seen it yet.</summary>
    internal void TappedTooEarly()
    {
        const float LOOKS = 0.4f;
        if (HasWrappedPrizes && Clock.Time < _unwrapsFrom) return;
        foreach (var piece in _wrapped) piece.Pulse();
        double seen = Clock.Time + LOOKS;
        AnswersFrom = HasWrappedPrizes ? Math.Min(AnswersFrom, seen) : Math.Max(AnswersFrom, seen);
    }

    /// <summary>Fades the whole window together with the veil behind it.</summary>
    protected Tween FadeTo(float alpha, float seconds, float? from = null)
    {
        var whole = Node.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        whole.Alpha = from ?? whole.Alpha;
        return whole.Fade(alpha, seconds);
    }

    /// <summary>Opens the window of this class and fills it as soon as it is there.</summary>
    /// <param name="asset">The template, for types that have several: then always say which.</param>
    /// <param name="about">Which thing it shows, if there are several. What waits for an answer about another one ends, and a late
    /// one doesn't close the window.</param>
    protected static void Open<T>(Action<T>? fill = null, bool showAs3D = false, string? asset = null, object? about = null)
        where T : LayoutBase
    {
        if (!Enum.TryParse(typeof(T).Name, out LayoutType type))
            throw new InvalidOperationException($"add {typeof(T).Name} at the end of LayoutType");
        GUIManager.Instance.ShowLayout(type, window =>
        {
            if (window is not T opened) return;
            if (opened._fill is not null && !Equals(opened._about, about)) opened.StopAllWaiting();
            opened._about = about;
            opened._fill = () => fill?.Invoke(opened);
            opened.FillAgain();
        }, asset, showAs3D);
    }

    /// <summary>Fills the window once more with what it was opened for, as things are now. For windows that only show something.</summary>
    protected void FillAgain() => _fill?.Invoke();

    // A window that is reused gets back the drawing orders of its template, or it would climb with every opening.

    internal void KeepDrawingOrders()
    {
        if (_orders is []) _orders = [.. Node.All<Canvas>(inactiveToo: true).Select(static canvas => (canvas, canvas.Order))];
    }

    internal void RestoreDrawingOrders()
    {
        foreach (var (canvas, order) in _orders)
            if (canvas.Exists()) canvas.Order = order;
        _orders = [];
    }
}
