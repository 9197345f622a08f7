namespace Town.Server;

/// <summary>The test account "dreamshop": at the entrance to the guild mine with what tools, energy drinks and the incubator take;
/// with the number 1 in front of the shop.</summary>
static class PreparedShop
{
    const string SHOPS = "711";

    [Prepared("dreamshop")]
    static void WithFinds(Account account, int number)
    {
        PreparedGuildMine.Ready(account);
        account.Record.currentMapId = GuildMine.Season(account)!.enterMapId;
        foreach (var (item, count) in new[] { ("2811", 12), ("2812", 5), ("2813", 9), ("2814", 6), ("1202", 9), ("1406", 3),
                ("1103", 30), ("1204", 5) })
            account.Give(item, count);
        if (number != 1) return;
        GuildMine.Begin(account, GuildMine.Season(account)!, 1);
        var run = GuildMine.Need(account);
        run.maps[GuildMine.Season(account)!.startStageId] = SHOPS;
        GuildMineWays.Go(account, GuildMine.Season(account)!.startStageId);
        account.Record.currentMapId = run.MapId;
        GuildMine.Stir(account, 30);
        account.Give(GuildMine.Season(account)!.goldItemId, 120, bag: Bags.Dream);
    }
}
