/*
 * Paints pieces in order, skipping those out of view, while the canvas's saves mirror the chain of
 * masks from _open outwards. Neighbours under one mask share its clip and fading layer.
 */
using SkiaSharp;

namespace Town.Engine;

/// <summary>Paints pieces one after the other, and opens and closes masks in between. The canvas has the pieces' coordinates.</summary>
struct PiecePainter(SKCanvas canvas)
{
    readonly SKRect _view = canvas.LocalClipBounds;
    PlacedMask? _open;

    public void Paint(ReadOnlySpan<Piece> pieces)
    {
        foreach (var piece in pieces)
        {
            if (!piece.Visible.IntersectsWith(_view)) continue;
            if (_open != piece.Mask) Enter(piece.Mask);
            piece.Paint(canvas);
        }
        // No mask is around null, so this closes all that are still open.
        Enter(null);
    }

    void Enter(PlacedMask? mask)
    {
        while (_open is not null && !IsAround(_open, mask)) Close();
        if (mask != _open) Open(mask!);
    }

    void Open(PlacedMask mask)
    {
        // Recursion stops at _open, which Enter left null or around this mask.
        if (mask.Outer != _open) Open(mask.Outer!);
        var here = canvas.TotalMatrix;
        canvas.Save();
        canvas.Concat(Flat.ToSkia(mask.Place));
        mask.Mask.Begin(canvas);
        // Resets only the matrix; the clip lasts until Close.
        canvas.SetMatrix(here);
        _open = mask;
    }

    void Close()
    {
        var mask = _open!;
        if (mask.Mask.Soft != default)
        {
            // Begin's layer is a second save, faded in the mask's coordinates before it merges.
            canvas.Concat(Flat.ToSkia(mask.Place));
            mask.Mask.End(canvas);
            canvas.Restore();
        }
        canvas.Restore();
        _open = mask.Outer;
    }

    static bool IsAround(PlacedMask mask, PlacedMask? inner)
    {
        for (; inner is not null; inner = inner.Outer)
            if (inner == mask) return true;
        return false;
    }
}
