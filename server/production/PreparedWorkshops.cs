namespace Town.Server;

/// <summary>Towns in which somebody has worked before.</summary>
static class PreparedWorkshops
{
    /// <summary>The buildings that are ruins in the beginning and rebuilt by the first tasks.</summary>
    static readonly string[] FirstHouses = ["2030002", "2030003", "2030100", "2000104", "2000301"];

    [Prepared("told")]
    static void RebuildFirstHouses(Account account)
    {
        if (account.Tables.Sorted<TplMap>().Length == 0) return; // a server without a world
        var town = PlayerMap.Home(account);
        town.Finish(town.Objects.Where(static item => FirstHouses.Contains(item.resourceId)));
    }

    /// <summary>Something for every workshop.</summary>
    [Prepared("workshops")]
    static void FillBag(Account account)
    {
        foreach (var item in account.Tables.Sorted<TplItem>())
            if (item.id.ToInt() is > 1000 and < 1410) account.Give(item.id, 12);
    }
}
