using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// Nine-slice scaling: stretches a sprite while its borders keep their size. Round pieces have nothing to stretch and grow as a whole;
/// where there is no room for both borders, they shrink together.
/// </summary>
static class NineSlice
{
    public static void Draw(SKCanvas canvas, Sprite sprite, SKRect area, float scale, SKPaint paint)
    {
        var (from, border) = (sprite.Area, sprite.Border); // left, bottom, right, top
        float unit = 100 / sprite.PixelsPerUnit, grow = unit * scale;
        if (border.X + border.Z + 4 >= from.Width) grow = area.Width / from.Width;
        if (border.Y + border.W + 4 >= from.Height) grow = area.Height / from.Height;
        grow = MathF.Min(grow, MathF.Min(area.Width / MathF.Max(1, border.X + border.Z), area.Height / MathF.Max(1, border.Y + border.W)));

        // The edges of the three columns and rows, in the sprite and where they are drawn.
        ReadOnlySpan<float> fromX = [from.Left, from.Left + border.X, from.Right - border.Z, from.Right];
        ReadOnlySpan<float> fromY = [from.Top, from.Top + border.W, from.Bottom - border.Y, from.Bottom];
        ReadOnlySpan<float> toX = [area.Left, area.Left + border.X * grow, area.Right - border.Z * grow, area.Right];
        ReadOnlySpan<float> toY = [area.Top, area.Top + border.W * grow, area.Bottom - border.Y * grow, area.Bottom];
        paint.IsAntialias = false; // soft edges would leave seams between the pieces; the pictures bring their own
        var matrix = canvas.TotalMatrix;
        var sampling = new SKSamplingOptions(SKFilterMode.Linear,
            MathF.Abs(matrix.ScaleX) * grow < 0.4f ? SKMipmapMode.Linear : SKMipmapMode.None);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var source = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                var target = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                // Squeezed into a line, the middle would be a blur.
                if (column == 1) source.Right = MathF.Min(source.Right, source.Left + target.Width / grow);
                if (row == 1) source.Bottom = MathF.Min(source.Bottom, source.Top + target.Height / grow);
                if (source.Width > 0 && source.Height > 0 && target.Width > 0.01f && target.Height > 0.01f)
                    canvas.DrawImage(sprite.Texture.Image, source, target, sampling, paint);
            }
    }
}
