/*
 * Places pooled sparks at one side of a piece and sorts them before or behind it. SetData stores
 * what the later calls rely on: the side and kind for SetRenderOrder, and the asset name that
 * leads back to the right pool.
 */
namespace Town;

/// <summary>Sparks at a side of a piece.</summary>
public sealed class LaserParticle : Component
{
    Particles[] particles = [];
    bool isEmmitOnce;
    string asset_name = "";
    LaserDirect direct;

    public BaseGameObjectData node { get; private set; }

    /// <summary>Changes whenever it is taken from its pool or returned, so that a late timer notices.</summary>
    public int Use { get; private set; }

    bool isFront => direct is LaserDirect.Forward or LaserDirect.Right;

    public void SetData(BaseGameObjectData node, LaserDirect direct, string asset_name, bool isEmmitOnce)
    {
        this.node = node;
        this.direct = direct;
        this.asset_name = asset_name;
        this.isEmmitOnce = isEmmitOnce;
        Use++;
        particles = [.. Node.All<Particles>()];
        if ((node.mBaseGameObject as BuildBaseLaserGameObject)?.ParticlePos is { } anchors)
            Node.Position = new(anchors.GetWorldPos(direct), 0);
        SetRenderOrder();
    }

    public void SetRenderOrder()
    {
        // Around a piece of order 40, sparks get 43 at a front side and 37 at a back one. A single
        // cough at a front side with a beam leaving the piece takes the order of the beam's next
        // piece instead.
        int order = isEmmitOnce && isFront && moduleLaser.LineEffects.Find(line => line.pre_node == node) is { } beam
            ? beam.next_node.GetSortingOrder()
            : node.GetSortingOrder() + (isFront ? ModuleLaser.PARTICLE_SORTING_ORDER_OFFSET : -ModuleLaser.PARTICLE_SORTING_ORDER_OFFSET);
        foreach (var particle in particles) particle.Order = order;
    }

    public void ReturnToPool()
    {
        // A cough's timer compares this number, so it won't return the sparks a second time.
        Use++;
        moduleLaser.ClearReturningFx(Node);
        ObjectPoolManager.Instance.ReturnObject(ModuleLaser.BUNDLE_NAME, asset_name, Node);
    }
}
