/*
 * Fills one cell with an offer of the trader and buys it on a tap. SetData works out the price and
 * binds it, with the offer's index, to Buy; Clear takes that binding away again, and Roll changes
 * nothing but the picture.
 */
namespace Town;

/// <summary>One of the offers that the trader brings back.</summary>
public sealed class TownMarketSearchItem : Component
{
    public Picture icon_item;
    public Text lbl_num, lbl_cost;
    public Node btn_buy, obj_discount, obj_discount_price;
    public Text lbl_discount, lbl_discount_price;

    /// <summary>Shows no offer, while the trader is on his way or when he has found nothing.</summary>
    public void Clear()
    {
        icon_item.SetTexture();
        lbl_num.Value = lbl_cost.Value = "";
        obj_discount.SetActive(false);
        obj_discount_price.SetActive(false);
        btn_buy.Grey(true);
        // Otherwise a tap on the emptied cell would still buy with the price and index captured
        // from the offer before.
        btn_buy.OnTap((Action?)null);
    }

    public void Roll(string itemId) => icon_item.SetTexture(ItemConfig.GetRow(itemId.ToInt())?.icon);

    /// <param name="index">The number of the offer.</param>
    public void SetData(MarketItemData offer, int index)
    {
        btn_buy.Grey(false);
        if (moduleTpl.GetMarketItemTpl(offer.id) is not { } row) return;
        Roll(row.itemId);
        lbl_num.Value = $"x{offer.num}";
        // The offer's price is for one piece: 5 pieces at 30 make 150. A discount is taken from
        // that total, and the total is then shown beside the reduced price.
        int full = offer.num * offer.price, price = full;
        var discount = moduleActivity.GetLimitTownMarketScheduleData()?.actTpl;
        obj_discount.SetActive(discount is not null);
        obj_discount_price.SetActive(discount is not null);
        if (discount is not null)
        {
            price = MarketPrices.AtTrader(full, discount.traderPercent);
            lbl_discount.Value = UtilsFunc.GetDiscountString(discount.traderPercent);
            lbl_discount_price.Value = $"{full}";
        }
        lbl_cost.Value = $"{price}";
        btn_buy.OnTap(() => Buy(row.itemId.ToInt(), offer.num, price, index));
    }

    async Task Buy(int itemId, int count, int price, int index)
    {
        if (moduleTownMarket.isSearching || moduleNet.IsWaiting<ReqSearchGoods>()) return; // there are other prices by now
        if (PlayerDataManager.Instance.Player is not { } player) return;
        // The price serves only this check and the payment window; the purchase itself names the
        // offer by its index.
        if (player.GoldNum < price)
        {
            PaymentView.Show(PaymentView.GOLD);
            return;
        }
        // Read before the windows are hidden and the answer awaited, so that the flight starts
        // where the player tapped.
        var from = icon_item.Node.Position;
        GUIManager.Instance.Hide(LayoutType.TownMarketTraderView, LayoutType.TownMarketSearchView);
        if (await moduleTownMarket.BuyTraderGoods(index)) TownMarketSlotItem.Fly(itemId, count, from);
    }
}
