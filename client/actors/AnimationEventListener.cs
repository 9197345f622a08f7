namespace Town;

/// <summary>Receives the calls in the clips of a model, and passes them on to its animator.</summary>
public class AnimationEventListener : Component
{
    public Animator? animator;

    protected override void OnStarted()
    {
        animator ??= Node.GetBelow<Animator>();
        if (animator is null) Log.Warning($"{Node.Name}:找不到 animator");
    }
}

/// <summary>Has somebody who only stands around play an idle scene now and then.</summary>
public sealed class ActorAnimationEventListener : AnimationEventListener
{
    const int BORED = 4; // from this number on, an idle scene is played

    public string idle_num_name = "i_idle_num";

    /// <summary>Called at the end of every clip of waiting.</summary>
    public void OnAwaitEnd() => animator?.SetInt(idle_num_name, Math.Min(animator.GetInt(idle_num_name) + Luck.Dice().Next(1, 3), BORED));

    /// <summary>Called at the end of an idle scene.</summary>
    public void OnIdleEnd() => Clear();

    public void Clear() => animator?.SetInt(idle_num_name, 0);
}

/// <summary>Lets clips choose another clip of the same node by a number.</summary>
[ForScripts]
public sealed class SpineAnimationSwitch : Component
{
    public enum AnimType
    {
        None, Build_Idle, Build_Work, Animal_Idle, Animal_Eat, Animal_Movement, Actor_Idle, Actor_Await, Actor_Talk, Actor_Walk,
        Actor_Walk2, Actor_Mine1, Actor_Mine2, Actor_Mine3, Actor_Mine4
    }

    static readonly string[] Names =
        ["", "idle", "walk", "idle", "eat", "movement", "idle", "await", "talk", "walk", "walk2", "mine1", "mine2", "mine3", "mine4"];

    public AnimType animType;

    AnimType _oldType;

    protected override void Update()
    {
        if (animType == _oldType) return;
        _oldType = animType;
        if (Names.ElementAtOrDefault((int)animType) is not { Length: > 0 } name || Get<ClipPlayer>() is not { } player) return;
        player.Clip = name;
        player.Play();
    }
}
