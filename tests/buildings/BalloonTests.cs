using Town.Server;

namespace Town.Tests;

/// <summary>When the balloon comes, and what its fireworks cost.</summary>
public sealed class BalloonTests : GameTest
{
    const string LASHWOOD = "101";

    public BalloonTests() : base(sampleWorld: true)
    {
        Start();
        Enter("lashwood");
    }

    int? Due(string mapId) => Wait(Net.SendAsync<RespEnterMap>(new { op = "enterMap", mapId }))?.airshipInfo?.appearTime - Account.Now;

    object? Drop(int times, string fogData = "")
    {
        object? last = null;
        for (int i = 0; i < times; i++) last = Wait(Net.SendAsync(new { op = "bomb", mapId = LASHWOOD, bombType = QMConfig.BOMB_TYPE_AIRSHIP, itemIds = new[] { "2001" }, costs = new[] { 1 }, bombId = "", fogData }));
        return last;
    }

    [Fact]
    public void It_comes_to_chapters_drops_one_for_nothing_and_stays_away_for_hours()
    {
        Assert.Equal((null, 0), (Due("1"), Due(LASHWOOD)));
        var land = new { op = "airShipInit", mapId = LASHWOOD, posId = 1000 };
        Assert.NotNull(Wait(Net.SendAsync(land)));
        Assert.Null(Wait(Net.SendAsync(land)));
        Assert.InRange(Due(LASHWOOD) ?? 0, 3.9 * 3600, 4 * 3600);

        lock (Server.World.Lock) Account.ChangeFinance(QMConfig.PRICE_TYPE_SUPERMONEY, 12 - Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.NotNull(Drop(1));
        Assert.Equal(12, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.NotNull(Drop(2));
        Assert.Equal(0, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.Null(Drop(1)); // the last one was the balloon itself
    }

    [Fact]
    public void A_bang_that_the_server_refuses_costs_nothing_and_clears_nothing()
    {
        Wait(Net.SendAsync(new { op = "airShipInit", mapId = LASHWOOD, posId = 1000 }));
        Drop(1);
        string before = State();
        Assert.Null(Drop(1, fogData: "of another map"));
        Assert.Equal(before, State());
        Assert.Equal(Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY));

        string State() => Json.Write(new { Account.Stacks, Account.Figures, gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), map = PlayerMap.Of(Account, LASHWOOD).Changed });
    }
}
