/*
 * Shows what the common, advance and extra editions contain, from the row of the current season,
 * and starts a purchase. Show is the gate: it does not open the window if the pass has ended or a
 * payment for it is already remembered. OnShow fades in the columns, fills them and wires the
 * buttons, which end in SeasonPassStore.Buy; that call hides this window.
 */
namespace Town;

/// <summary>The editions of the season pass side by side.</summary>
public sealed class SeasonPassBuyAdvanceView : LayoutBase
{
    const float FADE_TIME = 0.3f, FADE_STEP = 0.1f;

    public AlphaGroup[] pass_objs;
    public Node[] btn_rewards;
    public Picture icon_common, icon_advance, icon_extra;
    public Node btn_buy_advance, btn_buy_extra;
    public Text lbl_advance_prize, lbl_extra_prize;
    public Node[] obj_normal_items, obj_advance_items, obj_extra_items;
    public Picture[] icon_normal_items, icon_advance_items, icon_extra_items;
    public Text[] lbl_normal_items, lbl_advance_items, lbl_extra_items;

    public static void Show()
    {
        var pass = moduleSeasonPass.GetSeasonPassData();
        if (pass is { status: SeasonPassData.ENDED }) SeasonPassView.TellOver();
        else if (pass is not null && moduleSeasonPass.IsSeasonPassRecharged(pass.seasonId))
            GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.recharged"), "ui.recharged", "FFFFFF");
        else Open<SeasonPassBuyAdvanceView>();
    }

    public override void OnShow()
    {
        for (int i = 0; i < pass_objs.Length; i++)
        {
            // A fade left over from an earlier opening would go on changing the alpha that is
            // reset here.
            Tweens.Kill(pass_objs[i]);
            pass_objs[i].Alpha = 0;
            // Column i waits i * 0.1, so three columns start at 0, 0.1 and 0.2, and the last is
            // full at 0.5.
            pass_objs[i].Fade(1, FADE_TIME).SetDelay(i * FADE_STEP);
        }
        foreach (var button in btn_rewards) button.OnTap(SeasonPassBigPrizeView.Show);
        if (moduleSeasonPass.Season is not { } season) return;
        icon_common.SetTexture(season.passCommonIcon);
        icon_advance.SetTexture(season.advanceIcon);
        icon_extra.SetTexture(season.extraIcon);
        SeasonPassStore.ShowLines(obj_normal_items, icon_normal_items, lbl_normal_items, season.normalShowRewardIcons,
            season.normalShowRewarDescIds);
        SeasonPassStore.ShowLines(obj_advance_items, icon_advance_items, lbl_advance_items, season.advanceShowRewardIcons,
            season.advanceShowRewarDescIds);
        SeasonPassStore.ShowLines(obj_extra_items, icon_extra_items, lbl_extra_items, season.extraShowRewardIcons,
            season.extraShowRewardDescIds);
        StorePrice.Show(lbl_advance_prize, season.payGoodsId);
        StorePrice.Show(lbl_extra_prize, season.extraPayGoodsId);
        // The price is read from the label at the tap, and the store is called only after the
        // confirmation; the extra edition goes to the store directly.
        btn_buy_advance.OnTap(() =>
            SeasonPassBuyCertainView.Show(lbl_advance_prize.Value, () => SeasonPassStore.Buy(season.payGoodsId, this)));
        btn_buy_extra.OnTap(() => SeasonPassStore.Buy(season.extraPayGoodsId, this));
    }
}
