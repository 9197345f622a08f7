namespace Town.Server;

/// <summary>A guild, called a Lantern Circle in the game. Each feature keeps its part of it here, as it does with accounts.</summary>
public sealed class Guild : Owner
{
    /// <summary>The topic for members who want to hear of everything at once. Others only get numbers.</summary>
    const string NEWS = "guild";

    internal Guild(World world, string id) : base(world, id) { }

    /// <summary>Name, badge, level and who may come in, as everybody sees them.</summary>
    public RespCommon.GuildInfo Sign => Get<RespCommon.GuildInfo>();

    /// <summary>The members, in the order in which they came.</summary>
    public IReadOnlyList<Account> Members => [.. Get<Company>().members.Select(World.Find).OfType<Account>()];

    /// <summary>The member whose calendar applies to all: prepared players may have their own seasons. Null in an empty guild.</summary>
    public Account? Timekeeper =>
        Members is { Count: > 0 } members ? members.FirstOrDefault(static member => !Townspeople.IsOne(member)) ?? members[0] : null;

    /// <summary>Tells all members who are online.</summary>
    public void Push<T>(T news) where T : class
    {
        foreach (var member in Members) member.Push(news);
    }

    /// <summary>Tells only members who are looking at the guild.</summary>
    public void Show<T>(T news, Account? except = null) where T : class
    {
        foreach (var member in Members)
            if (member != except && member.HearsGuild) member.Push(news);
    }

    public void Add(Account account, int role = QMConfig.GUILD_ROLE_MEMBER)
    {
        account.Guild?.Remove(account);
        Get<Company>().members.Add(account.Id);
        var seat = account.Membership;
        seat.circleId = Id;
        seat.role = role;
        seat.helps = seat.chatNum = seat.applyNum = 0;
    }

    public void Remove(Account account)
    {
        if (!Get<Company>().members.Remove(account.Id)) return;
        var seat = account.Membership;
        seat.circleId = "";
        seat.role = QMConfig.GUILD_ROLE_NONE;
        seat.requestId = "";
        seat.requestNum = 0;
        seat.chatNum = seat.applyNum = 0;
        account.Did(Deeds.LeaveGuild, "", Id);
    }

    [Kept("Town.Server.Circle+Company")]
    sealed class Company
    {
        public List<string> members = [];
    }

    /// <summary>Notes whether a player's client is looking at the guild and wants to be kept up to date.</summary>
    internal static void Listen(Account account, bool listens)
    {
        if (listens) account.Connection?.Topics.Add(NEWS);
        else account.Connection?.Topics.Remove(NEWS);
    }

    internal static bool Hears(Account account) => account.Connection?.Topics.Contains(NEWS) == true;
}

/// <summary>A player's place in their guild, and how they stand with all others.</summary>
[Kept("Town.Server.Membership")]
public sealed class Membership
{
    public string circleId = "";
    public int role, helps, currActSign;

    /// <summary>1 if the player takes part in the next guild contest, which is so unless they say otherwise.</summary>
    public int actSign = 1;

    /// <summary>What the player has asked the others for.</summary>
    public string requestId = "";
    public int requestTime, requestNum;

    /// <summary>What others have given since the player last looked.</summary>
    public List<RespCommon.GuildResHelpInfo> brought = [];

    /// <summary>Whether the guild house is built.</summary>
    public bool isOpen;

    /// <summary>Until when the player can't join a guild, and which of the growing waits that is.</summary>
    public int enterCd, lastCDIdx;

    public int noteTime, chatNum, msgNum, applyNum;
    public List<RespCommon.GuildChatItem> letters = [];

    /// <summary>The guilds that the player has applied to, and when.</summary>
    public Dictionary<string, int> applications = [];
    public List<RespCommon.GuildSelfInviteInfo> invitations = [];
}
