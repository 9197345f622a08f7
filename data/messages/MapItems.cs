namespace Town;

public sealed record ReqUpgradeEternalSpring(string mapId, string itemId) : Request<RespCommon.EternalSpringData>;
public sealed record ReqGetEternalSpringReward(string mapId, string itemId) : Request<RespCommon.EternalSpringData>;

public sealed record ReqGetAllMagnifierData : Request<RespCommonGetData<RespCommon.MagnifierData>>;
/// <summary>Reports something that was found in a picture.</summary>
public sealed record ReqExamineMagnifierItem(string mapId, string itemId, string magnifierItemId) : Request;

public sealed record ReqGetMapSpecialBuildingList : Request<RespCommon.UpgradeBuildingData>;
public sealed record ReqGetEternalSpringData : Request<RespCommon.RespEternalSpringData>;

public sealed record ReqGetPartitions(string mapId) : Request<RespCommonGetData<RespCommon.MapPartition>>;

public partial class RespCommon
{
    /// <summary>An object on a map: building, resource, chest or actor.</summary>
    public class MapItemInfo
    {
        public string mapId = "", itemId = "";
        /// <summary>The cell: x + y * width of the map.</summary>
        public int posId;
        /// <summary>What it is: a row of the table for its type.</summary>
        public string resourceId = "";
        /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
        public int resourceType;
        /// <summary>How it is turned.</summary>
        public int style;
        /// <summary>See Construction, and for people QMConfig.NPC_STATUS_*.</summary>
        public int status;
        /// <summary>What clearing it costs, or what is left of a building's totalCost.</summary>
        public int leftCost;
        /// <summary>The whole of a building's totalCost.</summary>
        public int totalCost;
        /// <summary>Places for production that needn't be bought any more; for animals and hives, how many pieces can wait.</summary>
        public int queueNum;
        /// <summary>What lies in it, and how many.</summary>
        public Dictionary<string, int>? output;
        /// <summary>1: the player may move it.</summary>
        public int canEdit;

        /// <summary>While targetItemIds or buildLockItemIds names objects, it is locked. Those in the first unlock it by going
        /// away.</summary>
        public string targetItemIds = "", buildLockItemIds = "";

        /// <summary>The sub-tasks that look for it.</summary>
        public string mineSubTaskId = "";
        /// <summary>A trader, from OrderBusinessmanTemplate.</summary>
        public string businessmanId = "";
        /// <summary>Free: nothing sends them.</summary>
        public Dictionary<string, int>? totalOutput, endOutput;
        /// <summary>The light that falls on it.</summary>
        public string lightName = "";
        /// <summary>A row of QuestionTemplate.</summary>
        public string questionId = "";
        /// <summary>The question that comes next, from 0, or as in <see cref="RespQuestion"/>.</summary>
        public int currQuestion;
        /// <summary>When it has grown back.</summary>
        public int cdTime;
        /// <summary>How often it can be cleared; 0: as often as its row says.</summary>
        public int leftCount;
        /// <summary>From when on it can be used.</summary>
        public int activeTime;

        /// <summary>Whether its status is that of a finished building. Says nothing about things that aren't buildings.</summary>
        public bool IsFinished => status == Construction.FINISHED;
    }

    /// <summary>A part of a building that is built on its own.</summary>
    [Pushed("partitionUpdate", InData = true)]
    public class MapPartition
    {
        public string mapId = "", itemId = "", partitionId = "";
        /// <summary>See Construction.</summary>
        public int status;
        /// <summary>Free: nothing sends it.</summary>
        public int queueNum;

        public bool IsFinished => status == Construction.FINISHED;
    }

    /// <summary>Why something changes on a map.</summary>
    public class ItemTagInfo
    {
        /// <summary>The <see cref="tag"/> of what was hunted: the client shows the change only after the last shot.</summary>
        public const string HUNTED = "hunting";

        public string mapId = "", itemId = "", tag = "";

        public bool IsHunted => tag == HUNTED;
    }

    /// <summary>A building on any map of the player. The status is that of <see cref="Construction"/>.</summary>
    public class BuildingData
    {
        public string mapId, itemId, resourceId;
        public int status;
    }

    /// <summary>A building on any map of the player that isn't finished yet.</summary>
    public class BuildData
    {
        public string mapId, itemId, resourceId;
        public int status;
        /// <summary>How many of the same kind are finished on that map.</summary>
        public int finishNum;
    }

    public class UpgradeBuildingData { public UpgradeBuildingList[] list; }

    public class UpgradeBuildingList
    {
        public string mapId, itemId, tplId;
        public int status;
    }

    /// <summary>What is left over from a map that has closed, and can be exchanged.</summary>
    public class MapExclusiveItemData
    {
        public string mapId = "";
        public ItemInfo[] itemList;
    }

    /// <summary>A picture in which things are hidden, and those that the player has found, rows of MagnifierItemTemplate.</summary>
    public class MagnifierData
    {
        public string mapId = "", itemId = "";
        public string[] magnifierItems;

        [NonSerialized] public TplMagnifier? _tpl;
    }

    public class RespEternalSpringData { public EternalSpringData[] data; }

    [Pushed("updateEternalSpringData")]
    public class EternalSpringData
    {
        public string mapId, itemId;
        /// <summary>When it gives something again.</summary>
        public int cooldown;
        /// <summary>When it gives something again once it is improved.</summary>
        public int cooldown1;
        /// <summary>1: is improved.</summary>
        public int times = -1;
    }
}
