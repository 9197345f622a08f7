/*
 * Keeps a MagnifierData for each picture a player has searched, keyed by map and object. Find
 * checks a reported thing against the picture's table row and adds it to the list; the one that
 * completes the list brings the drop. GetAll hands the stored pictures to the client.
 */
namespace Town.Server;

/// <summary>Hidden-object pictures: each thing that is found counts once, and all of them together bring a reward.</summary>
static class MagnifierRequests
{
    [Kept("Town.Server.MagnifierRequests+Finds")]
    sealed class Finds
    {
        /// <summary>What was found, by map and object.</summary>
        public Dictionary<string, RespCommon.MagnifierData> pictures = [];
    }

    [Request<ReqGetAllMagnifierData>]
    static RespCommonGetData<RespCommon.MagnifierData> GetAll(Account account) =>
        new() { data = [.. account.Get<Finds>().pictures.Values] };

    [Request<ReqExamineMagnifierItem>]
    static void Find(Account account, string mapId, string itemId, string magnifierItemId)
    {
        var (_, place, _) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_MAGNIFIER);
        var param = account.Need<TplMapBuildingParam>(place.resourceId);
        var row = account.Need<TplMagnifier>(param.magnifierId);
        if (!row.itemIds.Contains(magnifierItemId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var pictures = account.Get<Finds>().pictures;
        var picture = pictures.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId, magnifierItems = [] });
        // A thing reported twice is ignored without an error. This also keeps the reward below
        // from coming again.
        if (picture.magnifierItems.Contains(magnifierItemId)) return;
        picture.magnifierItems = [.. picture.magnifierItems, magnifierItemId];
        // Comparing lengths is enough, because the list holds only ids from the row and none of
        // them twice. An empty dropListId means no reward.
        if (picture.magnifierItems.Length == row.itemIds.Length && param.dropListId is { Length: > 0 } thanks)
            account.ShowRewards(Drops.AsRewards(account.Drop(thanks, Causes.Magnifier)), Causes.Magnifier);
    }

    [Prepared("gallery"), Prepared("glasses")]
    static void WithMagnifier(Account account) => PlayerMap.Home(account).LiftFog();
}
