using System.Text;
using Microsoft.Data.Sqlite;
using Town.Server;

namespace Town.Tests;

/// <summary>Whatever happens to the server's files, players find their own towns again, and never somebody else's.</summary>
public sealed class DamageTests : IDisposable
{
    const int PLAYERS = 60, PAGE = 4096;

    readonly string _home = Directory.CreateTempSubdirectory("town").FullName;
    readonly SteppedClock _clock = new();
    readonly List<string> _log = [];
    readonly Dictionary<string, byte[]> _files;

    /// <summary>Makes a town as a killed server leaves it: the latest changes are only in the journals.</summary>
    public DamageTests()
    {
        using (var world = Start())
            for (int i = 0; i < PLAYERS; i++) Play(world, i, 0);
        using (var world = Start())
        {
            for (int i = 0; i < PLAYERS; i += 3) Play(world, i, 1);
            _files = Read("server.db*");
        }
        Assert.Equal(4, _files.Count);
    }

    static void Play(World world, int player, int round)
    {
        var account = world.Open($"new#{player}");
        account.Record.name = NameOf(player, round);
        account.Figures.composeTimes = player;
        world.Ledger.Save();
    }

    Dictionary<string, byte[]> Read(string pattern) =>
        Directory.GetFiles(_home, pattern).Where(static file => !file.EndsWith("-shm", StringComparison.Ordinal))
            .ToDictionary(static file => file, File.ReadAllBytes);

    /// <summary>Returns the name of a player. Some fill a line, some many pages of the file.</summary>
    static string NameOf(int player, int round) => string.Concat(Enumerable.Repeat($"{player}.{round} ", 1 + player * player));

    public static TheoryData<int> Seeds => RandomGame.Seeds(20);

    [Theory]
    [MemberData(nameof(Seeds))]
    public void One_damaged_file_costs_nobody_anything(int seed)
    {
        var dice = new Random(seed);
        Assert.Equal([], Lost(_files, dice.GetItems([.. _files.Keys.Order()], 1)[0], dice));
    }

    [Fact]
    public void What_goes_bad_while_the_server_runs_is_whole_in_the_copy()
    {
        string path = Path.Combine(_home, "server.db"), longName = new('x', 4 << 20); // more than SQLite keeps in memory
        using (var first = Start()) first.Open("new").Record.name = longName;
        using var world = Start();
        Assert.Equal(longName, world.Open("new").Record.name);
        string name = NameOf(50, 0);
        File.WriteAllText(path, File.ReadAllText(path, Encoding.Latin1).Replace(name[..20], new('\0', 20)), Encoding.Latin1);
        Assert.Equal(name, world.Open("new#50").Record.name);
    }

    [Theory]
    [InlineData("server.db")]
    [InlineData("server.db.copy")]
    public void Pages_that_go_bad_while_the_server_runs_cost_nobody_anything(string name)
    {
        using (var world = Start())
        {
            world.Open("new").Record.name = new('x', 4 << 20); // more than SQLite keeps in memory
            world.Ledger.Save();
            string path = Path.Combine(_home, name);
            File.WriteAllBytes(path, new byte[new FileInfo(path).Length]);
            for (int i = 0; i < PLAYERS; i++) Play(world, i, 2);
            Assert.False(world.Ledger.CannotKeep);
        }
        using var next = Start();
        Assert.All(Enumerable.Range(0, PLAYERS), i => Assert.Equal(NameOf(i, 2), next.Open($"new#{i}").Record.name));
    }

    /// <summary>Without room, what is missing in one file can't be copied from the other, and players who came in now would start
    /// over.</summary>
    [Theory]
    [InlineData("damaged")]
    [InlineData("gone")]
    public void Nobody_comes_into_a_damaged_town_until_there_is_room_to_mend_it(string state)
    {
        string path = Path.Combine(_home, "server.db");
        if (state == "gone") File.Delete(path);
        else File.WriteAllBytes(path, new byte[new FileInfo(path).Length]);
        for (int time = 1; time <= 2; time++) Assert.Throws<SqliteException>(() => Start(isDiskFull: true).Dispose());
        using var world = Start();
        Assert.All(Enumerable.Range(0, PLAYERS), i => Assert.Equal(NameOf(i, i % 3 == 0 ? 1 : 0), world.Open($"new#{i}").Record.name));
    }

    /// <summary>Towns from before there were copies and seals have only one file.</summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("a page", 20)]
    [InlineData("its head", int.MaxValue)]
    public void An_older_town_keeps_whatever_can_be_read(string damage, int most)
    {
        string path = MakeOld("DELETE FROM state WHERE part LIKE '%Passport'");
        byte[] content = File.ReadAllBytes(path);
        int offset = damage == "a page" ? content.Length / PAGE / 2 * PAGE : 0;
        while (content[offset] == 0) offset += PAGE; // only holds the rest of a long text, where nobody would notice
        if (damage != "") content.AsSpan(offset, PAGE).Clear();
        for (int time = 1; time <= 2; time++)
        {
            string[] lost = Lost(new() { [path] = content }, "", new());
            Assert.InRange(lost.Length, 0, most);
            Assert.All(lost, static one => Assert.Matches("^(server.nameless|.* 0)$", one)); // it starts over, and isn't somebody else's
            Assert.Equal(damage != "", File.Exists(path + ".damaged"));
        }
    }

    [Fact]
    public void A_part_that_makes_no_sense_begins_anew_and_is_kept_aside()
    {
        for (int time = 1; time <= 2; time++)
        {
            MakeOld(
                "UPDATE state SET json = 'rubbish' || json WHERE part LIKE '%AccountStatisticsData' AND owner LIKE '%1007'");
            using var world = Start();
            var account = world.Open("new#7");
            Assert.Equal((0, 1, NameOf(7, 0)), (account.Figures.composeTimes, account.State.Damaged, account.Record.name));
            account.Figures.composeTimes = time;
            Assert.Contains(_log, line => line.Contains($"damaged {time}", StringComparison.Ordinal));
        }
    }

    /// <summary>This holds whether the server ended or was killed since, and even if the saved file is from before files had
    /// marks.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_saved_file_that_is_put_back_counts_alone(bool wasKilled, bool isOld)
    {
        string path = Path.Combine(_home, "server.db");
        if (isOld)
        {
            using var file = new SqliteConnection($"Data Source={path};Pooling=False");
            file.Open();
            using var forget = file.CreateCommand();
            forget.CommandText = "PRAGMA user_version = 0; PRAGMA application_id = 0";
            forget.ExecuteNonQuery();
        }
        byte[] saved = File.ReadAllBytes(path);
        Dictionary<string, byte[]> later;
        using (var world = Start())
        {
            for (int i = 0; i <= PLAYERS; i++) Play(world, i, 2);
            later = Read("server.db*");
        }
        if (wasKilled) foreach (var (file, content) in later) File.WriteAllBytes(file, content);
        File.WriteAllBytes(path, saved);
        for (int time = 1; time <= 2; time++)
        {
            if (time == 2) File.Delete(path); // the copy knows the same
            using var world = Start();
            Assert.All(Enumerable.Range(0, PLAYERS), i => Assert.Equal(NameOf(i, i % 3 == 0 ? 1 : 0), world.Open($"new#{i}").Record.name));
            Assert.NotEqual(NameOf(PLAYERS, 2), world.Open($"new#{PLAYERS}").Record.name);
        }
    }

    /// <summary>Turns the file into one of an earlier server, with another change on top, and returns its path.</summary>
    string MakeOld(string change)
    {
        string path = Path.Combine(_home, "server.db");
        using (var file = new SqliteConnection($"Data Source={path};Pooling=False"))
        {
            file.Open();
            using var command = file.CreateCommand();
            command.CommandText = $"ALTER TABLE state DROP seal; ALTER TABLE state DROP turn; {change}; VACUUM";
            command.ExecuteNonQuery();
        }
        File.Delete(path + ".copy");
        return path;
    }

    /// <summary>Damages one of the files, starts the server, and returns what players have lost.</summary>
    string[] Lost(Dictionary<string, byte[]> files, string victim, Random dice)
    {
        foreach (string old in Directory.GetFiles(_home, "server.db*")
                .Where(static file => !file.Contains("damaged", StringComparison.Ordinal)))
            File.Delete(old);
        foreach (var (file, content) in files) File.WriteAllBytes(file, file == victim ? Damage(content, dice) : content);
        using var world = Start();
        Account[] players = [.. Enumerable.Range(0, PLAYERS).Select(i => world.Open($"new#{i}"))];
        Assert.Equal(PLAYERS, players.Distinct().Count());
        Assert.DoesNotContain(world.Open("level8"), players);
        return
        [
            .. players.Index().Where(static player => player.Item.Record.name != NameOf(player.Index, player.Index % 3 == 0 ? 1 : 0))
                .Select(static player => player.Item.Record.name.Split(' ')[0]),
            .. players.Index().Where(static player => player.Item.Figures.composeTimes != player.Index)
                .Select(static player => $"{player.Index} {player.Item.Figures.composeTimes}")
        ];
    }

    /// <summary>Fills a part with other bytes or with zeros, or cuts off the end.</summary>
    static byte[] Damage(byte[] content, Random dice)
    {
        int start = dice.Next(5) == 0 ? dice.Next(100) : dice.Next(content.Length), kind = dice.Next(4);
        if (kind == 0) return content[..start];
        byte[] damaged = [.. content];
        var hole = damaged.AsSpan(start, Math.Min(kind == 1 ? 1 : dice.Next(1, 10_000), damaged.Length - start));
        if (kind == 2) hole.Clear();
        else dice.NextBytes(hole);
        return damaged;
    }

    public void Dispose() => Directory.Delete(_home, recursive: true);

    World Start(bool isDiskFull = false) => new(new(_home) { Clock = _clock, Log = _log.Add, IsDiskFull = isDiskFull });
}
