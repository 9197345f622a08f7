namespace Town;

public enum ScoreRankType
{
    /// <summary>The first of a band: his row shows what the band wins.</summary>
    Reward,
    Rank
}

/// <summary>Somebody in a ranking, and the band of prizes that his place belongs to.</summary>
public sealed record ScoreRankData(UserRankData? userData, RespCommon.ActRankRewardList? actTpl, ScoreRankType type);
