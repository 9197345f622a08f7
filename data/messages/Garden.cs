namespace Town;

public class RespGarden : RespBase
{
    [Answers("getGardenData")]
    public class Init { public InitData data; }

    public class InitData
    {
        public CultivationFieldData[] cultivationFields;
        public SeedData[] seeds;
        public PlantData[] plants; // in beds and in pots
        public FairyData[] fairies;
        public ReagentCultivationData[] reagentOrders;
    }

    [Answers("getGardenBaseData")]
    [Pushed("gardenUpdate")]
    public class Base { public BaseData data; }

    public class BaseData
    {
        public int maxLevel, level; // the highest so far, and that of now, which brambles can lower
        public int exp, effectiveExp; // what the plants in beds are worth, and what brambles leave of it
        public int maxRewardLevel; // up to which level the presents were taken
        public int rewardStatus, nextRewardTime; // the hamper of the week: Gardening.HAMPER_*, and when the next one comes
        public int advertisementSpeedUpCount; // how often an advert can still wake all moths today
    }

    [Pushed("gardenCultivationFieldUpdate")]
    public class CultivationField { public CultivationFieldData data; }

    /// <summary>A bed.</summary>
    public class CultivationFieldData
    {
        public string mapId, itemId, plantGid; // plantGid is empty if nothing grows there
        public int hasBramble; // 1: overgrown
    }

    [Pushed("gardenSeedUpdate")]
    public class Seed { public SeedData data; }

    /// <summary>How many seeds of one kind and origin the player has.</summary>
    public class SeedData
    {
        public string seedId, parentTplId; // the origin is a row of GardenHybridizationFormulaTemplate, or Gardening.WILD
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
        public int status; // see Gardening.GROWN
        public int endTime; // when the stage ends, or once it is grown, when it has pollen; 0: neither
        public int leftCost; // how much pollen it can still give
        public int exp; // filled in by the client
        public string seedId; // from which it has grown; empty: it came in a pot

        public bool IsGrown => status == Gardening.GROWN;
    }

    [Pushed("gardenFairyUpdate")]
    public class Fairy { public FairyData data; }

    /// <summary>A moth that collects pollen.</summary>
    public class FairyData
    {
        public int idx, leftCost, endTime; // its number from 1, the trips it can still make, and when it wakes up; 0: it is awake
        public bool isWorking; // the client's own mark, while it flies
    }

    [Answers("getPlantHandbookData")]
    public class Handbook
    {
        public HandbookPlantData[] plants;
        public HandbookTypeData[] types;
    }

    /// <summary>A kind of plant that the player has had.</summary>
    [Pushed("gardenPlantHandbookUpdate")]
    public class HandbookPlantData
    {
        public string plantId;
        public int unlockedAt;
        public string unlockedBy; // how it came: "stray", "seed", "cross" or "trade"
        public int status;

        /// <summary>Whether the gems for it wait.</summary>
        public bool HasReward { get => status != 0; set => status = value ? 1 : 0; }
    }

    /// <summary>A family of which the player has had every plant.</summary>
    [Pushed("gardenPlantTypeUpdate")]
    public class HandbookTypeData
    {
        public string type;
        public int rewardCollected; // despite its name, 1 until it was

        /// <summary>Whether the reward for it waits.</summary>
        public bool HasReward { get => rewardCollected != 0; set => rewardCollected = value ? 1 : 0; }
    }

    /// <summary>What waits in the garden, for its gate in the town.</summary>
    [Pushed("gardenStatus")]
    public class Status { public StatusData[] data; }

    public class StatusData
    {
        public string type = ""; // one of Gardening.NEWS
        public int value; // "reagent": when the first tea is ready, 0 for none. The others: 1 if there is any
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
    public string type; // as in ReagentCultivationData
    public int canisterIdx, finishTime;
}

[Pushed("refreshReagentCanister")]
public class RespUpdateReagentCultivationData { public ReagentCultivationData data; }

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespReagentCultivationData { public ReagentCultivationData[] data; }

/// <summary>A cup in which tea for the garden is made.</summary>
public class ReagentCultivationData
{
    public string type; // a row of GardenReagentDict
    public int canisterIdx; // its place among the cups of that type, from 0
    public string[] castItemId; // what the next tea takes
    public int[] castItemNum;
    public int rewardNum, finishTime; // how much tea it gives, and when; 0: the cup is empty
}

[Answers("getPlantingTradingDataBySelf")]
public class RespPlantingTradingData
{
    public int totalSales;
    public PlantingStallData[] list;
}

/// <summary>A place on the shelf where players sell what they have grown.</summary>
public class PlantingStallData
{
    public int index = -1;
    public int type, goodsType; // QMConfig.PLANTINGSTALL_TYPE_*, and MAPITEM_TYPE_SEED or MAPITEM_TYPE_PLANT
    public string goodsId = "", paramStr = ""; // paramStr: the seed's parentTplId, or how much pollen the plant still has
    public int num, price, endTime, status; // the price of one, in the garden's coins; QMConfig.PLANTINGSTALL_STATUS_*
    public string playerId = "", name = "", icon = ""; // who has bought it
}

[Answers("getPlantingTradingDataByPlayer")]
public class RespPlantingTradingByPlayer
{
    public int result; // QMConfig.PLAYER_PLANTINGDATA_TYPE_*
    public int totalSales, checkTime; // checkTime is no time, but a number that says which offers the client knows: it sends that along
    public PlantingStallData[] list;
}

[Answers("getPlantingTradingDataByShowList")]
public class RespPlantingTradingPlayerList
{
    public int showTime = -1; // when others can be seen
    public PlantingPlayerData[] showList;
}

public class PlantingPlayerData
{
    public string playerId = "", name = "", icon = "";
    public int accountLevel, checkTime, totalSales; // checkTime: the client keeps that of RespPlantingTradingByPlayer here
}

[Answers("buyPlantingTradingGoods")]
public class RespBuyPlanting
{
    public int result; // QMConfig.PLANTINGSTALL_BUY_RESULT_*
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getPlantingTradingRewards")]
public class RespGetPlantingTradingRewards
{
    public int totalSales;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The player has one more place.</summary>
[Pushed("updatePlantingTradingBox")]
public class RespUnlockPlantingStall { public PlantingStallData data; }

/// <summary>Somebody has bought what the player offered, or nobody wanted it.</summary>
[Pushed("updatePlantingTradingData")]
public class RespUpdatePlantingTrading
{
    public int index = -1;
    public int status;
    public string playerId = "", name = "", icon = "";
}
