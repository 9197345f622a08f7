namespace Town;

/// <summary>One jar of the sorting puzzle. It only shows what the game has already decided, so several can pour at once.
/// A jar that has to wait for a busy one hangs over it, tilted, until it is its turn.</summary>
public sealed class WaterSortBottleItem : Component
{
    public enum Status { Idle, FadeIn, MovePos, MoveUp, UpWait, MoveDown, MovePour, PourReady, RunPour, BackPour, WaitPour,
        GetPour, RunPlug, Finish }

    const float RAISED = 86, ASIDE = 20, LIFT = 0.2f, POUR = 0.6f, BACK = 0.3f, CALM = 1.5f;

    /// <summary>How full a jar looks with 1, 2 … units in it, and the degrees at which it begins to pour, the fullest jar first.</summary>
    static readonly float[] Levels = [0.25f, 0.42f, 0.58f, 0.74f], Tilts = [49, 63, 70, 75];

    /// <summary>How much higher a jar hangs to pour with 1, 2 … units in it.</summary>
    static readonly float[] Heights = [4.8f, 3.9f, 2.8f, 0.6f];

    public Image imgWater, imgPour;
    public Node imgPlug, effectDone;

    readonly Queue<WaterSortBottleItem> _queue = [];
    readonly Material _water = new("Liquid"), _stream = new("Stream");
    Color[] colors = [];

    /// <summary>How many units are seen in it now.</summary>
    int colorNum;

    /// <summary>How many jars are on their way here, waiting above or pouring.</summary>
    int _coming;
    float _progress, _strength;
    Vector2 _initPos;
    Tween? _calming, _shiver;

    /// <summary>Its place in the level.</summary>
    public int Index { get; private set; } = -1;

    public Status State { get; private set; }

    AlphaGroup Whole => Node.GetOrAdd<AlphaGroup>();

    public bool CanMoveUp => State is Status.Idle or Status.MoveDown && colorNum > 0;

    public bool CanMoveDown => State is Status.MoveUp or Status.UpWait;

    /// <summary>Whether it can pour. Quick players needn't wait until it hangs still.</summary>
    public bool CanProvide => CanMoveDown && colorNum > 0;

    public bool CanReceive => State is Status.Idle or Status.WaitPour or Status.GetPour;

    /// <summary>Whether it is at rest, on the shelf or raised.</summary>
    public bool CanReward => State is Status.Idle or Status.UpWait or Status.Finish;

    /// <summary>Whether a tap at this point means the jar. Its place on the shelf stays its own while it pours elsewhere.</summary>
    public bool IsAt(Vector2 point) =>
        MathF.Abs(point.X - _initPos.X) < Node.Rect.Width / 2 && point.Y > _initPos.Y - Node.Rect.Height
        && point.Y < _initPos.Y + (CanMoveDown ? RAISED : 0);

    protected override void OnCreated()
    {
        imgWater.Material = _water;
        imgPour.Material = _stream;
        _water.SetFloats("_Progs", Levels);
        var stream = imgPour.Node.Rect.Size;
        _stream.SetVector("_ImageRect", new(0, 0, stream.X, stream.Y));
        _stream.SetFloat("_MaxHeight", stream.Y); // it ends at the water
        Node.Rect.Pivot = new(0.5f, 0.96f); // it turns about its mouth
    }

    protected override void Update()
    {
        float angle = Node.LocalAngles.Z;
        _water.SetFloat("_Angle", angle > 180 ? angle - 360 : angle);
        _water.SetFloat("_Progress", _progress);
        _water.SetFloat("_ColorNum", colorNum);
        _water.SetFloat("_Strength", _strength);
        if (_strength > 0) _water.SetFloat("_Phase", (float)(Clock.Time % 60)); // a jar at rest needn't be repainted
        if (imgPour.Node.Active) _stream.SetFloat("_Progress", _progress * imgWater.Node.Rect.Height / imgPour.Node.Rect.Height);
    }

    public WaterSortBottleItem Init(ModuleWaterSort.WaterSortData data, int index, Vector2 pos)
    {
        Node.SetActive(true);
        foreach (var part in (EngineObject[])[Node, Whole, this, imgPlug.GetOrAdd<AlphaGroup>()]) Tweens.Kill(part);
        _calming?.Kill();
        _queue.Clear();
        Index = index;
        _initPos = pos;
        _coming = 0;
        _strength = 0;
        colorNum = data.GetWaterCount(index);
        colors = [.. Enumerable.Range(0, ModuleWaterSort.WaterCount).Select(unit => data.GetWaterColor(index, unit) with { A = 1 })];
        ShowColors();
        _progress = LevelOf(colorNum);
        Node.LocalAngles = default;
        Node.LocalScale = Vector3.One;
        Node.Rect.AnchoredPosition = pos;
        Whole.Alpha = 1;
        Node.SiblingIndex = index + 1;
        SetStatus(IsFinish() ? Status.Finish : Status.Idle);
        imgPlug.SetActive(IsFinish());
        imgPlug.GetOrAdd<AlphaGroup>().Alpha = 1;
        imgPour.Node.SetActive(false);
        effectDone.SetActive(false);
        return this;
    }

    public bool IsFinish() => colorNum == colors.Length && Array.TrueForAll(colors, color => color == colors[0]);

    static float LevelOf(int units) => units > 0 ? Levels[Math.Min(units, Levels.Length) - 1] : 0;

    static float TiltOf(int units) => units > 0 ? Tilts[^Math.Min(units, Tilts.Length)] : 90;

    void ShowColors() => _water.SetColors("_Colors", [.. colors]);

    void SetStatus(Status status)
    {
        State = status;
        switch (status)
        {
            case Status.Idle or Status.RunPlug or Status.Finish: Ripple(0, CALM); break;
            case Status.MoveUp: Ripple(1, LIFT); break;
            case Status.GetPour: Ripple(2, 0.1f); break;
            case Status.RunPour: _calming?.Kill(); _strength = 0; break;
        }
    }

    void Ripple(float to, float seconds)
    {
        _calming?.Kill();
        _calming = _strength == to ? null : Tweens.Value(this, seconds, () => _strength, value => _strength = value, to);
    }

    // ---- chosen, or pushed aside by a new jar

    public void MoveUp()
    {
        if (!CanMoveUp) return;
        Move(_initPos + Vector2.UnitY * RAISED, LIFT, Status.MoveUp, () => SetStatus(Status.UpWait));
        Node.SetAsLast();
        SoundManager.Instance.PlayEffect("pick_up");
    }

    public void MoveDown()
    {
        if (CanMoveDown) Move(_initPos, LIFT, Status.MoveDown, Rest);
    }

    /// <summary>Says no, and shivers. A jar that pours elsewhere doesn't shiver: it would stay tilted.</summary>
    public void Refuse()
    {
        SoundManager.Instance.PlayEffect("cant_use");
        if (State is >= Status.MovePour and <= Status.BackPour) return;
        _shiver?.Kill(complete: true);
        _shiver = Node.PunchRotation(new(0, 0, 4), 0.3f);
    }

    /// <summary>Moves to a new place on the shelf. A raised jar stays raised.</summary>
    public void MovePos(float time, Vector2 pos)
    {
        if (!CanReward) return;
        var before = State;
        _initPos = pos;
        Move(before == Status.UpWait ? pos + Vector2.UnitY * RAISED : pos, time, Status.MovePos, () => SetStatus(before));
    }

    void Move(Vector2 to, float time, Status meanwhile, Action then)
    {
        Tweens.Kill(Node);
        Node.LocalAngles = default;
        SetStatus(meanwhile);
        Node.AnchorMove(to, time).OnComplete(then);
    }

    public void FadeIn(float delay, float time, Action callback)
    {
        if (State != Status.Idle) return;
        SetStatus(Status.FadeIn);
        Whole.Alpha = 0;
        Whole.Fade(1, time).SetDelay(delay).OnComplete(() =>
        {
            SetStatus(Status.Idle);
            callback();
        });
    }

    void Rest()
    {
        Node.SiblingIndex = Index + 1;
        SetStatus(Status.Idle);
    }

    // ---- a pour

    /// <summary>Lets another jar pour into this one. The game has already allowed it.</summary>
    public void Receive(WaterSortBottleItem from)
    {
        if (!from.CanProvide || !CanReceive) return;
        _coming++;
        if (State == Status.Idle) SetStatus(Status.WaitPour);
        from.ComeOver(this);
    }

    /// <summary>Moves above another jar and tilts. It turns about its own mouth, which stays above the other one's.</summary>
    void ComeOver(WaterSortBottleItem target)
    {
        bool isLeft = _initPos.X <= target._initPos.X;
        Vector2 place = target._initPos
            + new Vector2(isLeft ? -ASIDE : ASIDE, RAISED + Heights[Math.Clamp(colorNum, 1, Heights.Length) - 1]);
        Node.SetAsLast();
        Move(place, LIFT, Status.MovePour, () =>
        {
            SetStatus(Status.PourReady);
            target._queue.Enqueue(this);
            target.ProcessQueue();
        });
        Node.LocalRotate(new(0, 0, isLeft ? -TiltOf(colorNum) : TiltOf(colorNum)), LIFT);
    }

    /// <summary>Lets the next jar in the queue pour, in the order in which they came.</summary>
    void ProcessQueue()
    {
        if (State is not (Status.Idle or Status.WaitPour) || !_queue.TryDequeue(out var from)) return;
        var color = from.colors[from.colorNum - 1];
        int count = 1;
        while (count < from.colorNum && colorNum + count < colors.Length && from.colors[from.colorNum - 1 - count] == color) count++;
        from.PourOut(count, isLeft: from._initPos.X <= _initPos.X);
        TakeIn(count, color, isFromLeft: from._initPos.X <= _initPos.X);
    }

    void PourOut(int count, bool isLeft)
    {
        int left = colorNum - count;
        Tweens.Kill(Node);
        SetStatus(Status.RunPour);
        Node.LocalRotate(new(0, 0, isLeft ? -TiltOf(left) : TiltOf(left)), POUR);
        Tweens.Value(Node, POUR, () => _progress, value => _progress = value, LevelOf(left)).OnComplete(() =>
        {
            colorNum = left;
            SetStatus(Status.BackPour);
            Node.LocalRotate(default, BACK);
            Node.AnchorMove(_initPos, BACK).OnComplete(Rest);
        });
    }

    void TakeIn(int count, Color color, bool isFromLeft)
    {
        for (int unit = 0; unit < count; unit++) colors[colorNum + unit] = color;
        ShowColors();
        colorNum += count;
        SetStatus(Status.GetPour);
        imgPour.Node.SetActive(true);
        _stream.SetColor("_WaterColor", color);
        _stream.SetFloat("_FromLeft", isFromLeft ? -1 : 1);
        SoundManager.Instance.PlayEffect("water");
        Tweens.Value(Node, POUR, () => _progress, value => _progress = value, LevelOf(colorNum)).OnComplete(() =>
        {
            imgPour.Node.SetActive(false);
            _coming--;
            if (IsFinish()) Cork();
            else if (_coming == 0) Rest();
            else
            {
                SetStatus(Status.WaitPour); // it stays in place for the next one
                ProcessQueue();
            }
        });
    }

    void Cork()
    {
        var plug = imgPlug.GetOrAdd<AlphaGroup>();
        SetStatus(Status.RunPlug);
        Node.SiblingIndex = Index + 1;
        imgPlug.SetActive(true);
        effectDone.SetActive(true);
        effectDone.PunchScale(new(0.4f), 0.5f);
        SoundManager.Instance.PlayEffect("item_finish");
        plug.Alpha = 0;
        plug.Fade(1, 1).SetDelay(0.5f);
        Tweens.Call(Node, 2, () =>
        {
            effectDone.SetActive(false);
            SetStatus(Status.Finish);
        });
    }
}
