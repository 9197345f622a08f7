namespace Town;

// Five small stories lead through the maze. Only this device knows which of them have been told.
public sealed partial class ModuleMaze
{
    const int BREATH_MS = 100;

    readonly WaitingStories _waiting = new();

    public string StoryIdActivityStart => Settings.MazeActivityStartGuideStoryId;
    public string StoryIdActivityEnter => Settings.MazeActivityEnterGuideStoryId;
    public string StoryIdGuideGetReward => Settings.MazeGuideGetRewardStoryId;
    public string StoryIdGetGlobalReward => Settings.MazeAccpetGlobalRewardStoryId;
    public string StoryIdWatchGlobalRank => Settings.MazeWatchGlobalRankStoryId;

    string[] StoryIds =>
        [StoryIdActivityStart, StoryIdActivityEnter, StoryIdGuideGetReward, StoryIdGetGlobalReward, StoryIdWatchGlobalRank];

    public override bool IsOwnStory(string id) => IsMazeStoryId(id);

    /// <summary>Whether a story is one of the maze's own, whose state is kept here.</summary>
    public bool IsMazeStoryId(string storyId) => storyId != "" && StoryIds.Contains(storyId);

    /// <summary>Whether a story is told only once, as it explains what the maze is, rather than once in every run.</summary>
    public bool IsShowOnlyOnceStoryId(string storyId) => storyId == StoryIdActivityEnter || storyId == StoryIdActivityStart;

    string KeyOf(string storyId, string scheduleId) =>
        $"MazeStoryStatus_{moduleUser.userId}_{(IsShowOnlyOnceStoryId(storyId) ? "" : scheduleId + "_")}{storyId}";

    public bool IsStoryFinish(string storyId) => _scheduleId != "" && storyId != "" && Preferences.GetInt(KeyOf(storyId, _scheduleId)) == 1;

    public override void SetStoryStatus(string storyId, int status)
    {
        if (_scheduleId != "" && storyId != "") Preferences.Set(KeyOf(storyId, _scheduleId), status);
    }

    void _CleanStoryStatus(string scheduleId)
    {
        if (scheduleId == "") return;
        foreach (string story in StoryIds.Where(story => !IsShowOnlyOnceStoryId(story))) Preferences.Delete(KeyOf(story, scheduleId));
    }

    public bool TriggerStory(string storyId) =>
        storyId != "" && !IsStoryFinish(storyId) && !StoryDataManager.Instance.IsCurrentStoryPlaying()
        && StoryDataManager.Instance.TriggerStoryById(storyId);

    /// <summary>Whether nothing else is going on: no story, no window, no visit, and nothing that the player is placing.</summary>
    static bool IsFree =>
        !StoryDataManager.Instance.IsCurrentStoryPlaying() && !GUIManager.Instance.HasViewOpenExceptMainMenu()
        && !moduleOtherUser.Viewing && moduleMap.hasEntered
        && MapCameraController.instance is not { InputStatus: not MapInputStatus.Normal };

    /// <summary>Tells a story now, or as soon as a window has closed and the player has nothing else in hand.</summary>
    void _EnsureStory(string storyId)
    {
        if (storyId != "" && !IsStoryFinish(storyId) && !Try()) _waiting.Add(storyId, () => IsStoryFinish(storyId) || Try());

        bool Try() => IsFree && Fits(storyId) && TriggerStory(storyId);
    }

    bool Fits(string storyId) =>
        storyId == StoryIdActivityStart
            ? !IsMazeMap(moduleMap.curMapId, isFirstMap: false)
            : storyId != StoryIdActivityEnter || IsMazeMap(moduleMap.curMapId, isFirstMap: true);

    /// <summary>Tells a player who has come to a map what is new in the maze.</summary>
    /// <returns>Whether there was anything new.</returns>
    public bool CheckMazeEntryGuide()
    {
        if (!IsFree) return false;
        string here = moduleMap.curMapId;
        if (_status == ActivityState.RUNNING && moduleUser.GetLevel() >= GetScheduleInfo()?.actTpl?.minLevel)
        {
            if (!IsMazeMap(here, isFirstMap: false)
                    ? TriggerStory(StoryIdActivityStart)
                    : IsMazeMap(here, isFirstMap: true) && TriggerStory(StoryIdActivityEnter))
                return true;
            if (AutoShowGoalPage(false)) return true;
        }
        else if (_status == ActivityState.ENDED && GetScheduleInfo() is { } over
                && moduleActivity.GetRewardStatus(over) is QMConfig.ACTIVITY_REWARD_STATUS_GROUP or QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL
                && TriggerStory(StoryIdGuideGetReward))
            return true;
        if (_exclusiveItems.Count == 0) return false;
        MapExclusiveItemView.Show("");
        return true;
    }

    /// <summary>Opens the goals if one was reached.</summary>
    /// <param name="force">Whether to do so even if something else is open.</param>
    public bool AutoShowGoalPage(bool force)
    {
        if (_status != ActivityState.RUNNING || _taskData is not { status: TaskState.DONE } || (!force && !IsFree)) return false;
        MazeView.Show(MazeView.Tab.Goal);
        return true;
    }
}
