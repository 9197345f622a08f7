namespace Town.Server;

/// <summary>One player: the state that features keep, and the connection while the player is there.</summary>
public sealed class Account
{
    Tables? _tables;

    internal Account(World world, Store store, string id) => (World, Id, State) = (world, id, new(store, id));

    public World World { get; }
    public string Id { get; }
    public State State { get; }
    public GameConnection? Connection { get; internal set; }

    /// <summary>With which it was opened first.</summary>
    internal string Ticket => field ??= Get<Passport>().ticket;

    /// <summary>The rules that hold for this player.</summary>
    public Tables Tables => _tables ??= World.TablesFor(Get<Tests>().list);
    public int Now => World.Now;

    /// <summary>What the player's clock may still show: it is up to a second behind. So long he sees what was lent to him.</summary>
    public int PlayersNow => Now - 1;

    /// <summary>A row that the request can't do without: it is refused where there is none.</summary>
    public T Need<T>(object? id) where T : class => Tables.Row<T>(id) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Level, stamina, name: what "gameInit" tells.</summary>
    public RespGameInit.Account Record => Get<RespGameInit.Account>();

    /// <summary>That of the town until the client has told its own.</summary>
    public LanguageEnum Language => Record.lang.ToInt() is > 0 and var own
        ? (LanguageEnum)own : World.Shared.Get<Townspeople.Tongue>().language;

    /// <summary>A text of the server in the player's language.</summary>
    public string Say(string key) => World.Speech.Say(Language, key);

    /// <summary>What the player has done so far. Whoever knows of it counts on.</summary>
    public RespCommon.AccountStatisticsData Figures => Get<RespCommon.AccountStatisticsData>();

    /// <summary>Lets the player take part in a test: some rows of the rules are other ones for its groups.</summary>
    public void Join(string test, int group)
    {
        Get<Tests>().list.Add(new() { tplId = test, groupId = group });
        _tables = null;
    }

    public T Get<T>() where T : class, new() => State.Get<T>();

    /// <summary>Tells the client of a change. What a request changes is pushed before its reply goes out.</summary>
    public void Push(string op, object? body = null) => Connection?.Send(op, 0, body);
}

/// <summary>What opens an account.</summary>
sealed class Passport
{
    public string ticket = "";
}

/// <summary>The tests that an account takes part in.</summary>
sealed class Tests
{
    public List<RespGameInit.ABTestData> list = [];
}
