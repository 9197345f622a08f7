namespace Town;

public enum FlipMode { RightToLeft, LeftToRight }

/// <summary>
/// Turns the leaves of an open book. What stands on the pages, and which of them are open, is the window's business: while a leaf
/// turns, <see cref="Left"/> and <see cref="Right"/> are its two sides, and the other two lie below.
/// </summary>
public sealed class PageContainer : Component
{
    public Func<int>? getPageCountHandler;

    /// <summary>Called when a leaf begins to turn back.</summary>
    public Action? OnFlipStart;
    public Action? OnFlipEnd;

    public Node BookPanel;

    /// <summary>Masks: one cuts the turning leaf at its fold, the other what appears below it.</summary>
    public Node ClippingPlane, NextPageClip;
    public Node LeftNext, Left, Right, RightNext;

    /// <summary>Shadows on the turning leaf, which holds them in its first child.</summary>
    public Node ShadowLeft, ShadowRight;

    [NonSerialized] public int currentPage;
    public float PageFlipTime = 0.5f;

    Vector2 spine_bottom, spine_top, edge_bottom_right, edge_bottom_left;
    Vector3 _leftHome, _rightHome;
    float radius1, radius2, cur_time;
    bool isFlipping;
    FlipMode mode;

    public int TotalPageCount => getPageCountHandler?.Invoke() ?? 0;

    bool IsForward => mode == FlipMode.RightToLeft;

    /// <summary>On to the next two pages, if there are any.</summary>
    public void FlipRightPage()
    {
        if (!isFlipping && currentPage < TotalPageCount) Flip(FlipMode.RightToLeft);
    }

    /// <summary>Back to the two pages before.</summary>
    public void FlipLeftPage()
    {
        if (!isFlipping && currentPage >= 0) Flip(FlipMode.LeftToRight);
    }

    protected override void OnCreated()
    {
        Layouts.Run();
        var size = BookPanel.Rect.Size;
        float half = size.X / 2, bottom = -size.Y / 2;
        spine_bottom = new(0, bottom);
        spine_top = new(0, -bottom);
        edge_bottom_right = new(half, bottom);
        edge_bottom_left = new(-half, bottom);
        radius1 = half;
        radius2 = new Vector2(half, size.Y).Length();
        ClippingPlane.Rect.Size = new(size.X, size.X + size.Y);
        foreach (var strip in (Node[])[ShadowLeft, ShadowRight, NextPageClip]) strip.Rect.Size = new(half, 0.3f * size.X + size.Y);
        _leftHome = LeftNext.LocalPosition;
        _rightHome = RightNext.LocalPosition;
        HideLeaf();
    }

    protected override void OnDisabled()
    {
        if (isFlipping) EndFlip();
    }

    protected override void Update()
    {
        if (!isFlipping) return;
        if (cur_time < PageFlipTime) Step();
        else EndFlip();
    }

    void Flip(FlipMode way)
    {
        isFlipping = true;
        cur_time = 0;
        mode = way;
        float spine = IsForward ? 0 : 1;
        NextPageClip.Rect.Pivot = new(spine, 0.12f);
        ClippingPlane.Rect.Pivot = new(1 - spine, 0.35f);
        foreach (var side in (Node[])[Left, Right])
        {
            side.SetActive(true);
            side.Rect.Pivot = new(spine, 0);
            Put(side, spine_bottom, 0);
        }
        (IsForward ? Left : Right).SetAsFirst();
        if (!IsForward) OnFlipStart?.Invoke();
        (IsForward ? LeftNext : RightNext).SetAsFirst();
        (IsForward ? ShadowRight : ShadowLeft).SetActive(true);
        Step();
    }

    /// <summary>Moves the free corner of the leaf along the lower edge in a flat arc.</summary>
    void Step()
    {
        float t = Math.Clamp(cur_time / PageFlipTime, 0, 1), lift = t <= 0.5f ? 2 * t : 2 - 2 * t;
        var (from, to) = IsForward ? (edge_bottom_right, edge_bottom_left) : (edge_bottom_left, edge_bottom_right);
        Fold(new(float.Lerp(from.X, to.X, t), float.Lerp(spine_bottom.Y, spine_bottom.Y * 0.5f, lift)));
        (IsForward ? ShadowRight : ShadowLeft).GetOrAdd<AlphaGroup>().Alpha = 1 - t;
        cur_time = MathF.Min(cur_time + Clock.Delta, PageFlipTime);
    }

    /// <summary>Lays the leaf out with its free corner near a point.
    /// Nodes that change their parent keep their place on the screen.</summary>
    void Fold(Vector2 follow)
    {
        var (front, back, below, shadow, corner) = IsForward
            ? (Right, Left, RightNext, ShadowRight, edge_bottom_right)
            : (Left, Right, LeftNext, ShadowLeft, edge_bottom_left);
        shadow.SetParent(ClippingPlane, keepPlace: false);
        shadow.ResetPlace();
        front.SetParent(ClippingPlane);
        back.SetParent(BookPanel);
        below.SetParent(BookPanel);

        var free = Within(spine_top, radius2, Within(spine_bottom, radius1, follow));
        var (angle, end) = FoldLine(free, corner);
        float turn = IsForward ? (angle >= -90 ? angle - 180 : angle) + 90 : (angle < 0 ? angle + 180 : angle) - 90;
        Put(ClippingPlane, end, turn);
        Put(front, free, Degrees(end - free) - (IsForward ? 0 : 180));
        Put(NextPageClip, end, turn);

        below.SetParent(NextPageClip);
        back.SetParent(ClippingPlane);
        back.SetAsFirst();
        shadow.SetParent(front.Children[0]);
    }

    /// <summary>The direction of the fold, and where it meets the lower edge: never beyond the spine.</summary>
    (float Angle, Vector2 End) FoldLine(Vector2 free, Vector2 corner)
    {
        var middle = (free + corner) / 2;
        var way = corner - middle;
        float x = middle.X - way.Y * MathF.Tan(MathF.Atan2(way.Y, way.X));
        x = corner.X < 0 ? MathF.Min(x, 0) : MathF.Max(x, 0);
        var end = new Vector2(x, spine_bottom.Y);
        return (Degrees(end - middle), end);
    }

    static Vector2 Within(Vector2 middle, float radius, Vector2 point)
    {
        var way = point - middle;
        return way.Length() > radius ? middle + Vector2.Normalize(way) * radius : point;
    }

    static float Degrees(Vector2 way) => MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);

    /// <summary>Sets where in the book a node lies and how it is turned, whatever its parent.</summary>
    void Put(Node node, Vector2 at, float degrees)
    {
        node.Position = BookPanel.ToWorld(new(at, 0));
        node.Rotation = BookPanel.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * (MathF.PI / 180));
    }

    void EndFlip()
    {
        foreach (var (page, home) in ((Node, Vector3)[])[(LeftNext, _leftHome), (RightNext, _rightHome)])
        {
            page.SetParent(BookPanel, keepPlace: false);
            page.LocalPosition = home;
            page.LocalAngles = Vector3.Zero;
            page.LocalScale = Vector3.One;
        }
        HideLeaf();
        isFlipping = false; // the next leaf may turn at once
        OnFlipEnd?.Invoke();
    }

    void HideLeaf()
    {
        foreach (var side in (Node[])[Left, Right])
        {
            side.SetParent(BookPanel);
            side.SetActive(false);
        }
        ShadowLeft.SetActive(false);
        ShadowRight.SetActive(false);
    }
}
