namespace Town;

/// <summary>What all players build together.</summary>
public sealed class ModuleUnionBuild : ModuleBase
{
    [Unbuilt] public int GetUnionBuildStage(string buildingId) => 0;

    /// <summary>A building with something to collect; below 1 when there is none.</summary>
    [Unbuilt] public int GetRewardableBuildGid() => 0;

    [Unbuilt] public bool CheckStoryOnEnter() => false;

    public int lastShowActTime;

    [Unbuilt] public string GetCurrentUnionBuildId() => "";

    [Unbuilt] public RespCommon.OperationScheduleData? GetSecondScheculeInfo() => null;

    [Unbuilt] public bool IsRewardsAvaiable(string buildingId) => false;
}
