namespace Town;

public sealed record ReqGetFinanceData : Request<RespGetFinanceData>;
/// <summary>Asks whether the support has written.</summary>
public sealed record ReqGetCommunicateSign : Request<RespCommunicateSign>;
public sealed record ReqGetIconList : Request<RespAccountIcon.RespGetIconList>;
public sealed record ReqGetBadgeList : Request<RespAccountBadge.RespGetBadgeList>;
/// <summary>Asks for all choices that were saved with <see cref="ReqClientCfg"/>.</summary>
public sealed record ReqGetClientCfgData : Request<RespCommonGetData<RespCommon.ClientSetting>>;
public sealed record ReqGetPictureData : Request<RespCommonGetList<RespCommon.PictureData>>;
public sealed record ReqGetPushConfig : Request<RespCommonGetData<RespCommon.PushSwitch>>;
public sealed record ReqGetOneStrokeData : Request<RespCommonGetData<RespCommon.OneStrokeData>>;
public sealed record ReqGetAccountBuffs : Request<RespCommonGetData<RespCommon.Buff>>;

public sealed record ReqChangeName(string name) : Request<RespChangeName>;

public sealed record ReqSetIcon(string icon) : Request<RespAccountIcon.RespSetIcon>;
public sealed record ReqSetBadgeShow(string badge, bool show) : Request<RespAccountBadge.RespSetBadgeShow>;

public sealed record ReqGetRealNameConfirm : Request<RespCommon.RespRealNameData>;
public sealed record ReqRealNameConfirm(string name, string idnumber) : Request<RespCommon.RespRealNameData>;

/// <summary>Saves a choice of the player's under a key.</summary>
public sealed record ReqClientCfg(string key, string val) : Request;
public sealed record ReqSetPushConfig(string type, bool status) : Request;
/// <summary>Asks for the numbers on the player's own card.</summary>
public sealed record ReqGetStatisticsData : Request<RespGetStatisticsData>;

/// <summary>Opens the conversation with the support.</summary>
public sealed record ReqGetCommunicateData : Request<RespCommunicateData>;
/// <summary>Writes to the support.</summary>
public sealed record ReqCommunicate(string content) : Request<RespCommunicate>;
/// <summary>Ends the conversation with the support.</summary>
public sealed record ReqFinishCommunicate : Request;

/// <summary>Asks for what players get who come from another game.</summary>
public sealed record ReqInputUserGetData : Request<RespCommonUpdate<RespInputUserGetData>>;
public sealed record ReqInputUserGetGift : Request<RespInputUserRewardStatus>;
public sealed record ReqInputUserGetTaskReward(string taskId) : Request<RespInputUserRewardStatus>;

/// <summary>Reports a figure that was drawn in one stroke.</summary>
public sealed record ReqSubmitOneStrokeData(string mapId, string itemId) : Request<RespSubmitOneStrokeData>;
public sealed record ReqGetOneStrokeReward(string mapId, string itemId, string rewardId, Dictionary<string, int> convertRewards)
    : Request<RespGetCommonReward>;
/// <summary>Begins a picture that is put together from fragments.</summary>
public sealed record ReqInitPicture(string pictureId) : Request<RespCommonUpdate<RespCommon.PictureData>>;
public sealed record ReqPutFragmentIn(string pictureId, int fragmentIndex, int index) : Request<RespPutFragmentIn>;

public sealed record ReqGetDreamStarPlateData : Request<RespCommonUpdate<RespDreamStarPlate.Owned>>;
public sealed record ReqUpdateDreamStarPlateGems(string[] gemIds) : Request;
public sealed record ReqUpdateDreamStarPlateBackground(string tplId) : Request;
public sealed record ReqUpgradeDreamStarPlateGem(string tplId) : Request<RespUpgradeDreamStarPlateGem>;

public sealed record ReqSetLang(int lang) : Request;

/// <summary>Asks for what the card of another player shows.</summary>
public sealed record ReqGetOtherPlayerBaseData(string accountId, int hideStatistics) : Request<RespCommonUpdate<RespCommon.OtherAccount>>;
public sealed record ReqSetLiked(string accountId) : Request<RespLikedData>;

public sealed record ReqGetOtherPlayerHomeData(string accountId) : Request<RespEnterMap>;
public sealed record ReqGetOtherPlayerGardenData(string accountId) : Request<RespEnterMap>;

public partial class RespCommon
{
    public class AccountIcon
    {
        public string iconId = "";
        public int unlockTime;
        /// <summary>The client's own mark, until the player has looked at it.</summary>
        public bool isNew;
    }

    public class AccountBadge
    {
        public string badgeId = "";
        public int unlockTime;
        /// <summary>1: worn on the player's card.</summary>
        public int isShow;
        /// <summary>As for icons.</summary>
        public bool isNew;
    }

    /// <summary>What a player has done since the beginning.</summary>
    [Kept("Town.RespCommon+AccountStatisticsData")]
    public class AccountStatisticsData
    {
        /// <summary>Notes of the order board.</summary>
        public int submitOrderBoard;
        /// <summary>Ships with a full load.</summary>
        public int finishOrderShip;
        /// <summary>Gold earned.</summary>
        public long totalAddMoney;
        /// <summary>Stamina used.</summary>
        public long totalConsumeStamina;
        /// <summary>Days on which the player was here.</summary>
        public int giftSign;
        /// <summary>Things cleared away on maps.</summary>
        public int hunting;
        /// <summary>Bombs.</summary>
        public int bomb;
        /// <summary>Maps entered, besides the home map.</summary>
        public int normalMapNum;
        /// <summary>Hearts given.</summary>
        public int setLikeTimes;
        /// <summary>Hearts received.</summary>
        public int getLikeTimes;
        /// <summary>Times that others were helped.</summary>
        public int helpTimes;
        /// <summary>Things made.</summary>
        public int composeTimes;
        /// <summary>Things found for special collections.</summary>
        public int specialCollection;
    }

    /// <summary>The full card of another player.</summary>
    public class OtherAccount
    {
        public string gId = "", name = "";
        public int level, exp;
        public string icon = "";
        /// <summary>On the adventurer track.</summary>
        public int advLevel;
        /// <summary>The badges worn.</summary>
        public string[]? showBadgeIds;
        /// <summary>When each of showBadgeIds was won.</summary>
        public int[]? showBadgeUnlockTime;
        public AccountStatisticsData? statistics;
        /// <summary>Hearts for their town.</summary>
        public int liked;
        /// <summary>1 if one of the hearts is from whoever asks.</summary>
        public int setLiked;
        public string guildId = "";
        /// <summary>1: has come far enough to join a guild.</summary>
        public int guildOpen;
        public string guildBadge = "", guildName = "";
        public int guildLevel;
        /// <summary>1: has a garden.</summary>
        public int gardenOpen;
        public int gardenLevel;
        public RespDreamStarPlate.Plate? dreamStarPlate;
    }

    [Pushed("accountBuffUpdate", InData = true)]
    public class Buff
    {
        public string tplId = "";
        public int endTime;

        /// <summary>Filled in by the account.</summary>
        [NonSerialized] public TplAccountBuff? tpl;
    }

    /// <summary>A choice that was saved with <see cref="ReqClientCfg"/>.</summary>
    public class ClientSetting { public string key = "", val = ""; }

    /// <summary>Whether the player wants a kind of notification.</summary>
    [Pushed("updatePushConfig")]
    public class PushSwitch
    {
        /// <summary>A row of PushSwitchTemplate.</summary>
        public string type = "";
        /// <summary>QMConfig.SWITCH_*.</summary>
        public int status;
    }

    /// <summary>How long somebody has played, for the limits of their age.</summary>
    public class RespRealNameData
    {
        /// <summary>The limits for their age, a row of RealNameConfirmTemplate.</summary>
        public string tplId;
        /// <summary>In seconds.</summary>
        public int totalOnlineTime, todayOnlineTime;
    }

    /// <summary>A torn picture that the player puts together.</summary>
    [Pushed("pictureUpdate", InData = true)]
    public class PictureData
    {
        /// <summary>The values of <see cref="status"/>.</summary>
        public const int TORN = 0, WHOLE = 1;

        public string pictureId = "";
        /// <summary>The fragment in each place, numbered from 1, or 0.</summary>
        public int[] process;
        /// <summary>The fragments in hand.</summary>
        public int[] fragments;
        public int status;
    }

    /// <summary>A message between the player and support.</summary>
    public class CommunicateData
    {
        /// <summary>Who wrote it; empty: support.</summary>
        public string accountId = "";
        public int sendTime;
        public string content = "";
    }

    /// <summary>Figures that the player draws in one stroke, at a building.</summary>
    public class OneStrokeData
    {
        public string mapId = "", itemId = "";
        /// <summary>The figure that comes next, counted from 0; -1: all are done.</summary>
        public int idx;
        /// <summary>The rows of OneStrokeRewardTemplate that were taken, each with a 1.</summary>
        public Dictionary<string, int> rewardStatus = new();
    }
}

public class RespAccountIcon
{
    public class RespGetIconList : RespBase { public RespCommon.AccountIcon[] data; }

    public class RespSetIcon { public string icon = ""; }

    [Pushed("unlockAccountIcon")]
    public class RespUnlockAccountIcon { public RespCommon.AccountIcon data; }
}

public class RespAccountBadge
{
    public class RespGetBadgeList : RespBase { public RespCommon.AccountBadge[] data; }

    public class RespSetBadgeShow
    {
        public string badge = "";
        /// <summary>As in AccountBadge.</summary>
        public int isShow;
    }

    [Pushed("unlockAccountBadge")]
    public class RespUnlockAccountBadge { public RespCommon.AccountBadge data; }
}

public class RespGetFinanceData : RespBase
{
    public FinanceInfo[] data;

    public class FinanceInfo
    {
        /// <summary>A row of FinanceTemplate.</summary>
        public string financeId = "";
        public int amount;
        /// <summary>Free: nothing reads it.</summary>
        public int safeAmount;
    }
}

[Pushed("financeUpdate")]
public class RespFinanceUpdate : RespBase
{
    public ChangeInfo[] finances;
    /// <summary>Why: usually one of Causes.</summary>
    public string eventType = "";

    public class ChangeInfo
    {
        public string financeId = "";
        /// <summary>What the player has now.</summary>
        public int amount;
        /// <summary>By how much that has changed.</summary>
        public int change;
        public int safeAmount;
    }
}

public class RespGetStatisticsData : RespBase { public RespCommon.AccountStatisticsData data; }

public class RespChangeName : RespBase
{
    /// <summary>Without what nobody can see, such as blanks at its ends.</summary>
    public string? name;
}

[Pushed("otherSetLiked")]
public class RespLikedData
{
    /// <summary>All hearts of the town: the player's own town, or for "setLiked" the one being visited.</summary>
    public int liked;

    /// <summary>Whether the like is the player's own.</summary>
    public bool Default;
}

public class RespCommunicateSign : RespBase
{
    /// <summary>Whether an answer from support waits to be read.</summary>
    public bool communicateSign;
}

public class RespCommunicateData : RespBase { public RespCommon.CommunicateData[]? data; }

public class RespCommunicate : RespBase { public RespCommon.CommunicateData data; }

[Pushed("gmReplyCommunicate")]
public class RespGmReplyCommunicate : RespBase { public RespCommon.CommunicateData data; }

public class RespPutFragmentIn
{
    /// <summary>As in PictureData.</summary>
    public int[] process, fragments;
    /// <summary>Free: nothing reads it.</summary>
    public bool[] res;
    /// <summary>What a whole picture brings.</summary>
    public RespCommon.DropInfo[]? dropItems;
}

public class RespSubmitOneStrokeData : RespGetCommonReward
{
    /// <summary>As in OneStrokeData.</summary>
    public int idx;
}

/// <summary>What players get who come from another game of the same makers, or try one.</summary>
public class RespInputUserGetData : RespBase
{
    /// <summary>QMConfig.FLOW_STATUS_*.</summary>
    public int status;
    public string newGameId = "";
    public TaskData[]? taskList;
    /// <summary>For trying the other game: QMConfig.FLOW_GIFT_STATUS_*.</summary>
    public int giftStatus;
    /// <summary>Who the player is in the other game; empty until they have been there.</summary>
    public string newPlayerId = "";
    /// <summary>0: never.</summary>
    public int finishTime;

    public bool CanGetGift => status == QMConfig.FLOW_STATUS_BEGIN && giftStatus == QMConfig.FLOW_GIFT_STATUS_NONE;
    public bool HasGotGift => giftStatus == QMConfig.FLOW_GIFT_STATUS_HASGOT;
    public bool CanGetAnyReward => taskList?.Any(static task => task.CanGetReward) ?? false;

    public class TaskData
    {
        /// <summary>The taskId in InputUserTaskShowTemplate.</summary>
        public string taskId = "";
        /// <summary>QMConfig.FLOW_TASK_STATUS_*.</summary>
        public int status;

        public bool CanGetReward => status == QMConfig.FLOW_TASK_STATUS_CANGET;
        public bool HasGotReward => status == QMConfig.FLOW_TASK_STATUS_HASGOT;
    }
}

public class RespInputUserRewardStatus : RespGetCommonReward
{
    /// <summary>The new one, of the gift or of the task.</summary>
    public int status;
}
