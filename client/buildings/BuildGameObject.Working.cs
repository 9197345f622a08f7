namespace Town;

public enum BuildingAIState { Idle, Work }

// Whether the model is seen working or resting. This is checked once a second and outlasts a change of the model.
public partial class BuildGameObject
{
    const int STEP = 10, PATIENCE = 1000; // milliseconds

    protected BuildingAIState ai_state;
    Animator[]? animators;
    bool forceRefreshAnim, isWorkAnim;

    /// <summary>Undoes what an animation on demand has changed.</summary>
    Action? _restore;

    public override void OnModelChanged()
    {
        animators = [.. Animators];
        forceRefreshAnim = true;
        SetAll("work", isWorkAnim);
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (this.Exists()) HandlePartitions();
        }, 0);
    }

    public override void OnModelRecycle()
    {
        isWorkAnim = Animators is [var first, ..] && first.GetBool("work");
        ClearPartitions(); // they hang in the model that goes back to its pool
    }

    List<Animator> Animators => current_child_obj.OrNull()?.All<Animator>(inactiveToo: true) ?? [];

    void SetAll(string parameter, bool value)
    {
        foreach (var animator in animators ?? []) animator.SetBool(parameter, value);
    }

    public void SetAIState(BuildingAIState state)
    {
        if (animators is null || (state == ai_state && !forceRefreshAnim)) return;
        forceRefreshAnim = false;
        ai_state = state;
        SetAll("work", state == BuildingAIState.Work);
        SetRenderSortingOrder(render_order);
    }

    public void RefreshAIState()
    {
        ai_state = IsWorking() ? BuildingAIState.Work : BuildingAIState.Idle;
        SetAll("work", ai_state == BuildingAIState.Work);
        SetAll("click", false);
    }

    /// <summary>Plays an animation play_times, then restores everything. "click2" is the second of the click animations.</summary>
    public async Task<bool> PlayAnimation(string anim_name, int play_times = 1)
    {
        if (Animators is not [var animator, ..]) return true;
        EnableUpdatePerSecond(false);
        _restore = () =>
        {
            RefreshAIState();
            EnableUpdatePerSecond(true);
        };
        if (anim_name.StartsWith("click", StringComparison.Ordinal))
        {
            animator.SetFloat("click_type", anim_name["click".Length..].ToInt() - 1);
            anim_name = "click";
        }
        animator.SetBool("click", anim_name == "click");
        animator.SetBool("work", anim_name == "work");
        animator.Play(anim_name);
        for (int waited = 0; !animator.IsState(anim_name) && waited < PATIENCE && animator.Exists(); waited += STEP)
            await Clock.Delay(STEP);
        for (int i = 0; i < play_times && animator.Exists() && animator.IsState(anim_name); i++)
        {
            animator.Play(anim_name);
            await Clock.Delay((int)(animator.ClipLength * 1000));
        }
        if (this.Exists()) _restore?.Invoke();
        _restore = null;
        return true;
    }
}
