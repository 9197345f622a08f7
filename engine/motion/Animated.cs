namespace Town.Engine;

/// <summary>Something that moves in the animation step of a frame: after routines, before tweens and late updates.</summary>
public abstract class Animated : Component
{
    static readonly HookList Running = new(nameof(Animate));

    /// <summary>Called every frame while it runs.</summary>
    internal abstract void Animate();

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    internal static void Run() => Running.Run(static component => ((Animated)component).Animate());
}
