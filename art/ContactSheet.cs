/*
 * Lays finished pictures out in rows on one image and saves nothing itself. Draw has the gallery
 * make the pictures, then runs Fill twice: without a canvas to find the size, then with one to
 * draw. Fill starts each recipe group on a new row, and Put places one picture and moves the
 * shared position on. Both runs must take the same steps, or the pictures would not fit the
 * measured surface.
 */
using SkiaSharp;

namespace Town.Art;

/// <summary>One large picture of many, grouped by recipe file, on the map's grass green: for checking them by eye.</summary>
public sealed class ContactSheet(Gallery gallery, bool withFrames)
{
    const int Widest = 2400, Gap = 14, Largest = 420;

    /// <summary>
    /// The next picture's left and top edge, the height of the current row with its labels, and the
    /// furthest right reached, which becomes the image's width.
    /// </summary>
    float _x, _y, _line, _width;

    public SKImage Draw(IReadOnlyList<string> names, float scale = 0.62f)
    {
        gallery.Prepare(names);
        float height = Fill(null, names, scale);
        using var surface = SKSurface.Create(new SKImageInfo((int)_width, (int)height));
        surface.Canvas.Clear(new(0xFFA9D468));
        Fill(surface.Canvas, names, scale);
        return surface.Snapshot();
    }

    /// <summary>Lays everything out; without a canvas it only measures.</summary>
    float Fill(SKCanvas? canvas, IReadOnlyList<string> names, float scale)
    {
        _x = Gap;
        _y = 0;
        _line = 0;
        foreach (var group in names.GroupBy(name => gallery.Recipes.LookOf(name).Recipe.Group))
        {
            _x = Gap;
            _y = _y + _line + Gap;
            _line = 0;
            Write(canvas, group.Key, Gap, _y + 30, 32, SKTextAlign.Left);
            _y += 44;
            foreach (string name in group)
            {
                var sheet = gallery[name];
                // Whole makes an image that is disposed here, while the sheet's own image below
                // stays with the gallery.
                using var whole = sheet.Whole().Image;
                Put(canvas, whole, new(0, 0, whole.Width, whole.Height), name, scale);
                if (withFrames)
                    foreach (var piece in sheet.Pieces.Where(piece => piece != sheet.Still))
                        Put(canvas, sheet.Image, piece.Area, piece.Name, scale);
            }
        }
        return _y + _line + Gap;
    }

    void Put(SKCanvas? canvas, SKImage sheet, SKRectI area, string name, float scale)
    {
        // Only ever shrinks: a picture 1000 wide at 0.62 would take 620, so its scale becomes
        // 0.42.
        scale = MathF.Min(scale, Largest / (float)Math.Max(area.Width, area.Height));
        float width = area.Width * scale, height = area.Height * scale;
        if (_x + width > Widest - Gap)
        {
            _x = Gap;
            _y = _y + _line + Gap;
            _line = 0;
        }
        canvas?.DrawImage(sheet, area, SKRect.Create(_x, _y, width, height), Sheet.Resized);
        Write(canvas, name, _x + width / 2, _y + height + 12, 15, SKTextAlign.Center);
        // A long name under a narrow picture needs more room than the picture, at about 7.5 for
        // each letter.
        _x += MathF.Max(width, name.Length * 7.5f) + Gap;
        _line = MathF.Max(_line, height + 16);
        _width = MathF.Max(_width, _x);
    }

    static void Write(SKCanvas? canvas, string text, float x, float y, float size, SKTextAlign align)
    {
        if (canvas is null) return;
        using var font = new SKFont(Letters.Latin.Value, size);
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF4A2A1C) };
        canvas.DrawText(text, x, y, align, font, paint);
    }
}
