/*
 * Runs the two ways into a guild, applying and being invited, and the departures and role changes
 * among its members. An application or invitation is recorded twice, in the guild's Door and in
 * the person's Membership, and Leave and Discard clear both sides together. Apply, LetIn and
 * Accept all end in Enter, while Quit and Remove share Go. Only the time of asking is stored:
 * readers of the Door skip entries that have run out, and Forget clears a person's own and tells
 * them.
 */
namespace Town.Server;

/// <summary>Applications and invitations to guilds, and joining and leaving them.</summary>
static class GuildDoor
{
    /// <summary>A guild's open applications and invitations.</summary>
    [Kept("Town.Server.CircleDoor+Door")]
    sealed class Door
    {
        /// <summary>
        /// Maps an applicant's account id to the time of the application. Membership.applications
        /// holds the same time under the guild's id.
        /// </summary>
        public Dictionary<string, int> knocked = [];
        /// <summary>
        /// Holds one entry per player and inviter, so two members can have invited the same person.
        /// The guest's own list keeps one invitation per guild.
        /// </summary>
        public List<RespCommon.GuildInviteInfo> invited = [];
    }

    /// <summary>
    /// The last moment still counts: with a GuildApplyCD of 100, an application made at 1000 holds
    /// up to and including 1100.
    /// </summary>
    static bool IsApplying(World world, int since) => world.Now <= since + world.Tables.Settings.GuildApplyCD;

    static bool IsInvited(World world, int since) => world.Now <= since + world.Tables.Settings.GuildInviteCD;

    /// <summary>
    /// Runs lazily over the guild's dictionary, so a caller that may change it on the way must copy
    /// the result first. Applications that have run out, and people who can't be found, are skipped
    /// but not removed.
    /// </summary>
    static IEnumerable<(Account Person, int Time)> Outside(Guild guild) =>
        from entry in guild.Get<Door>().knocked
        where IsApplying(guild.World, entry.Value)
        let person = guild.World.Find(entry.Key)
        where person is not null
        select (person, entry.Value);

    public static IEnumerable<RespCommon.GuildApplyInfo> AtDoor(Guild guild) =>
        Outside(guild).Select(static guest => Applicant(guest.Person, guest.Time));

    static RespCommon.GuildApplyInfo Applicant(Account person, int time)
    {
        var row = person.RowOf<RespCommon.GuildApplyInfo>();
        row.applyTime = time;
        return row;
    }

    public static IEnumerable<RespCommon.GuildInviteInfo> Invited(Guild guild) =>
        guild.Get<Door>().invited.Where(invitation => IsInvited(guild.World, invitation.inviteTime));

    /// <summary>
    /// Reads the player's own side, without checking the time: Forget is what removes old entries
    /// there. Name and badge are the guild's present ones, not those at the time of applying.
    /// </summary>
    public static IEnumerable<RespCommon.GuildSelfApplyInfo> Applications(Account account) =>
        from entry in account.Membership.applications
        let guild = account.World.FindGuild(entry.Key)
        where guild is not null
        select new RespCommon.GuildSelfApplyInfo
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge, applyTime = entry.Value
        };

    // ---- knocking

    static void CheckChairs(Guild guild)
    {
        // With a total of 30, a guild of 29 still takes one more, and a guild of 30 refuses.
        if (guild.Members.Count >= guild.World.Tables.Settings.GuildMaxPlayerTotal) throw new RefusedException(ErrorCodes.FULL_GUILD);
    }

    static void CheckRoom(Guild guild)
    {
        CheckChairs(guild);
        // LetIn checks only the chairs, so a guild that has closed since can still accept those
        // who knocked before.
        if (guild.Sign.status == QMConfig.GUILD_STATUS_CLOSE) throw new RefusedException(ErrorCodes.NO_SUCH_GUILD);
    }

    static void CheckFree(Account account)
    {
        if (account.Guild is not null || !account.MayJoinGuilds()) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    [Request<ReqGuildApply>]
    public static RespGuildApply Apply(Account account, string guildId)
    {
        var guild = GuildRequests.Need(account.World, guildId);
        var seat = account.Membership;
        CheckFree(account);
        CheckRoom(guild);
        // Clears old applications before they are looked at below. Otherwise one that has run out
        // could block a new application to the same guild, or count towards the limit.
        Forget(account);
        if (account.Now < seat.enterCd || account.Record.level < guild.Sign.applyLevel || seat.applications.ContainsKey(guildId))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (seat.applications.Count > account.Settings.GuildApplyLimit) throw new RefusedException(ErrorCodes.NO_MORE);
        if (guild.Sign.status == QMConfig.GUILD_STATUS_OPEN)
        {
            // An open guild asks nobody. The answer names the guild only in this case; the empty
            // one at the end means that the application is waiting.
            Enter(guild, account);
            return new() { guildId = guildId };
        }
        // Both sides get the same time, so they run out at the same moment.
        seat.applications[guildId] = guild.Get<Door>().knocked[account.Id] = account.Now;
        foreach (var member in Doorkeepers(guild)) Announce(member, account, account.Now);
        return new();
    }

    static IEnumerable<Account> Doorkeepers(Guild guild) =>
        guild.Members.Where(static member => GuildRoles.MayInvite(member.Membership.role));

    /// <summary>
    /// Counts the application as unread unless the member has the talk open. Those who hear the
    /// guild get the applicant's whole row, the others only the new number.
    /// </summary>
    static void Announce(Account member, Account person, int time)
    {
        if (!member.Reads(GuildTalk.TALK)) member.Membership.applyNum++;
        if (member.HearsGuild) member.Push(Applicant(person, time));
        else member.Push(new RespGuildSignUpdate { applyNum = member.Membership.applyNum });
    }

    static void TellGone(Account member, string playerId, int why)
    {
        // Stops at zero, because members who had the talk open never counted this application, and
        // others may have read theirs since.
        member.Membership.applyNum = Math.Max(0, member.Membership.applyNum - 1);
        if (member.HearsGuild) member.Push(new RespGuildApplyRemove { playerId = playerId, type = why });
        else member.Push(new RespGuildSignUpdate { applyNum = member.Membership.applyNum });
    }

    /// <summary>Ends a person's application to a guild.</summary>
    static void Leave(Guild guild, Account person, int why)
    {
        person.Membership.applications.Remove(guild.Id);
        // If the guild's side held no entry, the doorkeepers are told nothing, so their numbers
        // don't go down for it.
        if (!guild.Get<Door>().knocked.Remove(person.Id)) return;
        foreach (var member in Doorkeepers(guild)) TellGone(member, person.Id, why);
    }

    [Request<ReqGuildApplyCancel>]
    public static void CancelApplication(Account account, string guildId)
    {
        if (!account.Membership.applications.ContainsKey(guildId)) throw new RefusedException(ErrorCodes.NOT_THERE);
        // A guild that can't be found has no door to clear and nobody to tell, so only the
        // player's side is removed.
        if (account.World.FindGuild(guildId) is { } guild) Leave(guild, account, QMConfig.GUILD_APPLY_REMOVE_UNDO);
        else account.Membership.applications.Remove(guildId);
    }

    /// <summary>Takes back everything that a player has applied for: members of a guild don't apply to others.</summary>
    public static void TakeBack(Account account)
    {
        // The keys are copied, since each cancellation removes one from the dictionary.
        foreach (string guildId in account.Membership.applications.Keys.ToArray()) CancelApplication(account, guildId);
    }

    /// <summary>
    /// Checks for both LetIn and SendAway that the member may decide and that the application is
    /// still running. One that has run out is refused even if Forget hasn't cleared it yet.
    /// </summary>
    static Account Waiting(Account member, Guild guild, string playerId)
    {
        if (!GuildRoles.MayInvite(member.Membership.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (member.World.Find(playerId) is not { } person
                || !guild.Get<Door>().knocked.TryGetValue(playerId, out int time) || !IsApplying(member.World, time))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return person;
    }

    [Request<ReqGuildApplyAgree>]
    public static void LetIn(Account account, string playerId)
    {
        var guild = account.NeedGuild();
        var person = Waiting(account, guild, playerId);
        CheckChairs(guild);
        // Must come before Enter, which takes back all applications still standing: the
        // doorkeepers would then be told that the player had withdrawn, not that they were
        // accepted.
        Leave(guild, person, QMConfig.GUILD_APPLY_REMOVE_AGREE);
        Enter(guild, person);
        person.Push(new RespGuildToPlayer { guildId = guild.Id }, "guildApplyAgreeToPlayer");
    }

    [Request<ReqGuildApplyRefuse>]
    public static void SendAway(Account account, string playerId)
    {
        var guild = account.NeedGuild();
        var sign = guild.Sign;
        var person = Waiting(account, guild, playerId);
        Leave(guild, person, QMConfig.GUILD_APPLY_REMOVE_REFUSE);
        person.Push(new RespGuildToPlayer { guildId = guild.Id }, "guildApplyRefuseToPlayer");
        person.Write(QMConfig.GUILD_CHAT_TYPE_APPLY_REFUSED, new RespCommon.GuildChatDataApplyRefused
        {
            guildId = guild.Id, badge = sign.badge, guildLevel = sign.level, guildName = sign.name
        });
    }

    /// <summary>Ends applications and invitations that weren't answered in time, or whose guild has no members left.</summary>
    [EverySecond]
    [Habit] // neighbours are never online
    public static void Forget(Account account)
    {
        var seat = account.Membership;
        // The ids are copied because the loop removes entries from the same dictionary.
        foreach (string guildId in seat.applications
            .Where(entry => !IsApplying(account.World, entry.Value) || IsDeserted(entry.Key))
            .Select(static entry => entry.Key).ToArray())
        {
            account.Push(new RespGuildToPlayer { guildId = guildId }, "guildApplyRemoveToPlayer");
            // Without a guild there are no doorkeepers to tell and no name or badge for a letter,
            // so the entry just goes.
            if (account.World.FindGuild(guildId) is not { Sign: var sign } guild)
            {
                seat.applications.Remove(guildId);
                continue;
            }
            Leave(guild, account, QMConfig.GUILD_APPLY_REMOVE_EXPIRED);
            account.Write(QMConfig.GUILD_CHAT_TYPE_APPLY_EXPIRED, new RespCommon.GuildChatDataApplyExpired
            {
                guildId = guildId, badge = sign.badge, guildLevel = sign.level, guildName = sign.name
            });
        }
        // Copied as well, since Discard removes from this list.
        foreach (var invitation in seat.invitations.Where(invitation => !IsInvited(account.World, invitation.inviteTime)
            || IsDeserted(invitation.guildId)).ToArray())
        {
            Discard(account, invitation.guildId);
            account.Push(new RespGuildToPlayer { guildId = invitation.guildId }, "guildInviteRemoveToPlayer");
            // The client may have dropped it without counting.
            account.Push(new RespGuildSignUpdate { chatNum = seat.chatNum, msgNum = seat.msgNum });
        }

        // True both for a guild that can't be found and for one that is found but empty, as a
        // dissolved guild can be until the next start.
        bool IsDeserted(string guildId) => account.World.FindGuild(guildId) is not { Members.Count: > 0 };
    }

    // ---- asking in

    [Request<ReqGuildInvite>]
    public static void Invite(Account account, string playerId, string inviteDesc)
    {
        var guild = account.NeedGuild();
        var world = account.World;
        if (!GuildRoles.MayInvite(account.Membership.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The guest must exist, be in no guild, be allowed to join one and be a friend of the
        // inviter. All four failures get the same answer.
        if (world.Find(playerId) is not { Guild: null } guest || !guest.MayJoinGuilds() || !account.IsFriendOf(guest))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        CheckChairs(guild);
        var door = guild.Get<Door>();
        var sign = guild.Sign;
        // Only the same inviter has to wait until their invitation runs out. Another member may
        // invite the same player meanwhile.
        if (Invited(guild).Any(other => other.playerId == playerId && other.invitePlayerId == account.Id))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var invitation = new RespCommon.GuildSelfInviteInfo
        {
            guildId = guild.Id, name = sign.name, desc = sign.desc, badge = sign.badge, guildLevel = sign.level, inviteTime = world.Now,
            inviteDesc = Typed.Fitting(inviteDesc, account.Settings.GuildInviteTextLimit, hasLines: true)
        };
        // Whatever this removes has run out, since a running invitation was refused above.
        door.invited.RemoveAll(other => other.playerId == playerId && other.invitePlayerId == account.Id);
        door.invited.Add(new() { playerId = playerId, invitePlayerId = account.Id, inviteTime = world.Now });
        var seat = guest.Membership;
        // A newer invitation replaces the guild's older one, so the guest sees one per guild, with
        // the latest text and time.
        bool isAgain = seat.invitations.RemoveAll(other => other.guildId == guild.Id) > 0;
        seat.invitations.Add(invitation);
        // A replaced invitation is not counted twice: if a second member invites the guest while
        // msgNum is 1, it stays 1. If it is back at 0, the new invitation counts again. Guests who
        // have that page open get no count.
        if ((!isAgain || seat.msgNum == 0) && !guest.Reads(GuildTalk.LETTERS)) seat.msgNum++;
        if ((!isAgain || seat.chatNum == 0) && !guest.Reads(GuildTalk.TALK)) seat.chatNum++;
        guest.Push(invitation);
    }

    /// <summary>
    /// Removes the guild's invitation from the guest and every member's matching entry from the
    /// door, and tells each of those inviters. The unread numbers go down only if the guest did
    /// have one, and not below zero.
    /// </summary>
    static void Discard(Account guest, string guildId)
    {
        var seat = guest.Membership;
        if (seat.invitations.RemoveAll(invitation => invitation.guildId == guildId) > 0)
        {
            seat.msgNum = Math.Max(0, seat.msgNum - 1);
            seat.chatNum = Math.Max(0, seat.chatNum - 1);
        }
        if (guest.World.FindGuild(guildId) is not { } guild) return;
        var invited = guild.Get<Door>().invited;
        foreach (var invitation in invited.Where(invitation => invitation.playerId == guest.Id).ToArray())
        {
            invited.Remove(invitation);
            guest.World.Find(invitation.invitePlayerId)?.Push(new RespGuildInviteRemove { playerId = guest.Id });
        }
    }

    /// <summary>
    /// Finds the guild behind an invitation that is still running, and refuses otherwise. Decline
    /// uses it for the check alone.
    /// </summary>
    static Guild Inviting(Account account, string guildId)
    {
        if (account.Membership.invitations.Find(invitation => invitation.guildId == guildId) is not { } invitation
                || !IsInvited(account.World, invitation.inviteTime))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return GuildRequests.Need(account.World, guildId);
    }

    /// <summary>Accepts an invitation. Players who were invited need no certain level and don't have to wait.</summary>
    [Request<ReqGuildInviteAgree>]
    public static void Accept(Account account, string guildId)
    {
        var guild = Inviting(account, guildId);
        CheckFree(account);
        CheckRoom(guild);
        // Done after the checks, so a player who is refused because the guild is full or closed
        // keeps the invitation and can try again.
        Discard(account, guildId);
        Enter(guild, account);
    }

    [Request<ReqGuildInviteRefuse>]
    public static void Decline(Account account, string guildId)
    {
        Inviting(account, guildId);
        Discard(account, guildId);
    }

    // ---- coming and going

    public static void Enter(Guild guild, Account person)
    {
        // Withdraws applications to other guilds while the player still belongs to none.
        // Invitations from other guilds are left to run out or be declined.
        TakeBack(person);
        guild.Add(person);
        guild.Renew(person);
        var row = GuildRequests.RowOf(person);
        // Players who are away find it in the chat: it tells them that they were let in.
        guild.Say(QMConfig.GUILD_CHAT_TYPE_JOIN, new RespCommon.GuildChatDataJoin().From(row),
            except: person.Connection is null ? null : person);
    }

    /// <summary>
    /// Lets the leader see who would follow if they quit without naming anybody. The id is empty if
    /// there is no other member.
    /// </summary>
    [Request<ReqGuildGetNextLeader>]
    static RespGuildGetNextLeader NameNext(Account account) => new() { playerId = Next(account.NeedGuild(), account)?.Id ?? "" };

    /// <summary>
    /// The highest role comes first, then the highest level. If both are equal, the one earlier in
    /// Members is taken.
    /// </summary>
    static Account? Next(Guild guild, Account leader) =>
        guild.Members.Where(member => member != leader).OrderByDescending(static member => member.Membership.role)
            .ThenByDescending(static member => member.Record.level).FirstOrDefault();

    /// <param name="playerId">The next leader. Only a leader names one.</param>
    [Request<ReqGuildQuit>]
    public static void Quit(Account account, string playerId = "")
    {
        var guild = account.NeedGuild();
        var seat = account.Membership;
        // Built before the lead is handed over, which makes the player a plain member: the
        // farewell below shows the role they had.
        var row = GuildRequests.RowOf(account);
        if (seat.role == QMConfig.GUILD_ROLE_LEADER && guild.Members.Count > 1)
        {
            // An id that is empty, unknown or the leader's own falls back to Next, which finds
            // somebody because there is more than one member.
            var next = guild.Members.FirstOrDefault(member => member.Id == playerId && member != account) ?? Next(guild, account)!;
            guild.SetRole(account, next, QMConfig.GUILD_ROLE_LEADER);
        }
        Go(guild, account);
        int[] waits = account.Settings.GuildEnterCD;
        if (waits.Length > 0)
        {
            // NextWait picks a place in the list of waits and needs the old enterCd, so it runs
            // before that is overwritten. Apply refuses until the new time has come; Accept
            // doesn't look at it.
            seat.lastCDIdx = GuildRoles.NextWait(waits, seat.lastCDIdx, seat.enterCd, account.Settings.GuildResetEnterCD, account.Now);
            seat.enterCd = account.Now + waits[seat.lastCDIdx];
        }
        // The last one to leave dissolves the guild, and there is nobody left to read a farewell.
        if (guild.Members.Count == 0) account.World.Dissolve(guild);
        else
            guild.Say(QMConfig.GUILD_CHAT_TYPE_LEAVE,
                new RespCommon.GuildChatDataLeave { playerId = account.Id, name = row.name, icon = row.icon, role = row.role });
    }

    static void Go(Guild guild, Account member)
    {
        // The board and the chests have their turn before guild.Remove, while the person is still
        // a member.
        ExchangeBoard.TakeBack(member);
        SharedChests.TakeBack(member);
        guild.Remove(member);
        guild.Show(new RespGuildMemberRemove { playerId = member.Id });
    }

    /// <summary>
    /// Searches this guild only, so nobody can remove or promote a member of another one.
    /// </summary>
    static Account Member(Guild guild, string playerId) =>
        guild.Members.FirstOrDefault(member => member.Id == playerId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqGuildRemove>]
    public static void Remove(Account account, string playerId)
    {
        var guild = account.NeedGuild();
        var member = Member(guild, playerId);
        if (!GuildRoles.MayRemove(account.Membership.role, member.Membership.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Go(guild, member);
        member.Push(new RespGuildRemoveToPlayer());
        member.Write(QMConfig.GUILD_CHAT_TYPE_KICKOUT_SELF, account.Signed<RespCommon.GuildChatDataKickoutSelf>());
        guild.Say(QMConfig.GUILD_CHAT_TYPE_KICKOUT_OTHER, new RespCommon.GuildChatDataKickoutOther
        {
            playerId = account.Id, name = account.Record.name, icon = account.Record.icon, role = account.Membership.role,
            memberId = member.Id, memberName = member.Record.name
        });
    }

    [Request<ReqGuildChangeRole>]
    public static void ChangeRole(Account account, string playerId, int role)
    {
        var guild = account.NeedGuild();
        var member = Member(guild, playerId);
        // Roles are ordered numbers from member up to leader. The range is checked because the
        // number comes with the request; MaySet then weighs the roles of both people against the
        // new one.
        if (role is < QMConfig.GUILD_ROLE_MEMBER or > QMConfig.GUILD_ROLE_LEADER
                || !GuildRoles.MaySet(account.Membership.role, member.Membership.role, role))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Setting the role that a member already has passes quietly, without a line in the chat.
        if (role != member.Membership.role) guild.SetRole(account, member, role);
    }

    /// <summary>Gives a member a role. There is only one leader: naming another makes the old one a plain member.</summary>
    static void SetRole(this Guild guild, Account account, Account member, int role)
    {
        // Built before any role changes, so that oldRole is the one the member is about to lose.
        var entry = new RespCommon.GuildChatDataRole
        {
            playerId = account.Id, name = account.Record.name, icon = account.Record.icon, role = role, oldRole = member.Membership.role,
            memberId = member.Id, memberName = member.Record.name
        };
        // The person who names a leader is the one who steps down, and does so first, so there are
        // never two leaders.
        if (role == QMConfig.GUILD_ROLE_LEADER) Take(account, QMConfig.GUILD_ROLE_MEMBER);
        Take(member, role);
        guild.Say(QMConfig.GUILD_CHAT_TYPE_ROLE, entry);

        // Only members who may open the door see who waits there.
        void Take(Account one, int newRole)
        {
            // The old right has to be read before the role is overwritten.
            bool wasDoorkeeper = GuildRoles.MayInvite(one.Membership.role), isDoorkeeper = GuildRoles.MayInvite(newRole);
            one.Membership.role = newRole;
            guild.Renew(one);
            if (isDoorkeeper == wasDoorkeeper) return;
            // A new doorkeeper is told of each waiting application as if it had just come in: with
            // three waiting, applyNum rises by three unless they have the talk open. One who loses
            // the right has them taken off the list, though the applications themselves stay open.
            foreach (var (person, time) in Outside(guild).ToArray())
                if (isDoorkeeper) Announce(one, person, time);
                else TellGone(one, person.Id, QMConfig.GUILD_APPLY_REMOVE_REFUSE);
        }
    }
}
