namespace Town.Server;

/// <summary>The chest that an advert opens, or an item of its own.</summary>
static class AdChestRequests
{
    const int REST = 8 * 3600, WATCHING = 1;

    [Request("getAdChestData")]
    static RespCommon.AdChestData Get(Account account) => account.Get<RespCommon.AdChestData>();

    [Request("startWatchAd")]
    static void Start(Account account) => account.Get<RespCommon.AdChestData>().status = WATCHING;

    [Request("getAdChestReward")]
    static RespGetCommonReward Open(Account account, bool useItem, bool autoBuy)
    {
        var chest = account.Get<RespCommon.AdChestData>();
        string key = $"{account.Tables.SettingRow("item.adChestItemId")?.realVal}";
        if (useItem) account.PayAll([key], [1], "AdChest", autoBuy);
        else if (chest.status != WATCHING || account.Now < chest.endTime) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (!useItem) (chest.status, chest.endTime) = (0, account.Now + REST);
        account.Push("updateAdChestData", chest);
        var rewards = new RespCommon.RewardsInfo();
        foreach (var drop in account.Drop(account.Tables.Row<TplItem>(key)?.para1 ?? "", "AdChest")) rewards.AddReward(drop.itemId, QMConfig.MAPITEM_TYPE_ITEM, drop.count);
        return new() { rewards = rewards };
    }
}
