/*
 * Plays the pot window and the hunting window through the client and checks the outcome against
 * the server's account. The constructor enters the "rich" account on map 1, so each test starts in
 * a running game. A test sets exact stocks with Own, acts on a window, mostly one from Open, and
 * steps the game before reading counts, because answers arrive during the steps.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Leftovers are dragged into pots, biscuits are thrown at Huffs.</summary>
public sealed class MeltTests : GameTest
{
    const string STUB = "5301", HONEYCOMB = "5305", CANDLE = "5310", BISCUIT = "5320", BUN = "5321";

    public MeltTests() : base(sampleWorld: true)
    {
        Start();
        Enter("rich");
        LoadMap(1);
        Step(5);
    }

    /// <summary>
    /// Gives the difference to the present stock, so that each count is exact afterwards: with 12
    /// held and 7 wanted, Give gets -5.
    /// </summary>
    void Own(params (string Id, int Count)[] goods)
    {
        foreach (var (id, count) in goods) Account.Give(id, count - Account.Count(id));
        Step(5);
    }

    /// <summary>
    /// An empty title means that the window has not been filled yet, so its slots and labels are
    /// read only after this returns.
    /// </summary>
    T Open<T>(BaseGameObjectData target) where T : StuffsView
    {
        target.mBaseGameObject!.OnClick();
        var window = Opened<T>();
        Until(() => window.lbl_title.Value != "", 10);
        Step(30);
        return window;
    }

    /// <summary>
    /// A stub counts one point, and a mould of this pot takes 8 and yields one candle. So 7 + 1
    /// stubs make the first candle, and of the 40 later tries only 16 are taken, for two more.
    /// </summary>
    [Fact]
    public void Quick_hands_never_put_too_much_into_a_pot()
    {
        Own((STUB, 30), (HONEYCOMB, 0), (CANDLE, 0));
        var data = PutUp("2453001");
        var window = Open<ItemMeltView>(data);
        var stub = window.items_obj[0].Node.GetBelow<MeltDragDropItem>()!;
        for (int i = 0; i < 7; i++) stub.OnMeltAddStuffs();
        Step(10);
        Assert.Equal((23, 7, 0), (Account.Count(STUB), moduleMap.GetMeltItem(data.id)!.currQueuePoint, Account.Count(CANDLE)));

        for (int i = 0; i < 9; i++) stub.OnMeltAddStuffs(); // all before the first answer: only one has room
        Step(10);
        Assert.Equal((22, 1), (Account.Count(STUB), Account.Count(CANDLE)));
        for (int i = 0; i < 40; i++)
        {
            stub.OnMeltAddStuffs();
            Step(4);
        }
        Assert.Equal((6, 3), (Account.Count(STUB), Account.Count(CANDLE)));
        Assert.True(moduleMap.GetMeltItem(data.id) is { currQueuePoint: 0 });

        Own(("1501", 2));
        // Four clicks meet a stock of two hourglasses. Afterwards none is left and the second
        // mould is open again, so the next stub lands there as point 1.
        for (int i = 0; i < 4; i++) EventListener.Get(window.pass[1].btn_clear).onClick?.Invoke(window.pass[1].btn_clear);
        Step(10);
        Assert.Equal(0, Account.Count("1501"));
        stub.OnMeltAddStuffs();
        Step(10);
        Assert.Equal((5, 2, 1),
            (Account.Count(STUB), moduleMap.GetMeltItem(data.id)!.currQueue, moduleMap.GetMeltItem(data.id)!.currQueuePoint));
    }

    [Fact]
    public void A_price_in_hourglasses_is_red_for_whoever_lacks_them_and_one_in_gems_is_not()
    {
        Own(("1501", 0));
        foreach (var (pot, color) in new[] { ("2453001", SettingConfig.Instance.LackColor), ("2453002", Color.White) })
        {
            var window = Open<ItemMeltView>(PutUp(pot));
            Assert.Equal(color, window.pass[0].lbl_clear_cost.Color);
            window.Hide();
            Step(60);
        }
    }

    [Fact]
    public void Points_for_a_contest_are_counted_there()
    {
        Own((CANDLE, 4));
        // The candle's row is altered before the window opens. With no contest running, the label
        // must still show the 4 in stock.
        moduleTpl.GetItemTpl(CANDLE)!.logic = QMConfig.ITEM_LOGIC_SCORE_RANK;
        string Owned() => Open<ItemMeltView>(PutUp("2453001")).target_num.Value;
        Assert.Equal(UtilsFunc.I18n("ui.youhave.title", 4), Owned());
        Account.Push(new RespOprationData
        {
            data = new()
            {
                scheduleId = "1",
                status = 2,
                endTime = Account.Now + 60,
                actTpl = new() { logic = QMConfig.LOGIC_ACTIVITY_SCORERANK }
            }
        });
        Step(5);
        moduleActivity.GetScoreInfo("1").score = 70;
        Window<ItemMeltView>()!.UpdateStuffs();
        Assert.Equal(UtilsFunc.I18n("ui.youhave.title", 70), Window<ItemMeltView>()!.target_num.Value);
    }

    /// <summary>
    /// Seven stubs leave one point free in the first mould. The honeycomb counts 5, so of 7 + 5 =
    /// 12 points 8 fill that mould and 4 go into the second.
    /// </summary>
    [Fact]
    public void What_runs_over_goes_on_in_the_next_mould()
    {
        Own((STUB, 7), (HONEYCOMB, 1));
        var data = PutUp("2453001");
        foreach (string id in Enumerable.Repeat(STUB, 7).Append(HONEYCOMB))
        {
            moduleMap.MapMeltItem(1, data.id, id).Forget();
            Step(5);
        }
        Assert.True(moduleMap.GetMeltItem(data.id) is { currQueue: 2, currQueuePoint: 4 });
    }

    [Fact]
    public void A_Huff_goes_when_enough_has_been_thrown()
    {
        Own((BISCUIT, 20), (BUN, 0));
        var data = MapManager.Instance.GetGameObjectData(25301)!;
        var window = Open<itemHuntingView>(data);
        Assert.Equal("6", window.lbl_Hp.Value);
        var biscuit = window.items_obj[0].Node.GetBelow<MeltDragDropItem>()!;
        // The Huff has 6 points and is gone after three biscuits, so the other 17 throws must cost
        // nothing.
        for (int i = 0; i < 20; i++)
        {
            biscuit.OnItemHuntingAddStuffs().Forget();
            Step(10);
        }
        Step(60);
        Assert.Equal(17, Account.Count(BISCUIT));
        Assert.Equal(55021, MapManager.Instance.GetGameObjectData(25301)?.resource_id); // what it sat on
        Assert.Null(Window<itemHuntingView>());
    }
}
