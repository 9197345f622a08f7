/*
 * Answers false to its questions about returning players without reading any state, so nobody
 * counts as returned or has a reward.
 */
namespace Town;

/// <summary>Gifts for those who return.</summary>
public sealed partial class ModuleComeBack : ModuleBase
{
    public const string EVENT_COMEBACK_UPDATE = nameof(EVENT_COMEBACK_UPDATE);

    [Unbuilt] public bool IsComeBack() => false;

    [Unbuilt] public bool CanGetReward() => false;

    [Unbuilt] public bool CheckComeBack() => false;

    [Unbuilt] public bool CanShowFuncView() => false;
}
