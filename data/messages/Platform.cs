namespace Town;

public sealed record ReqGetAdFunctionData : Request<RespCommonGetData<RespCommon.RespAdData>>;

/// <summary>Reports that an advert is offered.</summary>
public sealed record ReqAdFunctionTriggered(string logic, string mapId, string itemId, string partitionId) : Request;

public sealed record ReqAdFunctionStartWatch(string logic) : Request;
public sealed record ReqAdFunctionFinishWatch(string logic, string mapId, string itemId, string partitionId, string productGid, int index,
    string scheduleId) : Request;
/// <summary>Reports that the player opens the wall of offers.</summary>
public sealed record ReqOfferWallStartWatch(string rewardType) : Request;
/// <summary>Claims the free gift in the shop.</summary>
public sealed record ReqGetFreeGiftBag : Request<RespGetCommonReward>;

public sealed record ReqGetPlayerSurveyData : Request<RespCommon.RespSurveyData>;
public sealed record ReqSubmitPlayerSurveyData(string surveyId, string[]? questionList, int[][]? answerList, string? feedback) : Request;

public sealed record ReqGetPayPreferentialData : Request<RespPayPreferential.RespGetPayPreferentialData>;
/// <summary>Says that the next purchase belongs to a sale. The server must know that before the store does.</summary>
public sealed record ReqInitPayPreferentialData(string scheduleId, string tplId) : Request;
public sealed record ReqGetPayLevelGiftData : Request<RespPayLevelGift>;

public sealed record ReqGetPayTimeLimitData : Request<RespPayTimeLimit.InfoList>;
/// <summary>Reports that the player looks at offers.</summary>
public sealed record ReqOpenPayTimeLimitInterface(string scheduleId, string[] tplIds) : Request;
public sealed record ReqBuyPayTimeLimitSuperMoneyGift(string scheduleId, string tplId) : Request<RespGetCommonReward>;
/// <summary>Takes the free step of a chain of offers.</summary>
public sealed record ReqGetPayContinuityFreeReward(string scheduleId) : Request<RespCommon.RespPayContinuityReward>;

public partial class RespCommon
{
    /// <summary>What players can get for watching an advert.</summary>
    [Pushed("adFunctionUpdate", InData = true)]
    public class RespAdData
    {
        /// <summary>The logic in AdFunctionTemplate.</summary>
        public string logic = "";
        /// <summary>1: is offered.</summary>
        public int openStatus;
        /// <summary>How often it was offered today.</summary>
        public int openTimes;
        /// <summary>How often it can be offered in a day.</summary>
        public int maxOpenTimes;
        /// <summary>Seconds until it is offered again.</summary>
        public int triggerInterval;
        /// <summary>When it was last offered.</summary>
        public int lastTriggerTime;

        public int leftTimes => maxOpenTimes - openTimes;
    }

    public class RespSurveyData
    {
        /// <summary>Surveys that the player has answered, rows of SurveyTemplate.</summary>
        public string[] data;
    }

    public class RespPayContinuityReward
    {
        public RewardsInfo? rewards;
        /// <summary>As in RespPayTimeLimit.Info.</summary>
        public int continuityIdx;
    }
}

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
    /// <summary>How many steps a <see cref="CHAIN"/> has, and which of them is free, counted from 0.</summary>
    public const int STEPS = 3, FREE_STEP = 1;

    /// <summary>The status of an offer that the player can buy, and of one that is sold out or has ended.</summary>
    public const int RUNNING = QMConfig.PAYTIMELIMIT_STATUS_CANBUY, OVER = QMConfig.PAYTIMELIMIT_STATUS_DONE;

    /// <summary>The type of an offer whose packs come one after the other.</summary>
    public const string CHAIN = QMConfig.LOGIC_ACTIVITY_CONTINUTY;

    public class InfoList { public Info[] data; }

    [Pushed("updatePayTimeLimitData")]
    public class InfoData { public Info data; }

    /// <summary>An offer for a while: see PayOfferTemplate.</summary>
    public class Info
    {
        public string scheduleId;
        /// <summary>What it consists of, rows of PayTimeLimitTemplate.</summary>
        public string[] tplIds;
        /// <summary>The packs that were bought.</summary>
        public string[]? buyIds;
        /// <summary>Unix time as a text.</summary>
        public string? startTime, endTime;
        /// <summary>RUNNING or OVER.</summary>
        public int status;
        /// <summary>Free: nothing reads it.</summary>
        public int order;
        public string? title, icon;
        /// <summary>Its own window, if any.</summary>
        public string? uiPrefab;
        /// <summary>"gift", "select", "continuity" or "multi".</summary>
        public string? type;
        /// <summary>The bundle of the icon.</summary>
        public string imgBundleName = "paymenticon";
        /// <summary>Of "continuity": how many steps were taken.</summary>
        public int continuityIdx;
        /// <summary>Of "continuity": what all steps bring.</summary>
        public string? finishItemId;
        /// <summary>Of "continuity": the end of its pictures' names.</summary>
        public string? pictureSuffix;
        /// <summary>1: also offered in the guild's mine.</summary>
        public int isGuildMine;

        /// <summary>The rows of <see cref="tplIds"/>, filled in by the payments.</summary>
        [NonSerialized] public TplPayTimeLimit[]? tpls;
    }
}
