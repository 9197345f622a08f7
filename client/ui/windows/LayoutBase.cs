namespace Town;

/// <summary>A window. Its template bears the name of its class; static openers named Show hand over what it needs.</summary>
public abstract class LayoutBase : ListeningComponent
{
    const float CLOSED_SCALE = 0.9f, POP_TIME = 0.1f;

    /// <summary>Plays the closing animation and then calls <paramref name="hide"/>, exactly once.</summary>
    public delegate void BeforeHideFunc(Action hide);

    [NonSerialized] public LayoutType type;

    /// <summary>It is open. Answers that come late look here first.</summary>
    public bool isShow { get => field && this.Exists(); internal set; }

    /// <summary>The window pops up and shrinks away.</summary>
    public bool twn_default;

    /// <summary>Taps before this moment were not meant for it.</summary>
    internal double AnswersFrom;

    public BeforeHideFunc? before_hide_func;

    (Canvas Canvas, int Order)[] _orders = [];
    Repeat? _tick;
    Action? _fill;
    bool _isOver;

    /// <summary>The opening animation runs.</summary>
    public bool is_open_animate { get; set; }

    /// <summary>The main menu leaves while this window is open.</summary>
    public virtual bool HideMainMenu => false;

    /// <summary>It lies where its template says, never above other windows.</summary>
    public virtual bool IsStaticDepth => false;

    /// <summary>A tap in it may pay, or give something away, and nothing asks after that: a slow double click must not do it.</summary>
    internal virtual bool MayCost => !IsStaticDepth;

    /// <summary>False: whoever closes it decides what comes next.</summary>
    protected virtual bool BringsMenuBack => true;

    /// <summary>It is open; what its opener hands over comes right after. Nobody has to call this one.</summary>
    public virtual void OnShow() { }

    /// <summary>It has closed. What it listens to since <see cref="OnShow"/> ends by itself.</summary>
    public virtual void OnHide() { }

    internal void Opened()
    {
        (_wrapped, _isOver) = ([], false);
        foreach (var way in WaysOut(hiddenToo: true)) EventListener.Get(way).onClick ??= _ => CloseByHand();
        if (HideMainMenu && !GUIManager.Instance.HasOtherViewOpenNeedHideMainMenu(type)) GUIManager.Instance.HideMainMenu();
        _tick?.Stop();
        _tick = Repeat(UpdatePerSecond, 0, 1);
    }

    internal void Closed()
    {
        _tick?.Stop();
        _fill = null;
        QuickTaps.SpareBelow(Node, makesRoom: IsStaticDepth);
        if (HideMainMenu && BringsMenuBack && !GUIManager.Instance.HasOtherViewOpenNeedHideMainMenu(type))
            GUIManager.Instance.ShowMainMenu();
    }

    /// <summary>
    /// The close buttons, and the veil behind the window. They close it unless its class gives them another tap. Their fields are there
    /// for scripts.
    /// </summary>
    IEnumerable<Node> WaysOut(bool hiddenToo) =>
        Node.All<Button>(hiddenToo).Where(static button => button.Sound == "close").Select(static button => button.Node)
            .Append(Node.Find("mask")).OfType<Node>();

    /// <summary>The ribbons with its name.</summary>
    internal IEnumerable<Image> Titles =>
        Node.All<Image>(inactiveToo: true).Where(static image => image.Sprite?.Name.StartsWith("ribbon", StringComparison.Ordinal) == true);

    internal bool IsWayOut(Node node) => WaysOut(hiddenToo: true).Contains(node);

    /// <summary>At once when it opens, then every second.</summary>
    public virtual void UpdatePerSecond() { }

    /// <summary>It has its place above the others: effects in it follow.</summary>
    public virtual void OnMatchSortingOrderFinish()
    {
        foreach (var effect in Node.All<Particles>(inactiveToo: true))
            effect.Order = (Canvas.Of(effect.Node)?.Order ?? 0) + (effect.Get<RenderOrderOffset>()?.Offset ?? 0);
    }

    public void Hide() => GUIManager.Instance.HideLayout(type);

    /// <summary>What it shows is over, and so is whatever it has just asked about it. It may find that out in every frame.</summary>
    protected void Expire()
    {
        if (_isOver) return;
        _isOver = true;
        TakeBackQuestions();
        Hide();
    }

    /// <summary>For a window that stays, though what it has asked about is over.</summary>
    protected static void TakeBackQuestions()
    {
        foreach (var question in (LayoutType[])[LayoutType.ConfirmView, LayoutType.CostGemConfirmView, LayoutType.BuyOrderItemView])
            if (GUIManager.Instance.GetLayoutData(question)?.LayoutIntance is not RaisableBox { isTop: true }) // why he is sent away
                GUIManager.Instance.HideLayout(question);
        QuickTaps.SpareBelow(Input.Position); // whoever was about to answer means nothing below
    }

    /// <summary>What a tap on a close button or the veil does.</summary>
    protected virtual void CloseByHand() => Hide();

    /// <summary>The same as a tap on the close button, or beside the window; what is open within it goes first. Some have neither, and stay.</summary>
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

    /// <summary>What is or was wrapped, and when the first of it comes out.</summary>
    Node[] _wrapped = [];
    double _unwrapsFrom;

    /// <summary>It has shown what it brings before it answers.</summary>
    internal bool IsPresent => _wrapped is not [];

    /// <summary>For what was won: one prize after the other jumps in, and last of all the buttons. No tap counts before that, so nobody
    /// sends away what he hasn't seen.</summary>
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

    /// <summary>A tap that comes too early to count. Whoever can't wait has all prizes at once, and a moment to see them; in front of
    /// anything else he goes on tapping because he hasn't seen it yet.</summary>
    internal void TappedTooEarly()
    {
        const float LOOKS = 0.4f;
        if (IsPresent && Clock.Time < _unwrapsFrom) return;
        foreach (var piece in _wrapped) piece.Pulse();
        double seen = Clock.Time + LOOKS;
        AnswersFrom = IsPresent ? Math.Min(AnswersFrom, seen) : Math.Max(AnswersFrom, seen);
    }

    /// <summary>All of it together, with the veil behind it.</summary>
    protected Tween FadeTo(float alpha, float seconds, float? from = null)
    {
        var whole = Node.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        whole.Alpha = from ?? whole.Alpha;
        return whole.Fade(alpha, seconds);
    }

    /// <summary>Opens the window of this class and fills it as soon as it is there.</summary>
    /// <param name="asset">The template, for types that have several: then always say which.</param>
    protected static void Open<T>(Action<T>? fill = null, bool showAs3D = false, string? asset = null) where T : LayoutBase
    {
        if (!Enum.TryParse(typeof(T).Name, out LayoutType type))
            throw new InvalidOperationException($"add {typeof(T).Name} at the end of LayoutType");
        GUIManager.Instance.ShowLayout(type, window =>
        {
            if (window is not T opened) return;
            opened._fill = () => fill?.Invoke(opened);
            opened.FillAgain();
        }, asset, showAs3D);
    }

    /// <summary>What its opener has handed over is shown once more, as things are now. For windows that only tell.</summary>
    protected void FillAgain() => _fill?.Invoke();

    // A window that comes from the pool again begins where its template put it, or it would climb with every opening.

    internal void KeepOrders()
    {
        if (_orders is []) _orders = [.. Node.All<Canvas>(inactiveToo: true).Select(static canvas => (canvas, canvas.Order))];
    }

    internal void RestoreOrders()
    {
        foreach (var (canvas, order) in _orders)
            if (canvas.Exists()) canvas.Order = order;
        _orders = [];
    }
}
