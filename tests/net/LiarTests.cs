/*
 * Lets a Liar send made-up requests for an account and checks what they leave behind. Lie first
 * learns from a second account, the victim, and then from the account under test, so that claims
 * can name other people's things. Rounds of claims follow, in which each gain is tried again to
 * see whether it dries up, and then overlong texts. At the end it checks the saved data, the
 * books, the victim's worth and the stocks, and enters the account once more.
 */
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Town.Server;

namespace Town.Tests;

/// <summary>Fuzzing by a client that lies: it sends every request with wrong types, strange numbers and other people's things,
/// twice at once and in any order.</summary>
[Trait("Category", "Slow")]
public sealed class LiarTests : GameTest
{
    /// <summary>
    /// A claim that pays is repeated AGAIN times to use up what was due, and AGAIN times more to
    /// see whether it still pays.
    /// </summary>
    const int ROUNDS = 30, AGAIN = 12;

    /// <summary>The worth of a point of pep, which may have come back meanwhile.</summary>
    const int BREATH = 3;

    /// <summary>
    /// These patterns are searched for anywhere in the name of a request, with upper and lower case
    /// told apart. The pattern "^guild(?!.*Mine)" takes the guild requests without "Mine", which
    /// this one includes.
    /// </summary>
    const string DREAMS = "guild.*Mine|Whirlpool|huntingAttribute|StarPlate";

    /// <summary>A text so long that the server must never keep it.</summary>
    static readonly string Novel = string.Concat(Enumerable.Repeat("once upon a time ", 2000));

    /// <summary>
    /// Both fields are set anew by Lie and share one random sequence, so a seed makes the same
    /// choices as long as the replies are the same.
    /// </summary>
    Liar _liar = null!;
    Random _dice = new();

    public LiarTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Whatever_a_client_claims_the_server_holds_and_gives_nothing_for_nothing() => Lie("gallery", 16);

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(RandomGame.Seeds), 0, MemberType = typeof(RandomGame))]
    public void Whatever_anybody_claims_the_server_holds(int seed) => Lie(RandomGame.AccountOf(seed), seed);

    /// <summary>Does the same with accounts for which certain events are on, or have ended.</summary>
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
    public void Whatever_a_client_claims_about_a_single_feature_the_server_holds(string account, string about) =>
        Lie(account, account.Length, about);

    /// <summary>
    /// An empty pattern matches every request. The tests of single features use the length of the
    /// account's name as their seed, such as 4 for "maze".
    /// </summary>
    void Lie(string account, int seed, string about = "")
    {
        _dice = new(seed);
        _liar = new(_dice, Ask);
        Enter(account == "trade" ? "freight" : "trade");
        // Claim draws from the records learned so far and would fail on an empty list, so looking
        // around has to come first.
        _liar.LookAround(Account.Record.currentMapId);
        // Account means whoever has entered last, so the victim must be held on to before the next
        // Enter.
        var victim = Account;
        int owned = Account.Worth();
        Enter(account);
        _liar.LookAround(Account.Record.currentMapId);
        var requests = Liar.Requests.Where(request => Regex.IsMatch(request.Op, about)).ToArray();
        var springs = new List<string>();
        for (int round = 0; round < ROUNDS; round++)
            foreach (var (op, members) in requests)
            {
                var body = _liar.Claim(op, members);
                int before = Account.Worth();
                // About one request in eight is sent twice without waiting for the first reply, so
                // that the two can overlap in the server.
                if (_dice.Next(8) == 0) moduleNet.SendAsync(body, skipErr: false).Forget();
                var reply = Ask(body);
                // A refusal is a fine answer to a lie; only a failure inside the server is not.
                Assert.True((int)reply["err"]! != ErrorCodes.SERVER,
                    $"{body.ToString(Formatting.None)}\n{string.Join('\n', ServerLog.TakeLast(1))}");
                if ((int)reply["err"]! != 0) continue;
                _liar.Learn(reply);
                if (Account.Worth() <= before) continue;
                for (int i = 0; i < AGAIN; i++) Ask(body);
                int worth = Account.Worth();
                for (int i = 0; i < AGAIN; i++) Ask(body);
                // If the first dozen repeats bring the worth to 150, then 153 after the second
                // dozen passes as regained pep, while 154 is noted as a spring of 4.
                if (Account.Worth() > worth + BREATH) springs.Add($"{Account.Worth() - worth} for {body.ToString(Formatting.None)}");
            }
        foreach (var (op, members) in Enumerable.Repeat(requests, 3).SelectMany(static all => all))
            foreach (var member in members)
            {
                // GetElementType is null for anything but an array, so this keeps strings and
                // arrays of strings.
                if ((member.ParameterType.GetElementType() ?? member.ParameterType) != typeof(string)) continue;
                var body = _liar.Claim(op, members);
                body[member.Name!] = member.ParameterType.IsArray ? new JArray(Novel) : Novel;
                // The reply doesn't matter here, as PartsWith looks for the text in what was
                // saved.
                Ask(body);
            }
        Assert.Equal([], PartsWith(Novel));
        Assert.Equal([], springs);
        Assert.Equal(Books.Kept(Account).Order(), Books.Told.Order());
        // The victim may have gained meanwhile, but must not have lost.
        Assert.True(victim.Worth() >= owned, $"somebody else has lost {owned - victim.Worth()}");
        Assert.DoesNotContain(Account.Stacks, static stack => stack.stack < 0);
        Assert.DoesNotContain(Account.StoredBuildings, static stock => stock.amount < 0);
        Enter(account);
        LoadMap(1); // it is still an account that one can play
    }

    /// <summary>Lists the saved parts that contain a text.</summary>
    List<string> PartsWith(string text)
    {
        string copy = Path.Combine(Folders.Home, "look.db"); // nobody else may open the server's own
        Server.World.Ledger.Save();
        // With a write-ahead log, the latest changes may be only in the "-wal" file, so the
        // database alone could miss them. Save comes first for the same reason: what is only in
        // memory can't be found.
        foreach (string end in (string[])["", "-wal"])
            File.Copy(Path.Combine(Folders.Home, "server.db" + end), copy + end, overwrite: true);
        // Without pooling the copy is really closed at the end, and the next call can overwrite
        // it.
        using var file = new SqliteConnection($"Data Source={copy};Pooling=False");
        file.Open();
        using var command = file.CreateCommand();
        // The text is looked for as it stands in the JSON. That works for Novel, whose letters and
        // spaces need no escaping; a text with quotes would not be found.
        command.CommandText = "SELECT owner || ' ' || part FROM state WHERE instr(json, $1)";
        command.Parameters.AddWithValue("$1", text);
        using var rows = command.ExecuteReader();
        List<string> parts = [];
        while (rows.Read()) parts.Add(rows.GetString(0));
        return parts;
    }

    /// <summary>
    /// Replies with an err are wanted here, too, since Lie judges them itself. The Liar learns
    /// through this same method.
    /// </summary>
    JObject Ask(JObject body) => Wait(moduleNet.SendAsync(body, skipErr: false), what: body.ToString(Formatting.None))!;
}
