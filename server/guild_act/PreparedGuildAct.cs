namespace Town.Server;

/// <summary>Test accounts for the guild contest.</summary>
static class PreparedGuildAct
{
    const int ROUNDS = 3, ROWED = 6;

    /// <summary>The second round of the season began an hour ago.</summary>
    [Prepared("gallery")]
    [Prepared("regatta")]
    static void Row(Account account) => account.BeginAct("regatta", 7 * DAY + HOUR);

    /// <summary>The last Tuesday of a season: everybody has rowed, and nobody has claimed a prize yet.</summary>
    [Prepared("quay")]
    static void Rest(Account account)
    {
        PreparedGuilds.Sit(account);
        var guild = account.NeedGuild();
        var dice = new Random(1);
        var crew = guild.Get<GuildAct.Crew>();
        crew.scheduleId = account.BeginAct("regatta", (7 * ROUNDS - 1) * DAY + 2 * HOUR);
        crew.heats = [.. Enumerable.Range(0, ROUNDS).Select(round =>
            new GuildAct.Heat { level = guild.Sign.level, isOver = round < ROUNDS - 1, rank = round < ROUNDS - 1 ? 6 - round : 0 })];
        foreach (var heat in crew.heats)
        {
            foreach (var member in guild.Members.Where(static member => !Townspeople.IsQuiet(member)))
                heat.rowers[member.Id] = new()
                {
                    work = new()
                    {
                        guildStatus = 1, status = QMConfig.GUILD_ACT_JOIN_STATUS_JOINED, score = dice.Next(30, 70) * 10, getTaskNum = 5
                    },
                    lastScoreTime = account.Now - DAY
                };
            for (int day = 1; day <= ROWED; day++) heat.days.Add(heat.Score * day / ROWED);
        }
    }
}
