namespace Town;

/// <summary>The season pass.</summary>
public sealed partial class ModuleSeasonPass : ModuleBase
{
    public const string SEASONPASS_INFO_UPDATE = nameof(SEASONPASS_INFO_UPDATE);

    /// <summary>The running season; null between two.</summary>
    public SeasonPassData? GetSeasonPassData() => null;

    /// <summary>Something can be fetched.</summary>
    public bool GetSeasonPassRewardStatus() => false;

    public bool CheckSeasonPassShowStatusReward() => false;

    public bool CheckSeasonPassCountDown() => false;
}
