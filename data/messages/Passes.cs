namespace Town;

[Answers("getMarathonData")]
public class RespMarathonData { public MarathonData data; }

public class MarathonData
{
    public string scheduleId = "", orderIndex = "";
    public int orderStartTime, orderEndTime, current;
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
    public string index = "", orderId = "";
    public int time;

    public int Index => int.Parse(index);
}

[Answers("startMarathonOrder")]
public class RespStartMarathonOrder { public int orderStartTime, orderEndTime; }

[Pushed("updateMarathonOrder")]
public class RespUpdateMarathonOrder
{
    public string scheduleId;
    public string orderIndex = "";
    public int current, type;

    public int OrderIndex => orderIndex == "" ? -1 : int.Parse(orderIndex);
}

[Pushed("updateMarathonOrderList")]
public class RespUpdateMarathonOrderList { public MarathonBoard data; }

public class MarathonBoard
{
    public string scheduleId;
    public MarathonOrder[] list;
    public int type;
}

[Answers("findResourceByAllMap")]
public class RespFindResourcesAllMap
{
    public string mapId = "", resourceId = "";
    public string[] mapDelete = [];
}

[Answers("getSeasonPassData")]
public class RespSeasonPassData { public SeasonPassData[] list; }

public class SeasonPassData
{
    public string seasonId = "";
    public int startTime, endTime, status, exp, level, normalRewardLevel, advanceRewardLevel, isAdvance, isExtra;
    public int isSendRewardItem, isShowEnd;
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
    public int normalRewardLevel, advanceRewardLevel;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The welcome for a player who was away for long. A push brings only what has changed:
/// -1 stands for a number that was left out.</summary>
[Answers("getComeBackData")]
[Pushed("updateComeBackData")]
public class RespComeBackData
{
    public string comeBackId;
    public int startTime = -1, lastLogoutTime = -1, chestStatus = -1, score = -1, scoreRewardsIdx = -1;
    public int giftSignDay = -1, giftSignStatus = -1;
    public GiftList[]? giftList;
    public RespCommon.TaskSubData[]? taskList;
    public bool needCalculate = true;
    public int[] status;

    /// <summary>How many days the player was away, rounded up.</summary>
    public int GetDays() => (int)MathF.Ceiling((startTime - lastLogoutTime) / (float)Seconds.DAY);
}

[Pushed("updateComeBackTaskData")]
public class UpdateTaskList { public RespCommon.TaskSubData? data; }

public class GiftList
{
    public string giftId;
    public int buyTimes;
}

[Answers("getComeBackFreeGift")]
public class RespComeBackFreeGift
{
    public int chestStatus;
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
    public int status, score;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("buyComeBackGift")]
public class RespBuyComeBackGift
{
    public int buyTimes;
    public RespCommon.RewardsInfo? rewards;
}
