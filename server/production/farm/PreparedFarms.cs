namespace Town.Server;

/// <summary>The test account for farms, on which everything can be tried at once.</summary>
static class PreparedFarms
{
    [Prepared("farm")]
    static void Grown(Account account)
    {
        account.GrowTo(13);
        account.Give(QMConfig.ITEM_MONEY, 5000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        account.Give(account.Settings.CultivateSpeedUpItemId, 20);
        foreach (string feed in (string[])["2000141", "2000142", "2000143"]) account.ChangeStock(feed, 1);
        foreach (string good in (string[])["1101", "1104", "1105"]) account.Give(good, 12);
        var town = PlayerMap.Home(account);
        town.LiftFog();
    }
}
