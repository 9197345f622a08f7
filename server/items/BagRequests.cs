namespace Town.Server;

/// <summary>What the client asks about the bag at the start, and the stamina that comes back by itself.</summary>
static class BagRequests
{
    [Request<ReqGetItemData>]
    static RespGetItemData GetItems(Account account) => new() { data = account.Stacks };

    [Request<ReqGetBuildingStockList>]
    static RespGetBuildingStockList GetStock(Account account) => new() { list = account.StoredBuildings };

    [Request<ReqGetFinanceData>]
    static RespGetFinanceData GetFinances(Account account) => new()
    {
        data = [.. account.Get<Belongings>().finances
            .Select(static line => new RespGetFinanceData.FinanceInfo { financeId = line.Key, amount = line.Value })]
    };

    [Prepared("new")]
    static void FirstCoins(Account account)
    {
        account.Give(QMConfig.ITEM_SUPERMONEY, 30);
        account.Give(QMConfig.ITEM_MONEY, 30);
    }

    /// <summary>Lets stamina come back. Once the player has all they can hold, the stamina pot gets the rest.</summary>
    [EverySecond]
    static void Recover(Account account)
    {
        Refill(account);
        StaminaPotRequests.Save(account);
    }

    static void Refill(Account account)
    {
        var record = account.Record;
        if (record.stamina >= record.maxStamina || record.staminaRecInterval <= 0) return;
        int points = Math.Min((account.Now - record.lastStaminaRecTime) / record.staminaRecInterval, record.maxStamina - record.stamina);
        if (points <= 0) return;
        record.lastStaminaRecTime += points * record.staminaRecInterval;
        record.stamina += points;
        if (record.stamina >= record.maxStamina) account.Get<StaminaPot>().since = record.lastStaminaRecTime;
        account.Push(new RespAccountUpdate { stamina = record.stamina, lastStaminaRecTime = record.lastStaminaRecTime });
    }
}
