namespace Town;

/// <summary>Closes the window it is part of as soon as a story begins. It asks once for each showing:
/// another request could close the next one.</summary>
public sealed class HidesForStory : Component
{
    bool _hasAsked;

    protected override void OnEnabled() => _hasAsked = false;

    protected override void Update()
    {
        if (_hasAsked || !StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        _hasAsked = true;
        Node.GetAbove<LayoutBase>()?.Hide();
    }
}
