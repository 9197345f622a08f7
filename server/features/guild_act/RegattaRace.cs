using static Town.RespCommon;

namespace Town.Server;

/// <summary>The other boats. What they have rowed follows from the run, the round and the time: nobody has to keep it.</summary>
static class RegattaRace
{
    const int DAY = 86400;

    /// <summary>Further off nobody ever is: boats that are out of sight are no fun.</summary>
    const double FURTHEST = 1500;

    /// <summary>Points that somebody makes who does what he can.</summary>
    const int BUSY = 620, STROKE = 10;

    static readonly (string Name, string Badge)[] Boats =
    [
        ("Night Owls", "2601|2611|2621|1"), ("Five More Minutes", "2602|2612|2622|2"), ("再睡五分钟", "2603|2613|2623|3"), ("Loaf Around", "2604|2614|2621|4"), ("The Yawn Choir", "2601|2612|2623|5"),
        ("Oar Else", "2602|2613|2621|0"), ("Soup Crew", "2603|2614|2622|1"), ("月亮代班", "2604|2611|2623|2"), ("Slow but Damp", "2601|2613|2622|3"), ("Moths United", "2602|2614|2623|4"),
        ("The Wet Socks", "2603|2611|2621|5"), ("Late for Supper", "2604|2612|2622|0"), ("左边的桨", "2601|2614|2621|2"), ("Pillow Pirates", "2602|2611|2622|3")
    ];

    /// <summary>What a Circle keeps of the rounds beside its tasks.</summary>
    sealed class Logbook
    {
        public string scheduleId = "";
        public List<Page> rounds = [];
    }

    public sealed class Page
    {
        /// <summary>The score after each day that is over.</summary>
        public List<int> days = [];

        /// <summary>0 until the round has ended; then what it has come to.</summary>
        public int rank;
        public int level;
        public HashSet<string> placePaid = [], chestsPaid = [];
    }

    public static Page PageOf(Circle circle, Regatta.Heat heat, Regatta.Moment now)
    {
        var book = circle.Get<Logbook>();
        if (book.scheduleId != now.Run.scheduleId) (book.scheduleId, book.rounds) = (now.Run.scheduleId, []);
        while (book.rounds.Count <= now.Round) book.rounds.Add(new());
        var page = book.rounds[now.Round];
        int gone = Math.Clamp((circle.World.Now - StartOf(now)) / DAY, 0, now.Season.runTime / DAY);
        while (page.days.Count < gone) page.days.Add(heat.Score);
        if (page.rank == 0 && now.Stage >= GuildContest.STAGE_SETTLE) End(circle, heat, now, page);
        return page;
    }

    static int StartOf(Regatta.Moment now) => now.Run.startTime + now.Round * now.Season.RoundTime();

    /// <summary>The best row with a higher class from now on, the last with a lower one.</summary>
    static void End(Circle circle, Regatta.Heat heat, Regatta.Moment now, Page page)
    {
        page.rank = Array.Find(Rank(circle, heat, now, page), row => row.guildId == circle.Id)!.rank;
        page.level = Math.Clamp(heat.level + (page.rank <= now.Season.upRank ? 1 : page.rank >= now.Season.downRank ? -1 : 0), 1, circle.World.Tables.Sorted<TplGuildActivityLevel>().Count());
        circle.Sign.level = page.level;
    }

    static RespGuildActGroupRankData[] Rank(Circle circle, Regatta.Heat heat, Regatta.Moment now, Page page)
    {
        int gone = circle.World.Now - StartOf(now), own = heat.Score, players = Math.Max(1, heat.Players);
        List<RespGuildActGroupRankData> rows = [new() { guildId = circle.Id, name = circle.Sign.name, badge = circle.Sign.badge, guildLevel = heat.level, score = own, scoreList = [.. page.days, own] }];
        for (int i = 0; i < Boats.Length; i++)
        {
            uint chance = Hash($"{now.Run.scheduleId}/{now.Round}/{i}");
            int At(int seconds, int ownThen) => ScoreOf(chance, players, seconds / (double)Math.Max(1, now.Season.runTime), ownThen);
            int score = At(gone, own);
            rows.Add(new() { guildId = $"rival-{i}", name = Boats[i].Name, badge = Boats[i].Badge, guildLevel = heat.level, score = score, scoreList = [.. page.days.Select((then, day) => Math.Min(score, At((day + 1) * DAY, then))), score] });
        }
        RespGuildActGroupRankData[] ranked = [.. rows.OrderByDescending(static row => row.score).ThenByDescending(row => row.guildId == circle.Id)];
        for (int i = 0; i < ranked.Length; i++) ranked[i].rank = i + 1;
        return ranked;
    }

    /// <summary>It only ever grows, and who is ahead of the own boat stays so, however near it is drawn.</summary>
    internal static int ScoreOf(uint chance, int players, double share, int own)
    {
        double zeal = 0.3 + (chance & 0xFFFF) / 65535.0, habit = 0.7 + (chance >> 16) / 65535.0 * 0.6;
        double alone = players * BUSY * zeal * Math.Pow(Math.Clamp(share, 0, 1), habit);
        return (int)((own + FURTHEST * Math.Tanh((alone - own) / FURTHEST)) / STROKE) * STROKE;
    }

    static uint Hash(string text)
    {
        uint hash = 2166136261;
        foreach (char sign in text) hash = unchecked((hash ^ sign) * 16777619);
        return unchecked((hash ^ hash >> 15) * 2246822519) is var mixed ? mixed ^ mixed >> 13 : hash;
    }

    [Request("guildGetActivityGroupRankData")]
    static object GetRace(Account account) => new { data = Regatta.Of(account) is { } found ? Rank(found.Circle, found.Heat, found.Now, PageOf(found.Circle, found.Heat, found.Now)) : [] };

    /// <summary>The day's score is noted, and the round ends, whether or not anybody looks at the race.</summary>
    [EverySecond]
    static void Note(Account account)
    {
        if (Regatta.Of(account) is { } found) PageOf(found.Circle, found.Heat, found.Now);
    }
}
