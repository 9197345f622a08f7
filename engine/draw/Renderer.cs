using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// Anything that a camera draws: canvases, sprites, particles, meshes alike. All are sorted by layer, order, depth (nearer on top)
/// and place in the tree; there is no other rule.
/// </summary>
public abstract class Renderer : Component
{
    [Authored] int _order, _sortingLayer;
    [Authored] Material? _material;

    public int Order { get => _order; set { if (_order != value) { _order = value; Resort(); } } }

    /// <summary>Counts before the order: a higher layer covers all lower ones. For the fog's clouds and what lies over them.</summary>
    public int SortingLayer { get => _sortingLayer; set { if (_sortingLayer != value) { _sortingLayer = value; Resort(); } } }

    public Material? Material { get => _material; set { if (_material != value) { _material = value; Changed(); } } }

    /// <summary>Where it shows, in world units (Top is the lower y). What lies outside the camera's view is not drawn. Null:
    /// always drawn.</summary>
    protected internal virtual SKRect? Bounds => null;

    /// <summary>Where it shows, more precisely than <see cref="Bounds"/>, for things made of many small pieces.</summary>
    internal virtual IEnumerable<SKRect> Areas => [Bounds ?? new(-1e6f, -1e6f, 1e6f, 1e6f)];

    /// <summary>Draws it. One unit of the canvas is one world unit, its origin is the world's, y points up: pictures and letters need
    /// <see cref="Upright"/>.</summary>
    protected internal virtual void Draw(SKCanvas canvas, Camera camera) { }

    /// <summary>Called while it is just outside the view, so that it can get ready.</summary>
    protected internal virtual void Expect(bool isClose) { }

    /// <summary>Moves the canvas to a node's own coordinates, with y still up. Restore it afterwards.</summary>
    protected static void GoTo(SKCanvas canvas, Node node)
    {
        var transform = node.World.ToFlat();
        canvas.Concat(in transform);
    }

    /// <summary>Turns the canvas so that y counts down from <paramref name="top"/>, as pictures and text need it.</summary>
    protected static void Upright(SKCanvas canvas, float top)
    {
        canvas.Translate(0, top);
        canvas.Scale(1, -1);
    }

    /// <summary>To be called whenever it looks different.</summary>
    protected void Changed() => _changes++;

    void Resort()
    {
        Drawing.Queue.Touch();
        Changed();
    }

    protected override void OnEnabled() => Drawing.Queue.Add(this);

    protected override void OnDisabled()
    {
        Drawing.Queue.Remove();
        Drift = null; // it may wait in a pool while its map is long gone
    }

    // ---- what the kept picture of the world asks

    int _changes;

    /// <summary>False if it can look different without calling <see cref="Changed"/>.</summary>
    internal virtual bool CanBeKept => true;

    /// <summary>Whether there is anything to show: a picture can be destroyed while it is still in use.</summary>
    internal virtual bool IsThere => true;

    internal Shown? Shown { get; set; }

    internal Look Look => new(Node.PlaceVersion, _changes, Effects.VersionOf(Material), IsThere);

    // ---- what the queue keeps here

    int _depthVersion = -1;

    internal bool IsQueued { get; set; }

    internal Rank Rank { get; private set; }

    internal Drift? Drift { get; private set; }

    /// <summary>Its bounds, moved as far as it drifts.</summary>
    internal SKRect? Seen =>
        Bounds is { } bounds && Drift is { Offset: var by }
            ? SKRect.Create(bounds.Left + by.X, bounds.Top + by.Y, bounds.Width, bounds.Height)
            : Bounds;

    internal void TakeRank()
    {
        _depthVersion = Node.PlaceVersion;
        Rank = new(_sortingLayer, _order, Node.Position.Z, Node.TreePlace);
        Drift = Node.GetAbove<Drift>();
    }

    internal bool HasNewDepth()
    {
        if (_depthVersion == Node.PlaceVersion) return false;
        _depthVersion = Node.PlaceVersion;
        float depth = Node.Position.Z;
        if (depth == Rank.Depth) return false;
        Rank = Rank with { Depth = depth };
        return true;
    }
}
