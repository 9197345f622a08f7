namespace Town.Server;

/// <summary>Accounts for testers of Circles.</summary>
static class PreparedCircles
{
    /// <summary>Old enough, rich enough, and in none.</summary>
    [Prepared("gallery")]
    [Prepared("circle")]
    static void Ready(Account account)
    {
        account.Record.level = Math.Max(account.Record.level, 14);
        account.TakeLevel();
        account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, 5000);
        account.Give("1102", 12);
        account.Membership.isOpen = true;
    }
}
