/*
 * Checks how a building's level becomes stars: a row holds three, then the next metal starts with
 * one, so level 4 is silver with a single star.
 */
namespace Town.Tests;

/// <summary>The stars that show how far a building has come.</summary>
public sealed class StarLevelTests : EngineTest
{
    [Theory]
    [InlineData(0, "copper", 0), InlineData(1, "copper", 1), InlineData(3, "copper", 3), InlineData(4, "silver", 1),
        InlineData(6, "silver", 3), InlineData(7, "gold", 1)]
    public void Every_level_adds_a_star_until_the_row_is_full(int level, string metal, int stars)
    {
        var shown = new StarLevel { copper = Row(), silver = Row(), gold = Row(), icon_star = Row() };
        shown.Show(level);
        Assert.Equal(stars, shown.icon_star.Count(static star => star.ActiveSelf));
        // Looking at the first star of each row shows that just one metal is lit, even at level 0.
        Assert.Equal((metal == "copper", metal == "silver", metal == "gold"),
            (shown.copper[0].ActiveSelf, shown.silver[0].ActiveSelf, shown.gold[0].ActiveSelf));

        static Node[] Row() => [new("star"), new("star"), new("star")];
    }
}
