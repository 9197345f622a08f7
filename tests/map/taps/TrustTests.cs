using Town.Server;

namespace Town.Tests;

/// <summary>The server doesn't believe what a client claims about the map.</summary>
public sealed class TrustTests : MenuTest
{
    [Fact]
    public void A_firework_clears_what_its_power_reaches_and_nothing_in_the_fog()
    {
        var map = PlayerMap.Home(Account);
        string[] all = [.. map.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE)
            .OrderByDescending(map.IsInFog).Select(static item => item.itemId)];
        int before = Left(map);
        Assert.NotNull(Wait(Net.SendAsync(
            new { op = "bomb", mapId = "1", bombType = 3, itemIds = all, costs = all.Select(static _ => 99).ToArray() })));
        Assert.InRange(before - Left(map), 1, Account.Need<TplBomb>("5").power + 6);

        static int Left(PlayerMap map) =>
            map.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE)
                .Sum(static item => item.cdTime > 0 ? 0 : item.leftCost);
    }

    [Theory]
    [InlineData("{ op: 'build', mapId: '1', posId: 9000, resourceId: '2020001', style: 7, autoBuy: false }")]
    [InlineData("{ op: 'build', mapId: '1', posId: 9000, resourceId: '2020001', style: -1, autoBuy: false }")]
    [InlineData("{ op: 'receiveChest', mapId: '103', itemId: '1' }")]
    [InlineData("{ op: 'mine', mapId: '1', itemId: '1001', cost: -5 }")]
    [InlineData("{ op: 'bomb', mapId: '1', bombType: 3, bombId: '9', itemIds: ['1001'], costs: [1] }")]
    [InlineData("{ op: 'useItem', itemGid: '1402', amount: -3 }")]
    [InlineData("{ op: 'buyGoods', goodsId: '50001', goodsNum: 2147483647 }")]
    public void What_cannot_be_is_refused(string request) => Assert.Null(Wait(Net.SendAsync(Json.Parse(request))));
}
