using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A render cache: neighbouring pieces of a canvas that stand still, painted once and kept in the screen's own pixels.</summary>
sealed class StillPicture
{
    readonly Piece[] _pieces;
    readonly Matrix3x2 _paintedAt;
    readonly SKImage _image;
    readonly SKRectI _area;
    readonly List<SKRectI> _patches;
    readonly bool _isCut;
    Matrix3x2 _shownAt;

    StillPicture(Piece[] pieces, Matrix3x2 transform, SKImage image, SKRectI area, List<SKRectI> patches, bool isCut)
    {
        _pieces = pieces;
        _paintedAt = _shownAt = transform;
        _image = image;
        _area = area;
        _patches = patches;
        _isCut = isCut;
        foreach (var piece in pieces) piece.Still = this;
    }

    public bool IsDropped { get; private set; }

    /// <summary>The last frame that showed it.</summary>
    public int ShownIn { get; private set; }

    /// <summary>Paints pieces to a new picture; null if none of them is in sight.</summary>
    public static StillPicture? Make(SKCanvas screen, ReadOnlySpan<Piece> pieces)
    {
        var transform = Flat.FromSkia(screen.TotalMatrix);
        var patches = new List<SKRectI>();
        foreach (var piece in pieces)
            if (piece.Visible is { IsEmpty: false } visible) Join(patches, SKRectI.Ceiling(Flat.Map(transform, visible), outwards: true));
        if (patches.Count == 0) return null;
        var all = patches[0];
        foreach (var patch in patches) all = SKRectI.Union(all, patch);
        var area = SKRectI.Intersect(all, screen.DeviceClipBounds);
        if (area.Width == 0 || area.Height == 0) return null; // something is just growing out of nothing

        using var surface = Drawing.MakeSurface(area.Width, area.Height);
        surface.Canvas.Clear();
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.Concat(Flat.ToSkia(transform));
        new PiecePainter(surface.Canvas).Paint(pieces);
        return new([.. pieces], transform, surface.Snapshot(), area,
            patches.ConvertAll(patch => SKRectI.Intersect(patch, area)), area != all);
    }

    public bool Shows(ReadOnlySpan<Piece> pieces) => !IsDropped && pieces.SequenceEqual(_pieces);

    /// <summary>Shows the picture. Returns false if it is no longer good enough and has to be repainted.</summary>
    public bool TryShow(SKCanvas screen, SKPaint? veil)
    {
        var transform = Flat.FromSkia(screen.TotalMatrix);
        bool isHome = Flat.IsSame(transform, _paintedAt), isMoving = !Flat.IsSame(transform, _shownAt);
        if (!isHome && (!isMoving || (_isCut && !Fills(screen.DeviceClipBounds, transform)))) return false;
        _shownAt = transform;
        ShownIn = Clock.Frame;
        int state = screen.Save();
        if (isHome) screen.ResetMatrix();
        else
        {
            Matrix3x2.Invert(_paintedAt, out var back);
            screen.SetMatrix(Flat.ToSkia(back * transform));
        }
        foreach (var patch in _patches)
            screen.DrawImage(_image, SKRect.Create(patch.Left - _area.Left, patch.Top - _area.Top, patch.Width, patch.Height), patch,
                isHome ? SKSamplingOptions.Default : new(SKFilterMode.Linear), veil);
        screen.RestoreToCount(state);
        return true;
    }

    /// <summary>Whether it still fills the screen while a window grows, so that nobody misses what was cut off at the edges.</summary>
    bool Fills(SKRect screen, in Matrix3x2 transform) =>
        Matrix3x2.Invert(transform, out var back) && ((SKRect)_area).Contains(Flat.Map(back * _paintedAt, screen));

    public void Drop()
    {
        if (IsDropped) return;
        IsDropped = true;
        _image.Dispose();
        foreach (var piece in _pieces)
            if (piece.Still == this) piece.Still = null;
    }

    /// <summary>Adds a patch, joined only to those it meets: the empty screen between the corners of a menu then costs nothing.</summary>
    static void Join(List<SKRectI> patches, SKRectI one)
    {
        for (int i = 0; i < patches.Count; i++)
            if (patches[i].IntersectsWith(one))
            {
                one = SKRectI.Union(one, patches[i]);
                patches.RemoveAt(i);
                i = -1;
            }
        patches.Add(one);
    }
}
