namespace Town;

// What the Circle reaches together, and each member's goals.
public sealed partial class ModuleGuildMine
{
    [Unbuilt] void WatchAltar() { }

    [Unbuilt] void ForgetAltar() { }

    /// <summary>Lists of scores are asked for again after a while.</summary>
    [Unbuilt] void GrowStale(float seconds) { }

    /// <summary>Scores, goals and mileposts, one after the other.</summary>
    [Unbuilt] Task GetRewardData() => Task.CompletedTask;

    [Unbuilt] public bool GetRankStatus() => false;

    [Unbuilt] public bool HasAltarReward() => false;

    [Unbuilt] public bool HasMilepostReward() => false;

    [Unbuilt] public bool GetHasRewardTarget() => false;

    [Unbuilt] public int GetGuildMineAltarStage(string buildingId) => 0;

    [Unbuilt] public RespGuildMineScoeData? GetScoreData() => null;
}
