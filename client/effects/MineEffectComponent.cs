namespace Town;

/// <summary>Brings an effect back to its pool when its clip has ended, which the clip's last event says. For effects of particles there is
/// <see cref="ParticleAutoRecycle"/>.</summary>
public sealed class MineEffectComponent : Component
{
    /// <summary>Where it was taken from.</summary>
    public string bundle_name = "", asset_name = "";

    public void OnPlayEnd() => ObjectPoolManager.Instance.ReturnObject(bundle_name, asset_name, Node);
}
