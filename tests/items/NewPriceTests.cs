/*
 * Clicks at screen positions to find out when a gem price is paid. OfferPep, UseWood and EndFilm
 * each bring up a price in a different way and return its node; the tests look up its place with
 * Hand.PlaceOf, click there and compare Gems before and after. Clicks that come too soon must
 * leave Gems as they were, later ones must pay.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Gems are paid at prices that the player has had time to read.</summary>
public sealed class NewPriceTests : PlatformGame
{
    const string SAWBENCH = "2030001", WOOD = "1001";

    [Theory]
    [InlineData("builder", "pep", 8)] // the window has opened by itself
    [InlineData("builder", "note", 2)] // it lay over the price
    [InlineData("builder", "wood", 8)] // the last has just been used
    [InlineData("orders", "film", 2)] // it is no longer offered
    public void Clicks_that_were_meant_for_something_else_pay_nothing(string account, string before, int clicks)
    {
        Play(account);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Step(5);
        var price = before switch { "wood" => UseWood(), "film" => EndFilm(), _ => OfferPep(before == "note") };
        int gems = Gems;
        var at = Hand.PlaceOf(price)!.Value;
        // The place can be measured only while the window is open. So it is opened once for that,
        // closed, and opened again, and the clicks start as soon as it is back.
        if (before == "pep")
        {
            Window<GemChargeView>()!.Hide();
            Step(60);
            QuickTaps.Remember(at); // as if a tree had been clicked there
            OfferPep(isUnderNote: false);
        }
        for (int i = 0; i < clicks; i++) ClickAt(at, 42, holds: 4);
        Assert.Equal(gems, Gems);
        Step(60);
        // The largest number written on the button is taken as its cost. It must be above zero, or
        // the last check would also hold if nothing were paid. The double click proves that the
        // button does pay in the end.
        int cost = price.All<Text>().Max(static text => text.Value.ToInt());
        DoubleClick(at);
        Step(60);
        Assert.Equal((true, gems - cost), (cost > 0, Gems));
    }

    [Fact]
    public void Whoever_has_come_for_a_price_may_be_impatient()
    {
        Play("builder");
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Step(60);
        ClickAt(Hand.PlaceOf(Opened<MainMenuView>().btn_add_power)!.Value);
        Until(static () => Window<GemChargeView>() is not null);
        Step(20);
        int gems = Gems;
        var at = Hand.PlaceOf(Window<GemChargeView>()!.items[0].btn_request_add)!.Value;
        ClickAt(at, 26, holds: 4);
        Assert.Equal(gems, Gems); // nobody can have read it yet
        for (int i = 0; i < 3; i++) ClickAt(at, 26, holds: 4);
        // How many of the three clicks pay is left open, so only a fall is checked.
        Assert.True(Gems < gems);
    }

    Node OfferPep(bool isUnderNote)
    {
        GemChargeView.Show(GemChargeView.GemCostType.power);
        Until(static () => Window<GemChargeView>() is not null);
        if (isUnderNote)
        {
            Step(90);
            CommonTipsView.Show(default, "Pep", "It comes back by itself.");
            Opened<CommonTipsView>();
            Step(60);
        }
        return Window<GemChargeView>()!.items[0].btn_request_add;
    }

    /// <summary>
    /// The stock is set to exactly two, so that the throw uses up the wood and the button for
    /// buying parts appears.
    /// </summary>
    Node UseWood()
    {
        Account.Give(WOOD, 2 - Account.Count(WOOD));
        PutUp(SAWBENCH).mBaseGameObject!.OnClick();
        var window = Opened<ItemComposeView>();
        Step(60);
        ClickAt(Hand.PlaceOf(window.btn_throw)!.Value);
        Until(() => window.obj_buy_parts.ActiveSelf, 5);
        return window.btn_buy_parts;
    }

    /// <summary>
    /// The advert's button must be on show before ResetAdFunction withdraws the offer; the wait
    /// after it is for the gem button, whose node is returned.
    /// </summary>
    Node EndFilm()
    {
        var order = OrderBoardDataManager.Instance.GetOrderItemData()[1];
        Assert.True(Wait(moduleOrder.MapOrderDelete(order.OrderId)));
        Until(static () => moduleSDK.IsAdRewardReady());
        moduleAd.TryTriggerAd(OrderBoardView.ADVERT, OrderBoardView.AdvertOf(order));
        OrderBoardBuildGameObject.instance!.OnClick();
        var window = Opened<OrderBoardView>();
        window.order_items[1].SetSelected(true);
        Until(() => window.btn_speed_ad_bg.Active, 5);
        Step(60);
        moduleAd.ResetAdFunction(OrderBoardView.ADVERT);
        Until(() => window.btn_speed_up_order.Active, 5);
        return window.obj_speed_up_order;
    }
}
