using SkiaSharp;

namespace Town.Art;

/// <summary>Many pictures on one, file by file, on grass as bright as the map's: for critical eyes.</summary>
public sealed class ContactSheet(Gallery gallery)
{
    const int Width = 2400, Gap = 14, Largest = 420, FramesShown = 12;

    static readonly SKTypeface Face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "Quicksand-Bold.ttf"));

    float _x, _y, _line;

    public SKImage Draw(IReadOnlyList<Recipe> recipes, float scale = 0.62f)
    {
        gallery.Prepare(recipes.Select(recipe => recipe.Name));
        float height = Fill(null, recipes, scale);
        using var surface = SKSurface.Create(new SKImageInfo(Width, (int)height));
        surface.Canvas.Clear(new(0xFFA9D468));
        Fill(surface.Canvas, recipes, scale);
        return surface.Snapshot();
    }

    /// <summary>Lays everything out; without a canvas it only measures.</summary>
    float Fill(SKCanvas? canvas, IReadOnlyList<Recipe> recipes, float scale)
    {
        (_x, _y, _line) = (Gap, 0, 0);
        foreach (var group in recipes.GroupBy(recipe => recipe.Group))
        {
            (_x, _y, _line) = (Gap, _y + _line + Gap, 0);
            Write(canvas, group.Key, Gap, _y + 30, 32, SKTextAlign.Left);
            _y += 44;
            foreach (var recipe in group.OrderBy(recipe => recipe.Kind))
                foreach (var piece in gallery[recipe.Name].Pieces.Take(FramesShown))
                    Put(canvas, gallery[recipe.Name].Image, piece, piece.Name == "still" ? recipe.Name : piece.Name, scale);
        }
        return _y + _line + Gap;
    }

    void Put(SKCanvas? canvas, SKImage sheet, Piece piece, string name, float scale)
    {
        scale = MathF.Min(scale, Largest / (float)Math.Max(piece.Area.Width, piece.Area.Height));
        float width = piece.Area.Width * scale, height = piece.Area.Height * scale;
        if (_x + width > Width - Gap) (_x, _y, _line) = (Gap, _y + _line + Gap, 0);
        canvas?.DrawImage(sheet, piece.Area, SKRect.Create(_x, _y, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        Write(canvas, name, _x + width / 2, _y + height + 12, 15, SKTextAlign.Center);
        _x += MathF.Max(width, name.Length * 7.5f) + Gap;
        _line = MathF.Max(_line, height + 16);
    }

    static void Write(SKCanvas? canvas, string text, float x, float y, float size, SKTextAlign align)
    {
        if (canvas is null) return;
        using var font = new SKFont(Face, size);
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF4A2A1C) };
        canvas.DrawText(text, x, y, align, font, paint);
    }
}
