namespace Town.Server;

/// <summary>What is saved about a player's workshops besides what is in their queues.</summary>
[Kept("Town.Server.WorkshopState")]
sealed class WorkshopState
{
    /// <summary>Places that were lent to a building for a while.</summary>
    public List<RespCommon.RespTempQueue> extraPlaces = [];

    /// <summary>Workshops that were stored or sold, and had more places than a new one.</summary>
    public List<RespCommon.MapItemInfo> gone = [];

    /// <summary>How often products were finished for free, by map and kind of building.</summary>
    public List<RespCommon.BuildingFreeSpeedData> freeHelp = [];

    /// <summary>How often goods were made that give way to others after a certain number.</summary>
    public List<RespCommon.RespBuildingComposeTimesInfo> pieces = [];

    /// <param name="own">How many other places the building has.</param>
    public bool HasExtra(Account account, RespCommon.MapItemInfo item, int own) =>
        extraPlaces.Exists(place => place.mapId == item.mapId && place.itemId == item.itemId
            && Workshops.HasLentPlace(place.endTime, account.PlayersNow, own,
                account.ProductsOf(item.mapId, item.itemId).Count(product => product.endTime > account.Now)));

    public RespCommon.BuildingFreeSpeedData HelpOf(string mapId, string buildingId)
    {
        if (freeHelp.Find(help => help.mapId == mapId && help.tplId == buildingId) is { } known) return known;
        freeHelp.Add(new() { mapId = mapId, tplId = buildingId });
        return freeHelp[^1];
    }

    RespCommon.RespBuildingComposeTimesInfo? Find(string mapId, string buildingId, int good) =>
        pieces.Find(count => count.mapId == mapId && count.buildingId == buildingId && count.outputId == good);

    public void Count(Account account, string mapId, string buildingId, string good)
    {
        if (account.Tables.Row<TplCompose>(good) is not { composeChangeNum: > 0 }) return;
        var count = Find(mapId, buildingId, good.ToInt());
        if (count is null) pieces.Add(count = new() { mapId = mapId, buildingId = buildingId, outputId = good.ToInt() });
        count.times++;
    }

    /// <inheritdoc cref="Workshops.InPlaceOf"/>
    public string InPlaceOf(Account account, string mapId, string buildingId, string good) =>
        Workshops.InPlaceOf(good, account.Tables.Row<TplCompose>, begun => Find(mapId, buildingId, begun.ToInt())?.times ?? 0);
}
