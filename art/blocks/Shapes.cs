using System.Numerics;

namespace Town.Art;

/// <summary>The plain clay shapes, for recipes that need something no other block offers.</summary>
public static class Shapes
{
    /// <summary>size [x, y, z], centred on x and y.</summary>
    public static void Box(Model model, Part part)
    {
        var size = part.Numbers("size", 0.3f, 0.3f, 0.3f);
        model.Box(-size[0] / 2, -size[1] / 2, 0, size[0], size[1], size[2], Look(part), part.Number("round", 0.02f));
    }

    /// <summary>outline [x, y, x, y ...] and height.</summary>
    public static void Prism(Model model, Part part) =>
        model.Prism(Curve(part, Points(part.Numbers("outline")), closed: true), part.Number("height", 0.1f), Look(part), part.Number("round", 0.02f));

    /// <summary>profile [radius, height, radius, height ...] from bottom to top.</summary>
    public static void Lathe(Model model, Part part) => model.Lathe(Curve(part, Points(part.Numbers("profile")), closed: false), Look(part), part.Count("sides", 20));

    /// <summary>size [x, y, z] are radii around the place.</summary>
    public static void Blob(Model model, Part part)
    {
        var size = part.Numbers("size", 0.1f, 0.1f, 0.1f);
        model.Blob(Vector3.Zero, new(size[0], size[1], size[2]), Look(part), part.Number("dents", 0), detail: 3, part.Count("seed", 1));
    }

    /// <summary>A chipped stone; size [x, y, z] are radii around the place.</summary>
    public static void Stone(Model model, Part part)
    {
        var size = part.Numbers("size", 0.1f, 0.1f, 0.1f);
        model.Stone(Vector3.Zero, new(size[0], size[1], size[2]), Look(part), part.Count("seed", 1));
    }

    /// <summary>path [x, y, z, radius, x, y, z, radius ...]; "smooth" bends it softly.</summary>
    public static void Tube(Model model, Part part) =>
        model.Tube(part.Has("smooth") ? Bend(Path(part)) : Path(part), Look(part), 14);

    static Vector4[] Path(Part part) => [.. part.Numbers("path").Chunk(4).Select(p => new Vector4(p[0], p[1], p[2], p[3]))];

    /// <summary>A soft curve through the points of a tube.</summary>
    public static Vector4[] Bend(Vector4[] path)
    {
        const int steps = 5;
        var curve = new List<Vector4>();
        for (int i = 0; i + 1 < path.Length; i++)
            for (int step = 0; step < steps; step++)
            {
                Vector4 a = path[Math.Max(0, i - 1)], b = path[i], c = path[i + 1], d = path[Math.Min(path.Length - 1, i + 2)];
                float t = step / (float)steps;
                curve.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        curve.Add(path[^1]);
        return [.. curve];
    }

    /// <summary>A leaf that grows along y; size is its length.</summary>
    public static void Leaf(Model model, Part part)
    {
        float size = part.Number("size", 0.2f);
        model.Leaf(Vector3.Zero, new(0, size, 0), size * 0.55f, Vector3.UnitZ, Look(part));
    }

    /// <summary>With "smooth" the points become a soft curve through them.</summary>
    static Vector2[] Curve(Part part, Vector2[] points, bool closed)
    {
        if (!part.Has("smooth")) return points;
        const int steps = 4;
        var curve = new List<Vector2>();
        int last = closed ? points.Length : points.Length - 1;
        for (int i = 0; i < last; i++)
            for (int step = 0; step < steps; step++)
                curve.Add(Between(At(i - 1), At(i), At(i + 1), At(i + 2), step / (float)steps));
        if (!closed) curve.Add(points[^1]);
        return [.. curve];

        Vector2 At(int i) => closed ? points[(i + points.Length) % points.Length] : points[Math.Clamp(i, 0, points.Length - 1)];

        static Vector2 Between(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
            0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }

    static Surface Look(Part part) =>
        part.Surface("color", "white") with { Shine = part.Number("shine", 0), Glow = part.Number("glow", 0) };

    static Vector2[] Points(float[] numbers) => [.. numbers.Chunk(2).Select(p => new Vector2(p[0], p[1]))];
}
