namespace Town;

/// <summary>The reward of one day in the cycle of daily gifts. Its key is the day, counted over all rounds.</summary>
[Table("GiftSignTemplate")]
public sealed class TplGiftSign : WithRewards
{
    public string id = "";
    public int loopId; // the round, counted from 1: its days are shown together. All rounds are equally long
    public int isSpecial; // 1: stands out
}

/// <summary>The reward for signing in on one day of an activity.</summary>
[Table("ActivitySignUpRewardTemplate")]
public sealed class TplActivityGiftSign : WithRewards
{
    public string id = "";
    public string groupId = ""; // para1 of the event in ActTemplate
    public string itemId = ""; // the item whose picture stands for the reward
    public int day; // counted from 1
    public int isSpecial; // 1: stands out
}

/// <summary>An event for players who return.</summary>
[Table("ComeBackBaseTemplate")]
public sealed class TplComeBackBase : WithRewards
{
    public string id = "";
    public int level, lastLoginDay; // for players of this level or a higher one who were away for so many days
    public int durationDay;
    public string mailContent = "", sendName = "", buttenDesc = ""; // the texts of the letter, its signature and its button
    public string chestItemId = ""; // an item; its para1 names the row of RewardLibTemplate that is in the chest
    public int[] rewardScores = []; // the points for each of the rewards
}

/// <summary>The reward for signing in on one day of an event for returning players. Its key is the day, counted from 1.</summary>
[Table("ComeBackGiftSignTemplate")]
public sealed class TplComeBackGiftSign : WithRewards
{
    public string id = "", comeBackId = "";
    public int isSpecial; // 1: stands out
}

/// <summary>A gift that returning players can buy.</summary>
[Table("ComeBackGiftTemplate")]
public sealed class TplComeBackGift : WithRewards
{
    public string id = "", comeBackId = "", nameId = "";
    public int times; // how often it can be bought
    public int price, oldPrice; // in gems; nobody pays the old one
    public int discount; // what is left of the old price, in per cent
    public int buyTimes; // how often it can still be bought: the client's own count, not for rows
    public string[] chestIcon = [];

    public void InitBuyTimes() => buyTimes = times;
}

/// <summary>A task for returning players.</summary>
[Table("ComeBackTaskTemplate")]
public sealed class TplComeBackTask : WithRewards
{
    public string id = "", comeBackId = "", desc = "";

    /// <summary>What counts towards it, in the same words as for other tasks. Only the server reads it.</summary>
    public string logic = "";
    public string[] targetIds = []; // empty: any
    public int count, score;
    public int type; // its place in the list
    public string goLogicId = ""; // where its button leads: a row of GoLogicTemplate
    public string[] icon = [];
}

/// <summary>Something that the game counts for the player.</summary>
[Table("AchievementTemplate")]
public sealed class TplAchievement
{
    public string id = "";
    public string logic = ""; // what counts, in the same words as for tasks: see Deeds on the server
    public string[] targetIds = []; // empty: any
    public int sort; // its place in the list
    public int hide; // 1: not shown before its first stage is reached
    public int hideSchedule; // 1: without a progress bar; no row has it
    public string[] icon = [];
    public string goLogicId = ""; // free: nothing reads it
}

/// <summary>A stage of an achievement. Its key is the achievement x 100 + the stage, counted from 1.</summary>
[Table("AchievementStageTemplate")]
public sealed class TplAchievementStage : WithRewards
{
    public string id = "", nameId = "", achId = "", desc = "";
    public int count; // counted from the beginning, not from the stage before
}

/// <summary>An album that fills during an activity.</summary>
[Table("ActivityIllustrationTemplate")]
public sealed class TplActivityIllustration : WithRewards
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [];
}

/// <summary>One entry of an album.</summary>
[Table("ActivityIllustrationLibTemplate")]
public sealed class TplActivityIllustrationLib
{
    public string id = "", nameId = "", desc = "";
    public string actId = ""; // the album
    public string[] targetIds = []; // buildings, each of which fills the entry
    public string[] icon = [];
    public string goLogicId = ""; // free: nothing reads it

    public bool IsTargetId(string id) => targetIds.Contains(id);
}

/// <summary>A kind of deed that counts on the adventurer track.</summary>
[Table("AdventurerTemplate")]
public sealed class TplAdventurer
{
    public string id = "";
    public string logic = ""; // in the same words as for tasks: see Deeds on the server
    public string[] targetIds = []; // empty: any
}

/// <summary>A level of the adventurer track.</summary>
[Table("AdventurerLevelTemplate")]
public sealed class TplAdventurerLevel
{
    public string level = "", nameId = "";
    public string[] icon = [];
    public string[] rewardList = []; // rows of AdventurerRewardTemplate, the lowest score first
}

/// <summary>What a score on the adventurer track gives.</summary>
[Table("AdventurerRewardTemplate")]
public sealed class TplAdventurerReward : WithRewards
{
    public string id = "";
    public int score; // counted from the beginning of its level; the last one ends the level
}

/// <summary>What gives points on the adventurer track.</summary>
[Table("AdventurerTargetTemplate")]
public sealed class TplAdventurerTarget
{
    public string id = "", nameId = "", desc = "";
    public string advId = ""; // the kind of deed, a row of AdventurerTemplate
    public int count; // how often, counted from the beginning
    public int score, order;
    public string[] icon = [];
}

/// <summary>A season pass with its two tracks.</summary>
[Table("SeasonPassTemplate")]
public sealed class TplSeasonPass
{
    public string id = "", nameId = "";
    public int levelupExp, levelupCost; // points for a page, and gems for one that is bought

    // The tracks, by their groupId: the free one, the golden one, and what repeats after the last golden page.
    public string normalRewardGroupId = "", advanceRewardGroupId = "", advanceCycleRewardGroupId = "";

    // Rows of PayGoodsTemplate: the golden edition, the one with extras, and the change from the first to the second.
    public string payGoodsId = "", extraPayGoodsId = "", upgradePayGoodsId = "";

    public string[] extraRewardIds = []; // given at once to those who buy the extras
    public int[] extraRewardNums = [], extraRewardTypes = []; // the types are QMConfig.MAPITEM_TYPE_*

    // What the three editions offer, line by line: the bundle and the name of each picture in turn, and the texts.
    public string[]
        normalShowRewardIcons = [], normalShowRewarDescIds = [], advanceShowRewardIcons = [], advanceShowRewarDescIds = [],
        extraShowRewardIcons = [], extraShowRewardDescIds = [];
    public string[] payRewardIcons = []; // pictures for the gem shop, written in the same way

    public string[] passCommonIcon = [], advanceIcon = [], extraIcon = []; // the covers of the three editions
    public string[] levelBgIcon = []; // behind the page's number, if para2 of the event in ActTemplate is "ActivitySeason"

    // Free: nothing reads them.
    public string dropListId = "", rewardItemId = "", passCommonNameId = "", advanceNameId = "", extraNameId = "";
    public int stamina;
    public string[] mapIds = [];
}

/// <summary>The reward of one level of a season pass. Its key is the track x 1000 + the level.</summary>
[Table("SeasonPassRewardTemplate")]
public sealed class TplSeasonPassReward : WithRewards
{
    public string id = "", groupId = "";
    public int level;
    public int isSpecial; // 1: sparkles, on golden pages
    public int isMilestone; // 1, on a free page: the golden prize beside it is shown from afar
    public int sort; // for people who read the table
}

/// <summary>An order of the marathon, worth a score.</summary>
[Table("MarathonOrderTemplate")]
public sealed class TplMarathonOrder
{
    public string id = "";
    public string logic = "", targetId = ""; // in the same words as for tasks: see Deeds on the server. Without a target: any
    public int targetNum, score;
    public int time; // seconds
    public int weight; // the greater, the likelier
    public int minLevel, maxLevel; // without a highest level: 0, as in all rows
    public string desc = "";
    public string desc1 = "", desc2 = ""; // texts that fill the gaps in desc; no row has them
    public string[] icon = [];

    public string goMapId = ""; // where the button leads
    public string[] goLogic = []; // QMConfig.GO_LOGIC_*; only the first counts
    public int[] itemNums = []; // what the button looks for there: usually rows of buildings or resources
    public int goInFog, goMultiTargets; // 1: also under the fog; 1: points at all of them
    public int[] wayPoints = []; // cells on the way, x and y in turn; no row has them

    public string taskId = "", buildingId = ""; // free: nothing reads them
}

/// <summary>An activity that comes again and again. Only the server reads these: players learn of an activity by the schedules
/// made from them.</summary>
[Table("ActTemplate")]
public sealed class TplAct
{
    public string id = "";
    public RespCommon.ActTpl act = new();
    public RespCommon.ActScoreRewardTpl? scores;
    public RespCommon.ActRankRewardTpl? ranks, groupRanks;

    /// <summary>The day on which it first begins, counted from 1 January 1970, a Thursday.</summary>
    public int firstDay;

    /// <summary>How many seconds it runs, and how many it rests until it begins again. Without a rest it runs on and on.</summary>
    public int duration, pause;

    /// <summary>For how many seconds it is announced before it begins, and for how many rewards can be claimed after its end.
    /// Both lie in the pause.</summary>
    public int announced, claimable;

    public int order; // its place among the events that run
    public int isDailyRefresh; // free: it is sent, but nothing reads it

    /// <summary>What earns points while it runs, if it is a contest that counts deeds.</summary>
    public ActPoints[] points = [];

    /// <summary>The score that the best of the townspeople reach in a contest.</summary>
    public int best;

    /// <summary>The letter that brings prizes which nobody has claimed in time; without one they are lost.</summary>
    public string mailId = "";
}

/// <summary>What a deed is worth in a contest. It is described in the same words as tasks.</summary>
public sealed class ActPoints
{
    public string logic = "";
    public string[] targetIds = [], targetMapIds = [];
    public int score;
}

/// <summary>A page of a yearly report.</summary>
[Table("AnnualReportTemplate")]
public sealed class TplAnnualReport
{
    public string id = "";
    public string year = ""; // the report to which it belongs: the parameter "annualReportId" of its building
    public int page;

    /// <summary>The text keys of its sentences.</summary>
    public string[] lines = [];

    /// <summary>For each sentence, the figures that it mentions, separated by commas: "name", "friend", "mornings" or fields of
    /// <see cref="RespCommon.AccountStatisticsData"/>.</summary>
    public string[] figures = [];

    /// <summary>The picture above the sentences.</summary>
    public string[] icon = [];
}
