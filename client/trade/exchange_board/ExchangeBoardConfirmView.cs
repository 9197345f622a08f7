namespace Town;

/// <summary>Asks before all wishes on an exchange board are replaced by new ones,
/// and before the player takes down one of their own.</summary>
public sealed class ExchangeBoardConfirmView : LayoutBase
{
    public Node mask, btn_close;
    public Text lbl_title;

    /// <summary>The question about new wishes, which cost an item out of the bag, or gems.</summary>
    public Node obj_refresh, btn_refresh, btn_buy;
    public Text lbl_refresh_desc, lbl_refresh_item_num, lbl_refresh_gem_num;
    public Picture icon;

    public Node obj_cancel, btn_cancel, btn_confirm;
    public Text lbl_cancel_desc;

    /// <param name="refreshItemId">The item that is used up for new wishes.</param>
    /// <param name="ClickDelegate">Takes the wish down.</param>
    public static void Show(string buildId, bool isRefresh, string refreshItemId, Action? ClickDelegate) =>
        Open<ExchangeBoardConfirmView>(view => view.Refresh(buildId, isRefresh, refreshItemId, ClickDelegate));

    public override void OnShow()
    {
        btn_cancel.OnTap(Hide);
        Listen(EventConfig.BAG_INFO_UPDATE, FillAgain);
    }

    public void Refresh(string buildId, bool isRefresh, string refreshItemId, Action? ClickDelegate)
    {
        obj_refresh.SetActive(isRefresh);
        obj_cancel.SetActive(!isRefresh);
        lbl_title.Value = UtilsFunc.I18n(isRefresh ? "ui.exboard.text.refresh.title" : "ui.exboard.text.cancel.title");
        if (isRefresh) AskToRefresh(buildId, refreshItemId);
        else lbl_cancel_desc.Value = UtilsFunc.I18n("ui.exboard.text.cancel.desc");
        btn_confirm.OnTap(() =>
        {
            Hide();
            ClickDelegate?.Invoke();
        });
    }

    void AskToRefresh(string buildId, string itemId)
    {
        lbl_refresh_desc.Value = UtilsFunc.I18n("ui.exboard.text.refresh.desc");
        if (moduleTpl.GetItemTpl(itemId) is { icon.Length: > 0 } row) icon.SetTexture(row.icon);
        int held = BagDataManager.Instance.GetItemCountById(itemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);
        int price = moduleItem.GetItemPrice(1, moduleItem.GetItemPriceByItemId(itemId)?.value ?? 0);
        lbl_refresh_item_num.Value = held < 1 ? $"<color=#EF5003>{held}/1</color>" : $"{held}/1";
        lbl_refresh_gem_num.Value = $"{price}";
        btn_refresh.SetActive(held >= 1);
        btn_buy.SetActive(held < 1);
        btn_refresh.OnTap(() => Renew(autoBuy: false));
        btn_buy.OnTap(() => CostGemConfirmView.Show(price, () => Renew(autoBuy: true)));

        void Renew(bool autoBuy)
        {
            Hide();
            moduleExchangeBoard.RefreshExchangeBoard(buildId, autoBuy).Forget();
        }
    }
}
