namespace Town;

public partial class RespCommon
{
    /// <summary>A guild in a ranking.</summary>
    public class RespGuildMineRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score, isDismiss; // isDismiss 1: it no longer exists
    }
}

/// <summary>A push brings only what has changed: numbers with their default value were left out.</summary>
[Answers("guildMineGetBaseData")]
[Pushed("guildMineUpdateBaseData")]
public class RespGuildMineBaseData
{
    public int awakeValue = int.MinValue; // how restless the mine is; the more, the dearer is everything
    public int maxLayer = -1; // the deepest that the player has reached in this season
    public int buySpiritualTimes = -1; // how often hush was bought in this run
    public int recoverySign; // 1: finds of the last run wait
    public int itemCount = -1; // kinds of finds in the pocket
    public int status = -1; // QMConfig.GUILDMINE_STATUS_TYPE_*
    public bool awakeIncrease; // the client's own mark: the awakeValue has just gone up
}

/// <summary>The layer where the player is. Stages are rows of GuildMineMapStageTemplate, maps of GuildMineMapTemplate.</summary>
[Answers("guildMineGetMapInfo")]
public class RespGuildMineMapInfo
{
    public int layer;
    public string currStageId; // empty: none yet

    // Stages without a map, those that are only shown from nearby, those that a mirror has changed, and those that are done.
    public string[] emptyStageIds, hideStageIds, questionStageIds, finishStageList;

    public GuildMineMapList[] mapList; // the map of each stage
    public GuildMineBuffData[] buffList; // buffs from which the player may choose one
    public string[] cellarQuestion; // ways that the player has seen in the cellar, rows of GuildMineCellarQuestionTemplate
    public int compassTimes; // for how many maps the compass still works, or DreamBlessings.FOREVER
}

/// <summary>A map has changed into another one.</summary>
[Pushed("guildMineUpdateMapList")]
public class RespUpdateMapList { public GuildMineMapList[] mapList; }

public class GuildMineMapList { public string stageId, mapId; }

[Answers("guildMineEnterMap", "guildMineEnterMapByCellar")]
public class RespEnterMapData
{
    public string stageId, mapId;
    public GuildMineBuffData[] buffList; // this and compassTimes are as in RespGuildMineMapInfo
    public int haveProfiteer, compassTimes, buffAddSpiritual; // haveProfiteer 1: he is there; buffAddSpiritual: hush that buffs have given
}

[Answers("guildMineBuySpiritual")]
public class GuildMineBuySpiritual
{
    public int buySpiritualTimes = -1;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespGuildMineFinishMap { public int recoverySign; }

[Answers("guildMineGetBuffData")]
[Pushed("guildMineUpdateBuffData")]
public class RespBuffListData
{
    public GuildMineBuffData[] list;
    public string[] deleteList; // buffs that have ended
}

/// <summary>A buff of the mine, and how long it still works.</summary>
public class GuildMineBuffData
{
    public string tplId;
    public int layer, preStage, stage, value; // so many layers, or DreamBlessings.FOREVER; if 0 so many stages. Nothing sends the others
}

[Answers("guildMineGetBuffForBuild")]
public class RespBuildingBuffData { public BuildingBuffData[] list; }

/// <summary>Buffs from which the player may choose one at a building.</summary>
public class BuildingBuffData
{
    public string mapId, itemId;
    public GuildMineBuffData[] buffList;
}

[Answers("huntingAttribute")]
public class RespGuildMineBossHuntingData
{
    public int damage, damageByRatio; // what the wheel has shown, and what it was worth
    public int isDead, ratio; // 1: it has gone; and how much more the next turn will be worth, in thousandths
    public RespCommon.MapItemInfo[] itemList; // what it has left on the map
}

[Answers("guildMineRandomCellarQuestion")]
public class RespCellarQuestionData { public string[] cellarQuestion; } // as in RespGuildMineMapInfo

[Answers("guildMineCompass")]
public class RespCompassTimesData { public int compassTimes; } // as in RespGuildMineMapInfo

[Answers("guildMinePensieve")]
public class RespPensieveData { public int awakeValue; } // as in RespGuildMineBaseData

[Answers("guildMineGetProfiteerData")]
public class RespProfiteerData { public ProfiteerData[] data; }

/// <summary>An exchange of buffs with the profiteer.</summary>
public class ProfiteerData
{
    public string mapId, itemId, costBuffId; // the buff that he got
    public GuildMineBuffData[] buffList; // those from which the player may choose now
    public string selectBuffId; // the one already chosen, if he gives two
}

[Answers("guildGetMineRewardData", "guildMineUpgradeScoreBuilding")]
public class RespGuildMineScoeData
{
    public int totalScore, score; // both are the guild's points
    public int rewardIdxs; // which rewards for points the player has taken, one bit each
    public int rankStatus, globalStatus; // 1: the reward for the guild's place waits, among its neighbours and in the whole town
    public bool needCalculate = true;

    int[] status;

    /// <summary>1 if the reward of this step is claimed, else 0. Code that changes the mask must set <see cref="needCalculate"/>.</summary>
    public int GetStatusByIdx(int length, int idx)
    {
        if (needCalculate) (status, needCalculate) = (Claims.Decode(rewardIdxs, length), false);
        return status[idx];
    }
}

[Answers("guildMineGetAllScoreReward", "guildMineGetGlobalRankReward", "guildMineGetGroupRankReward", "guildMineGetScoreReward")]
public class RespScoreRewardData
{
    public RespCommon.RewardsInfo? rewards;
    public int rewardIdxs, rankStatus, globalStatus; // as in RespGuildMineScoeData
}

[Answers("guildMineBuyShopGoods", "guildMineGetShopData")]
public class RespGuildMineShopData
{
    public string[] goodsList; // rows of GuildMineShopLibTemplate
    public int buyIdxs; // which of them were bought, one bit each
    public bool needCalculate = true;

    int[] status;

    /// <summary>1 if this offer has been bought, otherwise 0. Code that changes the mask has to set <see cref="needCalculate"/>.</summary>
    public int GetStatusByIdx(int idx)
    {
        if (needCalculate) (status, needCalculate) = (Claims.Decode(buyIdxs, goodsList.Length), false);
        return idx < status.Length ? status[idx] : 0;
    }
}

[Answers("guildMineGetMilepostData")]
public class RespGuildMineMilepostData { public GuildMineMilepostData[] list; }

public class GuildMineMilepostData
{
    public string tplId, playerId, name, icon; // the member who got there first
    public int level, status; // the member's level, and 1 if the player has taken the reward
}

[Pushed("guildMineUpdateMilepost")]
public class UpdateGuildMineMilepostData { public GuildMineMilepostData? data; }

[Answers("guildMineGetPlayerScoreList")]
public class RespGuildMinePlayerScoreList { public GuildMinePlayerScoreData[] list; }

public class GuildMinePlayerScoreData
{
    public string accountId;
    public int level;
    public string name, icon;
    public int score;
}

[Answers("guildMineGetStatisticsData")]
public class RespGuildMineStatistics { public GuildMineStatisticsData[] list; }

public class GuildMineStatisticsData
{
    public string tplId;
    public int curr, type, isNew; // type 1: stands out; isNew 1: a record
}

[Answers("guildMineGetTargetData")]
public class RespGuildMineTarget { public GuildMineTargetData[] list; }

public class GuildMineTargetData
{
    public string tplId;
    public int curr, status; // status 1: the reward was taken
}

[Answers("guildMineGetTargetReward")]
public class RespGuildMineTargetReward
{
    public RespCommon.RewardsInfo? rewards;
    public int status; // as in GuildMineTargetData
}

[Answers("guildMineGetToolsAttrData")]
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

    public class Background { public string tplId = ""; }
}

[Answers("getWhirlpoolData")]
public class RespWhirlPoolData { public WhirlPoolData[] list; }

/// <summary>The eggs that the player has thrown into the bath, for each kind of map.</summary>
public class WhirlPoolData
{
    public int mapType; // QMConfig.MAP_TYPE_*
    public string mapId, itemId; // the bath
    public string[] deviledEggList; // items
    public int eggTime; // when the last one was thrown in
}

[Answers("useWhirlpool")]
public class RespUseWhirlPoolData
{
    public string changeItemId; // what came back for the item; empty for an egg
    public int changeItemNum;
    public string[] deviledEggList; // as in WhirlPoolData
    public int eggTime;
}

/// <summary>Free: nothing sends it.</summary>
[ForScripts] public class RespDeviledEggsData { public DeviledEggsData[] list; }

public class DeviledEggsData
{
    public string gId;
    public int startTime, endTime;
}
