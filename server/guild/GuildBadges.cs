namespace Town.Server;

/// <summary>The parts of badges that a guild earns by what its members do.</summary>
static class GuildBadges
{
    /// <summary>What all members together have done, by the word in the part's row.</summary>
    [Kept("Town.Server.CircleBadges+Earnings")]
    sealed class Earnings
    {
        public Dictionary<string, int> counts = [];
    }

    /// <summary>Whether a guild may have its badge: a figure, a ground and a border, each free or earned, and a colour.</summary>
    public static bool IsOwn(Tables tables, RespCommon.GuildInfo sign)
    {
        if (sign.badge.Split('|') is not [var figure, var ground, var border, var tint]
                || !int.TryParse(tint, out int colour) || colour < 0)
            return false;
        return Is(figure, QMConfig.GUILD_BADGE_INDEX_CT) && Is(ground, QMConfig.GUILD_BADGE_INDEX_BG)
            && Is(border, QMConfig.GUILD_BADGE_INDEX_BD);

        bool Is(string id, int index) =>
            tables.Row<TplGuildBadge>(id) is { } part && part.index == index && (part.logic == "" || sign.badgeList.Contains(id));
    }

    static int Count(Guild guild, string logic) =>
        logic == QMConfig.GUILD_BADGE_LOGIC_GUILDLEVEL ? guild.Sign.level : guild.Get<Earnings>().counts.GetValueOrDefault(logic);

    [Request<ReqGuildGetUnlockBadge>]
    static RespCommonGetData<RespCommon.GuildBadgeProg> Show(Account account) => new()
    {
        data = account.Guild is not { } guild ? [] :
        [
            .. from part in account.Tables.Sorted<TplGuildBadge>()
               where part.logic != ""
               select new RespCommon.GuildBadgeProg { badgeId = part.id, curr = Math.Min(part.count, Count(guild, part.logic)) }
        ]
    };

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What == Deeds.SubmitOrderBoard) account.Guild?.Earn(QMConfig.GUILD_BADGE_LOGIC_ORDERGUILDCOUNT, deed.Count);
        if (deed.What == Deeds.SubmitOrderShip) account.Guild?.Earn(QMConfig.GUILD_BADGE_LOGIC_ORDERSHIPCOUNT, deed.Count);
    }

    public static void Earn(this Guild guild, string logic, int count = 1)
    {
        var counts = guild.Get<Earnings>().counts;
        counts[logic] = counts.GetValueOrDefault(logic) + count;
        guild.UnlockBadges();
    }

    /// <summary>Unlocks the parts that the guild has earned by now. Also called when its level has risen.</summary>
    public static void UnlockBadges(this Guild guild)
    {
        var sign = guild.Sign;
        foreach (var part in guild.World.Tables.Sorted<TplGuildBadge>())
        {
            if (part.logic == "" || sign.badgeList.Contains(part.id) || Count(guild, part.logic) < part.count) continue;
            sign.badgeList = [.. sign.badgeList, part.id];
            guild.Push(new RespGuildBadgeUnlock { badgeId = part.id });
        }
    }
}
