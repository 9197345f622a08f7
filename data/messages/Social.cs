namespace Town;

public sealed record ReqGetCameraData : Request<RespGetCameraData>;
public sealed record ReqGetPictureState(string cameraId) : Request<RespCameraPictureData>;
/// <summary>Turns a wheel of the camera once.</summary>
public sealed record ReqFocusPicture(string cameraId, int turntable) : Request<RespCameraPictureData>;
public sealed record ReqTakePicture(string cameraId) : Request;

public sealed record ReqGetGreetingCardData : Request<RespGreetingCardData>;
public sealed record ReqMakeGreetingCard(string cardId, string appellation, string mainContent1, string mainContent2, string mainContent3,
    string sender, string optionalIcon) : Request<RespMakeGreetingCardData>;

public sealed record ReqGetMailList : Request<RespMail.Mails>;
public sealed record ReqGetMailInfo(string gId) : Request<RespMail.MailInfo>;
public sealed record ReqReadMail(string[] gIds) : Request;
public sealed record ReqGetMailAttach(string[] gIds) : Request<RespGetCommonReward>;

public sealed record ReqGetMsgBoardBaseData : Request<RespGetMsgBoardBaseData>;
public sealed record ReqGetMsgBoardData : Request<RespGetMsgBoardData>;
public sealed record ReqGetMsgBoardLikedPlayers(string mapId, string itemId) : Request<RespMsgBoardLikedPlayers>;
/// <summary>Hangs up a note: the ids of a sentence and of a word.</summary>
public sealed record ReqSetMsgBoardContent(string mapId, string itemId, string[] msgs) : Request<RespSetMsgBoardContent>;
public sealed record ReqGetMsgBoardContent(string mapId, string itemId) : Request<RespMsgBoardContent>;
public sealed record ReqSetMsgBoardliked(string mapId, string itemId, string playerId) : Request<RespSetMsgBoardliked>;
public sealed record ReqGetMsgBoardReward : Request<RespGetMsgBoardReward>;

public class RespMail : RespBase
{
    /// <summary>The status of a letter. CLAIMED: its gifts were taken.</summary>
    public const int UNREAD = 0, READ = 1, CLAIMED = 2;

    public class Mails { public Summary[] data; }

    [Pushed("updateMail")]
    public class Mail { public Summary data; }

    [Pushed("deleteMail")]
    public class MailDeletion { public string gId = ""; }

    public class MailInfo { public Info data; }

    public class Summary
    {
        public string gId = "";
        public int status, sendTime;
        /// <summary>0: it stays.</summary>
        public int endTime;
        /// <summary>A row of MailTemplate; only without one the letter brings its own texts.</summary>
        public string mailId = "";
        public string title = "", outline = "";
        public string[] outlineIcon = [];
        public bool isReward, isActivity;

        /// <summary>The place in the mailbox: unread before read before done. Among equals, those of activities and those with
        /// rewards come first.</summary>
        public int sortStatus => (isActivity, isReward, status) switch
        {
            (true, true, UNREAD) => 0,
            (true, false, UNREAD) => 1,
            (false, true, UNREAD) => 2,
            (false, false, UNREAD) => 3,
            (true, true, READ) => 4,
            (false, true, READ) => 5,
            (true, _, _) => 6,
            _ => 7
        };
    }

    /// <summary>The whole letter: see <see cref="Summary"/> and MailTemplate.</summary>
    public class Info : WithRewards
    {
        public string gId = "";
        public int status, sendTime, endTime;
        public string mailId = "", title = "", outline = "", buttonText = "", goLogicId = "", goUrl = "";
        public string desc1 = "", descVideo = "", desc2 = "";
        public string[] outlineIcon = [], titlePrefab = [], descImage = [];
    }
}

public class RespGetMsgBoardBaseData
{
    /// <summary>Hearts for all that the player has written.</summary>
    public int likedTotal;
    /// <summary>The last reward taken for them, a row of MsgBoardRewardTemplate.</summary>
    public string rewardId = "";
    /// <summary>Hearts since the player last looked.</summary>
    public int addLiked;
    /// <summary>1: a note has new ones.</summary>
    public int newSign;
    /// <summary>1: the player has read a board.</summary>
    public int isOpen;
}

public class RespGetMsgBoardData
{
    /// <summary>As in RespGetMsgBoardBaseData.</summary>
    public string rewardId = "";
    public int likedTotal;
    public MsgBoardData[] msgList;
}

/// <summary>What the player has written on a board.</summary>
public class MsgBoardData
{
    public string mapId = "", itemId = "", msg = "";
    /// <summary>Hearts.</summary>
    public int liked;
    /// <summary>1 if there are new hearts.</summary>
    public int newSign;
}

public class RespMsgBoardContent
{
    public MsgBoardContent[] msgList;
    /// <summary>Hearts for all that the player has written since they last looked, and one of those who gave them.</summary>
    public int addLiked;
    public string name = "";
}

/// <summary>A note on a board.</summary>
public class MsgBoardContent
{
    /// <summary>How many notes a board has room for.</summary>
    public const int PLACES = 5;

    public int index;
    public string playerId = "", name = "", msg = "";
    /// <summary>Hearts.</summary>
    public int liked;
    /// <summary>1 if one of the hearts is the player's.</summary>
    public int sign;
}

public class RespMsgBoardLikedPlayers { public MsgBoardLikedPlayers[] data; }

public class MsgBoardLikedPlayers { public string playerId = "", icon = "", name = ""; }

public class RespSetMsgBoardContent
{
    public string msg = "";
    public int liked;
}

public class RespSetMsgBoardliked { public int liked; }

/// <summary>The player's board is closed.</summary>
[Pushed("closeMsgBoard")]
public class RespCloseMsgBoard;

[Pushed("newMsgBoardUpdate")]
public class RespUpdateNewMsgBoard
{
    /// <summary>As in RespGetMsgBoardBaseData.</summary>
    public int addLiked, likedTotal;
}

public class RespGetMsgBoardReward
{
    /// <summary>As in RespGetMsgBoardBaseData.</summary>
    public string rewardId = "";
    public RespCommon.RewardsInfo? rewards;
}

public class RespGreetingCardData { public GreetingCardData[] list; }

/// <summary>A card that the player has written, by choosing from the texts of GreetingCardTemplate.</summary>
public class GreetingCardData
{
    public string cardId = "", appellation = "", mainContent1 = "", mainContent2 = "", mainContent3 = "", sender = "";
    /// <summary>"bundle|name".</summary>
    public string optionalIcon = "";
    public int time;
}

public class RespMakeGreetingCardData { public GreetingCardData data; }

/// <summary>A picture that the player brings into focus.</summary>
public class RespCameraPictureData
{
    public string cameraId;
    /// <summary>By how much it was just moved.</summary>
    public int moveDistance;
    /// <summary>How far it still is.</summary>
    public int distance;
    /// <summary>1 if it was taken.</summary>
    public int collected;
}

public class RespGetCameraData { public RespCameraPictureData[] data; }
