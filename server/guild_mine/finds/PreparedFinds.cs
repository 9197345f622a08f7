/*
 * Builds each account on a simpler one: "gallery" only fills the bags, "finder" starts a run on a
 * fixed map before that, and "waker" does the same and then ends the run.
 */
namespace Town.Server;

/// <summary>Test accounts with more finds than can be taken home:
/// "finder" in the middle of a run, beside a laundry chute, and "waker" just after one.</summary>
static class PreparedFinds
{
    const string WITH_CHUTE = "712";

    [Prepared("finder")]
    static void Find(Account account)
    {
        PreparedGuildMine.Ready(account);
        GuildMine.Begin(account, GuildMine.Season(account)!, 1);
        // Set before Go, since the run looks up its current map by stage.
        GuildMine.Need(account).maps["101"] = WITH_CHUTE;
        GuildMineWays.Go(account, "101");
        PlayerMap.Of(account, WITH_CHUTE).LiftFog();
        account.Record.currentMapId = WITH_CHUTE;
        FillBags(account);
    }

    [Prepared("gallery")]
    static void FillBags(Account account)
    {
        // Counts run from 1 to 7: 2811 % 7 is 4, which gives 5.
        foreach (var item in account.Tables.Sorted<TplItem>())
            if (item.type is QMConfig.ITEM_TYPE_ACTIVITY or QMConfig.ITEM_TYPE_CONSUME)
                account.Give(item.id, 1 + item.id.ToInt() % 7, bag: Bags.Dream);
        foreach (var (id, count) in (ReadOnlySpan<(string, int)>)[("2800", 240), ("2805", 2), ("2807", 5), ("2804", 1), ("2801", 3)])
            account.Give(id, count, bag: Bags.Dream);
        foreach (var (id, count) in (ReadOnlySpan<(string, int)>)[("2821", 4), ("2822", 2)]) account.Give(id, count);
    }

    [Prepared("waker")]
    static void WakeUp(Account account)
    {
        Find(account);
        // Finds wait for a choice only when no run is left.
        GuildMine.End(account);
        account.Record.currentMapId = GuildMine.Season(account)!.enterMapId;
    }
}
