namespace Town.Server;

/// <summary>Accounts with money to spend and no fog: "market", and "haggle" in the week in which Orlo haggles.</summary>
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
