namespace Town;

// Events, daily tasks, the marathon, the season pass, and timed hunts.
public partial class GameSettings
{
    /// <summary>The level from which on players take part in events.</summary>
    public int ParticipateInActivitiesMinLevel => Number("account.participateInActivitiesMinLevel") ?? 0;

    /// <summary>For how many seconds the main menu tells of a new event map.</summary>
    public int ActivityBubbleShowTime => Number("account.ActivityBubbleShowTime") ?? 10;

    /// <summary>Seconds until the main menu tells of a new event map again.</summary>
    public int ActivityBubbleInterval => Number("account.ActivityBubbleInterval") ?? 120;

    /// <summary>The level from which on there are daily tasks.</summary>
    public int DailyTaskLevel => Number("account.DailyTaskLevel") ?? 8;

    /// <summary>How many daily tasks there are.</summary>
    public int DailyTaskMaxTaskCount => Number("account.DailyTaskMaxTaskCount") ?? 6;

    // ---- the marathon

    /// <summary>The job of the marathon that is offered first to players who haven't begun any, from MarathonOrderTemplate.</summary>
    public string MarathonContractInitId => Text("account.marathonContractInitId") ?? "";

    /// <summary>Seconds until another job of the marathon comes in place of a deleted one.</summary>
    public int MarathonDelOrderCD => Number("account.marathonDelOrderCD") ?? 0;

    /// <summary>Gems that bring a new job of the marathon at once after one was deleted. Later they get fewer.</summary>
    public int MarathonSpeedOrderCost => Number("account.marathonSpeedOrderCost") ?? 0;

    /// <summary>The story that explains the jobs of the marathon to players who have never begun one.</summary>
    public string ActivityStartGuideContractStoryId => Text("account.activityStartGuideContractStoryId") ?? "";

    /// <summary>The story that leads to the rewards when the marathon has ended.</summary>
    public string GuideBtnMarathonRewardStoryId => Text("account.guideBtnMarathonRewardStoryId") ?? "";

    /// <summary>A story about the rewards for points in the marathon. Nothing begins it now.</summary>
    public string AccpetScoreRewardStoryId => Text("account.accpetScoreRewardStoryId") ?? "";

    /// <summary>The story that comes when a reward waits for the player's rank in the group in the marathon.</summary>
    public string AccpetGroupRewardStoryId => Text("account.accpetGroupRewardStoryId") ?? "";

    /// <summary>The story that comes when a reward waits for the player's rank among all players in the marathon.</summary>
    public string AccpetGlobalRewardStoryId => Text("account.accpetGlobalRewardStoryId") ?? "";

    /// <summary>The story that comes with the ranking of all players in the marathon, when no reward waits there.</summary>
    public string WatchGlobalRankStoryId => Text("account.watchGlobalRankStoryId") ?? "";

    // ---- the season pass

    /// <summary>The story that comes when a season pass has ended and rewards still wait.</summary>
    public string SeasonPassGetRewardStoryId => Text("account.SeasonPassGetRewardStoryId") ?? "";

    /// <summary>The story that comes when a season pass has ended and no rewards wait.</summary>
    public string SeasonPassShowRewardStoryId => Text("account.SeasonPassShowRewardStoryId") ?? "";

    /// <summary>A story, and the level (page) of the season pass with which it comes, once a season.</summary>
    public string[] ReceiveSeasonLevelStory => Texts("account.ReceiveSeasonLevelStory") ?? [];

    // ---- hunts

    /// <summary>Gems for every five minutes, or part of them, by which a hunt ends sooner.</summary>
    public int HuntingSpeedCost => Number("build.huntingSpeedCost") ?? 0;

    /// <summary>The item that brings luck against opponents on the map (Huffs). Some events have one of their own.</summary>
    public string HuntingLuckItemId => Text("account.HuntingLuckItemId") ?? "";
}
