namespace Town;

// The one effect that lies over the whole map.
public partial class MapManager
{
    public bool IsSwitchingEff => switching_eff;

    public void EnableMapParticle(InteractiveManager? manager) { }

    public void DisableMapParticle(Action? onStart) => onStart?.Invoke();
}
