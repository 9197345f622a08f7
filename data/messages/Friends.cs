namespace Town;

/// <summary>Asks for the presents that wait, and how many new friends there are.</summary>
public sealed record ReqGetFriendDataByLogin : Request<RespFriendByLogin>;
public sealed record ReqGetFriendLotteryData : Request<RespFriendLotteryStatus>;
public sealed record ReqGetThanksLetterData : Request<RespGetThanksLetterData>;
public sealed record ReqGetFriendData : Request<RespGetFriendData>;
/// <summary>Asks for players whom the player may want to know.</summary>
public sealed record ReqGetRecommends : Request<RespFriendRecommendData>;

public sealed record ReqFriendApply(string accountId) : Request<FriendApplyResult>;
public sealed record ReqFriendAgree(string accountId) : Request<FriendApplyResult>;
public sealed record ReqFriendCancel(string accountId) : Request;
public sealed record ReqFriendRefuse(string accountId) : Request;
public sealed record ReqFriendDelete(string accountId) : Request;
/// <summary>Reports that the player has seen these new friends.</summary>
public sealed record ReqFriendRemoveNewTag(string[] accountIds) : Request;

public sealed record ReqFriendGiftAccept(string accountId) : Request<RespGetFriendReward>;
public sealed record ReqFriendGiftGiving(string accountId) : Request;
/// <summary>Turns all letters of thanks into items.</summary>
public sealed record ReqReceiveAllThanksLetter : Request;
/// <summary>Thanks somebody who has filled a place of the merchant ship.</summary>
public sealed record ReqSendThanksLetter(int index) : Request;
public sealed record ReqStartFriendLottery(bool autoBuy) : Request<RespFriendLotteryStatus>;
public sealed record ReqGetFriendLotteryReward : Request<RespFriendLotteryReward>;

/// <summary>Somebody in a list of players.</summary>
public class FriendData
{
    public string accountId = "", name = "";
    public int level;
    public string icon = "";
    /// <summary>Until when they ask for help of any kind: the later of freighterHelp and shipHelp.</summary>
    public int helpSign;
    /// <summary>1: asks to be a friend, and the player hasn't looked at that yet.</summary>
    public int isNew;
    /// <summary>When they last helped the player.</summary>
    public int helpTime;
    /// <summary>Until when they ask for help with trade ships; 0: they don't.</summary>
    public int freighterHelp;
    /// <summary>Until when they ask for help with the order ship; 0: they don't.</summary>
    public int shipHelp;
    /// <summary>When they last asked.</summary>
    public int lastSetHelpTime;
    public string guildId = "";
    /// <summary>1: may have a guild.</summary>
    public int guildOpen;
    /// <summary>1: has a garden.</summary>
    public int gardenOpen;
    public int gardenLevel;
    /// <summary>1: friends can turn their wheel of fortune.</summary>
    public int lotteryTurntableOpen;
}

public class PlayerBasicData
{
    public string accountId = "", name = "";
    public int level;
    public string icon = "";
}

public class RespFriendByLogin
{
    /// <summary>How many ask to be friends and haven't been looked at.</summary>
    public int agreesNum;
    /// <summary>Who has sent a present that still waits.</summary>
    public FriendData[] giftAccepts;
    /// <summary>Presents taken today.</summary>
    public int giftAcceptNum;
}

public class RespFriendLotteryStatus
{
    /// <summary>QMConfig.FRIEND_LOTTERY_TYPE_*: open while the chests are on the table.</summary>
    public int status;
}

public class RespGetThanksLetterData { public ThanksLetterUserData[] data; }

[Pushed("updateThanksLetter")]
public class ThanksLetterUserData
{
    public string accountId = "", name = "", icon = "";
    /// <summary>How many letters from them wait; in a push 1, for the new one.</summary>
    public int amount;
}

public class RespGetFriendData { public GetFriendData data; }

public class GetFriendData
{
    public FriendData[] friends;
    /// <summary>Whom the player has asked.</summary>
    public FriendData[] applys;
    /// <summary>Who asks.</summary>
    public FriendData[] agrees;
    /// <summary>Who helped lately.</summary>
    public FriendData[] helps;
    /// <summary>Who was given a present today.</summary>
    public string[] giftGivings;
    /// <summary>Free: nothing reads it.</summary>
    public string[] setLiked;
    /// <summary>Until when Granny asks for help; 0: she doesn't.</summary>
    public int npcHelpSign;
}

public class RespFriendRecommendData { public FriendRecommendData data; }

public class FriendRecommendData
{
    public FriendData[] recommends;
    /// <summary>When there will be other people.</summary>
    public int nextRecommendTime;
}

public class RespGetFriendReward
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in RespFriendByLogin.</summary>
    public int giftAcceptNum;
}

public class RespFriendLotteryReward
{
    /// <summary>The chest that was opened, a row of RewardLibTemplate.</summary>
    public string rewardId = "";
    /// <summary>As in RespFriendLotteryStatus.</summary>
    public int status;
    /// <summary>All chests that were on the table.</summary>
    public string[] remainList;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The result of an action for or with another player.</summary>
public class FriendApplyResult : RespBase
{
    /// <summary>Why help came to nothing: the ship has left, or somebody was faster.</summary>
    public const int GONE = QMConfig.FRIEND_HELP_RESULT_GONE, FILLED = QMConfig.FRIEND_HELP_RESULT_INSTALLED;

    public PlayerBasicData? data;
    /// <summary>0: it worked. Otherwise QMConfig.FRIEND_APPLY_RESULT_*, or for help GONE or FILLED.</summary>
    public int result;
}

[Pushed("otherFriendAgree"), Pushed("otherFriendApply")]
public class RespUpdateFriendApply { public PlayerBasicData data; }

/// <summary>A friend has sent a present.</summary>
[Pushed("updateFriendGift")]
public class RespUpdateFriendGift { public FriendData data; }

/// <summary>Somebody takes back what they asked, ends the friendship, or doesn't want one.</summary>
[Pushed("otherFriendCancel"), Pushed("otherFriendDelete"), Pushed("otherFriendRefuse")]
public class RespOtherResult { public string accountId = ""; }
