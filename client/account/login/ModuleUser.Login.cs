using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>A service at which players can sign in. Its addresses are tried in their order.</summary>
public sealed record LoginAuthUrlData(string Name, string[] UrlList);

// From the platform's ticket to the game server's account. Each step returns null for no reply, 0 for success, or the server's error code.
public partial class ModuleUser
{
    const int AUTH_TIMEOUT = 30;
    const string DEFAULT_SERVER = "defaultAuthUrl";

    RespLogin? _respLogin;
    RespGameInit? _respGameInit;

    /// <summary>When the next latency test is due, in real seconds; 0 for none.</summary>
    double _nextCheckTime;

    public List<LoginAuthUrlData> AuthUrlDataList { get; } = [];

    // ---- kept for a reconnect

    public string ticket { get; private set; } = "";
    public int urlIndex { get; private set; }

    /// <summary>Null before somebody has signed in.</summary>
    public RespAuth? auth { get; private set; }

    public RespLogin.Passport? passport => _respLogin?.passport;

    /// <summary>Null before the game has begun.</summary>
    public RespGameInit.Account? account => _respGameInit?.account;

    public bool gameInited { get; private set; }

    /// <summary>When the game began, on the server's clock.</summary>
    public int loginTime { get; private set; }

    /// <summary>Reads the list of services at which players can sign in. Only developers have several to choose from.</summary>
    public async Task GetAuthPlatformUrlList()
    {
        _SetAuthUrlList(null);
        if (isDebugVersion && QMDebugData.CurrentData?.getPlatformListUrl is { Length: > 0 } url
                && await moduleNet.PostAsync(url, new { }) is { } reply)
            _SetAuthUrlList(Json.Read<RespAuthUrlList>(reply));
    }

    void _SetAuthUrlList(RespAuthUrlList? reply)
    {
        AuthUrlDataList.Clear();
        if (reply?.list is { Length: > 0 } list)
            AuthUrlDataList.AddRange(list.Select(static entry => new LoginAuthUrlData(entry.name, [entry.url])));
        else AuthUrlDataList.Add(new(DEFAULT_SERVER, QMConfig.URLS_AUTH));
    }

    /// <summary>Sends the ticket to the platform service, which says where to play.</summary>
    public async Task<int?> Auth(string ticket, int index)
    {
        if (ticket != this.ticket) (realNameInit, realNameResult) = (false, false); // somebody else plays now
        this.ticket = ticket;
        urlIndex = index;
        gameInited = false;
        auth = null;
        _respLogin = null;
        _respGameInit = null;
        var server = AuthUrlDataList[index < AuthUrlDataList.Count ? index : 0];
        ModuleUpdate.ReportStartupInfo("请求auth.php");
        var update = moduleUpdate.verUpdate;
        var origin = moduleUpdate.verOrigin;
        var form = new
        {
            auth = QMConfig.CHANNEL_ID,
            clientID = QMConfig.VEXA_CLIENT_ID,
            os = QMConfig.VEXA_CLIENT_OS,
            ticket,
            password = "",
            update.major, update.minor, update.patch, update.hotfix,
            device = Environment.MachineName,
            majorOrigin = origin.major, minorOrigin = origin.minor, patchOrigin = origin.patch, hotfixOrigin = origin.hotfix,
            GAID = ModuleSDK.AdId
        };
        var reply = await moduleNet.PostsAsync(server.UrlList, form, AUTH_TIMEOUT);
        if (_destroyed) throw new OperationCanceledException(); // the client has restarted: the old one must not sign in
        if (reply is null) return null;
        // Without a code or a host, whatever answered wasn't the platform service.
        if (reply["err"] is not { Type: JTokenType.Integer } code) return null;
        if ((int)code != 0) return (int)code;
        if (Json.Read<RespAuth>(reply) is not { host: not "" } answer) return null;
        auth = answer;
        moduleNet.serverId = auth.serverId;
        Log.Least = auth.debugLog ? LogKind.Info : LogKind.Error;
        Preferences.Set("last_login_server_name", server.Name);
        Preferences.Set("clientdebug", auth.clientdebug ? 1 : 0);
        return 0;
    }

    /// <summary>Connects to the game server and signs the player in.</summary>
    public async Task<int?> Login()
    {
        gameInited = false;
        _respLogin = null;
        _respGameInit = null;
        if (auth is not { } service) return null;
        var net = moduleNet;
        ModuleUpdate.ReportStartupInfo("连接游戏服务器");
        if (!await net.Connect(service.host, service.randport)) return null;
        _SendPingTest();

        ModuleUpdate.ReportStartupInfo("发送login协议");
        var reply = await net.SendAsync(new ReqLogin(service.time, service.key, service.passportId), skipErr: false);
        if (Code(reply) is not 0 and var refused) return refused;
        _respLogin = Json.Read<RespLogin>(reply)!;

        ModuleUpdate.ReportStartupInfo("发送gameInit协议");
        reply = await net.SendAsync(new ReqGameInit(
            _respLogin.passport.gId,
            QMConfig.GAME_SFROM,
            QMConfig.GAME_PLATFORM,
            device: Environment.MachineName,
            ModuleSDK.AdId,
            verOrigin: $"{moduleUpdate.verOrigin}",
            verUpdate: $"{moduleUpdate.verUpdate}",
            source: ""), skipErr: false);
        if (Code(reply) is not 0 and var failed) return failed;
        _respGameInit = Json.Read<RespGameInit>(reply)!;

        await ApplyTests(_respGameInit.abTestList);
        net.timeZoneOffset = _respGameInit.timeZoneOffset;
        net.timeZoneOffsetSecond = _respGameInit.timeZoneOffset * 60;
        gameInited = true;
        loginTime = Now;
        IntroduceToPlatform(_respGameInit.account);
        moduleLang.SendLangToServer();
        return 0;

        static int? Code(JObject? reply) => reply is null ? null : (int?)reply["err"] ?? 0;
    }

    /// <summary>Reloads the tables if the account takes part in other A/B tests than they were read for.</summary>
    static async Task ApplyTests(RespGameInit.ABTestData[]? tests)
    {
        if (!moduleTpl.NeedReloadTpl(tests)) return;
        moduleTpl = Replace<ModuleTemplate>();
        moduleTpl.SetABTestList(tests);
        await moduleTpl.Load(null);
    }

    void IntroduceToPlatform(RespGameInit.Account player)
    {
        var platform = PlatformManager.Instance.PlatformSDK;
        moduleSDK.SetUserId(userId);
        platform.TapJoySetUserId(player.passportId);
        if (IsAdSDKEnabled()) moduleSDK.InitAdSDK();
        if (player.lastLogoutTime == 0)
        {
            platform.SDKReportRoleCreate();
            moduleSDK.FirebaseLogRegist(QMConfig.CHANNEL_ID);
        }
        platform.SDKReportRoleLogin();
        moduleSDK.FirebaseLogLogin();
        moduleAnalyze.AccountInit(player);
    }

    /// <summary>Disconnects, because the account is in use elsewhere or the server is closing.
    /// The client must not reconnect by itself.</summary>
    void _OnServerLogout(JObject? body)
    {
        moduleNet.Disconnect();
        moduleNet.DispatchEvent(ModuleNet.EVENT_NET_FAILED, "logout");
    }

    // ---- how long a message takes: the server sends the test back, the receiving side adds the time

    void _SendPingTest()
    {
        if (auth is not { pingOpen: true, pingInteval: var interval }) return;
        moduleNet.Send(new ReqPingTest(ModuleNet.LocalTicks));
        _nextCheckTime = Clock.RealSeconds + interval;
    }

    void _OnPingTest(JObject? body)
    {
        long delay = Json.Read<RespPingTest>(body)?.delay ?? 0;
        if (auth is { pingOpen: true } && delay >= auth.pingreportMinTime) moduleUpdate.ReportPingTime((int)Math.Min(delay, int.MaxValue));
    }
}
