using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Town.Art;

/// <summary>Where the shadow on the ground goes: nowhere, into the picture, or into a picture of its own for things that move.</summary>
public enum Shade { None, Together, Alone }

/// <summary>How a photograph is to be taken.</summary>
/// <param name="Fit">Above 0: an icon, fitted into a square of that many pixels.</param>
/// <param name="Detail">Share of the usual pixels per unit.</param>
/// <param name="Soften">Blur in pixels, for clouds.</param>
/// <param name="Moving">Only the parts of the model that move, in the light of the whole.</param>
public sealed record Shot(float Fit = 0, Shade Shade = Shade.Together, float Detail = 1, float Soften = 0, bool Moving = false);

/// <summary>A photograph; Anchor is where the model's (0, 0, 0) appears, in pixels.</summary>
public sealed record Photo(SKImage Image, SKPoint Anchor);

/// <summary>The renderer, which photographs clay models: one camera, one warm sun from the upper left and a
/// soft blue sky for every picture.</summary>
public static class Studio
{
    public const float CellX = 0.8823528f, CellY = 0.4705883f, Rise = 1.0555f; // screen units for one unit of the ground and one unit up
    public const float Unit = 128;                                            // pixels for one screen unit

    internal const int Fine = 2; // samples per pixel, each way
    internal static readonly Vector3 Toward = Vector3.Normalize(new(-0.5984f, 0.5984f, 0.5333f));

    /// <summary>Stands a shape upright before the camera: x to the right, y down, z towards the viewer, as in a flat drawing.</summary>
    public static readonly Matrix4x4 Facing = new(
        0.7071f, 0.7071f, 0, 0, -0.3771f, 0.3771f, -0.8459f, 0, -0.5984f, 0.5984f, 0.5333f, 0, 0, 0, 0, 1);

    /// <summary>Where a point of the model appears, in screen units, y down.</summary>
    public static Vector2 Project(Vector3 p) => new(CellX * (p.X + p.Y), CellY * (p.Y - p.X) - Rise * p.Z);

    public static Photo Shoot(Model model, Shot shot)
    {
        float scale = Unit * Fine * shot.Detail;
        var (low, high) = Frame(model, scale, shot);
        if (shot.Fit > 0)
        {
            scale *= shot.Fit * Fine * 0.94f / MathF.Max(high.X - low.X, high.Y - low.Y);
            (low, high) = Frame(model, scale, shot with { Shade = Shade.None });
            var spare = (new Vector2(shot.Fit * Fine) - (high - low)) / 2;
            (low, high) = (low - spare, high + spare);
        }
        (low, high) = (low - new Vector2(shot.Soften * 3 * Fine), high + new Vector2(shot.Soften * 3 * Fine));
        low = new(MathF.Floor(low.X / Fine) * Fine, MathF.Floor(low.Y / Fine) * Fine);
        int width = (int)MathF.Ceiling((high.X - low.X) / Fine), height = (int)MathF.Ceiling((high.Y - low.Y) / Fine);
        using var camera = new View(new(new Vector3(CellX, CellX, 0) * scale, new Vector3(-CellY, CellY, -Rise) * scale, Toward, -low),
            width * Fine, height * Fine, keepFaces: true);
        using var exposure = new Exposure(model, camera, scale, shot);

        var pixels = new uint[width * height];
        Crew.For(height, y =>
        {
            for (int x = 0; x < width; x++) pixels[y * width + x] = exposure.Develop(x, y);
        });
        var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul),
            MemoryMarshal.AsBytes<uint>(pixels));
        return new(shot.Soften > 0 ? Soften(image, shot.Soften) : image, new(-low.X / Fine, -low.Y / Fine));
    }

    static SKImage Soften(SKImage image, float blur)
    {
        using var print = SKSurface.Create(image.Info);
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(blur, blur) };
        print.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        return print.Snapshot();
    }

    /// <summary>The edges of the picture: around the model and the shadow it throws.</summary>
    static (Vector2 Low, Vector2 High) Frame(Model model, float scale, Shot shot)
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = shot.Moving ? model.StillCorners : 0; i < model.Corners.Count; i++)
        {
            var p = model.Corners[i].Position;
            if (shot.Shade != Shade.Alone) Include(p, 0);
            if (shot.Shade != Shade.None) Include(p - Exposure.Sun * (p.Z / Exposure.Sun.Z), 0.16f);
        }
        return (low - new Vector2(4), high + new Vector2(4));

        void Include(Vector3 p, float margin)
        {
            low = Vector2.Min(low, (Project(p) - new Vector2(margin)) * scale);
            high = Vector2.Max(high, (Project(p) + new Vector2(margin)) * scale);
        }
    }
}
