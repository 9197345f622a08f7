namespace Town.Server;

/// <summary>The test account "wishful": on the first map of a run, with currency for gifts;
/// the next maps have the profiteer and the mirror.</summary>
static class PreparedBlessings
{
    [Prepared("wishful")]
    static void Sleep(Account account)
    {
        PreparedGuildMine.Ready(account);
        GuildMine.Begin(account, GuildMine.Season(account)!, 1);
        var run = GuildMine.Need(account);
        foreach (string stage in run.maps.Keys.ToArray()) run.maps[stage] = stage[0] switch { '1' => "711", '2' => "712", _ => "714" };
        GuildMineWays.Go(account, "101");
        PlayerMap.Of(account, run.MapId).LiftFog();
        account.Record.currentMapId = run.MapId;
        account.Give(Goods.SLEEP_SAND, 60, bag: Bags.Dream);
    }
}
