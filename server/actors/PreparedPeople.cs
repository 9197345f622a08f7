namespace Town.Server;

/// <summary>The test account "wishes": people who ask for things stand around the place where it begins, and clearing is cheaper.</summary>
static class PreparedPeople
{
    [Prepared("gallery")]
    [Prepared("wishes")]
    static void Wishes(Account account)
    {
        var map = PlayerMap.Home(account);
        Stand("25531", new(92, 88), QMConfig.NPC_STATUS_NEEDITEM);
        Stand("25005", new(88, 82), QMConfig.NPC_STATUS_MANUAL_TASK);
        account.Give(Goods.APPLES, 5);
        BuffRequests.Begin(account, "1", seconds: 600);

        void Stand(string who, Vector2i cell, int status) => map.Keep(new RespCommon.MapItemInfo
        {
            mapId = map.Id, itemId = map.NewId(), resourceId = who, resourceType = QMConfig.MAPITEM_TYPE_ROLE, posId = map.IndexOf(cell),
            status = status
        });
    }
}
