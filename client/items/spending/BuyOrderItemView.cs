namespace Town;

/// <summary>Offers everything that an order or a building still lacks, for gems.</summary>
public sealed class BuyOrderItemView : LayoutBase
{
    public Text lbl_cost_gem, lbl_title, lbl_desc;
    public List<Picture> tex_cost_item;
    public List<Text> lbl_cost_num;
    public Node btn_close, mask, btn_deliver;

    List<Player.StructIDNum> _needs = [];
    int _promised;

    /// <param name="ClickDelegate">Buys the goods. Called if the player agrees and has enough gems.</param>
    /// <param name="needCalCount">How many of each item are needed elsewhere, and don't count here.</param>
    /// <param name="gem_count">The price; 0 for the sum of the items' prices.</param>
    public static void Show(List<Player.StructIDNum> item_ids_num, Action ClickDelegate, string title, string desc, int needCalCount = 0,
            int gem_count = 0) =>
        Open<BuyOrderItemView>(view => view.UpdateInfo(item_ids_num, ClickDelegate, title, desc, needCalCount, gem_count));

    /// <summary>Lowers the price when some of the goods arrive meanwhile. Once nothing is missing any more, the window closes.</summary>
    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () =>
    {
        if (_needs.Exists(IsMissing))
        {
            FillAgain();
            return;
        }
        StopListening();
        Hide();
    });

    int Owned(Player.StructIDNum need) => BagDataManager.Instance.GetItemCountById(need.ItemId) - _promised;

    bool IsMissing(Player.StructIDNum need) => Owned(need) < need.ItemNum;

    void UpdateInfo(List<Player.StructIDNum> needs, Action buy, string title, string desc, int needCalCount, int gem_count)
    {
        _needs = needs;
        _promised = needCalCount;
        lbl_title.Value = UtilsFunc.I18n(title);
        lbl_desc.Value = UtilsFunc.I18n(desc);
        int cost = 0;
        for (int i = 0; i < tex_cost_item.Count; i++)
        {
            bool isMissing = i < needs.Count && IsMissing(needs[i]);
            tex_cost_item[i].Node.Parent!.SetActive(isMissing);
            if (!isMissing) continue;
            var need = needs[i];
            int owned = Owned(needs[i]);
            tex_cost_item[i].SetTexture(ItemConfig.GetRow(need.ItemId)?.icon);
            lbl_cost_num[i].Value = $"{owned}/{need.ItemNum}";
            lbl_cost_num[i].Color = SettingConfig.Instance.LackColor;
            moduleView.BindStaticTipsForItem(tex_cost_item[i].Node, $"{need.ItemId}");
            cost += moduleItem.GetItemPrice(need.ItemNum - owned, moduleItem.GetItemPriceByItemId(need.ItemId)?.value ?? 0);
        }
        if (gem_count != 0) cost = gem_count;
        lbl_cost_gem.Value = $"{cost}";
        btn_deliver.OnTap(() =>
        {
            CostGemConfirmView.Show(cost, buy);
            Hide();
        });
    }
}
