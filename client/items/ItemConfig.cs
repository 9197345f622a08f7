namespace Town;

/// <summary>An item as the bag, rewards and shops show it. The ids 1 to 6 stand for what isn't kept in the bag:
/// gems, money, stamina and the like.</summary>
public sealed class ItemConfig
{
    public static readonly Dictionary<int, ItemConfig?> config = [];

    // In the order of the numbers in "type", which begin with 1.
    static readonly string[] CATEGORIES = ["material", "crops", "tool", "other", "collection", "bomb", "reagent", "pollen", "miniBomb"];

    public int id;
    public string name = "", desc = "", buildLimit = "", logic = "";
    public string[] icon = [];
    public int type, unlock, seed_price, sell_price;
    public float level; // the price of one in gems
    public int energy_value, power_value, exp_value, spiritual_value, item_hunting_value;
    public bool is_autouse_box;

    public static ItemConfig? GetRow(int id) =>
        config.GetOrAdd(id, static id => id is >= 1 and <= 6 ? Finance(id) : moduleTpl.GetItemTpl(id)?.AsItemConfig());

    static ItemConfig? Finance(int id) =>
        Settings.FinanceItem(id) is [_, _, var name, ..] icon
            ? new() { id = id, name = name, icon = icon[..2], desc = icon.Length == 4 ? icon[3] : "" }
            : null;

    internal ItemConfig() { }

    internal ItemConfig(TplItem tpl)
    {
        id = tpl.id.ToInt();
        name = tpl.nameId;
        icon = tpl.icon;
        desc = tpl.desc;
        logic = tpl.logic;
        unlock = tpl.levelLimit;
        buildLimit = tpl.buildLimit;
        sell_price = tpl.sellingPrice;
        type = Array.IndexOf(CATEGORIES, tpl.category) + 1;
        if (moduleItem.GetItemPriceByItemId(tpl.id) is { type: QMConfig.PRICE_TYPE_SUPERMONEY } price) level = price.value;
        if (moduleTpl.GetComposeTplByOutput(tpl.id) is { type: TplCompose.Type.Crops, costNums: [var cost, ..] }) seed_price = cost;
        energy_value = tpl.energyValue;
        item_hunting_value = tpl.damageValue;
        if (tpl.autoUse != 1) return;
        power_value = logic == "AddStamina" ? tpl.amount : 0;
        exp_value = logic == "AddAccountExp" ? tpl.amount : 0;
        spiritual_value = logic == "AddFinance" && tpl.financeId == QMConfig.PRICE_TYPE_SPIRITUAL ? tpl.value : 0;
        is_autouse_box = logic == "OpenBox";
    }
}

public static class TplItemExtension
{
    public static ItemConfig AsItemConfig(this TplItem tpl) => new(tpl);
}
