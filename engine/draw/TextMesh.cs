/*
 * Lays the text out at a fixed font size and scales the result to world units. Bounds and Draw
 * share that layout, which is made when first asked for and dropped when the text changes. Both
 * centre it on the node, so their measures must stay in step.
 */
using SkiaSharp;

namespace Town.Engine;

/// <summary>A line of text in the world, centred on its node.</summary>
public sealed class TextMesh : Renderer, IColored
{
    /// <summary>Letters are set at this size and then scaled to the world.</summary>
    const float FontSize = 64;

    [Authored] string _text = "";
    [Authored] Color _color = Color.White;

    /// <summary>Letter height in world units.</summary>
    public float LetterSize = 0.3f;

    TextLayout? _layout;

    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            if (_text == value) return;
            _text = value;
            _layout = null;
            Changed();
        }
    }

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    TextLayout Layout => _layout ??= new(_text, new(FontSize, Align: Align.Center));

    protected internal override SKRect? Bounds
    {
        get
        {
            // A layout 320 wide with letters of 0.3 gives 320 * 0.3 / 64 = 1.5 units.
            float width = Layout.Width * LetterSize / FontSize, height = Layout.Height * LetterSize / FontSize;
            return Node.World.ToFlat().MapRect(new(-width / 2, -height / 2, width / 2, height / 2));
        }
    }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        if (_text == "" || _color.A <= 0) return;
        GoTo(canvas, Node);
        Upright(canvas, 0);
        canvas.Scale(LetterSize / FontSize);
        // Lifts the text by half its height, in layout units because the scale is already set.
        canvas.Translate(0, -Layout.Height / 2);
        using var brush = Effects.Begin(canvas, Material, Color.White, new(-Layout.Width / 2, 0, Layout.Width / 2, Layout.Height));
        foreach (var run in Layout.Runs())
        {
            // A run's own colour wins over that of the whole text.
            brush.Paint.ColorF = (run.Color ?? _color).ToSkia();
            brush.Canvas.DrawText(run.Blob, 0, 0, brush.Paint);
        }
    }
}
