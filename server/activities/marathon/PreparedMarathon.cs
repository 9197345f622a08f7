namespace Town.Server;

/// <summary>Test accounts in the middle of a marathon, and after its end, when prizes wait.</summary>
static class PreparedMarathon
{
    const string MARATHON = "3600", PROCESSION = "3650";

    /// <summary>Points enough for two chests; the third is near.</summary>
    [Prepared("gallery")]
    [Prepared("tuesday")]
    static void Afternoon(Account account)
    {
        account.GrowTo(12);
        account.AddScore(account.BeginAct(MARATHON, 15 * HOUR), 215);
        account.AddScore(account.BeginAct(PROCESSION, 50 * HOUR), 96);
        PlayerMap.Of(account, "301").OpenWhenDue();
    }

    /// <summary>Eleven chests wait, and the prizes of both rankings.</summary>
    [Prepared("midnight")]
    static void Midnight(Account account)
    {
        account.GrowTo(12);
        account.AddScore(account.BeginAct(MARATHON, DAY + HOUR), 2750);
    }
}
