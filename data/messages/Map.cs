namespace Town;

public partial class RespCommon
{
    /// <summary>How far the player is on a map.</summary>
    public class MapInfo
    {
        public string mapId = "";
        public int status; // QMConfig.MAP_STATUS_*
        public int enterTime, endTime, isEnter, lastEntry; // first entered, closes (0: never), 1 if ever entered, and last entered
        public string[]? mainActors, followActors; // who plays there and who follows, rows of NPCTemplate; no mainActors: the map's own
        public int openSpecialChestNum;
        public float bgBrightness = 1f; // 0: that of the layout
        public int enterLevel; // the player's level when they first came
        public int isScore, canGuide; // 1: was rated, and shows the way out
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

    // Only of somebody visited.
    public RespGetOrderShipData? orderShipData;
    public FreighterData[]? freighterData;
    public GreetingCardData[]? greetingCardData;
    public BuildingAppearanceData[]? buildingAppearanceData;

    public TurnOverCardInfo? turnOverCardData;

    // Only of somebody visited.
    public RespGarden.BaseData? gardenBaseData;
    public RespGarden.CultivationFieldData[]? gardenCulFields;
    public RespGarden.PlantData[]? gardenPlants;
    public RespGarden.FairyData[]? gardenFairies;
    public RespCommon.TurkeyDraw[]? turkeyDrawData;

    public HuntingAttributeData[]? huntingAttributeData;
    public string[]? workingBuildingList; // buildings at work, only of somebody visited
    public RespCommon.RespWaterSortData[]? waterSortingData;

    public class MapData
    {
        public RespCommon.MapItemInfo[]? mapItems; // those that aren't as in the layout of the map
        public string fogData = ""; // bytes in Base64: see Fog
    }

    /// <summary>What no longer stands where the layout of the map has it.</summary>
    public class DeleteInfo { public string[]? itemIds; }

    public class AirShipInfo { public int appearTime, bombCount; } // bombCount is free: nothing reads it

    /// <summary>Something to hunt that was given treats: as in <see cref="RespGuildMineBossHuntingData"/>.</summary>
    public class HuntingAttributeData
    {
        public string itemId; // the object on the map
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
        public string itemId = ""; // the object on the map
        public int resNameIdx; // its picture, counted from 0 in the resNames of the type
        public string resName = ""; // that picture, filled in by the client
        public int status; // QMConfig.TURN_OVER_CARD_STATUS_*
    }
}

[Pushed("mapDataUpdate")]
public class RespMapDataUpdate : RespBase
{
    public RespCommon.MapItemInfo[]? change; // what is new or has changed
    public RemoveInfo[]? remove;
    public RespCommon.MapInfo[]? mapInfo;
    public RespCommon.ItemTagInfo[]? tag;
    public string eventType = ""; // free: nothing reads it
    public string[]? mapRemove; // maps that the player no longer has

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
public class RespUpdateAirshipInfo : RespBase { public int appearTime, bombCount; } // as in AirShipInfo

/// <summary>How all players have rated a map, in stars.</summary>
[Answers("setMapScore")]
public class RespMapEvaluateData { public float rewardScore, imageScore, storyScore, difficultyScore; }

[Answers("openCard")]
public class RespOpenCard : RespBase { public RespEnterMap.TurnOverCard[] changeItems; }

[Answers("checkIceFloes", "rotatingIceFloes")]
public class RespRotatingIceFloes : RespBase { public string[] exitList; } // the exits to which there is a way now

[Answers("question")]
public class RespQuestion : RespBase
{
    public int currQuestion; // as in MapItemInfo
    public bool result; // whether the answer was right
}

[Answers("hunting")]
public class RespHunting : RespBase
{
    public int damage, isDead; // isDead 1: it has gone
    public string mapId = "", itemId = "";
    public RespCommon.MapItemInfo[] itemList; // what has taken its place
}

[Answers("itemHunting")]
public class RespItemHunting : RespHunting;

[Answers("meltItem", "speedMelt")]
public class RespMeltItem : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    public RespCommon.MeltItemData data;
}
