namespace Town;

/// <summary>Sells the upgrade from the paid edition of the season pass to the dearest one, and shows what that adds.</summary>
public sealed class SeasonPassUpExtraView : LayoutBase
{
    public Text lbl_prize;
    public Node btn_upextra;
    public Picture icon_advance, icon_extra;
    public Node[] obj_extra_items;
    public Picture[] icon_extra_items;
    public Text[] lbl_extra_items;

    public static void Show()
    {
        if (moduleSeasonPass.GetSeasonPassData() is { status: SeasonPassData.ENDED }) SeasonPassView.TellOver();
        else Open<SeasonPassUpExtraView>();
    }

    public override void OnShow()
    {
        if (moduleSeasonPass.Season is not { } season) return;
        icon_advance.SetTexture(season.advanceIcon);
        icon_extra.SetTexture(season.extraIcon);
        // The first is the golden edition itself.
        SeasonPassStore.ShowLines(obj_extra_items, icon_extra_items, lbl_extra_items, season.extraShowRewardIcons,
            season.extraShowRewardDescIds, skip: 1);
        StorePrice.Show(lbl_prize, season.upgradePayGoodsId);
        btn_upextra.OnTap(() => SeasonPassStore.Buy(season.upgradePayGoodsId, this));
    }
}
