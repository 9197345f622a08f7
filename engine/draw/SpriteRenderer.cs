using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A picture that stands in the world.</summary>
public sealed class SpriteRenderer : Renderer, IColored
{
    [Authored] Sprite? _sprite;
    [Authored] Color _color = Color.White;
    [Authored] Vector2 _size;

    public Sprite? Sprite { get => _sprite; set { if (_sprite != value) { _sprite = value; Changed(); } } }

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    /// <summary>World units; 0 is the sprite's own size.</summary>
    public Vector2 Size { get => _size; set { if (_size != value) { _size = value; Changed(); } } }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        if (!_sprite.Exists() || !_sprite.Texture.Exists() || _color.A <= 0) return;
        var size = _size == Vector2.Zero ? _sprite.Size : _size;
        canvas.Save();
        GoTo(canvas, Node);
        canvas.Translate(-size.X * _sprite.Pivot.X, 0);
        Upright(canvas, size.Y * (1 - _sprite.Pivot.Y));
        var area = new SKRect(0, 0, size.X, size.Y);
        using (var brush = Effects.Begin(canvas, Material, _color, area))
            brush.Canvas.DrawImage(_sprite.Texture.Image, _sprite.Area, area, Drawing.Smooth, brush.Paint);
        canvas.Restore();
    }
}
