namespace Town;

/// <summary>The rules of a season of guild tasks.</summary>
[Table("GuildActivityTemplate")]
public sealed class TplGuildActivity
{
    public string
        id = "", scoreRewardId = "", rankRewardId = "", globalRankRewardId = "", title0 = "", title1 = "", title2 = "",
        globalAddDictId = "", goodsLibId = "";
    public int
        runTime, rankTime, sleepTime, times, playerNum, taskNum, buyTaskNum, buyTaskCost, speedTaskCost, upRank, downRank, retainCd,
        cancelRetainCd, seasonTaskBonus, delTaskScoreRatio, groupConstant, groupCount, groupNum;
    public string[] prizeDiyIds = [];
}

/// <summary>A league of the contests between guilds.</summary>
[Table("GuildActivityLevelTemplate")]
public sealed class TplGuildActivityLevel
{
    public string id = "", nameId = "";
    public int getTaskNum, scoreRewardNum;
    public string[] icon = [], cupIcon = [];
}

/// <summary>A task that a member takes for the guild.</summary>
[Table("GuildActivityTaskTemplate")]
public sealed class TplGuildActivityTask
{
    public string id = "", desc1 = "", desc2 = "", logic = "", targetId = "", unlockBuildId = "", gologicId = "", tipDesc = "";
    public string desc = ""; // a format for the texts desc1 and desc2
    public int targetNum, score, scoreMin, goodsItemNum, unlockLevel, weight, time;
    public int season; // 1: a task of the whole season
    public string[] icon = [];

    public bool IsRandomTask() => logic == QMConfig.GUILD_ACT_TASK_LOGIC_RANDOM;

    public bool IsSeasonTask() => season == 1;

    public TplGuildActivityTask Clone() => (TplGuildActivityTask)MemberwiseClone();
}

/// <summary>What a guild's score gives.</summary>
[Table("GuildActivityScoreRewardTemplate")]
public sealed class TplGuildActivityScoreReward
{
    public string id = "", rewardId = "", dropListId = "", nameId = "";
    public int level;
    public string[] icon = [];
    public int[] scoreList = [];
}

/// <summary>What places in a ranking give.</summary>
[Table("GuildActivityRankRewardTemplate")]
public sealed class TplGuildActivityRankReward : WithRewards
{
    public string id = "", rewardId = "", rankDesc = "";
    public int level, start, end;
}

/// <summary>Something in the guild's shop.</summary>
[Table("GuildGoodsTemplate")]
public sealed class TplGuildGoods
{
    public string id = "", libId = "", buildId = "", rewardId = "";
    public int guildLevel, level, sort, count, cost, rewardNum, rewardType;
    public string[] icon = [];
}
