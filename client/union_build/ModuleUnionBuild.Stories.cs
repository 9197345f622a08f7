namespace Town;

// The stories that are told while the building grows, when it ends, and when the player comes back afterwards.
public partial class ModuleUnionBuild
{
    readonly WaitingStories _waitingStories = new();

    static bool IsBusy =>
        StoryDataManager.Instance.IsCurrentStoryPlaying() || GUIManager.Instance.HasViewOpenExceptMainMenu() || moduleOtherUser.Viewing;

    void _OnStageChanged(string buildId, int stage)
    {
        if (stage > 0 && GetUnionBuildScore(buildId) > 0)
            GUIManager.Instance.WhenFree(() => StoryDataManager.Instance.CheckUnionBuildStageStory(buildId, stage)).Forget();
    }

    /// <summary>Tells a story as soon as the hand rests: others build on while the player is doing something else.
    /// If it can't be told then, it waits until no visit or other story is in its way.</summary>
    void TellWhenFree(string name, Func<bool> isTold) =>
        GUIManager.Instance.WhenFree(() => { if (!isTold()) _waitingStories.Add(name, isTold); }).Forget();

    void _OnPlayFinished(string buildId, bool isFinished)
    {
        if (!_dictUnionBuildResult.TryAdd(buildId, isFinished)) return;
        if (GetUnionBuildScore(buildId) > 0 && moduleMap.hasEntered)
            _EnsureStory(StoryDataManager.Instance.GetUnionBuildFinishStory(buildId));
    }

    void _EnsureStory(TplStory? story)
    {
        if (story is not null) TellWhenFree(story.id, () => IsToldNow(story));
    }

    static bool IsToldNow(TplStory story) =>
        StoryDataManager.Instance.IsStoryFinish(story.id.ToInt()) || (!IsBusy && StoryDataManager.Instance.TriggerStoryById(story.id));

    /// <summary>Tells the story that is left for when the player comes to a map after the end of building.</summary>
    /// <returns>Whether a story begins.</returns>
    public bool CheckStoryOnEnter() =>
        !IsBusy && _dictUnionBuildResult.Select(static end => StoryDataManager.Instance.GetUnionBuildLeaveStory(end.Key, end.Value))
            .FirstOrDefault(static story => story is not null) is { } story && StoryDataManager.Instance.TriggerStoryById(story.id);
}
