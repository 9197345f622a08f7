namespace Town;

public partial class RespCommon
{
    /// <summary>One production of a building. A partition's number is folded into its item id when the record is read.</summary>
    public class ProductInfo : IPreProcess
    {
        public string gId = "", mapId = "", itemId = "", partitionId = "", resourceId = ""; // resourceId: what is made, of the resourceType
        public int resourceType, status, endTime; // QMConfig.MAPITEM_TYPE_* and PRODUCT_STATUS_*
        public int productCount, storageNum; // only of animals and hives: what they have given so far, and what of it still waits

        [NonSerialized] public TplCompose.Type _type;

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    /// <summary>A building that melts things down. Its three moulds are filled one after the other.</summary>
    public class MeltItemData : IPreProcess
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int currQueue, currQueuePoint; // the mould being filled, from 1, and the points in it
        public int endTime1, endTime2, endTime3; // when each mould is done

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    /// <summary>The research that is under way: something that was sown in a bed, and is brought in for pep.</summary>
    public class GraduateInfo
    {
        public string buildingId = "", resourceId = ""; // the bed on the home map; and what was sown, a row of MapResourceTemplate
        public int resourceType, endTime, leftCost; // leftCost: the pep that it still takes; 0: the bed is empty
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
        public string tplId = ""; // a row of IndustryTemplate

        // All steps learned, and the level of each upgrade: the fields are found by the names in IndustryBuffTemplate.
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
    public string[]? remove; // gIds
    public string eventType = ""; // free: nothing reads it
}

[Answers("getWorkerList")]
public class RespGetWorkerList : RespBase { public RespCommon.WorkerInfo[] list; }

[Pushed("workerUpdate")]
public class RespWorkerUpdate : RespBase { public RespCommon.WorkerInfo[] change; }

[Answers("getGraduateData")]
public class RespGetGraduateData : RespBase
{
    public bool isOpen; // false: the data doesn't count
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
