namespace Town;

public class RespMail : RespBase
{
    [Answers("getMailList")]
    public class Mails { public Summary[] data; }

    [Pushed("updateMail")]
    public class Mail { public Summary data; }

    [Pushed("deleteMail")]
    public class MailDeletion { public string gId = ""; }

    [Answers("getMailInfo")]
    public class MailInfo { public Info data; }

    public class Summary
    {
        public string gId = "";
        public int status, sendTime, endTime;
        public string mailId = "", title = "", outline = "";
        public string[] outlineIcon = [];
        public bool isReward, isActivity;

        /// <summary>The place in the mailbox: unread before read before done. Among equals, those of activities and those with
        /// rewards come first.</summary>
        public int sortStatus => (isActivity, isReward, status) switch
        {
            (true, true, 0) => 0,
            (true, false, 0) => 1,
            (false, true, 0) => 2,
            (false, false, 0) => 3,
            (true, true, 1) => 4,
            (false, true, 1) => 5,
            (true, _, _) => 6,
            _ => 7
        };
    }

    public class Info : WithRewards
    {
        public string gId = "";
        public int status, sendTime, endTime;
        public string mailId = "", title = "", outline = "", buttonText = "", goLogicId = "", goUrl = "";
        public string desc1 = "", descVideo = "", desc2 = "";
        public string[] outlineIcon = [], titlePrefab = [], descImage = [];
    }
}

[Answers("getMsgBoardBaseData")]
public class RespGetMsgBoardBaseData
{
    public int likedTotal;
    public string rewardId = "";
    public int addLiked, newSign, isOpen;
}

[Answers("getMsgBoardData")]
public class RespGetMsgBoardData
{
    public string rewardId = "";
    public int likedTotal;
    public MsgBoardData[] msgList;
}

public class MsgBoardData
{
    public string mapId = "", itemId = "", msg = "";
    public int liked, newSign;
}

[Answers("getMsgBoardContent")]
public class RespMsgBoardContent
{
    public MsgBoardContent[] msgList;
    public int addLiked;
    public string name = "";
}

public class MsgBoardContent
{
    public int index;
    public string playerId = "", name = "", msg = "";
    public int liked, sign;
}

[Answers("getMsgBoardLikedPlayers")]
public class RespMsgBoardLikedPlayers { public MsgBoardLikedPlayers[] data; }

public class MsgBoardLikedPlayers { public string playerId = "", icon = "", name = ""; }

[Answers("setMsgBoardContent")]
public class RespSetMsgBoardContent
{
    public string msg = "";
    public int liked;
}

[Answers("setMsgBoardliked")]
public class RespSetMsgBoardliked { public int liked; }

[Pushed("newMsgBoardUpdate")]
public class RespUpdateNewMsgBoard { public int addLiked, likedTotal; }

[Answers("getMsgBoardReward")]
public class RespGetMsgBoardReward
{
    public string rewardId = "";
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getGreetingCardData")]
public class RespGreetingCardData { public GreetingCardData[] list; }

public class GreetingCardData
{
    public string cardId = "", appellation = "", mainContent1 = "", mainContent2 = "", mainContent3 = "", sender = "";
    public string optionalIcon = "";
    public int time;
}

[Answers("makeGreetingCard")]
public class RespMakeGreetingCardData { public GreetingCardData data; }

[Answers("focusPicture", "getPictureState")]
public class RespCameraPictureData
{
    public string cameraId;
    public int moveDistance, distance, collected;
}

[Answers("getCameraData")]
public class RespGetCameraData { public RespCameraPictureData[] data; }
