using System.Numerics;

namespace Town.Art;

/// <summary>
/// Paints the land under everything else. The map is one letter for each cell: g grass, m flowering meadow, f forest floor, n snow, c cave
/// floor, b boards, q a quilt, d dirt path, p cobbles, o the slabs of a square, s soil, a sand, w water;
/// borders wander a little, so that no cell edge shows.
/// </summary>
public sealed class Terrain
{
    const string Layers = "cbqfndposa"; // from below to above; grass lies under them all, water has a shore of its own
    const int Wander = 2;             // how many cells away the ground still has a say in what is here
    const char Border = ' ';
    const int Cell = 2;               // cells for each studio unit
    const float Full = 0.475f;        // the share from which a material covers what lies below

    static readonly Vector3 Meadow = new(0.62f, 0.80f, 0.29f), Shade = new(0.46f, 0.70f, 0.25f), Sunny = new(0.74f, 0.86f, 0.36f),
        Moss = new(0.30f, 0.50f, 0.24f), Cave = new(0.66f, 0.60f, 0.62f), Snow = new(0.93f, 0.96f, 1.0f);
    static readonly Vector3 Sand = new(0.97f, 0.87f, 0.64f), Soil = new(0.66f, 0.46f, 0.29f), Dirt = new(0.86f, 0.70f, 0.47f),
        Cobble = new(0.90f, 0.80f, 0.64f), Gap = new(0.75f, 0.62f, 0.45f);
    static readonly Vector3 Board = new(0.80f, 0.62f, 0.43f), Joint = new(0.46f, 0.32f, 0.22f);
    static readonly Vector3 Shallow = new(0.45f, 0.86f, 0.84f), Deep = new(0.16f, 0.56f, 0.80f), Foam = new(0.95f, 1.0f, 0.98f);

    readonly string[] _rows, _plain;
    readonly Distance _shore;
    readonly Vector2[] _squares;

    /// <param name="squares">The middles of round squares, in cells: their slabs lie in rings.</param>
    public Terrain(string[] rows, params Vector2[] squares)
    {
        _rows = rows;
        _squares = squares;
        _shore = new(rows, static letter => letter != 'w');
        _plain = [.. rows.Select((row, y) => string.Concat(row.Select((letter, x) =>
            letter is not ('w' or 'm') && Around(x, y).All(near => near == letter) ? letter : Border)))];
    }

    /// <summary>The colour at a place in studio units.</summary>
    public Vector3 At(float x, float y)
    {
        float cellX = x * Cell, cellY = y * Cell;
        char letter = Letter((int)MathF.Floor(cellX), (int)MathF.Floor(cellY), _plain);
        if (letter == 'g') return Grass(x, y, 0);
        if (letter != Border) return Material(letter, x, y, 0);
        float wanderX = cellX + 0.9f * (Noise.Cloudy(x * 1.3f, y * 1.3f) - 0.5f),
            wanderY = cellY + 0.9f * (Noise.Cloudy(x * 1.3f + 30, y * 1.3f) - 0.5f);
        Span<float> shares = stackalloc float[Layers.Length];
        float water = Mix(wanderX, wanderY, shares, out float flowers);
        if (water > 0.5f) return Water(x, y, water, wanderX, wanderY);

        shares[Layers.IndexOf('a')] += 1.5f * water;
        int lowest = Layers.Length - 1;
        while (lowest >= 0 && shares[lowest] < Full + Blur(lowest)) lowest--; // nothing below it shows
        var color = lowest < 0 ? Grass(x, y, flowers) : default;
        for (int layer = Math.Max(lowest, 0); layer < Layers.Length; layer++)
            if (shares[layer] > 0.3f) color = Over(color, shares[layer], Material(Layers[layer], x, y, water), Blur(layer));
        return color;

        static float Blur(int layer) => Layers[layer] is 'f' or 'n' or 'c' or 'b' or 'q' ? 0.3f : 0;
    }

    Vector3 Material(char letter, float x, float y, float water) => letter switch
    {
        'f' => Moss * (0.80f + 0.34f * Noise.Cloudy(x * 5, y * 5))
            + new Vector3(0.10f, 0.05f, 0) * Soft(0.55f, 0.75f, Noise.Cloudy(x * 9, y * 9 + 4)),
        'n' => Snow * (0.93f + 0.09f * Noise.Cloudy(x * 1.1f, y * 1.1f) - 0.05f * Soft(0.55f, 0.75f, Noise.Cloudy(x * 4, y * 4 + 7)))
            + new Vector3(0.05f) * Soft(0.86f, 0.92f, Noise.Value(x * 31, y * 31)),
        'c' => Cave * (0.84f + 0.22f * Noise.Cloudy(x * 4, y * 4) - 0.10f * Soft(0.05f, 0.01f, Pebbles(x * 1.6f, y * 1.6f).Gap)),
        'b' => Boards(x, y),
        'q' => Quilt(x, y),
        'd' => Dirt * (0.90f + 0.14f * Noise.Cloudy(x * 6, y * 6) - 0.08f * Soft(0.62f, 0.70f, Noise.Value(x * 17, y * 17))),
        'p' => Stones(x * 5.6f, y * 5.6f),
        'o' => Slabs(x, y),
        's' => Soil * (0.88f + 0.24f * Noise.Cloudy(x * 7, y * 7)),
        _ => Sand * (0.95f + 0.08f * Noise.Cloudy(x * 6, y * 6) - 0.12f * Soft(0.42f, 0.5f, water)),
    };

    /// <summary>Lays a material over the grass: a dark lip of turf along its border, then the material.
    /// Blur makes the border soft.</summary>
    static Vector3 Over(Vector3 below, float share, Vector3 material, float blur)
    {
        if (blur == 0) below *= 1 - 0.16f * Soft(0.38f, 0.46f, share);
        return Vector3.Lerp(below, material * (0.80f + 0.20f * Soft(0.46f, 0.58f + blur, share)),
            Soft(0.45f - blur / 2, Full + blur, share));
    }

    static Vector3 Grass(float x, float y, float flowers)
    {
        float patch = Noise.Cloudy(x * 0.55f, y * 0.55f + 9), wide = Noise.Value(x * 0.13f + 3, y * 0.13f);
        var color = Vector3.Lerp(Shade, Meadow, Soft(0.25f, 0.55f, patch + 0.25f * (wide - 0.5f)));
        color = Vector3.Lerp(color, Sunny, 0.7f * Soft(0.52f, 0.80f, patch + 0.3f * (wide - 0.5f)));
        float across = x + y, down = y - x;
        float blades = Noise.Value(across * 24, down * 9 + 3 * Noise.Value(across * 5, down * 5));
        color *= 0.955f + 0.09f * blades * Noise.Value(x * 3, y * 3 + 40) + 0.03f * blades;
        float clover = Soft(0.66f, 0.78f, Noise.Cloudy(x * 1.7f + 50, y * 1.7f)); // darker leaves in patches
        color = Vector3.Lerp(color, Shade * (0.92f + 0.2f * Noise.Value(x * 22, y * 22)), 0.45f * clover);
        return Petals(color, x, y, 0.10f * clover + 0.9f * flowers);
    }

    /// <summary>Adds flowers as dots of white, yellow and pink: they are too small for pictures of their own.</summary>
    static Vector3 Petals(Vector3 color, float x, float y, float share)
    {
        if (share < 0.02f) return color;
        int cellX = (int)MathF.Floor(x * 7), cellY = (int)MathF.Floor(y * 7);
        if (Noise.Hash(cellX, cellY, 31) > share * 0.8f) return color;
        float dx = x * 7 - cellX - 0.25f - 0.5f * Noise.Hash(cellX, cellY, 32),
            dy = y * 7 - cellY - 0.25f - 0.5f * Noise.Hash(cellX, cellY, 33), away = MathF.Sqrt(dx * dx + dy * dy);
        var petal = Noise.Hash(cellX, cellY, 34) switch
        {
            < 0.45f => new Vector3(1, 0.99f, 0.94f),
            < 0.75f => new(1, 0.86f, 0.34f),
            < 0.9f => new(0.98f, 0.66f, 0.74f),
            _ => new(0.72f, 0.66f, 0.95f)
        };
        color *= 1 - 0.22f * Soft(0.34f, 0.20f, away);
        return Vector3.Lerp(color, away < 0.07f ? new(0.98f, 0.74f, 0.25f) : petal, Soft(0.22f, 0.15f, away));
    }

    static Vector3 Stones(float x, float y)
    {
        var (gap, tone) = Pebbles(x, y);
        var (lit, _) = Pebbles(x - 0.10f, y);
        return Vector3.Lerp(Gap, Cobble * (0.90f + 0.16f * tone), Soft(0.06f, 0.20f, gap))
            * (1 + 0.55f * Math.Clamp(gap - lit, -0.12f, 0.16f));
    }

    /// <summary>Long boards side by side, each with its own brown and its own grain.</summary>
    static Vector3 Boards(float x, float y)
    {
        const float wide = 0.42f, length = 5;
        float across = y / wide, row = MathF.Floor(across), along = x / length + Noise.Hash((int)row, 3, 5), board = MathF.Floor(along);
        float edge = MathF.Min(MathF.Min(across - row, row + 1 - across) * wide, MathF.Min(along - board, board + 1 - along) * length);
        float grain = Noise.Value(x * 2.2f + 9 * row, y * 26), tone = Noise.Hash((int)row, (int)board, 6);
        return Vector3.Lerp(Joint, Board * (0.84f + 0.16f * tone + 0.10f * grain), Soft(0.006f, 0.026f, edge));
    }

    static readonly Vector3[] Cloths = [new(0.95f, 0.78f, 0.72f), new(0.72f, 0.82f, 0.92f), new(0.98f, 0.90f, 0.68f),
        new(0.80f, 0.88f, 0.70f), new(0.86f, 0.76f, 0.90f), new(0.97f, 0.93f, 0.86f)];

    /// <summary>Patches of cloth, some with dots or stripes, each swelling a little between its seams.</summary>
    static Vector3 Quilt(float x, float y)
    {
        const float size = 1.6f, stitch = 0.055f;
        int column = (int)MathF.Floor(x / size), row = (int)MathF.Floor(y / size);
        float u = x / size - column, v = y / size - row, edge = MathF.Min(MathF.Min(u, 1 - u), MathF.Min(v, 1 - v)) * size;
        var color = Cloths[(column + 2 * row % 6 + 3 * (int)(Noise.Hash(column, row, 41) * 2) + 60) % Cloths.Length];
        switch ((int)(Noise.Hash(column, row, 42) * 5))
        {
            case 0:
                color = Vector3.Lerp(color, new(1, 0.98f, 0.94f),
                    0.75f * Soft(0.15f, 0.11f, new Vector2(u * 5 % 1 - 0.5f, v * 5 % 1 - 0.5f).Length()));
                break;
            case 1: color *= 0.93f + 0.07f * Soft(0.4f, 0.6f, MathF.Abs(u * 6 % 1 - 0.5f) * 2); break;
        }
        color *= 0.84f + 0.16f * Soft(0, 0.28f, edge) + 0.03f * (Noise.Value(x * 30, y * 30) - 0.5f);
        float along = (MathF.Min(u, 1 - u) < MathF.Min(v, 1 - v) ? y : x) / 0.16f % 1; // the thread runs beside the seam
        return Vector3.Lerp(color, new(0.98f, 0.95f, 0.90f), along < 0.6f ? 0.8f * Soft(0.02f, 0.008f, MathF.Abs(edge - stitch)) : 0);
    }

    /// <summary>Rings of slabs around the middle of the nearest square.</summary>
    Vector3 Slabs(float x, float y)
    {
        var from = new Vector2(x * Cell, y * Cell)
            - _squares.DefaultIfEmpty().MinBy(square => Vector2.DistanceSquared(square, new(x * Cell, y * Cell)));
        float away = from.Length() / Cell, ring = away / 0.34f, row = MathF.Floor(ring), across = ring - row;
        float count = MathF.Max(6, MathF.Round(row * 5.2f)),
            turn = (MathF.Atan2(from.Y, from.X) / MathF.Tau + row % 2 * 0.5f / count) * count, slab = MathF.Floor(turn),
            along = turn - slab;
        float edge = MathF.Min(MathF.Min(across, 1 - across) * 0.34f, MathF.Min(along, 1 - along) * away * MathF.Tau / count);
        float tone = Noise.Hash((int)row, (int)((slab + count) % count), 9);
        var stone = Vector3.Lerp(new(0.93f, 0.84f, 0.70f), new(0.86f, 0.74f, 0.60f), row % 4 == 3 ? 1 : 0)
            * (0.93f + 0.11f * tone + 0.05f * Noise.Cloudy(x * 8, y * 8));
        return Vector3.Lerp(Gap, stone, Soft(0.008f, 0.028f, edge)) * (1 + 0.06f * Soft(0.05f, 0.02f, MathF.Abs(edge - 0.035f)));
    }

    Vector3 Water(float x, float y, float share, float cellX, float cellY)
    {
        float away = _shore.At(cellX, cellY), depth = Soft(0.3f, 7, away) * 0.8f + 0.2f * Soft(4, 26, away);
        var color = Vector3.Lerp(Shallow, Deep, depth);
        float across = x + y, down = y - x;
        var (ripple, _) = Pebbles(across * 0.9f + Noise.Value(x, y), down * 1.9f);
        color += new Vector3(0.15f) * Soft(0.11f, 0.02f, ripple) * (1 - 0.5f * depth)
            * Soft(0.42f, 0.66f, Noise.Cloudy(across * 0.9f + 5, down * 1.6f));
        color *= 0.97f + 0.06f * Noise.Cloudy(across, down * 2);
        float wave = share + 0.05f * (Noise.Cloudy(x * 3, y * 3) - 0.5f);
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
            float dx = cx + 0.15f + 0.7f * Noise.Hash(cx, cy) - x, dy = cy + 0.15f + 0.7f * Noise.Hash(cx, cy, 1) - y,
                distance = MathF.Sqrt(dx * dx + dy * dy);
            if (distance < first)
            {
                second = first;
                first = distance;
                tone = Noise.Hash(cx, cy, 2);
            }
            else second = MathF.Min(second, distance);
        }
        return (second - first, tone);
    }

    /// <summary>Adds up how much of each layer the nine cells around a place contribute. Returns the share of water.</summary>
    float Mix(float x, float y, Span<float> shares, out float flowers)
    {
        int cx = (int)MathF.Floor(x), cy = (int)MathF.Floor(y);
        float fx = x - cx, fy = y - cy, water = 0;
        flowers = 0;
        shares.Clear();
        for (int i = 0; i < 9; i++)
        {
            char letter = Letter(cx + i % 3 - 1, cy + i / 3 - 1, _rows);
            if (letter == 'g') continue;
            float weight = Weight(i % 3, fx) * Weight(i / 3, fy);
            int layer = Layers.IndexOf(letter);
            if (layer >= 0) shares[layer] += weight;
            else if (letter == 'w') water += weight;
            else flowers += weight;
        }
        return water;

        static float Weight(int i, float f) => i switch { 0 => 0.5f * (1 - f) * (1 - f), 1 => 0.5f + f - f * f, _ => 0.5f * f * f };
    }

    IEnumerable<char> Around(int x, int y) =>
        from down in Enumerable.Range(-Wander, 2 * Wander + 1)
        from across in Enumerable.Range(-Wander, 2 * Wander + 1)
        select Letter(x + across, y + down, _rows);

    static char Letter(int x, int y, string[] rows) => rows[Math.Clamp(y, 0, rows.Length - 1)][Math.Clamp(x, 0, rows[0].Length - 1)];

    internal static float Soft(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
