namespace Town;

/// <summary>What an order or a building still lacks, for gems in one go.</summary>
public sealed class BuyOrderItemView : LayoutBase
{
    public Text lbl_cost_gem, lbl_title, lbl_desc;
    public List<Picture> tex_cost_item;
    public List<Text> lbl_cost_num;
    public Node btn_close, mask, btn_deliver;

    /// <param name="ClickDelegate">Runs when the gems are there and the player agrees; it buys.</param>
    /// <param name="needCalCount">Of everything that the player has, so much is promised elsewhere.</param>
    /// <param name="gem_count">The price, where the items don't make it.</param>
    public static void Show(List<Player.StructIDNum> item_ids_num, Action ClickDelegate, string title, string desc, int needCalCount = 0,
            int gem_count = 0) =>
        Open<BuyOrderItemView>(view => view.UpdateInfo(item_ids_num, ClickDelegate, title, desc, needCalCount, gem_count));

    void UpdateInfo(List<Player.StructIDNum> needs, Action buy, string title, string desc, int needCalCount, int gem_count)
    {
        (lbl_title.Value, lbl_desc.Value) = (UtilsFunc.I18n(title), UtilsFunc.I18n(desc));
        int cost = 0;
        for (int i = 0; i < tex_cost_item.Count; i++)
        {
            int owned = i < needs.Count ? BagDataManager.Instance.GetItemCountById(needs[i].ItemId) - needCalCount : 0;
            bool isMissing = i < needs.Count && owned < needs[i].ItemNum;
            tex_cost_item[i].Node.Parent!.SetActive(isMissing);
            if (!isMissing) continue;
            var need = needs[i];
            tex_cost_item[i].SetTexture(ItemConfig.GetRow(need.ItemId)?.icon);
            lbl_cost_num[i].Value = $"{owned}/{need.ItemNum}";
            lbl_cost_num[i].Color = SettingConfig.Instance.LackColor;
            ZOZire.moduleView.BindStaticTipsForItem(tex_cost_item[i].Node, $"{need.ItemId}");
            cost += ZOZire.moduleItem.GetItemPrice(need.ItemNum - owned, ZOZire.moduleItem.GetItemPriceByItemId(need.ItemId)?.value ?? 0);
        }
        if (gem_count != 0) cost = gem_count;
        lbl_cost_gem.Value = $"{cost}";
        btn_deliver.OnTap(() =>
        {
            CostGemConfirmView.Show(cost, buy, UtilsFunc.I18n("ui.costgem.missing"), isAgreed: true);
            Hide();
        });
    }
}
