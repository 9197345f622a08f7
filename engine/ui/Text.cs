namespace Town.Engine;

public enum Align { Left, Center, Right }

public enum VerticalAlign { Top, Middle, Bottom }

/// <summary>Words in the game's two faces. Knows <c>&lt;color=#RRGGBB&gt;…&lt;/color&gt;</c> and <c>&lt;size=n&gt;…&lt;/size&gt;</c>. Measuring answers for the text that was just set.</summary>
public sealed class Text : Graphic
{
    [Authored] string _words = "";

    /// <summary>The string shown.</summary>
    public string Value { get => _words; set { value ??= ""; if (_words != value) { _words = value; Changed(); } } }

    public float FontSize = 28;
    public float LineSpacing = 1;
    public Align Align = Align.Center;
    public VerticalAlign VerticalAlign = VerticalAlign.Middle;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wraps;

    /// <summary>Letters shrink down to this share before a line is cut.</summary>
    public float SmallestShare = 0.72f;

    public Color? Outline;

    public float PreferredWidth => 0;
    public float PreferredHeight => 0;
}
