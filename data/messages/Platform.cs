namespace Town;

public partial class RespCommon
{
    [Answers("getAdFunctionData")]
    public class RespAdData
    {
        public string logic = "";
        public int openStatus, openTimes, maxOpenTimes, triggerInterval, lastTriggerTime;

        public int leftTimes => maxOpenTimes - openTimes;
    }

    [Answers("getPlayerSurveyData")]
    public class RespSurveyData { public string[] data; }

    public class RespPayContinuityReward
    {
        public RewardsInfo? rewards;
        public int continuityIdx;
    }
}

[Answers("getPayLevelGiftData")]
public class RespPayLevelGift { public PayLevelGiftData[] data; }

public class PayLevelGiftData
{
    public string tplId = "";
    public int times;
}

[Pushed("updatePayLevelGiftData")]
public class RespUpdatePayLevelGift { public PayLevelGiftData data; }

public class RespPayPreferential
{
    [Answers("getPayPreferentialData")]
    public class RespGetPayPreferentialData : RespBase { public InfoList[] data; }

    public class InfoList
    {
        public string scheduleId = "";
        public Info[] list;
    }

    public class Info
    {
        public string scheduleId, tplId;
        public int times;
    }

    [Pushed("updatePayPreferentialData")]
    public class RespUpdatePayPreferentialData { public Info data; }
}

public class RespPayTimeLimit : RespBase
{
    [Answers("getPayTimeLimitData")]
    public class InfoList { public Info[] data; }

    [Pushed("updatePayTimeLimitData")]
    public class InfoData { public Info data; }

    public class Info
    {
        public string scheduleId;
        public string[] tplIds;
        public string[]? buyIds;
        public string? startTime, endTime;
        public int status, order;
        public string? title, icon, uiPrefab, type;
        public string imgBundleName = "paymenticon";
        public int continuityIdx;
        public string? finishItemId, pictureSuffix;
        public int isGuildMine;

        /// <summary>The rows of <see cref="tplIds"/>, filled in by the payments.</summary>
        [NonSerialized] public TplPayTimeLimit[]? tpls;
    }
}
