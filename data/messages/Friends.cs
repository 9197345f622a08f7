namespace Town;

public class FriendData
{
    public string accountId = "", name = "";
    public int level;
    public string icon = "";
    public int helpSign, isNew, helpTime, freighterHelp, shipHelp, lastSetHelpTime;
    public string guildId = "";
    public int guildOpen, gardenOpen, gardenLevel, lotteryTurntableOpen;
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
    public int agreesNum;
    public FriendData[] giftAccepts;
    public int giftAcceptNum;
}

[Answers("getFriendLotteryData", "startFriendLottery")]
public class RespFriendLotteryStatus { public int status; }

[Answers("getThanksLetterData")]
public class RespGetThanksLetterData { public ThanksLetterUserData[] data; }

public class ThanksLetterUserData
{
    public string accountId = "", name = "", icon = "";
    public int amount;
}

[Answers("getFriendData")]
public class RespGetFriendData { public GetFriendData data; }

public class GetFriendData
{
    public FriendData[] friends, applys, agrees, helps;
    public string[] giftGivings, setLiked;
    public int npcHelpSign;
}

[Answers("getRecommends")]
public class RespFriendRecommendData { public FriendRecommendData data; }

public class FriendRecommendData
{
    public FriendData[] recommends;
    public int nextRecommendTime;
}

[Answers("friendGiftAccept")]
public class RespGetFriendReward
{
    public RespCommon.RewardsInfo? rewards;
    public int giftAcceptNum;
}

[Answers("getFriendLotteryReward")]
public class RespFriendLotteryReward
{
    public string rewardId = "";
    public int status;
    public string[] remainList;
    public RespCommon.RewardsInfo? rewards;
}

/// <summary>The result of an action for or with another player; 0 is success.</summary>
[Answers("friendAgree", "friendApply", "helpPlayerFreighter", "helpPlayerOrderShip")]
public class FriendApplyResult : RespBase
{
    public PlayerBasicData? data;
    public int result;
}

[Pushed("otherFriendAgree", "otherFriendApply")]
public class RespUpdateFriendApply { public PlayerBasicData data; }

[Pushed("updateFriendGift")]
public class RespUpdateFriendGift { public FriendData data; }

[Pushed("otherFriendCancel", "otherFriendDelete", "otherFriendRefuse")]
public class RespOtherResult { public string accountId = ""; }
