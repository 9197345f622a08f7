/*
 * Fills one row of the upgrade page with a gem's present and next level, the effect and the cost,
 * and starts the upgrade on a tap. SetData reads level and status from the module each time, so a
 * cell can be filled again for another gem. Polish only sends the request; the module's event
 * after the reply makes the window draw its rows again.
 */
namespace Town;

/// <summary>A gem of the star plate to upgrade: what it does now, what it will do, and what that costs.</summary>
public sealed class DreamStarPlateUpgradeItem : Component
{
    public CommonItem obj_curlevel, obj_nextlevel;
    public Node obj_arrow, txt_upgrade;
    public Text txt_desc;
    public CommonItem[] cost_items;
    public Graphic btn_upgrade;
    public Text txt_maxlevel;

    /// <summary>What a gem of this level does in the guild mine.</summary>
    public static string HelpOf(TplDreamStarPlateGemLevel level) =>
        moduleTpl.GetGuildMineBuffTpl(level.buffId) is { } help ? UtilsFunc.I18n(help.desc, help.GetBuffValue()) : "";

    public void SetData(string id)
    {
        int level = moduleDreamStarPlate.GetGemLevel(id), status = moduleDreamStarPlate.GetGemStatus(id);
        var now = moduleTpl.GetDreamStarPlateGemLevelTpl(id, level);
        // No row for the next level means that the highest is reached. The arrow, button and costs
        // then vanish, and the current level must have a row, as the description is taken from it.
        var next = moduleTpl.GetDreamStarPlateGemLevelTpl(id, level + 1);
        foreach (var node in (Node[])[obj_arrow, obj_nextlevel.Node, txt_upgrade, btn_upgrade.Node]) node.SetActive(next is not null);
        txt_maxlevel.Node.SetActive(next is null);
        ShowLevel(obj_curlevel, now);
        ShowLevel(obj_nextlevel, next);
        txt_desc.Value = next is null ? HelpOf(now!) : HelpOf(next) + GainOf(now, next);
        btn_upgrade.SetGreyColor(status != QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE);
        btn_upgrade.OnTap(() => Polish(id));
        foreach (var stone in (CommonItem[])[obj_curlevel, obj_nextlevel])
            stone.item_icon!.Node.PointsTo(btn_upgrade.Node, static () => moduleView.ShowStaticTipsWithId("ui.dreamstarplate.text.top"));
        cost_items.Show(next?.costIds.Length ?? 0, (cell, i) => ShowCost(cell, next!.costIds[i], next.costNums[i]));
    }

    static void ShowLevel(CommonItem cell, TplDreamStarPlateGemLevel? row)
    {
        cell.SetData(row?.icon);
        cell.item_name!.Value = UtilsFunc.I18n("ui.dreamstarplate.text.gemlevel", row?.level ?? 0);
    }

    /// <summary>By how much the next level is better than this one.</summary>
    static string GainOf(TplDreamStarPlateGemLevel? now, TplDreamStarPlateGemLevel next)
    {
        if (moduleTpl.GetGuildMineBuffTpl(next.buffId) is not { diffDesc.Length: > 0 } better
                || better.GetBuffValue() is not { Length: > 0 } value)
            return "";
        // A gem that isn't owned counts from 0, so the whole value is gain: 15 gives 15, while
        // going from 10 to 15 gives 5.
        int before = now is { level: > 0 } ? moduleTpl.GetGuildMineBuffTpl(now.buffId)?.GetBuffValue()?.ToInt() ?? 0 : 0;
        return UtilsFunc.I18n(better.diffDesc, value.ToInt() - before);
    }

    void ShowCost(CommonItem cell, string itemId, int need)
    {
        int owned = BagDataManager.Instance.GetItemCountById(itemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);
        cell.SetData(moduleTpl.GetItemTpl(itemId)?.icon, $"{owned}/{need}");
        cell.item_num!.Color = SettingConfig.ColorOf(owned, need);
        moduleView.BindTipsForItem(cell.item_icon!.Node, itemId, bagType: QMConfig.BAG_TYPE_FORCE_NORMAL);
    }

    static void Polish(string id)
    {
        // Checked again at the tap, since the bag may have changed since the row was drawn. A grey
        // button still takes taps and answers with the message.
        if (moduleDreamStarPlate.GetGemStatus(id) == QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE)
        {
            QuickTaps.IgnoreTapsAfterPaying();
            moduleDreamStarPlate.UpgradeDreamStarPlateGem(id).Forget();
        }
        else moduleView.ShowStaticTipsWithId("ui.insufficient");
    }
}
