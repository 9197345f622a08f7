/*
 * Answers what players ask about guilds: finding one, looking inside, founding one and changing
 * its sign. A player's own part, such as role, counters and whether guilds are open to them, lives
 * in account.Membership, here called the seat, while what the guild shows of itself lives in
 * guild.Sign. Both ways of altering a sign, founding and changing, write the new values first and
 * then pass Check, which throws on a bad one. Once a second, members are compared with how they
 * last looked, and differences are shown to the guild through Renew.
 */
namespace Town.Server;

/// <summary>Looking for guilds, founding one, and changing its name, badge and rules.</summary>
static class GuildRequests
{
    /// <summary>
    /// Search sorts before it cuts, so what falls away is what ranks lowest: of 35 matches, the
    /// last 15 are dropped.
    /// </summary>
    const int FOUND_AT_ONCE = 20;

    /// <summary>Whether the player has built the guild house and can join a guild. That may have gone unnoticed so far.</summary>
    public static bool MayJoinGuilds(this Account account)
    {
        // The flag only ever goes from false to true here, so the map is searched no more once the
        // house has been found. With an empty map table the flag stays as it is and PlayerMap
        // isn't asked.
        var seat = account.Membership;
        if (!seat.isOpen)
            seat.isOpen = account.Tables.Sorted<TplMap>().Length > 0 && PlayerMap.HasBuilt(account, QMConfig.LOGIC_TYPE_GUILD_ENTRY);
        return seat.isOpen;
    }

    [Hears]
    static void SeeHouse(Account account, Deed deed)
    {
        // An id without a building row gives null, which fails the pattern, so only a finished
        // guild house opens guilds.
        if (deed.What == Deeds.BuildingFinish && account.Tables.Row<TplMapBuilding>(deed.Id) is { logic: QMConfig.LOGIC_TYPE_GUILD_ENTRY })
            account.Membership.isOpen = true;
    }

    // ---- looking

    [Request<ReqGuildGetBaseInfo>]
    static RespGuildGetBaseInfo Begin(Account account)
    {
        var seat = account.Membership;
        var guild = account.Guild;
        bool open = account.MayJoinGuilds();
        // Without a guild, the guild's own fields go out as empty strings and zeros instead of
        // null. The counters come from the seat and are sent either way.
        return new()
        {
            guildOpen = open ? 1 : 0, guildId = guild?.Id ?? "", enterCd = seat.enterCd, lastCDIdx = seat.lastCDIdx,
            msgTime = seat.noteTime, name = guild?.Sign.name ?? "", badge = guild?.Sign.badge ?? "",
            applyLevel = guild?.Sign.applyLevel ?? 0, level = guild?.Sign.level ?? 0, chatNum = seat.chatNum,
            msgNum = seat.msgNum, applyNum = seat.applyNum, actSign = seat.actSign, resRequestHelp = GuildHelp.TakeBrought(account),
            inviteList = guild is null ? [] : [.. GuildDoor.Invited(guild)]
        };
    }

    /// <summary>Returns everything about the player's guild. From now on the client hears of every change, so none gets lost.</summary>
    [Request<ReqGuildGetInfo>]
    static RespGuildGetInfo Look(Account account)
    {
        Guild.Listen(account, listens: true);
        GuildDoor.Forget(account);
        var seat = account.Membership;
        var guild = account.Guild;
        var info = new RespGuildGetInfo
        {
            baseInfo = new() { guildId = guild?.Id ?? "", enterCd = seat.enterCd, lastCDIdx = seat.lastCDIdx, msgTime = seat.noteTime },
            guildInfo = guild?.Sign, selfInviteList = [.. seat.invitations], selfApplyList = [.. GuildDoor.Applications(account)],
            msgList = [.. seat.letters]
        };
        // Invitations, applications and letters belong to the player, so somebody without a guild
        // gets them too. Everything below needs a guild.
        if (guild is null) return info;
        info.memberList = [.. guild.Members.Select(RowOf)];
        // Only roles that may invite see who is waiting. The others get an empty list, not a
        // refusal.
        info.applyList = GuildRoles.MayInvite(seat.role) ? [.. GuildDoor.AtDoor(guild)] : [];
        info.inviteList = [.. GuildDoor.Invited(guild)];
        info.chatList = [.. guild.Get<GuildTalk.Log>().said];
        info.exchangeBoardShares = [.. ExchangeBoard.SharedIn(guild)];
        return info;
    }

    [Request<ReqGuildStartUpdate>]
    static void Listen(Account account) => Guild.Listen(account, listens: true);

    /// <summary>
    /// Ends what either Look or Listen has begun.
    /// </summary>
    [Request<ReqGuildCloseUpdate>]
    static void StopListening(Account account) => Guild.Listen(account, listens: false);

    [Request<ReqGuildGetInfoByOther>]
    static RespGuildGetInfoByOther LookAt(Account account, string guildId)
    {
        // Made-up guilds have to be tried first, as they aren't among the world's guilds.
        // "far-213" is answered here; "far-214" is past the last number, gives null and goes on to
        // Need like any other id.
        if (FarGuilds.Look(account, guildId) is { } far) return far;
        var guild = Need(account.World, guildId);
        return new() { guildInfo = guild.Sign, memberList = [.. guild.Members.Select(RowOf)] };
    }

    /// <summary>Returns a guild, or refuses if its last member has left: it stays in lists for a while.</summary>
    public static Guild Need(World world, string guildId) =>
        world.FindGuild(guildId) is { Members.Count: > 0 } guild ? guild : throw new RefusedException(ErrorCodes.NO_SUCH_GUILD);

    /// <summary>Finds guilds by their id or a part of their name, or any. Those that have a free chair come first.</summary>
    [Request<ReqGuildSelect>]
    static RespGuildSelect Search(Account account, string content)
    {
        int most = account.Settings.GuildMaxPlayerTotal;
        // The townspeople's guilds are founded on the first search, and this has to happen before
        // the query or that search would miss them. Later calls return at once.
        Neighbourhood.Settle(account.World);
        // Empty content lists all guilds but the player's own; a search by id or name may find
        // that one too. True sorts before false in descending order: first guilds that aren't
        // closed and have a chair, then those whose level the player reaches, then the fuller
        // ones. If 30 is the most, a guild of 29 comes before one of 3, but one of 30 comes after
        // both. Guilds without members aren't left out.
        var found = from guild in account.World.Guilds
                    where content == ""
                        ? guild != account.Guild
                        : (guild.Id == content || guild.Sign.name.Contains(content, StringComparison.OrdinalIgnoreCase))
                    let row = Found(guild)
                    orderby row.status != QMConfig.GUILD_STATUS_CLOSE && row.memberCount < most descending,
                        row.applyLevel <= account.Record.level descending, row.memberCount descending
                    select row;
        return new() { guildList = [.. found.Take(FOUND_AT_ONCE)] };
    }

    static RespCommon.GuildSearchRet Found(Guild guild)
    {
        var sign = guild.Sign;
        var members = guild.Members;
        // The average is cut down to a whole number: levels 10, 11 and 13 make 34 / 3, shown as
        // 11. Average throws on an empty list, so a deserted guild gets 0 without calling it.
        return new()
        {
            guildId = sign.guildId, name = sign.name, badgeList = sign.badgeList, desc = sign.desc, badge = sign.badge,
            status = sign.status, lang = sign.lang, applyLevel = sign.applyLevel, retainRole = sign.retainRole,
            level = sign.level, guildLevel = sign.level, memberCount = members.Count,
            memberLevel = members.Count == 0 ? 0 : (int)members.Average(static member => member.Record.level)
        };
    }

    // ---- members as all see them

    public static RespCommon.GuildMemberInfo RowOf(Account member)
    {
        // The seat's values are laid over the general row, so they win. FarGuilds.Look sets the
        // role once more on the rows it gets from here.
        var row = member.RowOf<RespCommon.GuildMemberInfo>();
        var seat = member.Membership;
        row.role = seat.role;
        row.helpResTimes = seat.helps;
        row.actSign = seat.actSign;
        row.currActSign = seat.currActSign;
        row.resRequestTime = seat.requestTime;
        row.resRequestId = seat.requestId;
        row.resRequestNum = seat.requestNum;
        return row;
    }

    /// <summary>Shows the guild what has changed about a member.</summary>
    public static void Renew(this Guild guild, Account member) => guild.Show(RowOf(member));

    /// <summary>Notices what has changed about a member elsewhere: a new face, a level, a merchant ship that lacks something.</summary>
    [EverySecond]
    static void SeeChanges(Account account)
    {
        if (account.Guild is not { } guild) return;
        var seen = guild.Get<Looks>().rows;
        // Comparing the written row as text catches a change in any field it carries. What the row
        // doesn't carry goes unnoticed here and needs its own call to Renew.
        string now = Json.Write(account.RowOf<FriendData>());
        if (seen.GetValueOrDefault(account.Id) == now) return;
        // This must be asked before the row is stored, or nobody would ever be new. The first look
        // at a member is only remembered, as there is nothing to compare it with.
        bool isNew = !seen.ContainsKey(account.Id);
        seen[account.Id] = now;
        if (!isNew) guild.Renew(account);
    }

    [Kept("Town.Server.CircleRequests+Looks")]
    sealed class Looks
    {
        /// <summary>
        /// From account id to the row last seen, as JSON. An entry stays when its member leaves, so
        /// somebody who returns to the same guild is compared with their old look.
        /// </summary>
        public Dictionary<string, string> rows = [];
    }

    [OnRow]
    static void ShowGuild(Account person, FriendData row) =>
        (row.guildId, row.guildOpen) = (person.Membership.circleId, person.Membership.isOpen ? 1 : 0);

    [OnCard]
    static void ShowGuild(Account host, RespCommon.OtherAccount card)
    {
        if (Townspeople.IsOne(host)) Neighbourhood.Settle(host.World); // the person's guild may not have been founded yet
        card.guildOpen = host.Membership.isOpen ? 1 : 0;
        // Without a guild, the four fields below keep the values the card came with.
        if (host.Guild is { Sign: var sign } guild)
        {
            card.guildId = guild.Id;
            card.guildName = sign.name;
            card.guildBadge = sign.badge;
            card.guildLevel = sign.level;
        }
    }

    // ---- the sign

    [Request<ReqGuildCreate>]
    static void Found(Account account, string name, string desc, string badge, int status, int lang, int applyLevel, int retainRole)
    {
        // Asks MayJoinGuilds instead of reading the flag, so a house that went unnoticed still
        // counts.
        if (account.Guild is not null || !account.MayJoinGuilds() || account.Record.level < account.Settings.GuildMinLevel)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The name is settled before the payment, so one that comes out empty is refused before
        // any price is asked.
        name = Typed.Fitting(name, account.Settings.GuildNameLimit);
        if (name == "") throw new RefusedException(ErrorCodes.BAD_NAME);
        account.PayFinance(QMConfig.PRICE_TYPE_MONEY, account.Settings.GuildCreateCost, Causes.GuildCreate);
        GuildDoor.TakeBack(account);
        // The choices are only written when the other Found calls this back, and it checks them
        // right afterwards.
        Found(account, name, sign =>
        {
            sign.desc = Typed.Fitting(desc, account.Settings.GuildDescLimit, hasLines: true);
            sign.badge = badge;
            sign.status = status;
            sign.lang = lang;
            sign.applyLevel = applyLevel;
            sign.retainRole = retainRole;
        });
    }

    /// <summary>Founds a guild. What the founder chooses is checked like any later change.</summary>
    public static Guild Found(Account leader, string name, Action<RespCommon.GuildInfo> paint)
    {
        var guild = leader.World.CreateGuild();
        var sign = guild.Sign;
        sign.guildId = guild.Id;
        sign.name = name;
        sign.level = 1;
        sign.badgeList = [];
        // The id, level 1 and the empty badge list are set before this, so the callback may rely
        // on them or replace them. Check has to follow it to see the final values, and the leader
        // takes a seat only if it doesn't throw.
        paint(sign);
        Check(leader, sign);
        guild.Add(leader, QMConfig.GUILD_ROLE_LEADER);
        return guild;
    }

    /// <summary>Changes the sign. The client only sends what is different.</summary>
    [Request<ReqGuildBaseInfoChange>]
    static void Change(Account account, string? desc = null, string? badge = null, int? status = null, int? lang = null,
        int? applyLevel = null, int? retainRole = null)
    {
        var guild = account.NeedGuild();
        if (!GuildRoles.MayManage(account.Membership.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var sign = guild.Sign;
        // Null means that the client didn't send the value, and the old one stays. An empty text
        // isn't null and does replace the old one.
        if (desc is not null) sign.desc = Typed.Fitting(desc, account.Settings.GuildDescLimit, hasLines: true);
        sign.badge = badge ?? sign.badge;
        sign.status = status ?? sign.status;
        sign.lang = lang ?? sign.lang;
        sign.applyLevel = applyLevel ?? sign.applyLevel;
        sign.retainRole = retainRole ?? sign.retainRole;
        Check(account, sign);
        // Comes after Check, so a refused change is never pushed.
        guild.TellSign();
    }

    /// <summary>
    /// Pushes the whole sign, not just what changed. Neighbourhood.Translate uses it too, after
    /// renaming a guild.
    /// </summary>
    public static void TellSign(this Guild guild) => guild.Push(guild.Sign);

    static void Check(Account account, RespCommon.GuildInfo sign)
    {
        // The highest level is that of the last row in the sorted table; without rows there is no
        // upper limit. With a least level of 10 and a table that ends at 50, applyLevel may be 10
        // to 50, both included.
        int least = account.Settings.GuildMinLevel, most = account.Tables.Sorted<TplAccountLevel>().LastOrDefault()?.level ?? int.MaxValue;
        // The range tests for status and role rely on the order of the constants, so a new one
        // outside these ends is refused until the test is widened.
        if (sign.status is < QMConfig.GUILD_STATUS_CLOSE or > QMConfig.GUILD_STATUS_APPLY
                || sign.lang < 1 || !Enum.IsDefined((LanguageEnum)sign.lang)
                || sign.applyLevel < least || sign.applyLevel > most
                || sign.retainRole is < QMConfig.GUILD_ROLE_MEMBER or > QMConfig.GUILD_ROLE_LEADER
                || !GuildBadges.IsOwn(account.Tables, sign))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }
}
