using static Town.QMConfig;

namespace Town.Server;

/// <summary>What the neighbours, the liveliest of the townspeople, do in guilds of their own accord.
/// They only bother where a player can see it.</summary>
static class GuildLife
{
    const int SOON = 20, WAIT_AT_DOOR = 60, GIFT_EVERY = 150, SHORTEST_SILENCE = 8 * MINUTE, LONGEST_SILENCE = 30 * MINUTE,
        DAWN = 6, DUSK = 21;

    /// <summary>How many times a member must have helped to become an old hand, a right hand and, in the end, the leader.</summary>
    const int ELITE_FROM = 1, VICE_FROM = 3, LEADER_FROM = 60;

    /// <summary>What a neighbour remembers.</summary>
    [Kept("Town.Server.CircleLife+Diary")]
    sealed class Diary
    {
        /// <summary>Whom the neighbour has sent away or invited once, and which guilds' first invitations they have turned down.</summary>
        public HashSet<string> refused = [];
        public int nextLine, nextGift, lastNotice, knocked, since;

        /// <summary>The day in whose night the neighbour has come or gone last.</summary>
        public int lastNight;
    }

    static bool IsReal(Account person) => !Townspeople.IsOne(person);

    static bool Is(this Account person, int who) => person == Townspeople.Neighbour(person.World, who);

    /// <summary>The guild of a neighbour, if there is a player in it.</summary>
    static Guild? GuildWithPlayer(Account person) => person.Guild is { } guild && guild.Members.Any(IsReal) ? guild : null;

    /// <summary>The player for whom neighbours write and wish: one who is there, if possible. Null in a guild without players.</summary>
    internal static Account? ReaderIn(Guild guild) => guild.Members.Where(IsReal).MaxBy(static player => player.Connection is not null);

    /// <summary>The day that began at the last dawn.</summary>
    static int DayFromDawn(Account person) => Days.Of(person.Now - DAWN * HOUR, person.World.TimeZoneOffset * MINUTE);

    // ---- the door

    /// <summary>Lets in those who knock. Posy sends every player away once; nobody else makes such a fuss.</summary>
    [Habit]
    static void OpenDoor(Account person)
    {
        if (person.Guild is not { } guild || !GuildRoles.MayInvite(person.Membership.role)) return;
        foreach (var guest in GuildDoor.AtDoor(guild))
        {
            int waited = person.Now - guest.applyTime;
            bool sendsAway = person.Is(Townspeople.POSY) && person.World.Find(guest.accountId) is { } who && IsReal(who)
                && !person.Get<Diary>().refused.Contains(guest.accountId);
            if (waited < (sendsAway ? SOON : WAIT_AT_DOOR)) continue;
            if (sendsAway) person.Get<Diary>().refused.Add(guest.accountId);
            person.Ask(sendsAway ? new ReqGuildApplyRefuse(guest.accountId) : new ReqGuildApplyAgree(guest.accountId));
            return;
        }
    }

    /// <summary>Nod invites friends who aren't in a guild.</summary>
    [Habit]
    static void InviteFriends(Account person)
    {
        if (!person.Is(Townspeople.NOD) || person.Guild is not { } guild) return;
        foreach (var friend in person.Friends.Select(person.World.Find).OfType<Account>())
            if (friend.Guild is null && friend.MayJoinGuilds() && friend.Record.level >= guild.Sign.applyLevel
                && person.Get<Diary>().refused.Add(friend.Id))
            {
                person.Ask(new ReqGuildInvite(friend.Id, friend.Text("server.circle.invitation")));
                return;
            }
    }

    /// <summary>Pip has had a guild house since yesterday, and doesn't know yet what to do with it:
    /// he knocks where the leader is at home, walks on, and wants to be asked twice.</summary>
    [Habit]
    static void Dither(Account person)
    {
        if (!person.Is(Townspeople.PIP) || person.Guild is not null) return;
        var diary = person.Get<Diary>();
        if (diary.since == 0) diary.since = person.Now;
        if (person.Now - diary.since < DAY) return;
        person.Membership.isOpen = true;
        person.Record.level = Math.Max(person.Record.level, 10);
        if (person.Membership.invitations.Find(invitation => person.Now - invitation.inviteTime > SOON) is { } invitation)
            person.Ask(diary.refused.Add(invitation.guildId)
                ? new ReqGuildInviteRefuse(invitation.guildId)
                : new ReqGuildInviteAgree(invitation.guildId));
        else if (person.Membership.applications.FirstOrDefault(entry => person.Now - entry.Value > 10 * MINUTE) is { Key: { } waiting })
            person.Ask(new ReqGuildApplyCancel(waiting));
        else if (person.Now - diary.knocked > DAY
            && person.World.Guilds.FirstOrDefault(guild => guild.Sign.status != GUILD_STATUS_CLOSE
                && guild.Sign.applyLevel <= person.Record.level && guild.Members.Any(static member => IsReal(member)
                    && member.Membership.role == GUILD_ROLE_LEADER && member.Connection is not null)) is { } guild)
        {
            diary.knocked = person.Now;
            person.Ask(new ReqGuildApply(guild.Id));
        }
    }

    /// <summary>小满 leaves the guild at dusk, as if for ever, and knocks again at dawn. Where nobody is there by day to see that,
    /// he knocks the next night.</summary>
    [Habit]
    static void GoHomeAtNight(Account person)
    {
        if (!person.Is(Townspeople.MAN)) return;
        var diary = person.Get<Diary>();
        int day = DayFromDawn(person);
        bool isNight = person.World.WallTime.Hour is < DAWN or >= DUSK;
        if (isNight && diary.lastNight == day) return;
        if (isNight && GuildWithPlayer(person) is not null) person.Ask(new ReqGuildQuit());
        else if (person.Guild is null && person.Membership.applications.Count == 0
                && Townspeople.Neighbour(person.World, Townspeople.POSY).Guild is { } home)
            person.Ask(new ReqGuildApply(home.Id));
        else return;
        if (isNight) diary.lastNight = day;
    }

    // ---- among members

    /// <summary>Posy promotes members who help, in the end even to leader: she would like to travel one day.</summary>
    [Habit]
    static void ThankHelpers(Account person)
    {
        if (!person.Is(Townspeople.POSY) || GuildWithPlayer(person) is not { } guild) return;
        foreach (var member in guild.Members.Where(IsReal))
        {
            int role = member.Membership.role;
            int helps = member.Membership.helps;
            int earned = helps >= LEADER_FROM ? GUILD_ROLE_LEADER
                : helps >= VICE_FROM ? GUILD_ROLE_VICE
                : helps >= ELITE_FROM ? GUILD_ROLE_ELITE
                : GUILD_ROLE_MEMBER;
            if (earned <= role || !GuildRoles.MaySet(person.Membership.role, role, earned)) continue;
            person.Ask(new ReqGuildChangeRole(member.Id, earned));
            return;
        }
    }

    /// <summary>Posy writes a notice for each day. Hers begin at dawn: until then, the last day's is read.</summary>
    [Habit]
    static void WriteNotice(Account person)
    {
        if (!person.Is(Townspeople.POSY) || !GuildRoles.MayManage(person.Membership.role) || GuildWithPlayer(person) is not { } guild)
            return;
        var diary = person.Get<Diary>();
        int day = DayFromDawn(person);
        if (diary.lastNotice == day) return;
        diary.lastNotice = day;
        string[] notices = Lines(guild, "notice");
        person.Ask(new ReqGuildMsg(notices[diary.lastNotice % notices.Length]));
    }

    /// <summary>Gives a player who is online one piece of what they have asked for, and waits a while: somebody else may want to be kind,
    /// too. Of several players, the one who has got the least so far is first.</summary>
    [Habit]
    static void Give(Account person)
    {
        if (GuildWithPlayer(person) is not { } guild || person.Now < person.Get<Diary>().nextGift) return;
        var friend = guild.Members.Where(member => IsReal(member) && member.Connection is not null
            && person.Tables.Row<TplGuildResRequest>(member.Membership.requestId) is { } row && member.Membership.requestNum < row.count
            && GuildHelp.IsOpen(member)).MinBy(static member => member.Membership.requestNum);
        if (friend is null) return;
        person.Get<Diary>().nextGift = person.Now + person.World.Dice().Next(GIFT_EVERY, 3 * GIFT_EVERY);
        person.Give(friend.Membership.requestId, 1);
        person.Ask(new ReqGuildHelpResRequest(friend.Id, friend.Membership.requestId, autoBuy: false));
    }

    /// <summary>Lets townspeople who do nothing of their own accord give, chat and ask in players' guilds without neighbours,
    /// which would be very quiet otherwise.</summary>
    [Habit]
    static void WakeTheQuiet(Account person)
    {
        if (!person.Is(Townspeople.POSY)) return;
        foreach (var guild in person.World.Guilds)
        {
            Account[] quiet = [.. guild.Members.Where(Townspeople.IsQuiet)];
            if (quiet is [] || !guild.Members.Any(IsReal)
                    || guild.Members.Any(static member => !IsReal(member) && !Townspeople.IsQuiet(member)))
                continue;
            Give(quiet[person.World.Dice().Next(quiet.Length)]);
            Chat(quiet[person.World.Dice().Next(quiet.Length)]);
            if (GuildHelp.MayAsk(quiet[0])) AskForGoods(quiet[0]);
        }
    }

    /// <summary>阿灯 asks for crops: he always cooks for more people than he has carrots.</summary>
    [Habit]
    static void AskForGoods(Account person)
    {
        if ((!person.Is(Townspeople.DENG) && !Townspeople.IsQuiet(person)) || GuildWithPlayer(person) is not { } guild) return;
        var reader = ReaderIn(guild)!;
        string[] goods = [.. person.Tables.Sorted<TplGuildResRequest>()
            .Where(row => person.Tables.Row<TplItem>(row.id) is { category: ITEM_CATEGORY_CROPS } item
                && item.levelLimit <= reader.Record.level)
            .Select(static row => row.id)];
        if (goods.Length > 0) person.Ask(new ReqGuildSetResRequest(goods[person.World.Dice().Next(goods.Length)]));
    }

    /// <summary>Says something now and then. 阿灯 soon answers what a player has written.</summary>
    [Habit]
    static void Chat(Account person)
    {
        if (GuildWithPlayer(person) is not { } guild || person.Is(Townspeople.PIP)) return;
        var diary = person.Get<Diary>();
        var dice = person.World.Dice();
        var last = guild.Get<GuildTalk.Log>().said.LastOrDefault(static item => item.IsText || item.IsEmoj);
        bool isAsked = person.Is(Townspeople.DENG) && last is { IsText: true }
            && guild.Members.Any(member => IsReal(member) && member.Id == last.text!.playerId) && person.Now - last.time > SOON;
        if (!isAsked && person.Now < diary.nextLine) return;
        // It was time to speak before anybody was there to listen. If all did so now, they would speak at once, and then be silent.
        bool isLate = !isAsked && diary.nextLine < guild.Members.Where(IsReal).Max(static member => member.Record.lastLoginTime);
        diary.nextLine = person.Now + dice.Next(isLate ? 0 : SHORTEST_SILENCE, LONGEST_SILENCE);
        if (isLate) return;
        if (dice.Next(4) == 0 && person.Tables.Sorted<TplGuildChatEmoj>() is { Length: > 0 } faces)
            person.Ask(new ReqGuildChat(GUILD_CHAT_TYPE_EMOJ, faces[dice.Next(faces.Length)].id));
        else
        {
            // One of those that nobody has said for the longest time
            string[] said = [.. guild.Get<GuildTalk.Log>().said.Where(static item => item.IsText).Select(static item => item.text!.content)];
            string[] lines = [.. Lines(guild, isAsked ? "answer" : "talk").OrderBy(line => Array.LastIndexOf(said, line))];
            person.Ask(new ReqGuildChat(GUILD_CHAT_TYPE_TEXT, lines[dice.Next((lines.Length + 1) / 2)]));
        }
    }

    /// <summary>Returns what neighbours may say, in the language of the player who reads it.</summary>
    static string[] Lines(Guild guild, string kind) =>
        guild.World.Speech.All(ReaderIn(guild)!.Language, $"server.circle.{kind}.");
}
