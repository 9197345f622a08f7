/*
 * Ends a slot's cooldown early, for a price or an advert. Clear picks the way to pay from the
 * building's settings: gems ask for confirmation, while other currencies and items are first
 * compared with what the player owns. The paid ways end in Send, which does nothing while a
 * request for this slot is waiting; an advert reports to moduleAd instead.
 */
namespace Town;

// Ways to end the wait: gems, gold, an item or an advert.
public partial class MeltPassItem
{
    /// <summary>Whether the player has paid, and the server has not answered yet.</summary>
    bool sending_ => moduleNet.IsWaiting<ReqSpeedMelt>(
        ask => ask.index == index_ + 1 && ask.itemId == $"{MapManager.GetItemId(building_data_!.id)}");

    (string Finance, string Item) PaidWith => Melting.PaidWith(moduleTpl.GetMapBuildingParamTpl(building_data_!.resource_id), Settings);

    /// <summary>The currency that ends the wait; empty if an item does.</summary>
    string Finance => PaidWith.Finance;

    /// <summary>
    /// Callers test Finance first and read this only if it is empty.
    /// </summary>
    int PaidItem => PaidWith.Item.ToInt();

    void ShowPrice(float price)
    {
        if (Finance == "") Hourglasses.ShowPrice(lbl_clear_cost, PaidItem, price);
        else
        {
            lbl_clear_cost.Value = FormattableString.Invariant($"{price}");
            lbl_clear_cost.Color = Color.White; // another pot may have lacked hourglasses
        }
        string[]? icon = Finance == ""
            ? ItemConfig.GetRow(PaidItem)?.icon
            : new RewardItemData(Finance, QMConfig.MAPITEM_TYPE_FINANCE, 1).icon;
        if (icon is { Length: 2 }) spr_clear_item.SetTexture(icon);
    }

    async Task Clear(float price)
    {
        if (sending_) return;
        // Gems are paid in whole numbers, so the price is rounded up: 2.3 becomes 3.
        if (Finance == QMConfig.PRICE_TYPE_SUPERMONEY)
            CostGemConfirmView.ShowHurry((int)MathF.Ceiling(price), TimeManager.Instance.GetRemainTime(end_time_), () => Send().Forget());
        else if (Finance != "")
        {
            if (price <= moduleUser.GetFinance(Finance)) await Send();
            else if (Finance == QMConfig.PRICE_TYPE_MONEY) PaymentView.Show(PaymentView.GOLD);
        }
        else if ($"{PaidItem}" == Settings.SpeedMeltItemId)
        {
            if (Hourglasses.SufficeOrTell(PaidItem, price, "melt_speed_up_item")) await Send();
        }
        else if (price <= BagDataManager.Instance.GetItemCountById(PaidItem)) await Send();
        else
        {
            int item = PaidItem;
            // Lists the whole price but buys only the gap, counted when the player confirms: at a
            // price of 5 with 2 in the bag, 3 are bought.
            BuyOrderItemView.Show([new() { ItemId = item, ItemNum = (int)price }],
                () => moduleItem.BuyMissing([item], [(int)price - BagDataManager.Instance.GetItemCountById(item)]).Forget(),
                "ui.buycditem.title", "ui.buycditem.desc");
        }
    }

    async Task Send()
    {
        // Tests again, since a confirmation can come long after the test in Clear. ClearMeltCD
        // wants the index from 0 and adds 1 itself.
        if (!sending_) await moduleMap.ClearMeltCD(MapManager.CurMapId, building_data_!.id, index_);
    }

    void WatchAdvert()
    {
        if (sending_) return;
        var adverts = moduleAd;
        // These are copies, as SetData can give the slot another building or end time while the
        // advert runs.
        string building = $"{building_data_!.id}";
        int mould = index_ + 1;
        int end = end_time_;
        if (!adverts.CanWatch(QMConfig.AD_LOGIC_MELT, building))
        {
            moduleView.ShowStaticTipsWithId("ui.expired.tips");
            // Hides the advert button, because Refresh asks CanWatch again.
            Refresh();
            return;
        }
        adverts.WatchAd(QMConfig.AD_LOGIC_MELT, () =>
        {
            // If the cooldown ran out during the advert, there is nothing left to end and nothing
            // is sent.
            if (end > Now)
                adverts.FinishWatchAdvertisement(QMConfig.AD_LOGIC_MELT, $"{MapManager.CurMapId}", building, "", "", mould, "").Forget();
        });
    }
}
