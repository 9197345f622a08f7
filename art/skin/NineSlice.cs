using SkiaSharp;

namespace Town.Art;

/// <summary>
/// A picture whose borders (left, top, right, bottom) keep their size when it is stretched. It holds two points for each
/// unit of the 1920 x 1080 canvas. Round pieces have nothing to stretch and grow as a whole; where there is no room for both
/// borders, they shrink together.
/// </summary>
public sealed record NineSlice(SKImage Image, SKRectI Border)
{
    public float Width => Image.Width / 2f;
    public float Height => Image.Height / 2f;

    public void Draw(SKCanvas canvas, SKRect area, float scale = 1)
    {
        if (Border.Left + Border.Right + 4 >= Image.Width) scale = 2 * area.Width / Image.Width;
        if (Border.Top + Border.Bottom + 4 >= Image.Height) scale = 2 * area.Height / Image.Height;
        float grow = MathF.Min(scale / 2, MathF.Min(area.Width / Math.Max(1, Border.Left + Border.Right), area.Height / Math.Max(1, Border.Top + Border.Bottom)));
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, grow < 0.4f ? SKMipmapMode.Linear : SKMipmapMode.None);
        float[] fromX = [0, Border.Left, Image.Width - Border.Right, Image.Width], toX = [area.Left, area.Left + Border.Left * grow, area.Right - Border.Right * grow, area.Right];
        float[] fromY = [0, Border.Top, Image.Height - Border.Bottom, Image.Height], toY = [area.Top, area.Top + Border.Top * grow, area.Bottom - Border.Bottom * grow, area.Bottom];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var source = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                var target = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                if (source.Width > 0 && source.Height > 0 && target.Width > 0.01f && target.Height > 0.01f) canvas.DrawImage(Image, source, target, sampling);
            }
    }

    public void Draw(SKCanvas canvas, float x, float y, float width, float height) => Draw(canvas, SKRect.Create(x, y, width, height));
}
