using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town.Server;

/// <summary>Everything that all players share: the accounts, the rules, the clock. Only used while its lock is held.</summary>
public sealed class World : IDisposable
{
    /// <summary>How the ids of accounts and guilds begin.</summary>
    const string ACCOUNT = IdPrefix.PLAYER + "1-", GUILD = IdPrefix.GUILD + "1-";

    const int LONGEST_TICKET = 100;

    readonly ServerOptions _options;
    readonly Dictionary<string, Account> _accounts = [];
    readonly Dictionary<string, Guild> _guilds = [];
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
        CompareTickets();
        _clock = new(options.Clock, Shared, LastLogin);
        _today = Today;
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
        return _tables.TryGetValue(key, out var tables) ? tables : _tables[key] = new(table => TextsOf(table, changes), Log);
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

    /// <summary>A number that is new each day, for whatever happens once a day. <see cref="MidnightOf"/> counts differently.</summary>
    public int Today => NextMidnight / DAY;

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

    /// <summary>Returns the account with this id, or null if there is none.</summary>
    public Account? Find(string id)
    {
        if (_accounts.TryGetValue(id, out var account)) return account;
        if (!id.StartsWith(ACCOUNT, StringComparison.Ordinal) || !Store.Has(id)) return null;
        account = _accounts[id] = new(this, id);
        if (Store.HasGaps) account.State.Damaged++; // perhaps something of this player's
        return account;
    }

    /// <summary>Returns the account that a ticket opens. On the first visit it is made, and fitted out as the ticket says.</summary>
    public Account Open(string ticket)
    {
        if (ticket.Length > LONGEST_TICKET) throw new RefusedException(ErrorCodes.WRONG_TICKET);
        var accounts = Shared.Get<Passports>().accounts;
        if ((accounts.TryGetValue(ticket, out string? id) ? Find(id) : null) is not { } account)
        {
            id = accounts[ticket] = FreeId(ACCOUNT, accounts.Count);
            account = _accounts[id] = new(this, id);
        }
        if (account.Record.gId != "") return account;
        account.Get<Passport>().ticket = ticket; // the player is new, or their record can't be read any more
        PreparedAttribute.Prepare(account, ticket);
        return account;
    }

    /// <summary>All players who have ever logged in, the first one first.</summary>
    internal IEnumerable<Account> Players =>
        [.. Shared.Get<Passports>().accounts.Where(static passport => !Townspeople.IsOne(passport.Key))
            .Select(passport => Find(passport.Value)).OfType<Account>().Where(static account => account.Record.lastLoginTime > 0)];

    int LastLogin() => Players.Select(static account => account.Record.lastLoginTime).DefaultIfEmpty().Max();

    /// <summary>Both the list of tickets and the accounts know which ticket opens which account. What one of them has lost is restored from
    /// the other, so that players always find their own account again.</summary>
    void CompareTickets()
    {
        var accounts = Shared.Get<Passports>().accounts;
        var own = Store.ReadAll(State.NameOf(typeof(Passport)));
        foreach (var (id, passport) in own)
            if (Json.Read<Passport>(passport) is { ticket: not "" } known) accounts.TryAdd(known.ticket, id);
        foreach (var (ticket, id) in accounts)
            if (!own.ContainsKey(id)) Find(id)?.Get<Passport>().ticket = ticket;
    }

    /// <summary>Returns an id for which nothing is saved yet, whatever the lists say.</summary>
    string FreeId(string kind, int first) =>
        Enumerable.Range(1000 + first, int.MaxValue / 2).Select(number => $"{kind}{number}")
            .First(id => !_accounts.ContainsKey(id) && !_guilds.ContainsKey(id) && !Store.Has(id));

    public Guild? FindGuild(string id) =>
        _guilds.TryGetValue(id, out var guild) ? guild
        : Shared.Get<GuildBook>().ids.Contains(id) ? _guilds[id] = new(this, id)
        : null;

    /// <summary>All guilds that still exist, the oldest first.</summary>
    public IEnumerable<Guild> Guilds => [.. Shared.Get<GuildBook>().ids.Select(FindGuild).OfType<Guild>()];

    public Guild CreateGuild()
    {
        var book = Shared.Get<GuildBook>();
        string id = FreeId(GUILD, book.founded++);
        book.ids.Add(id);
        return _guilds[id] = new(this, id);
    }

    public void Dissolve(Guild guild)
    {
        foreach (var member in guild.Members) guild.Remove(member);
        Shared.Get<GuildBook>().ids.Remove(guild.Id);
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
        bool newDay = _today != Today;
        _today = Today;
        foreach (var connection in Connections)
        {
            connection.Beat();
            if (connection is not { IsClosed: false, Account: { } account }) continue;
            if (newDay) account.Push("resetAt0");
            EverySecondAttribute.Run(account);
        }
        if (_options.HasHabits && Connections.Any(static connection => !connection.IsClosed)) HabitAttribute.Run(this);
    }

    IEnumerable<string> TextsOf(string table, string[] changes) =>
        from change in (string[])["", .. changes]
        let file = Path.Combine(_options.Content, "Template", $"{table}{change}.json")
        where File.Exists(file)
        select File.ReadAllText(file);

    /// <summary>The guilds that still exist, and how many were ever founded.</summary>
    [Kept("Town.Server.World+CircleBook")]
    sealed class GuildBook
    {
        public int founded;
        public List<string> ids = [];
    }

    /// <summary>Which ticket opens which account.</summary>
    [Kept("Town.Server.World+Passports")]
    sealed class Passports
    {
        public Dictionary<string, string> accounts = [];
    }
}
