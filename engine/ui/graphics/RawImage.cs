using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Shows any texture, stretched to its rectangle.</summary>
public class RawImage : Picture
{
    [field: Authored] public Texture? Texture { get; set => Set(ref field, value); }

    /// <summary>Which part of the texture: x, y, width, height from 0 to 1, from the lower left. Beyond its edges it repeats.</summary>
    [field: Authored] public Vector4 Part { get; set => Set(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>Replaces an image in a template by one that looks the same and may show any texture.
    /// Without a texture it shows nothing.</summary>
    internal static RawImage Of(Image image)
    {
        var raw = image.Node.Add<RawImage>();
        raw.Texture = image.Sprite?.Texture;
        raw.Color = image.Sprite is null ? image.Color with { A = 0 } : image.Color;
        raw.KeepsShape = image.KeepsShape;
        raw.Focus = image.Focus;
        raw.Hits = image.Hits;
        raw.Round = image.Round;
        raw.Shade = image.Shade;
        raw.Light = image.Light;
        raw.Material = image.Material;
        image.DestroyNow();
        return raw;
    }

    public void SetNativeSize()
    {
        if (Texture.Exists()) Node.Rect.Size = new(Texture.Width, Texture.Height);
    }

    /// <summary>The four corners that the texture is drawn to, in the order of <see cref="UiRect.WorldCorners"/>;
    /// null for the rectangle itself.</summary>
    protected virtual Vector2[]? Corners => null;

    protected internal override void Paint(SKCanvas canvas, SKRect area, float alpha)
    {
        if (IsAwaited || Color.A * alpha <= 0 || Texture is { IsDestroyed: true }) return;
        if (Texture is null)
        {
            using var plain = Begin(canvas, area, alpha);
            plain.Canvas.DrawRect(area, plain.Paint);
            return;
        }
        var image = Texture.Image;
        var source = SKRect.Create(Part.X * image.Width, (1 - Part.Y - Part.W) * image.Height, Part.Z * image.Width, Part.W * image.Height);
        if (Corners is { } corners) PaintQuad(canvas, corners, image, alpha);
        else if (source.Left >= 0 && source.Top >= 0 && source.Right <= image.Width && source.Bottom <= image.Height)
            Paint(canvas, area, image, source, alpha);
        else PaintTiles(canvas, area, image, source, alpha);
    }

    protected internal override bool IsHit(SKPoint point, SKRect area) =>
        HitAlpha <= 0 || !Texture.Exists() || IsOpaque(point, area, Texture.Image, new(0, 0, Texture.Width, Texture.Height));

    void PaintTiles(SKCanvas canvas, SKRect area, SKImage image, SKRect source, float alpha)
    {
        float x = area.Width / source.Width, y = area.Height / source.Height;
        using var shader = SKShader.CreateImage(image, SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Drawing.Smooth,
            SKMatrix.CreateScaleTranslation(x, y, area.Left - source.Left * x, area.Top - source.Top * y));
        using var brush = Begin(canvas, area, alpha);
        brush.Paint.Shader = shader;
        brush.Canvas.DrawRect(area, brush.Paint);
        brush.Paint.Shader = null;
    }

    void PaintQuad(SKCanvas canvas, Vector2[] corners, SKImage image, float alpha)
    {
        using var shader = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Drawing.Smooth);
        using var brush = Begin(canvas, default, alpha);
        brush.Paint.Shader = shader;
        SKPoint[] places = [.. corners.Select(corner => new SKPoint(corner.X, -corner.Y))],
            parts = [new(0, image.Height), new(0, 0), new(image.Width, 0), new(image.Width, image.Height)];
        brush.Canvas.DrawVertices(SKVertexMode.TriangleFan, places, parts, null!, brush.Paint);
        brush.Paint.Shader = null;
    }
}
