namespace Town.Server;

/// <summary>Test accounts at the entrance to the guild mine ("dreamer") and on the third stage of a run ("dreamer-deep").</summary>
static class PreparedGuildMine
{
    [Prepared("dreamer")]
    internal static void Ready(Account account)
    {
        account.GrowTo(20);
        account.Record.stamina = account.Record.maxStamina;
        account.Give(QMConfig.ITEM_MONEY, 5000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 500);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.BuildingsOf(QMConfig.LOGIC_TYPE_GUILD_ENTRY));
        PreparedGuilds.Join(account);
        account.BeginAct("dreams", ago: HOUR);
        GuildMine.Watch(account);
    }

    [Prepared("dreamer-deep")]
    static void GoDeep(Account account)
    {
        Ready(account);
        GuildMine.Begin(account, GuildMine.Season(account)!, 1);
        foreach (string stage in (ReadOnlySpan<string>)["101", "201", "302"]) GuildMineWays.Go(account, stage);
        var dream = PlayerMap.Of(account, GuildMine.Need(account).MapId);
        dream.LiftFog();
        account.Record.currentMapId = dream.Id;
        account.Give(Goods.SLEEP_SAND, 60, bag: Bags.Dream);
    }
}
