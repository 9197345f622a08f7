/*
 * Pins the rules of building with small tables: how many copies a level allows, what the next copy
 * costs, which stage follows another, and how much a discount leaves.
 */
namespace Town.Tests;

/// <summary>Limits, prices and stages of buildings, which client and server work out alike.</summary>
public sealed class TradeTests
{
    static readonly int[] Levels = [6, 9, 13], Copies = [1, 2, 5], Prices = [100, 200, 300, 400, 500];

    /// <summary>
    /// Level 12 has passed 6 and 9 but not 13, so the second entry of Copies counts, which is 2.
    /// </summary>
    [Theory]
    [InlineData(5, 0)]
    [InlineData(6, 1)]
    [InlineData(12, 2)]
    [InlineData(40, 5)]
    public void A_level_allows_so_many(int level, int copies) => Assert.Equal(copies, BuildingTrade.Limit(Levels, Copies, level));

    /// <summary>
    /// The place in Prices is the smaller of standing and limit - 1: limit 3 with 4 standing gives
    /// index 2, so 300. A limit of 0 still gives the first price.
    /// </summary>
    [Theory]
    [InlineData(5, 0, 100)]
    [InlineData(5, 2, 300)]
    [InlineData(5, 3, 400)]
    [InlineData(3, 4, 300)] // never more than the last copy that is allowed
    [InlineData(9, 7, 500)] // the list is shorter than the limit
    [InlineData(0, 1, 100)]
    public void Each_copy_costs_what_its_place_says(int limit, int standing, int price) =>
        Assert.Equal(price, BuildingTrade.Price(Prices, Copies, limit, standing));

    [Fact]
    public void Without_a_limit_every_copy_costs_the_same() =>
        Assert.Equal((100, 0), (BuildingTrade.Price(Prices, [], 0, 9), BuildingTrade.Price([], Copies, 5, 1)));

    [Fact]
    public void Stages_follow_each_other_to_the_end()
    {
        int stages = Construction.Stages([1], [2], []);
        Assert.Equal((2, 2, Construction.FINISHED), (stages, Construction.After(1, stages), Construction.After(2, stages)));
        // The stage is an index from zero, and one past the end has no cost.
        Assert.Equal((7, null), (Construction.Cost([6, 7], 1), Construction.Cost([6, 7], 2)));
    }

    [Theory]
    [InlineData(10, 20, 0, 8)]
    [InlineData(3, 50, 50, 1)]
    [InlineData(1, 90, 0, 1)]
    [InlineData(4, 0, 0, 4)]
    public void Discounts_leave_at_least_one(int needed, int first, int second, int left) =>
        Assert.Equal(left, Construction.Reduced(needed, first, second));
}
