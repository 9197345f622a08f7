/*
 * Pins down the arithmetic of prices, places and times in Making with plain numbers, without
 * starting a town.
 */
namespace Town.Tests;

/// <summary>The rules of production that client and server share.</summary>
public sealed class MakingTests
{
    /// <summary>
    /// 1800 seconds at 10 gems an hour are 5, times 1.5 is 7.5, which rounds up to 8.
    /// </summary>
    [Theory]
    [InlineData(1800, 10, 1.5f, 8)]
    [InlineData(5400, 10, 1.5f, 23)]
    [InlineData(60, 60, 1, 1)]
    [InlineData(61, 60, 1, 2)]
    [InlineData(0, 60, 1, 0)]
    public void A_part_of_a_gem_counts_as_one(int left, int perHour, float ratio, int gems) =>
        Assert.Equal(gems, Making.GemsForGoods(left, perHour, ratio));

    /// <summary>
    /// Half of the wait left costs half of 5, and 2.5 becomes 3. A full time of 0 gives 0 and no
    /// division by zero.
    /// </summary>
    [Theory]
    [InlineData(300, 600, 5, 3)]
    [InlineData(600, 600, 5, 5)]
    [InlineData(10, 0, 5, 0)]
    public void Animals_cost_the_share_that_is_left(int left, float full, float ratio, int gems) =>
        Assert.Equal(gems, Making.GemsForAnimals(left, full, ratio));

    /// <summary>
    /// Owned, learned and extra places add up, 3 + 1 + 1 = 5, but 6 + 1 + 1 stays at 6.
    /// </summary>
    [Theory]
    [InlineData(3, 0, false, 3)]
    [InlineData(3, 1, true, 5)]
    [InlineData(6, 1, true, 6)]
    public void No_queue_has_more_than_six_places(int owned, int trade, bool hasExtra, int places) =>
        Assert.Equal(places, Making.Places(owned, trade, hasExtra));

    /// <summary>
    /// 45 less 10 percent is 40.5, less 25 percent of that 30.375, rounded up to 31. Taking 35
    /// percent at once would give 30.
    /// </summary>
    [Theory]
    [InlineData(1, 40, 0, 0, 40)]
    [InlineData(1, 40, 20, 0, 32)]
    [InlineData(1, 45, 10, 25, 31)]
    public void Trades_and_forecasts_save_time_one_after_the_other(float ratio, int time, int trade, int forecast, int seconds) =>
        Assert.Equal(seconds, Making.Seconds(ratio, time, trade, forecast));
}
