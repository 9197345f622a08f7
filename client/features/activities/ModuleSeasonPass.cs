namespace Town;

/// <summary>The season pass.</summary>
public sealed partial class ModuleSeasonPass : ModuleBase
{
    public const string SEASONPASS_INFO_UPDATE = nameof(SEASONPASS_INFO_UPDATE);

    /// <summary>The running season; null between two.</summary>
    [Unbuilt] public SeasonPassData? GetSeasonPassData() => null;

    /// <summary>The pass of that season is paid for.</summary>
    [Unbuilt] public void SetSeasonPassRecharged(string seasonId) { }

    /// <summary>Something can be fetched.</summary>
    [Unbuilt] public bool GetSeasonPassRewardStatus() => false;

    [Unbuilt] public bool CheckSeasonPassShowStatusReward() => false;

    [Unbuilt] public bool CheckSeasonPassCountDown() => false;

    /// <summary>One of its own stories; nobody else keeps whether it was told.</summary>
    [Unbuilt] public bool IsSeasonPassStoryId(string storyId) => false;
}
