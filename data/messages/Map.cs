namespace Town;

/// <summary>Puts an ingredient into a melting building.</summary>
public sealed record ReqMeltItem(string mapId, string itemId, string ingredientsId, string partitionId) : Request<RespMeltItem>;
/// <summary>Ends the work of a queue at once.</summary>
public sealed record ReqSpeedMelt(string mapId, string itemId, int index, string partitionId) : Request<RespMeltItem>;

public sealed record ReqGetMapExclusiveItemReward(string mapId) : Request<RespGetCommonReward>;

/// <summary>Rates a map, or skips that.</summary>
public sealed record ReqSetMapScore(string mapId, int? rewardScore = null, int? imageScore = null, int? storyScore = null,
    int? difficultyScore = null, string? desc = null, bool skip = false) : Request<RespMapEvaluateData>;

/// <summary>Tells how the fog lies now, and what it no longer hides.</summary>
public sealed record ReqSetFogData(string mapId, string fogData, List<int> traderIdList, List<int> interactiveTargetIdList,
    List<ReqCommon.UnlockItemData> findItemData, string storyId) : Request;
/// <summary>Asks which cells the client has to open.</summary>
public sealed record ReqGetForceUnlockFog(string mapId) : Request<RespForceFogUnLock>;
/// <summary>Reports that these cells are open.</summary>
public sealed record ReqDeleteForceUnlockFog(string mapId) : Request;

/// <summary>Uses an item on a target.</summary>
public sealed record ReqItemHunting(string mapId, string itemId, string costId) : Request<RespItemHunting>;
/// <summary>Uses stamina on a target.</summary>
public sealed record ReqHunting(string mapId, string itemId, bool useLuckItem) : Request<RespHunting>;
/// <summary>Answers a question that a target asks. The first answer is number 1.</summary>
public sealed record ReqQuestion(string mapId, int itemId, string questionId, int currQuestion, int answer) : Request<RespQuestion>;

/// <summary>Begins to whack moles.</summary>
public sealed record ReqWamGameStart(string scheduleId, string mapId, string itemId) : Request;
/// <summary>Reports what the player has whacked, and how many moles got away.</summary>
public sealed record ReqWamGameFinish(string scheduleId, string mapId, string itemId, int score, int misses, bool isFullMiss) : Request;
public sealed record ReqReceiveChest(string mapId, string itemId, string? costItemId) : Request<RespCommonItemDrop>;

public sealed record ReqBuild(string mapId, int posId, string resourceId, int style, bool autoBuy) : Request;
public sealed record ReqMove(string mapId, int posId, string itemId, int style) : Request;
public sealed record ReqPackUp(string mapId, string itemId) : Request;
public sealed record ReqSellBuilding(string mapId, string itemId) : Request;
/// <summary>Finishes the current stage of a part of a building.</summary>
public sealed record ReqUpgradePartition(string mapId, string itemId, string partitionId) : Request<RespCommonItemDrop>;
/// <summary>Finishes the current stage of a building.</summary>
public sealed record ReqUpgrade(string mapId, string itemId, int status, string[] traderIdList, string[] interactiveTargetIdList,
    ReqCommon.UnlockItemData[] findItemData, string storyId, string? fogData = null) : Request<RespCommonItemDrop>;
/// <summary>Pays for the next form of a building.</summary>
public sealed record ReqUpgradeTurnableBuilding(string mapId, string itemId) : Request;
/// <summary>Turns a building into a chest.</summary>
public sealed record ReqTurnBuilding(string mapId, string itemId) : Request;
/// <summary>Changes a building into another one, which may need another place.</summary>
public sealed record ReqMapBuildingChange(string mapId, int itemId, int posX, int posY, bool autoBuy) : Request;
public sealed record ReqCheckPlayerOwnsBuilding(string[] buildingIds) : Request<RespCommonUpdate<Dictionary<string, bool>>>;

/// <summary>Turns over a card of a memory game.</summary>
public sealed record ReqOpenCard(string mapId, string itemId) : Request<RespOpenCard>;

/// <summary>Turns a stone and its neighbours.</summary>
public sealed record ReqFlipchess(string mapId, string itemId, int newStyle) : Request;
public sealed record ReqFlipchessReset(string mapId) : Request;

public sealed record ReqRotatingIceFloes(string mapId, string itemId, int newStyle, bool checkFinish) : Request<RespRotatingIceFloes>;
/// <summary>Asks to which exits there is a way now.</summary>
public sealed record ReqCheckIceFloes(string mapId) : Request<RespRotatingIceFloes>;

public sealed record ReqRotatingStonePillar(string mapId, string itemId, int newStyle, bool checkFinish, string[] traderIdList,
    string[] interactiveTargetIdList, ReqCommon.UnlockItemData[] findItemData, string fogData, string storyId) : Request;

public sealed record ReqGetMapInfoList : Request<RespGetMapInfoList>;
public sealed record ReqGetHomeBaseData : Request<RespGetHomeBaseData>;
public sealed record ReqGetAllMapBuildingBaseData : Request<RespGetAllMapBuildingBaseData>;
public sealed record ReqGetMapExclusiveItemData : Request<RespGetMapExclusiveItemData>;
public sealed record ReqSetMapBgBrightness(string mapId, float bgBrightness) : Request;

/// <summary>Clears something from the map. With it go the fog that opens and what that uncovers.</summary>
public sealed record ReqMine(string mapId, string itemId, int cost, string[] traderIdList, string[] interactiveTargetIdList,
    ReqCommon.UnlockItemData[] findItemData, string storyId, string? fogData = null, int? checkCost = null, string? step = null)
    : Request<RespCommonItemDrop>;
public sealed record ReqOpenBuildingBox(string mapId, string itemId) : Request<RespCommonItemDrop>;
/// <summary>Clears several things at once; see <see cref="ReqMine"/>.</summary>
public sealed record ReqBomb(string mapId, int bombType, string[] itemIds, int[] costs, string[] traderIdList,
    string[] interactiveTargetIdList, ReqCommon.UnlockItemData[] findItemData, string fogData, string bombId, bool isAd, string storyId,
    int msgSendTime, int[] checkCosts, string step) : Request<RespCommonItemDrop>;
/// <summary>Lets an airship land on a cell.</summary>
public sealed record ReqAirShipInit(string mapId, int posId) : Request;
/// <summary>Brings back a resource at once, for items (type "item") or gems.</summary>
public sealed record ReqSpeedUpResource(string mapId, string itemId, string type, int itemNum) : Request;

public sealed record ReqEnterMap(string mapId) : Request<RespEnterMap>;
/// <summary>Sets who plays on some maps, and who goes with them.</summary>
public sealed record ReqSetMainActor(string mapId, string[] mapIds, string[] mainActors, string[] followActors, bool delOtherActor)
    : Request;

public partial class RespCommon
{
    /// <summary>How far the player is on a map.</summary>
    public class MapInfo
    {
        public string mapId = "";
        /// <summary>QMConfig.MAP_STATUS_*.</summary>
        public int status;
        /// <summary>When it was first entered.</summary>
        public int enterTime;
        /// <summary>When it closes; 0: never.</summary>
        public int endTime;
        /// <summary>1 if ever entered.</summary>
        public int isEnter;
        /// <summary>When it was last entered.</summary>
        public int lastEntry;
        /// <summary>Who plays there, rows of NPCTemplate; none: the map's own.</summary>
        public string[]? mainActors;
        /// <summary>Who follows, rows of NPCTemplate.</summary>
        public string[]? followActors;
        public int openSpecialChestNum;
        /// <summary>0: that of the layout.</summary>
        public float bgBrightness = 1f;
        /// <summary>The player's level when they first came.</summary>
        public int enterLevel;
        /// <summary>1: was rated.</summary>
        public int isScore;
        /// <summary>1: shows the way out.</summary>
        public int canGuide;
    }
}

/// <summary>Everything on a map, whether it is the player's own or that of somebody visited.</summary>
public class RespEnterMap : RespBase
{
    public MapData? mapData;
    public DeleteInfo? mapDelete;
    public RespCommon.MapInfo[]? mapInfoList;
    public AirShipInfo? airshipInfo;
    public RespCommon.OrderBusinessmanInfo[]? businessmanList;
    public RespCommon.MeltItemData[]? meltList;
    public TurnOverCardInfo? turnOverCardData;
    public HuntingAttributeData[]? huntingAttributeData;
    public RespCommon.RespWaterSortData[]? waterSortingData;

    /// <summary>Only of somebody visited.</summary>
    public RespCommon.MapPartition[]? buildingPartitionData;
    /// <summary>Only of somebody visited.</summary>
    public BuildingAppearanceData[]? buildingAppearanceData;
    /// <summary>Only of somebody visited.</summary>
    public RespCommon.RespBuildPlace[]? buildingPlaceData;
    /// <summary>Only of somebody visited.</summary>
    public FreighterData[]? freighterData;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.BaseData? gardenBaseData;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.CultivationFieldData[]? gardenCulFields;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.PlantData[]? gardenPlants;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.FairyData[]? gardenFairies;
    /// <summary>Only of somebody visited.</summary>
    public GreetingCardData[]? greetingCardData;
    /// <summary>Only of somebody visited.</summary>
    public RespGetOrderShipData? orderShipData;
    /// <summary>As in OrderShipData, only of somebody visited.</summary>
    public int? orderShipStatus;
    /// <summary>Only of somebody visited.</summary>
    public RespCommon.ProductInfo[]? productList;
    /// <summary>Buildings at work, only of somebody visited.</summary>
    public string[]? workingBuildingList;
    /// <summary>Only of somebody visited.</summary>
    public int? staminaPotLevel;
    /// <summary>Only of somebody visited.</summary>
    public RespCommon.TurkeyDraw[]? turkeyDrawData;

    public class MapData
    {
        /// <summary>The objects that aren't as in the layout of the map.</summary>
        public RespCommon.MapItemInfo[]? mapItems;
        /// <summary>Bytes in Base64: see Fog.</summary>
        public string fogData = "";
    }

    /// <summary>What no longer stands where the layout of the map has it.</summary>
    public class DeleteInfo { public string[]? itemIds; }

    public class AirShipInfo
    {
        public int appearTime;
        /// <summary>Free: nothing reads it.</summary>
        public int bombCount;
    }

    /// <summary>Something to hunt that was given treats: as in <see cref="RespGuildMineBossHuntingData"/>.</summary>
    public class HuntingAttributeData
    {
        /// <summary>The object on the map.</summary>
        public string itemId;
        public int ratio;
    }

    /// <summary>A game of cards that are found in pairs, a row of TurnOverCardTypeTemplate.</summary>
    public class TurnOverCardInfo
    {
        public string typeId = "";
        public TurnOverCard[] list;
    }

    public class TurnOverCard
    {
        /// <summary>The values of <see cref="status"/>. Cards that match are taken away.</summary>
        public const int FACE_DOWN = QMConfig.TURN_OVER_CARD_STATUS_BACK, FACE_UP = QMConfig.TURN_OVER_CARD_STATUS_FRONT,
            MATCHED = QMConfig.TURN_OVER_CARD_STATUS_DELETE;

        /// <summary>The object on the map.</summary>
        public string itemId = "";
        /// <summary>Its picture, counted from 0 in the resNames of the type.</summary>
        public int resNameIdx;
        /// <summary>The picture, filled in by the client.</summary>
        public string resName = "";
        /// <summary>FACE_DOWN, FACE_UP or MATCHED.</summary>
        public int status;
    }
}

[Pushed("mapDataUpdate")]
public class RespMapDataUpdate : RespBase
{
    /// <summary>What is new or has changed.</summary>
    public RespCommon.MapItemInfo[]? change;
    public RemoveInfo[]? remove;
    public RespCommon.MapInfo[]? mapInfo;
    public RespCommon.ItemTagInfo[]? tag;
    /// <summary>Free: nothing reads it.</summary>
    public string eventType = "";
    /// <summary>Maps that the player no longer has.</summary>
    public string[]? mapRemove;

    public class RemoveInfo { public string mapId = "", itemId = ""; }
}

/// <summary>The map on which the player is has closed.</summary>
[Pushed("leaveMap")]
public class RespLeaveMap { public string from = "", to = ""; }

[Pushed("initPartitions")]
public class RespInitPartitions : RespCommonGetData<RespCommon.MapPartition>;

[Pushed("updateMapFog")]
public class RespMapFogUpdate : RespBase { public string mapId = "", fogData = ""; }

/// <summary>Cells whose fog the client has to open.</summary>
[Pushed("updateForceUnlockFog")]
public class RespForceFogUnLock
{
    public ForceFogUnLockData[] posList;
    public string mapId = "";
}

public class ForceFogUnLockData { public int x = -1, y = -1; }

public class RespGetMapInfoList : RespBase { public RespCommon.MapInfo[] list; }

public class RespGetHomeBaseData : RespBase { public RespCommon.BuildingData[] mapBuildings; }

public class RespGetAllMapBuildingBaseData : RespBase { public RespCommon.BuildData[] mapBuildings; }

public class RespGetMapExclusiveItemData : RespBase { public RespCommon.MapExclusiveItemData[] data; }

[Pushed("updateMapExclusiveItemData")]
public class RespUpdateMapExclusiveItemData : RespBase { public RespCommon.MapExclusiveItemData data; }

[Pushed("updateAirshipInfo")]
public class RespUpdateAirshipInfo : RespBase
{
    /// <summary>As in AirShipInfo.</summary>
    public int appearTime, bombCount;
}

/// <summary>How all players have rated a map, in stars.</summary>
public class RespMapEvaluateData { public float rewardScore, imageScore, storyScore, difficultyScore; }

public class RespOpenCard : RespBase { public RespEnterMap.TurnOverCard[] changeItems; }

public class RespRotatingIceFloes : RespBase
{
    /// <summary>The exits to which there is a way now.</summary>
    public string[] exitList;
}

public class RespQuestion : RespBase
{
    /// <summary>What <see cref="currQuestion"/> is after the last one.</summary>
    public const int ALL_ANSWERED = QMConfig.QUESTION_RESULT_SUCCESS, FAILED = QMConfig.QUESTION_RESULT_FAIL;

    /// <summary>As in MapItemInfo.</summary>
    public int currQuestion;
    /// <summary>Whether the answer was right.</summary>
    public bool result;
}

public class RespHunting : RespBase
{
    public int damage;
    /// <summary>1: it has gone.</summary>
    public int isDead;
    public string mapId = "", itemId = "";
    /// <summary>What has taken its place.</summary>
    public RespCommon.MapItemInfo[] itemList;
}

public class RespItemHunting : RespHunting;

public class RespMeltItem : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    public RespCommon.MeltItemData data;
}
