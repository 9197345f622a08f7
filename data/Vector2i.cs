/*
 * Does the whole-number arithmetic of the grid and passes to System.Numerics vectors where
 * fractions come in. Sums, differences and products with whole numbers stay cells; a float factor
 * or a Vector2 operand gives a Vector2, which becomes a cell again only through the rounding
 * constructor. Equality, inequality and both Equals methods all rest on the == operator. The
 * extensions at the end work on System.Numerics types alone.
 */
using System.Globalization;
using System.Numerics;

namespace Town;

/// <summary>A cell of the map's grid.</summary>
public struct Vector2i(int x, int y) : IEquatable<Vector2i>
{
    public int x = x, y = y;

    /// <summary>The nearest cell; halves go to the even one.</summary>
    public Vector2i(Vector2 v) : this((int)MathF.Round(v.X), (int)MathF.Round(v.Y)) { }

    /// <summary>Reads a cell as authors write it: "60,82".</summary>
    public static Vector2i Parse(string text) => text.Split(',') is [var x, var y]
        ? new(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture))
        : throw new FormatException($"\"{text}\" isn't a cell; write x and y like this: 60,82");

    public static Vector2i zero => new(0, 0);
    public static Vector2i one => new(1, 1);
    public static Vector2i right => new(1, 0);
    public static Vector2i left => new(-1, 0);
    public static Vector2i down => new(0, -1);
    public static Vector2i up => new(0, 1);

    /// <summary>
    /// Index 0 is x; any other index, even a negative one, means y and doesn't throw.
    /// </summary>
    public int this[int idx]
    {
        readonly get => idx == 0 ? x : y;
        set { if (idx == 0) x = value; else y = value; }
    }

    public readonly Vector2 vector2 => new(x, y);

    /// <summary>x and y swapped: mirrored at the diagonal, not turned.</summary>
    public readonly Vector2i perp => new(y, x);

    /// <summary>
    /// Whole-number arithmetic, so it compares distances exactly and without a root, as long as the
    /// squares fit an int. For (3, 4) it is 25, and magnitude is 5.
    /// </summary>
    public readonly int sqrMagnitude => x * x + y * y;
    public readonly float magnitude => MathF.Sqrt(sqrMagnitude);
    [ForScripts] public readonly int manhattanMagnitude => Math.Abs(x) + Math.Abs(y);

    /// <summary>The same direction at length 1; not a number for (0, 0).</summary>
    [ForScripts] public readonly Vector2 normalized => this * (1 / magnitude);

    public static Vector2i operator +(Vector2i a, Vector2i b) => new(a.x + b.x, a.y + b.y);
    /// <summary>
    /// Moves both coordinates: (2, 3) + 1 is (3, 4).
    /// </summary>
    public static Vector2i operator +(Vector2i a, int n) => new(a.x + n, a.y + n);
    public static Vector2 operator +(Vector2i a, Vector2 b) => a.vector2 + b;
    public static Vector2 operator +(Vector2 a, Vector2i b) => a + b.vector2;
    public static Vector2i operator -(Vector2i a, Vector2i b) => new(a.x - b.x, a.y - b.y);
    public static Vector2i operator *(Vector2i a, int n) => new(a.x * n, a.y * n);
    public static Vector2i operator *(int n, Vector2i a) => a * n;
    /// <summary>
    /// Keeps fractions: (3, 5) * 0.5f is (1.5, 2.5), not a cell.
    /// </summary>
    public static Vector2 operator *(Vector2i a, float f) => new(a.x * f, a.y * f);
    public static Vector2 operator *(float f, Vector2i a) => a * f;

    public static bool operator ==(Vector2i a, Vector2i b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(Vector2i a, Vector2i b) => !(a == b);
    public readonly bool Equals(Vector2i other) => this == other;
    public override readonly bool Equals(object? obj) => obj is Vector2i other && this == other;
    /// <summary>
    /// Must agree with ==: equal cells need equal hashes. Mirrored cells collide, as (1, 2) and (2,
    /// 1) both give 3, so look-ups still depend on Equals.
    /// </summary>
    public override readonly int GetHashCode() => x ^ y;

    /// <summary>
    /// Parse can't read this form back because of the parentheses.
    /// </summary>
    public override readonly string ToString() => $"({x}, {y})";
}

/// <summary>Shorthands for parts of vectors and matrices.</summary>
public static class VectorExtension
{
    public static Vector2 xy(this Vector3 v) => new(v.X, v.Y);
    [ForScripts] public static Vector2 abs(this Vector2 v) => Vector2.Abs(v);
    [ForScripts] public static Vector3 abs(this Vector3 v) => Vector3.Abs(v);

    /// <summary>The rotation and scale of a matrix, without its translation.</summary>
    [ForScripts] public static Matrix4x4 RS(this Matrix4x4 m)
    {
        // The matrix is a struct passed by value, so the caller's own keeps its translation.
        m.Translation = Vector3.Zero;
        return m;
    }
}
