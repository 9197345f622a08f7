namespace Town;

public enum ScoreRankType
{
    /// <summary>The first player of a band, whose row also shows the band's prizes.</summary>
    Reward,
    Rank
}

/// <summary>A player in a ranking, and the band of prizes that their place belongs to.</summary>
public sealed record ScoreRankData(UserRankData? userData, RespCommon.ActRankRewardList? actTpl, ScoreRankType type);
