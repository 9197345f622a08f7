/*
 * Measures how open a place is to the sky by asking 22 lamps whether they see it. The constructor
 * aims the lamps at the model and has Draw fill their maps, one group of lanes at a time. Reaches
 * then gives each lamp a weight by its angle to the surface, and Sum adds the weights of the lamps
 * whose maps show nothing nearer. The lamps' directions are shared by all instances; the maps
 * belong to one, and Reaches must not be called once Dispose has given them back. Depth grows
 * towards the lamp, so larger means nearer.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Town.Art;

/// <summary>
/// Ambient occlusion by lamps all over the sky, each with a shadow map, a small picture of how far the model is from it: a place that
/// few of them see lies in the shade. A model has more faces than such a picture has pixels, and every lamp has to draw them all: so
/// eight lamps are drawn at once.
/// </summary>
sealed class Sky : IDisposable
{
    /// <summary>
    /// Rounded up: (22 + 7) / 8 = 3 groups, which makes 24 lanes, two of them without a lamp.
    /// </summary>
    const int Lamps = 22, Lanes = 8, Groups = (Lamps + Lanes - 1) / Lanes;

    static readonly Vector3[] Directions = [.. Enumerable.Range(0, Lamps).Select(Direction)];
    /// <summary>
    /// Offsets from -0.5 to just under 0.5. Their number is a power of two, so that Sum can wrap
    /// its index with &amp; 4095; change both together.
    /// </summary>
    static readonly Vector2[] Scatter =
        [.. Enumerable.Range(0, 4096).Select(i => new Vector2(Noise.Hash(i), Noise.Hash(i, 1)) - new Vector2(0.5f))];
    /// <summary>
    /// Static fields are set in the order they are written, so this one and Heights must stay below
    /// Directions, and Full below Heights.
    /// </summary>
    static readonly Many[] Ways = [.. Enumerable.Range(0, Groups).Select(group => Many.Of(group, lamp => Directions[lamp]))];
    /// <summary>
    /// The height of a lamp is also the dot product of its direction with a normal pointing
    /// straight up, so the ground can use these as its weights.
    /// </summary>
    static readonly float[] Heights = [.. Directions.Select(static way => way.Z)];

    /// <summary>The light of all lamps.</summary>
    static readonly float Full = Heights.Aggregate(0f, static (sum, height) => sum + height);

    readonly int _size;
    /// <summary>
    /// Map after map, row after row: (lamp * _size + y) * _size + x. Negative infinity marks a
    /// point that no face covers, which hides nothing.
    /// </summary>
    readonly float[] _depths;
    readonly (Many Right, Many Down, Many Toward, Vector256<float> X, Vector256<float> Y)[] _eyes;

    public Sky(Model model, Vector3 center, float radius, int size)
    {
        _size = size;
        _depths = Scratch<float>.Filled(Lamps * size * size, float.NegativeInfinity);
        Eye[] eyes = [.. Directions.Select(way => Eye.OfLamp(way, center, radius, size))];
        _eyes = [.. Enumerable.Range(0, Groups).Select(group =>
            (Many.Of(group, lamp => eyes[lamp].Right), Many.Of(group, lamp => eyes[lamp].Down), Many.Of(group, lamp => eyes[lamp].Toward),
                Many.Of(group, lamp => new(eyes[lamp].Origin, 0)).X, Many.Of(group, lamp => new(eyes[lamp].Origin, 0)).Y))];
        // Comes last because Draw reads _eyes and _depths. Each group writes only to the maps of
        // its own lamps, so groups can't disturb one another.
        Crew.For(Groups, group => Draw(model, group));
    }

    /// <summary>Eight vectors: each field holds one coordinate of all of them.</summary>
    readonly record struct Many(Vector256<float> X, Vector256<float> Y, Vector256<float> Z)
    {
        public static Many Of(int group, Func<int, Vector3> of)
        {
            Span<float> x = stackalloc float[Lanes], y = stackalloc float[Lanes], z = stackalloc float[Lanes];
            // In group 2, lanes 6 and 7 have no lamp and stay zero. Draw then finds an area of 0
            // there and never writes beyond the last map.
            for (int lane = 0; lane < Lanes && group * Lanes + lane < Lamps; lane++)
                (x[lane], y[lane], z[lane]) = (of(group * Lanes + lane).X, of(group * Lanes + lane).Y, of(group * Lanes + lane).Z);
            return new(Vector256.Create(x), Vector256.Create(y), Vector256.Create(z));
        }

        public Vector256<float> Dot(Vector3 other) => X * other.X + Y * other.Y + Z * other.Z;
    }

    public void Dispose() => Scratch<float>.Return(_depths);

    /// <summary>The share of the sky that a surface at a place sees.</summary>
    /// <param name="soft">How much light also comes through from behind.</param>
    public float Reaches(Vector3 place, Vector3 normal, float soft, int x, int y)
    {
        Span<float> facing = stackalloc float[Groups * Lanes];
        // With soft at 0 a lamp behind the surface gets a negative weight, which Sum skips; with
        // soft at 1 a dot product of -0.2 becomes -0.2 * 0.5 + 0.5 = 0.4.
        for (int group = 0; group < Groups; group++)
            (Ways[group].Dot(normal) * (1 - 0.5f * soft) + Vector256.Create(0.5f * soft)).CopyTo(facing[(group * Lanes)..]);
        return Sum(place, 0.012f, facing, x, y, 2.4f) / Full;
    }

    /// <summary>The same for the ground.</summary>
    public float Reaches(Vector3 place, int x, int y) => Sum(place, 0.004f, Heights, x, y, 4) / Full;

    /// <summary>The light of all lamps that see a place, or rather a random point close by: that softens the edges of shadows.</summary>
    float Sum(Vector3 place, float slack, ReadOnlySpan<float> light, int atX, int atY, float spread)
    {
        Span<float> across = stackalloc float[Groups * Lanes], down = stackalloc float[Groups * Lanes],
            near = stackalloc float[Groups * Lanes];
        for (int group = 0; group < Groups; group++)
        {
            ref readonly var eye = ref _eyes[group];
            (eye.Right.Dot(place) + eye.X).CopyTo(across[(group * Lanes)..]);
            (eye.Down.Dot(place) + eye.Y).CopyTo(down[(group * Lanes)..]);
            eye.Toward.Dot(place).CopyTo(near[(group * Lanes)..]);
        }
        float sum = 0;
        for (int lamp = 0; lamp < Lamps; lamp++)
        {
            if (light[lamp] <= 0) continue;
            // The same pixel and lamp always pick the same offset, so the picture can be repeated,
            // while neighbours and other lamps pick different ones.
            var chance = Scatter[(atX * 7 + atY * 131 + lamp * 397) & 4095];
            int x = (int)(across[lamp] + chance.X * spread), y = (int)(down[lamp] + chance.Y * spread);
            // As uint, a negative coordinate turns into a huge one, so one test catches both
            // sides. A place outside the map counts as lit; inside, something must be nearer to
            // the lamp by more than slack to hide it.
            if ((uint)x >= (uint)_size || (uint)y >= (uint)_size || _depths[(lamp * _size + y) * _size + x] <= near[lamp] + slack)
                sum += light[lamp];
        }
        return sum;
    }

    void Draw(Model model, int group)
    {
        // Each corner takes 24 floats: eight across, eight down, eight depths, one per lamp. The
        // loop below can so load one coordinate for all eight lamps at once.
        const int stride = 3 * Lanes;
        var eye = _eyes[group];
        var corners = CollectionsMarshal.AsSpan(model.Corners);
        float[] scratch = Scratch<float>.Take(corners.Length * stride);
        ref float points = ref MemoryMarshal.GetArrayDataReference(scratch);
        for (int i = 0; i < corners.Length; i++)
        {
            var place = corners[i].Position;
            (eye.Right.Dot(place) + eye.X).StoreUnsafe(ref points, (nuint)(i * stride));
            (eye.Down.Dot(place) + eye.Y).StoreUnsafe(ref points, (nuint)(i * stride + Lanes));
            eye.Toward.Dot(place).StoreUnsafe(ref points, (nuint)(i * stride + 2 * Lanes));
        }
        Vector256<float> half = Vector256.Create(0.5f), last = Vector256.Create(_size - 1f);
        Span<float> areas = stackalloc float[Lanes], lefts = stackalloc float[Lanes], rights = stackalloc float[Lanes],
            tops = stackalloc float[Lanes], bottoms = stackalloc float[Lanes];
        foreach (var face in CollectionsMarshal.AsSpan(model.Faces))
        {
            int a = face.A * stride, b = face.B * stride, c = face.C * stride;
            Vector256<float> aX = Vector256.LoadUnsafe(ref points, (nuint)a), bX = Vector256.LoadUnsafe(ref points, (nuint)b),
                cX = Vector256.LoadUnsafe(ref points, (nuint)c);
            Vector256<float> aY = Vector256.LoadUnsafe(ref points, (nuint)(a + Lanes)),
                bY = Vector256.LoadUnsafe(ref points, (nuint)(b + Lanes)), cY = Vector256.LoadUnsafe(ref points, (nuint)(c + Lanes));
            // Twice the signed area, positive only when the face turns towards the lamp. Leaf adds
            // its triangles in both directions, so that they throw shadows whichever side is lit.
            var area = (bX - aX) * (cY - aY) - (bY - aY) * (cX - aX);
            // Pixels count by their middles. A face from 2.2 to 3.7 covers 2 to 3; one from 2.6 to
            // 3.4 gives left 3 and right 2, an empty range that is skipped. The limits also keep
            // Fill inside the map, and a face wholly outside ends up with an empty range too.
            var left = Vector256.Max(Vector256<float>.Zero, Vector256.Ceiling(Vector256.Min(aX, Vector256.Min(bX, cX)) - half));
            var right = Vector256.Min(last, Vector256.Floor(Vector256.Max(aX, Vector256.Max(bX, cX)) - half));
            var top = Vector256.Max(Vector256<float>.Zero, Vector256.Ceiling(Vector256.Min(aY, Vector256.Min(bY, cY)) - half));
            var bottom = Vector256.Min(last, Vector256.Floor(Vector256.Max(aY, Vector256.Max(bY, cY)) - half));
            // Most faces are seen from behind, or lie between the middles of pixels.
            uint seen = (Vector256.GreaterThan(area, Vector256<float>.Zero) & Vector256.LessThanOrEqual(left, right)
                & Vector256.LessThanOrEqual(top, bottom)).ExtractMostSignificantBits();
            if (seen == 0) continue;
            area.CopyTo(areas);
            left.CopyTo(lefts);
            right.CopyTo(rights);
            top.CopyTo(tops);
            bottom.CopyTo(bottoms);
            // Clears the lowest set bit each time, so only lamps that see the face are visited:
            // 10010 in binary gives lane 1, then lane 4.
            for (; seen != 0; seen &= seen - 1)
            {
                int lane = BitOperations.TrailingZeroCount(seen);
                // Adding the lane to a corner's start picks that lamp's value out of each block of
                // eight.
                View.Fill(_depths.AsSpan((group * Lanes + lane) * _size * _size, _size * _size), _size, Point(a + lane), Point(b + lane),
                    Point(c + lane), areas[lane], (int)lefts[lane], (int)rights[lane], (int)tops[lane], (int)bottoms[lane]);
            }
        }
        Scratch<float>.Return(scratch);

        Vector3 Point(int i) => new(scratch[i], scratch[i + Lanes], scratch[i + 2 * Lanes]);
    }

    static Vector3 Direction(int i)
    {
        // Runs from 0.25 for the first lamp to 0.98 for the last, so no lamp lies on the horizon,
        // and 1 - up * up stays positive for the root.
        float up = MathF.Sqrt(0.04f + 0.95f * (i + 0.5f) / Lamps), flat = MathF.Sqrt(1 - up * up);
        var (sin, cos) = MathF.SinCos(i * Noise.GoldenTurn);
        return new(flat * cos, flat * sin, up);
    }
}
