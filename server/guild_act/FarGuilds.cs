using static Town.QMConfig;

namespace Town.Server;

/// <summary>Made-up rivals in the guild contest, from other towns.
/// Their names and scores follow from their number, the season and the time, so nothing about them is saved.</summary>
public static class FarGuilds
{
    public const int COUNT = 214;

    /// <summary>By how many points another guild can be ahead or behind at most: a race that nobody can see is no fun.</summary>
    const double FURTHEST = 1500;

    /// <summary>How many points a busy guild makes for each task that it may do, and to which step scores are rounded.</summary>
    const int WORTH = 124, STEP = 10;

    const string ID = "far-";
    const int MEMBERS = 5, FIRST_MEMBER = 400;

    static readonly string[] Known =
        ["Night Owls", "Five More Minutes", "Still in Bed", "Loaf Around", "The Yawn Choir", "Oar Else", "Soup Crew", "Moonlight Shift",
            "Slow but Damp", "Moths United", "The Wet Socks", "Late for Supper", "The Left Oar", "Pillow Pirates"],
        KnownInChinese = ["夜猫子", "再睡五分钟", "还没起床", "面包躺平", "哈欠合唱团", "桨到成功", "喝汤小队",
            "月亮代班", "又慢又湿", "飞蛾联队", "湿袜子", "晚饭又迟到", "左边的桨", "枕头海盗"];

    static readonly string[] How =
        ["Sleepy", "Damp", "Left-Handed", "Midnight", "Buttered", "Polite", "Wobbly", "Humming", "Borrowed", "Unhurried"];
    static readonly string[] Who = ["Ducks", "Teapots", "Oars", "Lamps", "Otters", "Slippers", "Puddings", "Buckets", "Cousins", "Snails",
        "Kettles", "Geese", "Biscuits", "Umbrellas", "Moths", "Candles", "Herons", "Blankets", "Onions", "Ferries"];
    static readonly string[] HowInChinese = ["打哈欠的", "湿漉漉的", "慢吞吞的", "左撇子", "半夜的", "抹黄油的", "客气的", "晃悠悠的", "隔壁的", "哼着歌的"];
    static readonly string[] WhoInChinese = ["鸭子", "茶壶", "船桨", "灯笼", "水獭", "拖鞋", "布丁", "水桶", "表兄弟", "蜗牛",
        "水壶", "大鹅", "饼干", "雨伞", "飞蛾", "蜡烛", "苍鹭", "毯子", "洋葱", "渡船"];

    public static string IdOf(int number) => $"{ID}{number}";

    /// <summary>A guild's name in the language of the town. No two have the same.</summary>
    public static string NameOf(World world, int number)
    {
        bool chinese = world.Shared.Get<Townspeople.Tongue>().language == LanguageEnum.zh;
        if (number < Known.Length) return (chinese ? KnownInChinese : Known)[number];
        int pair = number - Known.Length, how = pair % How.Length, who = (pair / How.Length + pair) % Who.Length;
        return chinese ? HowInChinese[how] + WhoInChinese[who] : $"{How[how]} {Who[who]}";
    }

    public static string BadgeOf(int number)
    {
        uint chance = Hash(IdOf(number));
        return $"{2601 + chance % 4}|{2611 + chance / 4 % 4}|{2621 + chance / 16 % 3}|{number % 6}";
    }

    public static int LevelOf(int number) => 1 + (int)(Hash(IdOf(number)) / 64 % GuildContest.TOP_LEVEL);

    public static uint Hash(string text)
    {
        uint hash = 2166136261;
        foreach (char sign in text) hash = unchecked((hash ^ sign) * 16777619);
        hash = unchecked((hash ^ hash >> 15) * 2246822519);
        return hash ^ hash >> 13;
    }

    /// <summary>The score of a made-up guild after a part of the round, moved nearer to that of the player's guild.
    /// It never falls, and a guild that is ahead stays ahead.</summary>
    /// <param name="tasks">How many tasks its members may do in the round.</param>
    public static int ScoreOf(uint chance, int tasks, double share, int own) =>
        (int)((own + FURTHEST * Math.Tanh((Alone(chance, tasks, share) - own) / FURTHEST)) / STEP) * STEP;

    /// <summary>The score of a made-up guild for a whole round, without a player's guild beside it.</summary>
    public static int ScoreOf(uint chance, int tasks) => (int)(Alone(chance, tasks, share: 1) / STEP) * STEP;

    static double Alone(uint chance, int tasks, double share)
    {
        double zeal = 0.3 + (chance & 0xFFFF) / 65535.0, habit = 0.7 + (chance >> 16) / 65535.0 * 0.6;
        return tasks * WORTH * zeal * Math.Pow(Math.Clamp(share, 0, 1), habit);
    }

    /// <summary>Returns what players see of a made-up guild, or null if the id isn't that of one.</summary>
    internal static RespGuildGetInfoByOther? Look(Account account, string guildId)
    {
        if (!guildId.StartsWith(ID, StringComparison.Ordinal) || !int.TryParse(guildId[ID.Length..], out int number)
                || number is < 0 or >= COUNT)
            return null;
        RespCommon.GuildMemberInfo[] members = [.. Enumerable.Range(0, MEMBERS)
            .Select(seat => GuildRequests.RowOf(Townspeople.Of(account.World, FIRST_MEMBER + number % 20 * MEMBERS + seat)))];
        for (int i = 0; i < members.Length; i++) members[i].role = i == 0 ? GUILD_ROLE_LEADER : GUILD_ROLE_MEMBER;
        return new()
        {
            memberList = members,
            guildInfo = new()
            {
                guildId = guildId, name = NameOf(account.World, number), badge = BadgeOf(number), level = LevelOf(number), badgeList = [],
                status = GUILD_STATUS_CLOSE, applyLevel = account.Settings.GuildMinLevel,
                lang = (int)account.Language, desc = account.Text("server.circle.far")
            }
        };
    }
}
