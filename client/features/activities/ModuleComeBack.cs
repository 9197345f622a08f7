namespace Town;

/// <summary>Gifts for those who return.</summary>
public sealed partial class ModuleComeBack : ModuleBase
{
    public const string EVENT_COMEBACK_UPDATE = nameof(EVENT_COMEBACK_UPDATE);

    public bool IsComeBack() => false;

    public bool CanGetReward() => false;

    public bool CheckComeBack() => false;
}
