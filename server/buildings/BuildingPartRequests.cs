/*
 * Stores a player's building parts, the places they fill and the rewards claimed, all in one
 * Decorations record per account. Parts come in through GivePart, either singly or from
 * GiveLevelParts, and GetParts also fills in those that the level allows. SetParts puts owned
 * parts in places after checking them against the part table, and visitors are shown the same
 * places that the owner gets. Claim counts the owned parts of a building and hands out a reward
 * once for each index.
 */
namespace Town.Server;

/// <summary>Decorative parts of buildings: which ones a player owns, where they are, and the rewards for having many.</summary>
static class BuildingPartRequests
{
    [Kept("Town.Server.DecorationRequests+Decorations")]
    sealed class Decorations
    {
        /// <summary>
        /// In parts, the id leads to a status, and Owns accepts only 0. In rewards, the building id
        /// leads to a bit mask: bit n is set once reward n is claimed.
        /// </summary>
        public Dictionary<string, int> parts = [], rewards = [];
        /// <summary>
        /// From building id to place id to part id; an empty part id means that the place was
        /// cleared.
        /// </summary>
        public Dictionary<string, Dictionary<string, string>> places = [];
    }

    [Request<ReqGetBuildingPartData>]
    static RespCommonGetList<RespCommon.RespBuildPart> GetParts(Account account)
    {
        var parts = account.Get<Decorations>().parts;
        // These need no push, because the reply lists them. TryAdd leaves the status of parts
        // already there as it is.
        foreach (string part in PartsOfLevel(account)) parts.TryAdd(part, 0);
        return new() { list = [.. parts.Select(static part => new RespCommon.RespBuildPart { partId = part.Key, status = part.Value })] };
    }

    [Request<ReqGetBuildingPlaceData>]
    static RespCommonGetList<RespCommon.RespBuildPlace> GetPlaces(Account account) => new() { list = Places(account) };

    [Visited]
    static void ShowPlaces(Account host, RespEnterMap town) => town.buildingPlaceData = Places(host);

    static RespCommon.RespBuildPlace[] Places(Account account) =>
    [
        .. from building in account.Get<Decorations>().places
           from place in building.Value
           select new RespCommon.RespBuildPlace { buildingId = building.Key, placeId = place.Key, partId = place.Value }
    ];

    [Request<ReqGetBuildingPartUnlockRewardData>]
    static RespCommonGetList<RespCommon.RespBuildPartUnlockReward> GetRewards(Account account) => new()
    {
        list = [.. account.Get<Decorations>().rewards.Select(static building =>
            new RespCommon.RespBuildPartUnlockReward { buildingId = building.Key, rewardProcess = building.Value })]
    };

    static IEnumerable<string> PartsOfLevel(Account account) =>
        from row in account.Tables.Sorted<TplMapBuildingPart>()
        where row.unlockLogic == TplMapBuildingPart.FOR_THE_LEVEL && row.level <= account.Record.level
        select row.id;

    /// <summary>Gives the player the parts that come with a new level.</summary>
    public static void GiveLevelParts(Account account)
    {
        foreach (string part in PartsOfLevel(account)) GivePart(account, part);
    }

    /// <summary>Gives the player a part. One that can't be chosen from a wheel is put in its place at once.</summary>
    public static void GivePart(Account account, string partId)
    {
        // Stopping at a part that is already there lets GiveLevelParts go through all parts up to
        // the level each time, without pushing them again or overwriting a place that the player
        // has changed since.
        if (!account.Get<Decorations>().parts.TryAdd(partId, 0)) return;
        account.Push(new RespCommon.RespBuildPart { partId = partId });
        if (account.Tables.Row<TplMapBuildingPart>(partId) is not { type: TplMapBuildingPart.BY_ITSELF } row) return;
        PlacesOf(account, row.buildingId)[row.placeId] = partId;
        account.Push(new RespCommon.RespBuildPlace { buildingId = row.buildingId, placeId = row.placeId, partId = partId });
    }

    static Dictionary<string, string> PlacesOf(Account account, string buildingId)
    {
        var places = account.Get<Decorations>().places;
        return places.GetOrAdd(buildingId);
    }

    /// <summary>
    /// The empty id passes so that a place can be cleared. The default of -1 keeps a missing part
    /// apart from one with status 0.
    /// </summary>
    static bool Owns(Account account, string partId) =>
        partId == "" || account.Tables.Row<TplMapBuildingPart>(partId) is { unlockLogic: TplMapBuildingPart.FROM_THE_START }
        || account.Get<Decorations>().parts.GetValueOrDefault(partId, -1) == 0;

    [Request<ReqSetBuildingPart>]
    static void SetParts(Account account, string buildingId, string[] placeIds, string[] partIds)
    {
        if (placeIds is [] || placeIds.Length != partIds.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // All pairs are checked before the first is written, so a refused request changes no
        // place. Even clearing needs a row that ties the place to this building. If a place is
        // named twice, the later part wins.
        foreach (var (place, part) in placeIds.Zip(partIds))
            if (!Owns(account, part)
                    || !account.Tables.Sorted<TplMapBuildingPart>()
                        .Any(row => row.buildingId == buildingId && row.placeId == place && (part == "" || row.id == part)))
                throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var places = PlacesOf(account, buildingId);
        foreach (var (place, part) in placeIds.Zip(partIds)) places[place] = part;
    }

    /// <summary>Refuses what this town doesn't have: parts that are built in stages, and houses that hold several workshops.</summary>
    [Request<ReqBuildBuildingPart>, Request<ReqAddPartitionQueueNum>]
    static void Refuse(Account account) => throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    [Request<ReqGetBuildingPartUnlockReward>]
    static RespGetBuildingPartUnlockReward Claim(Account account, string buildingId, int index)
    {
        var building = account.Tables.Row<TplMapBuildingParam>(buildingId);
        string[] ids = building?.unlockRewardIds ?? [], counts = building?.unlockPartNums ?? [];
        var rewards = account.Get<Decorations>().rewards;
        int claimed = rewards.GetValueOrDefault(buildingId),
            owned = account.Tables.Sorted<TplMapBuildingPart>()
                .Count(row => row.buildingId == buildingId && row.type == TplMapBuildingPart.FREE && Owns(account, row.id));
        // A building without a row has empty lists, so every index is refused here, before it is
        // used for the shift and the lookups.
        if (index < 0 || index >= ids.Length || index >= counts.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Claiming.RefuseUnless(isLeft: (claimed & (1 << index)) == 0, isDue: owned >= counts[index].ToInt());
        // With rewards 0 and 1 claimed the mask is 3; claiming index 2 makes it 3 | 4 = 7, and a
        // second try finds that bit set and is refused.
        rewards[buildingId] = claimed | (1 << index);
        return new()
        {
            rewardProcess = rewards[buildingId], rewards = account.Give(account.Need<TplRewardLib>(ids[index]), Causes.DecorationReward)
        };
    }
}
