namespace Town.Server;

/// <summary>Test accounts for the guild contest.</summary>
static class PreparedGuildAct
{
    const int ROUNDS = 3, DAYS = 6;

    /// <summary>The second round of the season began an hour ago.</summary>
    [Prepared("gallery")]
    [Prepared("regatta")]
    static void WithGuildAct(Account account) => account.BeginAct("regatta", 7 * DAY + HOUR);

    /// <summary>The last Tuesday of a season: everybody has taken part, and nobody has claimed a prize yet.</summary>
    [Prepared("quay")]
    static void WithPrizes(Account account)
    {
        PreparedGuilds.Sit(account);
        var guild = account.NeedGuild();
        var dice = new Random(1);
        var record = guild.Get<GuildAct.Record>();
        record.scheduleId = account.BeginAct("regatta", (7 * ROUNDS - 1) * DAY + 2 * HOUR);
        record.heats = [.. Enumerable.Range(0, ROUNDS).Select(index =>
            new GuildAct.Round { level = guild.Sign.level, isOver = index < ROUNDS - 1, rank = index < ROUNDS - 1 ? 6 - index : 0 })];
        foreach (var round in record.heats)
        {
            foreach (var member in guild.Members.Where(static member => !Townspeople.IsQuiet(member)))
                round.rowers[member.Id] = new()
                {
                    work = new()
                    {
                        guildStatus = 1, status = QMConfig.GUILD_ACT_JOIN_STATUS_JOINED, score = dice.Next(30, 70) * 10, getTaskNum = 5
                    },
                    lastScoreTime = account.Now - DAY
                };
            for (int day = 1; day <= DAYS; day++) round.days.Add(round.Score * day / DAYS);
        }
    }
}
