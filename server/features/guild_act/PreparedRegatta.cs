namespace Town.Server;

/// <summary>The Tuesday Regatta for testers.</summary>
static class PreparedRegatta
{
    const int HOUR = 3600, DAY = 24 * HOUR;

    /// <summary>A new round has begun an hour ago, the second of the season.</summary>
    [Prepared("gallery")]
    [Prepared("regatta")]
    static void Row(Account account) => account.BeginAct("regatta", 7 * DAY + HOUR);
}
