namespace Town;

/// <summary>The marathon.</summary>
public sealed class ModuleMarathon : ModuleBase
{
    public const string EVENT_UPDATE_MARATHON = nameof(EVENT_UPDATE_MARATHON);

    public RespMarathonData? GetMarathonItemData(string scheduleId) => null;

    public TplMarathonOrder? GetMarathonOrderTplByIndex(string scheduleId, int index) => null;

    public bool IsCurContractFinish(string scheduleId) => false;
}
