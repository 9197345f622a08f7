using static Town.RespCommon.MapRiftData;

namespace Town.Server;

/// <summary>What is saved of a player's rifts: the one that is open, those of the current chain, and the keys on the shelf.</summary>
[Kept("Town.Server.Yawns")]
public sealed class Rift
{
    public RespCommon.MapRiftData rift = new()
    {
        specialMapList = [], finishMapList = [], eventList = [], resourceRandom = [], resourceRandom0 = []
    };
    public List<RespCommon.RiftKeyInfo> keys = [];

    /// <summary>The report of the current chain, or of the last one until another begins.</summary>
    public RespCommon.RespRiftReport report = new();

    /// <summary>Whether the next rift has to wait, and the client must hear when it can be opened.</summary>
    public bool isResting;

    /// <summary>Objects of the open rift whose event the player has found.</summary>
    public HashSet<string> found = [];

    public List<RespCommon.RespRiftEventHistroy> history = [];
    public List<RespCommon.RespRiftChainEventRewardStatus> chains = [];
    public RespCommon.RespRiftEventRewardData prizes = new() { topFinishList = [] };
}

/// <summary>Rifts, called yawns in the game: maps that a key opens, one at a time, until the way home is built and the player leaves.
/// There are other things on them each time. Five make a chain.</summary>
public static class Rifts
{
    /// <summary>Seconds from the end of a rift until the next one can be opened.</summary>
    const int REST = 1800;

    public static Rift Of(Account account)
    {
        var rifts = account.Get<Rift>();
        if (rifts.rift.specialMapList.Length == 0) rifts.rift.specialMapList = SpecialStation(account);
        if (rifts.rift.status != NONE && !PlayerMap.IsKnown(account, rifts.rift.mapId))
        {
            rifts.rift.status = NONE;
            rifts.rift.mapId = "";
            rifts.rift.keyId = "";
        }
        return rifts;
    }

    /// <summary>Draws the station of a new chain that keys from the bag fit: one of those in the middle.</summary>
    static int[] SpecialStation(Account account) => [account.World.Dice().Next(1, RiftRules.STATIONS - 1)];

    public static TplRiftBase Rules(Account account) => account.Need<TplRiftBase>("1");

    static void Tell(Account account) => account.Push(new RespUpdateMapRiftData { data = Of(account).rift });

    // ---- the maps

    /// <summary>Whether this is the map of the open rift. Only that one can be entered.</summary>
    public static bool IsOpen(Account account, string mapId) =>
        account.Get<Rift>().rift is { status: not NONE } rift && rift.mapId == mapId;

    /// <summary>What was drawn by lot for the open rift, or null for other maps.</summary>
    public static RespCommon.MapRiftData? RandomLayoutOf(Account account, string mapId) =>
        IsOpen(account, mapId) ? account.Get<Rift>().rift : null;

    /// <summary>The ids of the objects that are no longer there in the open rift.</summary>
    public static string[] Cleared(Account account) =>
        account.Get<Rift>().rift is { status: not NONE } rift ? [.. PlayerMap.Recall(account, rift.mapId)?.Removed ?? []] : [];

    /// <summary>Unfolds the map of the open rift, which shows the way out from now on.</summary>
    public static bool Unfold(Account account)
    {
        if (account.Get<Rift>().rift is not { status: RUNNING } rift) throw new RefusedException(ErrorCodes.TOO_EARLY);
        PlayerMap.Of(account, rift.mapId).Info.canGuide = 1;
        return true;
    }

    // ---- opening

    /// <summary>Refuses unless the gate is built, the pause after the last rift is over, and no chest of the chain waits.</summary>
    public static void CheckMayOpen(Account account)
    {
        var rift = Of(account).rift;
        bool hasGate = PlayerMap.Home(account).Has(account.Settings.RiftBuildingId);
        if (!hasGate || rift.status != NONE || rift.time > account.Now
                || Rules(account).DueStation(rift.finishMapList.Length, rift.rewardIdx) is not null)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
    }

    /// <param name="place">The map, for prepared accounts. Otherwise it is one of the key's maps, and none comes again in a chain while
    /// there are others.</param>
    /// <returns>The map on which it opens.</returns>
    public static string Open(Account account, string keyId, string place = "")
    {
        CheckMayOpen(account);
        var rifts = Of(account);
        var key = account.Need<TplRiftKey>(keyId);
        var rift = rifts.rift;
        string[] maps = [.. key.mapList.Except(rift.finishMapList.Select(static map => map.mapId))];
        if (maps is []) maps = key.mapList;
        string mapId = place != "" ? place : maps[account.World.Dice().Next(maps.Length)];
        if (rift.finishMapList is []) rifts.report = new() { startTime = account.Now };
        rifts.found.Clear();
        rifts.isResting = false;
        rift.mapId = mapId;
        rift.keyId = keyId;
        rift.resetCache = 0;
        rift.status = RUNNING;
        rift.time = account.Now;
        DrawnMaps.Forget(account);
        Draw(account, rift, key, account.World.Maps.Find(mapId)?.Layout ?? throw new RefusedException(ErrorCodes.NO_SUCH_MAP));

        var map = PlayerMap.Of(account, mapId);
        map.BeginAnew();
        map.Info.status = QMConfig.MAP_STATUS_UNLOCK;
        map.Info.canGuide = 0;
        Tell(account);
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        MainTasks.ForgetRift(account);
        MainTasks.Offer(account, account.Settings.RiftExitTaskMainId);
        return mapId;
    }

    /// <summary>Draws by lot what grows where, and which events wait under the fog.</summary>
    static void Draw(Account account, RespCommon.MapRiftData rift, TplRiftKey key, MapLayout<MapObject> layout)
    {
        var dice = account.World.Dice();
        rift.resourceRandom = DrawnMaps.Draw(account, rift.mapId, layout, key.resTypeList);

        var spots = layout.obj_json_data.Where(static one => one.rift_trigger_id != "").ToArray();
        dice.Shuffle(spots);
        var rules = Rules(account);
        int count = dice.Next(rules.triggerMinNum, rules.triggerMaxNum + 1);
        List<RespCommon.MapRiftData.EventInfo> events = [];
        rift.resourceRandom0 = [];
        foreach (var spot in spots)
            if (events.Count < count && Choose(account, spot.rift_trigger_id, events) is { } chosen)
            {
                events.Add(new() { eventId = chosen.id, itemIds = [$"{spot.id}"] });
                rift.resourceRandom0[$"{spot.id}"] = chosen.changeResIds[0].ToInt();
            }
            else if (account.Tables.ResourcesOf(AnyType(), 2, 2) is { Length: > 0 } plain)
                rift.resourceRandom0[$"{spot.id}"] = plain[dice.Next(plain.Length)];
        rift.eventList = [.. events];

        int AnyType() => key.resTypeList[dice.Next(key.resTypeList.Length)].ToInt();
    }

    /// <summary>Draws an event that may happen at a place. None comes twice in a rift, and chains go on where they stopped.</summary>
    static TplRiftEvent? Choose(Account account, string library, List<RespCommon.MapRiftData.EventInfo> taken)
    {
        var history = Of(account).history;
        var choice = (
            from row in account.Tables.Sorted<TplRiftEventLib>()
            where row.libId == library && taken.TrueForAll(one => one.eventId != row.eventId)
            let happens = account.Need<TplRiftEvent>(row.eventId)
            where happens.unlockLevel <= account.Record.level
            where happens.beforeEventId == "" || history.Exists(known => known.eventId == happens.beforeEventId)
            where happens.times == 0 || !history.Exists(known => known.eventId == happens.id && known.times >= happens.times)
            select new { row.weight, happens }).ToArray();
        return choice is [] ? null : Drops.One(choice, static one => one.weight, account.World.Dice())?.happens;
    }

    // ---- what happens in it

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What is not (Deeds.BuildingFinish or Deeds.FindMapItemById or Deeds.MineById or Deeds.ReceiveChest)
                || !IsOpen(account, deed.MapId))
            return;
        var rifts = Of(account);
        switch (deed.What)
        {
            case Deeds.BuildingFinish when account.Tables.Row<TplMapBuilding>(deed.Id) is { logic: QMConfig.LOGIC_TYPE_RIFT_EXIT }
                    && rifts.rift.status == RUNNING:
                Finish(account, rifts);
                break;
            case Deeds.ReceiveChest: rifts.report.openChestNum++; break;
            case Deeds.MineById when rifts.found.Contains(deed.Id): rifts.report.finishEventNum++; break;
            case Deeds.FindMapItemById when Array.Find(rifts.rift.eventList, one => one.itemIds.Contains(deed.Id)) is { } happens
                    && rifts.found.Add(deed.Id):
                RiftEvents.Meet(account, happens.eventId);
                break;
        }
    }

    /// <summary>Finishes a rift, as the way home is built. Players who were quick enough get what the key has promised.</summary>
    static void Finish(Account account, Rift rifts)
    {
        var rift = rifts.rift;
        var key = account.Need<TplRiftKey>(rift.keyId);
        bool isInTime = account.Now <= rift.time + key.rewardTime;
        rift.status = REWARDED;
        rift.finishMapList = [.. rift.finishMapList, new() { mapId = rift.mapId, time = account.Now }];
        rifts.report.endTime = account.Now;
        Tell(account);
        if (isInTime)
            account.Push(new RespSyncRewardsData
            {
                logEventId = Causes.FinishRiftExitBuilding, rewards = Pay(account, key, Causes.FinishRiftExitBuilding)
            });
    }

    /// <summary>Gives rewards and notes the moonpennies among them.</summary>
    public static RespCommon.RewardsInfo Pay(Account account, WithRewards row, string cause) =>
        Noted(account, () => account.Give(row, cause));

    static RespCommon.RewardsInfo Noted(Account account, Func<RespCommon.RewardsInfo> give)
    {
        string coin = account.Settings.RiftGoldItemId;
        int before = account.Count(coin);
        var rewards = give();
        Of(account).report.getGoldNum += account.Count(coin) - before;
        return rewards;
    }

    // ---- the end

    /// <summary>Closes the rift. The player is already on the way home, and needn't be sent there.</summary>
    [Request<ReqCloseMapRift>]
    static RespCloseMapRift Close(Account account)
    {
        var rifts = Of(account);
        var rift = rifts.rift;
        if (rift.status != REWARDED) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var map = PlayerMap.Of(account, rift.mapId);
        map.Info.status = QMConfig.MAP_STATUS_LOCKED;
        map.Info.isEnter = 0;
        if (account.Record.currentMapId == rift.mapId) account.Record.currentMapId = PlayerMap.Home(account).Id;
        MainTasks.ForgetRift(account);
        rifts.isResting = true;
        rift.status = NONE;
        rift.time = account.Now + REST;
        rift.mapId = rift.keyId = "";
        rift.eventList = [];
        rift.resourceRandom = [];
        rift.resourceRandom0 = [];
        rifts.found.Clear();
        var reply = TakeLeftovers(account);
        Tell(account);
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        return reply;
    }

    /// <summary>Turns things that only exist in rifts into others that last.</summary>
    static RespCloseMapRift TakeLeftovers(Account account)
    {
        var left = account.Tables.Sorted<TplRiftExclusiveItem>().Select(row => (Row: row, Count: account.Count(row.itemId)))
            .Where(static one => one.Count > 0).ToArray();
        if (left is []) return new();
        foreach (var (row, count) in left) account.Pay(row.itemId, count, Causes.CloseRift);
        var rewards = Noted(account, () =>
            account.Give([.. left.Select(static one => one.Row.rewardId)], [.. left.Select(static one => one.Row.rewardNum * one.Count)],
                [.. left.Select(static one => one.Row.rewardType)], Causes.CloseRift));
        return new()
        {
            itemList = [.. left.Select(static one => new RespCommon.ItemInfo { itemId = one.Row.itemId, count = one.Count })],
            rewards = rewards
        };
    }

    [EverySecond]
    static void WakeHill(Account account)
    {
        if (account.Get<Rift>() is not { isResting: true } rifts || account.Now < rifts.rift.time) return;
        rifts.isResting = false;
        Tell(account);
    }

    [Request<ReqSpeedMapRift>]
    static void Wake(Account account)
    {
        var rifts = Of(account);
        int left = rifts.rift.time - account.Now;
        if (rifts.rift.status != NONE) throw new RefusedException(ErrorCodes.NO_MORE);
        if (left <= 0) return; // he is awake already: nobody pays
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY,
            RiftRules.HurryPrice(left, account.Settings.RiftMapSpeedUpCost), Causes.SpeedRift);
        rifts.rift.time = account.Now;
        rifts.isResting = false;
        Tell(account);
    }

    /// <summary>Gives what is in the chest of a station. The last one ends the chain, and another begins.</summary>
    [Request<ReqGetRiftChapterReward>]
    static RespGetCommonReward TakeChest(Account account, int rewardIdx)
    {
        var rift = Of(account).rift;
        var rules = Rules(account);
        if (rift.status != NONE || rules.DueStation(rift.finishMapList.Length, rift.rewardIdx) != rewardIdx)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var rewards = Pay(account, account.Need<TplRewardLib>(rules.rewardIds[Array.IndexOf(rules.rewardIndexs, rewardIdx)]),
            Causes.RiftChapter);
        rift.rewardIdx = rewardIdx;
        if (rift.finishMapList.Length >= RiftRules.STATIONS && rules.DueStation(rift.finishMapList.Length, rewardIdx) is null)
        {
            rift.finishMapList = [];
            rift.rewardIdx = -1;
            rift.specialMapList = SpecialStation(account);
            rift.finishChapterNum++;
            rift.finishChapterTime = account.Now;
            RiftMilestones.Reach(account, rift.finishChapterNum);
        }
        Tell(account);
        return new() { rewards = rewards };
    }

    [Request<ReqGetMapRiftData>]
    static RespGetMapRiftData Get(Account account) => new() { data = Of(account).rift };

    /// <summary>Notes that the client has cleared its cache, as it was told to.</summary>
    [Request<ReqMapRiftResetCache>]
    static void Dropped(Account account) => Of(account).rift.resetCache = 0;
}
