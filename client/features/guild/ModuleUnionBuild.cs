namespace Town;

/// <summary>What all players build together.</summary>
public sealed class ModuleUnionBuild : ModuleBase
{
    public int GetUnionBuildStage(string buildingId) => 0;

    /// <summary>A building with something to collect; below 1 when there is none.</summary>
    public int GetRewardableBuildGid() => 0;

    public bool CheckStoryOnEnter() => false;

    public int lastShowActTime;

    public string GetCurrentUnionBuildId() => "";

    public RespCommon.OperationScheduleData? GetSecondScheculeInfo() => null;

    public bool IsRewardsAvaiable(string buildingId) => false;
}
