namespace Town;

/// <summary>Which prizes lie on a page of a season pass.</summary>
public static class PassPages
{
    /// <summary>How many pages can be bought at once. More would be a slip of the finger.</summary>
    public const int MOST_AT_ONCE = 999;

    static readonly Func<TplSeasonPassReward, object?> GroupOf = static row => row.groupId;
    static readonly Func<TplSeasonPassReward, IComparable> OrderOf = static row => row.level;

    /// <summary>The number of the last page of a track.</summary>
    public static int Length(Tables tables, string groupId) => tables.Group(GroupOf, OrderOf)[groupId]?[^1].level ?? 0;

    /// <summary>The prizes of a track on a page. A page that the table doesn't have is empty, or null after the end of a golden
    /// track.</summary>
    public static TplSeasonPassReward? Find(Tables tables, string groupId, int level, bool isGolden) =>
        tables.Part<TplSeasonPassReward>(groupId, level, per: 1000)
        ?? (isGolden && level >= Length(tables, groupId) ? null : new() { groupId = groupId, level = level, sort = level });

    public static TplSeasonPassReward Free(Tables tables, TplSeasonPass season, int level) =>
        Find(tables, season.normalRewardGroupId, level, isGolden: false)!;

    /// <summary>The golden prizes of a page. After the last page those of another track repeat.</summary>
    public static TplSeasonPassReward Golden(Tables tables, TplSeasonPass season, int level)
    {
        if (Find(tables, season.advanceRewardGroupId, level, isGolden: true) is { } row) return row;
        int last = Length(tables, season.advanceRewardGroupId);
        int cycle = Length(tables, season.advanceCycleRewardGroupId);
        var again = cycle > 0 ? Find(tables, season.advanceCycleRewardGroupId, (level - 1 - last) % cycle + 1, isGolden: true) : null;
        return new()
        {
            groupId = season.advanceRewardGroupId, level = level, sort = level,
            rewardIds = again?.rewardIds ?? [], rewardNums = again?.rewardNums ?? [], rewardTypes = again?.rewardTypes ?? []
        };
    }
}
