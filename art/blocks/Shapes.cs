using System.Numerics;

namespace Town.Art;

/// <summary>The plain clay shapes, for recipes that need something no other block offers.</summary>
public static class Shapes
{
    /// <summary>size [x, y, z], centred on x and y.</summary>
    public static void Box(Model model, Part part)
    {
        var size = part.Numbers("size", 0.3f, 0.3f, 0.3f);
        model.Box(-size[0] / 2, -size[1] / 2, 0, size[0], size[1], size[2], SurfaceOf(part), part.Number("round", 0.02f));
    }

    /// <summary>outline [x, y, x, y ...] and height.</summary>
    public static void Prism(Model model, Part part) =>
        model.Prism(Line(part, "outline", closed: true), part.Number("height", 0.1f), SurfaceOf(part), part.Number("round", 0.02f));

    /// <summary>profile [radius, height, radius, height ...] from bottom to top.</summary>
    public static void Lathe(Model model, Part part) =>
        model.Lathe(Line(part, "profile", closed: false), SurfaceOf(part), part.Count("sides", 20));

    /// <summary>size [x, y, z] are radii around the place.</summary>
    public static void Blob(Model model, Part part)
    {
        var size = part.Numbers("size", 0.1f, 0.1f, 0.1f);
        model.Blob(Vector3.Zero, new(size[0], size[1], size[2]), SurfaceOf(part), part.Number("dents", 0), detail: 3,
            part.Count("seed", 1));
    }

    /// <summary>A chipped stone; size [x, y, z] are radii around the place.</summary>
    public static void Stone(Model model, Part part)
    {
        var size = part.Numbers("size", 0.1f, 0.1f, 0.1f);
        model.Stone(Vector3.Zero, new(size[0], size[1], size[2]), SurfaceOf(part), part.Count("seed", 1));
    }

    /// <summary>path [x, y, z, radius, x, y, z, radius ...]; "smooth" bends it softly; "stripes" is a second colour.</summary>
    public static void Tube(Model model, Part part)
    {
        Vector4[] path = part.Has("smooth") ? Bend(Path(part)) : Path(part);
        Surface color = SurfaceOf(part), other = part.Has("stripes") ? color with { Color = part.Surface("stripes", "").Color } : color;
        int step = part.Has("stripes") ? 2 : path.Length;
        for (int i = 0; i + 1 < path.Length; i += step)
            model.Tube(path.AsSpan(i, Math.Min(step + 1, path.Length - i)), i / step % 2 == 0 ? color : other, 14);
    }

    public static Vector4[] Path(Part part) => [.. part.Numbers("path").Chunk(4).Select(p => new Vector4(p[0], p[1], p[2], p[3]))];

    /// <summary>A soft curve through the points; a closed one ends where it began.</summary>
    public static Vector4[] Bend(Vector4[] points, int steps = 5, bool closed = false)
    {
        var curve = new List<Vector4>();
        int last = closed ? points.Length : points.Length - 1;
        for (int i = 0; i < last; i++)
            for (int step = 0; step < steps; step++)
            {
                Vector4 a = At(i - 1), b = At(i), c = At(i + 1), d = At(i + 2);
                float t = step / (float)steps;
                curve.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        if (!closed) curve.Add(points[^1]);
        return [.. curve];

        Vector4 At(int i) => closed ? points[(i + points.Length) % points.Length] : points[Math.Clamp(i, 0, points.Length - 1)];
    }

    /// <summary>A leaf that grows along y; size is its length.</summary>
    public static void Leaf(Model model, Part part)
    {
        float size = part.Number("size", 0.2f);
        model.Leaf(Vector3.Zero, new(0, size, 0), size * 0.55f, Vector3.UnitZ, SurfaceOf(part));
    }

    /// <summary>Points on a plane [x, y, x, y ...]; with "smooth" they become a soft curve.</summary>
    static Vector2[] Line(Part part, string name, bool closed)
    {
        Vector4[] points = [.. part.Numbers(name).Chunk(2).Select(p => new Vector4(p[0], p[1], 0, 0))];
        return [.. (part.Has("smooth") ? Bend(points, steps: 4, closed) : points).Select(p => new Vector2(p.X, p.Y))];
    }

    static Surface SurfaceOf(Part part) =>
        part.Surface("color", "white") with { Shine = part.Number("shine", 0), Glow = part.Number("glow", 0) };
}
