/*
 * Sends the server requests that claim more than the map or the account allows, and checks what it
 * makes of them. A claim is either cut down to what is possible or refused with an error code. The
 * requests are records: a valid or neutral one is built first and varied using "with", and the
 * result is read from the account's own map.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The server doesn't believe what a client claims about the map.</summary>
public sealed class TrustTests : MenuTest
{
    /// <summary>
    /// A template that stays unchanged; tests copy it with their own items, costs or bomb.
    /// </summary>
    static readonly ReqBomb Bomb = new("1", QMConfig.BOMB_TYPE_MAP, [], [], [], [], [], "", "", isAd: false, "", 0, [], "");

    [Fact]
    public void A_firework_clears_what_its_power_reaches_and_nothing_in_the_fog()
    {
        var map = PlayerMap.Home(Account);
        // True sorts after false, so descending order puts the fogged things first, where a server
        // that simply worked through the list would begin.
        string[] all = [.. map.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE)
            .OrderByDescending(map.IsInFog).Select(static item => item.itemId)];
        int before = Left(map);
        Ask(Bomb with { itemIds = all, costs = [.. all.Select(static _ => 99)] });
        Assert.InRange(before - Left(map), 1, Account.Need<TplBomb>("5").power + 6);

        // A thing with cdTime above 0 counts as nothing left, whatever its leftCost says, so
        // clearing it shows up in the difference.
        static int Left(PlayerMap map) =>
            map.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE)
                .Sum(static item => item.cdTime > 0 ? 0 : item.leftCost);
    }

    [Fact]
    public void A_house_is_no_bomb()
    {
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        string house = PlayerMap.Home(Account).BuildingsOf(QMConfig.LOGIC_TYPE_WORKERHOUSE).First().itemId;
        Refused(ErrorCodes.NOT_THERE, Bomb with { bombId = house });
        Assert.NotNull(PlayerMap.Home(Account).Find(house));
    }

    [Fact]
    public void What_cannot_be_is_refused()
    {
        Account.Record.level = 10;
        var map = PlayerMap.Home(Account);
        var fence = new ReqBuild("1", FreePlace(), "2020001", style: 0, autoBuy: false);
        var heap = Clearing("1", map.Objects.First(item => item is { resourceType: QMConfig.MAPITEM_TYPE_RESOURCE, leftCost: > 0 }
            && !map.IsInFog(item)).itemId, cost: 1);
        Account.Give("1402", 3);
        Refused(ErrorCodes.NO_ROOM, fence with { style = 7 }, fence with { style = -1 });
        Refused(ErrorCodes.LOCKED_MAP, new ReqReceiveChest("103", "1", costItemId: null));
        Refused(ErrorCodes.IMPOSSIBLE, heap with { cost = -5 });
        Refused(ErrorCodes.NOT_THERE, Bomb with { bombId = "9", itemIds = [heap.itemId], costs = [1] });
        Refused(ErrorCodes.NOT_ENOUGH, new ReqUseItem("Item-1402", amount: -3), new ReqBuyGoods("50001", goodsNum: int.MaxValue));
        // The same fence and heap without the false values are accepted, which proves that the
        // refusals above were due to those values.
        Ask(fence);
        Ask(heap);
    }
}
