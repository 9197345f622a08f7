/*
 * Fills a window that sets a building's values before and after a change side by side, with the
 * price in one item. SetData finds the change and the building by resource id and closes the
 * window if either is missing. ShowGain then picks one of three layouts by the type of the change
 * and reads change.value in the format of that layout. The OK button sends the change and leaves
 * closing to HideAfter.
 */
using static Town.QMConfig;

namespace Town;

/// <summary>Offers to change a building into a better one, in return for one kind of item, and shows what improves.</summary>
public sealed class MapBuildingChangeView : LayoutBase
{
    public Node mask, btn_close, btn_ok;
    public Text lbl_title, lbl_building_name, lbl_item_num, lbl_desc_1, lbl_time_before, lbl_time_after, lbl_recipe;
    public Image icon_building, icon_cost_item, icon_recipe;
    public StarLevel stars;

    /// <summary>What is compared: amounts, times, or a new recipe.</summary>
    public Node[] obj_update_type;
    public Node bg_1;
    public Pair[] pairs;

    /// <summary>The signs for a number that goes up, and for one that goes down.</summary>
    public Node sign_up, sign_down;

    /// <summary>An item with its amount before and after.</summary>
    [Serializable]
    public sealed class Pair
    {
        public Node pair;
        public Image icon_before, icon_after;
        public Text lbl_num_before, lbl_num_after;
    }

    public static void Show(BaseGameObjectData data) => Open<MapBuildingChangeView>(view => view.SetData(data), about: data);

    public void SetData(BaseGameObjectData data)
    {
        if (moduleTpl.GetMapBuildingChangeTpl(data.resource_id) is not { } change
            || moduleTpl.GetMapBuildingTpl(data.resource_id) is not { } row)
        {
            Hide();
            return;
        }
        lbl_title.Value = UtilsFunc.I18n(change.title);
        lbl_desc_1.Value = UtilsFunc.I18n(change.desc);
        lbl_building_name.Value = UtilsFunc.I18n(row.nameId);
        icon_building.SetTexture(row.icon);
        // A building without a level counts as 0, which shows the copper row with no star filled.
        stars.Show(StarLevel.Of(data.resource_id) ?? 0);

        int owned = moduleItem.GetItemCount(change.costItemId);
        lbl_item_num.Value = $"{owned}/{change.costNum}";
        // Owning 3 of 5 shows "3/5" in the lack colour; owning exactly 5 is enough and stays
        // white.
        lbl_item_num.Color = owned < change.costNum ? SettingConfig.Instance.LackColor : Color.White;
        icon_cost_item.SetTexture(moduleTpl.GetItemTpl(change.costItemId)?.icon);

        ShowGain(change);
        btn_ok.OnTap(() => HideAfter(moduleMap.MapBuildingChange(data, autoBuy: false)));
    }

    void ShowGain(TplMapBuildingChange change)
    {
        // The index into obj_update_type: 0 for amounts, 1 for times, 2 for a recipe. An unknown
        // type gives -1, which matches no index and so hides the layouts and their background.
        int kind = change.type switch
        {
            BUILDING_CHANGE_TYPE_PRODUCE_NUMBER_UP or BUILDING_CHANGE_TYPE_PRODUCE_RESULT_UP or BUILDING_CHANGE_TYPE_MATERIAL_DOWN => 0,
            BUILDING_CHANGE_TYPE_PRODUCE_CD_DOWN or BUILDING_CHANGE_TYPE_RECIPE_CD_DOWN => 1,
            BUILDING_CHANGE_TYPE_NEW_RECIPE => 2,
            _ => -1
        };
        for (int i = 0; i < obj_update_type.Length; i++) obj_update_type[i].SetActive(i == kind);
        bg_1.SetActive(kind >= 0);
        // The signs go by the type and not by kind, because kind 0 holds both directions: products
        // go up, materials go down. A new recipe has neither sign.
        sign_up.SetActive(change.type is BUILDING_CHANGE_TYPE_PRODUCE_NUMBER_UP or BUILDING_CHANGE_TYPE_PRODUCE_RESULT_UP);
        sign_down.SetActive(change.type is BUILDING_CHANGE_TYPE_MATERIAL_DOWN or BUILDING_CHANGE_TYPE_PRODUCE_CD_DOWN
            or BUILDING_CHANGE_TYPE_RECIPE_CD_DOWN);
        switch (kind)
        {
            // Amounts come as "item|before|after", with a semicolon between entries; empty entries
            // are dropped.
            case 0: ShowAmounts(change.value.Split(';', StringSplitOptions.RemoveEmptyEntries)); break;
            // Times come as two numbers of seconds: "7200|3600" compares two hours with one. A
            // value without exactly two parts leaves both labels untouched.
            case 1 when change.value.Split('|') is [var before, var after]:
                lbl_time_before.Value = UtilsFunc.formatH2M2S2Timer(before.ToInt());
                lbl_time_after.Value = UtilsFunc.formatH2M2S2Timer(after.ToInt());
                break;
            case 2:
                // Here the value is the id of a recipe, and the icon is that of the item it makes.
                icon_recipe.SetTexture(moduleTpl.GetItemTpl(moduleTpl.GetComposeTpl(change.value)?.outputId)?.icon);
                lbl_recipe.Value = UtilsFunc.I18n(change.desc);
                break;
        }
    }

    void ShowAmounts(string[] entries)
    {
        // Goes through the pairs of the window, not the entries: with two entries and four pairs
        // the last two are switched off, and entries beyond the last pair aren't shown.
        for (int i = 0; i < pairs.Length; i++)
        {
            pairs[i].pair.SetActive(i < entries.Length);
            if (i >= entries.Length || entries[i].Split('|') is not [var item, var before, var after]) continue;
            string[]? icon = moduleTpl.GetItemTpl(item)?.icon;
            pairs[i].icon_before.SetTexture(icon);
            pairs[i].icon_after.SetTexture(icon);
            pairs[i].lbl_num_before.Value = $"+{before}";
            pairs[i].lbl_num_after.Value = $"+{after}";
        }
    }
}
