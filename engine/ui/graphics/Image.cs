using SkiaSharp;

namespace Town.Engine;

/// <summary>How much of a picture is shown, and how it fills its rectangle.</summary>
public enum ImageFill
{
    /// <summary>Stretched.</summary>
    Simple,

    /// <summary>Borders keep their size.</summary>
    Sliced,

    /// <summary>The first part of its width.</summary>
    Horizontal,

    /// <summary>The first part of its height, from below.</summary>
    Vertical,

    /// <summary>A sector around the middle, from the top, clockwise.</summary>
    Radial,

    /// <summary>A sector of a quarter circle around the lower left corner, from above, clockwise.</summary>
    Quarter,
}

/// <summary>Shows a sprite; without one, its plain colour, as a sector of a disc if it is round and filled radially.</summary>
public sealed class Image : Picture
{
    [field: Authored] public Sprite? Sprite { get; set => Set(ref field, value); }

    [field: Authored] public ImageFill FillKind { get; set => Set(ref field, value); } = ImageFill.Sliced;

    [field: Authored] public float FillAmount { get; set => Set(ref field, value); } = 1;

    /// <summary>Whether it fills from the other end: from the right, from above, counter-clockwise.</summary>
    [field: Authored] public bool FillsBack { get; set => Set(ref field, value); }

    /// <summary>Whether it shows nothing while it has no sprite, instead of its plain colour.</summary>
    public bool NeedsSprite;

    /// <summary>How much larger than drawn its borders are.</summary>
    [field: Authored] public float BorderScale { get; set => Set(ref field, value); } = 1;

    /// <summary>Makes the rectangle as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Sprite.Exists()) Node.Rect.Size = Sprite.Size * 100;
    }

    protected internal override void Paint(SKCanvas canvas, SKRect area, float alpha)
    {
        if (IsAwaited || Color.A * alpha <= 0 || (NeedsSprite && Sprite is null) || Sprite is { IsDestroyed: true }
                || Sprite is { Texture.IsDestroyed: true })
            return;
        if (Sprite is null && Round > 0 && FillKind == ImageFill.Radial)
        {
            using var brush = Begin(canvas, area, alpha);
            brush.Paint.IsAntialias = true;
            brush.Canvas.DrawArc(area, -90, 360 * Math.Clamp(FillAmount, 0, 1) * (FillsBack ? -1 : 1), useCenter: true, brush.Paint);
            return;
        }
        int state = canvas.Save();
        if (FillKind > ImageFill.Sliced && !ClipToFill(canvas, area)) return;
        if (Sprite is not { } sprite)
            using (var brush = Begin(canvas, area, alpha)) brush.Canvas.DrawRect(area, brush.Paint);
        else if (FillKind != ImageFill.Simple && sprite.Border != default)
            using (var brush = Begin(canvas, area, alpha)) NineSlice.Draw(brush.Canvas, sprite, area, BorderScale, brush.Paint);
        else Paint(canvas, area, sprite.Texture.Image, sprite.Area, alpha);
        canvas.RestoreToCount(state);
    }

    protected internal override bool IsSolid =>
        Sprite is null && !NeedsSprite && !IsAwaited && !Light && Material is null && Color.A >= 1 && FillKind <= ImageFill.Sliced;

    protected internal override bool IsHit(SKPoint point, SKRect area) =>
        HitAlpha <= 0 || !Sprite.Exists() || IsOpaque(point, area, Sprite.Texture.Image, Sprite.Area);

    /// <summary>Clips the canvas to the part that is filled. Returns false if nothing is left to see.</summary>
    bool ClipToFill(SKCanvas canvas, SKRect area)
    {
        float amount = Math.Clamp(FillAmount, 0, 1);
        if (amount <= 0) return false;
        if (amount >= 1) return true;
        switch (FillKind)
        {
            case ImageFill.Horizontal:
                float width = area.Width * amount;
                canvas.ClipRect(FillsBack ? area with { Left = area.Right - width } : area with { Right = area.Left + width },
                    antialias: true);
                break;
            case ImageFill.Vertical:
                float height = area.Height * amount;
                canvas.ClipRect(FillsBack ? area with { Bottom = area.Top + height } : area with { Top = area.Bottom - height },
                    antialias: true);
                break;
            default:
                bool quarter = FillKind == ImageFill.Quarter;
                var middle = quarter ? new SKPoint(area.Left, area.Bottom) : new(area.MidX, area.MidY);
                float reach = area.Width + area.Height, sweep = (quarter ? 90 : 360) * amount, from = quarter && FillsBack ? 0 : -90;
                using (var sector = new SKPathBuilder())
                {
                    sector.MoveTo(middle);
                    sector.ArcTo(new(middle.X - reach, middle.Y - reach, middle.X + reach, middle.Y + reach), from,
                        FillsBack ? -sweep : sweep, forceMoveTo: false);
                    sector.Close();
                    using var path = sector.Detach();
                    canvas.ClipPath(path, antialias: true);
                }
                break;
        }
        return true;
    }
}
