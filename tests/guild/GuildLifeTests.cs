/*
 * Runs the habits of the neighbours on the server and checks through the client's guild module
 * what the player notices of them. Live drives it all: it moves the server's clock ahead, lets one
 * neighbour act once and steps a few frames so that the news reaches the client. Sit makes the
 * player a member of Warm Windows, while other tests knock at a door or found a Circle first. The
 * pauses are part of each test, since many habits depend on the time that has passed.
 */
using Town.Server;
using static Town.QMConfig;

namespace Town.Tests;

/// <summary>What the neighbours do in Circles, one habit after the other.</summary>
public sealed class GuildLifeTests : GuildTest
{
    /// <summary>Lets a neighbour act the given number of times, with a pause in seconds before each.</summary>
    void Live(int who, int times = 1, int pause = 0)
    {
        for (int i = 0; i < times; i++)
        {
            if (pause > 0) Server.World.Ahead += TimeSpan.FromSeconds(pause);
            var person = Neighbour(who);
            HabitAttribute.Run(person);
            Step(5);
        }
    }

    void Sit(string account = "circle")
    {
        var warm = Find("Warm Windows");
        // The player is seated on the server without applying, so the client has to enter again to
        // learn of it. CheckPush then brings the chat and the letters that the tests read.
        Server.World.FindGuild(warm.guildId)!.Add(Account);
        Enter(account);
        Wait(moduleGuild.CheckPush());
    }

    [Fact]
    public void Posy_opens_at_the_second_knock()
    {
        var warm = Find("Warm Windows");
        for (int knock = 1; knock <= 2; knock++)
        {
            Assert.True(Wait(moduleGuild.GuildApply(warm.guildId, warm.badge, warm.name)));
            // A turn straight after the knock must decide nothing. Only the next one, 70 seconds
            // later, answers: with a refusal the first time and an open door the second.
            Live(Townspeople.POSY);
            Assert.False(moduleGuild.IsJoined());
            Live(Townspeople.POSY, pause: 70);
            Assert.Equal(knock == 2, moduleGuild.IsJoined());
        }
        Wait(moduleGuild.CheckPush());
        Assert.Contains(moduleGuild.GetInboxMsgs(), static letter => letter.IsApplyRefused);
    }

    [Fact]
    public void Who_helps_rises_and_who_asks_is_helped()
    {
        Sit();
        Live(Townspeople.DENG);
        var wish = moduleGuild.GetChatMsgs().Single(static item => item.IsResReq).resReq!;
        // Three pieces are given below with autoBuy off, so the player must own them beforehand.
        Account.Give(wish.resRequestId, 5);
        List<int> roles = [];
        // Posy has a turn after each piece given: the first makes the player ELITE, the second
        // changes nothing and the third makes VICE.
        for (int i = 0; i < 3; i++)
        {
            Assert.True(Wait(moduleGuild.GuildHelpResRequest(wish.playerId, wish.resRequestId, autoBuy: false)));
            Live(Townspeople.POSY);
            roles.Add(moduleGuild.GetSelfRole());
        }
        Assert.Equal([GUILD_ROLE_ELITE, GUILD_ROLE_ELITE, GUILD_ROLE_VICE], roles);
        int wheat = moduleItem.GetItemCount("1101");
        Assert.True(Wait(moduleGuild.GuildSetResRequest("1101")));
        // Three turns 500 seconds apart bring one piece each, hence wheat + 3.
        Live(Townspeople.FERN, times: 3, pause: 500);
        Assert.Equal(wheat + 3, moduleItem.GetItemCount("1101"));
    }

    [Fact]
    public void Where_no_neighbour_sits_the_others_help_and_ask()
    {
        var late = Find("Belated Tea");
        Assert.True(Wait(moduleGuild.GuildApply(late.guildId, late.badge, late.name)));
        Wait(moduleGuild.CheckPush());
        int wheat = moduleItem.GetItemCount("1101");
        Assert.True(Wait(moduleGuild.GuildSetResRequest("1101")));
        // Posy's turns move the world on, but the help and the new wish have to come from the
        // Circle's other members.
        Live(Townspeople.POSY, times: 3, pause: 500);
        Assert.Equal(wheat + 3, moduleItem.GetItemCount("1101"));
        Assert.Contains(moduleGuild.GetChatMsgs(), static item => item.IsResReq && item.resReq!.playerId != Self);
    }

    [Fact]
    public void Neighbours_dont_all_speak_as_soon_as_somebody_comes_home()
    {
        int[] neighbours = [Townspeople.POSY, Townspeople.DENG, Townspeople.FERN, Townspeople.MAN];
        Sit();
        foreach (int who in neighbours) Live(who);
        // A day goes by in which nobody has a turn. The round directly after the return must stay
        // silent, although each neighbour has been quiet for long; with half an hour before each
        // turn, each then says one thing.
        Server.World.Ahead += TimeSpan.FromDays(1);
        Enter("circle");
        Wait(moduleGuild.CheckPush());
        foreach (int who in neighbours) Live(who);
        Assert.Equal(0, CountLines());
        foreach (int who in neighbours) Live(who, pause: 1800);
        Assert.Equal(neighbours.Length, CountLines());

        static int CountLines() => moduleGuild.GetChatMsgs().Count(static item => item.IsText || item.IsEmoj);
    }

    [Fact]
    public void Posy_also_writes_to_those_who_only_play_before_dawn()
    {
        Sit();
        Server.World.Ahead += TimeSpan.FromHours(20); // it is 5 in the morning
        for (int day = 1; day <= 3; day++)
        {
            // Two turns a day, but one letter: the count has to equal the day and not twice the
            // day.
            Live(Townspeople.POSY, times: 2);
            Assert.Equal(day, moduleGuild.GetInboxMsgs().Count(static letter => letter.IsNote));
            Server.World.Ahead += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void Who_only_plays_at_night_sees_the_one_who_left_return()
    {
        Sit();
        Server.World.Ahead += TimeSpan.FromHours(12.25); // it is a quarter past nine
        // On odd nights he is gone at the end, on even nights he is back. The turns of one night
        // take 70 + 2 * 600 = 1270 seconds, so each night starts about 21 minutes later than the
        // one before, the fourth at about 22:18.
        for (int night = 1; night <= 4; night++)
        {
            Live(Townspeople.MAN);
            Live(Townspeople.POSY, pause: 70);
            Live(Townspeople.MAN, times: 2, pause: 600);
            Assert.Equal(night % 2 == 0, Neighbour(Townspeople.MAN).Guild == Account.Guild);
            Server.World.Ahead += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void Fern_tells_what_she_would_swap_until_somebody_does()
    {
        // Sit seats whoever is logged in before it enters the account it is given, so "rope" has
        // to be logged in already.
        Enter("rope");
        Sit("rope");
        Live(Townspeople.FERN);
        var swap = moduleGuild.GetChatMsgs().Single(static item => item.IsExBoard).exBoard!;
        Assert.Equal(Neighbour(Townspeople.FERN).Id, swap.playerId);
        Account.Give(swap.exItemId!, 100);
        // Counted after the gift and before the swap, so the difference is what the swap itself
        // brings.
        int held = moduleItem.GetItemCount(swap.itemId!);
        Assert.True(Wait(moduleExchangeBoard.SubmitExchangeBoard(swap.buildId, swap.boardGId, "")));
        Step(5);
        Assert.Equal(held + swap.num, moduleItem.GetItemCount(swap.itemId!));
        Assert.DoesNotContain(moduleGuild.GetChatMsgs(), static item => item.IsExBoard);
    }

    [Fact]
    public void Pip_is_asked_twice()
    {
        Found();
        var pip = Neighbour(Townspeople.PIP);
        Befriend(pip);
        Live(Townspeople.PIP);
        Assert.False(Wait(moduleGuild.GuildInvite(pip.Id, "Come!"))); // he has no Circle house yet
        // 90,000 seconds are 25 hours, enough for him to get the Circle house without which the
        // invitation above failed.
        Live(Townspeople.PIP, pause: 90_000);
        Ask(new ReqGuildGetResHelp());
        for (int asked = 1; asked <= 2; asked++)
        {
            Assert.True(Wait(moduleGuild.GuildInvite(pip.Id, "Come!")));
            Live(Townspeople.PIP, pause: 30);
            Assert.Equal(asked == 2, pip.Guild == Account.Guild);
        }
    }

    /// <summary>Old letters don't keep them from it, either.</summary>
    [Fact]
    public void Neighbours_who_had_no_answer_for_a_day_knock_again()
    {
        Find("Warm Windows");
        Found();
        Account pip = Neighbour(Townspeople.PIP), man = Neighbour(Townspeople.MAN);
        Befriend(pip);
        Let(man, new ReqGuildQuit());
        Live(Townspeople.PIP);
        Live(Townspeople.PIP, pause: 90_000); // now he has a Circle house
        Live(Townspeople.MAN, pause: 30_000);
        Ask(new ReqGuildGetResHelp());
        Assert.True(Wait(moduleGuild.GuildInvite(pip.Id, "Come!")));
        Live(Townspeople.PIP, pause: 90_000);
        Live(Townspeople.MAN);
        // Between their last two turns lie 120,000 seconds for Pip and 90,000 for the other, both
        // more than a day. Single and the range together show that the old application was
        // renewed, neither left as it was nor joined by a second one.
        Assert.All([pip, man], person => Assert.InRange(person.Membership.applications.Values.Single(), person.Now - 60, person.Now));
    }

    [Fact]
    public void Three_days_pass_and_the_client_knows_what_the_server_knows()
    {
        Sit();
        for (int hour = 0; hour < 72; hour++)
        {
            // Each neighbour waits ten minutes, so a round lasts an hour if there are six of them.
            // Only rounds 0, 9, 18 and so on up to 63 are compared.
            for (int who = 0; who < Townspeople.NeighbourCount; who++) Live(who, pause: 600);
            if (hour % 9 != 0) continue;
            Step(70);
            // The server's members are put into the client's own type, so that Key and Line treat
            // both sides alike. Sorting by id makes the order of the lists irrelevant.
            RespCommon.GuildMemberInfo[] members = [.. Account.Guild!.Members.Select(static member => new RespCommon.GuildMemberInfo
            {
                accountId = member.Id, role = member.Membership.role, helpResTimes = member.Membership.helps
            })];
            Assert.Equal(members.OrderBy(Key).Select(Line),
                moduleGuild.GetMembers(sort: false, includeSelf: true).OrderBy(Key).Select(Line));
            Assert.Equal(Account.Membership.msgNum, moduleGuild.GetMsgNum());
        }
        Assert.DoesNotContain(ServerLog, static line => line.Contains("Exception", StringComparison.Ordinal));
        Assert.Contains(moduleGuild.GetInboxMsgs(), static letter => letter.IsNote);
        Assert.Contains(moduleGuild.GetChatMsgs(), static item => item.IsJoin || item.IsLeave);
        string[] lines = [.. moduleGuild.GetChatMsgs().Where(static item => item.IsText).Select(static item => item.text!.content)];
        // With hardly any lines the next check would prove nothing. It pairs each line with the
        // one after it.
        Assert.True(lines.Length > 9);
        Assert.DoesNotContain(lines.Zip(lines.Skip(1)), static pair => pair.First == pair.Second); // nobody repeats the last one

        static string Key(RespCommon.GuildMemberInfo member) => member.accountId;
        static string Line(RespCommon.GuildMemberInfo member) => $"{member.accountId} {member.role} {member.helpResTimes}";
    }
}
