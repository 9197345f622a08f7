/*
 * Fills orders on map 301, whose board has its own window and a fixed series of orders. Nothing is
 * started in the constructor, so a test either calls OpenBoard or starts and loads the map itself.
 * The first two work through the window and the last submits requests directly. What the client
 * shows is read from OrderBoardDataManager, which holds the orders of the map just loaded.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Orders of a map that is not the town.</summary>
public sealed class MapOrderTests : GameTest
{
    [Fact]
    public void A_present_has_its_ceremony()
    {
        var window = OpenBoard();
        var note = window.order_items.First(static note => note.item_data?.IsItemReward() == true);
        // Giving the negative of what is owned brings the count to exactly zero, whatever the
        // sample account holds.
        foreach (var need in note.item_data!.GetCostItemIdsNums()) Account.Give($"{need.ItemId}", -Account.Count($"{need.ItemId}"));
        Step(5);
        note.SetSelected(true);
        Assert.False(window.btn_commit.Node.ActiveSelf); // nobody sells such lanterns
        foreach (var need in note.item_data!.GetCostItemIdsNums()) Account.Give($"{need.ItemId}", need.ItemNum);
        Until(() => window.btn_commit.Node.ActiveSelf, 5);
        int before = Account.Count(note.item_data!.GetRewardId());
        // Several quick taps must still lead through one ceremony: the reward view opens, closes
        // by itself and leaves the claim window behind.
        Tap(window.btn_commit.Node, times: 3);
        Opened<OrderMapRewardView>();
        Until(() => Window<OrderMapRewardView>() is null, 5);
        Assert.NotNull(Window<ClaimRewardsView>());
        Assert.True(Account.Count(note.item_data!.GetRewardId()) > before);
        Assert.Equal(4, OrderBoardDataManager.Instance.GetOrderItemData().Count); // the next one has come
    }

    [Fact]
    public void What_the_town_makes_can_be_bought_for_an_order_elsewhere()
    {
        var window = OpenBoard();
        // The pattern wants an order with exactly one kind of good, 1303, so that emptying that
        // one stock makes the order impossible to fill without buying.
        var note = window.order_items.First(static note => note.item_data?.GetCostItemIdsNums() is [{ ItemId: 1303 }]);
        Account.Give("1303", -Account.Count("1303"));
        Step(5);
        note.SetSelected(true);
        int order = note.item_data!.OrderId;
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // With the good missing, the button opens the shop instead of submitting, and the order is
        // filled from there.
        Tap(window.btn_commit.Node);
        Tap(Opened<BuyOrderItemView>().btn_deliver);
        Until(() => OrderBoardDataManager.Instance.GetOrderItemData().All(left => left.OrderId != order), 10);
        Assert.True(Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY) < gems);
    }

    [Fact]
    public void Orders_of_another_map_follow_one_another_and_begin_anew_with_the_next_visit()
    {
        Start();
        Enter("orders");
        LoadMap(301);
        Step(5);
        // The rows of the table for this map give the number of orders to expect, so the loop runs
        // once for each and must then find the board empty.
        string[] all = [.. Account.Tables.Sorted<TplOrderMap>().Where(static row => row.mapId == "301").Select(static row => row.id)];
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY), pay = 0;
        foreach (string _ in all)
        {
            // The first order is always taken, since a filled one leaves the list and the next
            // moves up.
            var order = OrderBoardDataManager.Instance.GetOrderItemData()[0];
            pay += order.GetGoldReward();
            foreach (var need in order.GetCostItemIdsNums()) Account.Give($"{need.ItemId}", need.ItemNum);
            Assert.True(Wait(moduleOrder.SubmitOrderMap($"{order.OrderId}", autoBuy: false)));
            // The same order may not be filled twice, not even with automatic buying, which rules
            // out missing goods as the cause of the refusal.
            Refused(ErrorCodes.NOT_THERE, new ReqSubmitOrderMap($"{order.OrderId}", autoBuy: true));
        }
        Assert.Empty(OrderBoardDataManager.Instance.GetOrderItemData());
        Assert.Equal(gold + pay, Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        // Leaving for the town and coming back is what starts the series again, with four orders
        // on the board.
        LoadMap(1);
        Assert.NotEmpty(OrderBoardDataManager.Instance.GetOrderItemData());
        LoadMap(301);
        Assert.Equal(4, OrderBoardDataManager.Instance.GetOrderItemData().Count);
    }

    /// <summary>
    /// Calls Start itself, so a test that uses it must not have started a visit before.
    /// </summary>
    OrderMapView OpenBoard()
    {
        Start();
        Enter("orders");
        LoadMap(301);
        Step(5);
        OrderBoardBuildGameObject.instance!.OnClick();
        var window = Opened<OrderMapView>();
        Step(20);
        return window;
    }

    public MapOrderTests() : base(sampleWorld: true) { }
}
