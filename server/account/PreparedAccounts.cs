namespace Town.Server;

/// <summary>The accounts that testers can start with, by ticket. Features add their own.</summary>
static class PreparedAccounts
{
    /// <summary>Makes a new player, before features add what everybody begins with.</summary>
    public static void New(Account account)
    {
        var record = account.Record;
        record.gId = account.Id;
        record.passportId = account.Id;
        record.svrId = 1;
        record.createTime = account.Now;
        record.lastStaminaRecTime = account.Now;
        record.name = account.Text(LoginRequests.NAMELESS);
        record.icon = "1001";
        record.level = 1;
        record.currentMapId = "1";
        account.ApplyLevel();
        record.stamina = record.maxStamina;
    }

    [Prepared("level8")]
    static void Level8(Account account) => account.GrowTo(8);

    /// <summary>An account for which bombs cost less.</summary>
    [Prepared("bargain")]
    static void Bargain(Account account) => account.Join("fireworks", 2);
}
