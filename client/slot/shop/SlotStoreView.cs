/*
 * Lists the goods of the active machine's shop and starts a purchase at a tap. SlotStoreView picks
 * and sorts the rows, and SlotStoreItem fills one cell for each. The price goes through
 * RefreshPrice, which splits it over two labels.
 */
namespace Town;

/// <summary>Sells what the slot machine takes and what its fort costs (tea and feathers), for real money.</summary>
public sealed class SlotStoreView : LayoutBase
{
    const int FITTING = 4;

    public Node mask, btnClose;
    public GridView gvItems;

    [Sample("shelf")]
    public static void Show() => Open<SlotStoreView>(static view => view.SetData());

    public void SetData()
    {
        // A missing machine or shop gives an empty list. Goods with an equal sort value keep the
        // order of the table.
        TplSlotMachineShopItem[] goods =
            [.. (moduleTpl.GetSlotMachineShopItemTplByLibId(moduleSlot.GetActiveTpl()?.shopLibId ?? "") ?? [])
                .OrderBy(static row => row.sort)];
        gvItems.Show<SlotStoreItem>(goods.Length, (item, i) => item.SetData(goods[i]));
        // Up to four goods leave the grid disabled; from five on it is enabled.
        gvItems.SetEnabled(goods.Length > FITTING);
    }
}

/// <summary>A good in the machine's shop.</summary>
public sealed class SlotStoreItem : Component
{
    /// <summary>
    /// Cells may lack these two labels, which are then skipped.
    /// </summary>
    public Text? lbl_name, lbl_offer;
    public Text lbl_amount, lbl_prefix, lbl_num;
    public Picture tex_icon;
    public Node btn_buy;

    public void SetData(TplSlotMachineShopItem itemTpl)
    {
        lbl_name?.Value = UtilsFunc.I18n(itemTpl.nameId);
        lbl_offer?.Node.SetActive(itemTpl.desc != "");
        if (itemTpl.desc != "") lbl_offer?.Value = UtilsFunc.I18n(itemTpl.desc);
        lbl_amount.Value = UtilsFunc.Number(itemTpl.rewardNums.FirstOrDefault());
        tex_icon.SetTexture(itemTpl.icon);
        StorePrice.Show(lbl_num, itemTpl.payGoodsId, RefreshPrice);
        btn_buy.OnTap(() => PlatformManager.Instance.PlatformSDK.SDKRecharge(itemTpl.payGoodsId, $"{Purchases.SLOT_GOODS}|{itemTpl.id}"));
    }

    /// <summary>Writes the price, with the currency apart from the number.</summary>
    public void RefreshPrice(string price)
    {
        price = UtilsFunc.Price(price);
        // The split is at the first digit: "US$ 4.99" gives index 4, so "US$" and "4.99". Without
        // a digit the search returns -1, which becomes 0, and the whole text lands in lbl_num. A
        // currency behind the number stays with it.
        int number = Math.Max(0, price.AsSpan().IndexOfAnyInRange('0', '9'));
        lbl_prefix.Value = price[..number].Replace(" ", "");
        lbl_num.Value = price[number..].Replace(" ", "");
    }
}
