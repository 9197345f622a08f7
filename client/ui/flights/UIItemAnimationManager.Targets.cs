using static Town.QMConfig;

namespace Town;

// Which button of the main menu counts what was won.
public partial class UIItemAnimationManager
{
    internal const string BAG = "btn_bag", STORAGE = "btn_garden_storage", SHOP = "btn_shop", SPECIAL = "btn_special_chset",
        GOLD = "spr_gold_icon", GEM = "spr_gem_icon", POWER = "btn_power", EXP = "btn_exp", GARDEN_EXP = "btn_garden_lvl",
        PRIZE = "btn_prize", HEAD = "btn_head", SEASON = "btn_seasonpass", SPIRIT = "btn_spiritual", BOMB = "btn_bomb",
        RANK = "btn_score_rank", HOME = "btn_home", CHEST = "panel_ad_chest";

    static bool IsGarden => moduleMap.IsGardenMap();

    /// <summary>The button for what grows: on the garden map that of its own storage, elsewhere the bag.</summary>
    static string GardenOrBag => IsGarden ? STORAGE : BAG;

    /// <summary>A button by the name of its field; the bag stands in for what this menu hasn't got or doesn't show yet.
    /// From the garden, whose menu has no bag, things fly to the button that leads home.
    /// The button of an advert's chest appears when the chest lands there.</summary>
    static Node ButtonOf(LayoutBase menu, string name) =>
        menu.Node.FindDeep(name) is { } button && (button.ActiveSelf || name == CHEST)
            ? (menu as MainMenuView)?.Unfolding(button) ?? button
            : menu.Node.FindDeep(BAG) ?? menu.Node.FindDeep(HOME) ?? menu.Node;

    /// <summary>The name of the button that counts a reward, whatever its kind.</summary>
    public static string CounterOf(int kind, string id)
    {
        switch (kind)
        {
            case MAPITEM_TYPE_ITEM:
                var tpl = moduleTpl.GetItemTpl(id);
                return ButtonOfItem(tpl is { logic: ITEM_LOGIC_CHANGE_ITEM } ? tpl.changeItemId.ToInt() : id.ToInt(), BAG);
            case MAPITEM_TYPE_FINANCE:
                return id switch { PRICE_TYPE_MONEY => GOLD, PRICE_TYPE_SPIRITUAL => SPIRIT, _ => GEM };
            case MAPITEM_TYPE_STAMINA: return POWER;
            case MAPITEM_TYPE_EXP: return EXP;
            case MAPITEM_TYPE_SPECIAL_ITEM: return SPECIAL;
            case MAPITEM_TYPE_SEED or MAPITEM_TYPE_PLANT: return GardenOrBag;
            default: return SHOP;
        }
    }

    /// <summary>The button that throbs, and the place in the root to which things fly; null if nothing is to fly.</summary>
    static (Node Target, Vector3 To)? FindTarget(LayoutBase menu, int kind, int id, Vector3 from, string? buff = null)
    {
        if ((kind == MAPITEM_TYPE_ITEM ? GetItemAnimToTransform(id, from, buff) : CounterOf(kind, $"{id}")) is not { } name)
            return null;
        var target = ButtonOf(menu, name);
        return (target, InRoot(target));
    }

    /// <summary>The name of the button that counts an item; null if nothing is to fly.</summary>
    /// <param name="from">On the map: a page of the memoir opens from there.</param>
    /// <param name="gmine_buff_id">The buff that made it drop in the guild's mine.</param>
    static string? GetItemAnimToTransform(int item_id, Vector3 from, string? gmine_buff_id)
    {
        int id = item_id;
        string otherwise = BAG;
        var tpl = moduleTpl.GetItemTpl(id);
        if (moduleMap.IsGuildMineMap()) otherwise = MineButton(id, tpl, gmine_buff_id);
        else if (tpl is { logic: ITEM_LOGIC_MEMOIR })
        {
            GUIManager.Instance.AtOnceOrLater(() => MemoirView.Show(tpl.memoirId, from, posFromUI: false)).Forget();
            return null;
        }
        else if (tpl is { logic: ITEM_LOGIC_CHANGE_ITEM }) id = tpl.changeItemId.ToInt();

        if (id == GardenExp && !IsGarden) return null;
        if (id == AdChest)
        {
            moduleItem.AdChestAnimStart();
            return CHEST;
        }
        return ItemConfig.GetRow(id) is null ? null : ButtonOfItem(id, otherwise);
    }

    static string ButtonOfItem(int id, string otherwise)
    {
        if (id < 0) return GardenOrBag; // seeds and plants
        if (moduleItem.IsBombItemAnimation($"{id}")) return BOMB;
        if (id == GardenExp) return IsGarden ? GARDEN_EXP : EXP;
        if (FinanceButton(id) is { } counter) return counter;
        if (ItemConfig.GetRow(id) is not { } row) return moduleTpl.GetMapBuildingTpl(id) is null ? otherwise : SHOP;
        if (IsGrown(row)) return GardenOrBag;
        if (moduleMaze.IsMazeOpen() && $"{id}" == moduleMaze.CostItemId) return "btn_maze";
        return ButtonByUse(row) ?? otherwise;
    }

    /// <summary>Whether it is a reagent, pollen, or the coin of the plant market.</summary>
    static bool IsGrown(ItemConfig row) => row.type is 7 or 8 || $"{row.id}" == ModulePlantTrading.RiftGoldItemId;

    internal static bool IsGold(int id) => FinanceButton(id) == GOLD;

    /// <summary>The counter for an item that is gold, gems, stamina or experience; null for any other.</summary>
    internal static string? FinanceButton(int id)
    {
        if (id == 2 || id == Settings.GoldItemId) return GOLD;
        if (id == 1 || id == Settings.GemItemId) return GEM;
        if (id == 3) return POWER;
        return id == 4 || id == Settings.ExpItemId ? EXP : null;
    }

    static string? ButtonByUse(ItemConfig row)
    {
        if (row.power_value >= 1) return POWER;
        if (row.exp_value >= 1) return EXP;
        if (row.spiritual_value >= 1) return SPIRIT;
        switch (row.logic)
        {
            case ITEM_LOGIC_PRIZE: return PRIZE;
            case ITEM_LOGIC_UNLOCK_ICON or ITEM_LOGIC_UNLOCK_BADGE: return HEAD;
            case ITEM_LOGIC_PASS_EXP: return SEASON;
            case ITEM_LOGIC_SCORE_RANK: return RANK;
            case ITEM_LOGIC_REWARDS:
                if (moduleTpl.GetItemTpl(row.id)?.rewardType is MAPITEM_TYPE_SEED or MAPITEM_TYPE_PLANT)
                    return GardenOrBag;
                Log.Info($"id为 {row.id} 的道具为Rewards逻辑，但rewardType不为植物或种子，这种情况建议使用Prize逻辑"); // its logic should be Prize
                break;
        }
        return null;
    }

    /// <summary>The name of the button that counts an item in the guild's mine, which has a menu of its own.</summary>
    static string MineButton(int id, TplItem? tpl, string? buff)
    {
        if ($"{id}" == moduleGuildMine.GetTplGuildMine()?.goldItemId) return "tran_gmgold_item";
        if (tpl is { logic: ITEM_LOGIC_COMPASS }) return "btn_compass";
        if (id == Settings.SpiritualItemId) return SPIRIT;
        if (!string.IsNullOrEmpty(buff)) return "btn_buff";
        return tpl is { type: ITEM_TYPE_ACTIVITY } ? "btn_actbag" : "btn_gm_bag";
    }

    static int AdChest => Settings.AdChestItemId.ToInt();

    static int GardenExp => Settings.GardenExpItemId.ToInt();
}
