/*
 * Rich fills an account for testing, under the names "gallery" and "rich". It raises the level,
 * stamina and money first, then gives items, adds prizes of several types and has Build put up
 * finished buildings around the start of the home map.
 */
namespace Town.Server;

/// <summary>An account with a full bag, for testers: "rich".</summary>
static class PreparedBags
{
    [Prepared("gallery")]
    [Prepared("rich")]
    static void Rich(Account account)
    {
        account.GrowTo(10);
        account.Record.stamina = account.Record.maxStamina;
        account.Record.staminaPotVal = 12;
        account.Give(QMConfig.ITEM_SUPERMONEY, 500);
        account.Give(QMConfig.ITEM_MONEY, 5000);
        // Items with autoUse 1 are left out. The amounts vary by id but are repeatable: id 1308
        // gives 10 + 9156 % 103 = 102.
        foreach (var item in account.Tables.Sorted<TplItem>())
            if (item.autoUse != 1) account.Give(item.id, 10 + item.id.ToInt() * 7 % 103); // some of everything
        foreach (string wonder in (string[])["1830", "1831", "1832", "1833", "1834", "1835", "1836", "1840"]) account.Give(wonder, 1);
        // A building has to be placed by the player, while the prizes below can be accepted
        // directly.
        account.AddPrize(QMConfig.MAPITEM_TYPE_BUILD, "2020019", 1);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1308", 3);
        account.AddPrize(QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_SUPERMONEY, 5);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1405", 2, prizeType: QMConfig.PRIZE_TYPE_GIFT);
        foreach (string building in (string[])["2418001", "2453001", "2453002", "2416001", "2000109"]) Build(account, building);
    }

    /// <summary>Puts a finished building near where the player starts.</summary>
    static void Build(Account account, string building)
    {
        const int REACH = 12;
        var map = PlayerMap.Home(account);
        var start = account.Tables.Row<TplMap>(map.Id)!;
        var row = account.Tables.Row<TplMapBuilding>(building)!;
        // Goes row by row through a square of 24 by 24 cells, from 12 before the start to 11 after
        // it; i = 30 is the offset (-6, -11). It takes the first free cell, not the nearest, and
        // First throws if there is none.
        var place = Enumerable.Range(0, 4 * REACH * REACH)
            .Select(i => new Vector2i(start.posX - REACH + i % (2 * REACH), start.posY - REACH + i / (2 * REACH)))
            .First(cell => map.IsFree(account.Tables, cell, new(row.sizeX, row.sizeY)));
        var item = map.New(building, map.IndexOf(place));
        item.status = Construction.FINISHED;
        map.Keep(item);
    }
}
