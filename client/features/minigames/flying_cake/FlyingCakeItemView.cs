/*
 * Fills one row for each pack of goods that sells the item, and reports the outcome through two
 * callbacks. SetData stores both at each opening: a successful purchase hides the window and calls
 * the first, and closing by hand hides it and calls the second.
 */
namespace Town;

/// <summary>Sells an item for the stacking game, in packs.</summary>
public sealed class FlyingCakeItemView : LayoutBase
{
    public Node mask, btn_close;
    public Picture[] icon_items;
    public Text[] lbl_name_items, lbl_item_nums, lbl_gem_nums;
    public Node[] btn_buy_items;

    Action? _bought, _dismissed;

    /// <param name="func">Called after a purchase.</param>
    /// <param name="faild_func">Called when the player buys nothing.</param>
    public static void Show(string item_id, Action? func, Action? faild_func) =>
        Open<FlyingCakeItemView>(view => view.SetData(item_id, func, faild_func));

    void SetData(string item_id, Action? func, Action? faild_func)
    {
        _bought = func;
        _dismissed = faild_func;
        var item = moduleTpl.GetItemTpl(item_id);
        string[] goods = item?.goodsIds ?? [];
        for (int i = 0; i < btn_buy_items.Length; i++)
        {
            // Rows without goods, or whose goods have no table entry, are hidden: with two goods
            // and three buttons, the third row goes.
            var row = i < goods.Length ? moduleTpl.GetGoodsTpl(goods[i]) : null;
            btn_buy_items[i].Parent!.SetActive(row is not null);
            if (row is null) continue;
            lbl_name_items[i].Value = UtilsFunc.I18n(item!.nameId);
            icon_items[i].SetTexture(row.icon is [] ? item.icon : row.icon);
            lbl_item_nums[i].Value = $"x{row.itemNum}";
            lbl_gem_nums[i].Value = $"{(int)row.financeNum}";
            btn_buy_items[i]
                .OnTap(() => CostGemConfirmView.Show((int)row.financeNum, () => Buy(row.id).Forget()));
        }
    }

    async Task Buy(string goods)
    {
        // Without success the window stays open and neither callback runs.
        if (!await Here(moduleItem.BuyGoods(goods, 1))) return;
        Hide();
        _bought?.Invoke();
    }

    protected override void CloseByHand()
    {
        Hide();
        _dismissed?.Invoke();
    }
}
