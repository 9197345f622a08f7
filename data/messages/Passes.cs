namespace Town;

[Answers("getMarathonData")]
public class RespMarathonData { public MarathonData data; }

/// <summary>The board of jobs that count for an event.</summary>
public class MarathonData
{
    public string scheduleId = "", orderIndex = ""; // the index of the job that the player has accepted; empty: none
    public int orderStartTime, orderEndTime, current; // current: how far that job is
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
    public string index = "", orderId = ""; // its place on the board, and a row of MarathonOrderTemplate; empty: none
    public int time; // when another one takes the place

    public int Index => int.Parse(index);
}

[Answers("startMarathonOrder")]
public class RespStartMarathonOrder { public int orderStartTime, orderEndTime; }

[Pushed("updateMarathonOrder")]
public class RespUpdateMarathonOrder
{
    public string scheduleId;
    public string orderIndex = ""; // as in MarathonData
    public int current, type; // type is free: nothing reads it

    public int OrderIndex => orderIndex == "" ? -1 : int.Parse(orderIndex);
}

[Pushed("updateMarathonOrderList")]
public class RespUpdateMarathonOrderList { public MarathonBoard data; }

/// <summary>The places of the board that have changed.</summary>
public class MarathonBoard
{
    public string scheduleId;
    public MarathonOrder[] list;
    public int type; // 7: the client needn't show it at once
}

/// <summary>On which other map the player can find something for a job.</summary>
[Answers("findResourceByAllMap")]
public class RespFindResourcesAllMap
{
    public string mapId = "", resourceId = "";
    public string[] mapDelete = []; // if it is on none: what has gone from the open rift, where the client looks itself
}

[Answers("getSeasonPassData")]
public class RespSeasonPassData { public SeasonPassData[] list; }

public class SeasonPassData
{
    public string seasonId = ""; // a row of SeasonPassTemplate
    public int startTime, endTime, status; // QMConfig.SEASON_PASS_STATUS_*
    public int exp, level; // points since the page began, and the page
    public int normalRewardLevel, advanceRewardLevel; // up to which page the free and the golden rewards were taken
    public int isAdvance, isExtra; // whether the player has the golden edition, or the one with extras, which is golden, too
    public int isSendRewardItem, isShowEnd; // isShowEnd 1: the player has seen that it is over; the other is free: nothing reads it
}

[Pushed("seasonPassCreate")]
public class RespSeasonPassCreate { public SeasonPassData data; }

[Pushed("seasonPassRemove")]
public class RespSeasonPassRemove { public string seasonId = ""; }

/// <summary>Only what has changed: -1 stands for a number that was left out.</summary>
[Pushed("seasonPassUpdate")]
public class RespSeasonPassUpdate
{
    public string seasonId = "";
    public int exp = -1, level = -1, status = -1, isAdvance = -1, isExtra = -1, isShowEnd = -1;
}

[Answers("getSeasonPassReward")]
public class RespGetSeasonPassReward
{
    public string seasonId = "";
    public int normalRewardLevel, advanceRewardLevel; // as in SeasonPassData
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The welcome for a player who was away for long. A push brings only what has changed:
/// -1 stands for a number that was left out.</summary>
[Answers("getComeBackData")]
[Pushed("updateComeBackData")]
public class RespComeBackData
{
    public string comeBackId; // a row of ComeBackBaseTemplate
    public int startTime = -1, lastLogoutTime = -1; // when the player came back, and when they had been here before
    public int chestStatus = -1; // 1: the chest with which it begins was taken
    public int score = -1, scoreRewardsIdx = -1; // points for tasks, and which rewards for them were taken, one bit each
    public int giftSignDay = -1, giftSignStatus = -1; // which day's present it is, and 1 if it was taken
    public GiftList[]? giftList;
    public RespCommon.TaskSubData[]? taskList;
    public bool needCalculate = true; // the client's own notes: whether the bits must be read again, and what they say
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

[Answers("getComeBackFreeGift")]
public class RespComeBackFreeGift
{
    public int chestStatus; // this, and what the next replies bring, is as in RespComeBackData
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getComeBackGiftSign")]
public class RespComeBackGiftSign
{
    public int giftSignStatus;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getComeBackScoreRewards")]
public class RespComeBackScoreRewards
{
    public int scoreRewardsIdx;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getComeBackTaskRewards")]
public class RespCmoeBackTaskRewards
{
    public string taskSubId;
    public int status, score; // QMConfig.TASK_STATUS_* for the task, and all points so far
    public RespCommon.RewardsInfo? rewards;
}

[Answers("buyComeBackGift")]
public class RespBuyComeBackGift
{
    public int buyTimes;
    public RespCommon.RewardsInfo? rewards;
}
