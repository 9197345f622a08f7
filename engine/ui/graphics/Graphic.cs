using SkiaSharp;

namespace Town.Engine;

/// <summary>A visible part of the user interface, as large as its node's rectangle.</summary>
public abstract class Graphic : Component, IColored
{
    [field: Authored] public Color Color { get; set => Set(ref field, value); } = Color.White;

    /// <summary>Null paints it plainly.</summary>
    [field: Authored] public Material? Material { get; set => Set(ref field, value); }

    /// <summary>Whether it takes hits, however transparent or grey it is.</summary>
    public bool Hits = true;

    /// <summary>Counts changes of what it looks like.</summary>
    internal int Version { get; private set; }

    /// <summary>Its place on the canvas that shows it.</summary>
    internal Piece? Piece { get; set; }

    /// <summary>How far it paints beyond its rectangle.</summary>
    protected internal virtual float Bleed => 0;

    /// <summary>Whether nothing behind its rectangle can be seen. Pictures never say so: a map that one of them hides must have been
    /// painted once before it shows.</summary>
    protected internal virtual bool IsSolid => false;

    /// <summary>Paints it. The canvas has the pivot at 0 and y down, as pictures and text need it.</summary>
    protected internal abstract void Paint(SKCanvas canvas, SKRect area, float alpha);

    /// <summary>Whether a hit on its rectangle counts; the point has its origin at the pivot and y down.</summary>
    protected internal virtual bool IsHit(SKPoint point, SKRect area) => true;

    /// <summary>To be called when it looks different.</summary>
    protected virtual void Changed() => Version++;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    internal void Repaint() => Changed();

    protected override void OnCreated() => _ = Node.Rect; // from now on it is part of the user interface

    protected override void OnEnabled() => Canvas.Touch(Node);

    protected override void OnDisabled() => Canvas.Touch(Node);
}

/// <summary>Group opacity: multiplies the alpha of everything below.</summary>
public sealed class AlphaGroup : Component
{
    public float Alpha = 1;

    /// <summary>Whether anything below can take hits.</summary>
    public bool Hits = true;

    /// <summary>How its canvas sees it.</summary>
    internal PlacedAlpha? Placed { get; set; }

    /// <summary>What the groups on a node and above leave of its alpha, and whether they let hits through.</summary>
    public static (float Alpha, bool Hits) Over(Node? node)
    {
        float alpha = 1f;
        bool hits = true;
        for (; node is not null; node = node.Parent)
            if (node.Get<AlphaGroup>() is { Enabled: true } group)
            {
                alpha *= Math.Clamp(group.Alpha, 0, 1);
                hits = hits && group.Hits;
            }
        return (alpha, hits);
    }

    protected override void OnEnabled() => Canvas.Touch(Node);

    protected override void OnDisabled() => Canvas.Touch(Node);
}
