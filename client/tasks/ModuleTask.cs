namespace Town;

/// <summary>Main, side and activity tasks.</summary>
public sealed class ModuleTask : ModuleBase
{
    public const string EVENT_MAINTASK_DONE_UPDATE = nameof(EVENT_MAINTASK_DONE_UPDATE), EVENT_TASKMAP_UPDATE = "EVENT_MAP_TASK_UPDATE", EVENT_TASKSCORE_UPDATE = "EVENT_SCORE_TASK_UPDATE",
        EVENT_REPRODUCTION_TASK_UPDATE = nameof(EVENT_REPRODUCTION_TASK_UPDATE), EVENT_REPRODUCTION_TASK_SUB_UPDATE = nameof(EVENT_REPRODUCTION_TASK_SUB_UPDATE);

    /// <summary>The last task of an event map was done, and the main menu has not shown it yet.</summary>
    public bool isPlayFinishActivityMainTaskAni, isPlayFinishActivityScoreTaskAni;

    /// <summary>What the player was pointed at before the map changed.</summary>
    public TplGoLogic? tplGoLogic;
    public bool isNeedFingerAni, isNeedChapterAni;
    public int fingerAniItemId, fingerAniBuildingId, fingerAniBuildingItemId, fingerAniMapId;
    public Vector2i fingerAniPos;

    public void SetHasNeedChapterAni(bool isNeed) => isNeedChapterAni = isNeed;

    public void SetHasNeedFingerAni(bool isNeed) => isNeedFingerAni = isNeed;

    [Unbuilt] public void UpdateSubTaskParamByBuilding(RespCommon.BuildData buildingData) { }

    public bool HasNeedFingerAni() => isNeedFingerAni || isNeedChapterAni;

    public void ClearNeedFingerAni()
    {
        isNeedFingerAni = isNeedChapterAni = false;
        fingerAniItemId = fingerAniBuildingId = fingerAniBuildingItemId = fingerAniMapId = 0;
        EventManager.Instance.PostEvent(EventConfig.CLEAR_FINGER_ANI);
    }

    [Unbuilt] public void ClearNpcTaskActorData() { }

    [Unbuilt] public bool CheckTriggerByTaskSub() => false;

    [Unbuilt] public bool CheckTaskMapViewOpen() => false;

    [Unbuilt] public string GetOwnerMapId(string taskId) => "";

    /// <summary>Null: the map has no task.</summary>
    [Unbuilt] public RespCommon.TaskMainData? GetTaskMapData(string id) => null;

    [Unbuilt] public bool HasTaskScoreReward(string mapId) => false;

    /// <summary>No goal of an event map is left.</summary>
    [Unbuilt] public bool GetFinishActivityScoreTask() => true;

    [Unbuilt] public RespCommon.TaskMainData? GetReproductionTaskMainData(string id) => null;

    [Unbuilt] public bool IsNewReproductionTask(string mapId) => false;

    [Unbuilt] public bool CanClaimReproductionTaskReward(string mapId) => false;

    [Unbuilt] public bool FinishReproductionTask(string mapId) => false;
}
