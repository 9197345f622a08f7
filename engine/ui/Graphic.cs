using System.Numerics;

namespace Town.Engine;

/// <summary>The user interface below a node is drawn as one layer, in the order of the tree. A canvas inside a canvas splits it.</summary>
public sealed class Canvas : Renderer
{
}

/// <summary>Something visible of the user interface, as large as its node's rectangle.</summary>
public abstract class Graphic : Component, IColored
{
    [Authored] Color _color = Color.White;
    [Authored] Material? _material;

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    /// <summary>None is the plain way to paint.</summary>
    public Material? Material { get => _material; set { if (_material != value) { _material = value; Changed(); } } }

    /// <summary>Takes hits, however transparent or grey it is.</summary>
    public bool Hits = true;

    /// <summary>What the canvas shows of it is no longer true.</summary>
    protected void Changed() => Drawing.Version++;
}

public enum ImageFill { Simple, Sliced, Horizontal, Vertical, Radial }

public sealed class Image : Graphic
{
    [Authored] Sprite? _sprite;
    [Authored] float _fill = 1;

    /// <summary>None is a plain colour.</summary>
    public Sprite? Sprite { get => _sprite; set { if (_sprite != value) { _sprite = value; Changed(); } } }

    public ImageFill FillKind = ImageFill.Sliced;

    public float FillAmount { get => _fill; set { if (_fill != value) { _fill = value; Changed(); } } }

    /// <summary>Hits count only where the picture is at least this opaque.</summary>
    public float HitAlpha;

    /// <summary>Makes the rectangle as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Sprite.Exists()) Node.Rect.Size = new Vector2(Sprite.Area.Width, Sprite.Area.Height) * (100 / Sprite.PixelsPerUnit);
    }
}

/// <summary>Shows any texture, stretched to its rectangle.</summary>
public sealed class RawImage : Graphic
{
    [Authored] Texture? _texture;

    public Texture? Texture { get => _texture; set { if (_texture != value) { _texture = value; Changed(); } } }

    /// <summary>Which part of the texture: x, y, width, height from 0 to 1, from the lower left.</summary>
    public Vector4 Part = new(0, 0, 1, 1);

    public void SetNativeSize()
    {
        if (Texture.Exists()) Node.Rect.Size = new(Texture.Width, Texture.Height);
    }
}

/// <summary>Multiplies the alpha of everything below.</summary>
public sealed class AlphaGroup : Component
{
    [Authored] float _alpha = 1;

    public float Alpha { get => _alpha; set { if (_alpha != value) { _alpha = value; Drawing.Version++; } } }

    /// <summary>False: nothing below takes hits.</summary>
    public bool Hits = true;
}
