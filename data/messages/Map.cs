namespace Town;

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
[Answers("enterMap")]
public class RespEnterMap : RespBase
{
    public MapData? mapData;
    public DeleteInfo? mapDelete;
    public RespCommon.MapInfo[]? mapInfoList;
    public AirShipInfo? airshipInfo;
    public RespCommon.OrderBusinessmanInfo[]? businessmanList;
    public RespCommon.MeltItemData[]? meltList;

    /// <summary>Only of somebody visited.</summary>
    public RespGetOrderShipData? orderShipData;
    /// <summary>Only of somebody visited.</summary>
    public FreighterData[]? freighterData;
    /// <summary>Only of somebody visited.</summary>
    public GreetingCardData[]? greetingCardData;
    /// <summary>Only of somebody visited.</summary>
    public BuildingAppearanceData[]? buildingAppearanceData;

    public TurnOverCardInfo? turnOverCardData;

    /// <summary>Only of somebody visited.</summary>
    public RespGarden.BaseData? gardenBaseData;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.CultivationFieldData[]? gardenCulFields;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.PlantData[]? gardenPlants;
    /// <summary>Only of somebody visited.</summary>
    public RespGarden.FairyData[]? gardenFairies;
    /// <summary>Only of somebody visited.</summary>
    public RespCommon.TurkeyDraw[]? turkeyDrawData;

    public HuntingAttributeData[]? huntingAttributeData;
    /// <summary>Buildings at work, only of somebody visited.</summary>
    public string[]? workingBuildingList;
    public RespCommon.RespWaterSortData[]? waterSortingData;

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

[Pushed("updateMapFog")]
public class RespMapFogUpdate : RespBase { public string mapId = "", fogData = ""; }

/// <summary>Cells whose fog the client has to open.</summary>
[Answers("getForceUnlockFog")]
[Pushed("updateForceUnlockFog")]
public class RespForceFogUnLock
{
    public ForceFogUnLockData[] posList;
    public string mapId = "";
}

public class ForceFogUnLockData { public int x = -1, y = -1; }

[Answers("getMapInfoList")]
public class RespGetMapInfoList : RespBase { public RespCommon.MapInfo[] list; }

[Answers("getHomeBaseData")]
public class RespGetHomeBaseData : RespBase { public RespCommon.BuildingData[] mapBuildings; }

[Answers("getAllMapBuildingBaseData")]
public class RespGetAllMapBuildingBaseData : RespBase { public RespCommon.BuildData[] mapBuildings; }

[Answers("getMapExclusiveItemData")]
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
[Answers("setMapScore")]
public class RespMapEvaluateData { public float rewardScore, imageScore, storyScore, difficultyScore; }

[Answers("openCard")]
public class RespOpenCard : RespBase { public RespEnterMap.TurnOverCard[] changeItems; }

[Answers("checkIceFloes", "rotatingIceFloes")]
public class RespRotatingIceFloes : RespBase
{
    /// <summary>The exits to which there is a way now.</summary>
    public string[] exitList;
}

[Answers("question")]
public class RespQuestion : RespBase
{
    /// <summary>What <see cref="currQuestion"/> is after the last one.</summary>
    public const int ALL_ANSWERED = QMConfig.QUESTION_RESULT_SUCCESS, FAILED = QMConfig.QUESTION_RESULT_FAIL;

    /// <summary>As in MapItemInfo.</summary>
    public int currQuestion;
    /// <summary>Whether the answer was right.</summary>
    public bool result;
}

[Answers("hunting")]
public class RespHunting : RespBase
{
    public int damage;
    /// <summary>1: it has gone.</summary>
    public int isDead;
    public string mapId = "", itemId = "";
    /// <summary>What has taken its place.</summary>
    public RespCommon.MapItemInfo[] itemList;
}

[Answers("itemHunting")]
public class RespItemHunting : RespHunting;

[Answers("meltItem", "speedMelt")]
public class RespMeltItem : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    public RespCommon.MeltItemData data;
}
