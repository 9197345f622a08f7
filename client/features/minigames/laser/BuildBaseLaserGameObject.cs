namespace Town;

/// <summary>A piece of the light-beam puzzle.</summary>
public abstract class BuildBaseLaserGameObject : BuildBaseStaminaCostGameObject
{
    const string LIGHT = "lantern";

    /// <summary>The side at which the last beam came in.</summary>
    public LaserDirect in_direct = LaserDirect.None;

    /// <summary>Whether a gear is turning. It takes no taps meanwhile.</summary>
    public bool isSpinning;

    /// <summary>Whether the last beam reached it.</summary>
    public bool isActive;

    public bool is_model_setted { get; private set; }

    public LaserDirect direct => LaserPath.Opening(moduleTpl.GetMapBuildingParamTpl(GetConfigID())?.open1, m_data.style);

    /// <summary>Where beams and sparks meet its sides. Null while there is no model.</summary>
    public HudLaserParticalPosNode? ParticlePos => current_child_obj.OrNull()?.GetBelow<HudLaserParticalPosNode>(inactiveToo: true);

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(EventConfig.EVENT_FOG_UNLOCK, param =>
        {
            if (param is [int id] && id == data.id) moduleLaser.SetUpdateLaserStatus();
        });
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        is_model_setted = true;
    }

    public override void SetRenderSortingOrder(int order)
    {
        base.SetRenderSortingOrder(order);
        moduleLaser.UpdateEffectRenderOffset();
    }

    public void ClearParticle()
    {
        foreach (var particle in moduleLaser.ParticleEffect.Where(particle => particle.node == m_data)) particle.ReturnToPool();
    }

    /// <summary>Switches its own light, which shines when the beam has reached it.</summary>
    public void SetLightAnim(bool value)
    {
        if (value) ChangeLight(LIGHT);
        else ClearLight();
    }

    /// <summary>Celebrates that the beam has reached its target.</summary>
    public void TriggerFinAnim() => PlayBuildEffects(isFinished: true);
}

/// <summary>The lamp that the beam comes from.</summary>
[ForBuildings(BuildType.LaserLauncher)]
public sealed class BuildLaserLauncherGameObject : BuildBaseLaserGameObject
{
    Repeat? _coughing;

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        _coughing?.Stop();
        _coughing = Repeat(() => moduleLaser.CreateEmmiterOnce(m_data, direct), first: 0, every: ModuleLaser.OUT_EMMIT_INTERVAL);
    }

    public override void Clear()
    {
        base.Clear();
        _coughing?.Stop();
    }
}

/// <summary>The target that the beam has to reach, an ear.</summary>
[ForBuildings(BuildType.LaserReceiver)]
public sealed class BuildLaserReceiverGameObject : BuildBaseLaserGameObject
{
    public override void OnModelChanged()
    {
        base.OnModelChanged();
        if (!m_data.IsInFog()) moduleLaser.SetUpdateLaserStatus();
    }

    public override void OnClick()
    {
        if (moduleLaser.IsSolved)
        {
            Tell(UtilsFunc.I18n("tips.laser.receiver.desc"), "default", GetHUDWorldPosition(false));
            return;
        }
        if (isActive) moduleLaser.SetUpdateLaserStatus(); // the beam has arrived, but the server may not know yet
        base.OnClick();
    }
}

/// <summary>A stone that stops every beam. Some of them can be cleared away.</summary>
[ForBuildings(BuildType.LaserBarrierStone)]
public sealed class BuildLaserBarrierStoneGameObject : BuildBaseLaserGameObject
{
    public override void OnClick()
    {
        if (m_data.status >= 1) BuildBuildingsView.Show(m_data);
        else base.OnClick();
    }
}

/// <summary>A gear that bends the beam round a corner. A tap gives it a quarter turn.</summary>
[ForBuildings(BuildType.LaserGear)]
public sealed class BuildLaserGearGameObject : BuildBaseLaserGameObject
{
    public HUDLaserGearNode? laserGearNode { get; private set; }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        laserGearNode = current_child_obj.OrNull()?.GetBelow<HUDLaserGearNode>(inactiveToo: true);
        laserGearNode?.SetData(this);
        laserGearNode?.ColumnRefreshNormalIndicatorLight();
    }

    protected override bool HasStyles => false;

    public override void OnClick()
    {
        if (moduleLaser.IsSolved) base.OnClick();
        else if (CheckCost()) laserGearNode?.ClickColumn().Forget();
    }
}
