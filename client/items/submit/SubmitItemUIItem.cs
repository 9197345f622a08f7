/*
 * Fills one row of a request with icon, name and amount. SetData sends gold to ShowGold, which
 * compares it with the player's finances, and everything else to ShowItem, which counts the bag
 * and sets up buying for gems, finding a source and submitting the row alone. Both pass through
 * Show, which colours the amount and offers help only while something is missing.
 */
namespace Town;

/// <summary>Something that is asked for, how much of it the player has, and ways to get the rest.</summary>
public sealed class SubmitItemUIItem : Component
{
    public Picture texIcon;
    public Text lblName, lblCount;
    public Node mark, btn_use_gem;
    public Text gem_num;
    public Node btn_help;
    public StuffTipsItem item_desc_tips;
    public Node btn_submit;

    /// <param name="goLogicId">Where to get more of it; "0" or empty to look for a source.</param>
    /// <param name="type">NPCSUBMIT_TYPE_ALL: everything is given together, NPCSUBMIT_TYPE_SELECT: this alone.</param>
    public void SetData(string submit_id, int count, string goLogicId, Action? on_click_help, bool is_finance, int type,
        SubmitItemView? view)
    {
        // SubmitItemView fills its rows again on every refresh, which therefore closes an opened
        // description.
        item_desc_tips.Node.SetActive(false);
        if (is_finance) ShowGold(count);
        else ShowItem(submit_id.ToInt(), submit_id, count, goLogicId, on_click_help, type, view);
    }

    void ShowGold(int count)
    {
        // Gold has the item id 2, as in QMConvert.
        var gold = ItemConfig.GetRow(2);
        bool isEnough = moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY) >= count;
        Show(2, gold?.icon, gold?.name ?? "", $"{count}", isEnough);
        mark.SetActive(isEnough);
        btn_use_gem.SetActive(false);
        btn_submit.SetActive(false);
        btn_help.OnTap(() => PaymentView.Show(PaymentView.GOLD));
    }

    void ShowItem(int id, string key, int count, string goLogicId, Action? on_click_help, int type, SubmitItemView? view)
    {
        var items = moduleItem;
        var item = moduleTpl.GetItemTpl(key);
        // Negative if the player has more than enough. With 5 asked for and 7 owned it is -2, so
        // count - missing gives the 7 again and the label reads 7/5.
        int missing = count - BagDataManager.Instance.GetItemCountById(id);
        Show(id, item?.icon, item?.nameId ?? "", $"{count - missing}/{count}", missing <= 0);
        // A covered row gets a mark if everything is given together, but its own button if it can
        // be chosen alone.
        mark.SetActive(type == QMConfig.NPCSUBMIT_TYPE_ALL && missing <= 0);
        btn_submit.SetActive(type == QMConfig.NPCSUBMIT_TYPE_SELECT && missing <= 0);
        btn_submit.OnTap(() => view?.RequestSubmit(key));

        var price = items.GetItemPriceByItemId(key);
        btn_use_gem.SetActive(price is not null && missing > 0 && items.CheckBuyGoods(id));
        if (price is not null)
        {
            int cost = items.GetItemPrice(Math.Max(missing, 0), price.value);
            gem_num.Value = $"{cost}";
            // The missing amount is passed as a function, so it is counted anew whenever it is
            // called.
            btn_use_gem.OnTap(() => items.OfferMissing(id, () => count - BagDataManager.Instance.GetItemCountById(id), cost));
        }
        item_desc_tips.SetData(id);
        btn_help.OnTap(() =>
        {
            // A configured destination comes first, then a source that TaskDataManager finds. Only
            // if neither applies does the window stay open and the description appear.
            if (goLogicId is not ("0" or ""))
            {
                Node.GetAbove<LayoutBase>()?.Hide();
                items.ItemGoLogic(key, goLogicId);
            }
            else if (TaskDataManager.Instance.GotoResourceByOutput(id, goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
                Node.GetAbove<LayoutBase>()?.Hide();
            else
            {
                item_desc_tips.Node.SetActive(true);
                // Lets the view close the descriptions of the other rows, so that only this one
                // stays open.
                on_click_help?.Invoke();
            }
        });
    }

    void Show(int id, string[]? icon, string name, string count, bool isEnough)
    {
        texIcon.SetTexture(icon);
        lblName.Value = UtilsFunc.I18n(name);
        lblCount.Value = count;
        lblCount.Color = isEnough ? SettingConfig.Instance.FullColor : SettingConfig.Instance.LackColor;
        btn_help.SetActive(!isEnough);
        Node.LeadsTo(btn_help, () => ItemTipsWithGoView.Show($"{id}", texIcon.Node.Position));
    }
}
