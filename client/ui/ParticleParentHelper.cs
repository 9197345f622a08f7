namespace Town;

/// <summary>Handles an effect of several particle systems as one.</summary>
public sealed class ParticleParentHelper : Component
{
    public void DOFade(float from, float to, float duration, Action? onEnd) => TimerManager.Instance.DelayCallFunc(_ => onEnd?.Invoke(), duration);
}

/// <summary>Gives an effect back to its pool when its particles have ended.</summary>
public sealed class ParticleAutoRecycle : Component
{
    public string bundle_name = "", asset_name = "";

    public bool isFinished => true;
}
