namespace Town;

/// <summary>A short message that rises and fades, over the map or in the middle of the screen.</summary>
public sealed class hud_tips_info : hud_base
{
    /// <summary>How far above the middle of the screen it appears: the map moves what it talks about to the middle.</summary>
    const float ABOVE_THE_MIDDLE = 330;

    /// <summary>Seconds that it lasts in all, and that it takes to appear and to fade.</summary>
    const float LIFE = 3, COMES = 0.1f, GOES = 0.2f;

    /// <summary>How much longer than that somebody may need to read what is said at once: better a little fast than only half of it.</summary>
    const float HURRY = 1.15f;

    /// <summary>How far it rises, and what stays free between it and the edges of the screen.</summary>
    const float WAY = 60, MARGIN = 24;

    /// <summary>How far below the screen a thing may stand and still show its head there.</summary>
    const float FOOT = 240;

    /// <summary>Bubbles farther off than this belong to something else.</summary>
    const float BESIDE = 60;

    public Text lblTips;

    /// <summary>The part that rises.</summary>
    public Node plate;

    public string Said { get; private set; } = "";

    /// <summary>When the message came, and when its current part appeared.</summary>
    double _saidAt, _since;

    public bool IsFading => Clock.Time - _since > LIFE - GOES;

    /// <summary>Whether the next message with its key may take its place, though not all of its parts have been read.</summary>
    public bool GivesWay => Clock.Time - _saidAt >= LIFE;

    /// <summary>Whether nobody can have read it yet.</summary>
    public bool IsNew => Clock.Time - _saidAt < 0.5f;

    /// <summary>Whether it is a number that something has lost or won.</summary>
    bool IsNumber => Said is ['-' or '+', ..];

    /// <summary>The upper edge of the plate at the end of its way, from this node.</summary>
    float _top;

    string key_ = "", _color = "";
    bool isLogicFollow_;
    int _timer;

    /// <summary>The parts that are still to come: a message that can't be read in one go is shown in several.</summary>
    readonly Queue<string> _parts = [];

    public void SetData(string value, string key, string color) => SetData(Vector3.Zero, value, key, isLogicFollow: false, color);

    public void SetData(Vector3 world_pos, string value, string key, bool isLogicFollow, string color)
    {
        key_ = key;
        isLogicFollow_ = isLogicFollow;
        Said = value;
        _color = color;
        _saidAt = Clock.Time;
        Node.SetActive(true);
        _parts.Clear();
        foreach (string part in value.Contains('<') ? [value] : Reading.Parts(value, LIFE * HURRY)) _parts.Enqueue(part);
        followType = isLogicFollow ? HudFollowType.ByWorldPos : HudFollowType.None;
        worldPos = world_pos;
        if (world_pos == Vector3.Zero) Node.LocalPosition = new(0, ABOVE_THE_MIDDLE, 0);
        else if (!isLogicFollow) Node.Position = world_pos;
        ShowNextPart();
    }

    void ShowNextPart()
    {
        string part = _parts.Dequeue();
        lblTips.Value = _color == "FFFFFF" ? part : $"<color=#{_color}>{part}</color>";
        plate.GetOrAdd<AlphaGroup>().Alpha = 0;
        Live();
        Layouts.Run(); // its size decides where there is room for it
        UpdatePosition();
        _top = float.NaN;
        StandClear();
    }

    void Live()
    {
        _since = Clock.Time;
        var whole = plate.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        whole.Fade(1, COMES).OnComplete(() => whole.Fade(0, GOES).SetDelay(LIFE - COMES - GOES));
        TimerManager.Instance.DestroyTimer(_timer);
        _timer = TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (_parts.Count > 0) ShowNextPart();
            else HideTipsInfo();
        }, LIFE);
    }

    /// <summary>Lets the plate rise as high up as it can without crossing other messages, the title of a window and a counter there,
    /// a banner, a clock below the counters of the menu or, over the map, a bubble.</summary>
    public void StandClear()
    {
        const float GAP = 12;
        var half = plate.Rect.Size / 2;
        float highest = half.Y + WAY, top = highest;
        foreach (var (from, to) in Taken().OrderByDescending(static area => area.To.Y))
            if (from.X < half.X && to.X > -half.X && from.Y < top && to.Y > top - highest - half.Y) top = from.Y - GAP;
        if (_top == top) return;
        _top = top;
        Tweens.Kill(plate);
        plate.LocalPosition = new(0, top - highest, 0);
        plate.LocalMoveY(top - half.Y, LIFE);
    }

    /// <summary>The areas to keep clear of, seen from this node. Other messages rise, too, so what counts is where they will be.</summary>
    IEnumerable<(Vector2 From, Vector2 To)> Taken()
    {
        var windows = GUIManager.Instance;
        var rise = new Vector2(0, WAY);
        if (windows.HUDController is not { } hud) return [];
        var said = hud.FrontPanel.All<hud_tips_info>().Where(other => other != this && other.Node.Active)
            .Select(other => AreaOf(other.plate)).Select(area => (area.From + rise, area.To + rise));
        var titles = windows.OverMap.SelectMany(static window => window.Titles).ToArray();
        var counters = titles.SelectMany(static title => title.Node.Parent!.Children).Distinct()
            .Where(static thing => thing.Active && thing.Get<Slider>() is not null);
        bool isAboveThing = !isLogicFollow_ && worldPos != Vector3.Zero; // further down it would cover what it is about
        var menu = windows.IsWindowOpen || isAboveThing ? null : moduleView.GetLayout(windows.MainMenuType) as MainMenuBase;
        bool isOverMap = isLogicFollow_ && !IsNumber;
        List<Image> speech = isOverMap ? hud.TalkPanel.All<Image>() : [], bubbles = isOverMap ? hud.Node.All<Image>() : [];
        return
        [
            .. said,
            .. titles.Concat(speech).Where(static image => image.IsRunning).Select(image => AreaOf(image.Node)),
            .. counters.Select(AreaOf),
            .. windows.Banners.Select(banner => AreaOf(banner.bg)),
            .. menu?.Clocks.Select(AreaOf) ?? [],
            .. bubbles.Where(static image => image.IsRunning).Select(image => AreaOf(image.Node))
                .Where(static area => MathF.Abs(area.From.X + area.To.X) < 2 * BESIDE)
        ];

        (Vector2 From, Vector2 To) AreaOf(Node thing) =>
            (Node.ToLocal(thing.Rect.WorldCorners[0]).xy(), Node.ToLocal(thing.Rect.WorldCorners[2]).xy());
    }

    /// <summary>Keeps all of the message on the screen, even if its place is at an edge.</summary>
    public override void UpdatePosition()
    {
        base.UpdatePosition();
        if (GUIManager.Instance.ugui_cache_root?.Rect.Area is not var (from, to)) return;
        var place = Node.LocalPosition;
        var half = plate.Rect.Size / 2 + new Vector2(MARGIN);
        // The menu is away while somebody places things.
        float menu = isLogicFollow_ && MapCameraController.instance.OrNull()?.CurEditingObj is null ? HUDController.TOP_ROWS : 0;
        if (place.X < from.X - half.X || place.X > to.X + half.X || to.X - from.X < 2 * half.X || place.Y > to.Y + half.Y
                || place.Y < from.Y - FOOT)
            return;
        Node.LocalPosition = place with
        {
            X = Math.Clamp(place.X, from.X + half.X, to.X - half.X),
            Y = Math.Clamp(place.Y, from.Y + half.Y, to.Y - menu - WAY - half.Y)
        };
    }

    public void HideTipsInfoNow()
    {
        TimerManager.Instance.DestroyTimer(_timer);
        HideTipsInfo();
    }

    public void HideTipsInfo()
    {
        if (!this.Exists()) return;
        if (GUIManager.Instance.HUDController is { } hud)
            if (isLogicFollow_) hud.DeleteTips(key_);
            else
            {
                hud.DeleteStaticTips(key_);
                hud.DeleteStayTips(key_);
            }
        ObjectPoolManager.Instance.ReturnObject("layout", "hud_tips_info", Node, is_ui: true);
    }
}
