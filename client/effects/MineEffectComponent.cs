namespace Town;

/// <summary>Returns an effect to its pool when its clip has ended: the clip's last event calls <see cref="OnPlayEnd"/>.
/// Particle effects have <see cref="ParticleAutoRecycle"/> for this.</summary>
[ForScripts]
public sealed class MineEffectComponent : Component
{
    /// <summary>The pool from which it was taken.</summary>
    public string bundle_name = "", asset_name = "";

    public void OnPlayEnd() => ObjectPoolManager.Instance.ReturnObject(bundle_name, asset_name, Node);
}
