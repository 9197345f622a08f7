using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

public enum Align { Left, Center, Right }

public enum VerticalAlign { Top, Middle, Bottom }

/// <summary>
/// Words in the game's own faces. Knows <c>&lt;color=#RRGGBB&gt;…&lt;/color&gt;</c> and <c>&lt;size=n&gt;…&lt;/size&gt;</c>. An
/// <see cref="Outline"/> on the same node gives it an edge. All measures are up to date as soon as a text is set.
/// </summary>
public sealed partial class Text : Graphic
{
    const float SmallestLetters = 18;

    TextLayout? _layout;
    (string, float, float, bool) _laidOut;

    [field: Authored] public float FontSize { get; set => Set(ref field, value); } = 28;

    [field: Authored] public float LineSpacing { get; set => Set(ref field, value); } = 1;

    [field: Authored] public Align Align { get; set => Set(ref field, value); } = Align.Center;

    [field: Authored] public VerticalAlign VerticalAlign { get; set => Set(ref field, value); } = VerticalAlign.Middle;

    /// <summary>Whether lines break at the rectangle's width.</summary>
    [field: Authored] public bool Wraps { get; set => Set(ref field, value); }

    /// <summary>More lines are cut off.</summary>
    [field: Authored] public int MostLines { get; set => Set(ref field, value); } = int.MaxValue;

    /// <summary>Letters shrink down to this share before a line is cut, but never below 18.</summary>
    [field: Authored] public float SmallestShare { get; set => Set(ref field, value); } = 0.72f;

    /// <summary>Whether marks for colour and size take effect; otherwise they are shown as they stand.</summary>
    [field: Authored] public bool HasMarks { get; set => Set(ref field, value); } = true;

    /// <summary>How many of its letters are shown yet; the others keep their places.</summary>
    [field: Authored]
    public int ShownLetters
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            base.Changed(); // the layout stays
        }
    } = int.MaxValue;

    /// <summary>Free room inside the rectangle: left, bottom, right, top.</summary>
    [field: Authored] public Vector4 Padding { get; set => Set(ref field, value); }

    /// <summary>As wide as its longest line would be without breaking.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>As high as it needs at its current width.</summary>
    public float PreferredHeight => Measure(Wraps ? Node.Rect.Width : float.PositiveInfinity).Y;

    /// <summary>How many letters of the string there is room for, marks included.</summary>
    public int FittingLetters => Layout.FittingLetters;

    /// <summary>Its lines and letters in the current rectangle. Letters have their origin at <see cref="Origin"/>.</summary>
    public TextLayout Layout
    {
        get
        {
            var size = Node.Rect.Size - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
            var now = (Value, size.X, Wraps ? size.Y : 0, HasOutline);
            if (_layout is null || _laidOut != now)
            {
                _layout = Fit(Value, size);
                _laidOut = now;
            }
            return _layout;
        }
    }

    /// <summary>The point of the node that letters count from: x goes right, their y goes down.</summary>
    public Vector2 Origin
    {
        get
        {
            var (min, max) = Node.Rect.Area;
            (min, max) = (min + new Vector2(Padding.X, Padding.Y), max - new Vector2(Padding.Z, Padding.W));
            float height = Layout.Height;
            return new(Align switch { Align.Left => min.X, Align.Right => max.X, _ => (min.X + max.X) / 2 }, VerticalAlign switch
            {
                VerticalAlign.Top => max.Y,
                VerticalAlign.Bottom => min.Y + height,
                _ => (min.Y + max.Y + height) / 2
            });
        }
    }

    TextStyle Style => new(FontSize, LineSpacing, Align, HasMarks);

    bool HasOutline => Node.Get<Outline>() is { Enabled: true };

    protected internal override float Bleed => FontSize * 0.4f;

    /// <summary>The room it needs if it may be this wide.</summary>
    public Vector2 Measure(float width)
    {
        var around = new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        var needed = new TextLayout(Value, Style, Wraps ? width - around.X : float.PositiveInfinity, MostLines);
        return new Vector2(needed.Width + (HasOutline ? FontSize * 0.2f : 0), needed.Height) + around;
    }

    /// <summary>Long translations shrink a little; what still does not fit is cut.</summary>
    TextLayout Fit(string words, Vector2 room)
    {
        float smallest = MathF.Min(FontSize, MathF.Max(FontSize * SmallestShare, SmallestLetters)), edge = HasOutline ? 0.2f : 0;
        if (!Wraps)
        {
            var line = new TextLayout(words, Style);
            float wide = line.Width + FontSize * edge;
            if (wide <= room.X + 1) return line;
            float size = MathF.Max(smallest, FontSize * room.X / wide);
            return new(words, Style with { Size = size },
                size > smallest ? float.PositiveInfinity : room.X - size * edge, line.Lines.Count);
        }
        for (float size = FontSize; ; size = MathF.Max(smallest, size * 0.94f))
        {
            var lines = new TextLayout(words, Style with { Size = size }, room.X);
            int fit = Math.Min(MostLines, Math.Max(1, (int)((room.Y + 1) / (size * TextLayout.LineHeight * LineSpacing))));
            if (lines.Lines.Count <= fit && (!lines.IsTorn || !HasMarks || size <= smallest)) return lines; // typed text keeps its size
            if (size <= smallest) return new(words, Style with { Size = size }, room.X, fit);
        }
    }

    protected override void Changed()
    {
        base.Changed();
        _layout = null;
        if (Node is not null) Layouts.Changed(Node);
    }

    protected internal override void Paint(SKCanvas canvas, SKRect area, float alpha)
    {
        if (Color.A * alpha <= 0 || Value == "") return;
        var layout = Layout;
        var at = Origin;
        using var brush = Effects.Begin(canvas, Material, Color.White, area);
        brush.Paint.StrokeJoin = SKStrokeJoin.Round;
        brush.Paint.Style = SKPaintStyle.StrokeAndFill;
        if (Node.Get<Outline>() is { Enabled: true, Color: var edge })
        {
            edge = edge with { A = edge.A * Color.A };
            if (layout.Size >= 40) Pass(brush, edge with { A = edge.A * 0.43f }, 0.20f, 0.115f); // big words also throw a shadow
            // A wide edge would fill small Korean or Chinese characters.
            Pass(brush, edge, layout is { IsDense: true, Size: < 40 } ? 0.14f : 0.22f, 0.045f);
        }
        Pass(brush, null, 0.022f, 0); // a little thicker than drawn, which also rounds the corners

        void Pass(in Brush brush, Color? all, float thick, float lower)
        {
            foreach (var run in layout.Runs(ShownLetters))
            {
                var color = all ?? (run.Color is { } own ? own with { A = own.A * Color.A } : Color);
                brush.Paint.ColorF = new(color.R, color.G, color.B, color.A * alpha);
                brush.Paint.StrokeWidth = run.Size * thick;
                brush.Canvas.DrawText(run.Blob, at.X, -at.Y + run.Size * lower, brush.Paint);
            }
        }
    }
}
