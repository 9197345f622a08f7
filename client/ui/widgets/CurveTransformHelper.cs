namespace Town;

/// <summary>Bends a row of items: curves say how far aside, how large and how opaque each is at its place between the ends.</summary>
public sealed class CurveTransformHelper : Component
{
    public enum Arrangement { Horizontal, Vertical }

    public Arrangement arrangement;

    /// <summary>The ends of the row.</summary>
    public Node? transStart, transEnd;

    /// <summary>How far aside items stand where the curve is 0, and how much further where it is 1.</summary>
    public float baseOffset, maxOffset;
    public Curve? PosCurve, ScaleCurve, AlphaCurve;

    public void SetTransform(Node child)
    {
        if (!transStart.Exists() || !transEnd.Exists()) return;
        bool isVertical = arrangement == Arrangement.Vertical;
        float from = Along(transStart), way = Along(transEnd) - from, t = way == 0 ? 0 : (Along(child) - from) / way;
        if (PosCurve is { } aside)
        {
            float offset = aside.At(t) * maxOffset + baseOffset;
            child.LocalPosition = isVertical ? child.LocalPosition with { X = offset } : child.LocalPosition with { Y = offset };
        }
        if (ScaleCurve is { } size) child.LocalScale = new(size.At(t), size.At(t), 1);
        if (AlphaCurve is { } alpha) child.GetOrAdd<AlphaGroup>().Alpha = alpha.At(t);

        float Along(Node node) => isVertical ? node.Position.Y : node.Position.X;
    }
}

/// <summary>An item of a row with a <see cref="CurveTransformHelper"/>.</summary>
public sealed class CurveTransformItem : Component
{
    /// <summary>The row; null for the one it stands in.</summary>
    public CurveTransformHelper? curveSetting;

    protected override void OnEnabled() => curveSetting ??= Node.GetAbove<CurveTransformHelper>();

    protected override void LateUpdate() => curveSetting.OrNull()?.SetTransform(Node);
}
