/*
 * Checks the rules of Circles twice over: the client's verdict, such as a Reason from
 * CheckJoinGuild or CheckInvitePlayer, and then whether the request itself succeeds. The player
 * acts through moduleGuild, the neighbours through Let, and some tests set up membership or levels
 * directly on the server. News reaches the client fully only after CheckPush, and Enter logs in
 * again to show what the server has kept. Many tests are chains in which each step needs the state
 * left by the one before, so their order matters.
 */
using Town.Server;
using static Town.ModuleGuild;
using static Town.QMConfig;

namespace Town.Tests;

/// <summary>Founding, joining and leaving Circles: what the client allows is what the server does.</summary>
public sealed class GuildTests : GuildTest
{
    [Fact]
    public void A_founder_leads_a_circle_of_one_and_has_paid_for_it()
    {
        int gold = moduleUser.GetFinance(PRICE_TYPE_MONEY);
        Found();
        Assert.True(Wait(moduleGuild.CheckPush()));
        Assert.Equal((true, "Night Owls", 1, GUILD_ROLE_LEADER, 1),
            (moduleGuild.IsJoined(), moduleGuild.GetGuildName(), moduleGuild.GetGuildLevel(), moduleGuild.GetSelfRole(),
                moduleGuild.GetMemberCount()));
        Assert.Equal(gold - GuildCreateCost, moduleUser.GetFinance(PRICE_TYPE_MONEY));
        // The client knows the reason beforehand, and the request is sent all the same to see that
        // it fails too.
        Assert.Equal(Reason.SelfGuildExist, moduleGuild.CheckCreateGuild("Another"));
        Assert.False(Wait(moduleGuild.GuildCreate("Another", "", DefaultBadge, 1, 1, 10, 1)));
    }

    /// <summary>
    /// Each row spoils one argument and leaves the others valid: the name twice, the badge twice,
    /// then the status and the level. The test then makes sure that no Circle was founded and no
    /// gold taken.
    /// </summary>
    [Theory]
    [InlineData("   ", DefaultParts, 1, 10)]
    [InlineData("A name that is far too long for any sign", DefaultParts, 1, 10)]
    [InlineData("Cats", "2606|2611|2621|0", 1, 10)] // nobody has earned the cat yet
    [InlineData("Cats", "2611|2601|2621|0", 1, 10)] // a background isn't a figure
    [InlineData("Cats", DefaultParts, 3, 10)]
    [InlineData("Cats", DefaultParts, 1, 2)]
    public void A_sign_that_makes_no_sense_costs_nothing(string name, string badge, int status, int level)
    {
        int gold = moduleUser.GetFinance(PRICE_TYPE_MONEY);
        Assert.False(Wait(moduleGuild.GuildCreate(name, "", badge, status, 1, level, 1)));
        Assert.Equal((false, gold), (moduleGuild.IsJoined(), moduleUser.GetFinance(PRICE_TYPE_MONEY)));
    }

    /// <summary>
    /// Four parts between bars, the background first and the figure second; the row that swaps
    /// these two is refused. It has to be a constant, because attributes take nothing else.
    /// </summary>
    const string DefaultParts = "2601|2611|2621|0";

    [Fact]
    public void Who_knocks_waits_until_somebody_opens()
    {
        var guild = Find("Warm Windows");
        Assert.True(Wait(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name)));
        Assert.False(moduleGuild.IsJoined());
        // An open application already counts as a reason against another one, and the repeated
        // request below is refused accordingly.
        Assert.Equal(Reason.Applied, moduleGuild.CheckJoinGuild(Wait(moduleGuild.CacheGetGuildInfo(guild.guildId))!, 0));
        Assert.False(Wait(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name)));
        Refused(ErrorCodes.IMPOSSIBLE, Neighbour(Townspeople.MAN), new ReqGuildApplyAgree(Self)); // not hers to decide
        Let(Townspeople.POSY, new ReqGuildApplyAgree(Self));
        Until(moduleGuild.IsJoined, 5);
        Assert.True(Wait(moduleGuild.CheckPush()));
        // The number comes from the search made before joining, so the player is the one more.
        Assert.Equal((guild.memberCount + 1, GUILD_ROLE_MEMBER), (moduleGuild.GetMemberCount(), moduleGuild.GetSelfRole()));
        Assert.Contains(moduleGuild.GetChatMsgs(), static item => item.IsJoin && item.join!.playerId == Self);
    }

    [Fact]
    public void The_town_calls_its_Circles_in_the_language_that_was_chosen_last_unless_they_have_a_name_of_their_own()
    {
        // The ids are taken while the English names still hold. After the change of language they
        // show that a new name leads to the same Circle.
        string warm = Find("Warm Windows").guildId, soup = Find("Soup on Tuesdays").guildId;
        // A name that differs from the town's own must survive the translation, so "Stew" is still
        // found in German.
        Server.World.FindGuild(soup)!.Sign.name = "Stew";
        Let(Account, new ReqSetLang((int)LanguageEnum.de));
        Assert.Equal((warm, soup), (Find(German("circle.1.name")).guildId, Find("Stew").guildId));
        Assert.Equal(German("nameless"), Account.Record.name);
        Let(Account, new ReqSetLang((int)LanguageEnum.zh));
        // In Chinese no name may keep a Latin letter, which would betray one that was not
        // translated.
        Assert.All(Server.World.FindGuild(warm)!.Members, static member => Assert.DoesNotContain(member.Record.name, char.IsAsciiLetter));

        string German(string key) => Server.World.Speech.Text(LanguageEnum.de, $"server.{key}");
    }

    [Fact]
    public void Whoever_comes_for_the_first_time_is_spoken_to_in_the_language_of_his_title()
    {
        // The language has to arrive before the account is opened for the first time, because the
        // name is given at that moment. "level8" must therefore not have been opened earlier in
        // this test.
        GoOffline();
        Assert.NotNull(Wait(moduleNet.PostsAsync(URLS_NOTICEBERFORELOGIN, new { lang = (int)LanguageEnum.de })));
        Assert.Equal(Server.World.Speech.Text(LanguageEnum.de, "server.nameless"), Server.World.Open("level8").Record.name);
    }

    [Fact]
    public void Who_has_a_name_in_another_language_than_that_of_the_town_is_renamed_when_somebody_comes()
    {
        var fern = Neighbour(Townspeople.FERN);
        // A Chinese name in an English town. It is the request before the login that renames her,
        // so nobody has to enter.
        fern.Record.name = "蕨叶大婶";
        GoOffline();
        Assert.NotNull(Wait(moduleNet.PostsAsync(URLS_NOTICEBERFORELOGIN, new { lang = (int)LanguageEnum.en })));
        Assert.Equal("Fern Tuttle", fern.Record.name);
    }

    [Fact]
    public void An_open_door_lets_in_at_once_and_leaving_too_often_takes_longer_each_time()
    {
        var guild = Find("Belated Tea");
        List<int> waits = [];
        for (int i = 0; i < 3; i++)
        {
            Assert.True(Wait(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name)));
            Assert.True(moduleGuild.IsJoined());
            // The task can't be awaited here: it ends only after the question has been answered
            // with the tap on OK below.
            var leaving = moduleGuild.ConfirmQuit();
            Tap(Opened<MessageView>().btnOK);
            Assert.True(Wait(leaving));
            Assert.False(moduleGuild.IsJoined());
            // What is left of the wait in seconds, or 0 if the player may join at once.
            waits.Add(Math.Max(0, moduleGuild.GetCanJoinTime() - Now));
            var there = Wait(moduleGuild.CacheGetGuildInfo(guild.guildId))!;
            Assert.Equal(waits[^1] > 0 ? Reason.Cooldown : Reason.None, moduleGuild.CheckJoinGuild(there, 0));
            // Without a wait both sides are true and no application is sent, as it would succeed
            // and spoil the next round. With a wait the left side is false, so the application has
            // to fail.
            Assert.Equal(waits[^1] == 0, waits[^1] == 0 || Wait(moduleGuild.GuildApply(guild.guildId, "", "")));
            // Lets the wait run out, with a few seconds to spare, so that the next round can join
            // again.
            Later(waits[^1] + 11);
        }
        // Rounds to the nearest minute, since some seconds have passed by the time the wait is
        // read: 1795 + 30 = 1825, and 1825 / 60 * 60 = 1800.
        Assert.Equal([0, 1800, 7200], waits.Select(static wait => (wait + 30) / 60 * 60));
    }

    [Fact]
    public void Each_reason_against_joining_is_the_servers_reason_too()
    {
        // The loop relies on this order. The first two Circles accept an application each, and
        // these two are what makes the third one TooMany.
        var expected = new Dictionary<string, Reason>
        {
            ["Warm Windows"] = Reason.None, ["The Other Side"] = Reason.None, ["Soup on Tuesdays"] = Reason.TooMany,
            ["Crumbs and Sons"] = Reason.GuildClosed, ["Twelve Chairs"] = Reason.GuildFull
        };
        foreach (var (name, reason) in expected)
        {
            var guild = Find(name);
            var there = Wait(moduleGuild.CacheGetGuildInfo(guild.guildId))!;
            // One application less, or too many of them would be the reason.
            if (reason is Reason.GuildClosed or Reason.GuildFull) Wait(moduleGuild.GuildApplyCancel(Find("The Other Side").guildId));
            // The name stands on both sides only so that a failure tells which Circle it was.
            Assert.Equal((name, reason), (name, moduleGuild.CheckJoinGuild(there, 0)));
            Assert.Equal((name, reason == Reason.None), (name, Wait(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name))));
        }
        // The search still finds this Circle, but asking for its details gives null, and from then
        // on the module knows that it is dismissed.
        string gone = Find("Gone Fishing").guildId;
        Assert.Null(Wait(moduleGuild.CacheGetGuildInfo(gone)));
        Assert.True(moduleGuild.IsDismissed(gone));
    }

    [Fact]
    public void An_invitation_opens_the_door_once()
    {
        var warm = Find("Warm Windows");
        Befriend(Neighbour(Townspeople.FERN));
        Let(Townspeople.FERN, new ReqGuildInvite(Self, "There is soup."));
        // One letter is counted twice, among the messages and in the chat. Both numbers are there
        // before CheckPush has fetched the letter itself.
        Assert.Equal((true, 1, 1), (moduleGuild.IsInviteMe(warm.guildId), moduleGuild.GetMsgNum(), moduleGuild.GetChatNum()));
        Assert.True(Wait(moduleGuild.CheckPush()));
        Assert.Equal("There is soup.", moduleGuild.GetInboxMsgs().Single().inviteReceive!.inviteDesc);
        Assert.True(Wait(moduleGuild.GuildInviteAgree(warm.guildId)));
        Assert.Equal((warm.guildId, 0), (moduleGuild.GetGuildId(), moduleGuild.GetMsgNum()));
        // Joining has used up the invitation, so saying yes again fails.
        Assert.False(Wait(moduleGuild.GuildInviteAgree(warm.guildId)));
    }

    [Fact]
    public void Who_asks_while_the_player_is_reading_is_no_news_after_the_next_start()
    {
        var fern = Neighbour(Townspeople.FERN);
        Find("Warm Windows");
        Befriend(fern);
        // Messages and chat are opened and never closed, so whatever comes from now on counts as
        // read while it arrives.
        Assert.True(Wait(moduleGuild.GuildStartMsg()) && Wait(moduleGuild.GuildStartChat()));
        Let(fern, new ReqGuildInvite(Self, "There is soup."));
        Found();
        var pip = Neighbour(Townspeople.PIP);
        // Found asks for level 10, so Pip needs more than that for his application to be taken.
        pip.Record.level = 12;
        pip.Membership.isOpen = true;
        Let(pip, new ReqGuildApply(moduleGuild.GetGuildId()));
        // A new login takes the numbers from the server; they are 0 only if it has noted what was
        // read as well.
        Enter("circle");
        Assert.Equal((0, 0, 0), (moduleGuild.GetMsgNum(), moduleGuild.GetChatNum(), moduleGuild.GetApplyNum()));
    }

    [Fact]
    public void A_Circle_that_asks_again_is_news_to_whoever_has_read_its_first_letter()
    {
        Find("Warm Windows");
        // All three invite to the same Circle, so the second letter leaves the count at 1. Before
        // the third, everything is read and closed, and the count must rise from 0 to 1 again.
        foreach (int who in (int[])[Townspeople.FERN, Townspeople.POSY, Townspeople.DENG])
        {
            Befriend(Neighbour(who));
            if (who == Townspeople.DENG)
            {
                Assert.True(Wait(moduleGuild.GuildStartMsg()) && Wait(moduleGuild.GuildStartChat()));
                Assert.True(Wait(moduleGuild.GuildCloseMsg()) && Wait(moduleGuild.GuildCloseChat()));
                // Closing tells the server, and these two calls set the client's own counters
                // back.
                moduleGuild.ClearMsgNum();
                moduleGuild.ClearChatApplyNum();
            }
            Let(who, new ReqGuildInvite(Self, "There is soup."));
            Assert.Equal((1, 1), (moduleGuild.GetMsgNum(), moduleGuild.GetChatNum()));
        }
        Enter("circle");
        Assert.Equal((1, 1), (moduleGuild.GetMsgNum(), moduleGuild.GetChatNum()));
    }

    [Fact]
    public void Invitations_that_have_gone_cold_leave_nothing_unread()
    {
        Find("Warm Windows");
        // These two speak for different Circles, so the count is 2 here and not 1 as with several
        // letters from one Circle.
        foreach (int who in (int[])[Townspeople.FERN, Townspeople.NOD])
        {
            Befriend(Neighbour(who));
            Let(who, new ReqGuildInvite(Self, "There is soup."));
        }
        Assert.Equal((2, 2), (moduleGuild.GetMsgNum(), moduleGuild.GetChatNum()));
        // One second past the life of an invitation both counters must have dropped, without
        // anybody having read a letter.
        Later(GuildInviteCD + 1);
        Assert.Equal((0, 0), (moduleGuild.GetMsgNum(), moduleGuild.GetChatNum()));
    }

    [Fact]
    public void Of_two_who_want_the_last_chair_one_has_it_and_the_other_reads_why_not()
    {
        var guild = Find("Twelve Chairs");
        // A copy of the list as it is now, in its order, to compare with at the end.
        Account[] members = [.. Server.World.FindGuild(guild.guildId)!.Members];
        var leader = members[0];
        var other = members[^1];
        Let(other, new ReqGuildQuit());
        Befriend(leader);
        Let(leader, new ReqGuildInvite(Self, "One is free!"));
        // Fetched while the chair is free. The client goes by this, finds nothing against joining,
        // and only the server can know better later.
        var free = Wait(moduleGuild.CacheGetGuildInfo(guild.guildId))!;
        Assert.Equal(Reason.None, moduleGuild.CheckJoinGuild(free, moduleGuild.GetInviteMeTime(guild.guildId)));
        // Clears the wait that leaving may have brought, so that he can take his chair back before
        // the player says yes.
        other.Membership.enterCd = 0;
        Let(other, new ReqGuildApply(guild.guildId));
        Assert.False(Wait(moduleGuild.GuildInviteAgree(guild.guildId)));
        Assert.Contains(UtilsFunc.I18n("ui.guild.join.memberfull"), string.Concat(Told), StringComparison.Ordinal);
        // The failed attempt must not use up the invitation.
        Assert.Equal((false, true), (moduleGuild.IsJoined(), moduleGuild.IsInviteMe(guild.guildId)));
        // The order matches as well, because the one who left was the last on the list and comes
        // back at its end.
        Assert.Equal(members, Server.World.FindGuild(guild.guildId)!.Members);
    }

    [Fact]
    public void Where_the_last_member_has_left_nobody_waits_for_an_answer()
    {
        var nod = Neighbour(Townspeople.NOD);
        Befriend(nod);
        // The Circle is built by hand on the server so that Nod is its only member and it ends
        // when he goes.
        var guild = Server.World.CreateGuild();
        guild.Sign.guildId = guild.Id;
        guild.Sign.name = "Early Birds";
        guild.Sign.status = GUILD_STATUS_APPLY;
        guild.Add(nod, GUILD_ROLE_LEADER);
        Assert.True(Wait(moduleGuild.CheckPush()));
        Assert.True(Wait(moduleGuild.GuildApply(guild.Id, DefaultParts, "Early Birds")));
        Let(nod, new ReqGuildInvite(Self, "Up!"));
        Assert.Equal((1, true), (moduleGuild.GetAppliedCount(), moduleGuild.IsInviteMe(guild.Id)));
        Let(nod, new ReqGuildQuit());
        // No window is touched: within these frames the client has to learn by itself that both
        // the application and the invitation are void.
        Step(70);
        Assert.Equal((0, false), (moduleGuild.GetAppliedCount(), moduleGuild.IsInviteMe(guild.Id)));
        Assert.True(Assert.Single(moduleGuild.GetInboxMsgs()).IsApplyExpired);
        Assert.False(Wait(moduleGuild.GuildInviteAgree(guild.Id))); // the player says yes before hearing of it
        Assert.Contains(UtilsFunc.I18n("1007"), string.Concat(Told), StringComparison.Ordinal);
    }

    [Fact]
    public void Each_reason_against_an_invitation_is_the_servers_reason_too()
    {
        const int SOMEBODY = 200;
        var posy = Neighbour(Townspeople.POSY);
        var pip = Neighbour(Townspeople.PIP);
        // Somebody who is in no Circle and not yet a friend; the changes below take away one
        // reason after the other.
        var free = Townspeople.Of(Server.World, SOMEBODY);
        free.Membership.isOpen = true;
        Check(free, Reason.SelfNoGuild);
        Found();
        Wait(moduleGuild.CheckPush());
        Check(free, Reason.NotFriend);
        Befriend(free);
        Befriend(pip);
        Check(pip, Reason.UserGuildLocked);
        // This check really sends the invitation, which is why the very same call on the next line
        // gives Invited.
        Check(free, Reason.None);
        Check(free, Reason.Invited);
        Account.Membership.role = GUILD_ROLE_MEMBER;
        // The invitation has to run out first, or Invited might be found instead of Permission.
        // Entering again lets the client learn of the lower role.
        Later(GuildInviteCD + 1);
        Enter("circle");
        Wait(moduleGuild.CheckPush());
        Check(free, Reason.Permission);
        // She is no friend of the player, who may no longer invite either, yet the reason given is
        // that she has a Circle.
        Check(posy, Reason.UserGuildExist);

        // Asks the client first and the server second, and expects the request to succeed only for
        // None. A success changes the state for the checks that follow.
        void Check(Account person, Reason reason)
        {
            var card = Wait(moduleOtherUser.GetOtherAccountBaseInfo(person.Id, 0))!;
            Assert.Equal((person.Record.name, reason), (person.Record.name, moduleGuild.CheckInvitePlayer(card)));
            Assert.Equal((person.Record.name, reason == Reason.None),
                (person.Record.name, Wait(moduleGuild.GuildInvite(person.Id, "Come!"))));
        }
    }

    /// <summary>Rows: own role from member to leader; columns: the other's role.
    /// Each group of digits lists the roles that can be given.</summary>
    [Fact]
    public void Roles_can_be_given_as_far_as_one_s_own_reaches()
    {
        string[] expected = ["- - - -", "- - - -", "12 012 - -", "1234 01234 01234 -"];
        // Tries roles 0 to 4 in each cell and writes "-" if none is allowed. In row 3, "012" means
        // that a VICE may give an ELITE the roles 0, 1 and 2; a 4 occurs only in the leader's row.
        for (int own = 1; own <= 4; own++)
            Assert.Equal(expected[own - 1], string.Join(' ', Enumerable.Range(1, 4).Select(other => string.Concat(Enumerable.Range(0, 5)
                .Where(role => GuildRoles.MaySet(own, other, role))) is { Length: > 0 } roles ? roles : "-")));
        // Lists the pairs that are allowed, the remover first: 3 may remove 1 and 2, and 4 may
        // remove 1 to 3. Nobody removes an equal.
        Assert.Equal("3>1 3>2 4>1 4>2 4>3", string.Join(' ', from own in Enumerable.Range(0, 5)
            from other in Enumerable.Range(0, 5)
            where GuildRoles.MayRemove(own, other)
            select $"{own}>{other}"));
    }

    [Fact]
    public void A_leader_who_hands_over_the_lantern_is_a_plain_member()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        Assert.True(Wait(moduleGuild.GuildChangeRole(nod.Id, GUILD_ROLE_LEADER)));
        Step(10);
        Assert.Equal((GUILD_ROLE_MEMBER, GUILD_ROLE_LEADER), (moduleGuild.GetSelfRole(), moduleGuild.GetMemberRole(nod.Id)));
        Assert.False(Wait(moduleGuild.GuildChangeRole(nod.Id, GUILD_ROLE_MEMBER)));
        // Kept for the message below, because the client has no Circle to ask once the player is
        // out.
        string guild = moduleGuild.GetGuildName();
        moduleGuild.CancelPush();
        // Cancelling doesn't stop the stream at once, so the test waits until it has really ended;
        // otherwise the news of the removal might still come that way.
        Until(static () => !moduleGuild.IsReceivingPush());
        Let(nod, new ReqGuildRemove(Self)); // also with no window of the Circle open
        Until(() => !moduleGuild.IsJoined(), 5);
        Assert.Contains(UtilsFunc.I18n("ui.guild.kickout.desc", guild, nod.Record.name), Told);
        Assert.Contains(moduleGuild.GetInboxMsgs(), static item => item.IsKickoutSelf);
    }

    [Fact]
    public void Whoever_may_open_the_door_from_now_on_sees_who_waits_there_as_long_as_he_may()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        var fern = Neighbour(Townspeople.FERN);
        fern.Record.level = 12;
        fern.Membership.isOpen = true;
        Let(fern, new ReqGuildApply(moduleGuild.GetGuildId()));
        Assert.True(IsAnnounced());
        // Handing over makes the player a plain member, so the application must vanish from the
        // chat although Fern is still waiting.
        Assert.True(Wait(moduleGuild.GuildChangeRole(nod.Id, GUILD_ROLE_LEADER)));
        Step(10);
        Assert.False(IsAnnounced());
        // Up twice and down again: the application has to appear with the right to decide and go
        // with it, in the chat and in the counter alike.
        foreach (int role in (int[])[GUILD_ROLE_ELITE, GUILD_ROLE_VICE, GUILD_ROLE_MEMBER])
        {
            Let(nod, new ReqGuildChangeRole(Self, role));
            Assert.Equal((role, role > GUILD_ROLE_MEMBER), (role, IsAnnounced()));
            Assert.Equal((role, role > GUILD_ROLE_MEMBER ? 1 : 0), (role, moduleGuild.GetApplyNum()));
        }

        bool IsAnnounced() => moduleGuild.GetChatMsgs().Any(item => item.IsApplyReceive && item.applyReceive!.accountId == fern.Id);
    }

    [Fact]
    public void News_come_as_long_as_a_window_wants_them_and_ten_seconds_more()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        moduleGuild.CancelPush();
        // Five seconds lie within the ten of grace. The CheckPush that follows must call off the
        // pending end, or the stream would stop during the next 20 seconds.
        Step(60 * 5);
        Assert.True(Wait(moduleGuild.CheckPush()));
        Never(static () => !moduleGuild.IsReceivingPush(), 20);
        Let(nod, new ReqGuildChat(type: 0, "Anybody up?"));
        Assert.Equal("Anybody up?", moduleGuild.GetChatMsgs()[0].text!.content);
        int unread = moduleGuild.GetChatNum();
        moduleGuild.CancelPush();
        // Twelve seconds are past the grace, so the stream has ended. What Nod says then raises
        // the unread number but doesn't appear until CheckPush fetches it.
        Step(60 * 12);
        Assert.False(moduleGuild.IsReceivingPush());
        Let(nod, new ReqGuildChat(type: 0, "Nobody."));
        Assert.Equal(("Anybody up?", unread + 1), (moduleGuild.GetChatMsgs()[0].text!.content, moduleGuild.GetChatNum()));
        Assert.True(Wait(moduleGuild.CheckPush()));
        Assert.Equal("Nobody.", moduleGuild.GetChatMsgs()[0].text!.content);
    }

    [Fact]
    public void So_many_lines_fit_into_a_minute()
    {
        Found();
        Wait(moduleGuild.CheckPush());
        // Uses up the limit exactly, so the next line is one too many for the client's check and
        // for the request.
        for (int i = 0; i < GuildChatNumLimit; i++) Assert.True(Wait(moduleGuild.GuildChat(0, $"line {i}")));
        Assert.False(moduleGuild.CheckChatCd());
        Assert.False(Wait(moduleGuild.GuildChat(0, "one more")));
        Later(61);
        Assert.True(moduleGuild.CheckChatCd());
        Assert.True(Wait(moduleGuild.GuildChat(1, "2641")));
        Assert.False(Wait(moduleGuild.GuildChat(1, "nothing")));
        // The limit counts such a character as two. With a limit of 100 these would be 51
        // characters, which weigh 102. A minute has passed, so the number of lines isn't the
        // reason.
        Assert.False(Wait(moduleGuild.GuildChat(0, new string('月', GuildChatLimit / 2 + 1))));
    }

    [Fact]
    public void Goods_are_given_piece_by_piece_until_there_are_enough()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        int count = moduleTpl.GetGuildResRequestTpl("1102")!.count;
        Let(nod, new ReqGuildSetResRequest("1102"));
        // The client's own object, which is kept and read again below: its number has to grow with
        // each piece given.
        var wish = moduleGuild.GetChatMsgs().Single(static item => item.IsResReq).resReq!;
        int carrots = moduleItem.GetItemCount("1102");
        for (int given = 1; given <= carrots; given++)
        {
            Assert.True(Wait(moduleGuild.GuildHelpResRequest(nod.Id, "1102", autoBuy: false)));
            Step(5);
            Assert.Equal((given, carrots - given), (wish.resRequestNum, moduleItem.GetItemCount("1102")));
        }
        Assert.False(Wait(moduleGuild.GuildHelpResRequest(nod.Id, "1102", autoBuy: false))); // nothing left to give
        Account.Give("1102", count);
        // Goes on where the first loop ran out. The player got count new carrots and needs only
        // count - carrots of them, so the refusal afterwards is not for want of goods.
        for (int given = carrots; given < count; given++)
            Assert.True(Wait(moduleGuild.GuildHelpResRequest(nod.Id, "1102", autoBuy: false)));
        Assert.False(Wait(moduleGuild.GuildHelpResRequest(nod.Id, "1102", autoBuy: false)));
        Assert.DoesNotContain(moduleGuild.GetChatMsgs(), static item => item.IsResReq);
        // Each piece counts as one help, including those given before the player ran out.
        Assert.Equal(count, moduleGuild.GetMemberInfo(Self)!.helpResTimes);

        Assert.True(Wait(moduleGuild.GuildSetResRequest("1101")));
        Assert.False(Wait(moduleGuild.GuildSetResRequest("1101")));
        nod.Give("1101", 2);
        Let(nod, new ReqGuildHelpResRequest(Self, "1101", autoBuy: false));
        Let(nod, new ReqGuildHelpResRequest(Self, "1101", autoBuy: false));
        // Two pieces from the same helper come as one entry with num 2. Fetching it clears it, so
        // the second call finds nothing. The 2 in stock also relies on the player having had no
        // wheat before.
        var help = Wait(moduleGuild.GuildGetResHelp())!.Single();
        Assert.Equal(("Nod Bellows", "1101", 2, 2), (help.name, help.itemId, help.num, moduleItem.GetItemCount("1101")));
        Assert.Empty(Wait(moduleGuild.GuildGetResHelp())!);
    }
}
