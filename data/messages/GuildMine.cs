namespace Town;

public partial class RespCommon
{
    public class RespGuildMineRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score, isDismiss;
    }
}

/// <summary>A push brings only what has changed: numbers with their default value were left out.</summary>
[Answers("guildMineGetBaseData")]
[Pushed("guildMineUpdateBaseData")]
public class RespGuildMineBaseData
{
    public int awakeValue = int.MinValue, maxLayer = -1, buySpiritualTimes = -1;
    public int recoverySign;
    public int itemCount = -1, status = -1;
    public bool awakeIncrease;
}

[Answers("guildMineGetMapInfo")]
public class RespGuildMineMapInfo
{
    public int layer;
    public string currStageId;
    public string[] emptyStageIds, hideStageIds, questionStageIds, finishStageList;
    public GuildMineMapList[] mapList;
    public GuildMineBuffData[] buffList;
    public string[] cellarQuestion;
    public int compassTimes;
}

[Pushed("guildMineUpdateMapList")]
public class RespUpdateMapList { public GuildMineMapList[] mapList; }

public class GuildMineMapList { public string stageId, mapId; }

[Answers("guildMineEnterMap", "guildMineEnterMapByCellar")]
public class RespEnterMapData
{
    public string stageId, mapId;
    public GuildMineBuffData[] buffList;
    public int haveProfiteer, compassTimes, buffAddSpiritual;
}

[Answers("guildMineBuySpiritual")]
public class GuildMineBuySpiritual
{
    public int buySpiritualTimes = -1;
    public RespCommon.RewardsInfo? rewards;
}

[ForScripts] public class RespGuildMineFinishMap { public int recoverySign; }

[Answers("guildMineGetBuffData")]
[Pushed("guildMineUpdateBuffData")]
public class RespBuffListData
{
    public GuildMineBuffData[] list;
    public string[] deleteList;
}

public class GuildMineBuffData
{
    public string tplId;
    public int layer, preStage, stage, value;
}

[Answers("guildMineGetBuffForBuild")]
public class RespBuildingBuffData { public BuildingBuffData[] list; }

public class BuildingBuffData
{
    public string mapId, itemId;
    public GuildMineBuffData[] buffList;
}

[Answers("huntingAttribute")]
public class RespGuildMineBossHuntingData
{
    public int damage, damageByRatio, isDead, ratio;
    public RespCommon.MapItemInfo[] itemList;
}

[Answers("guildMineRandomCellarQuestion")]
public class RespCellarQuestionData { public string[] cellarQuestion; }

[Answers("guildMineCompass")]
public class RespCompassTimesData { public int compassTimes; }

[Answers("guildMinePensieve")]
public class RespPensieveData { public int awakeValue; }

[Answers("guildMineGetProfiteerData")]
public class RespProfiteerData { public ProfiteerData[] data; }

public class ProfiteerData
{
    public string mapId, itemId, costBuffId;
    public GuildMineBuffData[] buffList;
    public string selectBuffId;
}

[Answers("guildGetMineRewardData", "guildMineUpgradeScoreBuilding")]
public class RespGuildMineScoeData
{
    public int totalScore, score, rewardIdxs, rankStatus, globalStatus;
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
    public int rewardIdxs, rankStatus, globalStatus;
}

[Answers("guildMineBuyShopGoods", "guildMineGetShopData")]
public class RespGuildMineShopData
{
    public string[] goodsList;
    public int buyIdxs;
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
    public string tplId, playerId, name, icon;
    public int level, status;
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
    public int curr, type, isNew;
}

[Answers("guildMineGetTargetData")]
public class RespGuildMineTarget { public GuildMineTargetData[] list; }

public class GuildMineTargetData
{
    public string tplId;
    public int curr, status;
}

[Answers("guildMineGetTargetReward")]
public class RespGuildMineTargetReward
{
    public RespCommon.RewardsInfo? rewards;
    public int status;
}

[Answers("guildMineGetToolsAttrData")]
public class RespGuildMineToolsAttrData { public GuildMineToolsAttrData[] data; }

public class GuildMineToolsAttrData
{
    public string attr;
    public int level;
}

public class RespDreamStarPlate : RespBase
{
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

    public class Gem
    {
        public string tplId = "";
        public int level;
    }

    public class Background { public string tplId = ""; }
}

[Answers("getWhirlpoolData")]
public class RespWhirlPoolData { public WhirlPoolData[] list; }

public class WhirlPoolData
{
    public int mapType;
    public string mapId, itemId;
    public string[] deviledEggList;
    public int eggTime;
}

[Answers("useWhirlpool")]
public class RespUseWhirlPoolData
{
    public string changeItemId;
    public int changeItemNum;
    public string[] deviledEggList;
    public int eggTime;
}

[ForScripts] public class RespDeviledEggsData { public DeviledEggsData[] list; }

public class DeviledEggsData
{
    public string gId;
    public int startTime, endTime;
}
