namespace Town;

public sealed record ReqLogin(int time, string key, string passportId) : Request<RespLogin>;
public sealed record ReqGameInit(string passportId, string sFrom, string platform, string device, string adId, string verOrigin,
    string verUpdate, string source) : Request<RespGameInit>;
/// <summary>Comes back at once, so that the client can measure how long that takes.</summary>
public sealed record ReqPingTest(long tick) : Request<RespPingTest>;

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
    public string serverName = "", host = "";
    /// <summary>Several, joined by "|".</summary>
    public string port = "";
    public string user = "", channelid = "", passportId = "";
    /// <summary>Goes back to the game server with "login", as do key and passportId.</summary>
    public int time;
    public string key = "";
    /// <summary>Writes more into the log.</summary>
    public bool debugLog;
    /// <summary>Offers to send the log.</summary>
    public bool uploadLog;
    /// <summary>Reports faults.</summary>
    public bool clientdebug;
    /// <summary>Error codes that aren't reported.</summary>
    public int[]? ignoreErrors;
    /// <summary>True: maps are never dark.</summary>
    public bool oldDevice;
    /// <summary>Whether there are adverts.</summary>
    public bool adOpen = true;
    /// <summary>Whether the client measures how long a request takes.</summary>
    public bool pingOpen;
    /// <summary>It measures every so many seconds.</summary>
    public int pingInteval;
    /// <summary>It reports what takes at least so many milliseconds.</summary>
    public int pingreportMinTime;
    public bool addFriendOpen;
    /// <summary>A date; like addFriendOpen, only for scripts.</summary>
    public string oldRiftCloseTime = "";
    /// <summary>Whether players must prove their age.</summary>
    public bool realNameConfirm;
    /// <summary>A page for those who don't like the game.</summary>
    public string fbCloudUrl = "";
    /// <summary>Whether players are asked how they like it.</summary>
    public bool rateOpen;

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

public class RespLogin : RespBase
{
    public Passport passport;

    public class Passport
    {
        public string gId = "";
        public int lastLoginTime;
    }
}

[Pushed("updatePayClosed")]
public class RespGameInit : RespBase
{
    /// <summary>Minutes that the town is behind UTC.</summary>
    public int timeZoneOffset;
    /// <summary>1: nothing can be bought for real money.</summary>
    public int payClosed;
    public Account account;
    public ABTestData[]? abTestList;

    /// <summary>The player's record.</summary>
    [Kept("Town.RespGameInit+Account")]
    public class Account
    {
        public string gId = "", passportId = "";
        public int svrId, createTime, lastLoginTime;
        /// <summary>0: here for the first time.</summary>
        public int lastLogoutTime;
        public string name = "";
        public int level;
        /// <summary>Since the level began.</summary>
        public int exp;
        public string currentMapId = "";

        /// <summary>Stamina: what the player has, what the pot has saved, and a point more every so many seconds, counted from the last
        /// time.</summary>
        public int maxStamina, stamina, staminaPotVal, staminaPotMax, staminaRecInterval, lastStaminaRecTime;

        /// <summary>The number of a LanguageEnum.</summary>
        public string lang = "";
        /// <summary>How often the player has paid for speed; nothing counts it.</summary>
        public int speedUpCultivateCount;
        /// <summary>1: has had a bomb.</summary>
        public int bombUnlock;
        /// <summary>How often all stamina was bought at once.</summary>
        public int fullStaminaCount;
        /// <summary>1: has had something to throw.</summary>
        public int huntingUnlock;
        /// <summary>1: has a page of the diary.</summary>
        public int diaryUnlock;
        /// <summary>QMConfig.AD_STATUS_*.</summary>
        public int adStatus;
        /// <summary>A row of AccountIconTemplate.</summary>
        public string icon = "";
        /// <summary>Parts taken today of usual shared chests.</summary>
        public int commonSharedChestCount;
        /// <summary>Parts taken today of shared chests in events.</summary>
        public int activitySharedChestCount;
        /// <summary>Which chests for the time spent here today were taken, a bit each.</summary>
        public int onlineGiftId;
        /// <summary>The time spent here today, in seconds.</summary>
        public int onlineGiftTime;
    }

    /// <summary>The group to which the player belongs in an A/B test. Some of its tables differ.</summary>
    public class ABTestData
    {
        /// <summary>The test.</summary>
        public string tplId = "";
        public int groupId;
    }
}

/// <summary>What has changed in <see cref="RespGameInit.Account"/>.</summary>
[Pushed("accountUpdate")]
public class RespAccountUpdate
{
    public int? stamina, maxStamina, staminaRecInterval, lastStaminaRecTime, staminaPotVal, staminaPotMax, level, exp;
    public string? currentMapId, lang, name;
    public int? bombUnlock, fullStaminaCount, huntingUnlock, diaryUnlock, adStatus, commonSharedChestCount, activitySharedChestCount,
        onlineGiftId, onlineGiftTime;

    /// <summary>Why, if that matters.</summary>
    public LogEvent? logEvent;

    public class LogEvent
    {
        /// <summary>One of Causes.</summary>
        public string id = "";
    }
}

/// <summary>The town's day has begun anew.</summary>
[Pushed("resetAt0")]
public class RespNewDay;

/// <summary>Somebody else plays this account now.</summary>
[Pushed("logout")]
public class RespLogout;

/// <summary>Something about the server itself that the player has to know.</summary>
[Pushed("serverNotice")]
public class RespServerNotice
{
    /// <summary>The key of a text.</summary>
    public string text = "";
}

/// <summary>The server's clock was changed.</summary>
[Pushed("serverTimeChange")]
public class RespServerTimeChange;

/// <summary>Has something reported to the service that counts where players come from.</summary>
[Pushed("adjustCustomEvent")]
public class RespAdjustCustomEvent { public string token = ""; }

[Pushed("pingTest")]
public class RespPingTest : RespBase
{
    /// <summary>That of the request.</summary>
    public long tick;
    /// <summary>The latency in milliseconds, which the client fills in.</summary>
    public long? delay;
}

public class RespGetNoticeBerforeLogin : RespBase { public RespCommon.NoticeBerforeLogin[]? noticeData; }
