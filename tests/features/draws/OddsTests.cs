namespace Town.Tests;

/// <summary>The odds that the game's texts name are the real ones.</summary>
public sealed class OddsTests : GameTest
{
    public OddsTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
    }

    static void AreEven(IEnumerable<int> weights) => Assert.Single(weights.Distinct());

    [Fact]
    public void Help_and_tables_agree()
    {
        var tables = moduleTpl;
        Assert.All(tables.Sorted<TplLotteryTurntable>(), static level => Assert.Equal(10, level.chance)); // one turn in ten
        foreach (string library in (string[])["3201", "3202", "3203", "3204"])
            AreEven(tables.GetLotteryTurntableRewardTplByLibId(library)!.Select(static field => field.weight));
        AreEven(tables.GetRewardTurntableLibTplByLibId("3211")!.Select(static field => field.weight));
        AreEven(tables.GetGamblingTableTurntableLibTplByLibId("3221")!.Select(static card => card.weight));
        Assert.Equal(9, Settings.FriendLotteryRewardIds.Length); // nine prizes, five chests
    }
}
