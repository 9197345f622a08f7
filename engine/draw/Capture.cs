using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Off-screen rendering: a picture drawn at once, by cameras, from textures, in any order.
/// Pixels count from the lower left.</summary>
public sealed class Capture : IDisposable
{
    readonly SKSurface _surface;
    readonly int _height;

    /// <summary>As large as the screen unless said otherwise.</summary>
    public Capture(int width = 0, int height = 0)
    {
        (width, _height) = (width == 0 ? Screen.Width : width, height == 0 ? Screen.Height : height);
        _surface = Drawing.MakeSurface(width, _height);
        _surface.Canvas.Scale((float)width / Screen.Width, (float)_height / Screen.Height);
    }

    /// <summary>What all cameras show now, or a rectangle of it.</summary>
    public static Texture Frame(int x = 0, int y = 0, int width = 0, int height = 0)
    {
        using var capture = new Capture();
        Drawing.Frame(capture._surface.Canvas);
        return capture.Read(x, y, width, height);
    }

    /// <summary>Draws what cameras see, even those that are switched off.</summary>
    public Capture Draw(params ReadOnlySpan<Camera> cameras)
    {
        foreach (var camera in cameras) Drawing.Draw(_surface.Canvas, camera);
        return this;
    }

    /// <summary>Draws a picture over a rectangle of the screen.</summary>
    public Capture Draw(Sprite sprite, Vector2 at, Vector2 size)
    {
        _surface.Canvas.DrawImage(sprite.Texture.Image, sprite.Area,
            SKRect.Create(at.X, Screen.Height - at.Y - size.Y, size.X, size.Y), Drawing.Smooth);
        return this;
    }

    /// <summary>The whole picture, or a rectangle of it.</summary>
    public Texture Read(int x = 0, int y = 0, int width = 0, int height = 0)
    {
        var whole = _surface.Canvas.DeviceClipBounds;
        if (width == 0) width = whole.Width - x;
        if (height == 0) height = _height - y;
        var part = SKRectI.Create(x, _height - y - height, width, height);
        part.Intersect(whole);
        var picture = _surface.Snapshot(part);
        var raster = picture.ToRasterImage(ensurePixelData: true); // the same one where the processor draws
        if (raster != picture) picture.Dispose();
        return new(raster);
    }

    public void Dispose() => _surface.Dispose();
}
