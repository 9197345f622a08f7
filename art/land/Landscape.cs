using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Town.Art;

/// <summary>
/// Ground with everything on it that never changes: the woods around a map, flowers on its meadows and the like. It knows seven letters
/// more than <see cref="Terrain"/>: F is a wood of pines, N the same in snow, P palms in sand, L a street full of lamps, R a wall
/// of rock, H a heap of old things, W balls of wool. Far from where anybody walks, all of it fades into fog.
/// </summary>
public sealed class Landscape
{
    const float Reach = 3;                 // how far a tree rises above its place, in studio units
    const int Coarse = 4;                  // pixels of the land for one of the fog
    const float Clear = 7, Gone = 30;      // cells from the last path to where the fog begins, and to where it hides everything

    static readonly Vector3 Fog = new(0.80f, 0.86f, 0.96f), Bright = new(0.96f, 0.975f, 1), Dark = new(0.13f, 0.12f, 0.20f);
    static readonly string[] Broad =
        ["oak", "oak_style2", "birch", "oak_style3", "oak", "pine", "birch_style2", "oak_style2", "pine_style2", "birch"];
    static readonly string[] Pines = ["pine", "pine_style2", "pines", "pine", "pine_style3", "pine", "birch", "pine_style2"];
    static readonly string[] Rocks = ["rocks", "rock", "rocks_style1", "stalagmite", "sea-rock", "rock_style1", "rocks", "crystal"],
        Rubble = ["pebbles", "glow-caps", "pebbles_1", "sea-rock"];
    static readonly string[] Snowy = ["pine", "pine_style2", "pines", "pine", "rock", "pine_style2", "pines", "pine"],
        Palms = ["palm", "sea-rock", "palm", "rocks", "palm", "driftwood"];
    static readonly string[] Street = ["lamp", "barrels", "lamp", "sneeze-bottle", "lamp", "old-boxes"];
    static readonly string[] Heap =
        ["old-boxes", "trunk", "barrels", "dust-sheet", "old-boxes_style1", "chest", "trunk_style1", "barrels_style1"];
    static readonly string[] Wool = ["wool-wall", "wool-wall-dark", "wool-wall_style1", "wool-wall", "wool-wall-dark_style1"];
    static readonly string[] Edge = ["bush", "fern", "bush", "fern", "mushrooms", "grass", "berry-bush_1"],
        Small = ["tuft", "flowers", "tuft", "daisies", "tuft", "bluebells", "tuft", "tuft"];
    static readonly string[] Shore = ["shells", "driftwood", "shells", "reeds"], Sea = ["sea-rock", "water-lilies", "reeds"];

    /// <summary>Trees and the like are drawn by the ten thousand: mixing two sizes of each picture would cost more than it gains.</summary>
    static readonly SKSamplingOptions Reduced = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly string[] _letters;
    readonly Gallery _gallery;
    readonly Terrain _ground;
    readonly Distance _walked, _woods;

    /// <param name="letters">The map, one letter for each cell.</param>
    public Landscape(string[] letters, Gallery gallery, params Vector2[] squares)
    {
        _letters = letters;
        _gallery = gallery;
        _ground = new([.. letters.Select(static row => string.Concat(row.Select(GroundOf)))], squares);
        IsCave = letters.Any(static row => row.AsSpan().ContainsAny('R', 'H', 'W'));
        _walked = new(letters, static letter => letter != 'w' && !IsWall(letter));
        _woods = new(letters, static letter => !IsWall(letter));
    }

    /// <summary>Whether a letter stands for something that nobody can walk through.</summary>
    static bool IsWall(char letter) => letter == 'f' || GroundOf(letter) != letter;

    static char GroundOf(char letter) =>
        letter switch { 'F' => 'f', 'N' => 'n', 'P' => 'a', 'L' => 'p', 'R' => 'c', 'H' => 'b', 'W' => 'q', _ => letter };

    public bool IsCave { get; }

    /// <param name="corner">Upper left, in studio units with y down.</param>
    /// <param name="unit">Pixels for one studio unit.</param>
    public SKImage Paint(Vector2 corner, int width, int height, float unit)
    {
        // Fog is soft: few pixels are enough. It begins one of them further out, so that neighbouring pictures meet without a seam.
        var fog = new Veil(Develop(width / Coarse + 4, height / Coarse + 4, corner - new Vector2(Coarse / unit), unit / Coarse, FogAt),
            width / Coarse + 4);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using (var ground = Print(Develop(width, height, corner, unit, (x, y) => new(_ground.At(x, y), 1), fog.Hides), width))
            surface.Canvas.DrawImage(ground, 0, 0, SKSamplingOptions.Default);
        // Rows from back to front: what stands further down the screen covers what stands above it.
        int first = (int)MathF.Floor((corner.Y - 0.5f) / Studio.CellY) * 2,
            last = (int)MathF.Ceiling((corner.Y + height / unit + Reach) / Studio.CellY) * 2;
        int from = (int)MathF.Floor((corner.X - 1) / Studio.CellX) * 2,
            to = (int)MathF.Ceiling((corner.X + width / unit + 1) / Studio.CellX) * 2;
        for (int depth = first; depth <= last; depth++)
            for (int across = from; across <= to; across++)
                if ((across + depth & 1) == 0) Stand(surface.Canvas, fog, (across - depth) / 2, (across + depth) / 2, corner, unit);
        const float rim = Coarse * 1.5f;
        using (var cover = Print(fog.Points, fog.Width))
            surface.Canvas.DrawImage(cover, SKRect.Create(-rim, -rim, cover.Width * Coarse, cover.Height * Coarse),
                new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>The fog over a piece of land. It hides half of what lies around a map, which then needn't be painted.</summary>
    readonly record struct Veil(uint[] Points, int Width)
    {
        /// <summary>Whether the fog hides a pixel of the land completely: all fog pixels around it must be opaque.</summary>
        public bool Hides(int x, int y)
        {
            int i = (y / Coarse + 1) * Width + x / Coarse + 1;
            return (Points[i] & Points[i + 1] & Points[i + Width] & Points[i + Width + 1]) >= 0xFF000000;
        }

        public bool Hides(SKRectI area)
        {
            for (int y = area.Top; y < area.Bottom + Coarse; y += Coarse)
                for (int x = area.Left; x < area.Right + Coarse; x += Coarse)
                    if (!Hides(Math.Min(x, area.Right - 1), Math.Min(y, area.Bottom - 1))) return false;
            return true;
        }
    }

    static uint[] Develop(int width, int height, Vector2 corner, float unit, Func<float, float, Vector4> at,
        Func<int, int, bool>? isHidden = null)
    {
        uint[] pixels = new uint[width * height];
        Crew.For(height, row =>
        {
            for (int column = 0; column < width; column++)
            {
                if (isHidden?.Invoke(column, row) == true) continue;
                float sum = (corner.X + column / unit) / Studio.CellX, difference = (corner.Y + row / unit) / Studio.CellY;
                var color = Vector4.Clamp(at((sum - difference) / 2, (sum + difference) / 2), Vector4.Zero, Vector4.One);
                color = new Vector4(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W) * 255 + new Vector4(0.5f);
                pixels[row * width + column] = (uint)color.X | (uint)color.Y << 8 | (uint)color.Z << 16 | (uint)color.W << 24;
            }
        });
        return pixels;
    }

    static SKImage Print(uint[] pixels, int width) =>
        SKImage.FromPixelCopy(new SKImageInfo(width, pixels.Length / width, SKColorType.Rgba8888, SKAlphaType.Premul),
            MemoryMarshal.AsBytes<uint>(pixels));

    Vector4 FogAt(float x, float y)
    {
        float away = _walked.At(x * 2, y * 2);
        if (away < Clear - 4) return default;
        float swirl = Noise.Cloudy(x * 0.35f + 8, y * 0.35f), thick = Terrain.Soft(Clear, Gone, away + 14 * (swirl - 0.5f));
        if (IsCave) return new(Dark, thick);
        // Banks that catch the light above and lie in blue shade below.
        float here = Noise.Cloudy(x * 0.42f, y * 0.42f + 20), below = Noise.Cloudy((x - 0.35f) * 0.42f, (y + 0.35f) * 0.42f + 20);
        return new(Vector3.Lerp(Fog, Bright, Math.Clamp(0.55f + 5.5f * (here - below) + 0.5f * (here - 0.5f), 0, 1)), thick);
    }

    void Stand(SKCanvas canvas, Veil fog, int cellX, int cellY, Vector2 corner, float unit)
    {
        float x = cellX / 2f + 0.25f + 0.34f * (Noise.Hash(cellX, cellY, 21) - 0.5f),
            y = cellY / 2f + 0.25f + 0.34f * (Noise.Hash(cellX, cellY, 22) - 0.5f);
        if (Choose(cellX, cellY, Noise.Hash(cellX, cellY, 23)) is not { } name) return;
        var sheet = _gallery[name];
        var still = sheet.Still;
        // The recipe's origin is the left corner of its cells; its middle belongs here.
        var at = Studio.Project(new(x - 0.5f, y - 0.5f, 0)) - corner;
        float scale = unit / Studio.Unit * (0.90f + 0.24f * Noise.Hash(cellX, cellY, 24));
        var target = SKRect.Create(at.X * unit - still.Anchor.X * scale, at.Y * unit - still.Anchor.Y * scale, still.Area.Width * scale,
            still.Area.Height * scale);
        if (!target.IntersectsWith(canvas.LocalClipBounds)
                || fog.Hides(SKRectI.Intersect(SKRectI.Ceiling(target, true), canvas.DeviceClipBounds)))
            return;
        canvas.DrawImage(sheet.Image, still.Area, target, Reduced);
    }

    /// <summary>Chooses what stands on a cell: trees deep in the woods, bushes and ferns at their edge, a flower here and there.</summary>
    string? Choose(int x, int y, float dice)
    {
        char letter = Letter(x, y);
        switch (letter)
        {
            case 'f' or 'F':
                float deep = _woods.At(x + 0.5f, y + 0.5f);
                if (_walked.At(x, y) > Gone + 6) return null; // nobody can see them
                if (deep < 2.2f) return dice < 0.26f ? Pick(Edge, dice / 0.26f) : null;
                var trees = letter == 'F' || Noise.Value(x * 0.09f, y * 0.09f, 4) > 0.66f ? Pines : Broad;
                return dice < 0.36f ? Pick(trees, dice / 0.36f) : null;
            case 'R':
                if (_walked.At(x, y) > Gone + 6) return null;
                return _woods.At(x + 0.5f, y + 0.5f) < 1.6f ? dice < 0.3f ? Pick(Rubble, dice / 0.3f) : null
                    : dice < 0.55f ? Pick(Rocks, dice / 0.55f)
                    : null;
            case 'H': return _walked.At(x, y) <= Gone + 6 && dice < 0.5f ? Pick(Heap, dice / 0.5f) : null;
            case 'W': return _walked.At(x, y) <= Gone + 6 && dice < 0.42f ? Pick(Wool, dice / 0.42f) : null;
            case 'N': return Thicket(Snowy, 0.36f);
            case 'P': return Thicket(Palms, 0.22f);
            case 'L': return Thicket(Street, 0.3f);
            case 'c' when dice < 0.012f: return Pick(Rubble, dice / 0.012f);
            case 'g' when dice < 0.020f: return Pick(Small, dice / 0.020f);
            case 'm' when dice < 0.12f: return Pick(Small, dice / 0.12f);
            case 'a' when dice < 0.030f: return Pick(Shore, dice / 0.030f);
            case 'w' when dice < 0.020f && _walked.At(x, y) is > 1.5f and < 5: return Pick(Sea, dice / 0.020f);
            default: return null;
        }

        string? Thicket(string[] names, float share) =>
            _walked.At(x, y) <= Gone + 6 && _woods.At(x + 0.5f, y + 0.5f) > 0.8f && dice < share ? Pick(names, dice / share) : null;

        static string Pick(string[] names, float dice) => names[Math.Min((int)(dice * names.Length), names.Length - 1)];
    }

    char Letter(int x, int y) => _letters[Math.Clamp(y, 0, _letters.Length - 1)][Math.Clamp(x, 0, _letters[0].Length - 1)];
}
