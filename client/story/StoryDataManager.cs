namespace Town;

/// <summary>Which story is running, and at what its present step points.</summary>
public sealed class StoryDataManager
{
    public static StoryDataManager Instance { get; } = new();

    public bool is_button_dragging_trigger;
    public string current_button_name = "";

    /// <summary>The same for a node over which the finger has to pass.</summary>
    public bool is_obj_slip_trigger;
    public string current_slip_obj_name = "";

    [Unbuilt] public bool IsCurrentStoryPlaying() => false;

    [Unbuilt] public Task ForceEndCurrentStory() => Task.CompletedTask;

    [Unbuilt] public void InitStory(int storyId) { }

    [Unbuilt] public bool CheckOpenFogTriggered(int storyId) => false;

    // After something was cleared or opened, by its number on the map or by its kind.

    [Unbuilt] public bool CheckMineStoryById(string mapId, string itemId) => false;

    [Unbuilt] public bool CheckMineStory(string resourceId) => false;

    [Unbuilt] public bool CheckOpenChestStoryById(string mapId, string itemId) => false;

    [Unbuilt] public bool CheckOpenChestStory(string resourceId) => false;

    /// <summary>After a fountain has got its water.</summary>
    [Unbuilt] public bool CheckIceFloesStoryById(string mapId, string itemId) => false;

    /// <summary>After the last answer, right or wrong.</summary>
    [Unbuilt] public bool CheckFinishQuestionStory(string itemId, bool isRight) => false;

    [Unbuilt] public bool CheckHuntFinishStory(string mapId, string resourceId, string itemId) => false;

    /// <summary>After something was thrown at a target and it went.</summary>
    [Unbuilt] public bool CheckItemHuntingStory(string mapId, string itemId) => false;

    [Unbuilt] public void CheckEndTrigger(bool isCancel) { }

    /// <summary>Whatever the present step waits for, it is over.</summary>
    public void ForceEnterNextTrigger(bool isCancel) => CheckEndTrigger(isCancel);

    public bool skip_all_story;

    /// <summary>The kind of object for whose tap the present step waits; below 1 when it waits for none.</summary>
    public int map_obj_trigger_id = -1, mine_trigger_id, map_chest_trigger_id, click_building_id, map_obj_crops_id;

    /// <summary>The field shall be sown, not harvested.</summary>
    public bool is_crops_plant;

    /// <summary>Some items have a story to tell when they are received.</summary>
    [Unbuilt] public bool CheckReceiveItemStory(string itemId) => false;

    /// <summary>The story that is being told; null when there is none.</summary>
    [Unbuilt] public TplStory? GetCurrentStoryConfig() => null;

    [Unbuilt] public bool IsStoryFinish(int story_id) => false;

    /// <summary>Stories hand out buttons and gifts one by one. A story that nobody can tell keeps none back.</summary>
    /// <param name="setting">The setting that names it, such as "story.task_open".</param>
    public bool IsTold(string setting) =>
        is_skip_fte || ModuleTemplate.GetConfigValue(setting, "") is var id && (ZOZire.moduleTpl.GetStoryTpl(id) is null || IsStoryFinish(id.ToInt()));

    [Unbuilt] public bool IsAnyMapStoryTriggered(string mapId) => false;

    // Each asks whether a story begins with what has just happened. True when one plays now, not when one was refused or has to wait.

    [Unbuilt] public bool TriggerStoryById(string storyId) => false;

    [Unbuilt] public bool CheckTiggeredWhenRelogin() => false;

    [Unbuilt] public bool CheckEnterMapTriggered(int mapId) => false;

    [Unbuilt] public bool CheckEnterMapFinishStoryStory() => false;

    [Unbuilt] public bool CheckEnterMapFinishTaskStory() => false;

    [Unbuilt] public bool CheckAllFteTriggered() => false;

    /// <summary>Testers may leave out the first stories.</summary>
    public bool is_skip_fte;

    [Unbuilt] public void Clear() { }

    [Unbuilt] public bool CheckSubmitItemToNpcStory(string mapId, string itemId) => false;

    [Unbuilt] public bool CheckBuildBuildingStory(int buildingId, int status) => false;

    [Unbuilt] public bool CheckBuildAllBuildingsStory(int itemId, int status) => false;

    [Unbuilt] public bool CheckFinishBuildingQuestionStory(string buildingId, string rewardId) => false;

    [Unbuilt] public bool CheckLevelupTriggered(int level) => false;

    // Tasks.

    [Unbuilt] public bool CheckStoryByTaskID(int taskId) => false;

    [Unbuilt] public bool CheckStoryByTaskSubID(string taskId, string subId) => false;

    [Unbuilt] public bool CheckStoryByTaskScoreID(string taskId) => false;

    [Unbuilt] public bool CheckStoryByTaskScoreSubID(string taskId, string subId) => false;

    [Unbuilt] public bool CheckReceiveTaskStoryById(string taskId) => false;

    // Events, games and other features.

    [Unbuilt] public bool CheckOperationActivityStart() => false;

    [Unbuilt] public bool CheckActivityOpenSaveStory(string logic) => false;

    [Unbuilt] public bool CheckOpeartionActivityTerminate(string status) => false;

    [Unbuilt] public bool CheckPrestigeLevelStory(int maxLevel) => false;

    [Unbuilt] public bool CheckLumberFinishStory(string mapId, string tplId) => false;

    [Unbuilt] public bool CheckFinishPictureStory(string pictureId) => false;

    [Unbuilt] public bool CheckFinishCameraPictureStory(string pictureId) => false;

    [Unbuilt] public bool CheckLaserConnectedStory() => false;

    [Unbuilt] public bool CheckGamblingTurntableStory(string tplId) => false;

    [Unbuilt] public bool CheckRewardTurntableStory(string tplId) => false;

    [Unbuilt] public bool CheckUnionBuildStageStory(string buildId, int stage) => false;

    // The tower of all players tells its stories itself.

    [Unbuilt] public TplStory? GetUnionBuildFinishStory(string buildId) => null;

    [Unbuilt] public TplStory? GetUnionBuildLeaveStory(string buildId, bool success) => null;
}
