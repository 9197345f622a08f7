/*
 * Presents one special item by the amount that moduleItem holds for it, which must therefore
 * include the new find before the window opens. An amount of 1 is a first find, with a label and a
 * growing effect; otherwise the text gives the amount and the time of the first find. Depending on
 * whether the item's set has a reward to claim, one of two buttons leads on to the cabinet.
 */
namespace Town;

/// <summary>Announces a special thing that was just found.</summary>
public sealed class SpecialItemCollectionView : LayoutBase
{
    public Picture item_image;
    public Text lbl_item_name, lbl_item_desc;
    public Node btn_goto, btn_reward, btn_ok, mask, obj_new, effect;

    public static void Show(string itemId) => Open<SpecialItemCollectionView>(view => view.SetData(itemId));

    /// <summary>
    /// The window can close before the effect has finished growing.
    /// </summary>
    public override void OnHide() => Tweens.Kill(effect);

    void SetData(string itemId)
    {
        var found = moduleItem.GetSpecialItem(itemId);
        bool isFirst = found.amount == 1;
        obj_new.SetActive(isFirst);
        effect.SetActive(isFirst);
        lbl_item_desc.Value = isFirst
            ? UtilsFunc.I18n("ui.collection.firsttext")
            : UtilsFunc.I18n("ui.collection.secendtext", found.amount, UtilsFunc.GetDateStringForCurLang(found.firstTime, "G"));
        if (isFirst)
        {
            effect.LocalScale = new(0.4f);
            effect.Scale(1, 0.4f).SetEase(Ease.OutBack);
        }
        var row = moduleTpl.GetSpecialItemTpl(itemId);
        item_image.SetTexture(row?.icon);
        lbl_item_name.Value = UtilsFunc.I18n(row?.nameId ?? "");
        bool canClaim = moduleItem.GetSpecialClaimStatus(moduleTpl.GetSpecialCollectionTplIdByItemId(itemId) ?? "")
            == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE;
        btn_reward.SetActive(canClaim);
        btn_goto.SetActive(!canClaim);
        btn_goto.OnTap(() => Go(itemId));
        // The empty id makes the cabinet scroll to the first set with a reward to claim, which
        // need not be the set of this item.
        btn_reward.OnTap(() => Go(""));
        btn_ok.OnTap(Hide);
        Unwrap([item_image.Node], [btn_goto, btn_reward, btn_ok]);
    }

    void Go(string itemId)
    {
        Hide();
        SpecialCollectionView.Show(itemId);
    }
}
