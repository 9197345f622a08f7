/*
 * Keeps the looks that a player has for each building and changes them on request. Each entry
 * point reads them through Owned, which first adds the first look of a building where it is
 * missing, so replies, visits and checks see the same set. Unlock adds a look after its condition
 * is met or its price is paid; Use then decides which look of that building is worn and pushes
 * each change to the client.
 */
namespace Town.Server;

/// <summary>Which looks of buildings a player owns, and which are in use.</summary>
static class BuildingAppearanceRequests
{
    [Kept("Town.Server.LookRequests+Looks")]
    sealed class Looks { public Dictionary<string, BuildingAppearanceData> owned = []; }

    /// <summary>Returns the player's looks. Everybody has the first one of each building.</summary>
    static Dictionary<string, BuildingAppearanceData> Owned(Account account)
    {
        var owned = account.Get<Looks>().owned;
        // Only a missing look is added, already in use. One that Use has taken off stays at isUse
        // 0.
        foreach (var looks in account.Tables.Sorted<TplMapBuildingAppearance>().GroupBy(static row => row.buildingId))
            if (!owned.ContainsKey(looks.First().id))
                owned[looks.First().id] = new() { appearanceId = looks.First().id, isUse = 1, unlockTime = 1 };
        return owned;
    }

    [Request<ReqGetBuildingAppearanceData>]
    static RespBuildingAppearanceData GetAll(Account account) => new() { list = [.. Owned(account).Values] };

    [Visited]
    static void Show(Account host, RespEnterMap town) => town.buildingAppearanceData = [.. Owned(host).Values];

    [Request<ReqUnlockBuildingAppearance>]
    static RespUnlockBuildingAppearance Unlock(Account account, string appearanceId)
    {
        var owned = Owned(account);
        var row = account.Need<TplMapBuildingAppearance>(appearanceId);
        if (owned.ContainsKey(appearanceId)) throw new RefusedException(ErrorCodes.NO_MORE);
        // A condition that isn't met fails its guard and falls through to default. Without a
        // garden the comparison with null is false, so that ends there, too.
        switch (row.unlockLogic)
        {
            case QMConfig.BUILDING_UNLOCK_LOGIC_LIKE when account.Figures.getLikeTimes >= row.unlockParam: break;
            case QMConfig.BUILDING_UNLOCK_LOGIC_PRESTIGELEVEL when Garden.Find(account)?.Record.maxLevel >= row.unlockParam: break;
            case QMConfig.BUILDING_UNLOCK_LOGIC_RIFTGOLD:
                account.Pay(account.Settings.RiftGoldItemId, row.unlockParam, Causes.UnlockBuildingAppearance);
                break;
            case QMConfig.PRICE_TYPE_MONEY or QMConfig.PRICE_TYPE_SUPERMONEY:
                account.PayFinance(row.unlockLogic, row.unlockParam, Causes.UnlockBuildingAppearance);
                break;
            default: throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        }
        return new() { data = owned[appearanceId] = new() { appearanceId = appearanceId, unlockTime = account.Now } };
    }

    /// <summary>Changes a building's look. The old one is taken off first, or the building would have both for a moment.</summary>
    [Request<ReqUseBuildingAppearance>]
    static void Use(Account account, string appearanceId)
    {
        var owned = Owned(account);
        var row = account.Need<TplMapBuildingAppearance>(appearanceId);
        if (!owned.TryGetValue(appearanceId, out var look)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        foreach (var worn in owned.Values.Where(other => other.isUse != 0 && other != look
                && account.Recall<TplMapBuildingAppearance>(other.appearanceId)?.buildingId == row.buildingId))
            Tell(account, worn, 0);
        // Asking again for the look in use takes nothing off, but still pushes it.
        Tell(account, look, 1);
    }

    static void Tell(Account account, BuildingAppearanceData look, int isUse)
    {
        look.isUse = isUse;
        account.Push(new RespUpdateBuildingAppearance { data = look }, "updateBuildingAppearance");
    }
}
