namespace Town.Server;

/// <summary>What stories leave behind on the map: who has come or gone, which lamps burn, what has faded.</summary>
static class StageRequests
{
    const int LONGEST_LIGHT = 40;

    /// <summary>Notes that a person has appeared or moved. A newcomer has an id that the client has chosen.</summary>
    [Request<ReqCreateNpc>]
    static void Appear(Account account, string mapId, string itemId, int posId, string npcId, int style, string lightName)
    {
        var map = PlayerMap.Of(account, mapId);
        account.Need<TplNPC>(npcId);
        if (posId < 0 || posId >= map.File.Layout.width * map.File.Layout.height || style is not (0 or 1)
                || lightName?.Length > LONGEST_LIGHT)
            throw new RefusedException(ErrorCodes.NO_ROOM);
        var somebody = Actor(map.Find(itemId) ?? Newcomer(map, itemId, npcId));
        if (somebody.resourceId != npcId) throw new RefusedException(ErrorCodes.NO_SUCH_ACTOR);
        somebody.posId = posId;
        somebody.style = style;
        somebody.lightName = lightName ?? "";
        map.Keep(somebody);
    }

    static RespCommon.MapItemInfo Newcomer(PlayerMap map, string itemId, string npcId)
    {
        bool isFree = itemId.ToInt() >= ObjectKey.FIRST_OF_CLIENT && itemId == $"{itemId.ToInt()}"
            && !map.Objects.Any(one => IsActor(one) && one.resourceId == npcId);
        return isFree
            ? new() { mapId = map.Id, itemId = itemId, resourceId = npcId, resourceType = (int)OBJECT_TYPE.ACTOR }
            : throw new RefusedException(ErrorCodes.NO_SUCH_ACTOR);
    }

    [Request<ReqDeleteNpc>]
    static void Leave(Account account, string mapId, string itemId)
    {
        var map = PlayerMap.Of(account, mapId);
        map.Forget(Actor(map.Get(itemId)).itemId);
    }

    static bool IsActor(RespCommon.MapItemInfo item) => item.resourceType == (int)OBJECT_TYPE.ACTOR;

    static RespCommon.MapItemInfo Actor(RespCommon.MapItemInfo item) =>
        IsActor(item) ? item : throw new RefusedException(ErrorCodes.NO_SUCH_ACTOR);

    [Request<ReqSetLightNames>]
    static void Light(Account account, string mapId, string[] itemIdList, string[] lightNameList)
    {
        if (itemIdList.Length != lightNameList.Length || Array.Exists(lightNameList, static name => name.Length > LONGEST_LIGHT))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var map = PlayerMap.Of(account, mapId);
        foreach (var (id, light) in itemIdList.Zip(lightNameList))
        {
            var item = map.Get(id);
            item.lightName = light;
            map.Keep(item);
        }
    }

    /// <summary>Removes a thing that has faded in a story. Only kinds that the rules allow, or nobody would need an axe.</summary>
    [Request<ReqDeleteMapItem>]
    static void Fade(Account account, string mapId, string itemId)
    {
        var map = PlayerMap.Of(account, mapId);
        var item = map.Get(itemId);
        if (!account.Settings.Fading.Split('|').Contains(item.resourceId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        map.Remove(itemId);
    }
}
