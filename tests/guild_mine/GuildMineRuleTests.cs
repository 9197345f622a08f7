/*
 * Checks the bare arithmetic of dream prices on hand-made table rows, with neither server nor
 * client running: how restlessness, tools and blessings scale a cost, and how gems stand in for
 * tickets.
 */
namespace Town.Tests;

/// <summary>What clearing things costs in a dream.</summary>
public sealed class GuildMineRuleTests
{
    /// <summary>
    /// Each cost is a percentage on top, valid from the threshold at the same index: 100 gives 1.1,
    /// 299 still 1.25, and 5000 keeps the last, 1.5.
    /// </summary>
    static readonly TplGuildMine Season = new() { awakeValues = [100, 200, 300], awakeCosts = [10, 25, 50] };

    /// <summary>
    /// There is one ratio more than there are costs: with 50|100 and 90|80|70, a cost of 40 takes
    /// 90, 50 takes 80 and 150 takes 70.
    /// </summary>
    static TplGuildMineToolsAttr Tool(string costs, string ratios) =>
        new() { paraname1 = "costList", para1 = costs, paraname2 = "ratios", para2 = ratios };

    [Theory]
    [InlineData(-40, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 1.1f)]
    [InlineData(200, 1.25f)]
    [InlineData(299, 1.25f)]
    [InlineData(5000, 1.5f)]
    public void Everything_gets_dearer_when_the_Hill_stirs(int awakeValue, float factor) =>
        Assert.Equal(factor, GuildMineRules.AwakeFactor(Season, awakeValue));

    /// <summary>"own" is the blessing for hoes, "all" the one for all tools.</summary>
    [Theory]
    [InlineData(3, 40, "", 0, 0, 1, 1)]
    [InlineData(3, 40, "90|80|70", 0, 0, 1, 0.9f)]
    [InlineData(3, 50, "90|80|70", 0, 0, 1, 0.8f)]
    [InlineData(3, 150, "90|80|70|", 0, 0, 1, 0.7f)]
    [InlineData(3, 50, "90|80|70", 20, 10, 1.25f, 0.72f)]
    [InlineData(4, 50, "90|80|70", 20, 10, 1.25f, 1.125f)] // there are no tools for that
    [InlineData(3, 50, "", 130, 0, 1, 0)] // free, but never money back
    public void Tools_and_blessings_help(int mineType, int cost, string ratios, int own, int all, float awake, float factor)
    {
        // The factors multiply: 0.8 for the tool, 0.8 and 0.9 for the blessings and 1.25 for the
        // Hill make 0.72.
        var row = new TplMapResource { mineType = mineType, cost = cost };
        var tool = ratios == "" ? null : Tool("50|100", ratios);
        Assert.Equal(factor, GuildMineRules.CostFactor(row, attr => attr == QMConfig.GUILDMINE_TOOLSATTR_HOE ? tool : null,
            param => param == QMConfig.GMINEBUFFTOOLHOE ? own : param == QMConfig.GMINEBUFFTOOLSALL ? all : 0, awake), 0.0001f);
    }

    /// <summary>
    /// Gems pay the missing share of the price, rounded up: 50 * 2 / 3 = 33.3 costs 34.
    /// </summary>
    [Theory]
    [InlineData(50, 3, 2, 34)]
    [InlineData(50, 3, 0, 0)]
    [InlineData(50, 0, 2, 0)]
    public void Gems_pay_for_the_tickets_that_are_missing(int price, int needed, int missing, int gems) =>
        Assert.Equal(gems, GuildMineRules.JumpGems(new() { superMoney = price, costItemNum = needed }, missing));
}
