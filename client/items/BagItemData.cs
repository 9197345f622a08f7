/*
 * Gives items, buildings, seeds and plants one common face. A constructor finds the row in the
 * table of its kind and sets type to match; the properties then read whichever row was found. They
 * fall back to empty text, null or 0 if there is none, so a failed lookup still yields a usable
 * object.
 */
namespace Town;

/// <summary>Something in the bag, whatever its kind: an item, a building, a seed or a plant.</summary>
public sealed class BagItemData
{
    public readonly int item_id;

    /// <summary>0 item, 1 building, 2 seed, 3 plant.</summary>
    public readonly int type;
    /// <summary>
    /// At most one of these four is set. All stay null when no row is found, so type alone doesn't
    /// prove that there is one.
    /// </summary>
    public readonly ItemConfig? item_config;
    public readonly MapBuildingConfig? building_config;
    public readonly TplGardenSeed? seed_config;
    public readonly TplGardenPlant? plant_config;

    /// <summary>Creates it from the type and id that a reward has.</summary>
    public BagItemData(int rewardType, string id)
    {
        (item_id, type) = rewardType switch
        {
            QMConfig.MAPITEM_TYPE_BUILD => (id.ToInt(), 1),
            QMConfig.MAPITEM_TYPE_SEED => (id.ToInt(), 2),
            QMConfig.MAPITEM_TYPE_PLANT => (id.ToInt(), 3),
            QMConfig.MAPITEM_TYPE_ITEM or QMConfig.MAPITEM_TYPE_FINANCE => (QMConvert.ConvertRewardStrToConfigItemId(rewardType, id), 0),
            _ => (0, 0)
        };
        switch (type)
        {
            // Id 0 also comes from reward types that the switch above doesn't know, and is not
            // looked up.
            case 0: item_config = item_id == 0 ? null : ItemConfig.GetRow(item_id); break;
            case 1: building_config = MapBuildingConfig.GetRow(item_id); break;
            case 2: seed_config = moduleTpl.GetGardenSeedTpl(item_id); break;
            case 3: plant_config = moduleTpl.GetGardenPlantTpl(item_id); break;
        }
    }

    /// <param name="id">Below zero for seeds and plants.</param>
    public BagItemData(int id)
    {
        // The sign only chooses the tables. -12 is tried as seed 12, then plant 12, then item 12,
        // then building 12; plain 12 begins with the item. If all fail, type stays 0 and the error
        // is logged.
        item_id = Math.Abs(id);
        if (id < 0 && (seed_config = moduleTpl.GetGardenSeedTpl(item_id)) is not null) type = 2;
        else if (id < 0 && (plant_config = moduleTpl.GetGardenPlantTpl(item_id)) is not null) type = 3;
        else if ((item_config = ItemConfig.GetRow(item_id)) is not null) type = 0;
        else if ((building_config = MapBuildingConfig.GetRow(item_id)) is not null) type = 1;
        else Log.Error($"template not found: {id}");
    }

    /// <summary>
    /// The sign is gone here: passing the Id of a seed back to the constructor would skip the
    /// seeds.
    /// </summary>
    public int Id => item_id;
    public string Name => Text(item_config?.name ?? building_config?.name ?? seed_config?.nameId ?? plant_config?.nameId);
    public string Desc => Text(item_config?.desc ?? building_config?.desc ?? seed_config?.desc ?? plant_config?.desc);
    public string[]? icon => item_config?.icon ?? building_config?.icon ?? seed_config?.icon ?? plant_config?.icon;

    /// <summary>The player's level from which it is available.</summary>
    public int unlock => building_config?.unlock.FirstOrDefault() ?? item_config?.unlock ?? 0;

    /// <summary>
    /// Buildings cost the first entry of their price list, or 0 if it is empty. Seeds and plants
    /// give their selling price.
    /// </summary>
    public float GemCost => type switch
    {
        0 => moduleItem.GetItemPriceByItemId(item_id)?.value ?? 0,
        1 => building_config?.price.FirstOrDefault() ?? 0,
        _ => seed_config?.sellingPrice ?? plant_config?.sellingPrice ?? 0
    };
    [ForScripts] public float GemCostNotZero => GemCost;

    [ForScripts] public int GetCostTime => moduleTpl.GetComposeTplByOutput(item_id)?.costTime ?? 0;
    /// <summary>
    /// ItemConfig fills this only from templates with autoUse 1 and the logic "AddStamina", so
    /// other items give 0. The experience below works likewise with "AddAccountExp".
    /// </summary>
    public int GetAddPower => item_config?.power_value ?? 0;
    public int GetAddAccountExp => item_config?.exp_value ?? 0;
    public bool IsAddPower => GetAddPower > 0;
    public bool IsAddAccountExp => GetAddAccountExp > 0;
    public bool IsAutoUseBox => item_config is { is_autouse_box: true };

    static string Text(string? key) => string.IsNullOrEmpty(key) ? "" : UtilsFunc.I18n(key);
}
