/*
 * Fills one card of the shop's goods, which has an upper and a lower place. The card's id is a
 * number from which SetData works out the goods for both places. Where the gem shop has an offer
 * wall, the first card gives up places to free things and the later goods move on.
 * ModulePayment.GetPayIDList adds a card for this, so the two must change together.
 */
namespace Town;

/// <summary>Two goods above each other, or what the shop gives away in their place.</summary>
public sealed class PaymentNormalItem : Component
{
    public AlphaGroup group_normal1, group_normal2;
    public Node obj_normal1, obj_normal2;
    public PaymentItem item1, item2;
    public Node obj_tapjoy, btn_tapjoy, obj_tapjoy_new, obj_freepack, btn_freepack, obj_freepack_new, obj_more, btn_more,
        obj_new_sign, top, bottom;
    public Picture img_tapjoy, img_freepack;
    public Text txt_freepack_btn;

    public void SetData(PayCard card)
    {
        int number = card.Id.ToInt();
        bool givesAway = card.HasOfferWall && card.MoneyType == PaymentView.GEMS, isFirst = givesAway && card.IsFirstGoods;
        // With goods 1 to 6, the full list has cards 1, 3, 5 and 7: card 1 sells nothing, card 3
        // sells 1 and 2, card 7 sells 5 and 6. The short list gives up only one place, so card 1
        // sells 1 below and card 3 sells 2 and 3.
        var (upper, lower) = (givesAway, isFirst, card.IsShort) switch
        {
            (false, _, _) => (number, number + 1),
            (_, true, false) => (0, 0),
            (_, false, false) => (number - 2, number - 1), // the first two goods have lost their place
            (_, true, true) => (0, number),
            (_, false, true) => (number - 1, number)
        };
        Show(obj_normal1, item1, upper, card.MoneyType);
        Show(obj_normal2, item2, lower, card.MoneyType);

        bool hasGift = moduleAd.HasFreePack();
        // A short card has one free place: the gift gets it while there is one, otherwise the
        // offer wall, which then has to move to the top.
        obj_freepack.SetActive(isFirst && (!card.IsShort || hasGift));
        obj_tapjoy.SetActive(isFirst && (!card.IsShort || !hasGift));
        obj_tapjoy.SetParent(card.IsShort ? top : bottom, keepPlace: false);
        if (obj_freepack.ActiveSelf) ShowGift(hasGift);
        if (obj_tapjoy.ActiveSelf) ShowOfferWall();

        obj_more.SetActive(card.EndsInMore);
        obj_new_sign.SetActive(modulePayment.GetPayLevelNew(card.MoneyType));
        btn_more.OnTap(() =>
        {
            modulePayment.SetPayLevelNew(card.MoneyType, isNew: false);
            PaymentView.ShowMore();
        });
    }

    static void Show(Node slot, PaymentItem item, int number, int moneyType)
    {
        // Hides a place without goods: with 5 goods and no offer wall, card 5 asks for 5 and 6,
        // and 6 isn't sold.
        bool isSold = ModulePayment.GoodsOf(moneyType).Contains($"{number}");
        slot.SetActive(isSold);
        if (isSold) item.SetData(Settings.GoodsIdPrefix, $"{number}");
    }

    void ShowOfferWall()
    {
        img_tapjoy.SetTexture("multipathadicon", "ma_icon");
        obj_tapjoy_new.SetActive(moduleAd.GetOfferWallNew(QMConfig.OFFERWALL_DIAMONDS));
        btn_tapjoy.OnTap(() => moduleAd.OpenOfferWall(QMConfig.OFFERWALL_DIAMONDS, obj_tapjoy_new));
        obj_tapjoy.LeadsTo(btn_tapjoy);
    }

    void ShowGift(bool isThere)
    {
        img_freepack.SetTexture("multipathadicon", "daily_reward_icon");
        obj_freepack_new.SetActive(isThere);
        txt_freepack_btn.Node.Parent!.Grey(!isThere);
        txt_freepack_btn.Value = UtilsFunc.I18n(isThere ? "btn.free" : "button.received");
        btn_freepack.OnTap(() =>
        {
            if (moduleAd.HasFreePack()) moduleAd.GetFreeGiftBag().Forget(); // the button may still be there for a second
            else moduleView.ShowStaticTipsWithId("button.received");
        });
        obj_freepack.LeadsTo(btn_freepack);
    }
}
