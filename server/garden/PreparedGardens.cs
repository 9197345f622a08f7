/*
 * Sets up prepared accounts. Grown gives "gallery" and "garden" the level, goods and seeds they
 * need, and BeginThere also makes "garden" start on another map with the fog at home lifted.
 */
namespace Town.Server;

/// <summary>Accounts with a garden in which every bed is at a different stage. "garden" begins there.</summary>
static class PreparedGardens
{
    [Prepared("gallery")]
    [Prepared("garden")]
    static void Grown(Account account)
    {
        account.GrowTo(12);
        var garden = Garden.Of(account);
        foreach (string tea in (string[])["2001", "2002", "2003"]) account.Give(tea, 30);
        foreach (string pollen in (string[])["2011", "2012", "2013"]) account.Give(pollen, 3);
        account.Give(Goods.SOIL, 2);
        account.Give(account.Settings.RiftGoldItemId, 80);
        account.Give(QMConfig.ITEM_SUPERMONEY, 300);
        // Here the same id serves as both seed and parent, so each is a bred seed.
        foreach (string formula in (string[])["2022", "2026"]) garden.GiveSeed(formula, formula, 2);
        garden.Settle();
    }

    [Prepared("garden")]
    static void BeginThere(Account account)
    {
        account.Record.currentMapId = "9";
        PlayerMap.Home(account).LiftFog();
    }
}
