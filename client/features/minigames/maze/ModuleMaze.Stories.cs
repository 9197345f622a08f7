namespace Town;

// Five small stories lead through it. Whether they were told only this device knows.
public sealed partial class ModuleMaze
{
    const int BREATH_MS = 100;

    readonly WaitingStories _waiting = new();

    static string Story(string setting) => ModuleTemplate.GetConfigValue($"account.{setting}", "");

    public string StoryIdActivityStart => Story("MazeActivityStartGuideStoryId");
    public string StoryIdActivityEnter => Story("MazeActivityEnterGuideStoryId");
    public string StoryIdGuideGetReward => Story("MazeGuideGetRewardStoryId");
    public string StoryIdGetGlobalReward => Story("MazeAccpetGlobalRewardStoryId");
    public string StoryIdWatchGlobalRank => Story("MazeWatchGlobalRankStoryId");

    string[] StoryIds =>
        [StoryIdActivityStart, StoryIdActivityEnter, StoryIdGuideGetReward, StoryIdGetGlobalReward, StoryIdWatchGlobalRank];

    public override bool IsOwnStory(string id) => IsMazeStoryId(id);

    /// <summary>One of its own stories, whose state it keeps.</summary>
    public bool IsMazeStoryId(string storyId) => storyId != "" && StoryIds.Contains(storyId);

    /// <summary>Nobody has to learn twice what a maze is.</summary>
    public bool IsShowOnlyOnceStoryId(string storyId) => storyId == StoryIdActivityEnter || storyId == StoryIdActivityStart;

    string KeyOf(string storyId, string scheduleId) =>
        $"MazeStoryStatus_{ZOZire.moduleUser.userId}_{(IsShowOnlyOnceStoryId(storyId) ? "" : scheduleId + "_")}{storyId}";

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

    /// <summary>The menu leaves, too, while the player looks for a place for something.</summary>
    static bool IsFree =>
        !StoryDataManager.Instance.IsCurrentStoryPlaying() && !GUIManager.Instance.HasViewOpenExceptMainMenu()
        && !ZOZire.moduleOtherUser.Viewing && ZOZire.moduleMap.hasEntered
        && MapCameraController.instance is not { InputStatus: not MapInputStatus.Normal };

    /// <summary>Tells it now, or when a window has closed and the player has nothing else in hand.</summary>
    void _EnsureStory(string storyId)
    {
        if (storyId != "" && !IsStoryFinish(storyId) && !Try()) _waiting.Add(storyId, () => IsStoryFinish(storyId) || Try());

        bool Try() => IsFree && Fits(storyId) && TriggerStory(storyId);
    }

    bool Fits(string storyId) =>
        storyId == StoryIdActivityStart
            ? !IsMazeMap(ZOZire.moduleMap.curMapId, isFirstMap: false)
            : storyId != StoryIdActivityEnter || IsMazeMap(ZOZire.moduleMap.curMapId, isFirstMap: true);

    /// <summary>Whoever comes to a map is told what is new.</summary>
    /// <returns>Whether there was something.</returns>
    public bool CheckMazeEntryGuide()
    {
        if (!IsFree) return false;
        string here = ZOZire.moduleMap.curMapId;
        if (_status == RUNNING && ZOZire.moduleUser.GetLevel() >= GetScheduleInfo()?.actTpl?.minLevel)
        {
            if (!IsMazeMap(here, isFirstMap: false)
                    ? TriggerStory(StoryIdActivityStart)
                    : IsMazeMap(here, isFirstMap: true) && TriggerStory(StoryIdActivityEnter))
                return true;
            if (AutoShowGoalPage(false)) return true;
        }
        else if (_status == ENDED && GetScheduleInfo() is { } over
                && ZOZire.moduleActivity.GetRewardStatus(over) is QMConfig.ACTIVITY_REWARD_STATUS_GROUP
                    or QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL
                && TriggerStory(StoryIdGuideGetReward))
            return true;
        if (_exclusiveItems.Count == 0) return false;
        MapExclusiveItemView.Show("");
        return true;
    }

    /// <summary>A goal was reached: its patch is looked at.</summary>
    /// <param name="force">Whatever else is open.</param>
    public bool AutoShowGoalPage(bool force)
    {
        if (_status != RUNNING || _taskData is not { status: QMConfig.TASK_STATUS_DONE } || !force && !IsFree) return false;
        MazeView.Show(MazeView.Tab.Goal);
        return true;
    }
}
