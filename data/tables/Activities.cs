namespace Town;

/// <summary>The reward of one day in the cycle of daily gifts.</summary>
[Table("GiftSignTemplate")]
public sealed class TplGiftSign : WithRewards
{
    public string id = "";
    public int loopId, isSpecial;
}

/// <summary>The reward for signing in on one day of an activity.</summary>
[Table("ActivitySignUpRewardTemplate")]
public sealed class TplActivityGiftSign : WithRewards
{
    public string id = "", groupId = "", itemId = "";
    public int day, isSpecial;
}

/// <summary>An event for players who return.</summary>
[Table("ComeBackBaseTemplate")]
public sealed class TplComeBackBase : WithRewards
{
    public string id = "", mailContent = "", sendName = "", buttenDesc = "", chestItemId = "";
    public int level, lastLoginDay, durationDay;
    public int[] rewardScores = [];
}

/// <summary>The reward for signing in on one day of an event for returning players.</summary>
[Table("ComeBackGiftSignTemplate")]
public sealed class TplComeBackGiftSign : WithRewards
{
    public string id = "", comeBackId = "";
    public int isSpecial;
}

/// <summary>A gift that returning players can buy.</summary>
[Table("ComeBackGiftTemplate")]
public sealed class TplComeBackGift : WithRewards
{
    public string id = "", comeBackId = "", nameId = "";
    public int times, price, discount, oldPrice;
    public int buyTimes; // how often it can still be bought
    public string[] chestIcon = [];

    public void InitBuyTimes() => buyTimes = times;
}

/// <summary>A task for returning players.</summary>
[Table("ComeBackTaskTemplate")]
public sealed class TplComeBackTask : WithRewards
{
    public string id = "", comeBackId = "", desc = "", goLogicId = "";

    /// <summary>What counts towards it, in the same words as for other tasks. Only the server reads it.</summary>
    public string logic = "";
    public string[] targetIds = [];
    public int type, count, score;
    public string[] icon = [];
}

/// <summary>Something that the game counts for the player.</summary>
[Table("AchievementTemplate")]
public sealed class TplAchievement
{
    public string id = "", goLogicId = "", logic = "";
    public int hide, hideSchedule, sort;
    public string[] icon = [], targetIds = [];
}

/// <summary>A stage of an achievement. Its key is the achievement x 100 + the stage, counted from 1.</summary>
[Table("AchievementStageTemplate")]
public sealed class TplAchievementStage : WithRewards
{
    public string id = "", nameId = "", achId = "", desc = "";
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
    public string id = "", actId = "", nameId = "", desc = "", goLogicId = "";
    public string[] icon = [], targetIds = [];

    public bool IsTargetId(string id) => targetIds.Contains(id);
}

/// <summary>A kind of deed that counts on the adventurer track.</summary>
[Table("AdventurerTemplate")]
public sealed class TplAdventurer
{
    public string id = "", logic = "";
    public string[] targetIds = [];
}

/// <summary>A level of the adventurer track.</summary>
[Table("AdventurerLevelTemplate")]
public sealed class TplAdventurerLevel
{
    public string level = "", nameId = "";
    public string[] icon = [], rewardList = [];
}

/// <summary>What a score on the adventurer track gives.</summary>
[Table("AdventurerRewardTemplate")]
public sealed class TplAdventurerReward : WithRewards
{
    public string id = "";
    public int score;
}

/// <summary>What gives points on the adventurer track.</summary>
[Table("AdventurerTargetTemplate")]
public sealed class TplAdventurerTarget
{
    public string id = "", nameId = "", advId = "", desc = "";
    public int count, score, order;
    public string[] icon = [];
}

/// <summary>A season pass with its two tracks.</summary>
[Table("SeasonPassTemplate")]
public sealed class TplSeasonPass
{
    public string
        id = "", nameId = "", dropListId = "", normalRewardGroupId = "", advanceRewardGroupId = "", advanceCycleRewardGroupId = "",
        payGoodsId = "", extraPayGoodsId = "", upgradePayGoodsId = "", rewardItemId = "", passCommonNameId = "", advanceNameId = "",
        extraNameId = "";
    public int levelupExp, levelupCost, stamina;
    public string[]
        mapIds = [], extraRewardIds = [], normalShowRewardIcons = [], normalShowRewarDescIds = [], advanceShowRewardIcons = [],
        advanceShowRewarDescIds = [], extraShowRewardIcons = [], extraShowRewardDescIds = [], passCommonIcon = [], advanceIcon = [],
        extraIcon = [], levelBgIcon = [], payRewardIcons = [];
    public int[] extraRewardNums = [], extraRewardTypes = [];
}

/// <summary>The reward of one level of a season pass. Its key is the track x 1000 + the level.</summary>
[Table("SeasonPassRewardTemplate")]
public sealed class TplSeasonPassReward : WithRewards
{
    public string id = "", groupId = "";
    public int level, isSpecial, isMilestone, sort;
}

/// <summary>An order of the marathon, worth a score.</summary>
[Table("MarathonOrderTemplate")]
public sealed class TplMarathonOrder
{
    public string id = "", logic = "", targetId = "", desc = "", desc1 = "", desc2 = "", taskId = "", buildingId = "", goMapId = "";
    public int weight, targetNum, score, minLevel, maxLevel, time, goInFog, goMultiTargets;
    public string[] icon = [], goLogic = [];
    public int[] itemNums = [], wayPoints = [];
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

    public int order, isDailyRefresh;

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
    public string id = "", year = "";
    public int page;

    /// <summary>The text keys of its sentences.</summary>
    public string[] lines = [];

    /// <summary>For each sentence, the figures that it mentions, separated by commas.</summary>
    public string[] figures = [];

    /// <summary>The picture above the sentences.</summary>
    public string[] icon = [];
}
