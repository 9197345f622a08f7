namespace Town;

public partial class RespCommon
{
    /// <summary>One production of a building. A partition's number is folded into its item id when the record is read.</summary>
    public class ProductInfo : IPreProcess
    {
        public string gId = "", mapId = "", itemId = "", partitionId = "";
        /// <summary>What is made, of the resourceType.</summary>
        public string resourceId = "";
        /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
        public int resourceType;
        /// <summary>QMConfig.PRODUCT_STATUS_*.</summary>
        public int status;
        public int endTime;
        /// <summary>Only of animals and hives: what they have given so far.</summary>
        public int productCount;
        /// <summary>Only of animals and hives: what still waits of that.</summary>
        public int storageNum;

        [NonSerialized] public TplCompose.Type _type;

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    /// <summary>A building that melts things down. Its three moulds are filled one after the other.</summary>
    public class MeltItemData : IPreProcess
    {
        /// <summary>How many moulds a pot has.</summary>
        public const int MOULDS = 3;

        public string mapId = "", itemId = "", partitionId = "";
        /// <summary>The mould being filled, from 1.</summary>
        public int currQueue;
        /// <summary>The points in it.</summary>
        public int currQueuePoint;
        /// <summary>When each mould is done.</summary>
        public int endTime1, endTime2, endTime3;

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    /// <summary>The research that is under way: something that was sown in a bed, and is brought in for pep.</summary>
    public class GraduateInfo
    {
        /// <summary>The bed on the home map.</summary>
        public string buildingId = "";
        /// <summary>What was sown, a row of MapResourceTemplate.</summary>
        public string resourceId = "";
        public int resourceType, endTime;
        /// <summary>The pep that it still takes; 0: the bed is empty.</summary>
        public int leftCost;
    }

    /// <summary>So many workers were hired until a time.</summary>
    public class WorkerInfo { public int workerNum, expireTime; }

    /// <summary>One more place for production, until a time.</summary>
    [Answers("getComposeTempQueueData")]
    [Pushed("composeTempQueueUpdate")]
    public class RespTempQueue
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int endTime;
    }

    [Answers("getBuildingFreeSpeedData")]
    public class GetBuildingFreeSpeed { public BuildingFreeSpeedData[] data; }

    /// <summary>How often production in a kind of building was finished at once for nothing.</summary>
    public class BuildingFreeSpeedData
    {
        public string mapId, tplId;
        public int times;
    }

    [Answers("getBuildingComposeTimesData")]
    public class RespBuildingComposeTimesData { public RespBuildingComposeTimesInfo[] data; }

    /// <summary>How often a kind of building has made something: see composeChangeNum in ComposeTemplate.</summary>
    public class RespBuildingComposeTimesInfo
    {
        public string mapId, buildingId;
        public int outputId, times;
    }

    public class IndustryData
    {
        /// <summary>A row of IndustryTemplate.</summary>
        public string tplId = "";

        /// <summary>All steps learned, and the level of each upgrade: the fields are found by the names in IndustryBuffTemplate.</summary>
        public int totalLevel, exp, money, time, queue, freighterTime, freighterExp, huntingTime, huntingRatio;
    }

    /// <summary>For each upgrade, what it adds to which building, good, ship or hunting area.</summary>
    public class IndustryBuffs { public Dictionary<string, Dictionary<string, int>> buffs; }
}

[Answers("getProductList")]
public class RespGetProductList : RespBase { public RespCommon.ProductInfo[] list; }

[Pushed("productUpdate")]
public class RespProductUpdate : RespBase
{
    public RespCommon.ProductInfo[]? change;
    /// <summary>gIds.</summary>
    public string[]? remove;
    /// <summary>Free: nothing reads it.</summary>
    public string eventType = "";
}

[Answers("getWorkerList")]
public class RespGetWorkerList : RespBase { public RespCommon.WorkerInfo[] list; }

[Pushed("workerUpdate")]
public class RespWorkerUpdate : RespBase { public RespCommon.WorkerInfo[] change; }

[Answers("getGraduateData")]
public class RespGetGraduateData : RespBase
{
    /// <summary>False: the data doesn't count.</summary>
    public bool isOpen;
    public RespCommon.GraduateInfo? data;
}

[Pushed("updateGraduate")]
public class RespUpdateGraduate : RespBase { public RespCommon.GraduateInfo data; }

[Answers("graduateMine")]
public class RespGraduateMine : RespBase { public RespCommon.DropInfo[]? resItems; }

public class RespIndustry
{
    [Answers("getIndustryList")]
    public class RespGetIndustryList : RespBase
    {
        public RespCommon.IndustryData[] list;
        public RespCommon.IndustryBuffs buffs;
    }
}

[Answers("getActivityMapIndustryList")]
public class RespMapIndustryData
{
    public MapIndustryData[] list;
    public MapIndustryBuff buffs;
}

/// <summary>The same as <see cref="RespCommon.IndustryData"/>, for a building on an event's map.</summary>
public class MapIndustryData
{
    public string mapId, buildingId;
    public int totalLevel, time, queue, compose;
}

public class MapIndustryBuff { public Dictionary<string, Dictionary<string, int>> buffs; }

[Answers("getResearchCenterData")]
public class RespResearchCenterData { public ResearchCenterData[] data; }

/// <summary>A project of ResearchCenterTemplate that works until a time.</summary>
public class ResearchCenterData
{
    public string tplId = "";
    public int endTime;
}
