/*
 * Checks which objects a bomb reaches and how its power is shared out. Each test puts trees on a
 * small open map as bare data, without live objects, and asks GetBombIds for pairs of id and
 * power. Blast adds the reservation that keeps two bombs off the same tree.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>What a bomb hits, and with how much of its power.</summary>
public sealed class BombTests : ClientTest
{
    static readonly Vector2i Middle = new(10, 10);

    static MapManager Map => MapManager.Instance;

    public BombTests()
    {
        WriteTables(Content);
        Start();
        byte[] fog = new byte[25];
        // The 25 bytes are 5 by 5 blocks of 4 cells. The last covers cells 16 to 19 both ways, so
        // the tree at (19, 19) is hidden.
        fog[24] = 2;
        OpenGround(Content, 20, 20, fog);
    }

    static BaseGameObjectData Tree(int id, int x, int y, int cost)
    {
        var tree = new BaseGameObjectData
        {
            id = id, resource_id = 311, type = OBJECT_TYPE.RESOURCE, logic_pos = new(x, y), LeftCost = cost
        };
        Map.GetGameObjectDict()[id] = tree;
        Map.RegisterObject(tree);
        return tree;
    }

    /// <summary>
    /// Trees 1, 2 and 3 lie 1, about 1.4 and 3 cells out and cost 4, 8 and 5. Power 13 pays 4 and 8
    /// and leaves 1; of 500, only 17 is used.
    /// </summary>
    [Theory]
    [InlineData(10, "1:4 2:6")] // the second only in part
    [InlineData(12, "1:4 2:8")]
    [InlineData(13, "1:4 2:8 3:1")] // further out, though it came onto the map first
    [InlineData(500, "1:4 2:8 3:5")]
    public void Power_spreads_from_the_middle(int power, string hit)
    {
        Tree(3, 13, 10, 5);
        Tree(1, 9, 10, 4);
        Tree(2, 11, 11, 8);
        Tree(4, 19, 19, 5); // in fog
        Assert.Equal(hit, string.Join(' ', Map.GetBombIds(Middle, power).Select(static pair => $"{pair.Key}:{pair.Value}")));
    }

    [Fact]
    public void What_one_bomb_holds_no_other_takes_but_itself_may()
    {
        var near = Tree(1, 9, 10, 4);
        Tree(2, 11, 11, 8);
        var aimed = new Blast();
        aimed.Find(Middle, 4);
        aimed.Hold();
        Assert.True(Map.IsTargetMining(near));
        Assert.Equal([2], Map.GetBombIds(Middle, 500).Keys);
        // Finding anew lets go of what this blast held, so both trees are open to others until
        // Hold is called again.
        aimed.Find(Middle, 500);
        Assert.False(Map.IsTargetMining(near));
        Assert.Equal(2, Map.GetBombIds(Middle, 500).Count);
    }

    [Fact]
    public void Who_is_locked_resting_or_cleared_already_is_spared()
    {
        Tree(1, 9, 10, 4).target_item_ids = "0";
        Tree(2, 10, 9, 4).cd_time = Now + 60;
        Tree(3, 11, 10, 0);
        Tree(4, 10, 11, 4).lock_task_id = "1001";
        Assert.Empty(Map.GetBombIds(Middle, 500));
    }
}
