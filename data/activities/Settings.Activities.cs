namespace Town;

// Events, the Mayor's list, Long Tuesday, the Night Almanac and the cat flap.
public partial class Settings
{
    /// <summary>The level from which on players take part in events.</summary>
    public int ParticipateInActivitiesMinLevel => Number("account.participateInActivitiesMinLevel") ?? 0;

    /// <summary>For how many seconds the main menu tells of a new event map.</summary>
    public int ActivityBubbleShowTime => Number("account.ActivityBubbleShowTime") ?? 10;

    /// <summary>Seconds until the main menu tells of a new event map again.</summary>
    public int ActivityBubbleInterval => Number("account.ActivityBubbleInterval") ?? 120;

    /// <summary>The level from which on the Mayor writes a list of tasks each day.</summary>
    public int DailyTaskLevel => Number("account.DailyTaskLevel") ?? 8;

    /// <summary>How many tasks are on the Mayor's list.</summary>
    public int DailyTaskMaxTaskCount => Number("account.DailyTaskMaxTaskCount") ?? 6;

    // ---- Long Tuesday

    /// <summary>The job of Long Tuesday that is offered first to players who haven't begun any, from MarathonOrderTemplate.</summary>
    public string MarathonContractInitId => Text("account.marathonContractInitId") ?? "";

    /// <summary>Seconds until another job of Long Tuesday comes in place of a deleted one.</summary>
    public int MarathonDelOrderCD => Number("account.marathonDelOrderCD") ?? 0;

    /// <summary>Gems that bring a new job of Long Tuesday at once after one was deleted. Later they get fewer.</summary>
    public int MarathonSpeedOrderCost => Number("account.marathonSpeedOrderCost") ?? 0;

    /// <summary>The story that explains the jobs of Long Tuesday to players who have never begun one.</summary>
    public string ActivityStartGuideContractStoryId => Text("account.activityStartGuideContractStoryId") ?? "";

    /// <summary>The story that leads to the rewards when Long Tuesday has ended.</summary>
    public string GuideBtnMarathonRewardStoryId => Text("account.guideBtnMarathonRewardStoryId") ?? "";

    /// <summary>A story about the rewards for points on Long Tuesday. Nothing begins it now.</summary>
    public string AccpetScoreRewardStoryId => Text("account.accpetScoreRewardStoryId") ?? "";

    /// <summary>The story that comes when a reward waits for the player's rank in the group on Long Tuesday.</summary>
    public string AccpetGroupRewardStoryId => Text("account.accpetGroupRewardStoryId") ?? "";

    /// <summary>The story that comes when a reward waits for the player's rank in the whole town on Long Tuesday.</summary>
    public string AccpetGlobalRewardStoryId => Text("account.accpetGlobalRewardStoryId") ?? "";

    /// <summary>The story that comes with the ranking of the whole town on Long Tuesday, when no reward waits there.</summary>
    public string WatchGlobalRankStoryId => Text("account.watchGlobalRankStoryId") ?? "";

    // ---- the Night Almanac

    /// <summary>The story that comes when a season of the almanac has ended and rewards still wait.</summary>
    public string SeasonPassGetRewardStoryId => Text("account.SeasonPassGetRewardStoryId") ?? "";

    /// <summary>The story that comes when a season of the almanac has ended and no rewards wait.</summary>
    public string SeasonPassShowRewardStoryId => Text("account.SeasonPassShowRewardStoryId") ?? "";

    /// <summary>A story, and the page of the almanac with which it comes, once a season.</summary>
    public string[] ReceiveSeasonLevelStory => Texts("account.ReceiveSeasonLevelStory") ?? [];

    // ---- hunts

    /// <summary>Gems for every five minutes, or part of them, by which a hunt ends sooner.</summary>
    public int HuntingSpeedCost => Number("build.huntingSpeedCost") ?? 0;

    /// <summary>The item that brings luck when the player cheers up a Huff. Some events have one of their own.</summary>
    public string HuntingLuckItemId => Text("account.HuntingLuckItemId") ?? "";
}
