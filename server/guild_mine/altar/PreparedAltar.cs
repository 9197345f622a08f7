namespace Town.Server;

/// <summary>Test accounts for the guild's altar:
/// "pillow" in the middle of a season, with items to give, and "pillow-over" after its end, when prizes wait.</summary>
static class PreparedAltar
{
    [Prepared("pillow")]
    static void Begin(Account account)
    {
        PreparedGuildMine.Ready(account);
        Fill(account);
    }

    [Prepared("gallery")]
    static void Fill(Account account)
    {
        account.GrowTo(20);
        account.BeginAct("dreams", ago: 5 * DAY);
        GuildMine.Watch(account);
        (string Id, int Count)[] finds = [("2811", 24), ("2812", 6), ("2813", 12)];
        foreach (var (id, count) in finds) account.Give(id, count);
    }

    [Prepared("pillow-over")]
    static void End(Account account)
    {
        PreparedGuildMine.Ready(account);
        account.BeginAct("dreams", ago: 12 * DAY + HOUR);
        GuildMineAltar.Need(account).Altar.given[account.Id] = 2400;
        GuildMineGoals.Finish(account);
    }
}
