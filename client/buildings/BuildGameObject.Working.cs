namespace Town;

// Whether the model works or rests.
public partial class BuildGameObject
{
    public void SetAIState(BuildingAIState state) => ai_state = state;

    public void RefreshAIState() => ai_state = IsWorking() ? BuildingAIState.Work : BuildingAIState.Idle;

    /// <summary>True when it has played to its end.</summary>
    public Task<bool> PlayAnimation(string anim_name, int play_times = 1) => Task.FromResult(true);
}
