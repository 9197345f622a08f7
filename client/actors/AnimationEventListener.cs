namespace Town;

/// <summary>Hears what the clips of a model call, and tells its animator.</summary>
public class AnimationEventListener : Component
{
    public Animator? animator;

    protected override void OnStarted()
    {
        animator ??= Node.GetBelow<Animator>();
        if (animator is null) Log.Warning($"{Node.Name}:找不到 animator");
    }
}

/// <summary>Lets somebody who stands around do something else now and then.</summary>
public sealed class ActorAnimationEventListener : AnimationEventListener
{
    const int Bored = 4; // from here on he plays one of his idle scenes

    public string idle_num_name = "i_idle_num";

    /// <summary>Called at the end of every clip of waiting.</summary>
    public void OnAwaitEnd() => animator?.SetInt(idle_num_name, Math.Min(animator.GetInt(idle_num_name) + System.Random.Shared.Next(1, 3), Bored));

    /// <summary>Called at the end of an idle scene.</summary>
    public void OnIdleEnd() => Clear();

    public void Clear() => animator?.SetInt(idle_num_name, 0);
}
