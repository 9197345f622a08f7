using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Town.Server;

namespace Town.Tests;

/// <summary>
/// Base of tests that run the client without a window against the real server. Both are in this process and on one clock, which stands
/// still while a message is on its way between them. Every test has a server of its own with an empty state. Tests of features play in the
/// sample world.
/// </summary>
public abstract class GameTest : ClientTest
{
    static readonly MapFiles SampleMaps = new(TestContent.Packed);

    /// <summary>How many frames pass between two checks of the texts on the screen.</summary>
    const int GLANCE = 8;

    readonly bool _isSample;
    readonly HashSet<(string, Regex?)> _read = [];
    int _frames;
    readonly Socket[] _ports = [KeepPort(), KeepPort()];

    protected GameServer Server { get; private set; }

    protected GameTest(bool sampleWorld = false) : base(sampleWorld)
    {
        _isSample = sampleWorld;
        if (sampleWorld) Log.Written += MissPieces;
        Server = StartServer();
        AppContext.SetData(QMConfig.PLATFORM_PORT, Server.HttpPort);
        ModuleUpdate.updateEnabled = true;
    }

    GameServer StartServer()
    {
        var options = new ServerOptions(Folders.Home, PortOf(_ports[0]), PortOf(_ports[1]))
        {
            Content = Folders.Content, Maps = _isSample ? SampleMaps : null, Clock = Time, Dice = Luck.Dice, Log = Note, Watch = HasKept,
            ForTesters = true
        };
        return Task.Run(() => GameServer.Start(options)).GetAwaiter().GetResult();

        static int PortOf(Socket socket) => ((IPEndPoint)socket.LocalEndPoint!).Port;

        void Note(string line)
        {
            lock (ServerLog) ServerLog.Add(line);
        }
    }

    /// <summary>Called when the server has saved something.</summary>
    protected virtual void HasKept(string owner, string part, string before, string now) { }

    /// <summary>Reserves a port that stays ours while the server is down: tests in other processes take free ones all the time.</summary>
    static Socket KeepPort()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    protected void StopServer() => Task.Run(async () => await Server.DisposeAsync()).GetAwaiter().GetResult();

    /// <summary>Starts the stopped server again, with the same address and state.</summary>
    protected void StartServerAgain() => Server = StartServer();

    /// <summary>All lines that the server has logged.</summary>
    protected List<string> ServerLog { get; } = [];

    /// <summary>The account that this client plays, as the server has it. What the client has asked for is answered first; then the server
    /// rests until the next step. So a test may read and change the account, and all else there, without its lock.</summary>
    protected Account Account
    {
        get
        {
            Settle();
            return Server.Connections[^1].Account!;
        }
    }

    /// <summary>Sends a request as the game does, and returns the reply. Fails the test if the server refuses it.</summary>
    protected T Ask<T>(Request<T> request) where T : class
    {
        var reply = Wait(moduleNet.SendAsync(request));
        Assert.NotNull(reply);
        return reply;
    }

    /// <summary>Sends a request that has no reply of its own. Fails the test if the server refuses it.</summary>
    protected void Ask(Request request) => Assert.True(Wait(moduleNet.SendAsync(request)));

    /// <summary>Makes a request as the client of any player would. One that is refused leaves everything as it was.</summary>
    protected T Ask<T>(Account player, Request<T> request) where T : class => Server.World.Ledger.Attempt(() => player.Ask(request));

    protected void Ask(Account player, Request request) => Server.World.Ledger.Attempt(() => player.Ask(request));

    /// <summary>Makes sure that the server refuses requests, and each for this reason.</summary>
    /// <param name="reason">One of <see cref="ErrorCodes"/>.</param>
    protected void Refused(int reason, params Request[] requests)
    {
        foreach (var request in requests)
        {
            int answer = (int)Wait(moduleNet.SendAsync(request, skipErr: false))!["err"]!;
            Assert.True(answer == reason,
                $"{Json.Write(request)} was answered with {ErrorCodes.Describe(answer)}, not {ErrorCodes.Describe(reason)}");
        }
    }

    /// <summary>Makes sure that another player's request is refused, and for this reason.</summary>
    protected void Refused(int reason, Account player, Request request) =>
        Assert.Equal(reason, Assert.Throws<RefusedException>(() => Ask(player, request)).Code);

    /// <summary>The request with which players clear something, when nothing else comes to light.</summary>
    protected static ReqMine Clearing(string mapId, string itemId, int cost) => new(mapId, itemId, cost, [], [], [], "");

    /// <summary>Steps until a task has ended, and returns its result.</summary>
    protected T Wait<T>(Task<T> task, float seconds = 60, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        Until(() => task.IsCompleted, seconds, what);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Lets time pass, and then another moment, in which client and server notice it.</summary>
    protected void Later(double seconds)
    {
        Server.World.Ahead += TimeSpan.FromSeconds(seconds);
        Ask(new ReqGetFinanceData()); // the reply tells the new time
        Step(130); // both look around once a second
    }

    /// <summary>Gives the player exactly so many of a thing.</summary>
    protected void Have(string id, int count)
    {
        Account.Give(id, count - Account.Count(id));
        Step(5);
    }

    /// <summary>Signs in with the ticket of a prepared account and connects to the game server.</summary>
    protected void Login(string ticket = "told")
    {
        var user = moduleUser;
        var servers = user.GetAuthPlatformUrlList();
        Until(() => servers.IsCompleted);
        Assert.Equal(0, Wait(user.Auth(ticket, 0)));
        Assert.Equal(0, Wait(user.Login()));
        Step(5); // what the client tells the server on the side
    }

    /// <summary>Signs in and enters the game. Afterwards all modules have their data.</summary>
    protected void Enter(string ticket = "told")
    {
        Login(ticket);
        Assert.True(Wait(ZOZire.GameInit(null)));
    }

    /// <summary>Cuts the client's line, and waits until the server has noticed. That takes real time, not the game's.</summary>
    protected void GoOffline()
    {
        moduleNet.Disconnect();
        var line = Server.Connections[^1];
        Assert.True(SpinWait.SpinUntil(() => line.IsClosed, 20_000));
    }

    /// <summary>Loads a map, and waits until everything on it is there.</summary>
    /// <param name="force">Whether to load it even if the player is there already.</param>
    protected void LoadMap(int id, bool force = true, float seconds = 60)
    {
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        MapManager.Instance.LoadMap(id, force);
        Until(() => loaded.IsCompleted, seconds);
    }

    /// <summary>Watches an advert that a feature offers by itself, for the given number of seconds.</summary>
    protected void WatchFilm(int seconds = 15)
    {
        Assert.True(Wait(moduleAd.StartWatchAdvertisement(QMConfig.AD_LOGIC_STATIC)));
        Server.World.Ahead += TimeSpan.FromSeconds(seconds);
    }

    /// <summary>Takes a house of the town in hand, as players do who move it.</summary>
    protected static BaseGameObject TakeHouseInHand()
    {
        var house = MapManager.Instance.GetGameObjectDict().Values.First(static data =>
            data is { type: OBJECT_TYPE.BUILD, status: 0, mBaseGameObject: BuildGameObject } && !data.IsInFog());
        MapCameraController.instance.EditorBuilding(house);
        return house.mBaseGameObject!;
    }

    /// <summary>Returns the first place on the home map with room for any house.</summary>
    protected int FreePlace()
    {
        var home = PlayerMap.Home(Account);
        return Enumerable.Range(0, home.File.Layout.width * home.File.Layout.height)
            .First(cell => home.IsFree(Account.Tables, home.CellOf(cell), new(4, 4)));
    }

    /// <summary>Places a finished building on the home map, as near to the player as there is room.</summary>
    protected BaseGameObjectData PutUp(string kind)
    {
        var home = PlayerMap.Home(Account);
        var row = Account.Need<TplMapBuilding>(kind);
        var player = MapManager.Instance.CurPlayerGameobject!.GetLogicPosition();
        var place = (from x in Enumerable.Range(player.x - 40, 80)
                     from y in Enumerable.Range(player.y - 40, 80)
                     let cell = new Vector2i(x, y)
                     where home.IsFree(Account.Tables, cell, new(row.sizeX, row.sizeY)) && !MapManager.Instance.IsBlock(cell)
                     orderby (cell - player).sqrMagnitude
                     select cell).First();
        var building = home.New(kind, home.IndexOf(place));
        building.status = Construction.FINISHED;
        home.Change(building);
        int id = building.itemId.ToInt();
        Until(() => MapManager.Instance.GetGameObjectData(id)?.mBaseGameObject is not null, 10);
        return MapManager.Instance.GetGameObjectData(id)!;
    }

    /// <summary>Whether the texts on the screen are checked for mistakes. False where windows open without anything to show.</summary>
    protected bool IsProofread { get; init; } = true;

    protected override void Frame()
    {
        base.Frame();
        if (_isSample && IsProofread && ++_frames % GLANCE == 0) Errors.AddRange(Proofreader.Skim(_read));
    }

    protected override void Settle()
    {
        var spin = new SpinWait();
        var patience = Stopwatch.StartNew();
        while (!IsQuiet())
        {
            spin.SpinOnce(sleep1Threshold: 100); // others need the processor, too
            if (patience.Elapsed.TotalSeconds < 60) continue;
            throw new TimeoutException($"""
                A message between client and server got lost: {moduleNet?.Traffic},
                    server {string.Join(", ", Server.Connections.Select(static link => link.Traffic))}.
                Other work under way: {Background.Running}. The server said: {string.Join("; ", ServerLog)}
                """);
        }
    }

    protected virtual bool IsQuiet()
    {
        if (Background.Running != Server.Faults.Held) return false; // true, too, while the server has yet to notice that a client gave up
        if (moduleNet?.Traffic is not { } client || client.Ended) return true;
        return Server.Connections is [.., { IsOver: false } link] && link.Traffic == (client.Sent, client.Received);
    }

    /// <summary>Fails the test when a bubble or label has no template: it would never appear, and nobody would notice.</summary>
    void MissPieces(string text, string stack, LogKind kind)
    {
        if (text.Contains("There is no Template hud_", StringComparison.Ordinal)) Errors.Add(text);
    }

    public override void Dispose()
    {
        Log.Written -= MissPieces;
        if (TestContext.Current.TestState?.Result == TestResult.Failed && ServerLog.Count > 0)
            Console.WriteLine($"    The server said: {string.Join("; ", ServerLog)}"); // the reason may stand there
        try { StopServer(); }
        finally { base.Dispose(); }
        foreach (var port in _ports) port.Dispose();
        GC.SuppressFinalize(this);
    }
}
