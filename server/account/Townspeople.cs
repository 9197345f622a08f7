namespace Town.Server;

/// <summary>Bots: people whom the server makes up to keep a player company. They have real accounts, so cards, rankings and stalls
/// need no special case for them.</summary>
public static class Townspeople
{
    const string TICKET = "townsperson";

    /// <summary>Marks the faces that no player can have.</summary>
    const string NEIGHBOUR = "neighbour";

    /// <summary>Women have even numbers, men odd ones, so that names and faces agree.</summary>
    static readonly string[] Names =
    [
        "Dora Quill", "Pip Thimble", "Maud Lantern", "Otis Bramble", "Ivy Pocket", "Fitch", "Poppy Wick", "Ned Ladle", "Old Tansy",
        "Rufus Moss", "Hattie Plum", "Basil Knot", "Greta Spoon", "Milo Drift", "Nan Pebble", "Toby Fudge", "Wren Carter", "Jem Harbour",
        "Alma Button", "Silas Crumb", "Lottie Fern", "Gus Parsnip", "Bea Hollow", "Clem Barley", "Fern Whistle", "Odd Marten",
        "Tess Kettle", "Abe Lintel", "Rosa Thatch", "Cob Miller", "Edie Sparrow", "Walt Puddle", "Una Cloud", "Perry Latch", "Dot Marrow",
        "Hugo Wimble", "Sal Driftwood", "Linus Peg", "Mab Teacup", "Joss Ember", "Vera Mittens", "Col Thicket", "Ada Nightcap",
        "Rolf Biscuit", "Tilly Sash", "Minnow", "Queenie Oat", "Bert Cobble", "Flora Yawn", "Sid Lamplit"
    ];

    /// <summary>A Chinese name is one of these things, and behind it what one would call the person across the street.</summary>
    static readonly string[] Things =
    [
        "顶针", "羽笔", "荆条", "提灯", "口袋", "木勺", "灯芯", "艾草", "青苔", "梅子", "绳结", "漂木", "石子", "软糖", "马车", "纽扣", "港口", "蕨叶", "面包", "山谷", "萝卜", "口哨",
        "大麦", "貂毛", "水壶", "门楣", "茅草", "磨坊", "麻雀", "水坑", "云朵", "门闩", "南瓜", "钻子", "浮标", "夹子", "茶杯", "炭火", "手套", "灌木", "睡帽", "饼干", "鱼苗", "腰带",
        "卵石", "燕麦", "路灯", "哈欠", "风铃", "毛线"
    ];

    /// <summary>Their faces, each with the Chinese word for somebody who looks like that. Wick's face, 1002, is in both lists.</summary>
    static readonly (string Face, string Word)[]
        Women = [("1003", "姑娘"), ("1004", "小妹"), ("1008", "婆婆"), ("1009", "大姐"), ("1011", "大婶"), ("1012", "太太"), ("1002", "阿圆")],
        Men = [("1001", "小哥"), ("1005", "小弟"), ("1006", "大叔"), ("1007", "老爹"), ("1010", "先生"), ("1013", "老伯"), ("1002", "阿福")];

    /// <summary>Those who act of their own accord: they write letters, visit, ask for things and join in.</summary>
    static readonly (string Name, string Chinese, int Level)[] Neighbours = [("Posy Latch", "花环阿蔷", 24), ("阿灯", "阿灯", 19),
        ("Fern Tuttle", "蕨叶大婶", 16), ("小满", "小满", 12), ("Nod Bellows", "风箱老诺", 21), ("Pip Marrow", "葫芦小皮", 9)];

    /// <summary>The language spoken in the town, see <see cref="Speak"/>.</summary>
    [Kept("Town.Server.Townspeople+Tongue")]
    public sealed class Tongue
    {
        public LanguageEnum language = LanguageEnum.en;
    }

    /// <summary>The town changes to this language, unless somebody who is there reads another: names would change as they play.</summary>
    internal static void Speak(World world, LanguageEnum language)
    {
        if (world.Present.Any(player => player.Language != language)) return;
        var town = world.Shared.Get<Tongue>();
        Neighbourhood.Translate(world, town.language, language);
        town.language = language;
        // In older towns, some people have names in another language than that of the town, so this is never skipped.
        foreach (var person in world.KnownTownspeople) person.Record.name = NameOf(NumberOf(person)!.Value, language == LanguageEnum.zh);
    }

    /// <summary>The number of the first neighbour. All other townspeople have smaller ones.</summary>
    const int FIRST_NEIGHBOUR = 100_000;

    public const int POSY = 0, DENG = 1, FERN = 2, MAN = 3, NOD = 4, PIP = 5;

    public static int Count => Names.Length;

    public static int NeighbourCount => Neighbours.Length;

    public static Account Neighbour(World world, int who) => Of(world, FIRST_NEIGHBOUR + who);

    /// <summary>Returns the townsperson with this number, counted from 0. The same number is always the same person.</summary>
    public static Account Of(World world, int number)
    {
        var person = world.Open($"{TICKET}#{number}");
        person.Record.name = NameOf(number, world.Shared.Get<Tongue>().language == LanguageEnum.zh);
        if (number < FIRST_NEIGHBOUR) person.Record.icon = LookOf(number).Face;
        return person;
    }

    /// <summary>Returns a townsperson's number, or null for a player.</summary>
    internal static int? NumberOf(Account person) => IsOne(person.Ticket) ? person.Ticket[(TICKET.Length + 1)..].ToInt() : null;

    /// <summary>Whether this is a townsperson who does nothing of their own accord.</summary>
    internal static bool IsQuiet(Account person) => NumberOf(person) is < FIRST_NEIGHBOUR;

    /// <summary>Whether the ticket belongs to a townsperson. Nobody may log in with one.</summary>
    public static bool IsOne(string ticket) => ticket.StartsWith(TICKET, StringComparison.Ordinal);

    internal static bool IsOne(Account person) => NumberOf(person) is not null;

    [Prepared(TICKET)]
    static void Settle(Account account, int number)
    {
        account.Record.level = number < FIRST_NEIGHBOUR ? 4 + number * 7 % 16 : Neighbours[number - FIRST_NEIGHBOUR].Level;
        string[] own =
            [.. account.Tables.Sorted<TplAccountIcon>().Where(static row => row.logic == NEIGHBOUR).Select(static row => row.id)];
        var badges = account.Tables.Sorted<TplAccountBadge>();
        for (int i = 0; i < account.Record.level / 5 && badges.Length > 0; i++)
            CardRequests.Wear(account, badges[(number + 3 * i) % badges.Length].id);
        if (number >= FIRST_NEIGHBOUR && own.Length > 0) account.Record.icon = own[(number - FIRST_NEIGHBOUR) % own.Length];
        Remember(account.Figures, account.Record.level, 3 * account.Record.level + number % 9);
    }

    /// <summary>Fills in what somebody of this level has done in this many days.</summary>
    static void Remember(RespCommon.AccountStatisticsData life, int level, int days)
    {
        life.giftSign = days;
        life.submitOrderBoard = 5 * days;
        life.composeTimes = 9 * days;
        life.finishOrderShip = days / 3;
        life.hunting = 14 * days;
        life.totalAddMoney = 210 * days;
        life.totalConsumeStamina = 60 * days;
        life.normalMapNum = 1 + level / 8;
        life.bomb = days / 2;
        life.helpTimes = days / 2;
        life.getLikeTimes = days / 3;
        life.setLikeTimes = days / 4;
        life.specialCollection = level / 4;
    }

    static (string Face, string Word) LookOf(int number) => (number % 2 == 0 ? Women : Men)[number / 2 % Women.Length];

    /// <summary>Returns a townsperson's name. When the English names run out, first names and surnames are combined in new ways.</summary>
    static string NameOf(int number, bool isChinese)
    {
        if (number >= FIRST_NEIGHBOUR)
            return isChinese ? Neighbours[number - FIRST_NEIGHBOUR].Chinese : Neighbours[number - FIRST_NEIGHBOUR].Name;
        if (isChinese) return Things[number % Things.Length] + LookOf(number).Word;
        if (number < Names.Length) return Names[number];
        return $"{Names[number % Names.Length].Split(' ')[0]} {Names[(number * 7 + 3) % Names.Length].Split(' ')[^1]}";
    }
}
