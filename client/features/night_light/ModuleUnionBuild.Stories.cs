namespace Town;

// What is told while it grows, when it ends, and when somebody comes back afterwards.
public partial class ModuleUnionBuild
{
    readonly WaitingStories _waitingStories = new();

    static bool IsBusy =>
        StoryDataManager.Instance.IsCurrentStoryPlaying() || GUIManager.Instance.HasViewOpenExceptMainMenu()
        || ZOZire.moduleOtherUser.Viewing;

    void _OnStageChanged(string buildId, int stage)
    {
        if (stage > 0 && GetUnionBuildScore(buildId) > 0 && !Tell()) _waitingStories.Add($"{buildId}, stage {stage}", Tell);

        // It is told where the light stands, and that is not in a neighbour's town.
        bool Tell()
        {
            if (ZOZire.moduleOtherUser.Viewing) return false;
            StoryDataManager.Instance.CheckUnionBuildStageStory(buildId, stage);
            return true;
        }
    }

    void _OnPlayFinished(string buildId, bool isFinished)
    {
        if (!_dictUnionBuildResult.TryAdd(buildId, isFinished)) return;
        if (GetUnionBuildScore(buildId) > 0 && ZOZire.moduleMap.hasEntered)
            _EnsureStory(StoryDataManager.Instance.GetUnionBuildFinishStory(buildId));
    }

    /// <summary>Now, or when a window has closed and the player has nothing else in hand.</summary>
    void _EnsureStory(TplStory? story)
    {
        if (story is not null && !IsToldNow(story)) _waitingStories.Add(story.id, () => IsToldNow(story));
    }

    static bool IsToldNow(TplStory story) =>
        StoryDataManager.Instance.IsStoryFinish(story.id.ToInt()) || !IsBusy && StoryDataManager.Instance.TriggerStoryById(story.id);

    /// <summary>What is left to say when the player comes to a map after the end.</summary>
    /// <returns>Whether a story begins.</returns>
    public bool CheckStoryOnEnter() =>
        !IsBusy && _dictUnionBuildResult.Select(static end => StoryDataManager.Instance.GetUnionBuildLeaveStory(end.Key, end.Value))
            .FirstOrDefault(static story => story is not null) is { } story && StoryDataManager.Instance.TriggerStoryById(story.id);
}
