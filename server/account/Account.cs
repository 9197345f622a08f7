namespace Town.Server;

/// <summary>One player: the state that features keep, and the connection while the player is online.</summary>
public sealed class Account : Owner
{
    Tables? _tables;

    internal Account(World world, string id) : base(world, id) { }

    public GameConnection? Connection { get; internal set; }

    /// <summary>The ticket with which the account was first opened.</summary>
    internal string Ticket => field ??= Get<Passport>().ticket;

    /// <summary>The tables of rules that apply to this player.</summary>
    public Tables Tables => _tables ??= World.TablesFor(Get<Tests>().list);
    public GameSettings Settings => Tables.Settings;
    public int Now => World.Now;

    /// <summary>What the player's clock may still show: it is up to a second behind. Buffs and hired workers last until then.</summary>
    public int PlayersNow => Now - 1;

    /// <summary>Returns the row with this id. Refuses the request if there is none.</summary>
    public T Need<T>(object? id) where T : class => Tables.Row<T>(id) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns the row that something saved names, or null if somebody has removed it since. The log says so, and the caller goes
    /// on without it: a refusal would come back with every request, and lock the player out.</summary>
    public T? Recall<T>(object? id) where T : class
    {
        var row = Tables.Row<T>(id);
        if (row is null) World.NoteGone(typeof(T), id);
        return row;
    }

    /// <summary>Level, stamina, name and the like, as "gameInit" sends them.</summary>
    public RespGameInit.Account Record => Get<RespGameInit.Account>();

    /// <summary>The player's language, or that of the town until the client has sent its own.</summary>
    public LanguageEnum Language => Record.lang.ToInt() is > 0 and var own
        ? (LanguageEnum)own : World.Shared.Get<Townspeople.Tongue>().language;

    /// <summary>Returns a text of the server in the player's language.</summary>
    public string Text(string key) => World.Speech.Text(Language, key);

    string[]? _seenOrders;

    /// <summary>Notes what the ships want in a town that the player visits.</summary>
    internal void See(RespCommon.OrderShipData? ship, FreighterData[] freighters) =>
        _seenOrders = [ship?.orderTplId ?? "", .. freighters.Select(static freighter => Json.Write(freighter.order))];

    /// <summary>Whether a ship still wants what the player has seen on the last visit: another may have come since. Also true if the server
    /// was started again meanwhile, and doesn't know.</summary>
    internal bool HasSeen(string order) => _seenOrders?.Contains(order) != false;

    /// <summary>What the player has done so far, in numbers. Each feature counts its own.</summary>
    public RespCommon.AccountStatisticsData Figures => Get<RespCommon.AccountStatisticsData>();

    /// <summary>Lets the player take part in a test: for its groups some rows of the tables are different.</summary>
    public void Join(string test, int group)
    {
        Get<Tests>().list.Add(new() { tplId = test, groupId = group });
        _tables = null;
    }

    /// <summary>Tells the client of a change. What a request changes is pushed before its reply goes out.</summary>
    /// <param name="news">A record with [Pushed("name")].</param>
    /// <param name="op">Only needed if the record has several names.</param>
    public void Push<T>(T news, string? op = null) where T : class
    {
        var mark = PushedAttribute.Of<T>(op);
        Connection?.Send(mark.Op, 0, mark.InData ? new { data = news } : mark.Partial ? Wire.Changes(news) : news);
    }
}

/// <summary>The ticket that opens an account.</summary>
[Kept("Town.Server.Passport")]
sealed class Passport
{
    public string ticket = "";
}

/// <summary>The A/B tests that an account takes part in.</summary>
[Kept("Town.Server.Tests")]
sealed class Tests
{
    public List<RespGameInit.ABTestData> list = [];
}
