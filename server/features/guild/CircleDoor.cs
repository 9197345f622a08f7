/*
 * Keeps who belongs to a Circle: applications, invitations, joining, leaving, removal and roles.
 * An open application is held twice, in the Circle's Door under the account id and in the
 * account's Membership under the Circle id; invitations have two sides as well, and whatever ends
 * one has to clear both. Knock, LetIn and Accept meet in Enter, while Quit and Remove meet in Go.
 * Forget sweeps out what has expired every second, but the methods that answer an application or
 * invitation check the time themselves and don't rely on the sweep.
 */
namespace Town.Server;

/// <summary>The door of a Circle: who knocks, who is asked in, who comes and who goes.</summary>
static class CircleDoor
{
    /// <summary>Who waits outside, and whom members have invited.</summary>
    [Kept("Town.Server.CircleDoor+Door")]
    sealed class Door
    {
        /// <summary>
        /// Account id to the time of the knock. Knock writes the same time into the account's own
        /// applications.
        /// </summary>
        public Dictionary<string, int> knocked = [];
        /// <summary>
        /// One entry for each pair of guest and inviting member, whereas the guest himself holds a
        /// single invitation per Circle. Two members asking the same guest make two entries here
        /// and one there.
        /// </summary>
        public List<RespCommon.GuildInviteInfo> invited = [];
    }

    /// <summary>
    /// Serves for limits as well as durations. With the 0 passed here, a wait ends as soon as Now
    /// moves on, and CheckChairs refuses everybody.
    /// </summary>
    static int Valid(World world, string what) => world.Tables.Setting("guild." + what, 0);

    /// <summary>
    /// The last moment still counts: with a duration of 60, something from 1000 lasts at 1060 and
    /// is over at 1061.
    /// </summary>
    static bool Lasts(World world, int time, string what) => world.Now <= time + Valid(world, what);

    /// <summary>
    /// Runs over the live dictionary whenever it is enumerated, so nobody may be added to it
    /// meanwhile. Entries that have expired or whose account isn't found are skipped, not removed.
    /// </summary>
    static IEnumerable<(Account Person, int Time)> Outside(Circle circle) =>
        from entry in circle.Get<Door>().knocked
        where Lasts(circle.World, entry.Value, "GuildApplyCD")
        let person = circle.World.Find(entry.Key)
        where person is not null
        select (person, entry.Value);

    public static IEnumerable<RespCommon.GuildApplyInfo> AtDoor(Circle circle) =>
        Outside(circle).Select(static guest => Applicant(guest.Person, guest.Time));

    static RespCommon.GuildApplyInfo Applicant(Account person, int time)
    {
        var row = person.RowOf<RespCommon.GuildApplyInfo>();
        row.applyTime = time;
        return row;
    }

    /// <summary>
    /// Only filters. An expired entry stays in the list until the same member asks the same guest
    /// again or Discard clears the guest's entries.
    /// </summary>
    public static IEnumerable<RespCommon.GuildInviteInfo> Invited(Circle circle) =>
        circle.Get<Door>().invited.Where(invitation => Lasts(circle.World, invitation.inviteTime, "GuildInviteCD"));

    /// <summary>
    /// Reads the player's side and doesn't look at the time, so an expired application is listed
    /// until Forget has run.
    /// </summary>
    public static IEnumerable<RespCommon.GuildSelfApplyInfo> KnockedAt(Account account) =>
        from entry in account.Membership.applications
        let circle = account.World.FindCircle(entry.Key)
        where circle is not null
        select new RespCommon.GuildSelfApplyInfo
        {
            guildId = circle.Id, name = circle.Sign.name, badge = circle.Sign.badge, applyTime = entry.Value
        };

    // ---- knocking

    static void CheckChairs(Circle circle)
    {
        // Reaching the limit is already full: with a limit of 30, somebody can join 29 members but
        // not 30.
        if (circle.Members.Count >= Valid(circle.World, "GuildMaxPlayerTotal")) throw new RefusedException(ErrorCodes.FULL_GUILD);
    }

    /// <summary>
    /// For those who come in by themselves. LetIn asks only CheckChairs, so members can still admit
    /// somebody who waits after the Circle has closed.
    /// </summary>
    static void CheckRoom(Circle circle)
    {
        CheckChairs(circle);
        if (circle.Sign.status == QMConfig.GUILD_STATUS_CLOSE) throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    static void CheckFree(Account account)
    {
        if (account.Circle is not null || !account.MayJoinCircles()) throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    /// <returns>The Circle's id if its door is open and the player is in; null if the player has to wait.</returns>
    [Request("guildApply")]
    public static object? Knock(Account account, string guildId)
    {
        var (circle, seat) = (CircleRequests.Need(account.World, guildId), account.Membership);
        CheckFree(account);
        CheckRoom(circle);
        // Has to come before the checks below: an expired application would otherwise count as a
        // second knock at this Circle, or towards the limit.
        Forget(account);
        // Three reasons share one answer: the wait after quitting isn't over, the level is too
        // low, or he already waits here. enterCd is a moment, not a duration, and at that very
        // moment he may knock again.
        if (account.Now < seat.enterCd || account.Record.level < circle.Sign.applyLevel || seat.applications.ContainsKey(guildId))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (seat.applications.Count > Valid(account.World, "GuildApplyLimit")) throw new RefusedException(ErrorCodes.NO_MORE);
        if (circle.Sign.status == QMConfig.GUILD_STATUS_OPEN)
        {
            // Nothing is written at the door in this case; Enter takes back what he has applied
            // for elsewhere.
            Enter(circle, account);
            return new { guildId };
        }
        // Both sides get one and the same time, so they expire together.
        seat.applications[guildId] = circle.Get<Door>().knocked[account.Id] = account.Now;
        foreach (var member in Doorkeepers(circle)) Announce(member, account, account.Now);
        return null;
    }

    /// <summary>
    /// The right to invite is also the right to answer applications; Waiting asks for the same one.
    /// </summary>
    static IEnumerable<Account> Doorkeepers(Circle circle) =>
        circle.Members.Where(static member => GuildRoles.MayInvite(member.Membership.role));

    static void Announce(Account member, Account person, int time)
    {
        // Whoever is reading the talk gets no count for it, so applyNum can be lower than the
        // number of people waiting.
        if (!member.Reads(CircleTalk.TALK)) member.Membership.applyNum++;
        if (member.HearsCircle) member.Push("guildApplyUpdate", new { data = Applicant(person, time) });
        else member.Push("guildSignUpdate", new { member.Membership.applyNum });
    }

    static void TellGone(Account member, string playerId, int why)
    {
        // Announce may not have counted this person, so without the floor the number could fall
        // below zero.
        member.Membership.applyNum = Math.Max(0, member.Membership.applyNum - 1);
        if (member.HearsCircle) member.Push("guildApplyRemove", new { playerId, type = why });
        else member.Push("guildSignUpdate", new { member.Membership.applyNum });
    }

    /// <summary>Ends a person's wait outside a Circle's door.</summary>
    static void Leave(Circle circle, Account person, int why)
    {
        person.Membership.applications.Remove(circle.Id);
        // If the door doesn't know him, the doorkeepers hear nothing, and their counts aren't
        // lowered for somebody who wasn't there.
        if (!circle.Get<Door>().knocked.Remove(person.Id)) return;
        foreach (var member in Doorkeepers(circle)) TellGone(member, person.Id, why);
    }

    [Request("guildApplyCancel")]
    public static void CancelKnock(Account account, string guildId)
    {
        if (!account.Membership.applications.ContainsKey(guildId)) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Without a Circle there is no door to clear and nobody to tell, so only the player's own
        // entry goes.
        if (account.World.FindCircle(guildId) is { } circle) Leave(circle, account, QMConfig.GUILD_APPLY_REMOVE_UNDO);
        else account.Membership.applications.Remove(guildId);
    }

    /// <summary>Takes back everything that a player has applied for: members of a Circle don't knock anywhere else.</summary>
    public static void TakeBack(Account account)
    {
        // The keys are copied because CancelKnock removes entries from the dictionary being
        // walked.
        foreach (string guildId in account.Membership.applications.Keys.ToArray()) CancelKnock(account, guildId);
    }

    /// <summary>
    /// Finds the person for LetIn and SendAway. A missing right, an unknown id, nobody waiting and
    /// an expired application are all refused alike. The time is checked here because the sweep may
    /// not have come by yet.
    /// </summary>
    static Account Waiting(Account member, Circle circle, string playerId)
    {
        if (!GuildRoles.MayInvite(member.Membership.role) || member.World.Find(playerId) is not { } person
                || !circle.Get<Door>().knocked.TryGetValue(playerId, out int time) || !Lasts(member.World, time, "GuildApplyCD"))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return person;
    }

    [Request("guildApplyAgree")]
    public static void LetIn(Account account, string playerId)
    {
        var circle = account.NeedCircle();
        var person = Waiting(account, circle, playerId);
        // Checked before Leave, so that the application survives when the Circle is full.
        CheckChairs(circle);
        // Has to come before Enter. Otherwise TakeBack in there would find this application still
        // open and report it to the doorkeepers as withdrawn instead of agreed.
        Leave(circle, person, QMConfig.GUILD_APPLY_REMOVE_AGREE);
        Enter(circle, person);
        person.Push("guildApplyAgreeToPlayer", new { guildId = circle.Id });
    }

    [Request("guildApplyRefuse")]
    public static void SendAway(Account account, string playerId)
    {
        var (circle, sign) = (account.NeedCircle(), account.NeedCircle().Sign);
        var person = Waiting(account, circle, playerId);
        Leave(circle, person, QMConfig.GUILD_APPLY_REMOVE_REFUSE);
        person.Push("guildApplyRefuseToPlayer", new { guildId = circle.Id });
        person.Write(QMConfig.GUILD_CHAT_TYPE_APPLY_REFUSED, new RespCommon.GuildChatDataApplyRefused
        {
            guildId = circle.Id, badge = sign.badge, guildLevel = sign.level, guildName = sign.name
        });
    }

    /// <summary>Ends applications and invitations that weren't answered in time, or whose Circle has no members left.</summary>
    [EverySecond]
    public static void Forget(Account account)
    {
        var seat = account.Membership;
        // Copied into an array, since the loop takes entries out of the same collection.
        foreach (string guildId in seat.applications
            .Where(entry => !Lasts(account.World, entry.Value, "GuildApplyCD") || IsDeserted(entry.Key))
            .Select(static entry => entry.Key).ToArray())
        {
            account.Push("guildApplyRemoveToPlayer", new { guildId });
            // A Circle that can't be found has no door to clear and no sign to quote in a message,
            // so the entry is simply dropped.
            if (account.World.FindCircle(guildId) is not { Sign: var sign } circle)
            {
                seat.applications.Remove(guildId);
                continue;
            }
            Leave(circle, account, QMConfig.GUILD_APPLY_REMOVE_EXPIRED);
            account.Write(QMConfig.GUILD_CHAT_TYPE_APPLY_EXPIRED, new RespCommon.GuildChatDataApplyExpired
            {
                guildId = guildId, badge = sign.badge, guildLevel = sign.level, guildName = sign.name
            });
        }
        foreach (var invitation in seat.invitations.Where(invitation => !Lasts(account.World, invitation.inviteTime, "GuildInviteCD")
            || IsDeserted(invitation.guildId)).ToArray())
        {
            // Lowers msgNum and chatNum, so it has to run before the push that sends them.
            Discard(account, invitation.guildId);
            account.Push("guildInviteRemoveToPlayer", new { invitation.guildId });
            account.Push("guildSignUpdate", new { seat.chatNum, seat.msgNum }); // the client may have dropped it without counting
        }

        // The pattern also fits null, so a Circle that isn't found counts as deserted, like one
        // without members.
        bool IsDeserted(string guildId) => account.World.FindCircle(guildId) is not { Members.Count: > 0 };
    }

    // ---- asking in

    [Request("guildInvite")]
    public static void Invite(Account account, string playerId, string inviteDesc)
    {
        var (circle, world) = (account.NeedCircle(), account.World);
        // One answer for every reason, so the member isn't told which condition the guest failed.
        if (!GuildRoles.MayInvite(account.Membership.role) || world.Find(playerId) is not { } guest || guest.Circle is not null
                || !guest.MayJoinCircles() || !account.IsFriendOf(guest))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        CheckChairs(circle);
        var (door, sign) = (circle.Get<Door>(), circle.Sign);
        // Blocks only the same member asking the same guest while the first invitation lasts;
        // another member may still ask him.
        if (Invited(circle).Any(other => other.playerId == playerId && other.invitePlayerId == account.Id))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var invitation = new RespCommon.GuildSelfInviteInfo
        {
            guildId = circle.Id, name = sign.name, desc = sign.desc, badge = sign.badge, guildLevel = sign.level, inviteTime = world.Now,
            inviteDesc = CircleTalk.Fitting(account, inviteDesc, "GuildInviteTextLimit")
        };
        // Only expired entries of this pair can be left here, as a lasting one was refused above.
        door.invited.RemoveAll(other => other.playerId == playerId && other.invitePlayerId == account.Id);
        door.invited.Add(new() { playerId = playerId, invitePlayerId = account.Id, inviteTime = world.Now });
        var seat = guest.Membership;
        // On the guest's side a newer invitation replaces the older one from this Circle, whoever
        // sent it, and the time starts anew.
        bool isAgain = seat.invitations.RemoveAll(other => other.guildId == circle.Id) > 0;
        seat.invitations.Add(invitation);
        // A replaced invitation was counted before, so it counts again only when the number is
        // back at 0. The first invitation makes 0 into 1, a second one from the same Circle leaves
        // 1, and after a return to 0 the next makes it 1 again.
        if ((!isAgain || seat.msgNum == 0) && !guest.Reads(CircleTalk.LETTERS)) seat.msgNum++;
        if ((!isAgain || seat.chatNum == 0) && !guest.Reads(CircleTalk.TALK)) seat.chatNum++;
        guest.Push("guildInviteToPlayer", new { data = invitation });
        circle.Show("guildInviteUpdate", new { });
    }

    /// <summary>
    /// Ends an invitation on both sides, for Accept, Decline and Forget. Every member who had asked
    /// this guest into the Circle is told.
    /// </summary>
    static void Discard(Account guest, string guildId)
    {
        var seat = guest.Membership;
        // Invite keeps at most one invitation per Circle, so each number drops by one. The floor
        // is needed because a guest who was reading had none counted.
        if (seat.invitations.RemoveAll(invitation => invitation.guildId == guildId) > 0)
            (seat.msgNum, seat.chatNum) = (Math.Max(0, seat.msgNum - 1), Math.Max(0, seat.chatNum - 1));
        if (guest.World.FindCircle(guildId) is not { } circle) return;
        var invited = circle.Get<Door>().invited;
        foreach (var invitation in invited.Where(invitation => invitation.playerId == guest.Id).ToArray())
        {
            invited.Remove(invitation);
            guest.World.Find(invitation.invitePlayerId)?.Push("guildInviteRemove", new { playerId = guest.Id });
        }
    }

    static Circle Inviting(Account account, string guildId)
    {
        // Checks the time too, since an expired invitation stays in the list until the next sweep.
        if (account.Membership.invitations.Find(invitation => invitation.guildId == guildId) is not { } invitation
                || !Lasts(account.World, invitation.inviteTime, "GuildInviteCD"))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return CircleRequests.Need(account.World, guildId);
    }

    /// <summary>Accepts an invitation. Players who were invited need no certain level and don't have to wait.</summary>
    [Request("guildInviteAgree")]
    public static void Accept(Account account, string guildId)
    {
        var circle = Inviting(account, guildId);
        // Invite asked the same about the guest, but he may have joined another Circle since then.
        CheckFree(account);
        CheckRoom(circle);
        // Comes after all checks, so that a refusal leaves the invitation in place.
        Discard(account, guildId);
        Enter(circle, account);
    }

    [Request("guildInviteRefuse")]
    public static void Decline(Account account, string guildId)
    {
        // Called only for its refusal; the Circle itself isn't needed.
        Inviting(account, guildId);
        Discard(account, guildId);
    }

    // ---- coming and going

    public static void Enter(Circle circle, Account person)
    {
        // This includes an application to this very Circle, when the person comes in by invitation
        // while still waiting at its door.
        TakeBack(person);
        circle.Add(person);
        circle.Renew(person);
        var row = CircleRequests.RowOf(person);
        circle.Say(QMConfig.GUILD_CHAT_TYPE_JOIN, new RespCommon.GuildChatDataJoin().From(row), person);
    }

    [Request("guildGetNextLeader")]
    static object NameNext(Account account) => new { playerId = Next(account.NeedCircle(), account)?.Id ?? "" };

    /// <summary>
    /// The role decides first and the level only between equals: role 2 at level 10 goes before
    /// role 1 at level 40. Null if there is no other member.
    /// </summary>
    static Account? Next(Circle circle, Account leader) =>
        circle.Members.Where(member => member != leader).OrderByDescending(static member => member.Membership.role)
            .ThenByDescending(static member => member.Record.level).FirstOrDefault();

    /// <param name="playerId">The next leader. Only a leader names one.</param>
    [Request("guildQuit")]
    public static void Quit(Account account, string playerId = "")
    {
        var (circle, seat) = (account.NeedCircle(), account.Membership);
        // Read before the leadership passes on and before Go, because the farewell below names the
        // role he had.
        var row = CircleRequests.RowOf(account);
        if (seat.role == QMConfig.GUILD_ROLE_LEADER && circle.Members.Count > 1)
        {
            // A name that is no other member's falls back to Next, which finds somebody because
            // there is more than one member.
            var next = circle.Members.FirstOrDefault(member => member.Id == playerId && member != account) ?? Next(circle, account)!;
            circle.SetRole(account, next, QMConfig.GUILD_ROLE_LEADER);
        }
        Go(circle, account);
        int[] waits = account.Tables.Setting<int[]>("guild.GuildEnterCD", []);
        if (waits.Length > 0)
        {
            // NextWait needs the old enterCd, so it runs before the next line overwrites it. If it
            // picks a wait of 600 at 1000, Knock refuses him until 1600; Accept doesn't look at
            // it.
            seat.lastCDIdx = GuildRoles.NextWait(waits, seat.lastCDIdx, seat.enterCd,
                Valid(account.World, "GuildResetEnterCD"), account.Now);
            seat.enterCd = account.Now + waits[seat.lastCDIdx];
        }
        // Counted after Go, so 0 means that the last member has just left.
        if (circle.Members.Count == 0) account.World.Dissolve(circle);
        else
            circle.Say(QMConfig.GUILD_CHAT_TYPE_LEAVE,
                new RespCommon.GuildChatDataLeave { playerId = account.Id, name = row.name, icon = row.icon, role = row.role });
    }

    /// <summary>
    /// The common end of Quit and Remove. Both TakeBack calls run while he is still a member.
    /// </summary>
    static void Go(Circle circle, Account member)
    {
        SwapRope.TakeBack(member);
        SharedChests.TakeBack(member);
        circle.Remove(member);
        circle.Show("guildMemberRemove", new { playerId = member.Id });
    }

    /// <summary>
    /// Unlike Quit, this sets no new enterCd for the one who has to go.
    /// </summary>
    [Request("guildRemove")]
    public static void Remove(Account account, string playerId)
    {
        var circle = account.NeedCircle();
        if (circle.Members.FirstOrDefault(member => member.Id == playerId) is not { } member
                || !GuildRoles.MayRemove(account.Membership.role, member.Membership.role))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        Go(circle, member);
        member.Push("guildRemoveToPlayer");
        member.Write(QMConfig.GUILD_CHAT_TYPE_KICKOUT_SELF, account.Signed<RespCommon.GuildChatDataKickoutSelf>());
        circle.Say(QMConfig.GUILD_CHAT_TYPE_KICKOUT_OTHER, new RespCommon.GuildChatDataKickoutOther
        {
            playerId = account.Id, name = account.Record.name, icon = account.Record.icon, role = account.Membership.role,
            memberId = member.Id, memberName = member.Record.name
        });
    }

    [Request("guildChangeRole")]
    public static void ChangeRole(Account account, string playerId, int role)
    {
        var circle = account.NeedCircle();
        // The range check rests on the plain member being the lowest role and the leader the
        // highest.
        if (role is < QMConfig.GUILD_ROLE_MEMBER or > QMConfig.GUILD_ROLE_LEADER
                || circle.Members.FirstOrDefault(member => member.Id == playerId) is not { } member
                || !GuildRoles.MaySet(account.Membership.role, member.Membership.role, role))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // Setting the role he already has succeeds, but nothing is said in the Circle.
        if (role != member.Membership.role) circle.SetRole(account, member, role);
    }

    /// <summary>Gives a member a role. There is only one leader: naming another makes the old one a plain member.</summary>
    static void SetRole(this Circle circle, Account account, Account member, int role)
    {
        // Put together before Take, which overwrites the role that oldRole has to show.
        var entry = new RespCommon.GuildChatDataRole
        {
            playerId = account.Id, name = account.Record.name, icon = account.Record.icon, role = role, oldRole = member.Membership.role,
            memberId = member.Id, memberName = member.Record.name
        };
        // Demotes the one who acts, so account has to be the present leader here. Quit checks that
        // itself, ChangeRole leaves it to MaySet.
        if (role == QMConfig.GUILD_ROLE_LEADER) Take(account, QMConfig.GUILD_ROLE_MEMBER);
        Take(member, role);
        circle.Say(QMConfig.GUILD_CHAT_TYPE_ROLE, entry);

        // Only members who may open the door see who waits there.
        void Take(Account one, int newRole)
        {
            // Both are worked out before the role changes, or the old right would be lost.
            bool wasDoorkeeper = GuildRoles.MayInvite(one.Membership.role), isDoorkeeper = GuildRoles.MayInvite(newRole);
            one.Membership.role = newRole;
            circle.Renew(one);
            if (isDoorkeeper == wasDoorkeeper) return;
            // Brings the member's count and list into line: with three people waiting, a new
            // doorkeeper hears of three and a former one has three taken off. Their applications
            // stay open; the reason given goes only to this member's client.
            foreach (var (person, time) in Outside(circle).ToArray())
                if (isDoorkeeper) Announce(one, person, time);
                else TellGone(one, person.Id, QMConfig.GUILD_APPLY_REMOVE_REFUSE);
        }
    }
}
