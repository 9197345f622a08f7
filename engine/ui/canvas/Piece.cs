using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Where a node of a canvas stands on it, seen from the canvas's own node with y down. Tells when that changes.</summary>
class PlacedNode(Node node)
{
    int _version = -1;

    public Node Node => node;

    public Matrix3x2 Place { get; private set; }

    /// <summary>Its rectangle around the pivot, y down.</summary>
    public SKRect Area { get; private set; }

    /// <summary>The frame in which it last looked different.</summary>
    public int ChangedAt { get; protected set; } = Clock.Frame;

    /// <summary>Converts a point of the canvas to this node's coordinates. Returns false where a scale is 0.</summary>
    public bool TryReach(Vector2 point, out SKPoint local)
    {
        bool can = Matrix3x2.Invert(Place, out var back);
        var at = Vector2.Transform(point, back);
        local = new(at.X, at.Y);
        return can;
    }

    /// <summary>Forgets its place, because it is on another canvas now.</summary>
    public void Forget() => _version = -1;

    /// <param name="toCanvas">From world points to the canvas's. When a whole canvas moves, most places on it stay the same.</param>
    protected bool Follow(in Matrix3x2 toCanvas)
    {
        if (_version == node.PlaceVersion) return false;
        _version = node.PlaceVersion;
        var transform = Flat.Turn * node.World.ToPlane() * toCanvas * Flat.Turn;
        var (min, max) = node.Rect.Area;
        var area = new SKRect(min.X, -max.Y, max.X, -min.Y);
        if (Flat.IsSame(transform, Place) && area == Area) return false;
        Place = transform;
        Area = area;
        return true;
    }
}

/// <summary>A mask as one canvas sees it.</summary>
sealed class PlacedMask(Mask mask, PlacedMask? outer) : PlacedNode(mask.Node)
{
    (Vector4, Vector4) _look;

    public Mask Mask => mask;
    public PlacedMask? Outer => outer;

    /// <summary>What it leaves visible, on the canvas.</summary>
    public SKRect Visible { get; private set; }

    public void Update(in Matrix3x2 toCanvas)
    {
        bool changed = Follow(toCanvas) | _look != (mask.Inset, mask.Soft);
        _look = (mask.Inset, mask.Soft);
        if (changed)
        {
            Visible = Flat.Map(Place, mask.Area);
            ChangedAt = Clock.Frame;
        }
        if (outer is null) return;
        if (changed || outer.ChangedAt == Clock.Frame) Visible = SKRect.Intersect(Flat.Map(Place, mask.Area), outer.Visible);
        ChangedAt = Math.Max(ChangedAt, outer.ChangedAt);
    }
}

/// <summary>An <see cref="AlphaGroup"/> as one canvas sees it: its alpha, multiplied by those around it.</summary>
sealed class PlacedAlpha(AlphaGroup group, PlacedAlpha? outer)
{
    public float Alpha { get; private set; } = 1;

    public PlacedAlpha? Outer => outer;

    public bool Hits => group.Hits && (outer?.Hits ?? true);

    public void Update() => Alpha = Math.Clamp(group.Alpha, 0, 1) * (outer?.Alpha ?? 1);
}

/// <summary>A graphic on its canvas.</summary>
sealed class Piece(Graphic graphic) : PlacedNode(graphic.Node)
{
    const int ShortestPatience = 2, LongestPatience = 600;

    /// <summary>How many frames a kept picture has to last to be worth making.</summary>
    const int Worth = 120;

    int _version = -1, _materialVersion, _patience = ShortestPatience;
    float _alpha = 1;
    Canvas? _canvas;
    PlacedMask? _mask;
    PlacedAlpha? _group;
    Gradient? _gradient;

    public PlacedMask? Mask => _mask;

    /// <summary>The kept picture that shows it.</summary>
    public StillPicture? Still { get; set; }

    /// <summary>Everything it may paint, on the canvas.</summary>
    public SKRect Bounds { get; private set; }

    /// <summary>What the masks leave of it.</summary>
    public SKRect Visible => _mask is null ? Bounds : SKRect.Intersect(Bounds, _mask.Visible);

    /// <summary>Whether it has rested long enough for a kept picture to pay. One that soon spoilt a picture has to rest longer.</summary>
    public bool IsStill(bool isCanvasMoving) =>
        Clock.Frame - ChangedAt >= (isCanvasMoving ? 1 : _patience) && !Effects.Moves(graphic.Material);

    public void Attach(Canvas canvas, PlacedMask? mask, PlacedAlpha? group, Gradient? gradient)
    {
        if (_canvas == canvas && _mask == mask && _group == group && _gradient == gradient) return;
        if (_canvas != canvas) Forget();
        _canvas = canvas;
        _mask = mask;
        _group = group;
        _gradient = gradient;
        _version = -1;
    }

    public void Update(in Matrix3x2 toCanvas)
    {
        bool moved = Follow(toCanvas);
        if (moved) Bounds = Flat.Map(Place, SKRect.Inflate(Area, graphic.Bleed, graphic.Bleed));
        float alpha = _group?.Alpha ?? 1;
        int material = graphic.Material?.Version ?? 0;
        if (!moved && _version == graphic.Version && _alpha == alpha && _materialVersion == material && _mask?.ChangedAt != Clock.Frame)
            return;
        int stood = Clock.Frame - ChangedAt;
        _version = graphic.Version;
        _alpha = alpha;
        _materialVersion = material;
        ChangedAt = Clock.Frame;
        if (Still is null) return;
        Still.Drop();
        _patience = stood > Worth ? ShortestPatience : Math.Min(_patience * 8, LongestPatience);
    }

    /// <summary>Whether it hides everything behind an area.</summary>
    public bool Hides(SKRect view) =>
        graphic.IsSolid && _alpha >= 1 && _mask is null && _gradient is null && Place is { M12: 0, M21: 0 }
        && Flat.Map(Place, Area).Contains(view);

    public void Paint(SKCanvas canvas)
    {
        if (_alpha <= 0) return;
        int state = canvas.Save();
        canvas.Concat(Flat.ToSkia(Place));
        if (_gradient is not null) canvas.SaveLayer(SKRect.Inflate(Area, graphic.Bleed, graphic.Bleed), null);
        graphic.Paint(canvas, Area, _alpha);
        _gradient?.Paint(canvas, Area);
        canvas.RestoreToCount(state);
    }

    public bool IsHit(Vector2 point)
    {
        if (!graphic.Hits || !graphic.IsRunning || _group is { Hits: false } || !Bounds.Contains(point.X, point.Y)) return false;
        for (var mask = _mask; mask is not null; mask = mask.Outer)
            if (!mask.TryReach(point, out var inside) || !mask.Mask.Area.Contains(inside)) return false;
        return TryReach(point, out var local) && Area.Contains(local) && graphic.IsHit(local, Area);
    }
}
