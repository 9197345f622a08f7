namespace Town;

public partial class RespCommon
{
    /// <summary>An object on a map: building, resource, chest or actor.</summary>
    public class MapItemInfo
    {
        public string mapId = "", itemId = "";
        public int posId;
        public string resourceId = "";
        public int resourceType, style, status, leftCost, totalCost, queueNum;
        public Dictionary<string, int>? output;
        public int canEdit;
        public string targetItemIds = "", buildLockItemIds = "", mineSubTaskId = "", businessmanId = "";
        public Dictionary<string, int>? totalOutput, endOutput;
        public string lightName = "", questionId = "";
        public int currQuestion, cdTime, leftCount, activeTime;
    }

    /// <summary>A part of a building that is built on its own.</summary>
    [Answers("getPartitions")]
    public class MapPartition
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int status, queueNum;
    }

    public class ItemTagInfo { public string mapId = "", itemId = "", tag = ""; }

    public class BuildingData
    {
        public string mapId, itemId, resourceId;
        public int status;
    }

    public class BuildData
    {
        public string mapId, itemId, resourceId;
        public int status, finishNum;
    }

    [Answers("getMapSpecialBuildingList")]
    public class UpgradeBuildingData { public UpgradeBuildingList[] list; }

    public class UpgradeBuildingList
    {
        public string mapId, itemId, tplId;
        public int status;
    }

    public class MapExclusiveItemData
    {
        public string mapId = "";
        public ItemInfo[] itemList;
    }

    [Answers("getAllMagnifierData")]
    public class MagnifierData
    {
        public string mapId = "", itemId = "";
        public string[] magnifierItems;

        [NonSerialized] public TplMagnifier? _tpl;
    }

    [Answers("getEternalSpringData")]
    public class RespEternalSpringData { public EternalSpringData[] data; }

    public class EternalSpringData
    {
        public string mapId, itemId;
        public int cooldown, cooldown1;
        public int times = -1;
    }
}
