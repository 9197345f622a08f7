namespace Town;

/// <summary>When which event runs.</summary>
public sealed class ModuleActivity : ModuleBase
{
    public const string EVENT_ACTIVITY_UPDATE = nameof(EVENT_ACTIVITY_UPDATE);

    /// <summary>The first event that takes place on a map.</summary>
    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByMapID(int mapId) => null;

    public RespCommon.OperationScheduleData? GetActivityGuildMineData(bool getMap) => null;

    /// <summary>The schedule of an event that runs now.</summary>
    public RespCommon.OperationScheduleData? GetOperationScheduleDataByActId(string actId) => null;

    public bool CheckScoreActivityReward(bool isClick, bool isUpdate) => false;

    public bool CheckScoreActivityStart() => false;

    public bool CheckActivityOpenStory() => false;

    public bool CheckShowPayPreferential() => false;

    public bool CheckActivityRewardShow() => false;

    public RespCommon.OperationScheduleData? GetOperationScheduleData(string activityId) => null;

    public RespCommon.OperationScheduleData? GetActivityGiftSignScheduleData() => null;

    /// <summary>Event maps that are announced.</summary>
    public List<int>? GetNotOpenMapID() => null;
}
