/*
 * Tests the town's order board from its notes and buttons down to the requests behind them. The
 * constructor enters the town, and Orders gives the client's current list, which tests read again
 * after an answer. Own sets the stock for an order before it is filled, OpenAtWhatIsForSale
 * prepares one that gems can complete, and Fill goes past the window to bring the next order at
 * once. A place whose end_time is above 0 is waiting for its next order; 0 means that one hangs
 * there. Places are numbered from 1 in requests but from 0 in the list.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The order board of the town, its window and the orders behind it.</summary>
public sealed class OrderBoardTests : GameTest
{
    public OrderBoardTests() : base(sampleWorld: true)
    {
        Start();
        Enter("orders");
        LoadMap(1);
        Step(5);
        OrderBoardDataManager.Instance.last_deliver_time = 0; // another test may just have delivered something
    }

    /// <summary>
    /// Asks the manager anew at each use, so a condition such as Orders[0].end_time == 0 sees the
    /// order that has come in the meantime.
    /// </summary>
    static List<OrderBoardItemData> Orders => OrderBoardDataManager.Instance.GetOrderItemData();

    /// <summary>
    /// The steps let the window settle before it is touched. Zero leaves it just opened, for the
    /// test of a click that comes too early.
    /// </summary>
    OrderBoardView Open(int steps = 20)
    {
        OrderBoardBuildGameObject.instance!.OnClick();
        var window = Opened<OrderBoardView>();
        Step(steps);
        return window;
    }

    /// <summary>
    /// The figure rises to 1 when the board is ready for another delivery, so this waits for it to
    /// fill up, not to run out.
    /// </summary>
    void Rest() => Until(() => OrderBoardDataManager.Instance.GetDeliverCoolDown() >= 1, 20);

    /// <summary>Gives the player exactly as much of each good of an order as "count" says.</summary>
    void Own(OrderBoardItemData order, Func<int, int> count)
    {
        // The difference may be negative: with 5 in stock, 3 needed and one to be missing, 2 - 5
        // takes 3 away.
        foreach (var need in order.GetCostItemIdsNums())
            Account.Give($"{need.ItemId}", count(need.ItemNum) - Account.Count($"{need.ItemId}"));
        Step(5);
    }

    [Fact]
    public void An_order_is_paid_once_and_as_its_note_says()
    {
        var order = Orders[0];
        Own(order, static needed => needed);
        var window = Open();
        // The reward is read from the note before the taps, as the place holds another order
        // afterwards.
        int gold = window.order_items[0].item_data!.GetGoldReward(), before = Account.Finance(QMConfig.PRICE_TYPE_MONEY),
            filled = Account.Figures.submitOrderBoard;
        window.order_items[0].SetSelected(true);
        // Four taps must fill one order only; the exact sums below would show a second payment.
        Tap(window.btn_commit.Node, times: 4);
        Until(() => Account.Figures.submitOrderBoard > filled, 5);
        Step(60);
        Assert.Equal((before + gold, filled + 1), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Figures.submitOrderBoard));
        Assert.All(order.GetCostItemIdsNums(), need => Assert.Equal(0, Account.Count($"{need.ItemId}")));
        Assert.Null(Window<OrderBoardView>());
        Assert.True(Orders[0].end_time > 0);
        Until(() => Orders[0].end_time == 0, 40); // the next one comes by itself
    }

    [Fact]
    public void A_place_asks_for_several_other_things_before_a_note_comes_back()
    {
        // A large stock of all order goods, so that twenty orders in a row can be filled without
        // buying.
        foreach (var good in Account.Tables.Sorted<TplOrderItem>()) Account.Give(good.id, 500);
        List<string> filled = [];
        for (int i = 0; i < 20; i++)
        {
            Until(static () => Orders[0].end_time == 0, 40);
            string note = moduleOrder.GetMapOrderData(1)!.orderTplId;
            // Only the last three notes are barred, so after A, B, C, D the note A may come back.
            Assert.DoesNotContain(note, filled.TakeLast(3));
            filled.Add(note);
            Assert.NotNull(Wait(moduleOrder.MapOrderSubmit(1, autoBuy: false)));
        }
    }

    [Fact]
    public void A_note_doesnt_move_to_another_place_when_its_order_is_filled()
    {
        foreach (var good in Account.Tables.Sorted<TplOrderItem>()) Account.Give(good.id, 500);
        for (int i = 0; i < 10; i++)
        {
            Until(static () => Orders[0].end_time == 0 && Orders[1].end_time == 0, 60);
            Assert.NotNull(Wait(moduleOrder.MapOrderSubmit(1, autoBuy: false)));
            // Read while place 1 is still empty. Filling place 2 now frees its note just before
            // place 1 chooses, which is when it could wander over.
            string note = moduleOrder.GetMapOrderData(2)!.orderTplId;
            Assert.NotNull(Wait(moduleOrder.MapOrderSubmit(2, autoBuy: false)));
            Until(static () => Orders[0].end_time == 0, 40);
            Assert.NotEqual(note, moduleOrder.GetMapOrderData(1)!.orderTplId);
        }
    }

    [Fact]
    public void A_late_answer_doesnt_close_a_board_that_was_opened_again()
    {
        Own(Orders[0], static needed => needed);
        var window = Open();
        window.order_items[0].SetSelected(true);
        // The delay leaves time to close the board and open it again before the answer to the
        // first window arrives.
        Server.Faults.Next("submitOrderBoard", Fault.Late(2));
        Tap(window.btn_commit.Node);
        window.GoBack();
        Until(static () => Window<OrderBoardView>() is null, 1);
        Open();
        // Proves that the answer is still on its way when the second window is open; without that
        // the test would say nothing.
        Assert.True(moduleNet.isWaiting);
        Until(static () => !moduleNet.isWaiting);
        Step(60);
        Assert.NotNull(Window<OrderBoardView>());
    }

    [Fact]
    public void Gems_buy_what_is_missing_at_the_price_on_the_button()
    {
        var (window, index) = OpenAtWhatIsForSale();
        // The bill counts only what the player lacks, here one of each good, and the button, the
        // shop and the final charge must all agree with it.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), price = new Bill(Orders[index].GetCostItemIdsNums()).GemPrice;
        Assert.Equal(("Buy the rest", $"{price}"), (window.lbl_commit.Value, window.lbl_price.Value));
        Tap(window.btn_commit.Node);
        var shop = Opened<BuyOrderItemView>();
        Assert.Equal($"{price}", shop.lbl_cost_gem.Value);
        Tap(shop.btn_deliver);
        Until(() => Orders[index].end_time > 0, 5);
        Assert.Equal(gems - price, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    [Fact]
    public void Nobody_buys_what_comes_in_meanwhile()
    {
        var (window, index) = OpenAtWhatIsForSale();
        Tap(window.btn_commit.Node);
        Opened<BuyOrderItemView>();
        Own(Orders[index], static needed => needed);
        // Once nothing is missing the shop closes by itself, and the next tap on the board fills
        // the order from the stock.
        Until(static () => Window<BuyOrderItemView>() is null, 2);
        Rest();
        Tap(window.btn_commit.Node);
        Until(() => Orders[index].end_time > 0, 5);
    }

    [Fact]
    public void What_comes_in_meanwhile_makes_the_rest_cheaper()
    {
        var (window, index) = OpenAtWhatIsForSale();
        Own(Orders[index], static _ => 0);
        Tap(window.btn_commit.Node);
        var shop = Opened<BuyOrderItemView>();
        // The shop is already open with everything missing. Raising the stock to one short of each
        // good must lower the price shown without opening it anew.
        Own(Orders[index], static needed => needed - 1);
        Assert.Equal($"{new Bill(Orders[index].GetCostItemIdsNums()).GemPrice}", shop.lbl_cost_gem.Value);
    }

    /// <summary>Opens the board at an order that lacks one of each good, all of which gems can buy.</summary>
    (OrderBoardView Window, int Place) OpenAtWhatIsForSale()
    {
        foreach (var row in Account.Tables.Sorted<TplItem>().Where(static row => row.buildLimit != "")) Account.Give(row.id, 1);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 1000);
        var window = Open();
        // If gems can't buy all the goods of any order, the index is -1 and the next line throws,
        // so the test fails here and not later for an unclear reason.
        int index = Orders.FindIndex(static order => order.GetCostItemIdsNums()
            .TrueForAll(static need => moduleItem.CheckBuyGoods(need.ItemId)));
        Own(Orders[index], static needed => needed - 1);
        window.order_items[index].SetSelected(true);
        return (window, index);
    }

    [Fact]
    public void A_note_under_the_second_click_of_a_double_click_stays_where_it_hangs()
    {
        var window = Open();
        var at = Hand.PlaceOf(window.order_items[3].Node)!.Value;
        var hangs = window.order_items[3].Node.LocalPosition;
        window.Hide();
        Step(60);
        // Stands for a first click at this spot on the map. The board then opens under the finger,
        // and the click that follows at once must not move the note.
        QuickTaps.Remember(at);
        window = Open(steps: 0);
        ClickAt(at, 30);
        Assert.Equal(hangs, window.order_items[3].Node.LocalPosition);
    }

    [Fact]
    public void The_board_opens_at_the_note_chosen_last_unless_that_place_waits()
    {
        var window = Open();
        window.order_items[2].SetSelected(true);
        Assert.Equal(2, OpenAgain());
        // Deleting makes place 3 wait for its next order, so the board falls back to the first
        // note although the third was chosen last.
        Assert.True(Wait(moduleOrder.MapOrderDelete(Orders[2].OrderId)));
        Assert.Equal(0, OpenAgain());

        int OpenAgain()
        {
            window.Hide();
            Step(60);
            window = Open();
            // Gives -1 if the selected note belongs to a window other than the one just opened.
            return Array.IndexOf(window.order_items, OrderBoardItem.current_select);
        }
    }

    [Fact]
    public void A_note_can_be_thrown_away_and_its_place_bought_free()
    {
        // Notes can be thrown away from this level on, so the account is set to exactly that
        // limit.
        Account.Record.level = RespCommon.OrderData.DELETE_LEVEL;
        var window = Open();
        window.order_items[1].SetSelected(true);
        string thrown = moduleOrder.GetMapOrderData(Orders[1].OrderId)!.orderTplId;
        Tap(window.btn_delete.Node, times: 3);
        Until(() => Orders[1].end_time > 0, 5);
        Step(60);
        Assert.True(window.btn_speed_up_order.ActiveSelf);
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), price = Orders[1].GetSpeedupCostGem();
        // A price of 0 would make the check of the gems below pass without any payment.
        Assert.True(price > 0);
        Tap(window.obj_speed_up_order);
        Until(() => Orders[1].end_time == 0, 5);
        Assert.Equal(gems - price, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.NotEqual(thrown, moduleOrder.GetMapOrderData(Orders[1].OrderId)!.orderTplId);
    }

    /// <summary>Without a question about the gem, the next customer comes under the finger at once.</summary>
    [Fact]
    public void A_slow_double_click_that_hurries_the_next_customer_gives_him_nothing_yet()
    {
        Assert.True(Wait(moduleOrder.MapOrderDelete(Orders[1].OrderId)));
        var window = Open();
        window.order_items[1].SetSelected(true);
        Step(60);
        var at = Hand.PlaceOf(window.obj_speed_up_order)!.Value;
        int filled = Account.Figures.submitOrderBoard;
        // The first click hurries the order and the second, 42 steps later, lands on the new one.
        // It must neither fill that order nor open the shop.
        foreach (int wait in (int[])[42, 60]) ClickAt(at, wait);
        Assert.Equal((0, filled), (Orders[1].end_time, Account.Figures.submitOrderBoard));
        Assert.Null(Window<BuyOrderItemView>());
        ClickAt(at, 60);
        // Either outcome shows that the button works again; which one comes depends on whether the
        // new order's goods are in stock.
        Assert.True(Account.Figures.submitOrderBoard > filled || Window<BuyOrderItemView>() is not null);
    }

    [Fact]
    public void On_parcel_days_every_third_place_brings_a_present()
    {
        Assert.Equal([false, false, true, false, false, true], Orders.Select(static order => order.IsActivity()));
        // The order may carry a further clock as its extra reward, so from 7 clocks the count goes
        // to 8 or to 9.
        int clocks = Account.Count("1501"), extra = moduleOrder.GetMapOrderData(3)!.extraRewardId == "3" ? 1 : 0;
        var reply = Wait(moduleOrder.MapOrderSubmit(3, autoBuy: false));
        Assert.Equal(clocks + 1 + extra, Account.Count("1501"));
        Assert.Contains(reply!.rewards!.items!, static item => item.itemId == "1501");
    }

    [Fact]
    public void A_parcel_waits_for_whoever_looks_at_something_else()
    {
        int index = Orders.FindIndex(static order => order.IsActivity());
        Own(Orders[index], static needed => needed);
        var window = Open();
        window.order_items[index].SetSelected(true);
        Tap(window.btn_commit.Node);
        Opened<ClaimRewardsView>();
        Open<BagView>();
        // While the bag is open the parcel must hold back its animation, and it may appear only
        // once the windows have been cleared.
        Never(static () => Window<OrderBoardItemRewardAnimView>() is not null, 5);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Opened<OrderBoardItemRewardAnimView>();
    }

    [Fact]
    public void The_server_refuses_what_is_not_due()
    {
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // Automatic buying is on, so a wrongly accepted request would cost gems. Place names are
        // compared as text: "01" is not "1".
        Refused(ErrorCodes.NOT_THERE,
            new ReqSubmitOrderBoard("99", autoBuy: true), new ReqSubmitOrderBoard("01", autoBuy: true)); // there are no such places
        Refused(ErrorCodes.TOO_LATE, new ReqRefreshOrderBoard("1")); // an order hangs there
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    /// <summary>Fills an order, and brings the next one at once.</summary>
    void Fill(OrderBoardItemData order)
    {
        foreach (var need in order.GetCostItemIdsNums()) Account.Give($"{need.ItemId}", need.ItemNum);
        Assert.NotNull(Wait(moduleOrder.MapOrderSubmit(order.OrderId, autoBuy: false)));
        // Skips the wait for the next order on the server's side; the steps after it let the
        // client hear of it.
        OrderBoardRequests.BringNext(Account, $"{order.OrderId}");
        Step(3);
    }

    [Fact]
    public void At_every_level_the_board_asks_for_what_the_player_can_get()
    {
        for (int level = 1; level <= 20; level++)
        {
            Account.Record.level = level;
            Step(70); // new places come by themselves
            for (int round = 0; round < 5; round++)
            {
                // Works on a copy, because filling an order changes the list that is being walked
                // through.
                foreach (var order in Orders.ToArray()) Fill(order);
                var places = Orders.Select(static order => moduleOrder.GetMapOrderData(order.OrderId)!).ToArray();
                // The account began at level 10, with six places.
                Assert.Equal(Math.Max(6, Account.Tables.Row<TplAccountLevel>(level)!.orderBoardCount), places.Length);
                Assert.Equal(places.Length, places.Select(static place => place.orderTplId).Distinct().Count());
                // Made anew in each round, after the orders have been filled, so that it judges by
                // the account as it stands now.
                var larder = new Larder(Account);
                Assert.All(places,
                    place => Assert.All(place.castItemId!, good => Assert.True(larder.CanGet(good), $"level {level}: {good}")));
                // Whoever has no stamina left still has something to do at every second place.
                Assert.All(places.Where(static place => place.orderIdx.ToInt() % 2 == 1),
                    place => Assert.DoesNotContain(place.castItemId!, larder.CostsStamina));
            }
        }
    }

    [Fact]
    public void What_is_made_of_itself_cannot_be_had()
    {
        const string BAKERY = "2030003";
        PutUp(BAKERY);
        string bread = Account.Need<TplMapBuilding>(BAKERY).composeItemIds[0];
        // Shows first that bread can be had from the bakery, so that the refusal below is due to
        // the changed recipe alone.
        Assert.True(new Larder(Account).CanGet(bread));
        // Bread now needs bread. The larder must still come to an answer instead of following the
        // recipe in a circle, and what can't be had costs no stamina either.
        Account.Need<TplCompose>(bread).costIds[0] = bread;
        var larder = new Larder(Account);
        Assert.False(larder.CanGet(bread));
        Assert.False(larder.CostsStamina(bread));
    }
}
