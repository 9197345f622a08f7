using Newtonsoft.Json;
using Town.Server;

namespace Town.Tests;

/// <summary>Two real clients on one server and one clock.</summary>
public sealed class TwoClientsTests : GameTest
{
    const int ROUNDS = 3;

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
        if (_other is null) return;
        _other.Frame();
    }

    protected override bool IsQuiet()
    {
        if (!base.IsQuiet()) return false;
        if (_other is null) return true;
        if (!(bool)_other.IsQuiet) return false;
        (int Received, int Sent, bool Ended)? traffic = _other.Traffic;
        return traffic is not { Ended: false } his
            || (Server.Connections is [{ IsOver: false } first, ..] && first.Traffic == (his.Sent, his.Received));
    }

    public override void Dispose()
    {
        ((IDisposable)_other).Dispose();
        base.Dispose();
    }

    /// <summary>Whatever both ask for in the same moment, and whatever one of them does to the other:
    /// both clients know what they own.</summary>
    [Theory]
    [InlineData("friends", "told")]
    [InlineData("circle", "garden")]
    public void What_one_player_does_the_client_of_another_knows(string ticket, string friend)
    {
        Task entered = _other.Enter(friend);
        Until(() => entered.IsCompleted);
        entered.GetAwaiter().GetResult();
        var his = Server.Connections[0].Account!;
        Enter(ticket);
        var dice = new Random(1);
        var liar = new Liar(dice, body => Wait(moduleNet.SendAsync(body, skipErr: false))!);
        var rival = new Liar(dice, body => Json.Parse(Wait((Task<string>)_other.Ask(body.ToString(Formatting.None)))));
        liar.LookAround("1");
        rival.LookAround("1");
        for (int round = 0; round < ROUNDS; round++)
            foreach (var (op, members) in Liar.Requests)
            {
                var body = liar.Claim(op, members);
                bool same = dice.Next(2) == 0;
                string claim = (same ? body : rival.Claim(op, members)).ToString(Formatting.None);
                Task<string> second = _other.Ask(claim);
                var mine = Wait(moduleNet.SendAsync(body, skipErr: false))!;
                var reply = Json.Parse(Wait(second));
                Assert.True((int)mine["err"]! != ErrorCodes.SERVER && (int)reply["err"]! != ErrorCodes.SERVER,
                    $"{claim}\n{ServerLog.LastOrDefault()}");
                if ((int)mine["err"]! == 0) liar.Learn(mine);
                if ((int)reply["err"]! == 0) rival.Learn(reply);
            }
        Step(10);
        Assert.Equal(Books.Kept(Account).Order(), Books.Told.Order());
        Assert.Equal(Books.Kept(his).Order(), ((string[])_other.Told).Order());
    }
}
