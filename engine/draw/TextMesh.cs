namespace Town.Engine;

/// <summary>One line of text as a thing of the map.</summary>
public sealed class TextMesh : Renderer, IColored
{
    [Authored] string _text = "";
    [Authored] Color _color = Color.White;

    /// <summary>Letter height in world units.</summary>
    public float LetterSize = 0.3f;

    public string Text { get => _text; set { if (_text != value) { _text = value; Changed(); } } }

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }
}
