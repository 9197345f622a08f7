namespace Town.Server;

/// <summary>Test accounts with money to spend and no fog: "market", and "haggle" while the market gives a discount.</summary>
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

    [Prepared("haggle")]
    static void GoHaggling(Account account)
    {
        GoShopping(account);
        account.BeginAct("haggle");
    }
}
