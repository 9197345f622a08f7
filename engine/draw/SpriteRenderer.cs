using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A picture that stands in the world.</summary>
public class SpriteRenderer : Renderer, IColored
{
    static readonly SKPaint Plain = new();

    [Authored] Sprite? _sprite;
    [Authored] Color _color = Color.White;
    [Authored] Vector2 _size;
    [Authored] float _lean;

    int _version = -1;
    SKMatrix _place;
    SKRect _bounds;

    public Sprite? Sprite { get => _sprite; set { if (_sprite != value) { _sprite = value; Reshape(); } } }

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    /// <summary>World units; 0 is the sprite's own size.</summary>
    public Vector2 Size { get => _size; set { if (_size != value) { _size = value; Reshape(); } } }

    /// <summary>How far it bends to the right, for each unit above the node.</summary>
    public float Lean { get => _lean; set { if (_lean != value) { _lean = value; Reshape(); } } }

    protected internal override SKRect? Bounds
    {
        get
        {
            Follow();
            return Material is null || _sprite is null
                ? _bounds
                : _place.MapRect(Effects.RoomOf(Material, new(0, 0, _sprite.Area.Width, _sprite.Area.Height)));
        }
    }

    [MemberNotNullWhen(true, nameof(_sprite))]
    internal override bool IsThere => _color.A > 0 && _sprite.Exists() && _sprite.Texture.Exists();

    /// <summary>Whether it is part of a window, together with which it fades in and out.</summary>
    bool IsInWindow => Node.Layer == Layers.UI;

    internal override bool CanBeKept => !IsInWindow && base.CanBeKept;

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        if (!IsThere) return;
        Follow();
        canvas.Concat(in _place);
        var area = new SKRect(0, 0, _sprite.Area.Width, _sprite.Area.Height);
        var color = IsInWindow ? _color with { A = _color.A * AlphaGroup.Over(Node).Alpha } : _color;
        if (Effects.IsPlain(Material) && color is { R: 1, G: 1, B: 1 })
        {
            Plain.ColorF = new(1, 1, 1, color.A);
            Pages.Draw(canvas, _sprite.Texture, _sprite.Area, area, Plain);
            return;
        }
        using var brush = Effects.Begin(canvas, Material, color, area);
        Pages.Draw(brush.Canvas, _sprite.Texture, _sprite.Area, area, brush.Paint);
    }

    /// <summary>The texture that it needs in order to be seen; null if it shows nothing.</summary>
    internal Texture? Texture => IsThere ? _sprite.Texture : null;

    protected internal override void Expect(bool isClose)
    {
        if (_sprite.Exists()) Pages.Expect(_sprite.Texture, isClose);
    }

    void Reshape()
    {
        _version = -1;
        Changed();
    }

    /// <summary>Works out where the picture's pixels, counted from its upper left, lie in the world, if it has moved.</summary>
    void Follow()
    {
        if (_version == Node.PlaceVersion) return;
        _version = Node.PlaceVersion;
        if (_sprite is null)
        {
            _bounds = default;
            return;
        }
        var size = _size == Vector2.Zero ? _sprite.Size : _size;
        float width = _sprite.Area.Width, height = _sprite.Area.Height;
        var node = Node.World.ToFlat();
        var upright = new SKMatrix(size.X / width, 0, -size.X * _sprite.Pivot.X, 0, -size.Y / height,
            size.Y * (1 - _sprite.Pivot.Y), 0, 0, 1);
        _place = node.PreConcat(SKMatrix.CreateSkew(_lean, 0)).PreConcat(upright);
        _bounds = _place.MapRect(new(0, 0, width, height));
    }
}
