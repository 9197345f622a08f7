namespace Town;

// What is seen of the light: beams and sparks.
public sealed partial class ModuleLaser
{
    public const string BUNDLE_NAME = "laser_effect", SPARK_BL_ASSET = "spark_bl", SPARK_F_ASSET = "spark_f", SPARK_R_ASSET = "spark_r",
        EMMIT_ONCE_ASSET = "emmit_once", EMMIT_CONTINUIOUSLY_ASSET = "emmit_continuously", LASER_ASSET = "laser";

    public const int PARTICLE_SORTING_ORDER_OFFSET = 3;

    /// <summary>Seconds between two coughs of sparks from the lamp, and how long one lasts.</summary>
    public const float OUT_EMMIT_INTERVAL = 7, EMMIT_DURATION = 6;

    /// <summary>All beams and sparks on the map, in the order in which they came.</summary>
    readonly List<Node> effects = [];

    /// <summary>Counts how often the beam was redrawn. Effects still loading for an earlier one are returned on arrival.</summary>
    int _drawing;

    public List<LaserLine> LineEffects => [.. effects.Select(static effect => effect.OrNull()?.Get<LaserLine>()).OfType<LaserLine>()];

    public List<LaserParticle> ParticleEffect =>
        [.. effects.Select(static effect => effect.OrNull()?.Get<LaserParticle>()).OfType<LaserParticle>()];

    public static string? SparkAt(LaserDirect side) => side switch
    {
        LaserDirect.Back or LaserDirect.Left => SPARK_BL_ASSET,
        LaserDirect.Forward => SPARK_F_ASSET,
        LaserDirect.Right => SPARK_R_ASSET,
        _ => null
    };

    public void CreateSpark(BaseGameObjectData node, LaserDirect direct)
    {
        if (SparkAt(direct) is { } asset) CreateParticle(node, direct, asset);
    }

    /// <summary>Makes the lamp cough a few sparks, so that newcomers see where to begin.</summary>
    public void CreateEmmiterOnce(BaseGameObjectData node, LaserDirect direct) =>
        CreateParticle(node, direct, EMMIT_ONCE_ASSET, isEmmitOnce: true);

    public void CreateEmmiterContinuously(BaseGameObjectData node, LaserDirect direct)
    {
        if (direct != LaserDirect.None) CreateParticle(node, direct, EMMIT_CONTINUIOUSLY_ASSET);
    }

    void CreateParticle(BaseGameObjectData node, LaserDirect direct, string asset, bool isEmmitOnce = false) =>
        Create(asset, node, effect =>
        {
            var particle = effect.Get<LaserParticle>()!;
            particle.SetData(node, direct, asset, isEmmitOnce);
            if (!isEmmitOnce) return;
            int use = particle.Use;
            TimerManager.Instance.DelayCallFunc(_ =>
            {
                if (particle.Exists() && particle.Use == use) particle.ReturnToPool(); // it may be in use elsewhere by now
            }, EMMIT_DURATION);
        });

    public void CreateLaserLine(BaseGameObjectData pre_node, BaseGameObjectData next_node) =>
        Create(LASER_ASSET, next_node, effect => effect.Get<LaserLine>()!.SetData(pre_node, next_node));

    void Create(string asset, BaseGameObjectData node, Action<Node> place)
    {
        int drawing = _drawing;
        ObjectPoolManager.Instance.GetObject(BUNDLE_NAME, asset, effect =>
        {
            if (effect is null) return;
            if (drawing != _drawing || node.mBaseGameObject is not BuildBaseLaserGameObject)
            {
                ObjectPoolManager.Instance.ReturnObject(BUNDLE_NAME, asset, effect);
                return;
            }
            effect.SetParent(MapManager.Instance.MapRoot, keepPlace: false);
            effect.Reset();
            Layers.SetDeep(effect, Layers.MapUnit);
            effects.Add(effect);
            place(effect);
        });
    }

    /// <summary>Puts beams and sparks in front of or behind other things again after the drawing order has changed.</summary>
    public void UpdateEffectRenderOffset()
    {
        foreach (var line in LineEffects) line.SetRenderOrder();
        foreach (var particle in ParticleEffect) particle.SetRenderOrder();
    }

    /// <summary>Puts out the beam from this piece onwards.</summary>
    public void ClearEffectFromNode(BaseGameObjectData node)
    {
        if (LineEffects.Find(line => line.pre_node == node) is not { } line) return;
        line.ReturnToPool();
        ClearEffectFromNode(line.next_node);
        foreach (var end in (BaseGameObjectData[])[line.pre_node, line.next_node])
        {
            if (end.mBaseGameObject is not BuildBaseLaserGameObject piece) continue;
            piece.ClearParticle();
            piece.SetLightAnim(false);
            (piece as BuildLaserGearGameObject)?.laserGearNode?.ColumnHideAddIndicatorLight();
        }
    }

    /// <summary>Forgets an effect that goes back to its pool.</summary>
    public void ClearReturningFx(Node effect) => effects.RemoveAll(one => one == effect);

    public void Clear()
    {
        _drawing++;
        foreach (var line in LineEffects) line.ReturnToPool();
        foreach (var particle in ParticleEffect) particle.ReturnToPool();
        effects.Clear();
    }
}
