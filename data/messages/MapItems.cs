namespace Town;

public partial class RespCommon
{
    /// <summary>An object on a map: building, resource, chest or actor.</summary>
    public class MapItemInfo
    {
        public string mapId = "", itemId = "";
        public int posId; // the cell: x + y * width of the map
        public string resourceId = ""; // what it is: a row of the table for its type
        public int resourceType; // QMConfig.MAPITEM_TYPE_*
        public int style, status; // how it is turned; see Construction, and for people QMConfig.NPC_STATUS_*
        public int leftCost, totalCost; // what clearing it costs, or a building's totalCost: what is left of that, and the whole
        public int queueNum; // places for production that needn't be bought any more; for animals and hives, how many pieces can wait
        public Dictionary<string, int>? output; // what lies in it, and how many
        public int canEdit; // 1: the player may move it

        // While either names objects, it is locked. Those in the first unlock it by going away.
        public string targetItemIds = "", buildLockItemIds = "";

        public string mineSubTaskId = "", businessmanId = ""; // the sub-tasks that look for it; and a trader, from OrderBusinessmanTemplate
        public Dictionary<string, int>? totalOutput, endOutput; // free: nothing sends them
        public string lightName = "", questionId = ""; // the light that falls on it, and a row of QuestionTemplate
        public int currQuestion; // the question that comes next, from 0, or QMConfig.QUESTION_RESULT_*
        public int cdTime, leftCount; // when it has grown back, and how often it can be cleared; 0: as often as its row says
        public int activeTime; // from when on it can be used

        /// <summary>Whether its status is that of a finished building. Says nothing about things that aren't buildings.</summary>
        public bool IsFinished => status == Construction.FINISHED;
    }

    /// <summary>A part of a building that is built on its own.</summary>
    [Answers("getPartitions")]
    public class MapPartition
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int status, queueNum; // see Construction; queueNum is free: nothing sends it

        public bool IsFinished => status == Construction.FINISHED;
    }

    /// <summary>Why something changes on a map. "hunting": the client shows it only after the last shot.</summary>
    public class ItemTagInfo { public string mapId = "", itemId = "", tag = ""; }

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
        public int status, finishNum; // finishNum: how many of the same kind are finished on that map
    }

    [Answers("getMapSpecialBuildingList")]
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
        public int cooldown, cooldown1; // when it gives something again, as it was and once it is improved
        public int times = -1; // 1: is improved
    }
}
