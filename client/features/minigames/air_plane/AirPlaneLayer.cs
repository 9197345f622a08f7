namespace Town;

/// <summary>A layer of the landscape that never ends. Layers further back go by more slowly.</summary>
public sealed class AirPlaneLayer : Component
{
    /// <summary>One piece of it; more are copies.</summary>
    public Node cell;
    public float speed = 1;

    readonly List<Node> _cells = [];

    float Width => cell.Rect.Width;

    protected override void OnCreated() => _cells.Add(cell);

    /// <param name="view">The width that it has to fill.</param>
    public void Reset(float view)
    {
        Node.LocalPosition = default;
        while (_cells.Count * Width < view) _cells.Add(cell.Copy(cell.Parent, $"Cell{_cells.Count}"));
        foreach (var (i, piece) in _cells.Index()) Put(piece, i * Width);
    }

    void Put(Node piece, float x) => piece.Rect.AnchoredPosition = piece.Rect.AnchoredPosition with { X = x + Width / 2 };

    static float Left(Node piece) => piece.Rect.AnchoredPosition.X - piece.Rect.Width / 2;

    /// <param name="main">The position of the plane's own layer.</param>
    public void Move(Vector2 main, float view)
    {
        Node.LocalPosition = new(main * speed, 0);
        float x = main.X * speed, right = _cells.Max(Left) + Width;
        if (_cells.Find(piece => Left(piece) + Width + x <= 0) is { } gone) Put(gone, right);
        else if (right + x < view)
        {
            _cells.Add(cell.Copy(cell.Parent, $"Cell{_cells.Count}"));
            Put(_cells[^1], right);
        }
    }
}

/// <summary>Stars along the way: high ones for a flight, lower ones for a glide, and some on the ground.</summary>
public sealed class AirPlaneStarRow : Component
{
    public enum StarType { FLY, GLIDE, LAND }

    const float cellHeight = 300;

    /// <summary>How much room it takes.</summary>
    public float Width = 1100;

    public AirPlaneStarItem[] flyStars, glideStars, landStars;

    StarType _type;

    public float Left => Node.LocalPosition.X;

    public float Right => Left + Width;

    AirPlaneStarItem[] Of(StarType type) => type switch { StarType.FLY => flyStars, StarType.GLIDE => glideStars, _ => landStars };

    public IEnumerable<AirPlaneStarItem> Shown => Of(_type);

    /// <summary>Moves the row to the plane's height.</summary>
    /// <param name="height">The height of the plane's own layer.</param>
    public void KeepTo(float height) => Node.LocalPosition = Node.LocalPosition with { Y = MathF.Floor(-height / cellHeight) * cellHeight };

    public AirPlaneStarRow Place(float x, float height, StarType type)
    {
        _type = type;
        Node.SetActive(true);
        Node.LocalPosition = new(x, 0, 0);
        KeepTo(height);
        foreach (var kind in Enum.GetValues<StarType>())
            foreach (var star in Of(kind))
            {
                star.Node.SetActive(kind == type);
                if (kind == type) star.RandomPos(Width / 2, cellHeight / 2);
            }
        return this;
    }
}

/// <summary>A star that a paper plane can shoot down.</summary>
public sealed class AirPlaneStarItem : Component
{
    const float REACH = 70;

    Vector3? _position;
    bool _isHit;

    Image Picture => Get<Image>()!;

    public void RandomPos(float x, float y)
    {
        _position ??= Node.LocalPosition;
        Tweens.Kill(Picture);
        Tweens.Kill(Node);
        _isHit = false;
        Picture.Color = Color.White;
        Node.LocalScale = Vector3.One;
        Node.LocalPosition = _position.Value + new Vector3(x * (Luck.Dice().NextSingle() - 0.5f), y * (Luck.Dice().NextSingle() - 0.5f), 0);
    }

    public bool IsHitBy(Node plane) => !_isHit && Vector3.Distance(plane.Parent!.ToLocal(Node.Position), plane.LocalPosition) < REACH;

    public void Collide()
    {
        _isHit = true;
        Picture.Fade(0, 0.3f).SetEase(Ease.OutSine);
        Node.Scale(2, 0.3f).SetEase(Ease.OutSine);
    }
}
