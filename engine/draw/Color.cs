/*
 * Does arithmetic on colours and turns them to and from hex text. The operators treat alpha like
 * the other channels and limit nothing, so results may leave 0 to 1 on the way; only ToString
 * clamps them, through Byte. Parse is TryParse with an exception in place of false.
 */
using System.Globalization;
using System.Numerics;

namespace Town.Engine;

/// <summary>Red, green, blue and alpha as floats from 0 to 1: code compares alphas with exactly 0 and 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    /// <summary>
    /// At 0 it gives a, at 1 b; a t outside that range goes beyond them.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) => a + (b - a) * t;

    /// <summary>"RRGGBB" or "RRGGBBAA", with or without "#".</summary>
    public static Color Parse(string text) =>
        TryParse(text, out var color)
            ? color
            : throw new FormatException($"\"{text}\" isn't a known colour; write RRGGBB or RRGGBBAA for others");

    public static bool TryParse(string text, out Color color)
    {
        var digits = text.AsSpan().TrimStart('#');
        // The result when parsing fails, too, as for null or empty text.
        color = White;
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Six digits get full alpha: FF8000 becomes FF8000FF, so both forms are split alike below.
        if (digits.Length == 6) value = value << 8 | 0xFF;
        color = new((value >> 24) / 255f, (value >> 16 & 0xFF) / 255f, (value >> 8 & 0xFF) / 255f, (value & 0xFF) / 255f);
        return true;
    }

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Color operator *(Color a, float x) => new(a.R * x, a.G * x, a.B * x, a.A * x);
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static implicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}");

    /// <summary>
    /// 0.5 gives 127.5, which rounds to 128 and is written as 80.
    /// </summary>
    static int Byte(float value) => (int)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}

/// <summary>Anything with a tint that can be animated or greyed out.</summary>
public interface IColored
{
    Color Color { get; set; }
}
