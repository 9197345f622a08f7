/*
 * Sets an account to level 16, hands it money, goods and tickets, lifts the fog of its home town
 * and puts up the buildings of trades that are missing there. Both names prepare the same account.
 * Enrol decides what is missing, and PutUp finds the ground for it.
 */
namespace Town.Server;

/// <summary>Test accounts for trades:
/// every workshop that has one, the school and the weather station are open, and there is enough to pay both.</summary>
static class PreparedIndustry
{
    [Prepared("school"), Prepared("workshops")]
    static void Enrol(Account account)
    {
        account.Record.level = 16;
        account.Record.stamina = 200;
        account.Give(account.Settings.SpeedGraduateItemId, 120);
        account.Give(QMConfig.ITEM_MONEY, 2000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
        foreach (string bottle in new[] { "5211", "5212", "5213" }) account.Give(bottle, 7);
        foreach (string good in new[] { "1001", "1006", "1007" }) account.Give(good, 20);
        foreach (string ticket in new[] { "5201", "5203", "5207" }) account.Give(ticket, 2);

        var town = PlayerMap.Home(account);
        town.LiftFog();
        // Passes over buildings that already stand and trades whose building has no row.
        foreach (var trade in account.Tables.Sorted<TplIndustry>())
            if (!town.Objects.Any(item => item.resourceId == trade.buildingId)
                    && account.Tables.Row<TplMapBuilding>(trade.buildingId) is { } row)
                PutUp(account, town, row);
    }

    /// <summary>Puts up a finished building near the square.</summary>
    static void PutUp(Account account, PlayerMap town, TplMapBuilding row)
    {
        // Tries the cells from 60 to 107 both ways and takes the free one nearest to (84, 78). If
        // there is none, First throws.
        var free = from x in Enumerable.Range(60, 48)
                   from y in Enumerable.Range(60, 48)
                   let cell = new Vector2i(x, y)
                   where town.IsFree(account.Tables, cell, new(row.sizeX, row.sizeY))
                   orderby (cell - new Vector2i(84, 78)).sqrMagnitude
                   select cell;
        var house = town.New(row.id, town.IndexOf(free.First()));
        house.status = Construction.FINISHED;
        town.Keep(house);
    }
}
