/*
 * Tests how the client's moduleNet matches replies to requests, hands out pushes and ends
 * connections. The constructor logs in and then records the network events in _events. A test
 * queues faults in Server.Faults by the name of a request, or writes lines of its own through
 * Link. Messages are handled while the test steps frames, directly or inside Wait and Until, so
 * what has been sent can lie waiting until the next step.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Requests, replies and pushes between the client and the game server, also over a bad connection.</summary>
public sealed class ConnectionTests : GameTest
{
    readonly List<(string Name, object? Param)> _events = [];

    public ConnectionTests()
    {
        Start();
        Login();
        // Listens after the login, so that its events don't appear in the counts of the tests.
        foreach (string name in (string[])[ModuleNet.EVENT_NET_WAITING, ModuleNet.EVENT_NET_FAILED, ModuleNet.EVENT_PROTO_ERROR])
            moduleNet.RegistListener(name, (given, param) => _events.Add((given, param.FirstOrDefault())));
    }

    /// <summary>
    /// Looks up the newest connection at each use, so it stays right after another login.
    /// </summary>
    GameConnection Link => Server.Connections[^1];

    [Fact]
    public void A_reply_belongs_to_the_oldest_request_of_its_name()
    {
        var first = Ping(1);
        var second = Ping(2);
        Assert.True(moduleNet.IsWaitingProto(new { op = "pingTest" }));
        // A request matches if the members given are equal, whatever type of number holds them. A
        // member given as null must not match one that has a value.
        Assert.True(moduleNet.IsWaitingProto(new { op = "pingTest", tick = 2L }));
        Assert.False(moduleNet.IsWaitingProto(new { op = "pingTest", tick = 3 }));
        Assert.False(moduleNet.IsWaitingProto(new { op = "pingTest", tick = (string?)null }));
        Assert.Equal([1, 2], moduleNet.Pending<ReqPingTest>().Select(static ping => ping.tick));
        Wait(Task.WhenAll(first, second));
        Assert.Equal((1, 2), ((int)first.Result!["tick"]!, (int)second.Result!["tick"]!));
        Assert.False(moduleNet.IsWaitingProto(new { op = "pingTest" }));
        // The event marks the change between waiting and not waiting, so two overlapping requests
        // raise it twice and not four times.
        Assert.Equal([(ModuleNet.EVENT_NET_WAITING, true), (ModuleNet.EVENT_NET_WAITING, (object?)false)], _events);
    }

    [Fact]
    public void A_refusal_is_announced_or_left_to_the_caller()
    {
        var seen = new List<int>();
        moduleNet.RegistHandler("pingTest", body => seen.Add((int)body!["err"]!));
        // Faults are used up in order: the first ping is refused with -5, the second with -6.
        Server.Faults.Next("pingTest", Fault.Refuse(-5));
        Server.Faults.Next("pingTest", Fault.Refuse(-6));
        Assert.Null(Wait(Ping(1)));
        // With skipErr false the caller gets the refused body itself, and no error is announced.
        // Handlers hear of both refusals.
        Assert.Equal(-6, (int)Wait(moduleNet.SendAsync(new { op = "pingTest" }, skipErr: false))!["err"]!);
        Assert.Equal([-5, -6], seen);
        Assert.Equal(-5, (int)((JObject)Assert.Single(_events, static it => it.Name == ModuleNet.EVENT_PROTO_ERROR).Param!)["err"]!);
    }

    /// <summary>Requests of other players may send pushes to this one, too.</summary>
    [Fact]
    public void Pushes_wait_for_the_end_of_a_request_and_are_dropped_with_a_refused_one()
    {
        var seen = new List<int>();
        moduleNet.RegistHandler("push", body => seen.Add((int)body!["n"]!));
        // Push returns true if nothing went out yet. If the push were sent at once, there would be
        // no exception and Assert.Throws would fail.
        Assert.Throws<RefusedException>(() => Server.World.Ledger.Attempt(() => Push(1) ? throw new RefusedException(-5) : 0));
        Server.World.Ledger.Attempt(() => Push(2));
        Settle();
        Step();
        Assert.Equal([2], seen);

        bool Push(int n)
        {
            var before = Link.Traffic;
            Account.Connection!.Send("push", body: new { n });
            return Link.Traffic == before;
        }
    }

    /// <summary>Scripts know the methods that get news as methods that get the whole message.</summary>
    [Fact]
    public void A_script_can_look_into_a_push_and_change_it()
    {
        using var lua = new LuaEnv(static _ => []);
        // The local is declared before patch is called, because in Lua a function sees a local
        // only if it was declared earlier. It holds the former method, which the new one calls.
        lua.DoString("""
            local read
            read = patch('Town.ModuleUser', '_OnAccountUpdate', function(self, body) body:Remove('name') read(self, body) end)
            """);
        string name = moduleUser.account!.name;
        Account.Push(new RespAccountUpdate { level = 9, name = "Nobody" });
        Until(() => moduleUser.account.level == 9);
        // The new level shows that the push arrived, and the old name that the script took the
        // other member out first.
        Assert.Equal(name, moduleUser.account.name);
    }

    [Fact]
    public void Several_requests_come_back_in_the_order_asked_for_and_report_their_progress()
    {
        var progress = new Reports();
        // The replies arrive in another order than asked for, and must still be put in their
        // places.
        Server.Faults.Next("getItemData", Fault.Swap);
        var replies = Wait(moduleNet.SendsAsync(["getItemData", new { op = "pingTest", tick = 7 }, "getIconList"], progress));
        Assert.Equal(["getItemData", "pingTest", "getIconList"], replies.Select(static reply => (string)reply!["op"]!));
        Assert.Equal([1 / 3f, 2 / 3f, 1], progress.Values);
    }

    [Fact]
    public void A_request_that_gets_no_answer_ends_the_connection_after_its_time()
    {
        // The first is answered, which must not give the second more time.
        Server.Faults.Next("getItemData", Fault.Late(1));
        Server.Faults.Next("getItemData", Fault.Drop);
        Server.Faults.Next("gameInit", Fault.Drop);
        var answered = moduleNet.SendAsync(new { op = "getItemData" });
        var lost = moduleNet.SendAsync(new { op = "getItemData" });
        var other = moduleNet.SendAsync(new { op = "gameInit" });
        Until(() => answered.IsCompleted, 1.2f);
        Assert.NotNull(answered.Result);
        // The first answer comes after about 1 second, and the quiet lasts until about 14. The
        // lost request must end by about 15. If the first answer had started its time again, it
        // would end about a second too late.
        Never(() => lost.IsCompleted || other.IsCompleted, 13);
        Until(() => lost.IsCompleted, 1);
        Assert.Null(lost.Result);
        // The end of the connection ends the younger request as well, and is announced once for
        // both.
        Assert.True(other.IsCompleted);
        Assert.Single(_events, static it => it.Name == ModuleNet.EVENT_NET_FAILED);
        ExpectError("wait op getItemData timed out");
    }

    [Theory]
    [InlineData(Fault.Kind.Close)]
    [InlineData(Fault.Kind.Half)]
    public void When_the_server_hangs_up_everybody_hears_of_it_at_once(Fault.Kind how)
    {
        // Three replies are dropped for getItemData: two for the batch and one for the first try
        // of Again. They are all still open when getIconList makes the server hang up.
        foreach (string op in (string[])["getItemData", "getItemData", "getItemData", "getMailList"]) Server.Faults.Next(op, Fault.Drop);
        Server.Faults.Next("getIconList", new(how));
        var pending = moduleNet.SendsAsync(["getItemData", "getItemData", "getMailList", "getIconList"]);
        var retried = Again();
        // So short a wait shows that nobody has to sit out the usual time for an answer.
        Until(() => pending.IsCompleted, 0.1f);
        Assert.All(pending.Result, Assert.Null);
        Assert.True(retried.IsCompleted);
        Step(10);
        Assert.Single(_events, static it => it.Name == ModuleNet.EVENT_NET_FAILED);
        Assert.Null(Wait(Ping(1)));
        Login();
        Assert.NotNull(Wait(Ping(1)));

        // A caller that tries again at once after a failure finds no connection, but each try must end, too.
        async Task Again()
        {
            for (int i = 0; i < 3; i++)
                if (await moduleNet.SendAsync(new { op = "getItemData" }) is not null) throw new InvalidOperationException();
        }
    }

    [Fact]
    public void Five_messages_are_handled_in_a_frame_and_one_that_fails_costs_the_others_nothing()
    {
        var seen = new List<int>();
        // Fails ahead of the second handler of the same push, which must get its turn all the
        // same.
        moduleNet.RegistHandler("push", _ => throw new InvalidOperationException("on purpose"));
        moduleNet.RegistHandler("push", body => seen.Add((int)body!["n"]!));
        Link.SendLines([.. Enumerable.Range(0, 8).Select(n => Link.Line("push", 0, new { n }))]);
        Settle();
        Step();
        // Five of the eight come in the first frame and three in the next. Each of them causes one
        // error.
        Assert.Equal(5, seen.Count);
        Step();
        Assert.Equal(Enumerable.Range(0, 8), seen);
        ExpectError("on purpose", times: 8);
    }

    /// <summary>The last message says why: without it two clients of one account would throw each other out for ever.</summary>
    [Fact]
    public void All_that_came_before_the_end_of_the_line_is_heard()
    {
        var seen = new List<int>();
        moduleNet.RegistHandler("push", body => seen.Add((int)body!["n"]!));
        Link.SendLines([.. Enumerable.Range(0, 8).Select(n => Link.Line("push", 0, new { n }))]);
        Link.Close();
        // Waits without stepping, so that the end of the line is known before any of the eight has
        // been handled.
        Assert.True(SpinWait.SpinUntil(static () => moduleNet.Traffic is { Ended: true }, TimeSpan.FromMinutes(1)));
        Step(3);
        Assert.Equal(Enumerable.Range(0, 8), seen);
        Assert.Single(_events, static it => it.Name == ModuleNet.EVENT_NET_FAILED);
    }

    [Fact]
    public void Whoever_asked_is_answered_once_whatever_the_reply_looks_like_or_does()
    {
        // Keeps the server from answering, so that the replies can be written by hand.
        Server.Faults.Next("getItemData", Fault.Drop);
        Server.Faults.Next("getItemData", Fault.Drop);
        Server.Faults.Next("getItemData", Fault.Drop);
        var answers = new List<string?>();
        for (int i = 0; i < 3; i++) moduleNet.Send(new { op = "getItemData" }, body => answers.Add((string?)body?["word"]));
        Settle();
        // The number before the body is the result. With -5 the callback gets null, even though a
        // body came along.
        Link.SendLines("""["getItemData","","","","",0,{"word":"plain"}]""", """["getItemData","","","","",-5,{"word":"refused"}]""");
        Step(3);
        Assert.Equal(["plain", null], answers);
        // Disconnects in the middle of handling the reply. Both the reply and the disconnection
        // could answer the caller, but the list may grow by just one entry.
        moduleNet.RegistHandler("getItemData", static _ => moduleNet.Disconnect());
        Link.SendLines(Link.Line("getItemData"));
        Settle();
        Step(3);
        Assert.Equal(["plain", null, null], answers);
    }

    [Fact]
    public void A_reply_goes_on_before_the_pushes_behind_it()
    {
        var order = new List<string>();
        moduleNet.RegistHandler("push", _ => order.Add("push"));
        Server.Faults.Next("getItemData", Fault.Drop);
        var reply = Ask();
        Step();
        Link.SendLines(Link.Line("push"), Link.Line("getItemData"), Link.Line("push"));
        Wait(reply);
        Assert.Equal(["push", "reply", "push"], order);

        async Task<bool> Ask()
        {
            await moduleNet.SendAsync(new { op = "getItemData" });
            // Runs as what follows the await. It must come before the next message is handled, or
            // the order would be push, push, reply.
            order.Add("reply");
            return true;
        }
    }

    [Fact]
    public void Bad_lines_and_compressed_or_long_frames_are_read()
    {
        Server.Faults.Next("getMailList", Fault.Garbage);
        moduleNet.Send(new { op = "getMailList" });
        int pings = 0;
        moduleNet.RegistHandler("ping", _ => pings++);
        // This makes 5,242,880 characters of three bytes each in UTF-8, far more than a single
        // read is likely to bring.
        string text = new('雾', 5 << 20);
        // The first four lines are no proper messages: an object, two arrays that are too short
        // and one that never closes. They must be passed over without harm to the good lines
        // behind them.
        Link.SendLines("{}", "[\"ping\",1]", "[3", "[\"ping\",2]", "[\"push\",\"\",\"\",\"\",\"\",0,\"[1,2]\"]",
            Link.Line("long", 0, new { text }));
        // Listening after the sending is early enough, since nothing is handled before the next
        // step.
        var pushed = Next("push");
        var lengthy = Next("long");
        // A body that is not an object reaches handlers wrapped in one, under "data".
        Assert.Equal("[1,2]", Wait(pushed)!["data"]!.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal(text, (string)Wait(lengthy)!["text"]!);
        Assert.Equal(0, pings);

        Server.Faults.Compress = true;
        Assert.Equal(3, (int)Wait(Ping(3))!["tick"]!);
    }

    [Fact]
    public void The_clock_follows_the_server()
    {
        moduleNet.sysTime = 0;
        Wait(Ping(1));
        double now = Time.Now.ToUnixTimeSeconds();
        Assert.InRange(moduleNet.sysTime, now - 0.1, now + 0.1);
        Step(30);
        // Thirty frames are half a second, and the clock must go on by itself in between.
        Assert.Equal(now + 0.5, moduleNet.sysTime, 0.05);
        Server.World.Ahead = TimeSpan.FromDays(3);
        Wait(Ping(1));
        Assert.Equal(now + 3 * DAY, moduleNet.sysTime, 1.0);
    }

    [Fact]
    public void A_server_whose_name_nobody_knows_leaves_no_connection()
    {
        Assert.False(Wait(moduleNet.Connect("nowhere.invalid", 1)));
        // Disconnect returns false because there is nothing left to close.
        Assert.Equal((false, false), (moduleNet.isConnected, moduleNet.Disconnect()));
        ExpectError("connect failed after retry");
    }

    /// <summary>For example, the Circle's news is called off ten seconds after its window has closed, wherever the player is then.</summary>
    [Fact]
    public void What_is_asked_while_the_client_introduces_itself_does_not_cost_the_new_connection()
    {
        moduleNet.Disconnect();
        var login = moduleUser.Login();
        // The connection is there but the login isn't finished. A ping sent now would reach a
        // server that doesn't know the session yet, so it must end with null and leave the login
        // alone.
        Until(static () => moduleNet.Traffic is not null, 5);
        Assert.Null(Wait(Ping(1)));
        Assert.Equal(0, Wait(login));
        Assert.NotNull(Wait(Ping(2)));
        Assert.DoesNotContain(ServerLog, static line => line.Contains("unknown session", StringComparison.Ordinal));
    }

    [Fact]
    public void Days_may_pass_in_a_moment()
    {
        int days = 0;
        moduleNet.RegistHandler("resetAt0", _ => days++);
        Step(120);
        Assert.Equal(0, days);
        for (int i = 0; i < 3; i++)
        {
            // Each leap crosses one midnight and must raise one reset. The connection has to
            // outlast the leaps.
            Time.Now += TimeSpan.FromDays(1);
            Step(120);
        }
        Assert.Equal(3, days);
        Assert.NotNull(Wait(Ping(1)));
    }

    [Fact]
    public void Every_request_of_the_login_is_answered_when_all_are_sent_at_once()
    {
        string[] names = [.. File.ReadLines("net/requests-at-login.txt")];
        var replies = moduleNet.SendsAsync(names);
        int frames = 0;
        for (; !replies.IsCompleted; frames++) Step();
        Assert.All(replies.Result, Assert.NotNull);
        // At five messages a frame, 50 requests take at least 10 frames. More than 50 would mean
        // that frames pass without a reply.
        Assert.InRange(frames, names.Length / 5, names.Length);
    }

    Task<JObject?> Ping(long tick) => moduleNet.SendAsync(new { op = "pingTest", tick });

    /// <summary>
    /// The handler stays registered, and TrySetResult ignores the pushes after the first.
    /// </summary>
    static Task<JObject?> Next(string push)
    {
        var next = new TaskCompletionSource<JObject?>();
        moduleNet.RegistHandler(push, body => next.TrySetResult(body));
        return next.Task;
    }

    /// <summary>
    /// Takes each value at once on the caller's thread. The library's Progress would post them, and
    /// they could arrive after the check.
    /// </summary>
    sealed class Reports : IProgress<float>
    {
        public List<float> Values { get; } = [];

        public void Report(float value) => Values.Add(value);
    }

    /// <summary>
    /// Each of these would be read as the number 1, so a server that merely parsed them would know
    /// the same map by several names.
    /// </summary>
    [Theory]
    [InlineData("01")]
    [InlineData("+1")]
    [InlineData(" 1")]
    public void A_map_has_one_name(string mapId)
    {
        Enter();
        Assert.Null(Wait(moduleNet.SendAsync(new { op = "changeName", nmae = "Ada" }))); // a misspelt member is not an empty one
        Assert.Contains(ServerLog, static line => line.Contains("\"name\"", StringComparison.Ordinal));
        Assert.Null(Wait(moduleNet.SendAsync(new { op = "enterMap", mapId })));
        Assert.Contains(ServerLog,
            static line => line.StartsWith("\"enterMap\" refused with IMPOSSIBLE (-1016) by Handlers.cs:", StringComparison.Ordinal));
    }
}
