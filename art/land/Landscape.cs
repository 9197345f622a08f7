using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>Ground with everything on it that never changes: woods around the map, and small things that make a meadow a meadow. The letter f is forest, the others are the <see cref="Ground"/>'s.</summary>
public sealed class Landscape(string[] letters, Gallery gallery)
{
    const float Reach = 3; // how far a tree looks out of its place, in studio units

    static readonly string[] Trees = ["pine", "pines", "pine", "oak", "birch", "pine", "oak"], Edge = ["bush", "berry-bush", "bush", "stump", "bush"], Small = ["tuft", "flowers", "tuft", "daisies", "tuft", "bluebells", "tuft", "tuft"];

    readonly Ground _ground = new([.. letters.Select(static row => row.Replace('f', 'g'))]);

    /// <param name="corner">Upper left, in studio units with y down.</param>
    /// <param name="unit">Points for one of them.</param>
    public SKImage Paint(Vector2 corner, int size, float unit)
    {
        using var ground = _ground.Paint(corner, size, size, unit);
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        surface.Canvas.DrawImage(ground, 0, 0, SKSamplingOptions.Default);
        float span = size / unit;
        // Rows from back to front: what stands further down the screen covers what stands above it.
        int first = (int)MathF.Floor((corner.Y - 0.5f) / Studio.CellY) * 2, last = (int)MathF.Ceiling((corner.Y + span + Reach) / Studio.CellY) * 2;
        for (int depth = first; depth <= last; depth++)
        {
            int from = (int)MathF.Floor((corner.X - 1) / Studio.CellX) * 2, to = (int)MathF.Ceiling((corner.X + span + 1) / Studio.CellX) * 2;
            for (int across = from; across <= to; across++)
                if ((across + depth & 1) == 0) Stand(surface.Canvas, (across - depth) / 2, (across + depth) / 2, corner, unit);
        }
        return surface.Snapshot();
    }

    /// <param name="halfX">Half letters: two things fit into each direction.</param>
    void Stand(SKCanvas canvas, int halfX, int halfY, Vector2 corner, float unit)
    {
        float x = halfX / 2f + 0.25f + 0.3f * (Noise.Hash(halfX, halfY, 21) - 0.5f), y = halfY / 2f + 0.25f + 0.3f * (Noise.Hash(halfX, halfY, 22) - 0.5f), dice = Noise.Hash(halfX, halfY, 23);
        if (Choose((int)MathF.Floor(x), (int)MathF.Floor(y), dice) is not { } name) return;
        var sheet = gallery[name];
        var still = sheet["still"];
        // The recipe's origin is the left corner of its cell; its middle belongs here.
        var at = new Vector2(Studio.CellX * (x + y - 1), Studio.CellY * (y - x)) - corner;
        float scale = unit / Studio.Unit * (0.92f + 0.2f * Noise.Hash(halfX, halfY, 24));
        var target = SKRect.Create(at.X * unit - still.Anchor.X * scale, at.Y * unit - still.Anchor.Y * scale, still.Area.Width * scale, still.Area.Height * scale);
        lock (sheet) canvas.DrawImage(sheet.Image, still.Area, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Deep in the woods trees, at their edge bushes, on the meadow now and then a flower.</summary>
    string? Choose(int x, int y, float dice) => Letter(x, y) switch
    {
        'f' when IsEdge(x, y) => dice < 0.5f ? Edge[(int)(dice * 2 * Edge.Length)] : null,
        'f' => dice < 0.62f ? Trees[(int)(dice / 0.62f * Trees.Length)] : null,
        'g' when dice < 0.045f => Small[(int)(dice / 0.045f * Small.Length)],
        _ => null,
    };

    bool IsEdge(int x, int y)
    {
        for (int i = 0; i < 9; i++)
            if (Letter(x + i % 3 - 1, y + i / 3 - 1) != 'f') return true;
        return false;
    }

    char Letter(int x, int y) => letters[Math.Clamp(y, 0, letters.Length - 1)][Math.Clamp(x, 0, letters[0].Length - 1)];
}
