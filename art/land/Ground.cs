/*
 * Turns a map of letters into a picture of the land, pixel by pixel. Paint takes each pixel back
 * to a place on the map, and At colours it: water where its share passes one half, otherwise grass
 * with path, soil and sand laid over it in that order. Shares come from Blend, which smooths the
 * letters of nine cells, so borders are thresholds on a smooth value rather than cell edges. The
 * constructor works out the water depths once; painting only reads them.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>
/// Paints the land under the sprites. The map is one letter per cell: g grass, p path, s soil, a sand, w water;
/// borders wander a little, so that no cell edge shows.
/// </summary>
public sealed class Ground
{
    static readonly Vector3 Meadow = new(0.62f, 0.80f, 0.29f), Shade = new(0.46f, 0.70f, 0.25f), Sunny = new(0.74f, 0.86f, 0.36f);
    static readonly Vector3 Sand = new(0.97f, 0.87f, 0.64f), Soil = new(0.66f, 0.46f, 0.29f), Cobble = new(0.90f, 0.80f, 0.64f), Gap = new(0.75f, 0.62f, 0.45f);
    static readonly Vector3 Shallow = new(0.45f, 0.86f, 0.84f), Deep = new(0.16f, 0.56f, 0.80f), Foam = new(0.95f, 1.0f, 0.98f);

    readonly string[] _rows;
    readonly float[,] _depth;

    public Ground(string[] rows)
    {
        _rows = rows;
        _depth = new float[rows.Length, rows[0].Length];
        // Depth is the share of water among the 25 cells around a cell: 10 of them give 0.4. The
        // first row sets the width, so no row may be shorter.
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[0].Length; x++)
                for (int i = 0; i < 25; i++)
                    _depth[y, x] += Letter(x + i % 5 - 2, y + i / 5 - 2) == 'w' ? 1 / 25f : 0;
    }

    /// <summary>Paints a picture whose top left corner lies at the given screen place (in units); unit is its points per unit.</summary>
    public SKImage Paint(Vector2 corner, int width, int height, float unit)
    {
        var pixels = new SKColor[width * height];
        // Rows can run at once because each writes its own stretch of pixels and only reads the
        // fields.
        Parallel.For(0, height, row =>
        {
            for (int column = 0; column < width; column++)
            {
                // Undoes Studio.Project for height 0, where sum is x + y and difference is y - x.
                // The screen place (0.882, 0.471) gives 1 and 1, hence x = 0, y = 1.
                float sum = (corner.X + column / unit) / Studio.CellX, difference = (corner.Y + row / unit) / Studio.CellY;
                var color = Vector3.Clamp(At((sum - difference) / 2, (sum + difference) / 2), Vector3.Zero, Vector3.One) * 255;
                pixels[row * width + column] = new((byte)color.X, (byte)color.Y, (byte)color.Z);
            }
        });
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque)) { Pixels = pixels };
        return SKImage.FromBitmap(bitmap);
    }

    Vector3 At(float x, float y)
    {
        float wanderX = x + 0.34f * (Noise.Cloudy(x * 1.7f, y * 1.7f) - 0.5f), wanderY = y + 0.34f * (Noise.Cloudy(x * 1.7f + 30, y * 1.7f) - 0.5f);
        float water = Share('w', wanderX, wanderY);
        if (water > 0.5f) return Water(x, y, water, wanderX, wanderY);

        // Water counts as sand one and a half times, which puts a beach on every shore: a water
        // share of 0.4 makes 0.6 sand, enough to cover the grass.
        float path = Share('p', wanderX, wanderY), soil = Share('s', wanderX, wanderY), sand = Share('a', wanderX, wanderY) + 1.5f * water;
        var color = Grass(x, y);
        // Over ignores the material below a share of 0.3, so the costly stones are left out there.
        color = Over(color, path, path > 0.3f ? Stones(x, y) : default);
        color = Over(color, soil, Soil * (0.88f + 0.24f * Noise.Cloudy(x * 7, y * 7)));
        color = Over(color, sand, Sand * (0.95f + 0.08f * Noise.Cloudy(x * 6, y * 6) - 0.12f * Soft(0.42f, 0.5f, water)));
        return color;
    }

    /// <summary>Lays a material over the grass: a dark lip of turf along its border, then the material.</summary>
    static Vector3 Over(Vector3 below, float share, Vector3 material)
    {
        if (share < 0.3f) return below;
        // The turf darkens from 0.38, before the material appears at 0.45; that leaves the lip
        // visible.
        below *= 1 - 0.16f * Soft(0.38f, 0.46f, share);
        return Vector3.Lerp(below, material * (0.80f + 0.20f * Soft(0.46f, 0.58f, share)), Soft(0.45f, 0.475f, share));
    }

    static Vector3 Grass(float x, float y)
    {
        float patch = Noise.Cloudy(x * 0.55f, y * 0.55f + 9);
        var color = Vector3.Lerp(Shade, Meadow, Soft(0.25f, 0.55f, patch));
        color = Vector3.Lerp(color, Sunny, 0.7f * Soft(0.52f, 0.80f, patch));
        float across = x + y, down = y - x;
        float blades = Noise.Value(across * 24, down * 9 + 3 * Noise.Value(across * 5, down * 5));
        float check = ((int)MathF.Floor(x) + (int)MathF.Floor(y)) % 2 == 0 ? 0.012f : -0.012f;
        return color * (0.955f + 0.09f * blades * Noise.Value(x * 3, y * 3 + 40) + 0.03f * blades + check);
    }

    static Vector3 Stones(float x, float y)
    {
        var (gap, tone) = Pebbles(x * 5.6f, y * 5.6f);
        // A second look slightly lower in x gives the slope of the stone: where gap grows with x
        // the stone is lit, where it shrinks it is shaded.
        var (lit, _) = Pebbles(x * 5.6f - 0.10f, y * 5.6f);
        return Vector3.Lerp(Gap, Cobble * (0.90f + 0.16f * tone), Soft(0.06f, 0.20f, gap)) * (1 + 0.55f * Math.Clamp(gap - lit, -0.12f, 0.16f));
    }

    Vector3 Water(float x, float y, float share, float wanderX, float wanderY)
    {
        float depth = Soft(0.42f, 0.98f, Blend((cx, cy) => _depth[Math.Clamp(cy, 0, _depth.GetLength(0) - 1), Math.Clamp(cx, 0, _depth.GetLength(1) - 1)], wanderX, wanderY));
        var color = Vector3.Lerp(Shallow, Deep, depth);
        float across = x + y, down = y - x;
        var (ripple, _) = Pebbles(across * 0.9f + Noise.Value(x, y), down * 1.9f);
        // With from above to, Soft falls: light is full up to a ripple of 0.02 and gone at 0.11,
        // which leaves thin lines between the cells.
        color += new Vector3(0.15f) * Soft(0.11f, 0.02f, ripple) * (1 - 0.5f * depth) * Soft(0.42f, 0.66f, Noise.Cloudy(across * 0.9f + 5, down * 1.6f));
        color *= 0.97f + 0.06f * Noise.Cloudy(across, down * 2);
        float wave = share + 0.05f * (Noise.Cloudy(x * 3, y * 3) - 0.5f);
        // Water begins at a share of 0.5, so foam is solid at the shore and ends at 0.555; a
        // fainter line follows around 0.62.
        float foam = MathF.Max(Soft(0.555f, 0.52f, wave), 0.6f * Soft(0.018f, 0.006f, MathF.Abs(wave - 0.62f)));
        return Vector3.Lerp(color, Foam, foam);
    }

    /// <summary>Rounded cells: the distance to the nearest gap and a tone for the stone.</summary>
    static (float Gap, float Tone) Pebbles(float x, float y)
    {
        int cellX = (int)MathF.Floor(x), cellY = (int)MathF.Floor(y);
        float first = 9, second = 9, tone = 0;
        for (int i = 0; i < 9; i++)
        {
            int cx = cellX + i % 3 - 1, cy = cellY + i / 3 - 1;
            float dx = cx + 0.15f + 0.7f * Noise.Hash(cx, cy) - x, dy = cy + 0.15f + 0.7f * Noise.Hash(cx, cy, 1) - y, distance = MathF.Sqrt(dx * dx + dy * dy);
            if (distance < first) (second, first, tone) = (first, distance, Noise.Hash(cx, cy, 2));
            else second = MathF.Min(second, distance);
        }
        // Zero halfway between the two nearest points, where stones meet, and larger towards a
        // stone's middle.
        return (second - first, tone);
    }

    float Share(char letter, float x, float y) => Blend((cx, cy) => Letter(cx, cy) == letter ? 1 : 0, x, y);

    /// <summary>A smooth mix of the nine cells around a place.</summary>
    static float Blend(Func<int, int, float> cell, float x, float y)
    {
        // The three weights of each axis add up to 1: 0.125, 0.75, 0.125 in the middle of a cell,
        // and 0.5, 0.5, 0 on its lower edge. A straight border therefore has a share of exactly
        // 0.5, which the thresholds above rely on, and a lone cell still reaches 0.5625 in its
        // middle.
        int cx = (int)MathF.Floor(x), cy = (int)MathF.Floor(y);
        float fx = x - cx, fy = y - cy, sum = 0;
        for (int i = 0; i < 9; i++)
            sum += cell(cx + i % 3 - 1, cy + i / 3 - 1) * Weight(i % 3, fx) * Weight(i / 3, fy);
        return sum;

        static float Weight(int i, float f) => i switch { 0 => 0.5f * (1 - f) * (1 - f), 1 => 0.5f + f - f * f, _ => 0.5f * f * f };
    }

    /// <summary>
    /// Places outside the map repeat its nearest border cell, so the land goes on without an edge.
    /// </summary>
    char Letter(int x, int y) => _rows[Math.Clamp(y, 0, _rows.Length - 1)][Math.Clamp(x, 0, _rows[0].Length - 1)];

    /// <summary>
    /// Eases in and out between two differing ends: a quarter of the way gives 0.156.
    /// </summary>
    static float Soft(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
