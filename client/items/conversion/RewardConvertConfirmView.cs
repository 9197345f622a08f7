/*
 * Lists the exchanged rewards and adds up what was given for them. The first row's currency stands
 * for all, so the rows must share one currencyId. Confirming passes the total to the window for
 * claimed rewards and closes this one.
 */
namespace Town;

/// <summary>Shows which badges and faces the player already had, and what was given for them instead.</summary>
public sealed class RewardConvertConfirmView : LayoutBase
{
    const float FACE = 145, BADGE = 170;

    public Node mask, btnClose, btnConfirm;
    public Picture[] originalRewards;

    /// <summary>The backgrounds of faces. Badges have none.</summary>
    public Node[] originalRewardBg;
    public CommonItem convertedReward;
    public Text txtDesc;

    /// <param name="rewards">What was exchanged, all for the same item.</param>
    public static void Show(List<TplReproductionConversion> rewards) => Open<RewardConvertConfirmView>(view => view.SetData(rewards));

    void SetData(List<TplReproductionConversion> rewards)
    {
        // Without a row there is no currency to read below, so the window closes at once.
        if (rewards.Count == 0)
        {
            Hide();
            return;
        }
        var currency = moduleTpl.GetItemTpl(rewards[0].currencyId);
        txtDesc.Value = UtilsFunc.I18n("ui.rewardconvert.desc.other", UtilsFunc.I18n(currency?.nameId ?? ""));
        // The slots are fixed: 2 rewards fill slots 0 and 1 and hide the rest. Rewards beyond the
        // last slot aren't drawn, but still count in the total.
        for (int i = 0; i < originalRewards.Length; i++)
        {
            originalRewards[i].Node.Parent!.SetActive(i < rewards.Count);
            if (i >= rewards.Count) continue;
            var reward = new RewardItemData(rewards[i].resourceId, rewards[i].resourceType, 1);
            // The item's logic tells a face from a badge; whatever isn't a face is drawn at badge
            // size without a background.
            bool isFace = reward.rewardData is TplItem { logic: QMConfig.ITEM_LOGIC_UNLOCK_ICON };
            originalRewardBg[i].SetActive(isFace);
            originalRewards[i].Node.Rect.Size = new(isFace ? FACE : BADGE);
            originalRewards[i].SetTexture(reward.icon);
        }
        // Rows of 30 and 50 are shown as x80.
        int total = rewards.Sum(static row => row.currencyNum);
        convertedReward.SetData(currency?.icon, $"x{total}");
        btnConfirm.OnTap(() =>
        {
            ClaimRewardsView.Show([new() { ItemId = rewards[0].currencyId.ToInt(), ItemNum = total }], show_mask: true, null,
                QMConfig.MAPITEM_TYPE_ITEM);
            Hide();
        });
    }
}
