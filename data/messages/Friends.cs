namespace Town;

/// <summary>Somebody in a list of players.</summary>
public class FriendData
{
    public string accountId = "", name = "";
    public int level;
    public string icon = "";
    public int helpSign; // until when they ask for help of any kind: the later of freighterHelp and shipHelp
    public int isNew; // 1: asks to be a friend, and the player hasn't looked at that yet
    public int helpTime; // when they last helped the player
    public int freighterHelp, shipHelp; // until when they ask for help with trade ships, and with the order ship; 0: they don't
    public int lastSetHelpTime; // when they last asked
    public string guildId = "";
    public int guildOpen, gardenOpen, gardenLevel; // 1: may have a guild, and has a garden
    public int lotteryTurntableOpen; // 1: friends can turn their cheese wheel
}

public class PlayerBasicData
{
    public string accountId = "", name = "";
    public int level;
    public string icon = "";
}

[Answers("getFriendDataByLogin")]
public class RespFriendByLogin
{
    public int agreesNum; // how many ask to be friends and haven't been looked at
    public FriendData[] giftAccepts; // who has sent a present that still waits
    public int giftAcceptNum; // presents taken today
}

[Answers("getFriendLotteryData", "startFriendLottery")]
public class RespFriendLotteryStatus { public int status; } // QMConfig.FRIEND_LOTTERY_TYPE_*: open while the chests are on the table

[Answers("getThanksLetterData")]
public class RespGetThanksLetterData { public ThanksLetterUserData[] data; }

public class ThanksLetterUserData
{
    public string accountId = "", name = "", icon = "";
    public int amount; // how many letters from them wait; in a push 1, for the new one
}

[Answers("getFriendData")]
public class RespGetFriendData { public GetFriendData data; }

public class GetFriendData
{
    public FriendData[] friends, applys, agrees, helps; // applys: whom the player has asked; agrees: who asks; helps: who helped lately
    public string[] giftGivings, setLiked; // who was given a present today; setLiked is free: nothing reads it
    public int npcHelpSign; // until when Granny asks for help; 0: she doesn't
}

[Answers("getRecommends")]
public class RespFriendRecommendData { public FriendRecommendData data; }

public class FriendRecommendData
{
    public FriendData[] recommends;
    public int nextRecommendTime; // when there will be other people
}

[Answers("friendGiftAccept")]
public class RespGetFriendReward
{
    public RespCommon.RewardsInfo? rewards;
    public int giftAcceptNum; // as in RespFriendByLogin
}

[Answers("getFriendLotteryReward")]
public class RespFriendLotteryReward
{
    public string rewardId = ""; // the chest that was opened, a row of RewardLibTemplate
    public int status; // as in RespFriendLotteryStatus
    public string[] remainList; // all chests that were on the table
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The result of an action for or with another player.</summary>
[Answers("friendAgree", "friendApply", "helpPlayerFreighter", "helpPlayerOrderShip")]
public class FriendApplyResult : RespBase
{
    public PlayerBasicData? data;
    public int result; // 0: it worked. Otherwise QMConfig.FRIEND_APPLY_RESULT_*, or for help FRIEND_HELP_RESULT_*
}

[Pushed("otherFriendAgree", "otherFriendApply")]
public class RespUpdateFriendApply { public PlayerBasicData data; }

/// <summary>A friend has sent a present.</summary>
[Pushed("updateFriendGift")]
public class RespUpdateFriendGift { public FriendData data; }

/// <summary>Somebody takes back what they asked, ends the friendship, or doesn't want one.</summary>
[Pushed("otherFriendCancel", "otherFriendDelete", "otherFriendRefuse")]
public class RespOtherResult { public string accountId = ""; }
