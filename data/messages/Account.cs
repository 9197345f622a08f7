namespace Town;

public partial class RespCommon
{
    public class AccountIcon
    {
        public string iconId = "";
        public int unlockTime;
        public bool isNew; // the client's own mark, until the player has looked at it
    }

    public class AccountBadge
    {
        public string badgeId = "";
        public int unlockTime, isShow; // isShow 1: worn on the player's card
        public bool isNew; // as for icons
    }

    /// <summary>What a player has done since the beginning.</summary>
    [Kept("Town.RespCommon+AccountStatisticsData")]
    public class AccountStatisticsData
    {
        public int submitOrderBoard, finishOrderShip; // notes of the order board, and ships with a full load
        public long totalAddMoney, totalConsumeStamina; // gold earned, and pep used
        public int giftSign; // days on which the player was here
        public int hunting, bomb; // things cleared away on maps, and bombs
        public int normalMapNum; // maps entered, besides the home map
        public int setLikeTimes, getLikeTimes; // hearts given and received
        public int helpTimes, composeTimes; // times that others were helped, and things made
        public int specialCollection; // things found for special collections
    }

    /// <summary>The full card of another player.</summary>
    public class OtherAccount
    {
        public string gId = "", name = "";
        public int level, exp;
        public string icon = "";
        public int advLevel; // on the adventurer track
        public string[]? showBadgeIds; // the badges worn, and when each was won
        public int[]? showBadgeUnlockTime;
        public AccountStatisticsData? statistics;
        public int liked, setLiked; // hearts for their town, and 1 if one of them is from whoever asks
        public string guildId = "";
        public int guildOpen; // 1: has come far enough to join a guild
        public string guildBadge = "", guildName = "";
        public int guildLevel, gardenOpen, gardenLevel; // gardenOpen 1: has a garden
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

    /// <summary>How long somebody has played, for the limits of their age. Replies to "getRealNameConfirm" and "realNameConfirm".</summary>
    public class RespRealNameData
    {
        public string tplId; // those limits, a row of RealNameConfirmTemplate
        public int totalOnlineTime, todayOnlineTime; // in seconds
    }

    /// <summary>A torn picture that the player puts together.</summary>
    [Answers("initPicture", "getPictureData")]
    [Pushed("pictureUpdate")]
    public class PictureData
    {
        /// <summary>The values of <see cref="status"/>.</summary>
        public const int TORN = 0, WHOLE = 1;

        public string pictureId = "";
        public int[] process, fragments; // the fragment in each place, numbered from 1, or 0; and those in hand
        public int status;
    }

    /// <summary>A message between the player and support.</summary>
    public class CommunicateData
    {
        public string accountId = ""; // who wrote it; empty: support
        public int sendTime;
        public string content = "";
    }

    [Answers("getOneStrokeData")]
    public class OneStrokeData
    {
        public string mapId = "", itemId = "";
        public int idx; // the drawing that comes next, counted from 0; -1: all are done
        public Dictionary<string, int> rewardStatus = new(); // the rows of OneStrokeRewardTemplate that were taken, each with a 1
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
        public int isShow; // as in AccountBadge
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
        public string financeId = ""; // a row of FinanceTemplate
        public int amount, safeAmount; // safeAmount is free: nothing reads it
    }
}

[Pushed("financeUpdate")]
public class RespFinanceUpdate : RespBase
{
    public ChangeInfo[] finances;
    public string eventType = ""; // why: usually one of Causes

    public class ChangeInfo
    {
        public string financeId = "";
        public int amount, change, safeAmount; // what the player has now, and by how much that has changed
    }
}

[Answers("getStatisticsData")]
public class RespGetStatisticsData : RespBase { public RespCommon.AccountStatisticsData data; }

[Pushed("otherSetLiked", "setLiked")]
public class RespLikedData
{
    public int liked; // all hearts of the town: the player's own town, or for "setLiked" the one being visited

    /// <summary>Whether the like is the player's own.</summary>
    public bool Default;
}

[Answers("getCommunicateSign")]
public class RespCommunicateSign : RespBase { public bool communicateSign; } // whether an answer from support waits to be read

[Answers("getCommunicateData")]
public class RespCommunicateData : RespBase { public RespCommon.CommunicateData[]? data; }

[Answers("communicate")]
public class RespCommunicate : RespBase { public RespCommon.CommunicateData data; }

[Pushed("gmReplyCommunicate")]
public class RespGmReplyCommunicate : RespBase { public RespCommon.CommunicateData data; }

[Answers("putFragmentIn")]
public class RespPutFragmentIn
{
    public int[] process, fragments; // as in PictureData
    public bool[] res; // free: nothing reads it
    public RespCommon.DropInfo[]? dropItems; // what a whole picture brings
}

[Answers("submitOneStrokeData")]
public class RespSubmitOneStrokeData : RespGetCommonReward { public int idx; } // as in OneStrokeData

/// <summary>What players get who come from another game of the same makers, or try one.</summary>
[Answers("inputUserGetData")]
public class RespInputUserGetData : RespBase
{
    public int status; // QMConfig.FLOW_STATUS_*
    public string newGameId = "";
    public TaskData[]? taskList;
    public int giftStatus; // for trying the other game: QMConfig.FLOW_GIFT_STATUS_*
    public string newPlayerId = ""; // who the player is in the other game; empty until they have been there
    public int finishTime; // 0: never

    public bool CanGetGift => status == QMConfig.FLOW_STATUS_BEGIN && giftStatus == QMConfig.FLOW_GIFT_STATUS_NONE;
    public bool HasGotGift => giftStatus == QMConfig.FLOW_GIFT_STATUS_HASGOT;
    public bool CanGetAnyReward => taskList?.Any(static task => task.CanGetReward) ?? false;

    public class TaskData
    {
        public string taskId = ""; // the taskId in InputUserTaskShowTemplate
        public int status; // QMConfig.FLOW_TASK_STATUS_*

        public bool CanGetReward => status == QMConfig.FLOW_TASK_STATUS_CANGET;
        public bool HasGotReward => status == QMConfig.FLOW_TASK_STATUS_HASGOT;
    }
}

[Answers("inputUserGetGift", "inputUserGetTaskReward")]
public class RespInputUserRewardStatus : RespGetCommonReward { public int status; } // the new one, of the gift or of the task
