namespace Town;

public sealed record ReqGetProductList : Request<RespGetProductList>;
public sealed record ReqGetGraduateData : Request<RespGetGraduateData>;
public sealed record ReqGetWorkerList : Request<RespGetWorkerList>;
public sealed record ReqGetComposeTempQueueData : Request<RespCommonGetData<RespCommon.RespTempQueue>>;
public sealed record ReqGetBuildingFreeSpeedData : Request<RespCommon.GetBuildingFreeSpeed>;
public sealed record ReqGetBuildingComposeTimesData : Request<RespCommon.RespBuildingComposeTimesData>;

/// <summary>Begins to make something.</summary>
public sealed record ReqMake(string mapId, string itemId, string resourceId, int resourceType, string partitionId) : Request;
public sealed record ReqHarvestProduction(string productGid) : Request<RespCommonDropOut>;
public sealed record ReqSpeedUpProduction(string productGid, int costType, string useItemId, int itemAmount) : Request;
/// <summary>This server has no houses with several workshops, and refuses it.</summary>
public sealed record ReqAddPartitionQueueNum(string mapId, string itemId, string partitionId) : Request;
/// <summary>Buys one more place for production.</summary>
public sealed record ReqAddQueueNum(string mapId, string itemId) : Request;
/// <summary>Begins to research something.</summary>
public sealed record ReqGraduateResource(string resourceId) : Request;
/// <summary>Spends stamina on collecting what was researched.</summary>
public sealed record ReqGraduateMine(int cost) : Request<RespGraduateMine>;

/// <summary>Sows a field.</summary>
public sealed record ReqSeed(string mapId, string itemId, string resourceId, int resourceType) : Request;
/// <summary>Collects what an animal or a hive has made.</summary>
public sealed record ReqGetStorage(string mapId, string itemId) : Request<RespCommonDropOut>;
public sealed record ReqGetEggs(string mapId) : Request<RespCommonDropOut>;
/// <summary>Lets an animal go that has worked long enough.</summary>
public sealed record ReqGetGoldBuilding(string mapId, string itemId) : Request<RespCommonItemDrop>;
public sealed record ReqSpeedUpAnimal(string mapId, string itemId, int costType) : Request;

public sealed record ReqGetActivityMapIndustryList : Request<RespMapIndustryData>;
public sealed record ReqGetIndustryList : Request<RespIndustry.RespGetIndustryList>;
public sealed record ReqUpgradeIndustry(string tplId, string buffType, bool autoBuy) : Request;

public sealed record ReqUpgradeActivityMapIndustry(string mapId, string buildingId, string buffType, bool autoBuy) : Request;

/// <summary>Ends the research at once.</summary>
public sealed record ReqGraduateSpeed : Request;

public sealed record ReqGetResearchCenterData : Request<RespResearchCenterData>;
/// <summary>Begins a project, for a ticket or gems.</summary>
public sealed record ReqUseResearchTicket(string tplId, bool useGem, bool autoBuy) : Request<ResearchCenterData>;
/// <summary>Ends a project early.</summary>
public sealed record ReqDeleteResearchTicket(string tplId) : Request;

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
    [Pushed("meltUpdate", InData = true)]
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

    /// <summary>The research that is under way: something that was sown in a bed, and is brought in for stamina.</summary>
    public class GraduateInfo
    {
        /// <summary>The bed on the home map.</summary>
        public string buildingId = "";
        /// <summary>What was sown, a row of MapResourceTemplate.</summary>
        public string resourceId = "";
        public int resourceType, endTime;
        /// <summary>The stamina that it still takes; 0: the bed is empty.</summary>
        public int leftCost;
    }

    /// <summary>So many workers were hired until a time.</summary>
    public class WorkerInfo { public int workerNum, expireTime; }

    /// <summary>One more place for production, until a time.</summary>
    [Pushed("composeTempQueueUpdate", InData = true)]
    public class RespTempQueue
    {
        public string mapId = "", itemId = "", partitionId = "";
        public int endTime;
    }

    public class GetBuildingFreeSpeed { public BuildingFreeSpeedData[] data; }

    /// <summary>How often production in a kind of building was finished at once for nothing.</summary>
    public class BuildingFreeSpeedData
    {
        public string mapId, tplId;
        public int times;
    }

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
    [Pushed("updateIndustryBuffs")]
    public class IndustryBuffs { public Dictionary<string, Dictionary<string, int>> buffs; }
}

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

public class RespGetWorkerList : RespBase { public RespCommon.WorkerInfo[] list; }

[Pushed("workerUpdate")]
public class RespWorkerUpdate : RespBase { public RespCommon.WorkerInfo[] change; }

public class RespGetGraduateData : RespBase
{
    /// <summary>False: the data doesn't count.</summary>
    public bool isOpen;
    public RespCommon.GraduateInfo? data;
}

[Pushed("updateGraduate")]
public class RespUpdateGraduate : RespBase { public RespCommon.GraduateInfo data; }

public class RespGraduateMine : RespBase { public RespCommon.DropInfo[]? resItems; }

public class RespIndustry
{
    public class RespGetIndustryList : RespBase
    {
        public RespCommon.IndustryData[] list;
        public RespCommon.IndustryBuffs buffs;
    }
}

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

[Pushed("updateActivityMapIndustryBuffs")]
public class MapIndustryBuff { public Dictionary<string, Dictionary<string, int>> buffs; }

public class RespResearchCenterData { public ResearchCenterData[] data; }

/// <summary>A project of ResearchCenterTemplate that works until a time.</summary>
public class ResearchCenterData
{
    public string tplId = "";
    public int endTime;
}
