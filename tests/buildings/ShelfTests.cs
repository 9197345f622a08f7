/*
 * Checks the shop's tables: each storable building has a tag within the range of shelves, and no
 * list falls back to a lower unlock level.
 */
namespace Town.Tests;

/// <summary>Where buildings are found in the shop.</summary>
public sealed class ShelfTests : GameTest
{
    public ShelfTests() : base(sampleWorld: true)
    {
        Start();
        Login();
    }

    /// <summary>
    /// Ids are selected so that a failure names the offending rows.
    /// </summary>
    [Fact]
    public void Whatever_can_be_put_away_has_a_shelf_from_which_it_comes_back() =>
        Assert.Empty(moduleTpl.mapBuildings.Where(static row => row.storable != 0
                && row.tag is < QMConfig.BUILD_TAG_ANIM or > QMConfig.BUILD_TAG_EVENT)
            .Select(static row => row.id));

    [Fact]
    public void What_can_be_bought_first_comes_first()
    {
        for (int list = 0; list <= MarketDataManager.NEW_BUILDINGS; list++)
        {
            // A row without an unlock value counts as 0.
            int[] levels = [.. MarketDataManager.Instance.GetMarketIdsByType(list, all: true)
                .Select(static id => MapBuildingConfig.GetRow(id)!.unlock.FirstOrDefault())];
            Assert.Equal(levels.Order(), levels);
        }
    }
}
