namespace Town;

public partial class RespCommon
{
    public class AccountIcon
    {
        public string iconId = "";
        public int unlockTime;
        public bool isNew;
    }

    public class AccountBadge
    {
        public string badgeId = "";
        public int unlockTime, isShow;
        public bool isNew;
    }

    [Kept("Town.RespCommon+AccountStatisticsData")]
    public class AccountStatisticsData
    {
        public int submitOrderBoard, finishOrderShip;
        public long totalAddMoney, totalConsumeStamina;
        public int giftSign, hunting, bomb, normalMapNum, setLikeTimes, getLikeTimes, helpTimes, composeTimes;
        public int specialCollection;
    }

    /// <summary>The full card of another player.</summary>
    public class OtherAccount
    {
        public string gId = "", name = "";
        public int level, exp;
        public string icon = "";
        public int advLevel;
        public string[]? showBadgeIds;
        public int[]? showBadgeUnlockTime;
        public AccountStatisticsData? statistics;
        public int liked, setLiked;
        public string guildId = "";
        public int guildOpen;
        public string guildBadge = "", guildName = "";
        public int guildLevel, gardenOpen, gardenLevel;
        public RespDreamStarPlate.Plate? dreamStarPlate;
    }

    [Answers("getAccountBuffs")]
    [Pushed("accountBuffUpdate")]
    public class Buff
    {
        public string tplId = "";
        public int endTime;

        /// <summary>Filled in by the account.</summary>
        [NonSerialized] public TplAccountBuff? tpl;
    }

    public class RespRealNameData
    {
        public string tplId;
        public int totalOnlineTime, todayOnlineTime;
    }

    [Answers("initPicture", "getPictureData")]
    [Pushed("pictureUpdate")]
    public class PictureData
    {
        /// <summary>The values of <see cref="status"/>.</summary>
        public const int TORN = 0, WHOLE = 1;

        public string pictureId = "";
        public int[] process, fragments;
        public int status;
    }

    public class CommunicateData
    {
        public string accountId = "";
        public int sendTime;
        public string content = "";
    }

    [Answers("getOneStrokeData")]
    public class OneStrokeData
    {
        public string mapId = "", itemId = "";
        public int idx;
        public Dictionary<string, int> rewardStatus = new();
    }
}

public class RespAccountIcon
{
    [Answers("getIconList")]
    public class RespGetIconList : RespBase { public RespCommon.AccountIcon[] data; }

    [Answers("setIcon")]
    public class RespSetIcon { public string icon = ""; }

    [Pushed("unlockAccountIcon")]
    public class RespUnlockAccountIcon { public RespCommon.AccountIcon data; }
}

public class RespAccountBadge
{
    [Answers("getBadgeList")]
    public class RespGetBadgeList : RespBase { public RespCommon.AccountBadge[] data; }

    [Answers("setBadgeShow")]
    public class RespSetBadgeShow
    {
        public string badge = "";
        public int isShow;
    }

    [Pushed("unlockAccountBadge")]
    public class RespUnlockAccountBadge { public RespCommon.AccountBadge data; }
}

[Answers("getFinanceData")]
public class RespGetFinanceData : RespBase
{
    public FinanceInfo[] data;

    public class FinanceInfo
    {
        public string financeId = "";
        public int amount, safeAmount;
    }
}

[Pushed("financeUpdate")]
public class RespFinanceUpdate : RespBase
{
    public ChangeInfo[] finances;
    public string eventType = "";

    public class ChangeInfo
    {
        public string financeId = "";
        public int amount, change, safeAmount;
    }
}

[Answers("getStatisticsData")]
public class RespGetStatisticsData : RespBase { public RespCommon.AccountStatisticsData data; }

[Pushed("otherSetLiked", "setLiked")]
public class RespLikedData
{
    public int liked;

    /// <summary>Whether the like is the player's own.</summary>
    public bool Default;
}

[Answers("getCommunicateSign")]
public class RespCommunicateSign : RespBase { public bool communicateSign; }

[Answers("getCommunicateData")]
public class RespCommunicateData : RespBase { public RespCommon.CommunicateData[]? data; }

[Answers("communicate")]
public class RespCommunicate : RespBase { public RespCommon.CommunicateData data; }

[Pushed("gmReplyCommunicate")]
public class RespGmReplyCommunicate : RespBase { public RespCommon.CommunicateData data; }

[Answers("putFragmentIn")]
public class RespPutFragmentIn
{
    public int[] process, fragments;
    public bool[] res;
    public RespCommon.DropInfo[]? dropItems;
}

[Answers("submitOneStrokeData")]
public class RespSubmitOneStrokeData : RespGetCommonReward { public int idx; }

/// <summary>What players get who come from another game of the same makers, or try one.</summary>
[Answers("inputUserGetData")]
public class RespInputUserGetData : RespBase
{
    public int status;
    public string newGameId = "";
    public TaskData[]? taskList;
    public int giftStatus;
    public string newPlayerId = "";
    public int finishTime;

    public bool CanGetGift => status == QMConfig.FLOW_STATUS_BEGIN && giftStatus == QMConfig.FLOW_GIFT_STATUS_NONE;
    public bool HasGotGift => giftStatus == QMConfig.FLOW_GIFT_STATUS_HASGOT;
    public bool CanGetAnyReward => taskList?.Any(static task => task.CanGetReward) ?? false;

    public class TaskData
    {
        public string taskId = "";
        public int status;

        public bool CanGetReward => status == QMConfig.FLOW_TASK_STATUS_CANGET;
        public bool HasGotReward => status == QMConfig.FLOW_TASK_STATUS_HASGOT;
    }
}

[Answers("inputUserGetGift", "inputUserGetTaskReward")]
public class RespInputUserRewardStatus : RespGetCommonReward { public int status; }
