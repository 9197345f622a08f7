namespace Town;

/// <summary>
/// Gusts that cross the country now and then: the trees in their way bend and swing back, one after another. A tree is repainted
/// whenever it moves, so only a few do, near the middle of what is seen.
/// </summary>
public sealed class Wind : Component
{
    const int MOST_TREES = 24;
    const float CROSSING = 5, SWAYING = 3; // seconds
    const float REACH = 0.07f;             // of its height
    const float GOLDEN = 0.618034f;        // its multiples are spread evenly, and seem to have no order

    static readonly HashSet<Leafy> Trees = [];

    /// <summary>Seconds from the end of a gust to the next, at least and at most.</summary>
    public float least = 5, most = 12;

    /// <summary>Trees in the way of the current gust, with the seconds until it reaches them.</summary>
    readonly List<(Leafy Tree, float Delay)> _bent = [];
    readonly List<(Leafy Tree, float Beside)> _near = [];
    float _time;
    int _gusts;

    public static void Add(Leafy tree) => Trees.Add(tree);

    public static void Remove(Leafy tree) => Trees.Remove(tree);

    protected override void OnEnabled() => _time = -least;

    protected override void OnDisabled() => Calm();

    protected override void Update()
    {
        float before = _time;
        _time += Clock.Delta;
        if (_time <= 0) return;
        if (before <= 0) Rise();
        foreach (var (tree, delay) in _bent) tree.Bend(REACH * Swing((_time - delay) / SWAYING));
        if (_time > CROSSING + SWAYING) Calm();
    }

    void Rise()
    {
        if (Camera.Main.OrNull() is not { } camera || SettingManager.Instance.IsSpeedModeOn) return;
        var view = camera.View;
        float way = view.MidY + (Chance() - 0.5f) * view.Height / 2;
        _near.Clear();
        foreach (var tree in Trees)
        {
            var place = tree.Node.Position;
            if (view.Contains(place.X, place.Y)) _near.Add((tree, MathF.Abs(place.Y - way)));
        }
        _near.Sort(static (one, other) => one.Beside.CompareTo(other.Beside));
        foreach (var (tree, _) in _near.Take(MOST_TREES)) _bent.Add((tree, (tree.Node.Position.X - view.Left) / view.Width * CROSSING));
    }

    void Calm()
    {
        foreach (var (tree, _) in _bent) tree.Bend(0);
        _bent.Clear();
        _gusts++;
        _time = -float.Lerp(least, most, Chance());
    }

    float Chance() => _gusts * GOLDEN % 1;

    /// <summary>How a tree swings: far with the wind, less far back, and to rest.</summary>
    static float Swing(float share) => share is > 0 and < 1 ? 12 * share * MathF.Pow(1 - share, 4) * MathF.Sin(3 * MathF.PI * share) : 0;
}

/// <summary>Something that bends in the wind.</summary>
public sealed class Leafy : Component
{
    const float STEP = 1 / 200f; // of its height: nobody sees less, and each costs a new picture

    SpriteRenderer? _picture;

    public void Bend(float reach)
    {
        if (_picture is not null) _picture.Lean = MathF.Round(reach / STEP) * STEP;
    }

    protected override void OnEnabled()
    {
        _picture = Get<SpriteRenderer>();
        Wind.Add(this);
    }

    protected override void OnDisabled()
    {
        Bend(0);
        _picture = null;
        Wind.Remove(this);
    }
}
