namespace Town.Server;

/// <summary>The tools of the guild mine. Finds from earlier runs improve them, and they last for a season.</summary>
public static class GuildMineTools
{
    [Kept("Town.Server.DreamTools+Rack")]
    sealed class Rack
    {
        public string season = "";
        public Dictionary<string, int> levels = [];
    }

    /// <summary>Returns the levels of a player's tools. The first call after a season has begun or ended sets them all to 0.</summary>
    static Rack Of(Account account)
    {
        var rack = account.Get<Rack>();
        string season = GuildMine.Schedule(account)?.scheduleId ?? "";
        if (rack.season == season) return rack;
        rack.season = season;
        rack.levels.Clear();
        return rack;
    }

    /// <param name="attr">Such as <see cref="QMConfig.GUILDMINE_TOOLSATTR_AXE"/>.</param>
    public static int Level(Account account, string attr) => Of(account).levels.GetValueOrDefault(attr);

    internal static TplGuildMineToolsAttr[] RowsOf(Account account, string attr) =>
        account.Tables.Group<TplGuildMineToolsAttr>(static row => row.attr, static row => Tables.Order(row.id))[attr] ?? [];

    /// <summary>Returns the levels of all tools, also those at 0: that is how the client hears of a new season.</summary>
    [Request<ReqGuildMineGetToolsAttrData>]
    static RespGuildMineToolsAttrData GetLevels(Account account) => new()
    {
        data = [.. account.Tables.Sorted<TplGuildMineToolsAttr>().Select(static row => row.attr).Distinct()
            .Select(attr => new GuildMineToolsAttrData { attr = attr, level = Level(account, attr) })]
    };

    [Request<ReqGuildMineLevelUpToolsAttr>]
    static void Improve(Account account, string attr, int level)
    {
        var rows = RowsOf(account, attr);
        int now = Level(account, attr);
        if (GuildMine.Season(account) is null) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (level != now + 1 || level >= rows.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.PayAll(rows[now].costIds, rows[now].costNums, Causes.Upgrade);
        Of(account).levels[attr] = level;
    }
}
