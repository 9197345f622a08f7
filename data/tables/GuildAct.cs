namespace Town;

/// <summary>The rules of a season of guild tasks.</summary>
[Table("GuildActivityTemplate")]
public sealed class TplGuildActivity
{
    public string id = "";
    /// <summary>Rounds.</summary>
    public int times;
    /// <summary>Seconds for a round.</summary>
    public int runTime;
    /// <summary>Seconds for the break after a round.</summary>
    public int sleepTime;
    /// <summary>The first seconds of that break, in which the places are worked out.</summary>
    public int rankTime;

    // The board.
    /// <summary>Places for tasks.</summary>
    public int taskNum;
    /// <summary>Gems for an hour until an empty place has a task again.</summary>
    public int speedTaskCost;
    /// <summary>Seconds for which a member can reserve a task.</summary>
    public int retainCd;
    /// <summary>Seconds until they can reserve one at the same place again.</summary>
    public int cancelRetainCd;
    /// <summary>Tasks that each member can buy in addition.</summary>
    public int buyTaskNum;
    /// <summary>What each such task costs in gems.</summary>
    public int buyTaskCost;
    /// <summary>Per cent more coins for tasks of the season.</summary>
    public int seasonTaskBonus;

    /// <summary>The last place that rises into the next league.</summary>
    public int upRank;
    /// <summary>The first place that falls.</summary>
    public int downRank;
    /// <summary>Its rows of GuildActivityRankRewardTemplate.</summary>
    public string rankRewardId = "";
    /// <summary>Its rows of GuildActivityScoreRewardTemplate.</summary>
    public string scoreRewardId = "";
    /// <summary>Its rows of GuildGoodsTemplate.</summary>
    public string goodsLibId = "";

    /// <summary>Texts over those who rise, stay and fall; no row has them.</summary>
    public string title0 = "", title1 = "", title2 = "";
    /// <summary>How many groups of guilds there are; no row has it.</summary>
    public int groupCount;
    /// <summary>How many guilds there are in each group; no row has it.</summary>
    public int groupNum;

    /// <summary>Free: nothing reads them.</summary>
    public string globalRankRewardId = "", globalAddDictId = "";
    /// <summary>Free: nothing reads them.</summary>
    public int playerNum, delTaskScoreRatio, groupConstant;
    /// <summary>Free: nothing reads it.</summary>
    public string[] prizeDiyIds = [];
}

/// <summary>A league of the contests between guilds.</summary>
[Table("GuildActivityLevelTemplate")]
public sealed class TplGuildActivityLevel
{
    public string id = "", nameId = "";
    /// <summary>Tasks that a member may take in a round.</summary>
    public int getTaskNum;
    /// <summary>How many rewards the windows say there are.</summary>
    public int scoreRewardNum;
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public string[] cupIcon = [];
}

/// <summary>A task that a member takes for the guild.</summary>
[Table("GuildActivityTaskTemplate")]
public sealed class TplGuildActivityTask
{
    public string id = "";
    /// <summary>A format for the texts desc1 and desc2.</summary>
    public string desc = "";
    /// <summary>No row has them.</summary>
    public string desc1 = "", desc2 = "";
    /// <summary>A short text for the tasks that the setting account.TaskIdsForIconShow names.</summary>
    public string tipDesc = "";
    /// <summary>In the same words as for other tasks; "random": another task is drawn when somebody takes it.</summary>
    public string logic = "";
    /// <summary>Empty: any.</summary>
    public string targetId = "";
    public int targetNum, score;
    /// <summary>Coins for the guild's shop.</summary>
    public int goodsItemNum;
    /// <summary>Seconds.</summary>
    public int time;
    /// <summary>1: brings more coins, see seasonTaskBonus.</summary>
    public int season;
    /// <summary>The greater, the likelier; 0: never.</summary>
    public int weight;
    /// <summary>The player's level.</summary>
    public int unlockLevel;
    /// <summary>Must stand in the player's town; no row has one.</summary>
    public string unlockBuildId = "";
    /// <summary>Where the button leads: a row of GoLogicTemplate.</summary>
    public string gologicId = "";
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public int scoreMin;

    public bool IsRandomTask() => logic == QMConfig.GUILD_ACT_TASK_LOGIC_RANDOM;

    public bool IsSeasonTask() => season == 1;

    public TplGuildActivityTask Clone() => (TplGuildActivityTask)MemberwiseClone();

    /// <summary>This task as it is done in place of a random one, which says what it brings.</summary>
    public TplGuildActivityTask InPlaceOf(TplGuildActivityTask random)
    {
        var task = Clone();
        task.season = random.season;
        task.score = random.score;
        task.goodsItemNum = random.goodsItemNum;
        return task;
    }
}

/// <summary>What a guild's score gives.</summary>
[Table("GuildActivityScoreRewardTemplate")]
public sealed class TplGuildActivityScoreReward
{
    public string id = "", rewardId = "";
    /// <summary>Only for guilds of this league and those above.</summary>
    public int level;
    /// <summary>The score that it takes for one player, for two, and so on.</summary>
    public int[] scoreList = [];
    /// <summary>What is in the chest: rows of DropListTemplate.</summary>
    public string dropListId = "";
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public string nameId = "";
}

/// <summary>What places in a ranking give.</summary>
[Table("GuildActivityRankRewardTemplate")]
public sealed class TplGuildActivityRankReward : WithRewards
{
    public string id = "", rewardId = "", rankDesc = "";
    /// <summary>The guild's league; only for prizes in the guild mine.</summary>
    public int level;
    /// <summary>The first place that gets it.</summary>
    public int start;
    /// <summary>The last place that gets it.</summary>
    public int end;
}

/// <summary>Something in the guild's shop.</summary>
[Table("GuildGoodsTemplate")]
public sealed class TplGuildGoods
{
    public string id = "", libId = "";
    /// <summary>The item is the setting account.GuildGoodsItemId.</summary>
    public int cost;
    /// <summary>How often it can be bought; negative: any number.</summary>
    public int count;
    /// <summary>Its place in the shop.</summary>
    public int sort;
    public string rewardId = "";
    public int rewardNum;
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    /// <summary>The guild's league that it takes.</summary>
    public int guildLevel;
    /// <summary>The player's level that it takes.</summary>
    public int level;
    /// <summary>Must stand in the player's town.</summary>
    public string buildId = "";
    /// <summary>Without one, as in all rows, it is that of the reward.</summary>
    public string[] icon = [];
}
