namespace Town;

/// <summary>Sets a flag of the animator when the state begins.</summary>
public sealed class SetBoolAtEnter : StateScript
{
    public string booleanVariableName = "";
    public bool value;

    public override void OnEnter(Animator animator) => animator.SetBool(booleanVariableName, value);
}

/// <summary>Sets a flag of the animator when the state is left.</summary>
public sealed class SetBoolAtExit : StateScript
{
    public string booleanVariableName = "";
    public bool value;

    public override void OnExit(Animator animator) => animator.SetBool(booleanVariableName, value);
}

/// <summary>Sets a flag of the animator when a state has played once. Clips that lead into a state or out of it
/// needn't be waited for.</summary>
public sealed class SetBoolAfterPlayOnce : StateScript
{
    static readonly string[] Passages = ["building_base_workin", "building_base_workout", "chest_base_workin", "chest_base_workout"];
    static readonly string[] Walks = ["animal_base_walkin", "animal_base_walkout"];

    public string booleanVariableName = "";

    /// <summary>The state that has to be played once; empty to set the flag at once.</summary>
    public string currentStateName = "";
    public bool value;

    public override void OnStep(Animator animator)
    {
        string clip = animator.ClipName;
        bool isPassage = Passages.Contains(clip) || Walks.Any(clip.Contains);
        if (isPassage || currentStateName == "" || (animator.IsState(currentStateName) && animator.Progress is > 1 or < 0))
            animator.SetBool(booleanVariableName, value);
    }
}
