namespace Town;

/// <summary>Asks for the news that the garden's gate shows. They come with "gardenStatus".</summary>
public sealed record ReqCheckGardenStatus : Request;
public sealed record ReqGetGardenBaseData : Request<RespGarden.Base>;
public sealed record ReqGetGardenData : Request<RespGarden.Init>;
public sealed record ReqGetPlantHandbookData : Request<RespGarden.Handbook>;
/// <summary>Claims the rewards of all levels that the garden has reached since the last time.</summary>
public sealed record ReqGetGardenLevelUpReward : Request<RespGetCommonReward>;
public sealed record ReqGetPlantCollectionReward(string type) : Request;
public sealed record ReqGetPlantHandbookReward(string plantId) : Request<RespGetPlantHandbookReward>;
public sealed record ReqGetGardenWeeklyReward : Request;
public sealed record ReqSellSeed(string seedId, string parentTplId, int amount) : Request;
public sealed record ReqSellPlant(string gId) : Request;
public sealed record ReqUseSeed(string mapId, string itemId, string seedId, string parentTplId) : Request;
public sealed record ReqPutPlant(string gId, string mapId, string itemId, int position) : Request;
/// <summary>Begins a plant's next stage.</summary>
public sealed record ReqCultivatePlant(string gId) : Request;
public sealed record ReqPackUpPlant(string gId) : Request;
public sealed record ReqSpeedUpPlantCultivation(string gId, string resourceType) : Request;
public sealed record ReqExterminateBramble(string mapId, string itemId) : Request<RespGarden.ResItems>;
/// <summary>Crosses plants by a formula, for their pollen.</summary>
public sealed record ReqGetHybridSeed(string parentTplId) : Request;
public sealed record ReqCollectPollen(string gId, string idx) : Request;
public sealed record ReqSpeedUpFairyRest(string speedUpType) : Request;

public sealed record ReqGetPlantingTradingDataBySelf : Request<RespPlantingTradingData>;
/// <summary>Asks who else sells plants.</summary>
public sealed record ReqGetPlantingTradingDataByShowList : Request<RespPlantingTradingPlayerList>;
/// <summary>Asks what another player sells, if that has changed since checkTime.</summary>
public sealed record ReqGetPlantingTradingDataByPlayer(string playerId, int checkTime) : Request<RespPlantingTradingByPlayer>;
/// <summary>Puts a seed, or a plant with its gId, on a shelf.</summary>
public sealed record ReqSellPlantingTradingGoods(int index, int goodsType, string goodsId, string paramStr, int num, int price,
    string? plantGId = null) : Request;
public sealed record ReqBuyPlantingTradingGoods(string playerId, int index, int goodsType, string goodsId, string paramStr, int num,
    int price) : Request<RespBuyPlanting>;
public sealed record ReqGetPlantingTradingRewards(int index) : Request<RespGetPlantingTradingRewards>;
/// <summary>Takes back something that nobody wanted.</summary>
public sealed record ReqGetPlantingTradingGoods(int index) : Request;
/// <summary>Takes back something that is still for sale, for gems.</summary>
public sealed record ReqCancelPlantingTradingGoods(int index) : Request;
/// <summary>Buys another place on the shelf.</summary>
public sealed record ReqBuyPlantingTradingBox : Request;

public sealed record ReqStartReagentCultivation(string type, int canisterIdx, bool autoBuy) : Request<RespStartReagentCultivation>;
public sealed record ReqSpeedUpReagentCultivation(string type, int canisterIdx) : Request;
public sealed record ReqGetCultivatedReagents(string type, int canisterIdx) : Request;

public class RespGarden : RespBase
{
    public class Init { public InitData data; }

    public class InitData
    {
        public CultivationFieldData[] cultivationFields;
        public SeedData[] seeds;
        /// <summary>In beds and in pots.</summary>
        public PlantData[] plants;
        public FairyData[] fairies;
        public ReagentCultivationData[] reagentOrders;
    }

    [Pushed("gardenUpdate")]
    public class Base { public BaseData data; }

    public class BaseData
    {
        /// <summary>The highest so far.</summary>
        public int maxLevel;
        /// <summary>The level of now, which brambles can lower.</summary>
        public int level;
        /// <summary>What the plants in beds are worth.</summary>
        public int exp;
        /// <summary>What brambles leave of exp.</summary>
        public int effectiveExp;
        /// <summary>Up to which level the presents were taken.</summary>
        public int maxRewardLevel;
        /// <summary>The hamper of the week: Gardening.HAMPER_*.</summary>
        public int rewardStatus;
        /// <summary>When the next hamper comes.</summary>
        public int nextRewardTime;
        /// <summary>How often an advert can still wake all fairies today.</summary>
        public int advertisementSpeedUpCount;
    }

    [Pushed("gardenCultivationFieldUpdate")]
    public class CultivationField { public CultivationFieldData data; }

    /// <summary>A bed.</summary>
    public class CultivationFieldData
    {
        public string mapId, itemId;
        /// <summary>Empty if nothing grows there.</summary>
        public string plantGid;
        /// <summary>1: overgrown.</summary>
        public int hasBramble;
    }

    [Pushed("gardenSeedUpdate")]
    public class Seed { public SeedData data; }

    /// <summary>How many seeds of one kind and origin the player has.</summary>
    public class SeedData
    {
        public string seedId;
        /// <summary>The origin: a row of GardenHybridizationFormulaTemplate, or Gardening.WILD.</summary>
        public string parentTplId;
        public int stack;

        /// <summary>The id of a stack. Seeds of the same kind and origin lie in one.</summary>
        public string gId => $"{seedId}-{parentTplId}";
    }

    [Pushed("gardenPlantUpdate")]
    public class Plant { public PlantData data; }

    [Pushed("gardenPlantDelete")]
    public class PlantDelete { public string gId = ""; }

    public class PlantData
    {
        public string gId, plantId;
        /// <summary>See Gardening.GROWN.</summary>
        public int status;
        /// <summary>When the stage ends, or once it is grown, when it has pollen; 0: neither.</summary>
        public int endTime;
        /// <summary>How much pollen it can still give.</summary>
        public int leftCost;
        /// <summary>Filled in by the client.</summary>
        public int exp;
        /// <summary>From which it has grown; empty: it came in a pot.</summary>
        public string seedId;

        public bool IsGrown => status == Gardening.GROWN;
    }

    [Pushed("gardenFairyUpdate")]
    public class Fairy { public FairyData data; }

    /// <summary>A fairy that collects pollen.</summary>
    public class FairyData
    {
        /// <summary>Its number from 1.</summary>
        public int idx;
        /// <summary>The trips it can still make.</summary>
        public int leftCost;
        /// <summary>When it wakes up; 0: it is awake.</summary>
        public int endTime;
        /// <summary>The client's own mark, while it flies.</summary>
        public bool isWorking;
    }

    public class Handbook
    {
        public HandbookPlantData[] plants;
        public HandbookTypeData[] types;
    }

    /// <summary>A kind of plant that the player has had.</summary>
    [Pushed("gardenPlantHandbookUpdate", InData = true)]
    public class HandbookPlantData
    {
        public string plantId;
        public int unlockedAt;
        /// <summary>How it came: "stray", "seed", "cross" or "trade".</summary>
        public string unlockedBy;
        public int status;

        /// <summary>Whether the gems for it wait.</summary>
        public bool HasReward { get => status != 0; set => status = value ? 1 : 0; }
    }

    /// <summary>A family of which the player has had every plant.</summary>
    [Pushed("gardenPlantTypeUpdate", InData = true)]
    public class HandbookTypeData
    {
        public string type;
        /// <summary>Despite its name, 1 until it was.</summary>
        public int rewardCollected;

        /// <summary>Whether the reward for it waits.</summary>
        public bool HasReward { get => rewardCollected != 0; set => rewardCollected = value ? 1 : 0; }
    }

    /// <summary>What waits in the garden, for its gate in the town.</summary>
    [Pushed("gardenStatus")]
    public class Status { public StatusData[] data; }

    public class StatusData
    {
        /// <summary>One of Gardening.NEWS.</summary>
        public string type = "";
        /// <summary>"reagent": when the first tea is ready, 0 for none. The others: 1 if there is any.</summary>
        public int value;
    }

    public class ResItems { public ResItemData[] resItems; }

    public class ResItemData
    {
        public string gId, itemId;
        public int count;
    }
}

public class RespStartReagentCultivation
{
    /// <summary>As in ReagentCultivationData.</summary>
    public string type;
    public int canisterIdx, finishTime;
}

[Pushed("refreshReagentCanister")]
public class RespUpdateReagentCultivationData { public ReagentCultivationData data; }

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespReagentCultivationData { public ReagentCultivationData[] data; }

/// <summary>A cup in which tea for the garden is made.</summary>
public class ReagentCultivationData
{
    /// <summary>A row of GardenReagentDict.</summary>
    public string type;
    /// <summary>Its place among the cups of that type, from 0.</summary>
    public int canisterIdx;
    /// <summary>What the next tea takes.</summary>
    public string[] castItemId;
    public int[] castItemNum;
    /// <summary>How much tea it gives.</summary>
    public int rewardNum;
    /// <summary>When it gives the tea; 0: the cup is empty.</summary>
    public int finishTime;
}

public class RespPlantingTradingData
{
    public int totalSales;
    public PlantingStallData[] list;
}

/// <summary>A place on the shelf where players sell what they have grown.</summary>
public class PlantingStallData
{
    public int index = -1;
    /// <summary>QMConfig.PLANTINGSTALL_TYPE_*.</summary>
    public int type;
    /// <summary>QMConfig.MAPITEM_TYPE_SEED or MAPITEM_TYPE_PLANT.</summary>
    public int goodsType;
    public string goodsId = "";
    /// <summary>The seed's parentTplId, or how much pollen the plant still has.</summary>
    public string paramStr = "";
    public int num;
    /// <summary>The price of one, in the garden's coins.</summary>
    public int price;
    public int endTime;
    /// <summary>QMConfig.PLANTINGSTALL_STATUS_*.</summary>
    public int status;
    /// <summary>Who has bought it.</summary>
    public string playerId = "", name = "", icon = "";
}

public class RespPlantingTradingByPlayer
{
    /// <summary>The values of <see cref="result"/>: what the client knows of the shelf is still true, has changed, or is gone.</summary>
    public const int CURRENT = QMConfig.PLAYER_PLANTINGDATA_TYPE_SAME, CHANGED = QMConfig.PLAYER_PLANTINGDATA_TYPE_CHANGE,
        GONE = QMConfig.PLAYER_PLANTINGDATA_TYPE_EMPTY;

    /// <summary>CURRENT, CHANGED or GONE.</summary>
    public int result;
    public int totalSales;
    /// <summary>No time, but a number that says which offers the client knows: it sends that along.</summary>
    public int checkTime;
    public PlantingStallData[] list;
}

public class RespPlantingTradingPlayerList
{
    /// <summary>When others can be seen.</summary>
    public int showTime = -1;
    public PlantingPlayerData[] showList;
}

public class PlantingPlayerData
{
    public string playerId = "", name = "", icon = "";
    public int accountLevel;
    /// <summary>The client keeps that of RespPlantingTradingByPlayer here.</summary>
    public int checkTime;
    public int totalSales;
}

public class RespGetPlantHandbookReward : RespBase
{
    /// <summary>The gems for a plant that is new in the handbook.</summary>
    public int count;
}

public class RespBuyPlanting
{
    /// <summary>QMConfig.PLANTINGSTALL_BUY_RESULT_*.</summary>
    public int result;
    public RespCommon.RewardsInfo? rewards;
}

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
