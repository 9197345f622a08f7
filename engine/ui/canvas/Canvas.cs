using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// The user interface below a node, drawn as one layer in the order of the tree. A canvas inside a canvas splits it and has an
/// order of its own. What stands still is kept as a picture and repainted only when something in it changes.
/// </summary>
public sealed class Canvas : Renderer
{
    /// <summary>Fewer pieces are painted as fast as a picture of them.</summary>
    const int FewestKept = 4;

    readonly List<Piece> _pieces = [];
    readonly List<PlacedMask> _masks = [];
    readonly List<PlacedAlpha> _groups = [];
    readonly List<StillPicture> _stills = [];
    Matrix3x2 _toCanvas, _shownAt;
    bool _isStale = true;

    /// <summary>The camera that shows it.</summary>
    public Camera? Camera
    {
        get
        {
            var cameras = Camera.InOrder;
            for (int i = cameras.Count - 1; i >= 0; i--)
                if ((cameras[i].Mask & (1 << Node.Layer)) != 0) return cameras[i];
            return null;
        }
    }

    /// <summary>The nearest canvas at or above a node.</summary>
    public static Canvas? Of(Node? node)
    {
        for (; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is Canvas canvas) return canvas;
        return null;
    }

    /// <summary>The point of a node that lies under a pixel.</summary>
    public static Vector2 ToLocal(Node node, Vector2 screen)
    {
        if (Of(node)?.Camera is not { } camera) return screen;
        var at = node.ToLocal(camera.ToWorld(new(screen, 0)) with { Z = node.Position.Z });
        return new(at.X, at.Y);
    }

    /// <summary>To be called when a node appears, vanishes or changes its place in the tree: its canvas lists its pieces again.</summary>
    internal static void Touch(Node? node)
    {
        if (Of(node) is { } canvas) canvas._isStale = true;
    }

    /// <summary>Everything under a pixel that takes hits, front to back.</summary>
    internal void HitAll(Vector2 screen, List<Node> found)
    {
        if (Camera is not { } camera || !Follow()) return;
        var (_, hits) = AlphaGroup.Over(Node);
        if (!hits) return;
        var world = camera.ToWorld(new(screen, 0));
        var point = Vector2.Transform(new(world.X, world.Y), _toCanvas * Flat.Turn);
        for (int i = _pieces.Count - 1; i >= 0; i--)
            if (_pieces[i].IsHit(point) && (found.Count == 0 || found[^1] != _pieces[i].Node)) found.Add(_pieces[i].Node);
    }

    /// <summary>Whether one of its pieces covers the whole screen, and nothing shines through.</summary>
    internal bool HidesTheScreen
    {
        get
        {
            if (!IsRunning || Camera is not { } camera || AlphaGroup.Over(Node).Alpha < 1 || !Follow()) return false;
            var view = Flat.Map(_toCanvas * Flat.Turn, camera.View);
            foreach (var piece in _pieces)
                if (piece.Hides(view)) return true;
            return false;
        }
    }

    /// <summary>False, because it keeps pictures of its own.</summary>
    internal override bool CanBeKept => false;

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        var (alpha, _) = AlphaGroup.Over(Node);
        if (alpha <= 0 || !Follow()) return;
        GoTo(canvas, Node);
        canvas.Concat(Flat.ToSkia(Flat.Turn));
        Paint(canvas, alpha);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Touch(Node.Parent);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Touch(Node.Parent);
        foreach (var still in _stills) still.Drop();
        _stills.Clear();
    }

    void Paint(SKCanvas canvas, float alpha)
    {
        var transform = Flat.FromSkia(canvas.TotalMatrix);
        bool isMoving = !Flat.IsSame(transform, _shownAt), mayKeep = true; // one new picture a frame
        _shownAt = transform;
        var pieces = CollectionsMarshal.AsSpan(_pieces);
        if (alpha < 1)
        {
            using var veil = new SKPaint { ColorF = new(1, 1, 1, alpha) };
            bool isStill = true;
            var area = SKRect.Empty;
            foreach (var piece in pieces)
            {
                isStill = isStill && piece.IsStill(isMoving);
                area = SKRect.Union(area, piece.Visible);
            }
            if (isStill && TryShow(canvas, pieces, ref mayKeep, veil)) pieces = [];
            else canvas.SaveLayer(area, veil);
        }
        int loose = 0; // from here on nothing is painted yet
        for (int start = 0, end; start < pieces.Length; start = end)
        {
            bool isStill = pieces[start].IsStill(isMoving);
            for (end = start + 1; end < pieces.Length && pieces[end].IsStill(isMoving) == isStill;) end++;
            var run = pieces[start..end];
            if (!isStill || run.Length < FewestKept || (!mayKeep && run[0].Still is null)) continue;
            // As many at once as possible: a mask with soft edges costs a layer each time it is opened.
            new PiecePainter(canvas).Paint(pieces[loose..start]);
            loose = TryShow(canvas, run, ref mayKeep) ? end : start;
        }
        new PiecePainter(canvas).Paint(pieces[loose..]);
        for (int i = _stills.Count - 1; i >= 0; i--)
            if (_stills[i].ShownIn != Clock.Frame)
            {
                _stills[i].Drop();
                _stills.RemoveAt(i);
            }
    }

    bool TryShow(SKCanvas canvas, ReadOnlySpan<Piece> run, ref bool mayKeep, SKPaint? veil = null)
    {
        if (run is []) return true;
        if (run[0].Still is { } known && known.Shows(run) && known.TryShow(canvas, veil)) return true;
        if (!mayKeep || StillPicture.Make(canvas, run) is not { } made) return false;
        mayKeep = false;
        _stills.Add(made);
        return made.TryShow(canvas, veil);
    }

    /// <summary>Brings every piece up to date. Returns false if the canvas has shrunk to nothing.</summary>
    bool Follow()
    {
        if (_isStale)
        {
            _isStale = false;
            _pieces.Clear();
            _masks.Clear();
            _groups.Clear();
            Collect(Node, null, null);
        }
        if (!Matrix3x2.Invert(Node.World.ToPlane(), out _toCanvas)) return false;
        foreach (var group in _groups) group.Update();
        foreach (var mask in _masks) mask.Update(_toCanvas);
        foreach (var piece in _pieces) piece.Update(_toCanvas);
        return true;
    }

    void Collect(Node node, PlacedMask? mask, PlacedAlpha? group)
    {
        if (node != Node)
        {
            if (!node.ActiveSelf || node.IsDestroyed || node.Get<Canvas>() is not null) return;
            if (node.Get<AlphaGroup>() is { Enabled: true } own)
            {
                if (own.Placed?.Outer != group || own.Placed is null) own.Placed = new(own, group);
                _groups.Add(group = own.Placed);
            }
        }
        var gradient = node.Get<Gradient>() is { Enabled: true } running ? running : null;
        foreach (var component in node.Components)
            if (component is Graphic { Enabled: true, IsDestroyed: false } graphic)
            {
                (graphic.Piece ??= new(graphic)).Attach(this, mask, group, gradient);
                _pieces.Add(graphic.Piece);
            }
        if (node.Get<Mask>() is { Enabled: true } cut)
        {
            if (cut.Placed is null || cut.Placed.Outer != mask) cut.Placed = new(cut, mask);
            _masks.Add(mask = cut.Placed);
        }
        foreach (var child in node.Children) Collect(child, mask, group);
    }
}
