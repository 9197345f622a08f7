/*
 * Checks the shop's lists of goods and the windows that show them, using the prepared account
 * "offers". Some tests ask modulePayment for its id lists, others open a payment window and read
 * its cards. A finished payment is imitated by calling RechargeCallback with a goods id and the
 * text of what was bought, so no store sheet has to be answered. The last two tests compare tables
 * only.
 */
namespace Town.Tests;

/// <summary>What the shop offers for money, card by card.</summary>
public sealed class GoodsListTests : PlatformGame
{
    [Fact]
    public void The_counter_shows_gifts_first_and_makes_room_for_what_is_free()
    {
        Play("offers");
        var shop = modulePayment;
        Until(static () => PlatformManager.Instance.PlatformSDK.TapJoyIsAdReady("Diamonds"));
        // The out value counts the entries at the head of the list that are not ordinary goods.
        // Here these are "", "5541" and "5543", which makes 3, and "11" to "17" follow. The simple
        // list keeps four entries, so the second gift and the last two goods drop out.
        Assert.Equal(["", "5541", "5543", "11", "13", "15", "17"], shop.GetPayIDList(2, out int gifts, isActivity: false));
        Assert.Equal(3, gifts); // the almanac first
        Assert.Equal(["", "5541", "11", "13"], shop.GetSimplePayIDList(2, out _, isActivity: false));
        Assert.Equal(["11", "13", "15", "17"], shop.GetPayIDList(2, out gifts, isActivity: true));
        Assert.Equal(0, gifts);
        Assert.Equal(["", "5542", "5544", "21", "23"], shop.GetPayIDList(1, out _, isActivity: false));

        // The next gift has to move up: "5543" was cut from the simple list above and now stands
        // where "5541" was.
        shop.RechargeCallback("5541", "PayLevelGift|5541"); // it is sold once
        Assert.Equal(["", "5543", "11", "13"], shop.GetSimplePayIDList(2, out _, isActivity: false));

        PaymentView.Show(PaymentView.GEMS);
        var window = Opened<PaymentView>();
        Step(60);
        var cards = window.Node.All<PaymentNormalItem>();
        // During a sale an item shows its usual amount in lbl_old and the raised one in lbl_offer.
        // Reading lbl_old where it is active gives the usual amounts, with or without a sale.
        Assert.StartsWith("30 100 180", string.Join(' ',
            cards.SelectMany(static card => (PaymentItem[])[card.item1, card.item2]).Where(static item => item.Node.Active)
                .Select(static item => item.lbl_old.Node.Active ? item.lbl_old.Value : item.lbl_offer.Value)));
        Assert.Contains(cards, static card => card.obj_freepack.Active || card.obj_tapjoy.Active);
    }

    /// <summary>Otherwise players would pay for more than they get.</summary>
    [Fact]
    public void What_a_sale_adds_goes_when_it_ends()
    {
        Play("offers");
        PaymentView.Show(PaymentView.GEMS, showMore: true, isActivity: true);
        var goods = Opened<PaymentView>().Node.All<PaymentItem>()[0];
        Assert.Equal("45", goods.lbl_offer.Value);
        // Moves the server's clock by just the seconds the sale has left. The open window then has
        // to go from 45 back to 30 by itself.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleActivity.GetPayPreferentialScheduleData()!.endTime - Account.Now);
        Until(() => goods.lbl_offer.Value == "30", 5);
    }

    /// <summary>The store has the money, and the goods are still on their way.</summary>
    [Fact]
    public void What_was_sold_for_the_last_time_leaves_the_counter_at_once()
    {
        Play("offers");
        var shop = modulePayment;
        PaymentView.Show(PaymentView.GEMS, showMore: true);
        var window = Opened<PaymentView>();
        // The id is part of the purchase text below, so it is read while the sale is still on.
        string sale = moduleActivity.GetPayPreferentialScheduleData()!.scheduleId;
        Assert.Equal((true, 2), (IsMore(), Gifts()));
        // Only the client hears of these payments here. The counter must therefore change on the
        // callback alone, without waiting for a delivery.
        shop.RechargeCallback("5511", $"PayPreferential|{sale}|5551");
        shop.RechargeCallback("5541", "PayLevelGift|5541");
        Step(2);
        Assert.Equal((false, 1), (IsMore(), Gifts()));

        // 45 is the usual 30 with the sale's addition, so a visible item with that amount means
        // the sale is still shown.
        bool IsMore() => window.Node.All<PaymentItem>().Exists(static goods => goods.Node.Active && goods.lbl_offer.Value == "45");

        int Gifts() => window.Node.All<PaymentLevelItem>().Count(static gift => gift.Node.Active);
    }

    [Fact]
    public void What_was_sold_for_the_last_time_has_no_button_in_its_own_window_either()
    {
        Play("offers");
        LevelPaymentDetailView.Show("5541");
        var window = Opened<LevelPaymentDetailView>();
        Assert.True(window.btn_buy.Active);
        modulePayment.RechargeCallback("5541", "PayLevelGift|5541");
        // No step lies between the callback and this check, so the button must go within the call
        // itself.
        Assert.False(window.btn_buy.Active);
    }

    [Fact]
    public void A_sale_brings_as_much_more_as_it_promises()
    {
        Play("offers");
        // The bonus is a percentage of the base reward, in whole numbers and multiplied before
        // dividing: a base of 30 with a bonus of 50 gives 30 * 50 / 100 = 15.
        Assert.All(moduleTpl.payPreferentials, static sale =>
            Assert.Equal(moduleTpl.GetPayGoodsTpl(sale.payGoodsId)!.baseReward * sale.bonus.ToInt() / 100, sale.reward));
    }

    /// <summary>Every price has a row in the store, or its button would be dead.</summary>
    [Fact]
    public void Everything_that_has_a_price_is_known_to_the_store()
    {
        Play("offers");
        var tables = moduleTpl;
        string[] goods =
        [
            .. tables.Sorted<TplPayGoods>().Select(static row => row.id),
            .. tables.Sorted<TplLevelPayGift>().Select(static row => row.payGoodsId),
            .. tables.Sorted<TplPayTimeLimit>().Select(static row => row.payGoodsId),
            .. tables.payPreferentials.Select(static row => row.payGoodsId),
            .. tables.Sorted<TplPiggyBank>().Select(static row => row.payGoodsId)
        ];
        // Rows without a goods id are left out. Each other id needs two rows: its goods, and its
        // store entry under a key such as "5541.android.en".
        Assert.DoesNotContain(goods.Where(static id => id != ""),
            id => tables.GetPayGoodsTpl(id) is null || tables.GetPayGoodsIdMapTpl($"{id}.android.en") is null);
    }
}
