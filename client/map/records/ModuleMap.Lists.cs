namespace Town;

// Which maps the player has, and which of them is the current one of its kind.
public partial class ModuleMap
{
    readonly List<int> _mapNormalIdList = [];
    readonly Dictionary<string, RespCommon.MapInfo> _dictMapInfo = [];
    readonly List<string> _curEventMapId = [];
    string _curNormalMapId = "", _curLimitMapId = "", _curNPCLimitMapId = "", _maxUnlockNormalMapId = "";

    public string curNormalMapId => _curNormalMapId;
    public string curLimitMapId => _curLimitMapId;
    public string curNPCLimitMapId => _curNPCLimitMapId;
    [ForScripts] public string maxUnlockNormalMapId => _maxUnlockNormalMapId;
    public List<string> curEventMapId => _curEventMapId;

    public override void Init()
    {
        Watch<RespMapDataUpdate>(_OnMapDataUpdate);
        Watch<RespMapFogUpdate>(_OnFogDataUpdate);
        Watch<RespUpdateAirshipInfo>(_OnAirshipInfoUpdate);
        Watch<RespUpdateMapExclusiveItemData>(_OnMapExclusiveItemDataUpdate);
        Watch<RespLeaveMap>(_OnLeaveMap);
        Watch<RespForceFogUnLock>(_OnForceUnlockFog);
        Watch<RespInitPartitions>(_OnInitPartitions);
        Watch<RespCommon.MapPartition>(_OnPartitionUpdate);
        Watch<RespCommon.MeltItemData>(_OnMeltUpdate);
        Watch<RespCommon.EternalSpringData>(_OnEternalSpringDataUpdate);
    }

    public override void ClearUserCache()
    {
        _mapNormalIdList.Clear();
        _dictMapInfo.Clear();
        _curEventMapId.Clear();
        _dictMapExclusiveItemData.Clear();
        _dictHomeMapBuildingExists.Clear();
        ForgetBuildings();
        _curMapId = _curLimitMapId = _curNormalMapId = _maxUnlockNormalMapId = "";
        IsSentAway = false;
        ClearMapCache();
    }

    public override Task<bool> OnGameInit()
    {
        _InitMapNormalIdList();
        return Load(
            Need(new ReqGetMapInfoList(), reply => _HandleMapInfoList(reply.list)),
            Need(new ReqGetHomeBaseData(), reply => _HandleMapHomeBuildingList(reply.mapBuildings)),
            Need(new ReqGetAllMapBuildingBaseData(), reply => _HandleMapBuildingList(reply.mapBuildings)),
            Need(new ReqGetMapExclusiveItemData(), reply => _HandleMapExclusiveItemDataList(reply.data)),
            Need(new ReqGetMapSpecialBuildingList(), reply => _HandUpgradeBuilding(reply.list)),
            Need(new ReqGetEternalSpringData(), _HandEternalSpring));
    }

    void _InitMapNormalIdList()
    {
        _mapNormalIdList.Clear();
        _mapNormalIdList.AddRange(moduleTpl.maps.Where(static map => map.type == QMConfig.MAP_TYPE_NORMAL)
            .Select(static map => map.id.ToInt()).Order());
    }

    /// <summary>Takes over the records given, and finds the current map of each kind among all that are known.</summary>
    void _HandleMapInfoList(RespCommon.MapInfo[]? list)
    {
        if (list is null) return;
        foreach (var map in list)
        {
            if (_dictMapInfo.TryGetValue(map.mapId, out var held) && held.openSpecialChestNum != map.openSpecialChestNum)
                DispatchEvent(EVENT_RECEIVE_SPECIAL_CHEST, true);
            _dictMapInfo[map.mapId] = map;
        }

        _curNormalMapId = _curLimitMapId = _curNPCLimitMapId = _maxUnlockNormalMapId = "";
        _curEventMapId.Clear();
        foreach (var map in _dictMapInfo.Values.Where(static map => map.status == QMConfig.MAP_STATUS_UNLOCK
                    && !moduleTpl.IsSubMap(map.mapId))
                .OrderBy(static map => map.mapId.ToInt()))
            switch (moduleTpl.GetMapTpl(map.mapId)?.type)
            {
                case QMConfig.MAP_TYPE_NORMAL:
                    _maxUnlockNormalMapId = map.mapId;
                    if (_curNormalMapId == "" || map.isEnter == 1) _curNormalMapId = map.mapId;
                    break;
                case QMConfig.MAP_TYPE_LIMIT: _curLimitMapId = map.mapId; break;
                case QMConfig.MAP_TYPE_EVENT or QMConfig.MAP_TYPE_GUILDMINE_ENTER: _curEventMapId.Add(map.mapId); break;
                case QMConfig.MAP_TYPE_NPC_LIMIT: _curNPCLimitMapId = map.mapId; break;
            }
    }

    // ---- single maps

    /// <summary>How far the player is on a map; null where the player never was.</summary>
    public RespCommon.MapInfo? GetMapInfo(object? mapId) => _dictMapInfo.GetValueOrDefault($"{mapId}");

    public void SetCanGuide(string mapId, int canGuide)
    {
        if (GetMapInfo(mapId) is { } map) map.canGuide = canGuide;
    }

    public async Task<bool> SetMapBgBrightness(object mapId, float bgBrightness) =>
        await moduleNet.SendAsync(new ReqSetMapBgBrightness($"{mapId}", bgBrightness));

    /// <summary>101 where the tables know no chapter map.</summary>
    public int GetFirstNormalMap() => _mapNormalIdList.FirstOrDefault(101);

    /// <summary>The chapter map before this one; -1 when there is none.</summary>
    public int GetLastMapId(int mapId) => _mapNormalIdList.IndexOf(mapId) is > 0 and var index ? _mapNormalIdList[index - 1] : -1;

    /// <summary>Whether a map has opened that the player has not entered yet.</summary>
    public bool CheckMapUnlockAnimate(int mapId)
    {
        if (GetMapInfo(mapId) is not { } map) return false;
        if (map.isEnter != 0) return false;
        var row = moduleTpl.GetMapTpl(mapId);
        bool isOldEnough = PlayerDataManager.Instance.Player?.Level >= row?.unlockLevel;
        return row?.type switch
        {
            QMConfig.MAP_TYPE_LIMIT => isOldEnough,
            QMConfig.MAP_TYPE_EVENT or QMConfig.MAP_TYPE_GUILDMINE_ENTER =>
                isOldEnough && ScheduleOf(row) is { } schedule && schedule.startTime <= Now,
            _ => map.status == QMConfig.MAP_STATUS_UNLOCK
        };
    }

    /// <summary>Whether a map isn't open yet: an event's map is in the list some days before anybody may go there.</summary>
    public static bool IsAwaited(string mapId) =>
        moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_EVENT } row && !(ScheduleOf(row)?.startTime <= Now);

    /// <summary>The event to which a map belongs.</summary>
    internal static RespCommon.OperationScheduleData? ScheduleOf(TplMap map) =>
        map.type == QMConfig.MAP_TYPE_GUILDMINE_ENTER
            ? moduleActivity.GetActivityGuildMineData(true)
            : moduleActivity.GetOperationSchedeleDataByMapID(map.id.ToInt());

    // ---- what kind of map is on the screen

    /// <summary>The map on the screen: that of the host during a visit.</summary>
    internal string ShownMapId => moduleOtherUser.Viewing ? moduleOtherUser.viewMapId : curMapId;

    /// <summary>Whether the player's own map is on the screen.
    /// A host's town uses the same numbers for its objects, but what the server says isn't about them.</summary>
    internal static bool IsOwnShown => !moduleOtherUser.Viewing;

    /// <summary>Whether the player is in their own town. <see cref="IsHomeMap"/> is also true in somebody else's.</summary>
    internal bool IsAtHome => IsOwnShown && IsHomeMap();

    public bool IsHomeMap() =>
        ShownMapId == (moduleOtherUser is { Viewing: true, account.gId: QMConfig.ACCOUNT_NPC } host
            ? host.npcHomeMapId
            : moduleTpl.GetHomeMapId());

    public bool IsGardenMap() => IsGardenMap(ShownMapId);

    public static bool IsGardenMap(string mapId) => mapId == moduleTpl.GetGardenMapId();

    public bool IsNPCGardenMap() => IsNPCGardenMap(ShownMapId);

    public static bool IsNPCGardenMap(string mapId) => Settings.NpcFriendInfo is [_, _, _, _, _, var garden, ..] && mapId == garden;

    /// <summary>Whether the player's own map is the guild's mine, even during a visit.</summary>
    public bool IsGuildMineMap() => moduleTpl.GetMapTpl(curMapId) is { type: QMConfig.MAP_TYPE_GUILDMINE };

    /// <summary>Whether the player is in the guild mine, or at its entrance.</summary>
    public bool IsNearDreams()
    {
        object? here = MapManager.CurMapId != 0 ? MapManager.CurMapId : moduleUser.GetMapId();
        return moduleTpl.GetMapTpl(here) is { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER } || IsGuildMineMap();
    }

    public bool GuildMineEntryMapIsEnter() =>
        _dictMapInfo.Values.FirstOrDefault(
            static map => moduleTpl.GetMapTpl(map.mapId) is { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER }) is { isEnter: 1 };

    /// <summary>Whether the player is still on a map, and hasn't just entered it again. To be asked after waiting for something.</summary>
    public bool IsStillOn(string mapId) => mapId == curMapId && IsMapSettled();

    /// <summary>Whether the server's data is there and every object stands, so that what depends on the whole map can begin.</summary>
    public bool IsMapSettled() => hasEntered && !MapManager.Instance.isCreateObjs && !moduleView.isReconnect;
}
