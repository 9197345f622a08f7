/*
 * Checks the calculations in Gardening with small tables of numbers, without a server, a window or
 * a clock. The cases lie on and beside the borders, where client and server would first disagree.
 */
namespace Town.Tests;

/// <summary>Rules of the garden that client and server both work out.</summary>
public sealed class GardenRuleTests
{
    /// <summary>
    /// A level starts at its own levelUpExp, so 19 is still level 1 and 20 is level 2. Negative
    /// experience stays at level 1.
    /// </summary>
    static readonly Dictionary<string, TplGardenPrestigeLevel> Levels =
        new() { ["1"] = new() { levelUpExp = 0 }, ["2"] = new() { levelUpExp = 20 }, ["3"] = new() { levelUpExp = 50 } };

    [Theory]
    [InlineData(-5, 1)]
    [InlineData(0, 1)]
    [InlineData(19, 1)]
    [InlineData(20, 2)]
    [InlineData(49, 2)]
    [InlineData(50, 3)]
    [InlineData(9999, 3)]
    public void A_level_begins_with_its_experience(int exp, int level) => Assert.Equal(level, Gardening.Level(Levels, exp));

    /// <summary>
    /// The price is the share of time left, rounded up: 1000 of 3600 seconds at 10 gems is 2.8, so
    /// 3. One second still costs 1, and a total of 0 must not divide.
    /// </summary>
    [Theory]
    [InlineData(1000, 3600, 10, 3)]
    [InlineData(3600, 3600, 10, 10)]
    [InlineData(1, 3600, 10, 1)]
    [InlineData(0, 3600, 10, 0)]
    [InlineData(-1, 3600, 10, 0)]
    [InlineData(10, 0, 10, 0)]
    public void Hurry_costs_the_share_that_is_left(int left, int total, int price, int gems) =>
        Assert.Equal(gems, Gardening.HurryPrice(left, total, price));

    [Theory]
    [InlineData(1, 3600, 4)]
    [InlineData(2, 7200, 5)]
    [InlineData(3, 60, 6)]
    [InlineData(Gardening.GROWN, 0, 0)]
    [InlineData(4, 0, 0)]
    public void Each_stage_has_its_own_time_and_tea(int stage, int seconds, int tea)
    {
        Assert.Equal(seconds, Gardening.StageTime(new() { stageTime1 = 3600, stageTime2 = 7200, stageTime3 = 60 }, stage));
        Assert.Equal(tea, Gardening.StageCost(new() { stageCost1 = 4, stageCost2 = 5, stageCost3 = 6 }, stage));
        // A missing row counts as no time and no tea.
        Assert.Equal((0, 0), (Gardening.StageTime(null, stage), Gardening.StageCost(null, stage)));
    }

    [Fact]
    public void Three_stages_and_it_has_grown() =>
        Assert.Equal([2, 3, Gardening.GROWN], Enumerable.Range(1, 3).Select(Gardening.AfterStage));

    /// <summary>
    /// The end time itself already counts as over. IsOver takes the end time first.
    /// </summary>
    [Theory]
    [InlineData(100, 99, true)]
    [InlineData(100, 100, true)]
    [InlineData(100, 101, false)]
    public void A_countdown_ends_with_its_last_second(int now, int time, bool isOver) => Assert.Equal(isOver, Gardening.IsOver(time, now));
}
