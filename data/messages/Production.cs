namespace Town;

public partial class RespCommon
{
    /// <summary>One production of a building. A partition's number is folded into its item id when the record is read.</summary>
    public class ProductInfo : IPreProcess
    {
        public string gId = "", mapId = "", itemId = "", partitionId = "", resourceId = "";
        public int resourceType, status, endTime, productCount, storageNum;

        [NonSerialized] public TplCompose.Type _type;

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    public class MeltItemData : IPreProcess
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int currQueue, currQueuePoint, endTime1, endTime2, endTime3;

        public void PreProcess() => itemId = Partition.GlobalId(itemId, partitionId);
    }

    public class GraduateInfo
    {
        public string buildingId = "", resourceId = "";
        public int resourceType, endTime, leftCost;
    }

    public class WorkerInfo { public int workerNum, expireTime; }

    [Answers("getComposeTempQueueData")]
    [Pushed("composeTempQueueUpdate")]
    public class RespTempQueue
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int endTime;
    }

    [Answers("getBuildingFreeSpeedData")]
    public class GetBuildingFreeSpeed { public BuildingFreeSpeedData[] data; }

    public class BuildingFreeSpeedData
    {
        public string mapId, tplId;
        public int times;
    }

    [Answers("getBuildingComposeTimesData")]
    public class RespBuildingComposeTimesData { public RespBuildingComposeTimesInfo[] data; }

    public class RespBuildingComposeTimesInfo
    {
        public string mapId, buildingId;
        public int outputId, times;
    }

    public class IndustryData
    {
        public string tplId = "";
        public int totalLevel, exp, money, time, queue, freighterTime, freighterExp, huntingTime, huntingRatio;
    }

    public class IndustryBuffs { public Dictionary<string, Dictionary<string, int>> buffs; }
}

[Answers("getProductList")]
public class RespGetProductList : RespBase { public RespCommon.ProductInfo[] list; }

[Pushed("productUpdate")]
public class RespProductUpdate : RespBase
{
    public RespCommon.ProductInfo[]? change;
    public string[]? remove;
    public string eventType = "";
}

[Answers("getWorkerList")]
public class RespGetWorkerList : RespBase { public RespCommon.WorkerInfo[] list; }

[Pushed("workerUpdate")]
public class RespWorkerUpdate : RespBase { public RespCommon.WorkerInfo[] change; }

[Answers("getGraduateData")]
public class RespGetGraduateData : RespBase
{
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

public class MapIndustryData
{
    public string mapId, buildingId;
    public int totalLevel, time, queue, compose;
}

public class MapIndustryBuff { public Dictionary<string, Dictionary<string, int>> buffs; }

[Answers("getResearchCenterData")]
public class RespResearchCenterData { public ResearchCenterData[] data; }

public class ResearchCenterData
{
    public string tplId = "";
    public int endTime;
}
