namespace Town;

public class RespGarden : RespBase
{
    [Answers("getGardenData")]
    public class Init { public InitData data; }

    public class InitData
    {
        public CultivationFieldData[] cultivationFields;
        public SeedData[] seeds;
        public PlantData[] plants;
        public FairyData[] fairies;
        public ReagentCultivationData[] reagentOrders;
    }

    [Answers("getGardenBaseData")]
    [Pushed("gardenUpdate")]
    public class Base { public BaseData data; }

    public class BaseData
    {
        public int maxLevel, level, exp, effectiveExp, maxRewardLevel, rewardStatus, nextRewardTime;
        public int advertisementSpeedUpCount;
    }

    [Pushed("gardenCultivationFieldUpdate")]
    public class CultivationField { public CultivationFieldData data; }

    public class CultivationFieldData
    {
        public string mapId, itemId, plantGid;
        public int hasBramble;
    }

    [Pushed("gardenSeedUpdate")]
    public class Seed { public SeedData data; }

    public class SeedData
    {
        public string seedId, parentTplId;
        public int stack;

        /// <summary>The id of a stack. Seeds of the same kind and origin lie in one.</summary>
        public string gId => $"{seedId}-{parentTplId}";
    }

    [Pushed("gardenPlantUpdate")]
    public class Plant { public PlantData data; }

    [Pushed("gardenPlantDelete")]
    public class PlantData
    {
        public string gId, plantId;
        public int status, endTime, leftCost, exp;
        public string seedId;
    }

    [Pushed("gardenFairyUpdate")]
    public class Fairy { public FairyData data; }

    public class FairyData
    {
        public int idx, leftCost, endTime;
        public bool isWorking;
    }

    [Answers("getPlantHandbookData")]
    public class Handbook
    {
        public HandbookPlantData[] plants;
        public HandbookTypeData[] types;
    }

    [Pushed("gardenPlantHandbookUpdate")]
    public class HandbookPlantData
    {
        public string plantId;
        public int unlockedAt;
        public string unlockedBy;
        public int status;
    }

    [Pushed("gardenPlantTypeUpdate")]
    public class HandbookTypeData
    {
        public string type;
        public int rewardCollected;
    }

    [Pushed("gardenStatus")]
    public class Status { public StatusData[] data; }

    public class StatusData
    {
        public string type = "";
        public int value;
    }

    [Answers("exterminateBramble")]
    public class ResItems { public ResItemData[] resItems; }

    public class ResItemData
    {
        public string gId, itemId;
        public int count;
    }
}

[Answers("startReagentCultivation")]
public class RespStartReagentCultivation
{
    public string type;
    public int canisterIdx, finishTime;
}

[Pushed("refreshReagentCanister")]
public class RespUpdateReagentCultivationData { public ReagentCultivationData data; }

[ForScripts] public class RespReagentCultivationData { public ReagentCultivationData[] data; }

public class ReagentCultivationData
{
    public string type;
    public int canisterIdx;
    public string[] castItemId;
    public int[] castItemNum;
    public int rewardNum, finishTime;
}

[Answers("getPlantingTradingDataBySelf")]
public class RespPlantingTradingData
{
    public int totalSales;
    public PlantingStallData[] list;
}

public class PlantingStallData
{
    public int index = -1;
    public int type, goodsType;
    public string goodsId = "", paramStr = "";
    public int num, price, endTime, status;
    public string playerId = "", name = "", icon = "";
}

[Answers("getPlantingTradingDataByPlayer")]
public class RespPlantingTradingByPlayer
{
    public int result, totalSales, checkTime;
    public PlantingStallData[] list;
}

[Answers("getPlantingTradingDataByShowList")]
public class RespPlantingTradingPlayerList
{
    public int showTime = -1;
    public PlantingPlayerData[] showList;
}

public class PlantingPlayerData
{
    public string playerId = "", name = "", icon = "";
    public int accountLevel, checkTime, totalSales;
}

[Answers("buyPlantingTradingGoods")]
public class RespBuyPlanting
{
    public int result;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getPlantingTradingRewards")]
public class RespGetPlantingTradingRewards
{
    public int totalSales;
    public RespCommon.RewardsInfo? rewards;
}

[Pushed("updatePlantingTradingBox")]
public class RespUnlockPlantingStall { public PlantingStallData data; }

[Pushed("updatePlantingTradingData")]
public class RespUpdatePlantingTrading
{
    public int index = -1;
    public int status;
    public string playerId = "", name = "", icon = "";
}
