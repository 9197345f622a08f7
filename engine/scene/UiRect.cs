using System.Numerics;

namespace Town.Engine;

/// <summary>
/// The rectangle of a node in the user interface. It hangs on its parent's rectangle by anchors (0 to 1), has a size of its own
/// on top of what the anchors span, and stands with its pivot on the anchored position.
/// All values are up to date at once, without a layout pass.
/// </summary>
public sealed class UiRect(Node node)
{
    Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _anchored, _delta = new(100);

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle that position, turn and scale are about.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>How much larger it is than what its anchors span; the plain size when they span nothing.</summary>
    public Vector2 SizeDelta { get => _delta; set => Set(ref _delta, value); }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchored;
        set
        {
            if (_anchored == value) return;
            _anchored = value;
            node.Moved();
        }
    }

    public Vector3 AnchoredPosition3D
    {
        get => new(_anchored, node.LocalPosition.Z);
        set
        {
            AnchoredPosition = new(value.X, value.Y);
            var local = node.LocalPosition;
            if (local.Z != value.Z) node.LocalPosition = local with { Z = value.Z };
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchored - _delta * _pivot;
        set
        {
            var change = value - OffsetMin;
            SizeDelta = _delta - change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    public Vector2 OffsetMax
    {
        get => _anchored + _delta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            SizeDelta = _delta + change;
            AnchoredPosition += change * _pivot;
        }
    }

    public Vector2 Size
    {
        get => (Stretches ? ParentSize * (_anchorMax - _anchorMin) : Vector2.Zero) + _delta;
        set => SizeDelta = value - (Stretches ? ParentSize * (_anchorMax - _anchorMin) : Vector2.Zero);
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }

    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Lower left and upper right corner around the pivot, in the node's own coordinates.</summary>
    public (Vector2 Min, Vector2 Max) Area
    {
        get
        {
            var size = Size;
            return (-size * _pivot, size * (Vector2.One - _pivot));
        }
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public Vector3[] WorldCorners
    {
        get
        {
            var (min, max) = Area;
            return [node.ToWorld(new(min, 0)), node.ToWorld(new(min.X, max.Y, 0)), node.ToWorld(new(max, 0)),
                node.ToWorld(new(max.X, min.Y, 0))];
        }
    }

    /// <summary>Fills the parent, except for a margin on every side.</summary>
    public void Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-2 * margin);
        AnchoredPosition = Vector2.Zero;
    }

    internal bool Stretches => _anchorMin != _anchorMax;

    Vector2 ParentSize => node.Parent is { HasRect: true } parent ? parent.Rect.Size : Vector2.Zero;

    internal Vector3 LocalPosition(float z) => new(Anchor + _anchored, z);

    internal void SetLocalPosition(Vector3 value) => _anchored = new Vector2(value.X, value.Y) - Anchor;

    /// <summary>Where the anchors put the pivot, seen from the parent's pivot.</summary>
    Vector2 Anchor
    {
        get
        {
            if (node.Parent is not { HasRect: true } parent) return Vector2.Zero;
            var between = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
            return parent.Rect.Size * (between - parent.Rect._pivot);
        }
    }

    internal void CopyFrom(UiRect other)
    {
        _anchorMin = other._anchorMin;
        _anchorMax = other._anchorMax;
        _pivot = other._pivot;
        _anchored = other._anchored;
        _delta = other._delta;
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        node.Resized();
    }
}
