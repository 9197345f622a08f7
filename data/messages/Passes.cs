namespace Town;

public sealed record ReqGetComeBackData : Request<RespComeBackData>;
public sealed record ReqGetComeBackFreeGift : Request<RespComeBackFreeGift>;
public sealed record ReqGetComeBackGiftSign : Request<RespComeBackGiftSign>;
public sealed record ReqGetComeBackScoreRewards(int index) : Request<RespComeBackScoreRewards>;
public sealed record ReqGetComeBackTaskRewards(string taskSubId) : Request<RespCmoeBackTaskRewards>;
public sealed record ReqBuyComeBackGift(string giftId) : Request<RespBuyComeBackGift>;

public sealed record ReqGetMarathonData(string scheduleId) : Request<RespMarathonData>;
public sealed record ReqStartMarathonOrder(string scheduleId, string orderIndex) : Request<RespStartMarathonOrder>;
public sealed record ReqDeleteMarathonOrder(string scheduleId, string orderIndex) : Request;
public sealed record ReqSpeedMarathonOrder(string scheduleId, int orderIndex) : Request;
/// <summary>Asks where the player can find what marathon orders of a type need.</summary>
public sealed record ReqFindResourceByAllMap(int orderType) : Request<RespFindResourcesAllMap>;

public sealed record ReqGetSeasonPassData : Request<RespSeasonPassData>;
/// <summary>Has the server check whether a season has begun or ended.</summary>
public sealed record ReqCheckSeasonPass(string seasonId) : Request;
public sealed record ReqGetSeasonPassReward(string seasonId) : Request<RespGetSeasonPassReward>;
/// <summary>Buys all levels up to one.</summary>
public sealed record ReqBuySeasonPassLevel(string seasonId, int toLevel) : Request;
/// <summary>Reports that the player has seen the end of a season.</summary>
public sealed record ReqSetSeasonPassShowEnd(string seasonId) : Request;

public class RespMarathonData { public MarathonData data; }

/// <summary>The board of jobs that count for an event.</summary>
public class MarathonData
{
    public string scheduleId = "";
    /// <summary>The index of the job that the player has accepted; empty: none.</summary>
    public string orderIndex = "";
    public int orderStartTime, orderEndTime;
    /// <summary>How far that job is.</summary>
    public int current;
    public MarathonOrder[] orderList;

    /// <summary>The place of the accepted order on the board; -1 for none.</summary>
    public int OrderIndex
    {
        get => orderIndex == "" ? -1 : int.Parse(orderIndex);
        set => orderIndex = value.ToString();
    }
}

public class MarathonOrder
{
    /// <summary>Its place on the board.</summary>
    public string index = "";
    /// <summary>A row of MarathonOrderTemplate; empty: none.</summary>
    public string orderId = "";
    /// <summary>When another one takes the place.</summary>
    public int time;

    public int Index => int.Parse(index);
}

public class RespStartMarathonOrder { public int orderStartTime, orderEndTime; }

[Pushed("updateMarathonOrder")]
public class RespUpdateMarathonOrder
{
    public string scheduleId;
    /// <summary>As in MarathonData.</summary>
    public string orderIndex = "";
    public int current;
    /// <summary>Free: nothing reads it.</summary>
    public int type;

    public int OrderIndex => orderIndex == "" ? -1 : int.Parse(orderIndex);
}

[Pushed("updateMarathonOrderList")]
public class RespUpdateMarathonOrderList { public MarathonBoard data; }

/// <summary>The places of the board that have changed.</summary>
public class MarathonBoard
{
    public string scheduleId;
    public MarathonOrder[] list;
    /// <summary>7: the client needn't show it at once.</summary>
    public int type;
}

/// <summary>On which other map the player can find something for a job.</summary>
public class RespFindResourcesAllMap
{
    public string mapId = "", resourceId = "";
    /// <summary>If it is on none: what has gone from the open rift, where the client looks itself.</summary>
    public string[] mapDelete = [];
}

public class RespSeasonPassData { public SeasonPassData[] list; }

public class SeasonPassData
{
    /// <summary>The values of <see cref="status"/>. One that has ended is still shown, for its rewards.</summary>
    public const int RUNNING = QMConfig.SEASON_PASS_STATUS_OPEN, ENDED = QMConfig.SEASON_PASS_STATUS_SHOW;

    /// <summary>A row of SeasonPassTemplate.</summary>
    public string seasonId = "";
    public int startTime, endTime;
    /// <summary>RUNNING or ENDED.</summary>
    public int status;
    /// <summary>Points since the page began.</summary>
    public int exp;
    /// <summary>The page.</summary>
    public int level;
    /// <summary>Up to which page the free rewards were taken.</summary>
    public int normalRewardLevel;
    /// <summary>Up to which page the golden rewards were taken.</summary>
    public int advanceRewardLevel;
    /// <summary>Whether the player has the golden edition.</summary>
    public int isAdvance;
    /// <summary>Whether the player has the edition with extras, which is golden, too.</summary>
    public int isExtra;
    /// <summary>Free: nothing reads it.</summary>
    public int isSendRewardItem;
    /// <summary>1: the player has seen that it is over.</summary>
    public int isShowEnd;

    /// <summary>Whether the golden prizes are the player's.</summary>
    public bool IsGolden => isAdvance != 0 || isExtra != 0;
}

[Pushed("seasonPassCreate")]
public class RespSeasonPassCreate { public SeasonPassData data; }

[Pushed("seasonPassRemove")]
public class RespSeasonPassRemove { public string seasonId = ""; }

/// <summary>Only what has changed: -1 stands for a number that was left out.</summary>
[Pushed("seasonPassUpdate", Partial = true)]
public class RespSeasonPassUpdate
{
    public string seasonId = "";
    public int exp = -1, level = -1, status = -1, isAdvance = -1, isExtra = -1, isShowEnd = -1;
}

public class RespGetSeasonPassReward
{
    public string seasonId = "";
    /// <summary>As in SeasonPassData.</summary>
    public int normalRewardLevel, advanceRewardLevel;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The welcome for a player who was away for long. A push brings only what has changed:
/// -1 stands for a number that was left out.</summary>
[Pushed("updateComeBackData", Partial = true)]
public class RespComeBackData
{
    /// <summary>A row of ComeBackBaseTemplate.</summary>
    public string comeBackId;
    /// <summary>When the player came back.</summary>
    public int startTime = -1;
    /// <summary>When they had been here before.</summary>
    public int lastLogoutTime = -1;
    /// <summary>1: the chest with which it begins was taken.</summary>
    public int chestStatus = -1;
    /// <summary>Points for tasks.</summary>
    public int score = -1;
    /// <summary>Which rewards for points were taken, one bit each.</summary>
    public int scoreRewardsIdx = -1;
    /// <summary>Which day's present it is.</summary>
    public int giftSignDay = -1;
    /// <summary>1 if the present was taken.</summary>
    public int giftSignStatus = -1;
    public GiftList[]? giftList;
    public RespCommon.TaskSubData[]? taskList;
    /// <summary>The client's own note: the bits of scoreRewardsIdx must be read again.</summary>
    public bool needCalculate = true;
    /// <summary>The client's own note: what these bits say, 1 or 0.</summary>
    public int[] status;

    /// <summary>How many days the player was away, rounded up.</summary>
    public int GetDays() => (int)MathF.Ceiling((startTime - lastLogoutTime) / (float)Seconds.DAY);
}

[Pushed("updateComeBackTaskData")]
public class UpdateTaskList { public RespCommon.TaskSubData? data; }

/// <summary>How often the player has bought an offer of ComeBackGiftTemplate.</summary>
public class GiftList
{
    public string giftId;
    public int buyTimes;
}

public class RespComeBackFreeGift
{
    /// <summary>As in RespComeBackData, and so is what the next replies bring.</summary>
    public int chestStatus;
    public RespCommon.RewardsInfo? rewards;
}

public class RespComeBackGiftSign
{
    public int giftSignStatus;
    public RespCommon.RewardsInfo? rewards;
}

public class RespComeBackScoreRewards
{
    public int scoreRewardsIdx;
    public RespCommon.RewardsInfo? rewards;
}

public class RespCmoeBackTaskRewards
{
    public string taskSubId;
    /// <summary>One of <see cref="TaskState"/> for the task.</summary>
    public int status;
    /// <summary>All points so far.</summary>
    public int score;
    public RespCommon.RewardsInfo? rewards;
}

public class RespBuyComeBackGift
{
    public int buyTimes;
    public RespCommon.RewardsInfo? rewards;
}
