namespace Town;

public partial class RespCommon
{
    /// <summary>What players can get for watching an advert.</summary>
    [Answers("getAdFunctionData")]
    public class RespAdData
    {
        public string logic = ""; // the logic in AdFunctionTemplate
        public int openStatus; // 1: is offered
        public int openTimes, maxOpenTimes; // how often it was offered today, and how often it can be
        public int triggerInterval, lastTriggerTime; // seconds until it is offered again, and when it last was

        public int leftTimes => maxOpenTimes - openTimes;
    }

    [Answers("getPlayerSurveyData")]
    public class RespSurveyData { public string[] data; } // surveys that the player has answered, rows of SurveyTemplate

    /// <summary>Replies to "getPayContinuityFreeReward".</summary>
    public class RespPayContinuityReward
    {
        public RewardsInfo? rewards;
        public int continuityIdx; // as in RespPayTimeLimit.Info
    }
}

[Answers("getPayLevelGiftData")]
public class RespPayLevelGift { public PayLevelGiftData[] data; }

/// <summary>How often the player has bought an offer of PayLevelGiftTemplate.</summary>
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

    /// <summary>How often the player has bought an offer of PayPreferentialTemplate during an event.</summary>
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
    /// <summary>How many steps a "continuity" has, and which of them is free, counted from 0.</summary>
    public const int STEPS = 3, FREE_STEP = 1;

    [Answers("getPayTimeLimitData")]
    public class InfoList { public Info[] data; }

    [Pushed("updatePayTimeLimitData")]
    public class InfoData { public Info data; }

    /// <summary>An offer for a while: see PayOfferTemplate.</summary>
    public class Info
    {
        public string scheduleId;
        public string[] tplIds; // what it consists of, rows of PayTimeLimitTemplate
        public string[]? buyIds; // those that were bought
        public string? startTime, endTime; // Unix time as a text
        public int status, order; // QMConfig.PAYTIMELIMIT_STATUS_*; order is free: nothing reads it
        public string? title, icon, uiPrefab, type; // uiPrefab: its own window, if any; type: "gift", "select", "continuity" or "multi"
        public string imgBundleName = "paymenticon"; // the bundle of the icon
        public int continuityIdx; // of "continuity": how many steps were taken
        public string? finishItemId, pictureSuffix; // of "continuity": what all steps bring, and the end of its pictures' names
        public int isGuildMine; // 1: also offered in the guild's mine

        /// <summary>The rows of <see cref="tplIds"/>, filled in by the payments.</summary>
        [NonSerialized] public TplPayTimeLimit[]? tpls;
    }
}
