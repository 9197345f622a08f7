using System.Numerics;

namespace Town.Art;

/// <summary>A parallel look at a model: for each picture point the nearest depth and, if asked for, the face seen there.</summary>
public sealed class View
{
    readonly Vector3 _right, _down, _toward;
    readonly float[] _depth;

    public View(Vector3 right, Vector3 down, Vector3 toward, Vector2 origin, int width, int height, bool keepFaces)
    {
        (_right, _down, _toward, Origin, Width, Height) = (right, down, toward, origin, width, height);
        _depth = new float[width * height];
        Array.Fill(_depth, float.NegativeInfinity);
        Faces = keepFaces ? new int[width * height] : [];
        Array.Fill(Faces, -1);
    }

    /// <summary>A square view from a lamp that covers a ball around the model.</summary>
    public static View FromLamp(Vector3 toward, Vector3 center, float radius, int size)
    {
        var right = Vector3.Normalize(Vector3.Cross(toward, MathF.Abs(toward.Z) > 0.9f ? Vector3.UnitX : Vector3.UnitZ));
        var down = Vector3.Cross(toward, right);
        float scale = size / (2 * radius);
        var origin = new Vector2(size / 2f) - new Vector2(Vector3.Dot(center, right), Vector3.Dot(center, down)) * scale;
        return new(right * scale, down * scale, toward, origin, size, size, keepFaces: false);
    }

    public int Width { get; }
    public int Height { get; }
    public Vector2 Origin { get; }
    public int[] Faces { get; }

    public Vector3 Project(Vector3 p) =>
        new(Vector3.Dot(p, _right) + Origin.X, Vector3.Dot(p, _down) + Origin.Y, Vector3.Dot(p, _toward));

    public float DepthAt(int index) => _depth[index];

    /// <summary>Is the place free of anything nearer to this view?</summary>
    public bool Sees(Vector3 place, float slack, Vector2 jitter)
    {
        var p = Project(place);
        int x = (int)(p.X + jitter.X), y = (int)(p.Y + jitter.Y);
        return (uint)x >= (uint)Width || (uint)y >= (uint)Height || _depth[y * Width + x] <= p.Z + slack;
    }

    public Vector3[] Draw(Model model)
    {
        var points = new Vector3[model.Corners.Count];
        for (int i = 0; i < points.Length; i++) points[i] = Project(model.Corners[i].Position);
        for (int i = 0; i < model.Faces.Count; i++)
        {
            var face = model.Faces[i];
            Fill(points[face.A], points[face.B], points[face.C], i);
        }
        return points;
    }

    void Fill(Vector3 a, Vector3 b, Vector3 c, int face)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (area <= 0) return; // seen from behind

        int left = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.X, MathF.Min(b.X, c.X)) - 0.5f));
        int right = Math.Min(Width - 1, (int)MathF.Floor(MathF.Max(a.X, MathF.Max(b.X, c.X)) - 0.5f));
        int top = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.Y, MathF.Min(b.Y, c.Y)) - 0.5f));
        int bottom = Math.Min(Height - 1, (int)MathF.Floor(MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) - 0.5f));
        float bStepX = (c.Y - a.Y) / area, bStepY = (a.X - c.X) / area;
        float cStepX = (a.Y - b.Y) / area, cStepY = (b.X - a.X) / area;
        for (int y = top; y <= bottom; y++)
        {
            float shareB = (left + 0.5f - a.X) * bStepX + (y + 0.5f - a.Y) * bStepY;
            float shareC = (left + 0.5f - a.X) * cStepX + (y + 0.5f - a.Y) * cStepY;
            for (int x = left, i = y * Width + left; x <= right; x++, i++, shareB += bStepX, shareC += cStepX)
            {
                if (shareB < 0 || shareC < 0 || shareB + shareC > 1) continue;
                float depth = a.Z + shareB * (b.Z - a.Z) + shareC * (c.Z - a.Z);
                if (depth <= _depth[i]) continue;
                _depth[i] = depth;
                if (Faces.Length > 0) Faces[i] = face;
            }
        }
    }
}
