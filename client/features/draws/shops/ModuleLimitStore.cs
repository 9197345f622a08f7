namespace Town;

/// <summary>Shops that stay for a few days.</summary>
public sealed class ModuleLimitStore : ModuleBase
{
    public const string EVENT_LIMIT_STORE_STATUS_UPDATE = nameof(EVENT_LIMIT_STORE_STATUS_UPDATE);

    public override void Init() => WatchEvent(ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => DispatchEvent(EVENT_LIMIT_STORE_STATUS_UPDATE));

    public List<string> GetScheduleId() => ZOZire.moduleActivity.GetActivityScheduleIds("LimitStore");

    public RespCommon.OperationScheduleData? GetScheduleInfo(string scheduleId) => ZOZire.moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId);

    public string GetStoreId(string scheduleId) => GetScheduleInfo(scheduleId)?.actTpl?.GetParam("storeId") ?? "";

    public bool IsLimitStoreOpen(string scheduleId) => GetScheduleInfo(scheduleId) is { status: ModuleActivity.RUNNING };
}
