/*
 * Runs a second client beside the usual one, both against the same server and stepped together by
 * Frame. Enter signs the other one in first, so his connection is the server's first; IsQuiet
 * relies on that order when it compares what was sent with what has arrived. The tests then let
 * both act on shared things, such as a neighbour's Circle, and at the end compare what the server
 * keeps for each account with what its client was told.
 */
using Newtonsoft.Json;
using Town.Server;

namespace Town.Tests;

/// <summary>Two real clients on one server and one clock.</summary>
public sealed class TwoClientsTests : GameTest
{
    const int ROUNDS = 3;

    /// <summary>
    /// Being dynamic, its members are looked up by name at run time: renaming one there breaks
    /// these tests only when they run.
    /// </summary>
    readonly dynamic _other;

    public TwoClientsTests() : base(sampleWorld: true)
    {
        Start();
        _other = OtherPlayer.Load(Time);
        AppContext.SetData(QMConfig.PLATFORM_PORT, Server.HttpPort); // both share the process's own settings
    }

    protected override void Frame()
    {
        base.Frame();
        // The constructor calls Start before it sets the field, so until then only the first
        // client is stepped.
        if (_other is null) return;
        _other.Frame();
    }

    protected override bool IsQuiet()
    {
        if (!base.IsQuiet()) return false;
        if (_other is null) return true;
        if (!(bool)_other.IsQuiet) return false;
        (int Received, int Sent, bool Ended)? traffic = _other.Traffic;
        // Nothing is under way when each side has received what the other sent. If he has received
        // 5 and sent 3, the server's end must show 3 and 5. A client without a live connection
        // counts as quiet.
        return traffic is not { Ended: false } his
            || (Server.Connections is [{ IsOver: false } first, ..] && first.Traffic == (his.Sent, his.Received));
    }

    public override void Dispose()
    {
        ((IDisposable)_other).Dispose();
        base.Dispose();
    }

    /// <summary>Lets both sign in, and returns the account of the other one.</summary>
    Account Enter(string ticket, string friend)
    {
        // He must come first, because the account is taken from connection 0 below. GetResult
        // throws again whatever went wrong in his login.
        Task entered = _other.Enter(friend);
        Until(() => entered.IsCompleted);
        entered.GetAwaiter().GetResult();
        Enter(ticket);
        return Server.Connections[0].Account!;
    }

    [Fact]
    public void Neighbours_bring_something_to_both_who_play()
    {
        const string wheat = "1101";
        var his = Enter("circle", "circle#2");
        Ask(new ReqGuildSelect("")); // this founds the town's Circles
        var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        foreach (var player in (Account[])[his, Account])
        {
            fern.Guild!.Add(player);
            Ask(player, new ReqGuildSetResRequest(wheat));
        }
        for (int i = 0; i < 4; i++)
        {
            HabitAttribute.Run(fern);
            Server.World.Ahead += TimeSpan.FromMinutes(8);
        }
        // The four runs of the habit are shared out evenly, so each of the two has got 2 pieces.
        Assert.Equal((2, 2), (his.Membership.requestNum, Account.Membership.requestNum));
    }

    [Fact]
    public void A_town_in_which_two_languages_are_read_changes_to_neither()
    {
        var his = Enter("circle", "circle#2");
        var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        Ask(his, new ReqSetLang((int)LanguageEnum.de));
        Ask(new ReqSetLang((int)LanguageEnum.zh));
        // One reads German and the other Chinese, so the name stays as it was; it changes only
        // when both have chosen Chinese.
        Assert.Equal("Fern Tuttle", fern.Record.name);
        Ask(his, new ReqSetLang((int)LanguageEnum.zh));
        Assert.Equal("蕨叶大婶", fern.Record.name);
    }

    /// <summary>Whatever both ask for in the same moment, and whatever one of them does to the other:
    /// both clients know what they own.</summary>
    [Theory]
    [InlineData("friends", "told")]
    [InlineData("circle", "garden")]
    public void What_one_player_does_the_client_of_another_knows(string ticket, string friend)
    {
        var his = Enter(ticket, friend);
        // The fixed seed makes the run repeatable. Both draw from the same dice, so an added or
        // moved draw changes all that follow.
        var dice = new Random(1);
        var liar = new Liar(dice, body => Wait(moduleNet.SendAsync(body, skipErr: false))!);
        var rival = new Liar(dice, body => Json.Parse(Wait((Task<string>)_other.Ask(body.ToString(Formatting.None)))));
        liar.LookAround("1");
        rival.LookAround("1");
        for (int round = 0; round < ROUNDS; round++)
            foreach (var (op, members) in Liar.Requests)
            {
                var body = liar.Claim(op, members);
                // In about half the cases both send the very same body and compete for one thing;
                // otherwise the rival claims something from what he has learnt himself.
                bool same = dice.Next(2) == 0;
                string claim = (same ? body : rival.Claim(op, members)).ToString(Formatting.None);
                // Sent before the first request is made and awaited only after it, so that both
                // are under way together.
                Task<string> second = _other.Ask(claim);
                var mine = Wait(moduleNet.SendAsync(body, skipErr: false))!;
                var reply = Json.Parse(Wait(second));
                // Refusals are fine here, as many claims are nonsense; only an error inside the
                // server fails the test.
                Assert.True((int)mine["err"]! != ErrorCodes.SERVER && (int)reply["err"]! != ErrorCodes.SERVER,
                    $"{claim}\n{ServerLog.LastOrDefault()}");
                if ((int)mine["err"]! == 0) liar.Learn(mine);
                if ((int)reply["err"]! == 0) rival.Learn(reply);
            }
        // Gives the last pushes time to arrive before the books are compared. They are sorted
        // because only their content counts.
        Step(10);
        Assert.Equal(Books.Kept(Account).Order(), Books.Told.Order());
        Assert.Equal(Books.Kept(his).Order(), ((string[])_other.Told).Order());
    }
}
