/*
 * Answers a player's request to look at someone else's town or garden. Both requests resolve the
 * host through HostOf, then See builds the reply from the host's map and lets the visit features
 * add their share.
 */
namespace Town.Server;

/// <summary>What a visitor sees of somebody's town or garden. Nothing there changes by being looked at.</summary>
static class VisitRequests
{
    [Request<ReqGetOtherPlayerHomeData>]
    static RespEnterMap SeeTown(Account account, string accountId) =>
        See(account, HostOf(account, accountId), PlayerMap.Home(account).Id);

    [Request<ReqGetOtherPlayerGardenData>]
    static RespEnterMap SeeGarden(Account account, string accountId)
    {
        var host = HostOf(account, accountId);
        // A host without a garden is refused. The map id comes from the visitor's own settings,
        // but See looks it up on the host.
        return Garden.Find(host) is null
            ? throw new RefusedException(ErrorCodes.LOCKED_MAP)
            : See(account, host, account.Settings.GardenMapId);
    }

    static Account HostOf(Account account, string accountId)
    {
        // Unknown ids and the player's own id get the same refusal.
        if (account.World.Find(accountId) is not { } host || host == account) throw new RefusedException(ErrorCodes.NOT_THERE);
        Households.Build(host);
        return host;
    }

    static RespEnterMap See(Account account, Account host, string mapId)
    {
        var map = PlayerMap.Of(host, mapId);
        var town = new RespEnterMap
        {
            mapData = new() { mapItems = [.. map.Changed], fogData = map.Fog }, mapDelete = new() { itemIds = [.. map.Removed] },
            buildingPartitionData = [.. map.Partitions]
        };
        // This must come before account.See, which reads the ship and freighter data that the
        // features may add here.
        VisitedAttribute.Fill(host, town);
        account.See(town.orderShipData?.data, town.freighterData ?? []);
        return town;
    }
}
