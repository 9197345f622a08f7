namespace Town;

/// <summary>The platform's services that run beside the game: reports of crashes and of play, notices, adverts,
/// pictures and links.</summary>
public sealed partial class ModuleSDK : ModuleBase
{
    const string CRASH_APP = "5c0ffee1ab"; // a deployment has its own

    static string _adId = "";

    int _jPushSeq;

    /// <summary>The id by which advertisers know this machine; "" until the platform has told it.</summary>
    public static string AdId => _adId;

    /// <summary>Whether this machine has so little memory that nothing idle is kept for long, and no advert is shown.</summary>
    public static bool IsPoolMemDevice() => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes <= 1L << 30;

    static void CallPlatform(string name, params object?[] args) => PlatformManager.Outside.Call(name, args);

    public override void Init()
    {
        CallPlatform("buglyInit", CRASH_APP);
        CallPlatform("jPushInit", "StartUp");
        CallPlatform("firebaseLog", "app_open");
        InitializeAppLovinSDK();
    }

    public override void OnDestroy()
    {
        LeaveAdverts();
        base.OnDestroy();
    }

    /// <summary>Asks for the advertisers' id, unless it is known already.</summary>
    public static void GetDeviceAdId()
    {
        if (_adId == "") PlatformManager.Instance.PlatformSDK.GetAdId(static id =>
        {
            _adId = id;
            Log.Info($"Device GAID is {id}");
        });
    }

    public void SetUserId(string userId)
    {
        BuglySetUserId(userId);
        JPushSetAlias(userId.Replace('-', '_'));
        FirebaseSetUserId(userId);
        AdNetwork.SetUserId(userId);
    }

    // ---- crashes and faults

    public void BuglySetUserId(string userId) => CallPlatform("buglySetUserId", userId);

    /// <summary>Reports an error that somebody should look into, and where it came from.</summary>
    public static void BuglyReport(string name, string desc)
    {
        string stack = new System.Diagnostics.StackTrace(1).ToString();
        CallPlatform("buglyReport", name, desc, stack[(stack.IndexOf('\n') + 1)..]);
    }

    [ForScripts] public void BuglyLog(string message, params object?[] args) =>
        CallPlatform("buglyLog", string.Format(System.Globalization.CultureInfo.InvariantCulture, message, args));

    // ---- notices

    public void JPushSetAlias(string alias) => CallPlatform("jPushSetAlias", ++_jPushSeq, alias);

    [ForScripts] public string JPushGetRegId() => PlatformManager.Outside.Ask("jPushGetRegId", []) as string ?? "";

    public void JPushSetTags(List<string> tags) => CallPlatform("jPushSetTags", ++_jPushSeq, string.Join(',', tags));

    /// <summary>Sets which notices this machine gets: those in its language, and those about contests if the player takes part.</summary>
    public static void SetTagsToJPush()
    {
        List<string> tags = [$"lang_{(int)SettingManager.Instance.CurLanguage}"];
        if (moduleGuild is { } guild && guild.IsOpened() && moduleGuildAct.IsJoinAct()) tags.Add("guildact");
        moduleSDK.JPushSetTags(tags);
    }

    // ---- how people play

    public void FirebaseSetUserId(string usereId) => CallPlatform("firebaseSetUserId", usereId);

    public void FirebaseLogRegist(string sFrom) => CallPlatform("firebaseLog", "sign_up", sFrom);

    /// <summary>Reports a login, and also if the player has come back on the second or the seventh day.</summary>
    public void FirebaseLogLogin()
    {
        CallPlatform("firebaseLog", "login");
        if (moduleUser is not { account: { } account, passport: { } passport }) return;
        int today = TimeManager.DayOf(Now);
        if (TimeManager.DayOf(passport.lastLoginTime) == today) return;
        int later = today - TimeManager.DayOf(account.createTime);
        if (later is 1 or 6) CallPlatform("firebaseLog", $"login_day{later + 1}");
    }

    public void FirebaseLogLevelup(int level) => CallPlatform("firebaseLog", "level_up", level);

    public void FirebaseLogGuideBegin() => CallPlatform("firebaseLog", "tutorial_begin");

    public void FirebaseLogGuideFinish() => CallPlatform("firebaseLog", "tutorial_complete");
}
