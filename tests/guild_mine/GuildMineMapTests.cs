/*
 * Goes through each map in the guild mine table and the entrance map 701, and claims the tiles
 * that buildings cover, so that two buildings on one tile fail the test.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Many features place things on the same six dream maps.</summary>
public sealed class GuildMineMapTests : GameTest
{
    public GuildMineMapTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Nothing_stands_in_anything_else()
    {
        Enter("dreamer");
        foreach (string id in moduleTpl.Rows<TplGuildMineMap>().Keys.Append("701"))
        {
            var map = PlayerMap.Of(Account, id);
            Dictionary<int, string> taken = [];
            foreach (var thing in map.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD))
            {
                var row = Account.Need<TplMapBuilding>(thing.resourceId);
                // Tiles are numbered row by row: a 2 by 2 building at 205 on a map 100 wide takes
                // 205, 206, 305 and 306. TryAdd returns false for a tile already claimed.
                for (int x = 0; x < row.sizeX; x++)
                    for (int y = 0; y < row.sizeY; y++)
                        Assert.True(taken.TryAdd(thing.posId + x + y * map.File.Layout.width, thing.itemId),
                            $"on {id} {thing.itemId} stands in {taken.GetValueOrDefault(thing.posId + x + y * map.File.Layout.width)}");
            }
        }
    }
}
