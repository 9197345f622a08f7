namespace Town;

/// <summary>Which of a player's blessings, the buffs of the guild mine, work now. Client and server follow the same rules.</summary>
public static class GuildMineBuffRules
{
    /// <summary>Stands in place of a number of layers or maps, for what works until the run ends.</summary>
    public const int FOREVER = -1;

    /// <summary>The blessings that work. Of each group only the strongest does; of equals the one that lasts for good,
    /// otherwise the first.</summary>
    public static List<TplGuildMineBuff> Working(IEnumerable<GuildMineBuffData> held, Func<string, TplGuildMineBuff?> rowOf)
    {
        List<(TplGuildMineBuff Row, int Layer)> winners = [];
        foreach (var one in held)
        {
            if (rowOf(one.tplId) is not { } row) continue;
            int rival = winners.FindIndex(winner => winner.Row.group == row.group);
            if (rival >= 0 && (row.strength, -one.layer).CompareTo((winners[rival].Row.strength, -winners[rival].Layer)) <= 0) continue;
            if (rival >= 0) winners.RemoveAt(rival);
            winners.Add((row, one.layer));
        }
        return [.. winners.Select(static winner => winner.Row)];
    }

    public static int Sum(IEnumerable<TplGuildMineBuff> working, string param) => working.Sum(row => row.GetParam(param).ToInt());
}
