namespace Town;

// The items that help: cherries that count double, a whisk that saves a layer, a second helping for one more try.
public partial class FlyingCakeView
{
    /// <summary>One for each item, in the order of the game's table.</summary>
    public Node[] btn_item, bg_item_num, btn_add_item;
    public Picture[] icon_item;
    public Text[] lbl_item_num;

    /// <summary>Bubbles that show which items are helping now, and how often they still will.</summary>
    public Node bg_remain_1, bg_remain_2;
    public Picture icon_remain_1, icon_remain_2;
    public Text lbl_remain_1, lbl_remain_2;

    TplItem? ItemOf(string logic) =>
        tpl!.itemList.Select(static id => moduleTpl.GetItemTpl(id)).FirstOrDefault(item => item?.logic == logic);

    void RefreshItem()
    {
        if (tpl is null) return;
        for (int i = 0; i < btn_item.Length; i++)
        {
            btn_item[i].SetActive(i < tpl.itemList.Length);
            if (i >= tpl.itemList.Length) continue;
            string id = tpl.itemList[i];
            int count = moduleItem.GetItemCount(id);
            icon_item[i].SetTexture(moduleTpl.GetItemTpl(id)?.icon);
            bg_item_num[i].SetActive(count > 0);
            lbl_item_num[i].Value = $"{count}";
            btn_add_item[i].SetActive(count < 1);
            btn_item[i].OnTap(() => TapItem(id));
        }
    }

    void TapItem(string id)
    {
        if (moduleTpl.GetItemTpl(id) is not { } item) return;
        if (moduleItem.GetItemCount(id) < 1) FlyingCakeItemView.Show(id, null, null);
        else if (item.logic == QMConfig.ITEM_LOGIC_FLYINGCAKE_LIFE) moduleView.ShowStaticTipsWithId("ui.flyingcake.fial.canuse");
        else if ((item.logic == QMConfig.ITEM_LOGIC_FLYINGCAKE_DOUBLE ? info.doubleScore : info.revive) > 0)
            moduleView.ShowStaticTipsWithId("ui.flyingcake.not.repeat");
        else UseItem(id, is_life: false, null);
    }

    /// <param name="is_life">Whether the game ends if the player decides against it.</param>
    /// <param name="callback">Receives whether the server has allowed it.</param>
    void UseItem(string id, bool is_life, Action<bool>? callback)
    {
        if (!info.IsRunning) return;
        if (FlyingCakeUseItemView.IsSilent) Use().Forget();
        else FlyingCakeUseItemView.Show(id, () => Use().Forget(), () => { if (is_life) ClaimReward(is_fail: true).Forget(); });

        async Task Use()
        {
            bool isUsed = await Here(moduleFlyingCake.FlyingCakeUseItem(building_item_id, id));
            RefreshItemStatus();
            callback?.Invoke(isUsed);
        }
    }

    void RefreshItemStatus()
    {
        var helps = new[] { (Count: info.doubleScore, Logic: QMConfig.ITEM_LOGIC_FLYINGCAKE_DOUBLE),
                (Count: info.revive, Logic: QMConfig.ITEM_LOGIC_FLYINGCAKE_REVIVE) }
            .Where(static help => help.Count > 0).ToArray();
        Show(0, bg_remain_1, icon_remain_1, lbl_remain_1);
        Show(1, bg_remain_2, icon_remain_2, lbl_remain_2);

        void Show(int index, Node bubble, Picture icon, Text count)
        {
            bool isNew = !bubble.ActiveSelf;
            bubble.SetActive(index < helps.Length);
            if (index >= helps.Length) return;
            icon.SetTexture(ItemOf(helps[index].Logic)?.icon);
            count.Value = $"{helps[index].Count}";
            if (isNew) bubble.PunchScale(new(0.3f), 0.5f);
        }
    }
}
