namespace Town;

/// <summary>Closes its window as soon as a story begins. It does so only once for each opening:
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
