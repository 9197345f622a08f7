namespace Town.Server;

/// <summary>The other players: people whom the server makes up. They are real accounts, so cards, ranks and stalls know them at once.</summary>
public static class Townspeople
{
    const string TICKET = "townsperson";

    /// <summary>Faces that no player can have.</summary>
    const string NEIGHBOUR = "neighbour";

    static readonly string[] Names =
    [
        "Pip Thimble", "Dora Quill", "Otis Bramble", "Maud Lantern", "Fitch", "Ivy Pocket", "Ned Ladle", "Poppy Wick", "Old Tansy", "Rufus Moss",
        "Hattie Plum", "Basil Knot", "Greta Spoon", "Milo Drift", "Nan Pebble", "Toby Fudge", "Wren Carter", "Alma Button", "Jem Harbour", "Lottie Fern",
        "Silas Crumb", "Bea Hollow", "Gus Parsnip", "Fern Whistle", "Clem Barley", "Odd Marten", "Tess Kettle", "Abe Lintel", "Rosa Thatch", "Cob Miller",
        "Edie Sparrow", "Walt Puddle", "Una Cloud", "Perry Latch", "Dot Marrow", "Hugo Wimble", "Sal Driftwood", "Linus Peg", "Mab Teacup", "Joss Ember",
        "Vera Mittens", "Col Thicket", "Ada Nightcap", "Rolf Biscuit", "Minnow", "Tilly Sash", "Bert Cobble", "Queenie Oat", "Sid Lamplit", "Flora Yawn"
    ];

    /// <summary>Those who live a life of their own: they write, visit, ask and join.</summary>
    static readonly (string Name, int Level)[] Neighbours = [("Posy Latch", 24), ("阿灯", 19), ("Fern Tuttle", 16), ("小满", 12), ("Nod Bellows", 21), ("Pip Marrow", 9)];

    /// <summary>Numbers of neighbours begin here, behind all others.</summary>
    const int FIRST_NEIGHBOUR = 100_000;

    public const int POSY = 0, DENG = 1, FERN = 2, MAN = 3, NOD = 4, PIP = 5;

    public static int Count => Names.Length;

    public static int NeighbourCount => Neighbours.Length;

    public static Account Neighbour(World world, int who) => Of(world, FIRST_NEIGHBOUR + who);

    /// <summary>One of them, counted from 0. Who asks again meets the same person.</summary>
    public static Account Of(World world, int number) => world.Open($"{TICKET}#{number}");

    /// <summary>Null for who isn't one.</summary>
    internal static int? NumberOf(Account person) => IsOne(person.Ticket) ? person.Ticket[(TICKET.Length + 1)..].ToInt() : null;

    /// <summary>One who does nothing of his own accord.</summary>
    internal static bool IsQuiet(Account person) => NumberOf(person) is < FIRST_NEIGHBOUR;

    /// <summary>Nobody may log in as one.</summary>
    public static bool IsOne(string ticket) => ticket.StartsWith(TICKET, StringComparison.Ordinal);

    internal static bool IsOne(Account person) => NumberOf(person) is not null;

    [Prepared(TICKET)]
    static void Settle(Account account, int number)
    {
        string[] faces = [.. account.Tables.Sorted<TplAccountIcon>().Where(static row => row.logic != NEIGHBOUR).Select(static row => row.id)];
        account.Record.name = NameOf(number);
        account.Record.level = number < FIRST_NEIGHBOUR ? 4 + number * 7 % 16 : Neighbours[number - FIRST_NEIGHBOUR].Level;
        if (faces.Length > 0) account.Record.icon = faces[number % faces.Length];
        string[] own = [.. account.Tables.Sorted<TplAccountIcon>().Where(static row => row.logic == NEIGHBOUR).Select(static row => row.id)];
        var badges = account.Tables.Sorted<TplAccountBadge>();
        for (int i = 0; i < account.Record.level / 5 && badges.Length > 0; i++) CardRequests.Wear(account, badges[(number + 3 * i) % badges.Length].id);
        if (number >= FIRST_NEIGHBOUR && own.Length > 0) account.Record.icon = own[(number - FIRST_NEIGHBOUR) % own.Length];
        Remember(account.Figures, account.Record.level, 3 * account.Record.level + number % 9);
    }

    /// <summary>What somebody of that level has done in so many days.</summary>
    static void Remember(RespCommon.AccountStatisticsData life, int level, int days)
    {
        (life.giftSign, life.submitOrderBoard, life.composeTimes, life.finishOrderShip, life.hunting) = (days, 5 * days, 9 * days, days / 3, 14 * days);
        (life.totalAddMoney, life.totalConsumeStamina, life.normalMapNum, life.bomb) = (210 * days, 60 * days, 1 + level / 8, days / 2);
        (life.helpTimes, life.getLikeTimes, life.setLikeTimes, life.specialCollection) = (days / 2, days / 3, days / 4, level / 4);
    }

    /// <summary>Where more live than there are names, families mix.</summary>
    static string NameOf(int number) =>
        number >= FIRST_NEIGHBOUR ? Neighbours[number - FIRST_NEIGHBOUR].Name
        : number < Names.Length ? Names[number] : $"{Names[number % Names.Length].Split(' ')[0]} {Names[(number * 7 + 3) % Names.Length].Split(' ')[^1]}";
}
