/*
 * Fills the cell of one pack, and sends a tap on its button through CostGemConfirmView before
 * ModuleComeBack buys it.
 */
namespace Town;

/// <summary>A pack that only returning players can buy.</summary>
public sealed class ComeBackGiftItem : Component
{
    public Text lbl_name, lbl_cost, lbl_oldprice, lbl_discount;
    public Node lbl_free, obj_cost, obj_discount, btn_buy;
    public Picture chest_icon;
    public CommonItem[] rewards;

    public void SetData(TplComeBackGift tpl)
    {
        // A price of 0 hides both the cost and the discount. The button still takes the same way,
        // with that price.
        bool isFree = tpl.price < 1;
        if (tpl.chestIcon.Length > 1) chest_icon.SetTexture(tpl.chestIcon);
        lbl_name.Value = UtilsFunc.I18n(tpl.nameId);
        lbl_free.SetActive(isFree);
        obj_cost.SetActive(!isFree);
        obj_discount.SetActive(!isFree);
        lbl_cost.Value = $"{tpl.price}";
        lbl_oldprice.Value = $"{tpl.oldPrice}";
        lbl_discount.Value = UtilsFunc.GetDiscountStringSmall(tpl.discount);
        rewards.ShowRewards(tpl);
        // Set anew each time, so the button buys the pack that the cell shows now.
        btn_buy.OnTap(() => CostGemConfirmView.Show(tpl.price, () => moduleComeBack.BuyComeBackGift(tpl.id).Forget()));
    }
}
