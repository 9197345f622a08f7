/*
 * Readies prepared accounts for orders: Stock raises the level and hands out goods, and
 * ClearTheHarbour, for "orders" only, begins an act and lifts the home map's fog.
 */
namespace Town.Server;

/// <summary>An account with goods for many orders: "orders".</summary>
static class PreparedOrders
{
    [Prepared("gallery")]
    [Prepared("orders")]
    static void Stock(Account account)
    {
        account.GrowTo(10);
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
        // A good counted at 7 gets 8 more, one counted at 8 gets none.
        foreach (var good in account.Tables.Sorted<TplOrderItem>())
            if (account.Count(good.id) < 8) account.Give(good.id, 8);
        account.Give(account.Settings.SpeedShipOrderItemId, 5);
        account.Give(account.Settings.OrderShipTicket, 2);
    }

    [Prepared("orders")]
    static void ClearTheHarbour(Account account)
    {
        account.BeginAct("parcels");
        PlayerMap.Home(account).LiftFog();
    }
}
