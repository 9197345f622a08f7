/*
 * Stretches a pooled beam between two neighbouring pieces on its path and lights the ground along
 * it. SetData finds both ends through the pieces' anchors and gathers the renderers, which
 * SetRenderOrder needs whenever the drawing order changes later. ReturnToPool ends its use.
 */
namespace Town;

/// <summary>The beam between two pieces.</summary>
public sealed class LaserLine : Component
{
    const float LIGHT_SHARE = 0.55f;

    LineRenderer[] lines = [];

    public BaseGameObjectData pre_node { get; private set; }
    public BaseGameObjectData next_node { get; private set; }

    /// <summary>The sides at which a beam leaves one cell and reaches another in the same row or column.</summary>
    public static (LaserDirect From, LaserDirect To) SidesOf(Vector2i from, Vector2i to) => (from.x == to.x, from.y == to.y) switch
    {
        (true, _) => from.y > to.y ? (LaserDirect.Back, LaserDirect.Forward) : (LaserDirect.Forward, LaserDirect.Back),
        (_, true) => from.x > to.x ? (LaserDirect.Right, LaserDirect.Left) : (LaserDirect.Left, LaserDirect.Right),
        _ => (LaserDirect.None, LaserDirect.None)
    };

    public void SetData(BaseGameObjectData pre_node, BaseGameObjectData next_node)
    {
        this.pre_node = pre_node;
        this.next_node = next_node;
        // From (5, 2) to (5, 7) the beam leaves at Forward and arrives at Back.
        var (from, to) = SidesOf(pre_node.logic_pos, next_node.logic_pos);
        Vector2 start = Place(pre_node, from), end = Place(next_node, to);
        lines = [.. Node.All<LineRenderer>()];
        foreach (var line in lines) line.SetPoints(new(start, 0), new(end, 0));
        if (Node.GetBelow<PointLight>() is { } light)
        {
            light.Node.Position = new((start + end) / 2, 0);
            // A beam 10 long gets a radius of 5.5, just over half, so the light covers both ends;
            // one 3 long gets the minimum of 2.
            light.radius = MathF.Max(2, Vector2.Distance(start, end) * LIGHT_SHARE);
        }
        SetRenderOrder();

        static Vector2 Place(BaseGameObjectData node, LaserDirect side) =>
            (node.mBaseGameObject as BuildBaseLaserGameObject)?.ParticlePos?.GetWorldPos(side) ?? Vector2.Zero;
    }

    /// <summary>Draws the beam just behind the front one of its two pieces.</summary>
    public void SetRenderOrder()
    {
        // Orders 40 and 46 give 45, in front of one piece and behind the other.
        foreach (var line in lines) line.Order = Math.Max(pre_node.GetSortingOrder(), next_node.GetSortingOrder()) - 1;
    }

    public void ReturnToPool()
    {
        // The module has to forget the node first, or its searches would still find a beam that
        // lies in the pool.
        moduleLaser.ClearReturningFx(Node);
        ObjectPoolManager.Instance.ReturnObject(ModuleLaser.BUNDLE_NAME, ModuleLaser.LASER_ASSET, Node);
    }
}
