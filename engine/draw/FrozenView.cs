using SkiaSharp;

namespace Town.Engine;

/// <summary>The world as it was when a window opened over it: drawn once, blurred and kept. It is drawn anew when the camera or the screen changes.</summary>
sealed class FrozenView
{
    SKImage? _picture;
    (int, float, float, int, int) _shown;

    public void Draw(SKCanvas canvas, float blur, IReadOnlyList<Camera> cameras, int last)
    {
        var camera = cameras[last];
        var now = (camera.Node.PlaceVersion, camera.Size, blur, Screen.Width, Screen.Height);
        if (_picture is null || _shown != now)
        {
            Drop();
            _picture = Make(blur, cameras, last);
            _shown = now;
        }
        canvas.DrawImage(_picture, new SKRect(0, 0, Screen.Width, Screen.Height), new SKSamplingOptions(SKFilterMode.Linear));
    }

    public void Drop()
    {
        _picture?.Dispose();
        _picture = null;
    }

    static SKImage Make(float blur, IReadOnlyList<Camera> cameras, int last)
    {
        int coarse = blur >= 2 ? 2 : 1; // a blurred picture loses nothing by having fewer points
        int width = (Screen.Width + coarse - 1) / coarse, height = (Screen.Height + coarse - 1) / coarse;
        using var sharp = Drawing.MakeSurface(width, height);
        sharp.Canvas.Clear(SKColors.Black);
        sharp.Canvas.Scale(1f / coarse);
        for (int i = 0; i <= last; i++) Drawing.Draw(sharp.Canvas, cameras[i]);
        float sigma = blur * Screen.Height / 1080 / coarse;
        if (sigma <= 0) return sharp.Snapshot();
        using var soft = Drawing.MakeSurface(width, height);
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp) };
        using var image = sharp.Snapshot();
        soft.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        return soft.Snapshot();
    }
}
