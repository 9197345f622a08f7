/*
 * Lists the unlocked trades of the town in a grid and shows how many of the items used as payment
 * the player owns. Show passes the building to SetData, which sets the title and draws both parts.
 * The grid gives each IndustryItem an id and an index, and the cell looks up its own level, buffs
 * and next cost. TradeCost draws the cost slots here and in the upgrade window, so a change to it
 * shows in both.
 */
namespace Town;

/// <summary>All trades that the player can learn, each with what it gives and what its next level costs.</summary>
public sealed class IndustryView : LayoutBase
{
    public Node mask, btnClose, btnHelp;
    public GridView gvIndustry;
    public Text lblTitle;

    /// <summary>What trades are paid with.</summary>
    public Picture[] texItems;
    public Text[] lblItemNums;

    List<TplIndustry> _showIndustry = [];
    BaseGameObjectData? _build;

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData buildData) => Open<IndustryView>(view => view.SetData(buildData));

    protected override void OnCreated() => btnHelp.OnTap(static () => HelpItemView.Show("ui.industrialinstitute.help"));

    public override void OnShow()
    {
        // A level-up redraws only the list; the item counts follow the bag event, which redraws
        // both, since the colours of the costs depend on the bag too.
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, RefreshIndustry);
        Listen(EventConfig.BAG_INFO_UPDATE, _ => Refresh());
    }

    void SetData(BaseGameObjectData data)
    {
        _build = data;
        if (moduleTpl.GetMapBuildingTpl(_build.resource_id) is { } row) lblTitle.Value = UtilsFunc.I18n(row.nameId);
        Refresh();
    }

    void Refresh()
    {
        RefreshIndustry();
        RefreshItems();
    }

    void RefreshIndustry()
    {
        // Replaced before the grid is filled, because the cell callback reads this field by index
        // and must find a list that matches the count.
        _showIndustry = moduleIndustry.GetIndustryList();
        gvIndustry.Show<IndustryItem>(_showIndustry.Count, (cell, index) => cell.SetData(_showIndustry[index].id, index));
        gvIndustry.ResetPosition();
    }

    void RefreshItems()
    {
        string[] items = Settings.IndustryCostItemIds;
        // Slots and configured items may differ in number. With four slots and three ids, slot 3
        // gets no item and its parent node is hidden, as it is for an id without a template.
        for (int i = 0; i < texItems.Length; i++)
        {
            var item = i < items.Length ? moduleTpl.GetItemTpl(items[i]) : null;
            texItems[i].Node.Parent!.SetActive(item is not null);
            if (item is null) continue;
            texItems[i].SetTexture(item.icon);
            lblItemNums[i].Value = $"{moduleItem.GetItemCount(item.id)}";
            moduleView.BindTipsForItem(texItems[i].Node, item.id);
        }
    }
}

/// <summary>One trade of the list.</summary>
public sealed class IndustryItem : Component
{
    public Picture icon;
    public Text lblLevel, lblName;
    public Node btnUpgrade;
    public Picture[] texBuffs, texCosts;
    public Text[] lblBuffs, lblCosts;

    static readonly Color _fullcolor = new(0.329f, 0.58f, 0.004f);

    string _industryId = "";

    /// <param name="index">Its place in the list. The tips of the first one open downwards.</param>
    public void SetData(string id, int index)
    {
        // The button's handler reads this field when tapped, so it opens the trade that the cell
        // shows at that moment.
        _industryId = id;
        var trade = moduleIndustry.GetIndustryDataById(id);
        if (moduleTpl.GetIndustryTpl(id) is not { } row) return;
        icon.SetTexture(row.icon);
        lblLevel.Value = $"{trade.totalLevel}";
        lblName.Value = UtilsFunc.I18n(row.nameId);
        for (int i = 0; i < texBuffs.Length; i++) ShowBuff(i, row, isTop: index == 0);
        // Costs are stored by the level they lead to: an unlearned trade at level 0 reads the row
        // for level 1. Without a next row the cost is null, and TradeCost hides the slots.
        var cost = moduleTpl.GetIndustryLevelTpl(row.costDictId, trade.totalLevel + 1);
        for (int i = 0; i < texCosts.Length; i++) TradeCost.Show(cost, i, texCosts[i].Node.Parent!, texCosts[i], lblCosts[i], _fullcolor);
        btnUpgrade.OnTap(() => IndustryUpgradeView.Show(_industryId));
    }

    void ShowBuff(int i, TplIndustry row, bool isTop)
    {
        // The slot number is also the position in buffList, and the value below is looked up by
        // that same position.
        var buff = i < row.buffList.Length ? moduleTpl.GetIndustryBuffTpl(row.buffList[i]) : null;
        texBuffs[i].Node.Parent!.SetActive(buff is not null);
        if (buff is null) return;
        string value = moduleIndustry.GetIndustryBuffValString(row.id, i, isNext: false);
        texBuffs[i].SetTexture(buff.icon);
        lblBuffs[i].Value = buff.preStr + value;
        moduleView.BindCommonTips(texBuffs[i].Node.Parent!, UtilsFunc.I18n(buff.nameId),
            UtilsFunc.I18n(buff.tips, lblName.Value, value), isTop);
    }
}

/// <summary>Shows what a level of a trade costs, one item at a time.</summary>
static class TradeCost
{
    /// <param name="place">Holds everything that belongs to this item.</param>
    /// <param name="enough">The colour of the number if the player has enough.</param>
    public static void Show(TplIndustryLevel? cost, int i, Node place, Picture icon, Text count, Color enough)
    {
        // If cost is null, the comparison with its missing length is false, so item becomes null
        // and the method returns before cost is used below.
        var item = i < cost?.costItemIds.Length ? moduleTpl.GetItemTpl(cost.costItemIds[i]) : null;
        place.SetActive(item is not null);
        if (item is null) return;
        icon.SetTexture(item.icon);
        count.Value = $"{cost!.costNums[i]}";
        // Exactly enough counts as enough: with 5 needed, owning 5 gives the normal colour and
        // owning 4 the colour for a lack.
        count.Color = moduleItem.GetItemCount(item.id) < cost.costNums[i] ? SettingConfig.Instance.LackColor : enough;
    }
}
