using System.Numerics;

namespace Town.Engine;

/// <summary>
/// A collider, which says where a thing can be hit in the world: the outline of its picture as it stands, or polygons of its own. It
/// follows its node, even when that is mirrored, whether or not the picture is shown; an inactive node is never hit.
/// </summary>
public class Shape : Component
{
    /// <summary>In coordinates of the node. Without any, the outline of its sprite counts; without a sprite, its rectangle.</summary>
    public Vector2[][] Polygons = [];

    Vector2[][] _outlines = [];
    (object?, Vector2, int) _shown;
    Vector2 _min, _max;

    /// <summary>Grows with every activation: the order in which hits are reported.</summary>
    internal long Turn { get; private set; }

    static long _turns;

    internal bool Contains(Vector2 world)
    {
        Follow();
        if (world.X < _min.X || world.Y < _min.Y || world.X > _max.X || world.Y > _max.Y) return false;
        bool inside = false; // a second line around the point is a hole
        foreach (var outline in _outlines)
            for (int i = 0, j = outline.Length - 1; i < outline.Length; j = i++)
            {
                var a = outline[i];
                var b = outline[j];
                if ((a.Y > world.Y) != (b.Y > world.Y) && world.X < (b.X - a.X) * (world.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
            }
        return inside;
    }

    internal bool Touches(ReadOnlySpan<Vector2> box)
    {
        Follow();
        foreach (var corner in box)
            if (Contains(corner)) return true;
        foreach (var outline in _outlines)
            for (int i = 0, j = outline.Length - 1; i < outline.Length; j = i++)
                if (Cuts(outline[j], outline[i], box)) return true;
        return false;
    }

    internal Vector2[] Box()
    {
        Follow();
        return [_min, _min with { Y = _max.Y }, _max, _max with { Y = _min.Y }];
    }

    protected override void OnEnabled()
    {
        Turn = ++_turns;
        Shapes.Active.Add(this);
    }

    protected override void OnDisabled() => Shapes.Active.Remove(this);

    /// <summary>Brings its lines to where the node stands, if anything has changed since the last call.</summary>
    void Follow()
    {
        var sprite = Node.Get<SpriteRenderer>();
        var image = sprite is null && Node.HasRect ? Node.Get<Image>() : null;
        var picture = (sprite?.Sprite ?? image?.Sprite).OrNull();
        var size = sprite?.Size ?? (Node.HasRect ? Node.Rect.Size : default);
        var shown = (Polygons.Length > 0 ? Polygons : (object?)picture, size, Node.PlaceVersion);
        if (shown == _shown) return;

        Vector2 scale = Vector2.One, shift = default;
        var outlines = Polygons;
        if (outlines.Length == 0 && picture is { Outlines.Length: > 0 })
        {
            outlines = picture.Outlines;
            if (size != default) scale = size / picture.Size;
            if (sprite is null) shift = size * (picture.Pivot - Node.Rect.Pivot);
        }
        else if (outlines.Length == 0)
        {
            var pivot = picture?.Pivot ?? (Node.HasRect ? Node.Rect.Pivot : default);
            if (size == default && picture is not null) size = picture.Size;
            var (min, max) = (-size * pivot, size * (Vector2.One - pivot));
            outlines = [[min, new(min.X, max.Y), max, new(max.X, min.Y)]];
        }

        var world = Node.World;
        _outlines = [.. outlines.Select(outline =>
            outline.Select(point => Flat(Vector3.Transform(new(point * scale + shift, 0), world))).ToArray())];
        (_min, _max) = (new(float.PositiveInfinity), new(float.NegativeInfinity));
        foreach (var point in _outlines.SelectMany(static outline => outline))
            (_min, _max) = (Vector2.Min(_min, point), Vector2.Max(_max, point));
        _shown = (shown.Item1, shown.size, Node.PlaceVersion);
    }

    static Vector2 Flat(Vector3 point) => new(point.X, point.Y);

    /// <summary>Whether a line reaches into a box of four corners, or through it.</summary>
    static bool Cuts(Vector2 from, Vector2 to, ReadOnlySpan<Vector2> box)
    {
        float first = 0, last = 1, turn = MathF.Sign(Cross(box[1] - box[0], box[2] - box[0]));
        for (int i = 0; i < 4; i++)
        {
            var edge = (box[(i + 1) % 4] - box[i]) * turn;
            float at = Cross(edge, from - box[i]), change = Cross(edge, to - from);
            if (change == 0 && at < 0) return false;
            if (change > 0) first = MathF.Max(first, -at / change);
            else if (change < 0) last = MathF.Min(last, -at / change);
        }
        return first <= last;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}

/// <summary>The shape of ground that is laid out in tiles, told apart by its type.</summary>
public sealed class TileShape : Shape;

/// <summary>Hit testing: finds what lies at a point of the world.</summary>
public static class Shapes
{
    internal static readonly HashSet<Shape> Active = [];

    /// <summary>All shapes of these layers that contain the point, always in the order in which they became active.</summary>
    public static List<Shape> At(Vector2 point, int layers = Layers.Everything) => Find(layers, shape => shape.Contains(point));

    /// <summary>The first shape that a box touches, which may be turned; null when there is none.</summary>
    public static Shape? InBox(Vector2 center, Vector2 size, float degrees = 0, int layers = Layers.Everything)
    {
        var turn = Matrix3x2.CreateRotation(degrees * MathF.PI / 180, center);
        Vector2 half = size / 2, side = half with { X = -half.X };
        Vector2[] box =
            [.. new[] { center - half, center + side, center + half, center - side }.Select(corner => Vector2.Transform(corner, turn))];
        return Find(layers, shape => shape.Touches(box)).FirstOrDefault();
    }

    /// <summary>All others that reach into the space that a shape takes up.</summary>
    public static List<Shape> Near(Shape shape, int layers = Layers.Everything)
    {
        Vector2[] box = shape.Box();
        return Find(layers, other => other != shape && other.Touches(box));
    }

    static List<Shape> Find(int layers, Func<Shape, bool> hits)
    {
        var found = new List<Shape>();
        foreach (var shape in Active)
            if ((layers & (1 << shape.Node.Layer)) != 0 && hits(shape)) found.Add(shape);
        found.Sort(static (a, b) => a.Turn.CompareTo(b.Turn));
        return found;
    }
}
