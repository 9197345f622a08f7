namespace Town;

/// <summary>The maps of the player: which are open, on which one he stands, and everything that can be done there.</summary>
public sealed partial class ModuleMap : ModuleBase
{
    public const string
        EVENT_MAP_ENTER = nameof(EVENT_MAP_ENTER), // map id
        EVENT_MAP_INIT_FINISH = nameof(EVENT_MAP_INIT_FINISH), // map id, when everything stands there
        EVENT_PRELOAD_START = nameof(EVENT_PRELOAD_START), // bytes in all
        EVENT_PRELOAD_LOADING = nameof(EVENT_PRELOAD_LOADING), // bytes so far
        EVENT_PRELOAD_FINISH = nameof(EVENT_PRELOAD_FINISH),
        EVENT_PRELOADED_FILE = nameof(EVENT_PRELOADED_FILE), // bundle
        EVENT_REFRESH_HUD_COST = nameof(EVENT_REFRESH_HUD_COST),
        EVENT_BUILDING_UPGRADE = nameof(EVENT_BUILDING_UPGRADE),
        EVENT_RECEIVE_SPECIAL_CHEST = nameof(EVENT_RECEIVE_SPECIAL_CHEST),
        EVENT_ETERNAL_SPRING_UPDATE = nameof(EVENT_ETERNAL_SPRING_UPDATE);

    /// <summary>The building at which the guide arrow points.</summary>
    public RespCommon.BuildData? buildData;

    /// <summary>What the last update said of single objects: by map, then by object.</summary>
    public readonly Dictionary<string, Dictionary<string, RespCommon.ItemTagInfo>> _dictTag = [];

    /// <summary>The server's time of the last tap on the home map.</summary>
    public int LastClickTime = -1;
    public bool isShowOrderBoard, isShowOrderBoardGuideArrow, isShowArrowTask;
    public bool isClickHide = true;
    public readonly List<string> awaitBuildIds = [];

    /// <summary>A series of placements: the step from one to the next, and where the last one stands. (0, 0): no series.</summary>
    public Vector2i offsetPos, lastSetPos;
    public int huntingBuildingId, itemHuntingItemId;

    readonly List<int> _mapNormalIdList = [];
    readonly Dictionary<string, RespCommon.MapInfo> _dictMapInfo = [];
    string _curMapId = "", _curNormalMapId = "", _curLimitMapId = "", _curNPCLimitMapId = "", _maxUnlockNormalMapId = "";
    readonly List<string> _curEventMapId = [];

    readonly Dictionary<string, RespCommon.MapItemInfo> _dictMapItem = [];
    string _fogData = "";
    bool _hasEntered;

    readonly Dictionary<string, RespCommon.MeltItemData> _dictMeltItem = [];
    readonly Dictionary<string, RespMeltItem> _dictMeltItemRes = [];
    readonly Dictionary<string, RespCommon.MapExclusiveItemData> _dictMapExclusiveItemData = [];
    readonly Dictionary<string, Dictionary<string, RespCommon.BuildingData>> _dictBuildingByMapId = [];
    readonly Dictionary<string, List<RespCommon.BuildData>> _dictBuildingData = [];
    readonly Dictionary<string, Dictionary<string, RespCommon.BuildData>> _dictUnfinishBuildingDataByMapId = [];
    readonly Dictionary<string, string> _dictPackUpOrSellBuilding = [];
    readonly Dictionary<string, int> _dictItemHunting = [];
    Dictionary<string, Dictionary<int, int>>? _dictMapEvaluate;

    readonly Dictionary<string, RespEnterMap.TurnOverCard> _dictTurnOverCards = [];
    string _turnOverTypeId = "";
    int _turningCardCount;

    readonly List<RespCommon.MapPartition> _partitionQueue = [];
    readonly Dictionary<int, BuildIceFloesEnterGameObject> _iceFloesEnters = [];
    bool _isRotatingIceFloes, _isRotatingPillar;
    int _startRotatingTime;

    /// <summary>Kinds of puzzles that have said in this visit what they want.</summary>
    public readonly HashSet<string> explainedPuzzles = [];
    readonly Dictionary<int, bool> _isOperatingBuilding = [];

    bool _isWhackingMole, _isWhackingMoleCD;
    int _whackMoleEndTime, _whackMoleScore;
    string _whackMoleChestGId = "";
    readonly Dictionary<int, int> _dictWhackMoleScore = [];
    readonly Dictionary<int, Dictionary<int, int>> _dictWhackMoleOrder = [];
    List<BuildMoleGameObject>? _moles;

    Dictionary<string, int>? _dictBoosRatioData;
    readonly Dictionary<string, bool> _dictHomeMapBuildingExists = [];
    readonly Dictionary<string, RespCommon.UpgradeBuildingList> _dictUpgradeBuilding = [];
    readonly Dictionary<string, RespCommon.EternalSpringData> _dictEternalSpringData = [];
    public bool airShipLock;

    /// <summary>Objects whose models were already looked up in this collection.</summary>
    static readonly HashSet<int> _processedIds = [];

    /// <summary>Empty before the first map is entered.</summary>
    public string curMapId => _curMapId;
    public string curNormalMapId => _curNormalMapId;
    public string curLimitMapId => _curLimitMapId;
    public string curNPCLimitMapId => _curNPCLimitMapId;
    public string maxUnlockNormalMapId => _maxUnlockNormalMapId;
    public List<string> curEventMapId => _curEventMapId;

    /// <summary>The server has let the player onto the current map.</summary>
    public bool hasEntered => _hasEntered;
}
