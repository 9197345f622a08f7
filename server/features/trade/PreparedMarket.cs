namespace Town.Server;

/// <summary>An account with money to spend, and a way through the fog: "market".</summary>
static class PreparedMarket
{
    [Prepared("market")]
    static void GoShopping(Account account)
    {
        account.GrowTo(12);
        account.Give(QMConfig.ITEM_MONEY, 20_000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 500);
        var town = PlayerMap.Home(account);
        town.LiftFog();
    }
}
