using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A plain line of text over everything, for developers. It shows for one frame: call again to keep it.</summary>
public static class ScreenLabel
{
    static readonly List<(string Text, Vector2 Place, float Size, Color Color)> Lines = [];
    static int _frame;

    /// <param name="place">Pixels from the upper left.</param>
    public static void Show(string text, Vector2 place, float size, Color color)
    {
        if (_frame != Clock.Frame) Lines.Clear();
        _frame = Clock.Frame;
        Lines.Add((text, place, size, color));
    }

    internal static void Draw(SKCanvas canvas)
    {
        if (_frame != Clock.Frame) return;
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (text, place, size, color) in Lines)
        {
            paint.ColorF = color.ToSkia();
            canvas.DrawText(text, place.X, place.Y + size, SKTextAlign.Left, Face.Latin.At(size), paint);
        }
    }
}
