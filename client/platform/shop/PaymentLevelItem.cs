/*
 * Shows a gift for the player's level as a card in the shop, and in a window that opens from the
 * card's tips button. Both look the gift up by its id and share ShowRows, PrizeSlots and Sell, so
 * a change there shows in both. Sell only starts the payment; ModulePayment counts the purchase
 * later, and the window fills itself again when EVENT_PAYLEVELGIFT_UPDATE comes.
 */
namespace Town;

/// <summary>A gift that can be bought at some levels.</summary>
public sealed class PaymentLevelItem : Component
{
    public Node btn_tips, btn_buy, obj_tag;
    public Picture icon;
    public Text lbl_name, lbl_price, lbl_tag;
    public Node[] obj_reward_layouts, obj_rewards;
    public Picture[] icon_rewards;
    public Text[] lbl_rewards;

    public void SetData(string payId)
    {
        if (moduleTpl.GetLevelPayGiftTpl(payId) is not { } gift) return;
        lbl_name.Value = UtilsFunc.I18n(gift.nameId);
        icon.SetTexture(gift.icon);
        ShowRows(obj_reward_layouts, gift);
        PrizeSlots.Show(obj_rewards, icon_rewards, lbl_rewards, gift.rewardIds, gift.rewardTypes, gift.rewardNums);
        obj_tag.SetActive(gift.tag != "");
        if (gift.tag != "") lbl_tag.Value = UtilsFunc.I18n(gift.tag);
        Sell(gift, btn_buy, lbl_price);
        btn_tips.OnTap(() => LevelPaymentDetailView.Show(payId));
        Node.LeadsTo(btn_tips);
    }

    /// <summary>Shows the boards on which the prizes stand, one for every two of them.</summary>
    internal static void ShowRows(Node[] rows, TplLevelPayGift gift)
    {
        // With 4 prizes, 4 / 2 = 2, so boards 0 and 1 show; the others are hidden explicitly, as
        // an earlier gift may have used them.
        for (int i = 0; i < rows.Length; i++) rows[i].SetActive(i < gift.rewardIds.Length / 2);
    }

    internal static void Sell(TplLevelPayGift gift, Node button, Text price)
    {
        StorePrice.Show(price, gift.payGoodsId);
        // ModulePayment.RechargeCallback splits this text at "|" and reads the kind first, then
        // the gift's id, so the order must match there.
        button.OnTap(() => PlatformManager.Instance.PlatformSDK.SDKRecharge(gift.payGoodsId, $"{Purchases.LEVEL_GIFT}|{gift.id}"));
    }
}

/// <summary>The window of such a gift, with a description of everything in it.</summary>
public sealed class LevelPaymentDetailView : LayoutBase
{
    public Node mask, btn_buy;
    public Node[] reward_layouts, obj_rewards;
    public Picture[] icon_rewards;
    public Text[] lbl_rewards_num, lbl_rewards_desc;
    public Text lbl_price;

    string _payId = "";

    public static void Show(string payId) => Open<LevelPaymentDetailView>(view => view.SetData(payId));

    public override void OnShow() => Listen(modulePayment, ModulePayment.EVENT_PAYLEVELGIFT_UPDATE, () => SetData(_payId));

    public void SetData(string payId)
    {
        // Kept because the update event fills the window again from this id.
        _payId = payId;
        if (moduleTpl.GetLevelPayGiftTpl(payId) is not { } gift) return;
        PaymentLevelItem.ShowRows(reward_layouts, gift);
        PrizeSlots.Show(obj_rewards, icon_rewards, lbl_rewards_num, gift.rewardIds, gift.rewardTypes, gift.rewardNums, bindTips: false);
        // Stops at the last slot, as PrizeSlots does, so prizes beyond the slots get no
        // description.
        foreach (var (i, id) in gift.rewardIds.Index().Take(obj_rewards.Length))
            lbl_rewards_desc[i].Value = UtilsFunc.I18n(new RewardItemData(id, gift.rewardTypes[i], gift.rewardNums[i]).desc);
        PaymentLevelItem.Sell(gift, btn_buy, lbl_price);
        btn_buy.SetActive(!modulePayment.IsSoldOut(gift));
    }
}
