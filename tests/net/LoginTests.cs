/*
 * Signs clients in at a test server and checks who gets an account, who is refused, and what
 * happens to a client that vanishes or is replaced. The constructor starts the game before each
 * test. Enter and Login take the short way in. The tests of the protocol go step by step: they
 * post a ticket to the auth address, then send the time, key and passportId of the answer over the
 * socket in a login request.
 */
using System.Net.Sockets;
using Town.Server;

namespace Town.Tests;

/// <summary>From the ticket to an account in play.</summary>
public sealed class LoginTests : GameTest
{
    public LoginTests() => Start();

    [Fact]
    public void All_modules_start_the_game()
    {
        Enter();
        // Counts the fields of ZOZire whose type is an IModule, so a module that has a field but
        // isn't in Modules after the start makes the two numbers differ.
        Assert.Equal(typeof(ZOZire).GetFields().Count(static field => field.FieldType.IsAssignableTo(typeof(IModule))),
            ZOZire.Modules.Count);
        Assert.Equal("GameAccount-1-1000", Account.Id);
    }

    [Fact]
    public void One_module_that_reports_false_is_named_when_all_have_finished()
    {
        Login();
        var warnings = new List<string>();
        Log.Written += Note;
        var refusing = ZOZire.Create<Refusing>();
        var slow = ZOZire.Create<Slow>();
        var start = ZOZire.GameInit(null);
        Step(10);
        // Refusing has answered false at once, so a GameInit that stopped at the first refusal
        // would be over by now. The delay in Slow keeps it waiting.
        Assert.False(start.IsCompleted);
        Assert.False(Wait(start));
        Assert.True(slow.Finished);
        // Both conversions of Note share the same captured variables and compare equal, so this
        // takes off just what was added above.
        Log.Written -= Note;
        Assert.Single(warnings, static line => line.Contains(nameof(Refusing)));

        void Note(string text, string stack, LogKind kind)
        {
            if (kind == LogKind.Warning) warnings.Add(text);
        }
    }

    [Fact]
    public void Only_the_key_of_the_platform_service_opens_an_account()
    {
        var auth = Json.Read<RespAuth>(Wait(moduleNet.PostsAsync(QMConfig.URLS_AUTH, new { ticket = "new" })))!;
        Assert.True(Wait(moduleNet.Connect(auth.host, auth.randport)));
        Refused(ErrorCodes.NOT_LOGGED_IN, new ReqGetItemData());
        // Differs from the accepted login below in nothing but the key, so the refusal can't come
        // from the time or the passportId.
        Refused(ErrorCodes.WRONG_TICKET, new ReqLogin(auth.time, "", auth.passportId));
        Ask(new ReqLogin(auth.time, auth.key, auth.passportId));
        Assert.Equal(ErrorCodes.WRONG_TICKET, (int)Wait(moduleNet.PostsAsync(QMConfig.URLS_AUTH, new { ticket = "refuse" }))!["err"]!);
    }

    [Fact]
    public void A_player_comes_back_to_the_same_account()
    {
        Enter("level8");
        string id = Account.Id;
        // Written straight into the server's record, so the 77 found after the second Enter shows
        // that the record outlived the connection.
        Account.Record.exp = 77;
        moduleNet.Disconnect();
        Enter("level8");
        Assert.Equal((id, 8, 77), (Account.Id, Account.Record.level, Account.Record.exp));
        moduleNet.Disconnect();
        // This ticket also gives level 8, but exp is 0 and not 77, so it leads to another account.
        Enter("level8#2");
        Assert.Equal((8, 0), (Account.Record.level, Account.Record.exp));
    }

    /// <summary>While the service is slow, the player may have the game cleaned up, which restarts it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Nobody_signs_in_for_a_client_that_is_gone(int secondsLate)
    {
        Step(5);
        Server.Faults.NextHttpLate("auth.php", secondsLate, Time);
        // Not awaited: the sign-in has to be still under way when Restart comes.
        var signIn = SignIn(moduleUser);
        Step();
        Restart();
        // Leaves time for the late answer to arrive, so that a sign-in which went on after the
        // restart would show up as an open connection.
        Step(180);
        Assert.True(signIn.IsCanceled);
        Assert.DoesNotContain(Server.Connections, static link => !link.IsClosed);

        static async Task SignIn(ModuleUser user)
        {
            await user.GetAuthPlatformUrlList();
            await user.Auth("told", 0);
            await user.Login();
        }
    }

    [Fact]
    public void Who_plays_an_account_elsewhere_throws_this_client_out()
    {
        Enter();
        bool told = false;
        moduleNet.RegistHandler("logout", _ => told = true);
        var auth = Json.Read<RespAuth>(Wait(moduleNet.PostsAsync(QMConfig.URLS_AUTH, new { ticket = "told" })))!;
        // Task.Run moves the other client to the thread pool. This thread blocks until it is done,
        // so awaits that wanted to continue here would wait forever.
        Task.Run(PlayElsewhere).GetAwaiter().GetResult();
        Until(() => told, 0.1f);
        Until(() => moduleNet.Traffic is null, 0.1f);

        async Task PlayElsewhere()
        {
            using var client = new TcpClient("127.0.0.1", Server.Port);
            var codec = new FrameCodec();
            // Element 3 of the answer to "connect" is the session, which the login has to send
            // back as its second element. In the answer to "login", element 5 holds the error
            // code.
            string session = (string)(await Ask(new JArray("connect", 1, -1, "Client", "1.0.0")))[3]!;
            var reply = await Ask(new JArray("login", session, "", "", "", 0, Json.Write(new { auth.time, auth.key, auth.passportId })));
            Assert.Equal(0, (int)reply[5]);

            async Task<JArray> Ask(JArray message)
            {
                await client.GetStream().WriteAsync(codec.Encode([message.ToString(Newtonsoft.Json.Formatting.None)]));
                // Takes the first message of what was read, which is enough because each request
                // waits for its answer before the next is sent.
                return Json.ParseList((await codec.Read(client.GetStream()))[0]);
            }
        }
    }

    sealed class Refusing : ModuleBase
    {
        public override Task<bool> OnGameInit() => Task.FromResult(false);
    }

    sealed class Slow : ModuleBase
    {
        public bool Finished { get; private set; }

        public override async Task<bool> OnGameInit()
        {
            await Clock.Delay(2000);
            // Finished turns true only after the delay, so the test can tell that GameInit waited
            // for this module.
            return Finished = true;
        }
    }
}
