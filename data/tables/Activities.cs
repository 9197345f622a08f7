namespace Town;

/// <summary>The reward of one day in the cycle of daily gifts. Its key is the day, counted over all rounds.</summary>
[Table("GiftSignTemplate")]
public sealed class TplGiftSign : WithRewards
{
    public string id = "";
    /// <summary>The round, counted from 1: its days are shown together. All rounds are equally long.</summary>
    public int loopId;
    /// <summary>1: stands out.</summary>
    public int isSpecial;
}

/// <summary>The reward for signing in on one day of an activity.</summary>
[Table("ActivitySignUpRewardTemplate")]
public sealed class TplActivityGiftSign : WithRewards
{
    public string id = "";
    /// <summary>The same as in the event, in ActTemplate.</summary>
    public string groupId = "";
    /// <summary>The item whose picture stands for the reward.</summary>
    public string itemId = "";
    /// <summary>Counted from 1.</summary>
    public int day;
    /// <summary>1: stands out.</summary>
    public int isSpecial;
}

/// <summary>An event for players who return.</summary>
[Table("ComeBackBaseTemplate")]
public sealed class TplComeBackBase : WithRewards
{
    public string id = "";
    /// <summary>For players of this level or a higher one.</summary>
    public int level;
    /// <summary>For players who were away for so many days.</summary>
    public int lastLoginDay;
    public int durationDay;
    /// <summary>The text of the letter.</summary>
    public string mailContent = "";
    /// <summary>The signature of the letter.</summary>
    public string sendName = "";
    /// <summary>The text of its button.</summary>
    public string buttenDesc = "";
    /// <summary>An item, whose rewardLibId says what is in the chest.</summary>
    public string chestItemId = "";
    /// <summary>The points for each of the rewards.</summary>
    public int[] rewardScores = [];
}

/// <summary>The reward for signing in on one day of an event for returning players. Its key is the day, counted from 1.</summary>
[Table("ComeBackGiftSignTemplate")]
public sealed class TplComeBackGiftSign : WithRewards
{
    public string id = "", comeBackId = "";
    /// <summary>1: stands out.</summary>
    public int isSpecial;
}

/// <summary>A gift that returning players can buy.</summary>
[Table("ComeBackGiftTemplate")]
public sealed class TplComeBackGift : WithRewards
{
    public string id = "", comeBackId = "", nameId = "";
    /// <summary>How often it can be bought.</summary>
    public int times;
    /// <summary>In gems.</summary>
    public int price;
    /// <summary>In gems; nobody pays it.</summary>
    public int oldPrice;
    /// <summary>What is left of the old price, in per cent.</summary>
    public int discount;
    /// <summary>How often it can still be bought: the client's own count, not for rows.</summary>
    public int buyTimes;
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
    /// <summary>Empty: any.</summary>
    public string[] targetIds = [];
    public int count, score;
    /// <summary>Its place in the list.</summary>
    public int type;
    /// <summary>Where its button leads: a row of GoLogicTemplate.</summary>
    public string goLogicId = "";
    public string[] icon = [];
}

/// <summary>Something that the game counts for the player.</summary>
[Table("AchievementTemplate")]
public sealed class TplAchievement
{
    public string id = "";
    /// <summary>What counts, in the same words as for tasks: see Deeds on the server.</summary>
    public string logic = "";
    /// <summary>Empty: any.</summary>
    public string[] targetIds = [];
    /// <summary>Its place in the list.</summary>
    public int sort;
    /// <summary>1: not shown before its first stage is reached.</summary>
    public int hide;
    /// <summary>1: without a progress bar; no row has it.</summary>
    public int hideSchedule;
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public string goLogicId = "";
}

/// <summary>A stage of an achievement. Its key is the achievement x 100 + the stage, counted from 1.</summary>
[Table("AchievementStageTemplate")]
public sealed class TplAchievementStage : WithRewards
{
    public string id = "", nameId = "", achId = "", desc = "";
    /// <summary>Counted from the beginning, not from the stage before.</summary>
    public int count;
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
    /// <summary>The album.</summary>
    public string actId = "";
    /// <summary>Buildings, each of which fills the entry.</summary>
    public string[] targetIds = [];
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public string goLogicId = "";

    public bool IsTargetId(string id) => targetIds.Contains(id);
}

/// <summary>A kind of deed that counts on the adventurer track.</summary>
[Table("AdventurerTemplate")]
public sealed class TplAdventurer
{
    public string id = "";
    /// <summary>In the same words as for tasks: see Deeds on the server.</summary>
    public string logic = "";
    /// <summary>Empty: any.</summary>
    public string[] targetIds = [];
}

/// <summary>A level of the adventurer track.</summary>
[Table("AdventurerLevelTemplate")]
public sealed class TplAdventurerLevel
{
    public string level = "", nameId = "";
    public string[] icon = [];
    /// <summary>Rows of AdventurerRewardTemplate, the lowest score first.</summary>
    public string[] rewardList = [];
}

/// <summary>What a score on the adventurer track gives.</summary>
[Table("AdventurerRewardTemplate")]
public sealed class TplAdventurerReward : WithRewards
{
    public string id = "";
    /// <summary>Counted from the beginning of its level; the last one ends the level.</summary>
    public int score;
}

/// <summary>What gives points on the adventurer track.</summary>
[Table("AdventurerTargetTemplate")]
public sealed class TplAdventurerTarget
{
    public string id = "", nameId = "", desc = "";
    /// <summary>The kind of deed, a row of AdventurerTemplate.</summary>
    public string advId = "";
    /// <summary>How often, counted from the beginning.</summary>
    public int count;
    public int score, order;
    public string[] icon = [];
}

/// <summary>A season pass with its two tracks.</summary>
[Table("SeasonPassTemplate")]
public sealed class TplSeasonPass
{
    public string id = "", nameId = "";
    /// <summary>Points for a page.</summary>
    public int levelupExp;
    /// <summary>Gems for a page that is bought.</summary>
    public int levelupCost;

    /// <summary>The free track, by its groupId.</summary>
    public string normalRewardGroupId = "";
    /// <summary>The golden track, by its groupId.</summary>
    public string advanceRewardGroupId = "";
    /// <summary>The track that repeats after the last golden page, by its groupId.</summary>
    public string advanceCycleRewardGroupId = "";

    /// <summary>The golden edition, a row of PayGoodsTemplate.</summary>
    public string payGoodsId = "";
    /// <summary>The edition with extras, a row of PayGoodsTemplate.</summary>
    public string extraPayGoodsId = "";
    /// <summary>The change from the golden edition to the one with extras, a row of PayGoodsTemplate.</summary>
    public string upgradePayGoodsId = "";

    /// <summary>Given at once to those who buy the extras.</summary>
    public string[] extraRewardIds = [];
    public int[] extraRewardNums = [];
    /// <summary>The types are QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] extraRewardTypes = [];

    /// <summary>What the three editions offer, line by line: the bundle and the name of each picture in turn, and the texts.</summary>
    public string[]
        normalShowRewardIcons = [], normalShowRewarDescIds = [], advanceShowRewardIcons = [], advanceShowRewarDescIds = [],
        extraShowRewardIcons = [], extraShowRewardDescIds = [];
    /// <summary>Pictures for the gem shop, written in the same way.</summary>
    public string[] payRewardIcons = [];

    /// <summary>The covers of the three editions.</summary>
    public string[] passCommonIcon = [], advanceIcon = [], extraIcon = [];
    /// <summary>Behind the page's number, if the event's kind in ActTemplate is "ActivitySeason".</summary>
    public string[] levelBgIcon = [];

    /// <summary>Free: nothing reads them.</summary>
    public string dropListId = "", rewardItemId = "", passCommonNameId = "", advanceNameId = "", extraNameId = "";
    /// <summary>Free: nothing reads it.</summary>
    public int stamina;
    /// <summary>Free: nothing reads it.</summary>
    public string[] mapIds = [];
}

/// <summary>The reward of one level of a season pass. Its key is the track x 1000 + the level.</summary>
[Table("SeasonPassRewardTemplate")]
public sealed class TplSeasonPassReward : WithRewards
{
    public string id = "", groupId = "";
    public int level;
    /// <summary>1: sparkles, on golden pages.</summary>
    public int isSpecial;
    /// <summary>1, on a free page: the golden prize beside it is shown from afar.</summary>
    public int isMilestone;
    /// <summary>For people who read the table.</summary>
    public int sort;
}

/// <summary>An order of the marathon, worth a score.</summary>
[Table("MarathonOrderTemplate")]
public sealed class TplMarathonOrder
{
    public string id = "";
    /// <summary>In the same words as for tasks: see Deeds on the server.</summary>
    public string logic = "";
    /// <summary>Without a target: any.</summary>
    public string targetId = "";
    public int targetNum, score;
    /// <summary>Seconds.</summary>
    public int time;
    /// <summary>The greater, the likelier.</summary>
    public int weight;
    public int minLevel;
    /// <summary>Without a highest level: 0, as in all rows.</summary>
    public int maxLevel;
    public string desc = "";
    /// <summary>Texts that fill the gaps in desc; no row has them.</summary>
    public string desc1 = "", desc2 = "";
    public string[] icon = [];

    /// <summary>Where the button leads.</summary>
    public string goMapId = "";
    /// <summary>QMConfig.GO_LOGIC_*; only the first counts.</summary>
    public string[] goLogic = [];
    /// <summary>What the button looks for there: usually rows of buildings or resources.</summary>
    public int[] itemNums = [];
    /// <summary>1: also under the fog.</summary>
    public int goInFog;
    /// <summary>1: points at all of them.</summary>
    public int goMultiTargets;
    /// <summary>Cells on the way, x and y in turn; no row has them.</summary>
    public int[] wayPoints = [];

    /// <summary>Free: nothing reads them.</summary>
    public string taskId = "", buildingId = "";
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

    /// <summary>Its place among the events that run.</summary>
    public int order;
    /// <summary>Free: it is sent, but nothing reads it.</summary>
    public int isDailyRefresh;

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
    /// <summary>The report to which it belongs: the parameter "annualReportId" of its building.</summary>
    public string year = "";
    public int page;

    /// <summary>The text keys of its sentences.</summary>
    public string[] lines = [];

    /// <summary>For each sentence, the figures that it mentions, separated by commas: "name", "friend", "mornings" or fields of
    /// <see cref="RespCommon.AccountStatisticsData"/>.</summary>
    public string[] figures = [];

    /// <summary>The picture above the sentences.</summary>
    public string[] icon = [];
}
