namespace Town;

public partial class RespCommon
{
    public class NoticeBerforeLogin { public string? noticeId, title, content, startTime, endTime; }
}

/// <summary>What the platform service tells a player who signed in: where to play, and the switches of this session.</summary>
public class RespAuth : RespBase
{
    public string sid = "";
    public int serverId;
    public string serverName = "", host = "", port = "", user = "", channelid = "", passportId = "";
    public int time;
    public string key = "";
    public bool debugLog, uploadLog, clientdebug;
    public int[]? ignoreErrors;
    public bool oldDevice;
    public bool adOpen = true;
    public bool pingOpen;
    public int pingInteval, pingreportMinTime;
    public bool addFriendOpen;
    public string oldRiftCloseTime = "";
    public bool realNameConfirm;
    public string fbCloudUrl = "";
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
    public int timeZoneOffset, payClosed;
    public Account account;
    public ABTestData[]? abTestList;

    [Kept("Town.RespGameInit+Account")]
    public class Account
    {
        public string gId = "", passportId = "";
        public int svrId, createTime, lastLoginTime, lastLogoutTime;
        public string name = "";
        public int level, exp;
        public string currentMapId = "";
        public int maxStamina, stamina, staminaPotVal, staminaPotMax, staminaRecInterval, lastStaminaRecTime;
        public string lang = "";
        public int speedUpCultivateCount, bombUnlock, fullStaminaCount, huntingUnlock, diaryUnlock, adStatus;
        public string icon = "";
        public int commonSharedChestCount, activitySharedChestCount, onlineGiftId, onlineGiftTime;
    }

    /// <summary>The group to which the player belongs in an A/B test. Some of its tables differ.</summary>
    public class ABTestData
    {
        public string tplId = "";
        public int groupId;
    }
}

public class RespGetNoticeBerforeLogin : RespBase { public RespCommon.NoticeBerforeLogin[]? noticeData; }
