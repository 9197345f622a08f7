/*
 * Renders one grown map to a PNG. Save grows the map, paints the land for a window around the
 * chosen cell, then draws every object over it from back to front, with clouds last if fog is
 * asked for. Land and photos share one corner and one scale, so both must change together or
 * things drift off their ground.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>Draws a piece of a map with all that stands on it, for authors of maps: <c>pack --map 1 84,86 36 fog</c>.</summary>
static class MapView
{
    const int Width = 1920, Height = 1080;

    /// <param name="options">The cell in the middle, pixels per world unit, and "fog" for the first day's fog.</param>
    public static void Save(Source source, string id, string[] options, string file)
    {
        var grown = MapStep.Grow(source, id);
        var rows = new MapRows(source);
        // Options go by position: the first is read as the cell and the second as the unit, so
        // "fog" needs both before it.
        float[] center = options is [var cell, ..] ? [.. cell.Split(',').Select(Number)] : [grown.Plan.Width / 2f, grown.Plan.Height / 2f];
        float letter = 2 * (options is [_, var unit, ..] ? Number(unit) : 36); // a letter of the land is two cells
        // The corner is in projected units, not pixels: at the default 72 pixels a letter, it lies
        // 13.33 units left of the middle and 7.5 above.
        var corner = Studio.Project(new(center[0] / 2, center[1] / 2, 0)) - new Vector2(Width, Height) / letter / 2;
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using (var land = LandStep.Land(source, grown.Plan).Paint(corner, Width, Height, letter))
            surface.Canvas.DrawImage(land, 0, 0, SKSamplingOptions.Default);

        var things = grown.Objects.Select(placed => (Name: rows.LookOf(placed), placed.Cell, Size: rows.SizeOf(placed)))
            .OrderBy(Depth).ToList();
        // Clouds are sorted apart and appended, so they cover even things with a greater depth.
        if (options.Contains("fog")) things.AddRange(Clouds(grown).OrderBy(Depth));
        var photos = new Dictionary<string, Photo>();
        source.Gallery.Prepare(things.Select(static thing => thing.Name));
        foreach (var (name, at, _) in things) Stand(name, at);

        using var picture = surface.Snapshot();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data.ToArray());

        void Stand(string name, Vector2i cell)
        {
            if (!photos.TryGetValue(name, out var photo)) photos[name] = photo = source.Gallery[name].Whole();
            // A recipe with detail 2 is drawn at half the scale.
            float scale = letter / Studio.Unit / source.Recipes.LookOf(name).Recipe.Settings.Number("detail", 1);
            var at = (Studio.Project(new(cell.x / 2f, cell.y / 2f, 0)) - corner) * letter;
            surface.Canvas.DrawImage(photo.Image, SKRect.Create(at.X - photo.Anchor.X * scale, at.Y - photo.Anchor.Y * scale,
                photo.Image.Width * scale, photo.Image.Height * scale), Sheet.Resized);
        }
    }

    /// <summary>The clouds with which the game covers each foggy block, and now and then four of them at once.</summary>
    static IEnumerable<(string, Vector2i, (int, int))> Clouds(MapGrower grown)
    {
        byte[] fog = grown.FirstFog();
        int columns = grown.Plan.Columns;
        for (int i = 0; i < fog.Length; i++)
        {
            if (!IsFull(i)) continue;
            int x = i % columns, y = i / columns, look = 1 + (int)(Noise.Hash(x, y, 77) * 9);
            yield return ($"m_f_pfb{look}", new(x * 4, y * 4), (4, 4));
            // Only even blocks start a large cloud, so two never overlap. The column check keeps i
            // + 1 from wrapping into the next row.
            if (x % 2 == 0 && y % 2 == 0 && x + 1 < columns && IsFull(i + 1) && IsFull(i + columns) && IsFull(i + columns + 1)
                    && Noise.Hash(x, y, 78) < 0.6f)
                yield return ($"m_f_pfb{look}_8", new(x * 4, y * 4), (4, 4));
        }

        bool IsFull(int i) => i < fog.Length && fog[i] == (byte)FogGridType.Full;
    }

    /// <summary>
    /// Compares middles: a 2 x 2 thing at 10,6 gets -4 and is drawn before one at 9,6 with -3.
    /// </summary>
    static float Depth((string, Vector2i Cell, (int X, int Y) Size) thing) =>
        thing.Cell.y + thing.Size.Y / 2f - thing.Cell.x - thing.Size.X / 2f;

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
