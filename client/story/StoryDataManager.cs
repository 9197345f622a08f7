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

    public bool IsCurrentStoryPlaying() => false;

    public Task ForceEndCurrentStory() => Task.CompletedTask;

    public void InitStory(int storyId) { }

    public void CheckOpenFogTriggered(int storyId) { }

    // After something was cleared or opened, by its number on the map or by its kind.

    public bool CheckMineStoryById(string mapId, string itemId) => false;

    public bool CheckMineStory(string resourceId) => false;

    public bool CheckOpenChestStoryById(string mapId, string itemId) => false;

    public bool CheckOpenChestStory(string resourceId) => false;

    /// <summary>After a fountain has got its water.</summary>
    public bool CheckIceFloesStoryById(string mapId, string itemId) => false;

    /// <summary>After the last answer, right or wrong.</summary>
    public bool CheckFinishQuestionStory(string itemId, bool isRight) => false;

    public bool CheckHuntFinishStory(string mapId, string resourceId, string itemId) => false;

    /// <summary>After something was thrown at a target and it went.</summary>
    public bool CheckItemHuntingStory(string mapId, string itemId) => false;

    public void CheckEndTrigger(bool isCancel) { }

    /// <summary>Whatever the present step waits for, it is over.</summary>
    public void ForceEnterNextTrigger(bool isCancel) => CheckEndTrigger(isCancel);

    public bool skip_all_story;

    /// <summary>The kind of object for whose tap the present step waits; below 1 when it waits for none.</summary>
    public int map_obj_trigger_id = -1, mine_trigger_id, map_chest_trigger_id, click_building_id, map_obj_crops_id;

    /// <summary>The field shall be sown, not harvested.</summary>
    public bool is_crops_plant;

    /// <summary>Some items have a story to tell when they are received.</summary>
    public void CheckReceiveItemStory(string itemId) { }

    /// <summary>The story that is being told; null when there is none.</summary>
    public TplStory? GetCurrentStoryConfig() => null;

    public bool IsStoryFinish(int story_id) => false;

    public bool IsAnyMapStoryTriggered(string mapId) => false;

    public void TriggerStoryById(string storyId) { }

    // True when a story began.

    public bool CheckTiggeredWhenRelogin() => false;

    public bool CheckEnterMapTriggered(int mapId) => false;

    public bool CheckEnterMapFinishStoryStory() => false;

    public bool CheckEnterMapFinishTaskStory() => false;

    public bool CheckAllFteTriggered() => false;

    /// <summary>Testers may leave out the first stories.</summary>
    public bool is_skip_fte;

    public void Clear() { }

    public bool CheckSubmitItemToNpcStory(string mapId, string itemId) => false;

    public bool CheckBuildBuildingStory(int buildingId, int status) => false;

    public bool CheckBuildAllBuildingsStory(int itemId, int status) => false;

    public bool CheckFinishBuildingQuestionStory(string buildingId, string rewardId) => false;

    public bool CheckLevelupTriggered(int level) => false;
}
