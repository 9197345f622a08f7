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
    [InlineData("orders", "film", 8)] // it is no longer offered
    public void Clicks_that_were_meant_for_something_else_pay_nothing(string account, string before, int clicks)
    {
        Play(account);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Step(5);
        var price = before switch { "wood" => UseWood(), "film" => EndFilm(), _ => OfferPep(before == "note") };
        int gems = Gems;
        var at = Hand.PlaceOf(price)!.Value;
        for (int i = 0; i < clicks; i++) ClickAt(at, 42, holds: 4);
        Assert.Equal(gems, Gems);
        Step(60);
        int cost = price.All<Text>().Max(static text => text.Value.ToInt());
        DoubleClick(at);
        Step(60);
        Assert.Equal((true, gems - cost), (cost > 0, Gems));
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

    Node EndFilm()
    {
        var order = OrderBoardDataManager.Instance.GetOrderItemData()[1];
        Assert.True(Wait(ZOZire.moduleOrder.MapOrderDelete(order.OrderId)));
        Until(static () => ZOZire.moduleSDK.IsAdRewardReady());
        ZOZire.moduleAd.TryTriggerAd(OrderBoardView.ADVERT, OrderBoardView.AdvertOf(order));
        OrderBoardBuildGameObject.instance!.OnClick();
        var window = Opened<OrderBoardView>();
        window.order_items[1].SetSelected(true);
        Until(() => window.btn_speed_ad_bg.Active, 5);
        Step(60);
        ZOZire.moduleAd.ResetAdFunction(OrderBoardView.ADVERT);
        Until(() => window.btn_speed_up_order.Active, 5);
        return window.obj_speed_up_order;
    }
}
