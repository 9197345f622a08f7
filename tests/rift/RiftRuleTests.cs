/*
 * Checks the pure rules of rifts on tables built in place, without a game or server: which chest
 * or step is due, what hurrying costs and which present a customer gets.
 */
namespace Town.Tests;

/// <summary>Which chests wait, and what a wait costs.</summary>
public sealed class RiftRuleTests
{
    /// <summary>
    /// Chests count from 0: two finished maps reach chest 1, and -1 means that none is taken.
    /// </summary>
    [Theory]
    [InlineData(0, -1, null)]
    [InlineData(1, -1, null)]
    [InlineData(2, -1, 1)]
    [InlineData(2, 1, null)]
    [InlineData(5, -1, 1)]
    [InlineData(5, 1, 3)]
    [InlineData(5, 3, 4)]
    [InlineData(5, 4, null)]
    public void The_first_chest_that_nobody_has_taken_is_due(int finished, int taken, int? due) =>
        Assert.Equal(due, new TplRiftBase { rewardIndexs = [1, 3, 4] }.DueStation(finished, taken));

    /// <summary>
    /// With 12 finished and 5 taken, step 10 is due; 15 is not reached.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 0)]
    [InlineData(5, 0, 5)]
    [InlineData(12, 5, 10)]
    [InlineData(12, 10, 0)]
    public void Chains_pay_in_steps(int finished, int taken, int due)
    {
        var rules = new TplRiftBase { start = 5, step = 5 };
        Assert.Equal(due, rules.DueStep(finished, taken));
        Assert.True(due == 0 || rules.HasStep(due));
    }

    /// <summary>
    /// At 10 gems an hour, 361 seconds cost 1.003 gems, which is rounded up to 2.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(360, 1)]
    [InlineData(361, 2)]
    [InlineData(3600, 10)]
    public void A_part_of_a_gem_counts(int seconds, int gems) => Assert.Equal(gems, RiftRules.HurryPrice(seconds, 10));

    /// <summary>
    /// The highest threshold reached decides: 99 is below 100 and still gets "a".
    /// </summary>
    [Theory]
    [InlineData(0, "a")]
    [InlineData(99, "a")]
    [InlineData(100, "b")]
    [InlineData(9999, "c")]
    public void Good_customers_get_better_presents(int spent, string item) =>
        Assert.Equal(item, new TplRiftBase { shopCosts = [0, 100, 400], riftShopAdItemIds = ["a", "b", "c"] }.AdItem(spent));
}
