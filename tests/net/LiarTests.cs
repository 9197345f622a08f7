using System.Reflection;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Town.Server;

namespace Town.Tests;

/// <summary>A client that lies: every request with wrong kinds, strange numbers, things of others, twice at once, in any order.</summary>
public sealed class LiarTests : GameTest
{
    const int ROUNDS = 30, AGAIN = 12;

    /// <summary>The worth of a point of pep, which may have come back meanwhile.</summary>
    const int BREATH = 3;

    const string DREAMS = "guild.*Mine|Whirlpool|huntingAttribute|StarPlate";

    /// <summary>They end the connection, or begin another account.</summary>
    static readonly string[] Doors = ["login", "gameInit"];

    static readonly JToken[] Strange =
        ["", "0", "-1", "01", "x", "1|2", "2147483647", 0, -1, 1, 2, 7, 1000000, int.MaxValue, int.MinValue, 1L << 40, 0.5, true, new JArray(), new JArray(JValue.CreateNull()), new JObject(), JValue.CreateNull()];

    /// <summary>Nobody means to say so much.</summary>
    static readonly string Novel = string.Concat(Enumerable.Repeat("once upon a time ", 2000));

    /// <summary>What the server itself has told: whoever wants to cheat knows it, too.</summary>
    readonly List<JObject> _records = [];
    readonly Dictionary<string, List<JToken>> _words = [];

    System.Random _dice = new();

    public LiarTests() : base(sampleWorld: true) => Start();

    internal static (string Op, ParameterInfo[] Members)[] Requests =>
    [
        .. from type in typeof(RequestAttribute).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           from request in method.GetCustomAttributes<RequestAttribute>()
           where !Doors.Contains(request.Op)
           orderby request.Op
           select (request.Op, method.GetParameters().Where(static one => one.ParameterType != typeof(Account) && one.ParameterType != typeof(GameConnection)).ToArray())
    ];

    [Fact]
    public void Whatever_a_client_claims_the_server_holds_and_gives_nothing_for_nothing() => Lie("gallery", 16);

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(RandomGame.Seeds), 0, MemberType = typeof(RandomGame))]
    public void Whatever_anybody_claims_the_server_holds(int seed) => Lie(RandomGame.AccountOf(seed), seed);

    /// <summary>The same about what runs only for some, or is over for them.</summary>
    [Theory]
    [InlineData("dreamer-deep", DREAMS)]
    [InlineData("huff#1", DREAMS)]
    [InlineData("finder", DREAMS)]
    [InlineData("waker", DREAMS)]
    [InlineData("wishful", DREAMS)]
    [InlineData("underbed", DREAMS)]
    [InlineData("dreamshop#1", DREAMS)]
    [InlineData("pillow-over", DREAMS)]
    [InlineData("regatta", "^guild(?!.*Mine)")]
    [InlineData("quay", "^guild(?!.*Mine)")]
    [InlineData("nightlight", "UnionBuild")]
    [InlineData("pillows#3", "SlotMachine")]
    [InlineData("feathers", "SlotMachine")]
    [InlineData("fair", "Lottery|Turntable|ish|StarStone|DeepWell|LimitStore")]
    [InlineData("maze", "Maze")]
    [InlineData("mazeend", "Maze")]
    [InlineData("soup", "SharedChest|omeEvent")]
    [InlineData("friends", "riend|Mail|MsgBoard|Card|Letter|Picture|iked")]
    public void Nor_where_something_runs_or_has_ended(string account, string about) => Lie(account, account.Length, about);

    void Lie(string account, int seed, string about = "")
    {
        _dice = new(seed);
        Enter(account == "trade" ? "freight" : "trade");
        LookAround();
        var (victim, owned) = (Account, Account.Worth());
        Enter(account);
        LookAround();
        var requests = Requests.Where(request => Regex.IsMatch(request.Op, about)).ToArray();
        var springs = new List<string>();
        for (int round = 0; round < ROUNDS; round++)
            foreach (var (op, members) in requests)
            {
                var (body, before) = (Claim(op, members), Account.Worth());
                if (_dice.Next(8) == 0) Net.SendAsync(body, skipErr: false).Forget();
                var reply = Ask(body);
                Assert.True((int)reply["err"]! != ErrorCodes.SERVER, $"{body.ToString(Formatting.None)}\n{string.Join('\n', ServerLog.TakeLast(1))}");
                if ((int)reply["err"]! != 0) continue;
                Learn(reply);
                if (Account.Worth() <= before) continue;
                for (int i = 0; i < AGAIN; i++) Ask(body);
                int worth = Account.Worth();
                for (int i = 0; i < AGAIN; i++) Ask(body);
                if (Account.Worth() > worth + BREATH) springs.Add($"{Account.Worth() - worth} for {body.ToString(Formatting.None)}");
            }
        foreach (var (op, members) in Enumerable.Repeat(requests, 3).SelectMany(static all => all))
            foreach (var member in members)
            {
                if ((member.ParameterType.GetElementType() ?? member.ParameterType) != typeof(string)) continue;
                var body = Claim(op, members);
                body[member.Name!] = member.ParameterType.IsArray ? new JArray(Novel) : Novel;
                Ask(body);
            }
        Assert.Equal([], PartsWith(Novel));
        Assert.Equal([], springs);
        Assert.Equal(Books.Kept(Account).Order(), Books.Told.Order());
        Assert.True(victim.Worth() >= owned, $"somebody else has lost {owned - victim.Worth()}");
        Assert.DoesNotContain(Account.Stacks, static stack => stack.stack < 0);
        Assert.DoesNotContain(Account.Stocks, static stock => stock.amount < 0);
        Enter(account);
        LoadMap(1); // it is still an account that one can play
    }

    /// <summary>Where the server has kept a text.</summary>
    List<string> PartsWith(string text)
    {
        string copy = Path.Combine(Folders.Home, "look.db"); // nobody else may open the server's own
        lock (Server.World.Lock)
        {
            Server.World.Save();
            foreach (string end in (string[])["", "-wal"]) File.Copy(Path.Combine(Folders.Home, "server.db" + end), copy + end, overwrite: true);
        }
        using var file = new SqliteConnection($"Data Source={copy};Pooling=False");
        file.Open();
        using var command = file.CreateCommand();
        command.CommandText = "SELECT owner || ' ' || part FROM state WHERE instr(json, $1)";
        command.Parameters.AddWithValue("$1", text);
        using var rows = command.ExecuteReader();
        List<string> parts = [];
        while (rows.Read()) parts.Add(rows.GetString(0));
        return parts;
    }

    /// <summary>Also by the eyes of a stranger, whose things have names of their own.</summary>
    void LookAround()
    {
        foreach (var (op, _) in Requests.Where(static request => request.Members.Length == 0 && request.Op.StartsWith("get", StringComparison.Ordinal))) Learn(Ask(new() { ["op"] = op }));
        foreach (string map in (string[])["101", "1", Account.Record.currentMapId])
        {
            var town = Ask(new() { ["op"] = "enterMap", ["mapId"] = map });
            foreach (var thing in town.SelectTokens("mapData.mapItems[*]").OfType<JObject>()) thing["mapId"] = map;
            Learn(town);
        }
    }

    JObject Ask(JObject body) => Wait(Net.SendAsync(body, skipErr: false), what: body.ToString(Formatting.None))!;

    void Learn(JObject reply)
    {
        foreach (var record in reply.DescendantsAndSelf().OfType<JObject>())
        {
            _records.Add(record);
            foreach (var property in record.Properties())
                if (property.Value is JValue { Type: JTokenType.String or JTokenType.Integer } value)
                {
                    if (!_words.TryGetValue(property.Name, out var words)) _words[property.Name] = words = [];
                    words.Add(value);
                }
        }
    }

    /// <summary>Names what belongs together, as an honest client would, and lies in one point or in none.</summary>
    JObject Claim(string op, ParameterInfo[] members)
    {
        var body = new JObject { ["op"] = op };
        var known = Enumerable.Range(0, 60).Select(_ => _records[_dice.Next(_records.Count)]).MaxBy(record => members.Count(member => Find(record, member.Name!) is not null))!;
        foreach (var member in members) body[member.Name!] = !member.ParameterType.IsArray && Find(known, member.Name!) is { } word ? word : Invent(member.Name!, member.ParameterType);
        if (members.Length == 0 || _dice.Next(2) == 0) return body;
        var wrong = members[_dice.Next(members.Length)];
        if (_dice.Next(4) == 0) body.Remove(wrong.Name!);
        else body[wrong.Name!] = _dice.Next(2) == 0 ? Strange[_dice.Next(Strange.Length)] : Invent(wrong.Name!, wrong.ParameterType);
        return body;
    }

    /// <summary>An "itemGid" is the "gId" of something.</summary>
    static JToken? Find(JObject record, string name) => record.Properties().FirstOrDefault(own => own.Value is JValue { Type: not JTokenType.Null } && $"{own.Value}" != ""
        && (own.Name == name || own.Name == "gId" && name.EndsWith("Gid", StringComparison.Ordinal)))?.Value;

    JToken Invent(string name, Type type) =>
        type.IsArray ? new JArray(Enumerable.Range(0, Math.Max(0, _dice.Next(8) - 4)).Select(_ => Invent(name, type.GetElementType()!)))
        : type == typeof(bool) ? _dice.Next(2) == 0
        : type == typeof(int) ? _dice.Next(4) == 0 ? _dice.Next(-2, 200) : 1
        : type != typeof(string) ? new JObject()
        : _words.TryGetValue(name, out var words) ? words[_dice.Next(words.Count)] : "1";
}
