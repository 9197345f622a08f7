namespace Town;

public partial class RespCommon
{
    /// <summary>How far the player is on a map.</summary>
    public class MapInfo
    {
        public string mapId = "";
        public int status, enterTime, endTime, isEnter, lastEntry;
        public string[]? mainActors, followActors;
        public int openSpecialChestNum;
        public float bgBrightness = 1f;
        public int enterLevel, isScore, canGuide;
    }
}

/// <summary>Everything on a map, whether it is the player's own or that of somebody visited.</summary>
[Answers("enterMap", "getOtherPlayerGardenData", "getOtherPlayerHomeData")]
public class RespEnterMap : RespBase
{
    public MapData? mapData;
    public DeleteInfo? mapDelete;
    public RespCommon.MapInfo[]? mapInfoList;
    public AirShipInfo? airshipInfo;
    public RespCommon.OrderBusinessmanInfo[]? businessmanList;
    public RespCommon.MeltItemData[]? meltList;
    public RespGetOrderShipData? orderShipData;
    public FreighterData[]? freighterData;
    public GreetingCardData[]? greetingCardData;
    public BuildingAppearanceData[]? buildingAppearanceData;
    public TurnOverCardInfo? turnOverCardData;
    public RespGarden.BaseData? gardenBaseData;
    public RespGarden.CultivationFieldData[]? gardenCulFields;
    public RespGarden.PlantData[]? gardenPlants;
    public RespGarden.FairyData[]? gardenFairies;
    public RespCommon.TurkeyDraw[]? turkeyDrawData;
    public HuntingAttributeData[]? huntingAttributeData;
    public string[]? workingBuildingList;
    public RespCommon.RespWaterSortData[]? waterSortingData;

    public class MapData
    {
        public RespCommon.MapItemInfo[]? mapItems;
        public string fogData = "";
    }

    public class DeleteInfo { public string[]? itemIds; }

    public class AirShipInfo { public int appearTime, bombCount; }

    public class HuntingAttributeData
    {
        public string itemId;
        public int ratio;
    }

    public class TurnOverCardInfo
    {
        public string typeId = "";
        public TurnOverCard[] list;
    }

    public class TurnOverCard
    {
        public string itemId = "";
        public int resNameIdx;
        public string resName = "";
        public int status;
    }
}

[Pushed("mapDataUpdate")]
public class RespMapDataUpdate : RespBase
{
    public RespCommon.MapItemInfo[]? change;
    public RemoveInfo[]? remove;
    public RespCommon.MapInfo[]? mapInfo;
    public RespCommon.ItemTagInfo[]? tag;
    public string eventType = "";
    public string[]? mapRemove;

    public class RemoveInfo { public string mapId = "", itemId = ""; }
}

[Pushed("updateMapFog")]
public class RespMapFogUpdate : RespBase { public string mapId = "", fogData = ""; }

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
public class RespUpdateAirshipInfo : RespBase { public int appearTime, bombCount; }

[Answers("setMapScore")]
public class RespMapEvaluateData { public float rewardScore, imageScore, storyScore, difficultyScore; }

[Answers("openCard")]
public class RespOpenCard : RespBase { public RespEnterMap.TurnOverCard[] changeItems; }

[Answers("checkIceFloes", "rotatingIceFloes")]
public class RespRotatingIceFloes : RespBase { public string[] exitList; }

[Answers("question")]
public class RespQuestion : RespBase
{
    public int currQuestion;
    public bool result;
}

[Answers("hunting")]
public class RespHunting : RespBase
{
    public int damage, isDead;
    public string mapId = "", itemId = "";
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
