namespace Town;

/// <summary>Which story is running, and at what its present step points.</summary>
public sealed class StoryDataManager
{
    public static StoryDataManager Instance { get; } = new();

    public bool is_button_dragging_trigger;
    public string current_button_name = "";

    public bool IsCurrentStoryPlaying() => false;

    public void CheckEndTrigger(bool isCancel) { }
}
