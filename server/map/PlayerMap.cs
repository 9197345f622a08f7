namespace Town.Server;

/// <summary>What a player has changed on their maps: of each only what differs from its layout.</summary>
[Kept("Town.Server.PlayerMaps")]
sealed class PlayerMaps
{
    public Dictionary<string, State> maps = [];

    public sealed class State
    {
        public RespCommon.MapInfo info = new();
        public Dictionary<string, RespCommon.MapItemInfo> items = [];
        public HashSet<string> removed = [];
        public List<RespCommon.MapPartition> partitions = [];

        /// <summary>The fog in Base64. Empty while it is as it was in the beginning.</summary>
        public string fog = "";
        public List<ForceFogUnLockData> forcedOpen = [];

        /// <summary>The objects that the player has found, for tasks that look for them.</summary>
        public HashSet<string> found = [];
        public int lastId;
    }
}

/// <summary>A map of one player, as it is now. Whatever changes on it goes through here, and the client hears of it at once.</summary>
public sealed class PlayerMap
{
    readonly Account _account;
    readonly string _id;
    readonly MapFile _file;
    readonly PlayerMaps.State _state;

    PlayerMap(Account account, string id, MapFile file, PlayerMaps.State state)
    {
        _account = account;
        _id = id;
        _file = file;
        _state = state;
    }

    /// <summary>Returns a player's map. Refuses if there is no such map.</summary>
    public static PlayerMap Of(Account account, string mapId)
    {
        if (account.World.Maps.Find(mapId) is not { } found) throw new RefusedException(ErrorCodes.NO_SUCH_MAP);
        var file = DrawnMaps.Lay(account, found, mapId);
        var maps = account.Get<PlayerMaps>().maps;
        var state = maps.GetOrAdd(mapId, id => new() { info = FirstInfo(account, id) });
        return new(account, mapId, file, state);
    }

    /// <summary>Whether a map that the saved town names is still part of the game.</summary>
    public static bool IsKnown(Account account, string mapId) =>
        account.World.Maps.Find(mapId) is not null && account.Recall<TplMap>(mapId) is not null;

    /// <summary>Returns a map that the saved town names, or null if it is no longer part of the game.</summary>
    public static PlayerMap? Recall(Account account, string mapId) => IsKnown(account, mapId) ? Of(account, mapId) : null;

    /// <summary>Returns a map on which the player may do something. Refuses one that is still locked, or closed for good.</summary>
    public static PlayerMap Open(Account account, string mapId)
    {
        var map = Of(account, mapId);
        return map.Info.status == QMConfig.MAP_STATUS_UNLOCK && !MapCalendar.IsAwaited(account, mapId)
            ? map
            : throw new RefusedException(ErrorCodes.LOCKED_MAP);
    }

    /// <summary>The player's town.</summary>
    public static PlayerMap Home(Account account) =>
        Of(account, account.Tables.Sorted<TplMap>().First(static map => map.type == QMConfig.MAP_TYPE_HOME).id);

    /// <summary>Whether a building with this logic stands finished in the player's town.</summary>
    public static bool HasBuilt(Account account, string logic) => Home(account).BuildingsOf(logic).Any(static item => item.IsFinished);

    /// <summary>Returns the building that a request is about, with its map and row. Refuses if it isn't there or of another kind.</summary>
    /// <param name="logics">The logics that it may have. None: any.</param>
    public static (PlayerMap Map, RespCommon.MapItemInfo Item, TplMapBuilding Row) Building(Account account, string mapId, string itemId,
        params string[] logics)
    {
        var map = Open(account, mapId);
        var item = map.Get(itemId);
        var row = item.resourceType == QMConfig.MAPITEM_TYPE_BUILD ? account.Tables.Row<TplMapBuilding>(item.resourceId) : null;
        if (row is null || (logics.Length > 0 && !logics.Contains(row.logic))) throw new RefusedException(ErrorCodes.NOT_THERE);
        return (map, item, row);
    }

    /// <summary>Returns the building that a request is about. Also refuses one that is still being built.</summary>
    public static (PlayerMap Map, RespCommon.MapItemInfo Item, TplMapBuilding Row) Finished(Account account, string mapId, string itemId,
        params string[] logics)
    {
        var found = Building(account, mapId, itemId, logics);
        return found.Item.IsFinished ? found : throw new RefusedException(ErrorCodes.TOO_EARLY);
    }

    static RespCommon.MapInfo FirstInfo(Account account, string mapId) => new()
    {
        mapId = mapId,
        status = IsDue(account, mapId) ? QMConfig.MAP_STATUS_UNLOCK : QMConfig.MAP_STATUS_LOCKED,
        bgBrightness = 0, // the layout knows better
        mainActors = [],
        followActors = account.Tables.Row<TplMap>(mapId)?.followNpcIdList ?? []
    };

    /// <summary>Whether a map is open to the player: most need a certain level, and a task that leads there.</summary>
    static bool IsDue(Account account, string mapId) => account.Tables.Row<TplMap>(mapId) is not { } row || row.type switch
    {
        QMConfig.MAP_TYPE_RIFT => Rifts.IsOpen(account, mapId),
        QMConfig.MAP_TYPE_MAZE => Mazes.IsOpen(account, mapId),
        QMConfig.MAP_TYPE_GUILDMINE => GuildMine.Of(account)?.MapId == mapId,
        _ => account.Record.level >= row.unlockLevel && MainTasks.IsMapFree(account, mapId)
    };

    /// <summary>Opens a map if it is due, and tells the client.</summary>
    public static void Unlock(Account account, string mapId)
    {
        if (Recall(account, mapId) is not { } map) return;
        map.OpenWhenDue();
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
    }

    public void OpenWhenDue()
    {
        if (Info.status == QMConfig.MAP_STATUS_LOCKED && IsDue(_account, _id)) Info.status = QMConfig.MAP_STATUS_UNLOCK;
    }

    /// <summary>Lays everything out as if nobody had ever been here.</summary>
    public void BeginAnew()
    {
        _state.items.Clear();
        _state.removed.Clear();
        _state.partitions.Clear();
        _state.forcedOpen.Clear();
        _state.found.Clear();
        _state.fog = "";
        Info.isEnter = 0;
        Info.isScore = 0;
    }

    public string Id => _id;

    public MapFile File => _file;

    /// <summary>The cells whose fog the client has yet to open.</summary>
    public List<ForceFogUnLockData> ForcedOpen => _state.forcedOpen;

    public RespCommon.MapInfo Info => _state.info;

    public List<RespCommon.MapPartition> Partitions => _state.partitions;

    // ---- fog

    /// <summary>The fog in Base64. Empty while it is as it was in the beginning.</summary>
    public string Fog => _state.fog;

    /// <summary>The fog, one byte for each block. Not to be changed.</summary>
    public byte[] FogBytes => _state.fog == "" ? _file.Fog : Convert.FromBase64String(_state.fog);

    /// <summary>Keeps the fog as the client has opened it.</summary>
    public void SetFog(string fogData)
    {
        byte[] fog = new byte[fogData.Length];
        if (!Convert.TryFromBase64String(fogData, fog, out int length) || length != _file.FogLength)
            throw new RefusedException(ErrorCodes.WRONG_FOG);
        _state.fog = fogData;
    }

    /// <summary>Clears all fog.</summary>
    public void LiftFog() => _state.fog = Convert.ToBase64String(new byte[_file.FogLength]);

    /// <summary>Notes that an object has been found. Returns false if it had been before.</summary>
    public bool Note(string itemId) => _state.found.Add(itemId);

    // ---- objects

    /// <summary>Returns an object in its current state, or null if it isn't there, or not any more.
    /// To change it, change the object or a copy, and hand that to <see cref="Change"/>.</summary>
    public RespCommon.MapItemInfo? Find(string itemId) =>
        _state.items.GetValueOrDefault(itemId)
        ?? (!_state.removed.Contains(itemId) && _file.Objects.TryGetValue(itemId, out var laidOut) ? Describe(laidOut) : null);

    /// <summary>Returns an object in its current state. Refuses if it isn't there.</summary>
    public RespCommon.MapItemInfo Get(string itemId) => Find(itemId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Everything that stands here now.</summary>
    public IEnumerable<RespCommon.MapItemInfo> Objects => Standing(static (_, _) => true);

    /// <summary>All buildings with one of these logics.</summary>
    public IEnumerable<RespCommon.MapItemInfo> BuildingsOf(params string[] logics) =>
        Standing((type, id) => type == OBJECT_TYPE.BUILD && logics.Contains(_account.Tables.Row<TplMapBuilding>(id)?.logic));

    /// <summary>Returns a person who stands here, or null.</summary>
    public RespCommon.MapItemInfo? Person(string npcId) =>
        Standing((type, id) => type == OBJECT_TYPE.ACTOR && $"{id}" == npcId).FirstOrDefault();

    /// <summary>Whether one of these buildings stands here, finished.</summary>
    public bool Has(string buildingId) =>
        Standing((type, id) => type == OBJECT_TYPE.BUILD && $"{id}" == buildingId).Any(static item => item.IsFinished);

    /// <summary>Returns the objects that are asked for. Only these are described, as there are thousands, most of them grass.</summary>
    IEnumerable<RespCommon.MapItemInfo> Standing(Func<OBJECT_TYPE, object, bool> isAsked) =>
    [
        .. from one in _file.Objects
           where isAsked(one.Value.type, one.Value.resource_id) && !_state.items.ContainsKey(one.Key) && !_state.removed.Contains(one.Key)
           select Describe(one.Value),
        .. _state.items.Values.Where(item => isAsked((OBJECT_TYPE)item.resourceType, item.resourceId))
    ];

    /// <summary>Everything that differs from the layout.</summary>
    public IReadOnlyCollection<RespCommon.MapItemInfo> Changed => _state.items.Values;

    public IReadOnlyCollection<string> Removed => _state.removed;

    /// <summary>A number for a new object.</summary>
    public string NewId()
    {
        _state.lastId = Math.Max(_state.lastId, Math.Max(_file.Layout.maxId, ObjectKey.FIRST_ADDED - 1)) + 1;
        return $"{_state.lastId}";
    }

    /// <summary>Makes a new object, which isn't on the map yet. It is a building, unless the type says otherwise.</summary>
    public RespCommon.MapItemInfo New(string id, int posId, int style = 0, int type = QMConfig.MAPITEM_TYPE_BUILD)
    {
        if (type != QMConfig.MAPITEM_TYPE_BUILD)
        {
            int cost = CostOf((OBJECT_TYPE)type, id);
            return new()
            {
                mapId = _id, itemId = NewId(), posId = posId, resourceId = id, resourceType = type, style = style, leftCost = cost,
                totalCost = cost
            };
        }
        var row = _account.Need<TplMapBuilding>(id);
        int strength = row.HasStrength ? row.totalCost : 0;
        return new()
        {
            mapId = _id, itemId = NewId(), posId = posId, resourceId = id, resourceType = QMConfig.MAPITEM_TYPE_BUILD, style = style,
            canEdit = row.canEdit, leftCost = strength, totalCost = strength,
            queueNum = row.FreePlaces, status = Construction.Begin(row.StageCosts)
        };
    }

    /// <summary>Removes an object that has come to its end, or puts what its row says in its place.</summary>
    /// <param name="isHunted">Whether the client shows this only after the last shot.</param>
    /// <returns>What took its place.</returns>
    public RespCommon.MapItemInfo[] Replace(RespCommon.MapItemInfo item, WithEnding row, bool isHunted = false)
    {
        RespCommon.ItemTagInfo[]? tag =
            isHunted ? [new() { mapId = _id, itemId = item.itemId, tag = RespCommon.ItemTagInfo.HUNTED }] : null;
        if (row.SuccessorIds() is not { Length: > 0 } successors)
        {
            Forget(item.itemId);
            _account.Push(new RespMapDataUpdate { remove = [new() { mapId = _id, itemId = item.itemId }], tag = tag });
            Unlock(item.itemId);
            return [];
        }
        var (type, id) = successors[_account.World.Dice().Next(successors.Length)];
        item.resourceType = (int)type;
        item.resourceId = id;
        item.status = item.style = item.cdTime = item.leftCount = 0;
        item.questionId = "";
        item.currQuestion = 0;
        item.leftCost = item.totalCost = CostOf(type, id);
        Keep(item);
        _account.Push(new RespMapDataUpdate { change = [item], tag = tag });
        return [item];
    }

    /// <summary>Keeps new states of objects that the client knows already.</summary>
    public void Keep(params RespCommon.MapItemInfo[] items)
    {
        foreach (var item in items) _state.items[item.itemId] = item;
    }

    /// <summary>Finishes buildings as if the player had built them. For accounts that are being prepared: no client is told.</summary>
    public void Finish(IEnumerable<RespCommon.MapItemInfo> houses)
    {
        foreach (var house in houses.ToArray())
        {
            house.status = Construction.FINISHED;
            Keep(house);
        }
    }

    /// <summary>Keeps new states of objects and tells the client.</summary>
    public void Change(params RespCommon.MapItemInfo[] items)
    {
        Keep(items);
        _account.Push(new RespMapDataUpdate { change = items });
    }

    public void Remove(params string[] itemIds)
    {
        foreach (string id in itemIds) Forget(id);
        _account.Push(new RespMapDataUpdate
        {
            remove = [.. itemIds.Select(id => new RespMapDataUpdate.RemoveInfo { mapId = _id, itemId = id })]
        });
        foreach (string id in itemIds) Unlock(id);
    }

    /// <summary>For objects that wait until others have gone: takes this one off their lists.</summary>
    void Unlock(string gone)
    {
        foreach (var laidOut in _file.Objects.Values.Where(static one => one.target_item_ids != ""))
            if (Find($"{laidOut.id}") is { } item && item.targetItemIds.Split(',').Contains(gone))
            {
                item.targetItemIds = string.Join(',', item.targetItemIds.Split(',').Where(id => id != gone));
                Change(item);
            }
    }

    /// <summary>Removes an object without telling the client, which removes it by itself.</summary>
    public void Forget(string itemId)
    {
        _state.items.Remove(itemId);
        _state.partitions.RemoveAll(part => part.itemId == itemId);
        if (_file.Objects.ContainsKey(itemId)) _state.removed.Add(itemId);
    }

    int CostOf(OBJECT_TYPE type, object id) => type switch
    {
        OBJECT_TYPE.RESOURCE => _account.Tables.Row<TplMapResource>(id)?.cost ?? 0,
        OBJECT_TYPE.BUILD => _account.Tables.Row<TplMapBuilding>(id) is { HasStrength: true } building ? building.totalCost : 0,
        _ => 0
    };

    RespCommon.MapItemInfo Describe(MapObject laidOut)
    {
        int cost = CostOf(laidOut.type, laidOut.resource_id);
        return new()
        {
            mapId = _id,
            itemId = $"{laidOut.id}",
            posId = laidOut.logic_pos.x + laidOut.logic_pos.y * _file.Layout.width,
            resourceId = $"{laidOut.resource_id}",
            resourceType = (int)laidOut.type,
            style = laidOut.style,
            status = laidOut.status,
            leftCost = cost,
            totalCost = cost,
            queueNum = laidOut.queue_num,
            canEdit = laidOut.can_edit ? 1 : 0,
            output = laidOut.out_put.CountBy(static item => $"{item}").ToDictionary(),
            targetItemIds = laidOut.target_item_ids,
            buildLockItemIds = laidOut.build_lock_item_ids,
            mineSubTaskId = laidOut.mine_sub_task_id,
            businessmanId = $"{laidOut.trader_id}",
            lightName = laidOut.light_name,
            questionId = laidOut.question_id,
            currQuestion = laidOut.current_question,
            cdTime = laidOut.cd_time,
            leftCount = laidOut.left_count,
            activeTime = laidOut.rests > 0 ? Info.enterTime + laidOut.rests : 0
        };
    }
}
