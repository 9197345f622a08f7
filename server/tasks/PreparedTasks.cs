namespace Town.Server;

/// <summary>Test accounts in the middle of the first hour.</summary>
static class PreparedTasks
{
    const int FIRST_SESSION = 1030, BENCH = 1005;

    static readonly string[] LaterHouses = ["2030002", "2030003"], Gifts = ["2456001", "2456002", "2456003"];

    /// <summary>Accounts that start in the middle of the game have done the tasks of the first hour.</summary>
    [Prepared("told")]
    static void DoFirstTasks(Account account)
    {
        var done = account.Tables.Sorted<TplTaskMain>().Where(static row => row.is_main_task && row.id.ToInt() <= FIRST_SESSION).ToList();
        account.Get<TaskBook>().finished.AddRange(done.Select(static row => row.id));
        foreach (string mapId in done.Select(static row => row.unlockNewMapId).Where(static id => id != ""))
            PlayerMap.Of(account, mapId).OpenWhenDue();
        foreach (string gift in Gifts) account.ChangeStock(gift, 1); // a later task asks the player to place them
    }

    /// <summary>The first fog has gone, mill and bakery are ruins, and Bram waits for his sawbench. The level is a little higher
    /// than usual, so that no new one comes in between.</summary>
    [Prepared("bench")]
    static void WaitForBench(Account account)
    {
        account.GrowTo(5);
        account.Get<TaskBook>().finished.RemoveAll(static id => id.ToInt() >= BENCH);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        foreach (var house in town.Objects.Where(static item => LaterHouses.Contains(item.resourceId)))
        {
            house.status = 1;
            town.Keep(house);
        }
        account.Give(QMConfig.ITEM_MONEY, 60);
        // For houses, and for whatever the first order asks for.
        foreach (var good in account.Tables.Sorted<TplOrderItem>()) account.Give(good.id, 12);
    }
}
