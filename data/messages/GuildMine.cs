namespace Town;

public sealed record ReqGuildMineGetBaseData : Request<RespGuildMineBaseData>;

public sealed record ReqGuildMineGetBuffData : Request<RespBuffListData>;
/// <summary>Uses an item as a compass.</summary>
public sealed record ReqGuildMineCompass(string itemId) : Request<RespCompassTimesData>;
public sealed record ReqGuildMineSelectBuffForMap(int index) : Request;
public sealed record ReqGuildMineGetBuffForBuild : Request<RespBuildingBuffData>;
public sealed record ReqGuildMineSelectBuffForBuild(string mapId, string itemId, int index) : Request;
/// <summary>Exchanges the map of one of the next stages for another.</summary>
public sealed record ReqGuildMineMagicMirror(string mapId, string itemId, string stageId) : Request<GuildMineMapList>;

public sealed record ReqGuildMineGetProfiteerData : Request<RespProfiteerData>;
/// <summary>Gives a profiteer a buff, and gets others to choose from.</summary>
public sealed record ReqGuildMineProfiteerCostBuff(string mapId, string itemId, string costBuffId) : Request<ProfiteerData>;
public sealed record ReqGuildMineProfiteerSelBuff(string mapId, string itemId, int index) : Request<ProfiteerData>;
public sealed record ReqGuildMineProfiteerSecondSelBuff(string mapId, string itemId, int index) : Request;
/// <summary>Asks for a buff that a profiteer takes, if the player has none.</summary>
public sealed record ReqGuildMineProfiteerInherentBuff : Request;

public sealed record ReqGuildMineGetMapInfo : Request<RespGuildMineMapInfo>;
public sealed record ReqGuildMineEnterMap(string mapId, string itemId, string stageId, string jumpLayerId, bool autoBuy)
    : Request<RespEnterMapData>;
/// <summary>Ends a run.</summary>
public sealed record ReqGuildMineFinishMap : Request;

public sealed record ReqGuildMineGetToolsAttrData : Request<RespGuildMineToolsAttrData>;
public sealed record ReqGuildMineLevelUpToolsAttr(string attr, int level) : Request;
public sealed record ReqGuildMineGetShopData(string mapId, string itemId) : Request<RespGuildMineShopData>;
public sealed record ReqGuildMineBuyShopGoods(string mapId, string itemId, string tplId) : Request<RespGuildMineShopData>;
/// <summary>Makes an item. What is optional makes it better.</summary>
public sealed record ReqGuildMineSpirtualCompose(string itemId, string optionalId, int optionalNum) : Request;

public sealed record ReqGuildGetMineRewardData : Request<RespGuildMineScoeData>;
/// <summary>Gives an item; an empty id with a count of 0 stands for everything that can be given.</summary>
public sealed record ReqGuildMineUpgradeScoreBuilding(string itemId, int count) : Request<RespGuildMineScoeData>;
public sealed record ReqGuildMineGetScoreReward(int rewardIdx) : Request<RespScoreRewardData>;
public sealed record ReqGuildMineGetAllScoreReward : Request<RespScoreRewardData>;
public sealed record ReqGuildMineGetGroupRankData : Request<RespCommonGetData<RespCommon.RespGuildMineRankData>>;
public sealed record ReqGuildMineGetGlobalRankData : Request<RespCommonGetData<RespCommon.RespGuildMineRankData>>;
public sealed record ReqGuildMineGetGroupRankReward : Request<RespScoreRewardData>;
public sealed record ReqGuildMineGetGlobalRankReward : Request<RespScoreRewardData>;
public sealed record ReqGuildMineGetPlayerScoreList : Request<RespGuildMinePlayerScoreList>;

public sealed record ReqGuildMineGetMilepostData : Request<RespGuildMineMilepostData>;
public sealed record ReqGuildMineGetMilepostReward(string tplId) : Request<RespGetCommonReward>;
public sealed record ReqGuildMineGetAllMilepostReward : Request<RespGetCommonReward>;
public sealed record ReqGuildMineGetTargetData : Request<RespGuildMineTarget>;
public sealed record ReqGuildMineGetTargetReward(string tplId) : Request<RespGuildMineTargetReward>;
public sealed record ReqGuildMineGetAllTargetReward : Request<RespGetCommonReward>;
public sealed record ReqGuildMineGetStatisticsData : Request<RespGuildMineStatistics>;

/// <summary>Sends home what the player has found, without waiting for the end of the run.</summary>
public sealed record ReqGuildMineRecovery(string mapId, string itemId, string[] itemList) : Request;
/// <summary>Keeps these finds at the end of a run. All others are gone then.</summary>
public sealed record ReqGuildMineRecoveryItem(string[] itemList) : Request<RespGetCommonReward>;

/// <summary>Uses an item on a boss, or turns the wheel if there is none.</summary>
public sealed record ReqHuntingAttribute(string mapId, string itemId, string? costItemId) : Request<RespGuildMineBossHuntingData>;
/// <summary>Asks which ways lead out of a cellar.</summary>
public sealed record ReqGuildMineRandomCellarQuestion(string mapId, string itemId) : Request<RespCellarQuestionData>;
public sealed record ReqGuildMineEnterMapByCellar(string mapId, string itemId, string questionId) : Request<RespEnterMapData>;
/// <summary>Uses a building that lowers awakeValue once.</summary>
public sealed record ReqGuildMinePensieve(string mapId, string itemId) : Request<RespPensieveData>;

/// <summary>Buys energy for this run.</summary>
public sealed record ReqGuildMineBuySpiritual(string tplId) : Request<GuildMineBuySpiritual>;

public sealed record ReqGetWhirlpoolData : Request<RespWhirlPoolData>;
/// <summary>Throws an item into a whirlpool.</summary>
public sealed record ReqUseWhirlpool(string mapId, string itemId, string costItemId) : Request<RespUseWhirlPoolData>;
public sealed record ReqGetWhirlpoolReward(string mapId, string itemId) : Request<RespGetCommonReward>;

public partial class RespCommon
{
    /// <summary>A guild in a ranking.</summary>
    public class RespGuildMineRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score;
        /// <summary>1: it no longer exists.</summary>
        public int isDismiss;
    }
}

/// <summary>A push brings only what has changed: numbers with their default value were left out.</summary>
[Pushed("guildMineUpdateBaseData")]
public class RespGuildMineBaseData
{
    /// <summary>How restless the mine is; the more, the dearer is everything.</summary>
    public int awakeValue = int.MinValue;
    /// <summary>The deepest that the player has reached in this season.</summary>
    public int maxLayer = -1;
    /// <summary>How often energy was bought in this run.</summary>
    public int buySpiritualTimes = -1;
    /// <summary>1: finds of the last run wait.</summary>
    public int recoverySign;
    /// <summary>Kinds of finds in the pocket.</summary>
    public int itemCount = -1;
    /// <summary>QMConfig.GUILDMINE_STATUS_TYPE_*.</summary>
    public int status = -1;
    /// <summary>The client's own mark: the awakeValue has just gone up.</summary>
    public bool awakeIncrease;
}

/// <summary>The layer where the player is. Stages are rows of GuildMineMapStageTemplate, maps of GuildMineMapTemplate.</summary>
public class RespGuildMineMapInfo
{
    public int layer;
    /// <summary>Empty: none yet.</summary>
    public string currStageId;

    /// <summary>Stages without a map.</summary>
    public string[] emptyStageIds;
    /// <summary>Stages that are only shown from nearby.</summary>
    public string[] hideStageIds;
    /// <summary>Stages that a mirror has changed.</summary>
    public string[] questionStageIds;
    /// <summary>Stages that are done.</summary>
    public string[] finishStageList;

    /// <summary>The map of each stage.</summary>
    public GuildMineMapList[] mapList;
    /// <summary>Buffs from which the player may choose one.</summary>
    public GuildMineBuffData[] buffList;
    /// <summary>Ways that the player has seen in the cellar, rows of GuildMineCellarQuestionTemplate.</summary>
    public string[] cellarQuestion;
    /// <summary>For how many maps the compass still works, or GuildMineBuffRules.FOREVER.</summary>
    public int compassTimes;
}

/// <summary>A map has changed into another one.</summary>
[Pushed("guildMineUpdateMapList")]
public class RespUpdateMapList { public GuildMineMapList[] mapList; }

public class GuildMineMapList { public string stageId, mapId; }

public class RespEnterMapData
{
    public string stageId, mapId;
    /// <summary>As in RespGuildMineMapInfo, and so is compassTimes.</summary>
    public GuildMineBuffData[] buffList;
    /// <summary>1: he is there.</summary>
    public int haveProfiteer;
    public int compassTimes;
    /// <summary>Energy (hush) that buffs have given.</summary>
    public int buffAddSpiritual;
}

public class GuildMineBuySpiritual
{
    public int buySpiritualTimes = -1;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespGuildMineFinishMap { public int recoverySign; }

[Pushed("guildMineUpdateBuffData")]
public class RespBuffListData
{
    public GuildMineBuffData[] list;
    /// <summary>Buffs that have ended.</summary>
    public string[] deleteList;
}

/// <summary>A buff of the mine, and how long it still works.</summary>
public class GuildMineBuffData
{
    public string tplId;
    /// <summary>So many layers, or GuildMineBuffRules.FOREVER; if 0, so many stages.</summary>
    public int layer;
    /// <summary>Nothing sends it.</summary>
    public int preStage;
    /// <summary>So many stages, if the layer is 0.</summary>
    public int stage;
    /// <summary>Nothing sends it.</summary>
    public int value;
}

public class RespBuildingBuffData { public BuildingBuffData[] list; }

/// <summary>Buffs from which the player may choose one at a building.</summary>
[Pushed("guildMineUpdateBuffForBuild")]
public class BuildingBuffData
{
    public string mapId, itemId;
    public GuildMineBuffData[] buffList;
}

public class RespGuildMineBossHuntingData
{
    /// <summary>What the wheel has shown.</summary>
    public int damage;
    /// <summary>What the damage was worth.</summary>
    public int damageByRatio;
    /// <summary>1: it has gone.</summary>
    public int isDead;
    /// <summary>How much more the next turn will be worth, in thousandths.</summary>
    public int ratio;
    /// <summary>What it has left on the map.</summary>
    public RespCommon.MapItemInfo[] itemList;
}

public class RespCellarQuestionData
{
    /// <summary>As in RespGuildMineMapInfo.</summary>
    public string[] cellarQuestion;
}

public class RespCompassTimesData
{
    /// <summary>As in RespGuildMineMapInfo.</summary>
    public int compassTimes;
}

public class RespPensieveData
{
    /// <summary>As in RespGuildMineBaseData.</summary>
    public int awakeValue;
}

public class RespProfiteerData { public ProfiteerData[] data; }

/// <summary>An exchange of buffs with the profiteer.</summary>
public class ProfiteerData
{
    public string mapId, itemId;
    /// <summary>The buff that he got.</summary>
    public string costBuffId;
    /// <summary>The buffs from which the player may choose now.</summary>
    public GuildMineBuffData[] buffList;
    /// <summary>The one already chosen, if he gives two.</summary>
    public string selectBuffId;
}

public class RespGuildMineScoeData
{
    /// <summary>The guild's points.</summary>
    public int totalScore, score;
    /// <summary>Which rewards for points the player has taken, one bit each.</summary>
    public int rewardIdxs;
    /// <summary>1: the reward for the guild's place among its neighbours waits.</summary>
    public int rankStatus;
    /// <summary>1: the reward for the guild's place in the whole town waits.</summary>
    public int globalStatus;
    public bool needCalculate = true;

    int[] status;

    /// <summary>1 if the reward of this step is claimed, else 0. Code that changes the mask must set <see cref="needCalculate"/>.</summary>
    public int GetStatusByIdx(int length, int idx)
    {
        if (needCalculate)
        {
            status = Claims.Decode(rewardIdxs, length);
            needCalculate = false;
        }
        return status[idx];
    }
}

public class RespScoreRewardData
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in RespGuildMineScoeData.</summary>
    public int rewardIdxs, rankStatus, globalStatus;
}

public class RespGuildMineShopData
{
    /// <summary>Rows of GuildMineShopLibTemplate.</summary>
    public string[] goodsList;
    /// <summary>Which of them were bought, one bit each.</summary>
    public int buyIdxs;
    public bool needCalculate = true;

    int[] status;

    /// <summary>1 if this offer has been bought, otherwise 0. Code that changes the mask has to set <see cref="needCalculate"/>.</summary>
    public int GetStatusByIdx(int idx)
    {
        if (needCalculate)
        {
            status = Claims.Decode(buyIdxs, goodsList.Length);
            needCalculate = false;
        }
        return idx < status.Length ? status[idx] : 0;
    }
}

public class RespGuildMineMilepostData { public GuildMineMilepostData[] list; }

public class GuildMineMilepostData
{
    public string tplId;
    /// <summary>The member who got there first.</summary>
    public string playerId, name, icon;
    /// <summary>The member's level.</summary>
    public int level;
    /// <summary>1 if the player has taken the reward.</summary>
    public int status;
}

[Pushed("guildMineUpdateMilepost")]
public class UpdateGuildMineMilepostData { public GuildMineMilepostData? data; }

public class RespGuildMinePlayerScoreList { public GuildMinePlayerScoreData[] list; }

public class GuildMinePlayerScoreData
{
    public string accountId;
    public int level;
    public string name, icon;
    public int score;
}

public class RespGuildMineStatistics { public GuildMineStatisticsData[] list; }

public class GuildMineStatisticsData
{
    public string tplId;
    public int curr;
    /// <summary>1: stands out.</summary>
    public int type;
    /// <summary>1: a record.</summary>
    public int isNew;
}

public class RespGuildMineTarget { public GuildMineTargetData[] list; }

[Pushed("guildMineUpdateTarget")]
public class GuildMineTargetData
{
    public string tplId;
    public int curr;
    /// <summary>1: the reward was taken.</summary>
    public int status;
}

public class RespGuildMineTargetReward
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in GuildMineTargetData.</summary>
    public int status;
}

public class RespGuildMineToolsAttrData { public GuildMineToolsAttrData[] data; }

/// <summary>The level of a tool, by its attr in GuildMineToolsAttrTemplate.</summary>
public class GuildMineToolsAttrData
{
    public string attr;
    public int level;
}

public class RespDreamStarPlate : RespBase
{
    /// <summary>The star plate that players show on their card: gems on a background, rows of DreamStarPlateBackgroundTemplate.</summary>
    [Pushed("dreamStarPlateUpdate", InData = true)]
    public class Plate
    {
        public const int SLOTS = 3;

        public int level;
        public string background = "";

        public string[]? _gemIds;

        /// <summary>The gems of another player, with their levels.</summary>
        public Gem[]? gems;

        /// <summary>The gem in each slot; an empty text for an empty slot.</summary>
        public string[] gemIds
        {
            get =>
                _gemIds is { Length: SLOTS }
                    ? _gemIds
                    : _gemIds = [.. Enumerable.Range(0, SLOTS).Select(slot => gems?.ElementAtOrDefault(slot)?.tplId ?? "")];
            set => _gemIds = value;
        }
    }

    /// <summary>A row of DreamStarPlateGemTemplate that the player owns.</summary>
    public class Gem
    {
        public string tplId = "";
        public int level;
    }

    [Pushed("dreamStarPlateBackgroundUnlock", InData = true)]
    public class Background { public string tplId = ""; }

    /// <summary>The player's own plate, and all that it can show.</summary>
    public class Owned
    {
        public Plate? plate;
        public List<Gem>? gems;
        public List<Background>? backgrounds;
    }
}

public class RespUpgradeDreamStarPlateGem : RespBase { public int level; }

public class RespWhirlPoolData { public WhirlPoolData[] list; }

/// <summary>The eggs that the player has thrown into a whirlpool, for each kind of map.</summary>
public class WhirlPoolData
{
    /// <summary>QMConfig.MAP_TYPE_*.</summary>
    public int mapType;
    /// <summary>The whirlpool.</summary>
    public string mapId, itemId;
    /// <summary>Items.</summary>
    public string[] deviledEggList;
    /// <summary>When the last one was thrown in.</summary>
    public int eggTime;
}

public class RespUseWhirlPoolData
{
    /// <summary>What came back for the item; empty for an egg.</summary>
    public string changeItemId;
    public int changeItemNum;
    /// <summary>As in WhirlPoolData.</summary>
    public string[] deviledEggList;
    public int eggTime;
}

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespDeviledEggsData { public DeviledEggsData[] list; }

public class DeviledEggsData
{
    public string gId;
    public int startTime, endTime;
}
