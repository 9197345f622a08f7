namespace Town;

/// <summary>Which prizes lie on a page of a season pass.</summary>
public static class PassPages
{
    static readonly Func<TplSeasonPassReward, object?> GroupOf = static row => row.groupId;
    static readonly Func<TplSeasonPassReward, IComparable> OrderOf = static row => row.level;

    /// <summary>The number of the last page of a track.</summary>
    public static int Length(Tables tables, string groupId) => tables.Group(GroupOf, OrderOf)[groupId]?[^1].level ?? 0;

    static TplSeasonPassReward? Row(Tables tables, string groupId, int level) =>
        tables.Part<TplSeasonPassReward>(groupId, level, per: 1000);

    /// <summary>The free prizes of a page; none if the table has no such page.</summary>
    public static TplSeasonPassReward Free(Tables tables, TplSeasonPass season, int level) =>
        Row(tables, season.normalRewardGroupId, level) ?? new() { groupId = season.normalRewardGroupId, level = level, sort = level };

    /// <summary>The golden prizes of a page. After the last page those of another track repeat.</summary>
    public static TplSeasonPassReward Golden(Tables tables, TplSeasonPass season, int level)
    {
        if (Row(tables, season.advanceRewardGroupId, level) is { } row) return row;
        var (last, cycle) = (Length(tables, season.advanceRewardGroupId), Length(tables, season.advanceCycleRewardGroupId));
        var again = level > last && cycle > 0 ? Row(tables, season.advanceCycleRewardGroupId, (level - 1 - last) % cycle + 1) : null;
        return new()
        {
            groupId = season.advanceRewardGroupId, level = level, sort = level,
            rewardIds = again?.rewardIds ?? [], rewardNums = again?.rewardNums ?? [], rewardTypes = again?.rewardTypes ?? []
        };
    }
}
