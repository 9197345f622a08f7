using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Anything that a camera draws: canvases, sprites, particles, meshes alike. All are sorted by layer, order, depth (nearer on top)
/// and place in the tree; there is no other rule.
/// </summary>
public abstract class Renderer : Component
{
    [Authored] int _order, _sortingLayer;
    [Authored] Material? _material;

    public int Order { get => _order; set { if (_order != value) { _order = value; Changed(); } } }

    /// <summary>Beats every order below it. Only fog clouds need it.</summary>
    public int SortingLayer { get => _sortingLayer; set { if (_sortingLayer != value) { _sortingLayer = value; Changed(); } } }

    public Material? Material { get => _material; set { if (_material != value) { _material = value; Changed(); } } }

    /// <summary>Something that decides order or looks has changed.</summary>
    protected void Changed() => Drawing.Version++;
}

public sealed class SpriteRenderer : Renderer, IColored
{
    [Authored] Sprite? _sprite;
    [Authored] Color _color = Color.White;
    [Authored] Vector2 _size;

    public Sprite? Sprite { get => _sprite; set { if (_sprite != value) { _sprite = value; Changed(); } } }

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    /// <summary>World units; 0 is the sprite's own size.</summary>
    public Vector2 Size { get => _size; set { if (_size != value) { _size = value; Changed(); } } }
}

/// <summary>Triangles with colours: placement grids, water, light.</summary>
public sealed class MeshRenderer : Renderer
{
    public Vector3[] Vertices = [];
    public Color[] Colors = [];
    public int[] Triangles = [];

    /// <summary>Say so after the arrays changed.</summary>
    public void Redraw() => Changed();
}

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

/// <summary>What draws the frame keeps here what it must know from others.</summary>
public static class Drawing
{
    internal static int Version { get; set; }
}
