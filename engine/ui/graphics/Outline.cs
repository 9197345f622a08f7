using SkiaSharp;

namespace Town.Engine;

/// <summary>Changes how the graphics on the same node are painted.</summary>
public abstract class GraphicEffect : Component
{
    bool _isPainted;

    protected void Set(ref Color field, Color value)
    {
        if (field == value) return;
        field = value;
        Repaint();
    }

    // A node that is hidden and shown again looks as before: its letters need not be set again.

    protected override void OnEnabled()
    {
        if (!_isPainted) Repaint();
        _isPainted = true;
    }

    protected override void OnDisabled()
    {
        if (Enabled && !IsDestroyed) return;
        _isPainted = false;
        Repaint();
    }

    void Repaint()
    {
        foreach (var component in Node.Components) (component as Graphic)?.Repaint();
    }
}

/// <summary>A coloured edge around a text or picture. It keeps white text readable on colours and on the map.</summary>
public sealed class Outline : GraphicEffect, IColored
{
    [field: Authored] public Color Color { get; set => Set(ref field, value); } = Color.Black;
}

/// <summary>Runs from one colour at the top to another at the bottom, multiplied into a text or picture.</summary>
public sealed class Gradient : GraphicEffect
{
    [field: Authored] public Color Top { get; set => Set(ref field, value); } = Color.White;

    [field: Authored] public Color Bottom { get; set => Set(ref field, value); } = Color.White;

    internal void Paint(SKCanvas canvas, SKRect area)
    {
        using var shader = SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), [Top.ToSkiaBytes(), Bottom.ToSkiaBytes()],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Modulate };
        canvas.DrawPaint(paint);
    }
}
