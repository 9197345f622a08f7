namespace Town.Tests;

/// <summary>Players look for goods in a mill that is still a ruin.</summary>
public sealed class RuinTests() : MenuTest("bench")
{
    const int MILL = 2030002, FLOUR = 1401, OIL = 1303;

    [Fact]
    public void A_ruin_remembers_only_goods_that_can_be_made_when_it_is_rebuilt()
    {
        var mill = MapManager.Instance.GetObjectDataByResourceID(MILL)!;
        Assert.NotEqual(Construction.FINISHED, mill.status);
        ItemConfig.GetRow(OIL)!.unlock = moduleUser.GetLevel() + 1;
        Assert.Equal((0, FLOUR), (WantedAfter(OIL), WantedAfter(FLOUR)));
        mill.status = Construction.FINISHED;
        Assert.Equal(OIL, WantedAfter(OIL)); // its window says from which level on

        int WantedAfter(int good)
        {
            TaskDataManager.Instance.GotoBuilding(MILL, goto_in_fog: false, go_fog_first: false, good);
            return ComposeDataManager.Instance.wanted_items.GetValueOrDefault(mill.id);
        }
    }
}
