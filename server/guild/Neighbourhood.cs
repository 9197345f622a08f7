using static Town.QMConfig;

namespace Town.Server;

/// <summary>The guilds of townspeople, which exist without any players. They are founded when somebody first looks for one.</summary>
static class Neighbourhood
{
    /// <param name="Known">The members who act of their own accord: number and role.</param>
    /// <param name="Others">How many members there are besides. The first of them leads if nobody among the known does.</param>
    sealed record Plan(string Badge, int Status, int Level, (int Who, int Role)[] Known, int Others);

    /// <summary>Their names are in the texts, in the same order. Everybody has left the last one:
    /// it still shows in lists, but nobody is at home.</summary>
    static readonly Plan[] Plans =
    [
        new("2601|2611|2621|0", GUILD_STATUS_APPLY, 3, [(Townspeople.POSY, GUILD_ROLE_LEADER), (Townspeople.DENG, GUILD_ROLE_VICE),
            (Townspeople.FERN, GUILD_ROLE_ELITE), (Townspeople.MAN, GUILD_ROLE_MEMBER)], 4),
        new("2603|2612|2622|1", GUILD_STATUS_APPLY, 2, [(Townspeople.NOD, GUILD_ROLE_ELITE)], 5),
        new("2604|2613|2623|2", GUILD_STATUS_APPLY, 2, [], 6),
        new("2602|2614|2624|3", GUILD_STATUS_OPEN, 1, [], 5),
        new("2601|2613|2621|4", GUILD_STATUS_CLOSE, 4, [], 4),
        new("2604|2614|2622|3", GUILD_STATUS_OPEN, 5, [], 12),
        new("2602|2612|2623|0", GUILD_STATUS_OPEN, 1, [], 0)
    ];

    [Kept("Town.Server.Neighbourhood+Kept")]
    sealed class Kept
    {
        public List<string> circles = [];
    }

    public static void Settle(World world)
    {
        var guilds = world.Shared.Get<Kept>().circles;
        if (guilds.Count > 0 || world.Tables.Row<TplGuildBadge>("2601") is null) return;
        int least = world.Tables.Settings.GuildMinLevel;
        using var crowd = Enumerable.Range(0, int.MaxValue).Select(i => Townspeople.Of(world, i))
            .Where(person => person.Record.level >= least && person.Guild is null).GetEnumerator();
        foreach (var plan in Plans) guilds.Add(Found(world, plan, crowd, least).Id);
        Translate(world, null, world.Shared.Get<Townspeople.Tongue>().language);
    }

    /// <summary>Names the guilds in the language of the town, unless their leader has thought of something else.</summary>
    /// <param name="from">The language of their names so far; null if they have none yet.</param>
    public static void Translate(World world, LanguageEnum? from, LanguageEnum to)
    {
        foreach (var (i, id) in world.Shared.Get<Kept>().circles.Index())
        {
            if (world.FindGuild(id) is not { Sign: var sign } guild) continue;
            var before = from is { } language ? Words(language) : ("", "");
            var now = Words(to);
            if ((sign.name, sign.desc) != before) continue;
            sign.name = now.Name;
            sign.desc = now.Motto;
            sign.lang = (int)to;
            guild.TellSign();

            (string Name, string Motto) Words(LanguageEnum language) =>
                (world.Speech.Text(language, $"server.circle.{i + 1}.name"), world.Speech.Text(language, $"server.circle.{i + 1}.motto"));
        }
    }

    static Guild Found(World world, Plan plan, IEnumerator<Account> crowd, int least)
    {
        var guild = world.CreateGuild();
        var sign = guild.Sign;
        sign.guildId = guild.Id;
        sign.badge = plan.Badge;
        sign.badgeList = [];
        sign.status = plan.Status;
        sign.applyLevel = least;
        sign.retainRole = GUILD_ROLE_ELITE;
        sign.level = plan.Level;
        foreach (var (who, role) in plan.Known) Seat(Townspeople.Neighbour(world, who), role);
        bool hasLeader = Array.Exists(plan.Known, static known => known.Role == GUILD_ROLE_LEADER);
        for (int i = 0; i < plan.Others && crowd.MoveNext(); i++)
            Seat(crowd.Current, i > 0 || hasLeader ? GUILD_ROLE_MEMBER : GUILD_ROLE_LEADER);
        return guild;

        void Seat(Account person, int role)
        {
            if (person.Guild is not null) return; // a player was faster
            person.Membership.isOpen = true;
            guild.Add(person, role);
            person.Membership.helps = (person.Record.level * 7 + role * 11) % 40;
        }
    }
}
