namespace Town.Server;

/// <summary>Towns in which everything that a level offers goes on at once, for pictures of a full screen:
/// "busy#15" is at level 15.</summary>
static class PreparedTowns
{
    const int MONEY = 3200, GEMS = 140, FIRST_EVENING = 1, AT_WORK = 2;

    [Prepared("busy")]
    static void Run(Account account, int level)
    {
        account.GrowTo(level);
        account.Record.stamina = account.Record.maxStamina / 2;
        account.Give(QMConfig.ITEM_MONEY, MONEY);
        account.Give(QMConfig.ITEM_SUPERMONEY, GEMS);
        foreach (var good in account.Tables.Sorted<TplOrderItem>()) account.Give(good.id, 4);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1308", 3);
        foreach (var row in account.Tables.Sorted<TplAct>())
            if (row.duration > HOUR && row.act.minLevel <= level) account.BeginAct(row.id, HOUR);
        if (level > FIRST_EVENING) Build(account);
        foreach (var shop in PlayerMap.Home(account).BuildingsOf(QMConfig.LOGIC_TYPE_COMPOSE).Where(static item => item.IsFinished))
            Employ(account, shop);
        if (AdvertRequests.SeesAdverts(account)) AdChestRequests.PutDown(account);
        OfferRequests.BeginAll(account);
    }

    static void Build(Account account)
    {
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.Objects.Where(static item => item.status == 1));
    }

    /// <summary>Fills a workshop's queue with its slowest recipe, so that the player finds it at work. One piece is ready.</summary>
    static void Employ(Account account, RespCommon.MapItemInfo item)
    {
        var workshop = Workshop.Of(account, item.mapId, item.itemId);
        if (workshop.Row.composeItemIds.Where(good => WorkshopRequests.IsKnown(account, good))
                .Select(account.Need<TplCompose>).MaxBy(workshop.Seconds) is not { } recipe)
            return; // the player knows none of its recipes yet
        for (int i = 0; i <= AT_WORK; i++)
            account.Produce(item.mapId, item.itemId, $"{recipe.outputId[0]}", recipe.outputType, i * workshop.Seconds(recipe));
    }
}
