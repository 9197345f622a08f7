using SkiaSharp;

namespace Town.Engine;

/// <summary>Cuts everything between two orders to the shape of its picture: what lies above its own order,
/// up to and including the front one.</summary>
public sealed class SpriteMask : SpriteRenderer
{
    static readonly SKPaint KeepsWhatItCovers = new() { BlendMode = SKBlendMode.DstIn };

    [Authored] int _frontOrder;

    public int FrontOrder { get => _frontOrder; set { _frontOrder = value; Changed(); } }

    internal override bool CanBeKept => false;

    internal bool Cuts(Renderer renderer) => renderer.SortingLayer == SortingLayer && renderer.Order <= _frontOrder;

    /// <summary>Collects all that is drawn from now on in a layer of its own.</summary>
    internal static void Begin(SKCanvas canvas) => canvas.SaveLayer();

    internal void End(SKCanvas canvas, Camera camera)
    {
        canvas.SaveLayer(KeepsWhatItCovers);
        Draw(canvas, camera);
        canvas.Restore();
        canvas.Restore();
    }
}
