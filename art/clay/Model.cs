using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Town.Art;

public readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector2 Paint);

public readonly record struct Face(int A, int B, int C, int Surface);

/// <summary>
/// A clay model, which is a triangle mesh: x runs to the upper right of the screen, y to the lower right, z up; one unit is two map cells.
/// Everything is built from a few shapes: Box, Prism, Lathe, Blob, Stone, Tube and Leaf.
/// </summary>
public sealed class Model
{
    const float Hard = 0.6f; // lathe corners sharper than this stay sharp

    Matrix4x4 _place = Matrix4x4.Identity;

    public List<Corner> Corners { get; } = [];
    public List<Face> Faces { get; } = [];
    public List<Surface> Surfaces { get; } = [];

    /// <summary>Whether the blocks build a ruin.</summary>
    public bool Ruined { get; init; }

    /// <summary>Whether parts with "pass" show.</summary>
    public bool Passed { get; init; }

    /// <summary>How many of the first corners and faces stand still; those built later move and get pictures of their own.</summary>
    public int StillCorners { get; private set; }
    public int StillFaces { get; private set; }

    /// <summary>Empties the model for the next moment of the same thing, which can use its memory again.</summary>
    public void Clear()
    {
        Corners.Clear();
        Faces.Clear();
        Surfaces.Clear();
    }

    /// <summary>From here on everything that is built moves.</summary>
    public void StartMoving() => (StillCorners, StillFaces) = (Corners.Count, Faces.Count);

    /// <summary>Turns the finished model by a quarter as the map does: its sides change places, as in a mirror.</summary>
    public void Mirror(float width, float depth)
    {
        for (int i = 0; i < Corners.Count; i++)
        {
            var corner = Corners[i];
            Corners[i] = corner with
            {
                Position = new(depth - corner.Position.Y, width - corner.Position.X, corner.Position.Z),
                Normal = new(-corner.Normal.Y, -corner.Normal.X, corner.Normal.Z),
            };
        }
        for (int i = 0; i < Faces.Count; i++) Faces[i] = Faces[i] with { B = Faces[i].C, C = Faces[i].B };
    }

    /// <summary>Adds the model to a mark (a hash): two models with the same mark look the same.</summary>
    public void AddTo(IncrementalHash mark)
    {
        mark.AppendData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(Corners)));
        mark.AppendData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(Faces)));
        mark.AppendData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(Surfaces)));
        mark.AppendData(BitConverter.GetBytes(StillFaces));
    }

    /// <summary>Moves, turns (degrees about z) and scales whatever is built until the result is disposed.</summary>
    public Scope At(float x, float y, float z = 0, float turn = 0, float scale = 1) =>
        Within(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationZ(Radians(turn)) * Matrix4x4.CreateTranslation(x, y, z));

    /// <summary>Leans whatever is built: degrees about the x axis, then about the y axis.</summary>
    public Scope Lean(float aboutX, float aboutY = 0) =>
        Within(Matrix4x4.CreateRotationX(Radians(aboutX)) * Matrix4x4.CreateRotationY(Radians(aboutY)));

    public Scope Within(Matrix4x4 change)
    {
        var outer = _place;
        _place = change * outer;
        return new(this, outer);
    }

    public readonly struct Scope(Model model, Matrix4x4 outer) : IDisposable
    {
        public void Dispose() => model._place = outer;
    }

    /// <summary>A box with its lowest corner at (x, y, z) and softly rounded edges.</summary>
    public void Box(float x, float y, float z, float width, float depth, float height, Surface surface, float round = 0.02f)
    {
        using (At(x, y, z))
            Prism([new(0, 0), new(width, 0), new(width, depth), new(0, depth)], height, surface, round);
    }

    /// <summary>An upright prism over an outline whose whole rim can be seen from its middle.</summary>
    public void Prism(ReadOnlySpan<Vector2> outline, float height, Surface surface, float round = 0.02f)
    {
        if (TurnsBackwards(outline))
        {
            Vector2[] turned = [.. outline];
            Array.Reverse(turned);
            outline = turned;
        }
        int material = Add(surface), count = outline.Length;
        round = MathF.Min(round, height * 0.45f);
        var ring = new List<(Vector2 Place, Vector2 Normal, float Along)>();
        var middle = Vector2.Zero;
        float along = 0;
        for (int i = 0; i < count; i++)
        {
            Vector2 from = outline[i], to = outline[(i + 1) % count];
            middle += from / count;
            float length = Vector2.Distance(from, to), cut = MathF.Min(round, length * 0.4f);
            var step = (to - from) / length;
            var normal = new Vector2(step.Y, -step.X);
            ring.Add((from + step * cut, normal, along + cut));
            ring.Add((to - step * cut, normal, along + length - cut));
            along += length;
        }

        // Four rings from the bottom up; the outer two are drawn in by the rounding.
        ReadOnlySpan<(float Z, float Inset, float Up)> rings = round > 0
            ? [(0, round, -1), (round, 0, 0), (height - round, 0, 0), (height, round, 1)]
            : [(0, 0, 0), (height, 0, 0)];
        int first = Corners.Count, n = ring.Count;
        foreach (var (z, inset, up) in rings)
            foreach (var (place, normal, at) in ring)
                AddCorner(new(place - normal * inset, z), new(normal * (1 - MathF.Abs(up)), up), new(at, z));
        for (int level = 0; level + 1 < rings.Length; level++)
            for (int i = 0; i < n; i++)
                AddQuad(first + level * n + i, first + level * n + (i + 1) % n, first + (level + 1) * n + (i + 1) % n,
                    first + (level + 1) * n + i, material);

        foreach (bool top in (ReadOnlySpan<bool>)[false, true])
        {
            var up = new Vector3(0, 0, top ? 1 : -1);
            int center = Corners.Count;
            AddCorner(new(middle, top ? height : 0), up, middle);
            foreach (var (place, normal, _) in ring)
                AddCorner(new(place - normal * round, top ? height : 0), up, place);
            for (int i = 0; i < n; i++)
                AddFace(center, center + 1 + (top ? i : (i + 1) % n), center + 1 + (top ? (i + 1) % n : i), material);
        }
    }

    /// <summary>Turns a profile of (radius, height) points, bottom to top, around the z axis or around a place beside it.</summary>
    public void Lathe(ReadOnlySpan<Vector2> profile, Surface surface, int sides = 14, Vector2 place = default)
    {
        using var moved = At(place.X, place.Y);
        int material = Add(surface);
        float along = 0;
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            Vector2 low = profile[i], high = profile[i + 1], normal = Slope(profile, i);
            float length = Vector2.Distance(low, high);
            var lowNormal = i > 0 ? Blend(normal, Slope(profile, i - 1)) : normal;
            var highNormal = i + 2 < profile.Length ? Blend(normal, Slope(profile, i + 1)) : normal;
            int first = Corners.Count;
            for (int side = 0; side <= sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                float u = side * MathF.Tau / sides * MathF.Max(low.X, high.X);
                AddCorner(new(cos * low.X, sin * low.X, low.Y), new(cos * lowNormal.X, sin * lowNormal.X, lowNormal.Y), new(u, along));
                AddCorner(new(cos * high.X, sin * high.X, high.Y), new(cos * highNormal.X, sin * highNormal.X, highNormal.Y),
                    new(u, along + length));
            }
            for (int side = 0; side < sides; side++)
                AddQuad(first + side * 2, first + side * 2 + 2, first + side * 2 + 3, first + side * 2 + 1, material);
            along += length;
        }

        static Vector2 Slope(ReadOnlySpan<Vector2> profile, int i)
        {
            var step = profile[i + 1] - profile[i];
            return Vector2.Normalize(new(step.Y, -step.X));
        }

        static Vector2 Blend(Vector2 a, Vector2 b) => Vector2.Dot(a, b) > Hard ? Vector2.Normalize(a + b) : a;
    }

    /// <summary>A ball stretched to the radii and dented by noise.</summary>
    public void Blob(Vector3 center, Vector3 radii, Surface surface, float dents = 0, int detail = 2, int seed = 0)
    {
        int material = Add(surface);
        var (points, triangles) = Ball.Of(detail);
        var shaped = new Vector3[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            var p = points[i];
            float push = dents == 0
                ? 1
                : 1 + dents * (2 * Noise.Value(p.X * 1.7f + seed * 3.1f + 50, p.Y * 1.7f + 50, p.Z * 1.7f + 50) - 1);
            shaped[i] = p * push * radii;
        }

        var normals = new Vector3[points.Length];
        foreach (var (a, b, c) in triangles)
        {
            var normal = Vector3.Cross(shaped[b] - shaped[a], shaped[c] - shaped[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        int start = Corners.Count;
        for (int i = 0; i < points.Length; i++)
            AddCorner(center + shaped[i], normals[i], new(shaped[i].X + shaped[i].Y, shaped[i].Z));
        foreach (var (a, b, c) in triangles)
            AddFace(start + a, start + b, start + c, material);
    }

    public void Blob(float x, float y, float z, float radius, Surface surface) => Blob(new(x, y, z), new(radius), surface);

    /// <summary>A stone: a ball with flat sides chipped off.</summary>
    public void Stone(Vector3 center, Vector3 radii, Surface surface, int seed = 0)
    {
        int material = Add(surface);
        var dice = new Dice(seed + 1);
        var (points, triangles) = Ball.Of(3);
        Vector3[] shaped = [.. points];
        for (int cut = 0; cut < 15; cut++)
        {
            var way = dice.Direction();
            float reach = dice.Between(0.66f, 0.86f);
            for (int i = 0; i < shaped.Length; i++)
                shaped[i] -= way * MathF.Max(0, Vector3.Dot(shaped[i], way) - reach);
        }
        foreach (var (a, b, c) in triangles)
        {
            var normal = Vector3.Cross((shaped[b] - shaped[a]) * radii, (shaped[c] - shaped[a]) * radii);
            if (normal.LengthSquared() < 1e-14f) continue;
            int first = Corners.Count;
            foreach (int i in (ReadOnlySpan<int>)[a, b, c])
                AddCorner(center + shaped[i] * radii, normal, new(shaped[i].X + shaped[i].Y, shaped[i].Z));
            AddFace(first, first + 1, first + 2, material);
        }
    }

    /// <summary>A round-ended tube through the points; each point carries its radius in W.</summary>
    public void Tube(ReadOnlySpan<Vector4> path, Surface surface, int sides = 8)
    {
        int material = Add(surface), first = Corners.Count;
        var points = new List<(Vector3 Place, float Radius, float Lift)>();
        Vector3 start = Xyz(path[0]), end = Xyz(path[^1]);
        var head = Vector3.Normalize(start - Xyz(path[1]));
        var tail = Vector3.Normalize(end - Xyz(path[^2]));
        foreach (float angle in (ReadOnlySpan<float>)[1.56f, 1.22f, 0.87f, 0.52f, 0.25f]) Cap(start, head, path[0].W, angle, -1);
        foreach (var p in path) points.Add((Xyz(p), p.W, 0));
        foreach (float angle in (ReadOnlySpan<float>)[0.25f, 0.52f, 0.87f, 1.22f, 1.56f]) Cap(end, tail, path[^1].W, angle, 1);

        float along = 0;
        var side = Vector3.Normalize(Vector3.Cross(head, MathF.Abs(head.Z) > 0.8f ? Vector3.UnitX : Vector3.UnitZ));
        for (int i = 0; i < points.Count; i++)
        {
            var (place, radius, lift) = points[i];
            var ahead = Vector3.Normalize(points[Math.Min(i + 1, points.Count - 1)].Place - points[Math.Max(i - 1, 0)].Place);
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead)); // carried along, so that the tube never twists
            var up = Vector3.Cross(side, ahead);
            if (i > 0) along += Vector3.Distance(place, points[i - 1].Place);
            for (int s = 0; s <= sides; s++)
            {
                var (sin, cos) = MathF.SinCos(s * MathF.Tau / sides);
                var outward = side * cos + up * sin;
                AddCorner(place + outward * radius, outward * (1 - MathF.Abs(lift)) + ahead * lift,
                    new(s * MathF.Tau / sides * radius, along));
            }
        }
        int n = sides + 1;
        for (int i = 0; i + 1 < points.Count; i++)
            for (int s = 0; s < sides; s++)
                AddQuad(first + i * n + s, first + (i + 1) * n + s, first + (i + 1) * n + s + 1, first + i * n + s + 1, material);

        static Vector3 Xyz(Vector4 p) => new(p.X, p.Y, p.Z);

        void Cap(Vector3 place, Vector3 outward, float radius, float angle, int way)
        {
            var (sin, cos) = MathF.SinCos(angle);
            points.Add((place + outward * (radius * sin), radius * cos, way * sin / (sin + cos)));
        }
    }

    /// <summary>A small pointed leaf, lit as if it lay on a bigger shape with the given normal.</summary>
    public void Leaf(Vector3 stem, Vector3 tip, float width, Vector3 normal, Surface surface)
    {
        int material = Add(surface), first = Corners.Count;
        var side = Vector3.Normalize(Vector3.Cross(tip - stem, normal)) * width * 0.5f;
        Vector3 belly = Vector3.Lerp(stem, tip, 0.30f), shoulder = Vector3.Lerp(stem, tip, 0.68f);
        ReadOnlySpan<Vector3> rim = [stem, belly - side, shoulder - side * 0.8f, tip, shoulder + side * 0.8f, belly + side];
        foreach (var place in rim) AddCorner(place, normal, default);
        for (int i = 1; i + 1 < rim.Length; i++)
        {
            AddFace(first, first + i, first + i + 1, material);
            AddFace(first, first + i + 1, first + i, material);
        }
    }

    static bool TurnsBackwards(ReadOnlySpan<Vector2> outline)
    {
        float area = 0;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length];
            area += a.X * b.Y - a.Y * b.X;
        }
        return area < 0;
    }

    int Add(Surface surface)
    {
        Surfaces.Add(surface);
        return Surfaces.Count - 1;
    }

    void AddCorner(Vector3 position, Vector3 normal, Vector2 paint) =>
        Corners.Add(new(Vector3.Transform(position, _place), Vector3.Normalize(Vector3.TransformNormal(normal, _place)), paint));

    void AddFace(int a, int b, int c, int surface) => Faces.Add(new(a, b, c, surface));

    void AddQuad(int a, int b, int c, int d, int surface)
    {
        AddFace(a, b, c, surface);
        AddFace(a, c, d, surface);
    }

    static float Radians(float degrees) => degrees * MathF.PI / 180;
}
