namespace Town;

/// <summary>The rules of a season of guild tasks.</summary>
[Table("GuildActivityTemplate")]
public sealed class TplGuildActivity
{
    public string id = "";
    public int times; // rounds
    public int runTime, sleepTime; // seconds for a round, and for the break after it
    public int rankTime; // the first seconds of that break, in which the places are worked out

    // The board. Prices are in gems.
    public int taskNum; // places for tasks
    public int speedTaskCost; // for an hour until an empty place has a task again
    public int retainCd; // seconds for which a member can reserve a task
    public int cancelRetainCd; // seconds until they can reserve one at the same place again
    public int buyTaskNum, buyTaskCost; // tasks that each member can buy in addition, and what each costs
    public int seasonTaskBonus; // per cent more coins for tasks of the season

    public int upRank, downRank; // the last place that rises into the next league, and the first that falls
    public string rankRewardId = "", scoreRewardId = ""; // its rows of GuildActivityRankRewardTemplate and GuildActivityScoreRewardTemplate
    public string goodsLibId = ""; // its rows of GuildGoodsTemplate

    // No row has these: texts over those who rise, stay and fall, and how many guilds there are (groups, and guilds in each).
    public string title0 = "", title1 = "", title2 = "";
    public int groupCount, groupNum;

    // Free: nothing reads them.
    public string globalRankRewardId = "", globalAddDictId = "";
    public int playerNum, delTaskScoreRatio, groupConstant;
    public string[] prizeDiyIds = [];
}

/// <summary>A league of the contests between guilds.</summary>
[Table("GuildActivityLevelTemplate")]
public sealed class TplGuildActivityLevel
{
    public string id = "", nameId = "";
    public int getTaskNum; // tasks that a member may take in a round
    public int scoreRewardNum; // how many rewards the windows say there are
    public string[] icon = [];
    public string[] cupIcon = []; // free: nothing reads it
}

/// <summary>A task that a member takes for the guild.</summary>
[Table("GuildActivityTaskTemplate")]
public sealed class TplGuildActivityTask
{
    public string id = "";
    public string desc = ""; // a format for the texts desc1 and desc2
    public string desc1 = "", desc2 = ""; // no row has them
    public string tipDesc = ""; // a short text for the tasks that the setting account.TaskIdsForIconShow names
    public string logic = ""; // in the same words as for other tasks; "random": another task is drawn when somebody takes it
    public string targetId = ""; // empty: any
    public int targetNum, score;
    public int goodsItemNum; // coins for the guild's shop
    public int time; // seconds
    public int season; // 1: brings more coins, see seasonTaskBonus
    public int weight; // the greater, the likelier; 0: never
    public int unlockLevel; // the player's level
    public string unlockBuildId = ""; // must stand in the player's town; no row has one
    public string gologicId = ""; // where the button leads: a row of GoLogicTemplate
    public string[] icon = [];
    public int scoreMin; // free: nothing reads it

    public bool IsRandomTask() => logic == QMConfig.GUILD_ACT_TASK_LOGIC_RANDOM;

    public bool IsSeasonTask() => season == 1;

    public TplGuildActivityTask Clone() => (TplGuildActivityTask)MemberwiseClone();
}

/// <summary>What a guild's score gives.</summary>
[Table("GuildActivityScoreRewardTemplate")]
public sealed class TplGuildActivityScoreReward
{
    public string id = "", rewardId = "";
    public int level; // only for guilds of this league and those above
    public int[] scoreList = []; // the score that it takes for one player, for two, and so on
    public string dropListId = ""; // what is in the chest: rows of DropListTemplate
    public string[] icon = [];
    public string nameId = ""; // free: nothing reads it
}

/// <summary>What places in a ranking give.</summary>
[Table("GuildActivityRankRewardTemplate")]
public sealed class TplGuildActivityRankReward : WithRewards
{
    public string id = "", rewardId = "", rankDesc = "";
    public int level; // the guild's league; only for prizes in dreams
    public int start, end; // the first and the last place that get it
}

/// <summary>Something in the guild's shop.</summary>
[Table("GuildGoodsTemplate")]
public sealed class TplGuildGoods
{
    public string id = "", libId = "";
    public int cost; // the item is the setting account.GuildGoodsItemId
    public int count; // how often it can be bought; negative: any number
    public int sort; // its place in the shop
    public string rewardId = "";
    public int rewardNum, rewardType; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public int guildLevel, level; // the guild's league and the player's level that it takes
    public string buildId = ""; // must stand in the player's town
    public string[] icon = []; // without one, as in all rows, it is that of the reward
}
