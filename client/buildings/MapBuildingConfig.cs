/*
 * Flattens a building's template into fields that the map and the shop read, and caches the result
 * by building id. GetRow is the way in: it makes a row through AsMapBuildingConfig, keeps it in
 * config and makes it anew when the player's looks have changed. The fields are set when the row
 * is made, while stage costs and rewards are worked out per call in StagesOn, because they can
 * differ by map.
 */
namespace Town;

/// <summary>A building as the map and the shop see it, with its kind as a number.</summary>
public sealed class MapBuildingConfig(TplMapBuilding tpl)
{
    public static readonly Dictionary<int, MapBuildingConfig?> config = [];

    public readonly int id = tpl.id.ToInt();
    public readonly string name = tpl.nameId, desc = tpl.desc;
    public readonly int type = BuildingTypes.Of(tpl.logic), tag = tpl.tag, flag_new = tpl.newFlag, walkable = tpl.canPass,
        isGround = tpl.isGround;
    public readonly int unlock_fog = tpl.unlockFog, rotatable = tpl.rotatable, storable = tpl.storable, create_in_turn = tpl.createInTurn;
    public readonly int style_count = tpl.styleCount, size_x = tpl.sizeX, size_y = tpl.sizeY, worker_num = tpl.workerNum;
    public readonly string res_name = tpl.resName, simple_res_name = tpl.simpleResName, simple_mirror_res_name = tpl.simpleMirrorResName;
    public readonly string[] icon = tpl.icon;

    /// <summary>
    /// A price type other than these two becomes 0 and doesn't fail here.
    /// </summary>
    public readonly int price_type = tpl.priceType switch { QMConfig.PRICE_TYPE_MONEY => 2, QMConfig.PRICE_TYPE_SUPERMONEY => 1, _ => 0 };
    public readonly int sale_price = tpl.salePrice, gemSpeedupOnly = tpl.gemSpeedupOnly;
    public readonly int[] price = tpl.price, max_num = tpl.maxNum, unlock = tpl.unlockLevel;
    public readonly string unlockLogic = tpl.unlockLogic, unlockParam = tpl.unlockParam;

    public readonly int[] rewards = tpl.stageRewards, rewardItemNums = tpl.stageRewardItemNums;
    public readonly string[] rewardItemIds = tpl.stageRewardItemIds;
    public readonly int[] stage_cost_1 = tpl.stageCost1, stage_cost_2 = tpl.stageCost2, stage_cost_3 = tpl.stageCost3;

    /// <summary>
    /// Types and ids are paired by position, and Zip stops at the shorter list, so an id without a
    /// type is dropped.
    /// </summary>
    public readonly int[] compose_item_id = [.. tpl.composeItemTypes.Zip(tpl.composeItemIds, QMConvert.ConvertRewardStrToConfigItemId)];
    public readonly int[] compose_item_num = tpl.composeItemNums, queue_unlock = tpl.queueUnlockNeed;
    public readonly int total_cost = tpl.totalCost, melt_point = tpl.meltPoint, melt_cd = tpl.meltCooldown;
    public readonly int[] melt_from = [.. tpl.meltFrom.Select(static id => id.ToInt())];

    public static MapBuildingConfig? GetRow(int id)
    {
        // A missing template is cached as null, which the pattern doesn't match, so later calls
        // return null without asking again. A row whose kind has looks is replaced once the
        // version moves on, say from 3 to 4; callers that kept the old row still see its values.
        if (!config.TryGetValue(id, out var row) || (row is { _hasLooks: true } && row._looks != moduleBuildingAppearance.Version))
            config[id] = row = moduleTpl.GetMapBuildingTpl(id)?.AsMapBuildingConfig();
        return row;
    }

    /// <summary>The version of the player's chosen looks for which this row was made.</summary>
    readonly int _looks = moduleBuildingAppearance.Version;

    /// <summary>
    /// KindOf gives an object whose constructor and Init haven't run, so HasLooks must not depend
    /// on instance state.
    /// </summary>
    readonly bool _hasLooks = ForBuildingsAttribute.KindOf(BuildingTypes.Of(tpl.logic)).HasLooks;

    // ---- on some maps these depend on how far the player had come when entering

    public int[] GetRewards(int mapId) => StagesOn(mapId).Experience;

    public string[] GetRewardItemIds(int mapId) => StagesOn(mapId).Gifts;

    public int[] GetRewardItemNums(int mapId) => StagesOn(mapId).GiftNums;

    public int[] GetStage1Cost(int mapId) => StagesOn(mapId).Costs[0];

    public int[] GetStage2Cost(int mapId) => StagesOn(mapId).Costs[1];

    public int[] GetStage3Cost(int mapId) => StagesOn(mapId).Costs[2];

    (int[][] Costs, int[] Experience, string[] Gifts, int[] GiftNums) StagesOn(int mapId) =>
        Construction.StagesOf(tpl, moduleTpl.GetDynamicTpl<TplMapBuildingDynamic>(id, mapId));
}

public static class TplMapBuildingExtension
{
    public static MapBuildingConfig AsMapBuildingConfig(this TplMapBuilding tpl) => new(tpl);
}
