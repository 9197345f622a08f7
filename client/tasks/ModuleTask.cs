namespace Town;

/// <summary>Main, side and activity tasks.</summary>
public sealed class ModuleTask : ModuleBase
{
    public const string EVENT_MAINTASK_DONE_UPDATE = nameof(EVENT_MAINTASK_DONE_UPDATE);

    /// <summary>What the player was pointed at before the map changed.</summary>
    public TplGoLogic? tplGoLogic;
    public bool isNeedFingerAni, isNeedChapterAni;
    public int fingerAniItemId, fingerAniBuildingId, fingerAniBuildingItemId, fingerAniMapId;
    public Vector2i fingerAniPos;

    public void SetHasNeedChapterAni(bool isNeed) => isNeedChapterAni = isNeed;

    public void SetHasNeedFingerAni(bool isNeed) => isNeedFingerAni = isNeed;

    public void UpdateSubTaskParamByBuilding(RespCommon.BuildData buildingData) { }

    public bool HasNeedFingerAni() => isNeedFingerAni || isNeedChapterAni;

    public void ClearNeedFingerAni()
    {
        isNeedFingerAni = isNeedChapterAni = false;
        fingerAniItemId = fingerAniBuildingId = fingerAniBuildingItemId = fingerAniMapId = 0;
        EventManager.Instance.PostEvent(EventConfig.CLEAR_FINGER_ANI);
    }

    public void ClearNpcTaskActorData() { }

    public bool CheckTriggerByTaskSub() => false;

    public bool CheckTaskMapViewOpen() => false;

    public string GetOwnerMapId(string taskId) => "";
}
