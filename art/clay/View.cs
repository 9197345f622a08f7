using System.Buffers;
using System.Numerics;

namespace Town.Art;

/// <summary>An orthographic camera, given by its directions in the model: right, down and towards the viewer.</summary>
readonly record struct Eye(Vector3 Right, Vector3 Down, Vector3 Toward, Vector2 Origin)
{
    /// <summary>The square view of a lamp, which covers a ball around the model.</summary>
    public static Eye OfLamp(Vector3 toward, Vector3 center, float radius, int size)
    {
        var right = Vector3.Normalize(Vector3.Cross(toward, MathF.Abs(toward.Z) > 0.9f ? Vector3.UnitX : Vector3.UnitZ));
        var down = Vector3.Cross(toward, right);
        float scale = size / (2 * radius);
        var origin = new Vector2(size / 2f) - new Vector2(Vector3.Dot(center, right), Vector3.Dot(center, down)) * scale;
        return new(right * scale, down * scale, toward, origin);
    }

    public Vector3 Project(Vector3 p) => new(Vector3.Dot(p, Right) + Origin.X, Vector3.Dot(p, Down) + Origin.Y, Vector3.Dot(p, Toward));
}

/// <summary>A depth buffer, the view of a model without perspective: for each pixel the nearest depth and, if
/// asked for, the face seen there.</summary>
sealed class View : IDisposable
{
    readonly Eye _eye;
    readonly float[] _depth;

    public View(Eye eye, int width, int height, bool keepFaces = false)
    {
        _eye = eye;
        Width = width;
        Height = height;
        _depth = Scratch<float>.Filled(width * height, float.NegativeInfinity);
        Faces = keepFaces ? Scratch<int>.Filled(width * height, -1) : [];
    }

    public int Width { get; }
    public int Height { get; }
    public Vector2 Origin => _eye.Origin;
    public int[] Faces { get; }

    public void Dispose()
    {
        Scratch<float>.Return(_depth);
        Scratch<int>.Return(Faces);
    }

    public float DepthAt(int index) => _depth[index];

    /// <summary>How many of the given points around a place have nothing in front of them, as seen from here.</summary>
    public int Sees(Vector3 place, float slack, ReadOnlySpan<Vector2> beside, float spread)
    {
        var p = _eye.Project(place);
        int seen = 0;
        foreach (var step in beside)
        {
            int x = (int)(p.X + step.X * spread), y = (int)(p.Y + step.Y * spread);
            if ((uint)x >= (uint)Width || (uint)y >= (uint)Height || _depth[y * Width + x] <= p.Z + slack) seen++;
        }
        return seen;
    }

    /// <param name="points">Receive where the model's corners appear.</param>
    public void Draw(Model model, Span<Vector3> points)
    {
        for (int i = 0; i < points.Length; i++) points[i] = _eye.Project(model.Corners[i].Position);
        for (int i = 0; i < model.Faces.Count; i++)
        {
            var face = model.Faces[i];
            Fill(points[face.A], points[face.B], points[face.C], i);
        }
    }

    void Fill(Vector3 a, Vector3 b, Vector3 c, int face)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (area <= 0) return; // seen from behind

        int left = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.X, MathF.Min(b.X, c.X)) - 0.5f));
        int right = Math.Min(Width - 1, (int)MathF.Floor(MathF.Max(a.X, MathF.Max(b.X, c.X)) - 0.5f));
        int top = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.Y, MathF.Min(b.Y, c.Y)) - 0.5f));
        int bottom = Math.Min(Height - 1, (int)MathF.Floor(MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) - 0.5f));
        if (left <= right && top <= bottom) Fill(_depth, Width, a, b, c, area, left, right, top, bottom, Faces, face);
    }

    /// <summary>Fills those pixels of an area that lie within the triangle, unless something nearer is there.</summary>
    /// <param name="faces">Receive the face at each pixel; may be empty.</param>
    public static void Fill(Span<float> depths, int width, Vector3 a, Vector3 b, Vector3 c, float area, int left, int right, int top,
        int bottom, Span<int> faces = default, int face = 0)
    {
        float bStepX = (c.Y - a.Y) / area, bStepY = (a.X - c.X) / area;
        float cStepX = (a.Y - b.Y) / area, cStepY = (b.X - a.X) / area;
        for (int y = top; y <= bottom; y++)
        {
            float shareB = (left + 0.5f - a.X) * bStepX + (y + 0.5f - a.Y) * bStepY;
            float shareC = (left + 0.5f - a.X) * cStepX + (y + 0.5f - a.Y) * cStepY;
            for (int x = left, i = y * width + left; x <= right; x++, i++, shareB += bStepX, shareC += cStepX)
            {
                if (shareB < 0 || shareC < 0 || shareB + shareC > 1) continue;
                float depth = a.Z + shareB * (b.Z - a.Z) + shareC * (c.Z - a.Z);
                if (depth <= depths[i]) continue;
                depths[i] = depth;
                if (!faces.IsEmpty) faces[i] = face;
            }
        }
    }
}

/// <summary>
/// An array pool, which keeps large arrays from one picture for the next: the system needs longer to hand out fresh memory than a small
/// picture takes. They may be longer than asked for.
/// </summary>
static class Scratch<T>
{
    const int Largest = 1 << 21, Kept = 16;

    static readonly ArrayPool<T> Pool = ArrayPool<T>.Create(Largest, Kept);

    public static T[] Take(int length) => Pool.Rent(length);

    public static T[] Filled(int length, T value)
    {
        var array = Take(length);
        array.AsSpan(0, length).Fill(value);
        return array;
    }

    public static void Return(T[] array) => Pool.Return(array);
}
