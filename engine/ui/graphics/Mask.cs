using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A clipping mask: cuts everything below it at its rectangle, turned or not. Where there is
/// more to scroll to, the edge fades.</summary>
public sealed class Mask : Component
{
    /// <summary>How far inside the rectangle it cuts: left, bottom, right, top. Negative lets things stick out.</summary>
    public Vector4 Inset;

    /// <summary>Length of the fading edges, in the same order.</summary>
    public Vector4 Soft;

    /// <summary>What stays visible, around the pivot with y down.</summary>
    internal SKRect Area
    {
        get
        {
            var (min, max) = Node.Rect.Area;
            return new(min.X + Inset.X, -max.Y + Inset.W, max.X - Inset.Z, -min.Y - Inset.Y);
        }
    }

    protected override void OnEnabled() => Canvas.Touch(Node);

    protected override void OnDisabled() => Canvas.Touch(Node);

    /// <summary>How its canvas sees it.</summary>
    internal PlacedMask? Placed { get; set; }

    /// <summary>Cuts what is painted from now on. The canvas stands on this node, y down.</summary>
    internal void Begin(SKCanvas canvas)
    {
        canvas.ClipRect(Area, antialias: true);
        if (Soft != default) canvas.SaveLayer(Area, null);
    }

    /// <summary>Fades what was painted since.</summary>
    internal void End(SKCanvas canvas)
    {
        var area = Area;
        Fade(canvas, Soft.X, new(area.Left, 0), new(area.Left + Soft.X, 0));
        Fade(canvas, Soft.Y, new(0, area.Bottom), new(0, area.Bottom - Soft.Y));
        Fade(canvas, Soft.Z, new(area.Right, 0), new(area.Right - Soft.Z, 0));
        Fade(canvas, Soft.W, new(0, area.Top), new(0, area.Top + Soft.W));
    }

    static void Fade(SKCanvas canvas, float length, SKPoint from, SKPoint to)
    {
        if (length <= 0) return;
        using var shader = SKShader.CreateLinearGradient(from, to, [SKColors.Transparent, SKColors.White], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
        canvas.DrawPaint(paint);
    }
}
