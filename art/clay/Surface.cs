/*
 * Describes what a face is made of and works out how bright its pattern is at a point. Paint picks
 * a formula by Pattern and returns a brightness, not a colour; Plank and Brick build the patterns
 * with joints, noise or sine waves the others. Values never change in place: Tint and Mix return
 * altered copies.
 */
using System.Numerics;

namespace Town.Art;

public enum Pattern { Plain, Planks, Boards, Bricks, Plaster, Thatch, Bark, Grass, Rings, Rock, Weave, Soil }

/// <summary>The material of a face: what it is made of. Shine adds a highlight, Glow makes its own light, Soft ignores hard
/// shadows (leaves, wool, clouds).</summary>
public readonly record struct Surface(Vector3 Color, Pattern Pattern = Pattern.Plain, float Shine = 0, float Glow = 0, float Soft = 0)
{
    public Surface Tint(float brightness) => this with { Color = Color * brightness };
    public Surface Mix(Vector3 other, float share) => this with { Color = Vector3.Lerp(Color, other, share) };

    /// <summary>Paints the pattern: a brightness for the place (u, v), both in units of the model.</summary>
    public float Paint(float u, float v, float seed) => Pattern switch
    {
        Pattern.Planks => Plank(v, u, seed),
        Pattern.Boards => Plank(u, v, seed),
        Pattern.Bricks => Brick(u, v, seed),
        Pattern.Plaster =>
            0.93f + 0.12f * Noise.Cloudy(u * 3 + seed, v * 3) - 0.10f * Step(0.70f, 0.80f, Noise.Cloudy(u * 2.4f - seed, v * 3.4f)),
        Pattern.Thatch => 0.80f + 0.34f * Noise.Value(u * 34 + seed, v * 3.2f) - 0.10f * Noise.Value(u * 90, v * 9),
        Pattern.Bark => 0.80f + 0.36f * Noise.Value(u * 22 + seed, v * 4),
        Pattern.Grass => 0.88f + 0.22f * Noise.Cloudy(u * 5 + seed, v * 5),
        Pattern.Rings => 0.90f + 0.14f * MathF.Sin(MathF.Sqrt(u * u + v * v) * 130),
        Pattern.Rock => 0.86f + 0.26f * Noise.Cloudy(u * 4 + seed, v * 4 + seed),
        Pattern.Weave => 0.84f + 0.22f * MathF.Abs(MathF.Sin(u * 60 + (MathF.Floor(v * 22) % 2) * 1.57f)) * MathF.Abs(MathF.Sin(v * 69)),
        Pattern.Soil => 0.80f + 0.36f * Noise.Cloudy(u * 9 + seed, v * 9),
        _ => 0.97f + 0.06f * Noise.Value(u * 4 + seed, v * 4),
    };

    static float Plank(float across, float along, float seed)
    {
        const float width = 0.105f;
        // Floor keeps inside between 0 and 1 even below zero. Across 0.22 is 2.095 widths: row 2,
        // inside 0.095, which still falls in the dark gap.
        float row = MathF.Floor(across / width), inside = across / width - row;
        float tone = 0.90f + 0.20f * Noise.Hash((int)row, (int)(seed * 50));
        float grain = 0.95f + 0.10f * Noise.Value(across * 70, along * 5 + row * 3);
        float gap = inside < 0.10f ? 0.62f : inside < 0.24f ? 1.10f : 1;
        return tone * grain * gap;
    }

    static float Brick(float u, float v, float seed)
    {
        const float height = 0.085f, length = 0.19f;
        // Every other row moves by half a brick, so that upright joints don't line up. For u =
        // 0.1, v = 0.1 the row is 1 and shifted is 0.526 + 0.5 = 1.026: column 1, x = 0.026, hence
        // mortar.
        float row = MathF.Floor(v / height), shifted = u / length + (row % 2) * 0.5f, column = MathF.Floor(shifted);
        float x = shifted - column, y = v / height - row;
        if (x < 0.09f || y < 0.16f) return 1.16f;
        float tone = 0.84f + 0.28f * Noise.Hash((int)column, (int)row, (int)(seed * 50));
        return y > 0.82f ? tone * 1.10f : tone;
    }

    /// <summary>
    /// A straight ramp from 0 to 1, so 0.75 between 0.70 and 0.80 gives 0.5; the two ends must
    /// differ.
    /// </summary>
    static float Step(float from, float to, float value) => Math.Clamp((value - from) / (to - from), 0, 1);
}
