using Town.Server;

namespace Town.Tests;

/// <summary>Things that make clearing cheaper for a while.</summary>
public sealed class BuffTests() : GameTest(sampleWorld: true)
{
    const string AXE = "1505", BUFF = "1", MAP = "1";

    [Fact]
    public void A_sharp_axe_saves_pep_until_its_time_is_over()
    {
        Start();
        Enter();
        Account.Give(AXE, 2);
        Step(5);
        Assert.Equal(0, Account.Count(AXE)); // used at once

        moduleNet.Disconnect();
        Enter();
        LoadMap(MAP.ToInt());
        Assert.Equal(Now + 2 * 1200, moduleUser.GetBuffData(BUFF)!.endTime, 10d);
        Assert.Equal((8, 8), CostOfTen());
        Time.Now += TimeSpan.FromMinutes(41);
        Step(5);
        Assert.Equal((10, 10), CostOfTen());
    }

    /// <summary>What it costs to clear something that has ten left, as the client says and as the server charges.</summary>
    (int Said, int Taken) CostOfTen()
    {
        Account.Record.stamina = 100;
        var thing = PlayerMap.Of(Account, MAP).Objects.First(item => item is { resourceType: QMConfig.MAPITEM_TYPE_RESOURCE, leftCost: > 0 }
            && Account.Tables.Row<TplMapResource>(item.resourceId) is { costType: 0 });
        thing.leftCost = 10;
        PlayerMap.Of(Account, MAP).Keep(thing);
        int said = MapManager.Instance.CalGuildMineRealCost(new() { resource_id = thing.resourceId.ToInt(), LeftCost = 10 });
        Ask(Clearing(MAP, thing.itemId, cost: 10));
        return (said, 100 - Account.Record.stamina);
    }
}
