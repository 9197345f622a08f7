namespace Town;

public partial class RespCommon
{
    /// <summary>A notice that players read before they play. Only its id and content are sent.</summary>
    public class NoticeBerforeLogin { public string? noticeId, title, content, startTime, endTime; }
}

/// <summary>What the platform service tells a player who signed in: where to play, and the switches of this session.</summary>
public class RespAuth : RespBase
{
    public string sid = "";
    public int serverId;
    public string serverName = "", host = "", port = "", user = "", channelid = "", passportId = ""; // port: several, joined by "|"
    public int time; // this, key and passportId go back to the game server with "login"
    public string key = "";
    public bool debugLog, uploadLog, clientdebug; // writes more into the log, offers to send it, and reports faults
    public int[]? ignoreErrors; // error codes that aren't reported
    public bool oldDevice; // true: maps are never dark
    public bool adOpen = true; // whether there are adverts
    public bool pingOpen; // whether the client measures how long a request takes
    public int pingInteval, pingreportMinTime; // every so many seconds; it reports what takes at least so many milliseconds
    public bool addFriendOpen;
    public string oldRiftCloseTime = ""; // a date; like addFriendOpen, only for scripts
    public bool realNameConfirm; // whether players must prove their age
    public string fbCloudUrl = ""; // a page for those who don't like the game
    public bool rateOpen; // whether players are asked how they like it

    int[]? _ports;

    public int[]? ports =>
        _ports ??= string.IsNullOrEmpty(port) ? null : [.. port.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    /// <summary>One of the ports on which the game server listens, drawn at random for every connection.</summary>
    public int randport => ports is { Length: > 0 } all ? all[Random.Shared.Next(all.Length)] : 0;
}

/// <summary>The services that a tester may choose from.</summary>
public class RespAuthUrlList : RespBase
{
    public AuthUrl[]? list;

    public class AuthUrl { public string name, url; }
}

[Answers("login")]
public class RespLogin : RespBase
{
    public Passport passport;

    public class Passport
    {
        public string gId = "";
        public int lastLoginTime;
    }
}

[Answers("gameInit")]
[Pushed("updatePayClosed")]
public class RespGameInit : RespBase
{
    public int timeZoneOffset, payClosed; // minutes that the town is behind UTC; 1: nothing can be bought for real money
    public Account account;
    public ABTestData[]? abTestList;

    /// <summary>The player's record. "accountUpdate" brings only those fields that have changed.</summary>
    [Kept("Town.RespGameInit+Account")]
    public class Account
    {
        public string gId = "", passportId = "";
        public int svrId, createTime, lastLoginTime, lastLogoutTime; // lastLogoutTime 0: here for the first time
        public string name = "";
        public int level, exp; // exp: since the level began
        public string currentMapId = "";

        // Pep: what the player has, what the pot has saved, and a point more every so many seconds, counted from the last time.
        public int maxStamina, stamina, staminaPotVal, staminaPotMax, staminaRecInterval, lastStaminaRecTime;

        public string lang = ""; // the number of a LanguageEnum
        public int speedUpCultivateCount; // how often the player has paid for speed; nothing counts it
        public int bombUnlock; // 1: has had a bomb
        public int fullStaminaCount; // how often all pep was bought at once
        public int huntingUnlock, diaryUnlock; // 1: has had something to throw, and has a page of the diary
        public int adStatus; // QMConfig.AD_STATUS_*
        public string icon = ""; // a row of AccountIconTemplate
        public int commonSharedChestCount, activitySharedChestCount; // parts taken today of shared chests: of usual ones, and in events
        public int onlineGiftId, onlineGiftTime; // which chests for the time spent here today were taken, a bit each; that time in seconds
    }

    /// <summary>The group to which the player belongs in an A/B test. Some of its tables differ.</summary>
    public class ABTestData
    {
        public string tplId = ""; // the test
        public int groupId;
    }
}

public class RespGetNoticeBerforeLogin : RespBase { public RespCommon.NoticeBerforeLogin[]? noticeData; }
