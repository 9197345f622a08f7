namespace Town;

/// <summary>Trades, which are upgrades for kinds of workshops, ships and hunts:
/// when they can be learned, and the level of each thing that they improve.</summary>
public static class IndustryRules
{
    /// <summary>The trade school. Without it, no trade can be learned.</summary>
    public static readonly string SCHOOL = $"{QMConfig.BUILDING_ID_INDUSTRY}";

    /// <summary>Whether the player can learn a trade by now.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="stands">Whether a building stands finished in the town.</param>
    /// <param name="sails">Whether the player has a freighter.</param>
    /// <param name="isHunted">Whether a hunting area is open.</param>
    public static bool IsOpen(TplIndustry row, int level, Func<string, bool> stands, Func<string, bool> sails, Func<string, bool> isHunted) =>
        row.unlockLogic switch
        {
            "building" => stands(row.buildingId),
            "level" => level >= row.unlockParam.ToInt(),
            "freighter" => sails(row.unlockParam),
            "huntingarea" => isHunted(row.unlockParam),
            _ => false
        };

    /// <param name="trade">A record of the town's trades, or of one that belongs to a building on an event map.</param>
    /// <param name="buff">What it improves, such as "time" or "money".</param>
    public static int LevelOf(object trade, string buff) => trade.GetType().GetField(buff)?.GetValue(trade) is int level ? level : 0;

    public static void Raise(object trade, string buff)
    {
        foreach (string field in (ReadOnlySpan<string>)["totalLevel", buff])
            trade.GetType().GetField(field)?.SetValue(trade, LevelOf(trade, field) + 1);
    }

    /// <summary>The key of a good in trades that raise prices. All other trades have buildings as keys.</summary>
    public static string KeyOf(string resourceId, int resourceType) => $"{resourceId.ToInt() * 100 + resourceType}";
}
