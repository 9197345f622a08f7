using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town.Server;

/// <summary>Everything that all players share: the rules, the clock, the connections. Only used while its lock is held.
/// <see cref="Accounts"/> and <see cref="GuildBook"/> find whoever lives in it.</summary>
public sealed class World : IDisposable
{
    readonly ServerOptions _options;
    readonly Dictionary<string, Tables> _tables = [];
    readonly HashSet<(Type Table, string Id)> _gone = [];
    readonly TownClock _clock;
    readonly ITimer _heartbeat;
    readonly Random _dice = new();
    int _today;

    public World(ServerOptions options)
    {
        _options = options;
        Store = new(Path.Combine(options.Home, "server.db"), Log, options.IsDiskFull);
        Ledger = new(Store, Log, TellAll, options.Watch);
        Shared = Ledger.Open("");
        Tables = new(table => TextsOf(table, []), Log);
        Maps = options.Maps ?? new(options.Content);
        Speech = new(options.Content);
        NoteUnclaimed();
        this.CompareTickets();
        _clock = new(options.Clock, Shared, this.LastLogin);
        IsNewDay(ref _today); // the day on which the server starts isn't announced
        _heartbeat = options.Clock.CreateTimer(_ => Beat(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
    }

    public Lock Lock { get; } = new();

    /// <summary>The tables of rules, the same that the client reads.</summary>
    public Tables Tables { get; }

    /// <summary>Returns the tables for accounts that take part in these tests.</summary>
    internal Tables TablesFor(IReadOnlyCollection<RespGameInit.ABTestData> tests)
    {
        if (tests.Count == 0) return Tables;
        string[] changes = [.. tests.Select(static test => $"_{test.tplId}_{test.groupId}")];
        string key = string.Concat(changes);
        return _tables.GetOrAdd(key, _ => new(table => TextsOf(table, changes), Log));
    }

    public MapFiles Maps { get; }

    public Speech Speech { get; }

    public string Content => _options.Content;

    /// <summary>Published versions of the content, for clients that have older ones.</summary>
    public string Releases => Path.Combine(_options.Home, "releases");

    public LoginKeys Keys { get; } = new();

    internal Store Store { get; }

    /// <summary>Changes and saves what everybody has.</summary>
    public Ledger Ledger { get; }

    /// <summary>State that belongs to no single account.</summary>
    public State Shared { get; }

    /// <summary>The accounts and guilds that anybody has asked for since the server started, by id.</summary>
    internal Dictionary<string, Owner> Owners { get; } = [];

    public TimeProvider Clock => _options.Clock;

    /// <summary>The source of everything random.</summary>
    public Random Dice([CallerFilePath] string file = "") => _options.Dice?.Invoke(file) ?? _dice;

    /// <summary>Added to the clock by testers who don't want to wait.</summary>
    public TimeSpan Ahead { get; set; }

    public DateTimeOffset Time => _clock.Now + Ahead;

    public int Now => (int)Time.ToUnixTimeSeconds();

    /// <inheritdoc cref="TownClock.TimeZoneOffset"/>
    public int TimeZoneOffset => _clock.TimeZoneOffset;

    /// <summary>The local time of the town.</summary>
    public DateTime WallTime => Time.AddMinutes(-TimeZoneOffset).DateTime;

    /// <summary>When the next day of this town begins.</summary>
    public int NextMidnight => MidnightOf(Days.Of(Now, TimeZoneOffset * MINUTE) + 1);

    /// <summary>Returns when a day begins in this town. Days are counted from 1 January 1970.</summary>
    public int MidnightOf(int day) => Days.Begin(day, TimeZoneOffset * MINUTE);

    /// <summary>Whether a day has begun since the last call with this field, for whatever happens once a day.</summary>
    /// <param name="last">Remembers the day in a count of its own: saved towns have it.</param>
    public bool IsNewDay(ref int last)
    {
        int today = NextMidnight / DAY;
        if (last >= today) return false; // after a crash, the town may live through its last minute again
        last = today;
        return true;
    }

    /// <summary>All connections, the latest last. A closed one stays in the list until the next one is added.</summary>
    public IReadOnlyList<GameConnection> Connections { get; private set; } = [];

    /// <summary>Whether it is now between two dates of a table, each with or without a time. The last day counts to its end.</summary>
    public bool IsBetween(string start, string end) =>
        Seasons.Times(Now, TimeZoneOffset * MINUTE, start, end) is var (from, to) && from < Now && Now < to;

    /// <summary>Writes a line into the log. If that fails, everything goes on.</summary>
    public void Log(string text)
    {
        try { _options.Log(text); }
        catch (Exception failure) when (failure is IOException or ObjectDisposedException) { }
    }

    /// <summary>Logs, once for each row, that saved towns name it though its table no longer has it.</summary>
    internal void NoteGone(Type table, object? id)
    {
        if (_gone.Add((table, $"{id}")))
            Log($"{table.GetCustomAttribute<TableAttribute>()!.Name} no longer has \"{id}\", which a saved town names");
    }

    /// <summary>Logs what is saved but belongs to no class any more. It stays, in case somebody has changed a name by mistake.</summary>
    void NoteUnclaimed()
    {
        string[] rest = [.. Store.Parts.Except(State.Names)];
        if (rest is not []) Log($"no class uses these parts of the saved town any more, but they are kept: {string.Join(", ", rest)}");
    }

    public bool IsForTesters => _options.ForTesters;

    /// <summary>The key with which testers sign their requests. It stands in "debug.json" beside the state, where the client reads it, too.
    /// Empty if there is none.</summary>
    public string TestersKey
    {
        get
        {
            string file = Path.Combine(_options.Home, "debug.json");
            try
            {
                return File.Exists(file) && (string?)Json.Parse(File.ReadAllText(file))["gmKey"] is { } key && TesterSign.IsKey(key)
                    ? key
                    : "";
            }
            catch (Newtonsoft.Json.JsonException) { return ""; }
        }
    }

    void TellAll(string notice)
    {
        foreach (var connection in Connections)
            if (!connection.IsClosed) connection.Account?.Notify(notice);
    }

    /// <summary>For tests: whether the disk is full.</summary>
    public bool IsDiskFull { set => Store.IsFull = value; }

    /// <summary>For tests: whether reading and writing fail.</summary>
    public bool IsDiskBroken { set => Store.IsBroken = value; }

    /// <inheritdoc cref="Ledger.Tell"/>
    internal void Tell(Action tell)
    {
        lock (Lock) Ledger.Tell(tell);
    }

    public void CloseAll()
    {
        lock (Lock)
            foreach (var connection in Connections) connection.Close();
    }

    public void Dispose()
    {
        _heartbeat.Dispose();
        lock (Lock)
        {
            _clock.Keep(Time, atOnce: true);
            Ledger.Save();
            Store.Dispose();
        }
    }

    internal void Add(GameConnection connection)
    {
        lock (Lock) Connections = [.. Connections.Where(static other => !other.IsClosed), connection];
    }

    /// <summary>Once a second: saves what has changed and lets time pass in the town.</summary>
    void Beat()
    {
        lock (Lock)
        {
            _clock.Keep(Time);
            Ledger.Beat(GoOn);
        }
    }

    /// <summary>Checks whether silent clients are still there, begins a new day at midnight, and runs what happens every second.</summary>
    void GoOn()
    {
        bool newDay = IsNewDay(ref _today);
        foreach (var connection in Connections)
        {
            connection.Beat();
            if (connection is not { IsClosed: false, Account: { } account }) continue;
            if (newDay) account.Push(new RespNewDay());
            EverySecondAttribute.Run(account);
        }
        if (_options.HasHabits && Connections.Any(static connection => !connection.IsClosed)) HabitAttribute.Run(this);
    }

    IEnumerable<string> TextsOf(string table, string[] changes) =>
        from change in (string[])["", .. changes]
        let file = Path.Combine(_options.Content, "Template", $"{table}{change}.json")
        where File.Exists(file)
        select File.ReadAllText(file);
}
