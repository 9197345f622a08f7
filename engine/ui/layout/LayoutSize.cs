using System.Numerics;

namespace Town.Engine;

/// <summary>How long something wants to be: a number, what its content needs, what is left, or a share of the parent.</summary>
public readonly record struct Extent(ExtentKind Kind, float Value = 0)
{
    public static readonly Extent Hug = new(ExtentKind.Hug), Fill = new(ExtentKind.Fill);

    public static implicit operator Extent(float length) => new(ExtentKind.Fixed, length);

    public static Extent Parse(string word) => word switch
    {
        "hug" => Hug,
        "fill" => Fill,
        [.. var share, '%'] => new(ExtentKind.Share, Element.Parse(share) / 100),
        _ => Element.Parse(word),
    };

    /// <param name="content">Asked only when it matters.</param>
    internal float In(float room, Func<float> content) => Kind switch
    {
        ExtentKind.Fixed => Value,
        ExtentKind.Fill => room,
        ExtentKind.Share => room * Value,
        _ => content(),
    };
}

public enum ExtentKind { Fixed, Hug, Fill, Share }

/// <summary>What a node wants from the layout. Without one it keeps the size it has.</summary>
public sealed class LayoutSize : LayoutPart
{
    [field: Authored] public Extent Width { get; set => Set(ref field, value); } = Extent.Hug;

    [field: Authored] public Extent Height { get; set => Set(ref field, value); } = Extent.Hug;

    /// <summary>The limit for a node that hugs its content; 0 is none. Text that reaches it wraps, shrinks or is cut.</summary>
    [field: Authored] public Vector2 Largest { get; set => Set(ref field, value); }

    /// <summary>Room around the content of something that hugs it: left, bottom, right, top. Groups have their own.</summary>
    [field: Authored] public Vector4 Padding { get; set => Set(ref field, value); }

    /// <summary>The point of its slot that it keeps to, 0 to 1 from the lower left; null: what its group says.</summary>
    [field: Authored] public Vector2? Spot { get; set => Set(ref field, value); }

    /// <summary>How far it stands from there: inwards from an edge, right and up from the middle.</summary>
    [field: Authored] public Vector2 Offset { get; set => Set(ref field, value); }

    /// <summary>Whether its parent's layout takes no notice of it.</summary>
    [field: Authored] public bool IgnoresLayout { get; set => Set(ref field, value); }

    internal Vector2 Most => new(Largest.X > 0 ? Largest.X : float.PositiveInfinity, Largest.Y > 0 ? Largest.Y : float.PositiveInfinity);

    internal bool Hugs => Enabled && (Width.Kind == ExtentKind.Hug || Height.Kind == ExtentKind.Hug);
}
