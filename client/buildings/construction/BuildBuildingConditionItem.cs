namespace Town;

/// <summary>
/// One item that a building stage needs: how many the player has, and how to get the rest. One button buys them with gems, the other
/// leads to where they come from.
/// </summary>
public sealed class BuildBuildingConditionItem : Component
{
    const string NOWHERE = "0";

    public Image texIcon;
    public Text lblName, lblCount, gem_num;
    public Node mark, btn_use_gem, btn_help;
    public StuffTipsItem item_desc_tips;
    public float gem_ani_scale = 1.1f, gem_ani_time = 0.7f;

    /// <summary>The number before discounts, and whether it went up or down.</summary>
    public Node? obj_old_cost, obj_up, obj_down;
    public Text? lbl_old_cost;

    /// <summary>Whether the explanation is open.</summary>
    bool is_click;

    /// <summary>One item of a cost row, with how many are needed after the discounts of the current map, and before them.</summary>
    public static (ItemConfig? Item, int Needed, int Full) Need(TplMapBuildingCost cost, int index)
    {
        int full = index < cost.costNums.Length ? cost.costNums[index] : 0;
        int needed = moduleMap.IsGuildMineMap()
            ? Construction.Reduced(full, moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEBUILDINGCOST),
                moduleGuildMine.GetBuffValueByParam(QMConfig.GMINESTARPLATEBUILDINGCOST))
            : full;
        return (ItemConfig.GetRow(cost.costIds[index].ToInt()), needed, full);
    }

    /// <summary>Shows each item of a cost row in a cell of its own, and returns whether the player has enough of all of them.</summary>
    public static bool ShowAll(BuildBuildingConditionItem[] cells, int costId, TplMapBuildingCost cost)
    {
        bool isComplete = true, hasPulse = false;
        cells.Show(cost.costIds.Length, (cell, i) =>
        {
            hasPulse |= cell.UpdateGemButton(costId, i, is_anim: !hasPulse);
            cell.SetData(costId, i, () =>
            {
                foreach (var other in cells)
                    if (other != cell) other.HideTips();
            });
            isComplete &= moduleItem.GetItemCount(cost.costIds[i]) >= Need(cost, i).Needed;
        });
        return isComplete;
    }

    static int Owned(int itemId) => BagDataManager.Instance.GetItemCountById(itemId, 0);

    /// <summary>Shows the gem button if gems can buy what is missing, and returns whether they can. The first such button pulses.</summary>
    public bool UpdateGemButton(int cost_id, int index, bool is_anim)
    {
        if (moduleTpl.GetMapBuildingCostTpl(cost_id) is not { } cost) return false;
        var (item, needed, _) = Need(cost, index);
        bool isShown = item is not null && Owned(item.id) < needed && moduleItem.CheckBuyGoods(cost.costIds[index]);
        btn_use_gem.SetActive(isShown);
        Tweens.Kill(btn_use_gem);
        btn_use_gem.LocalScale = Vector3.One;
        if (isShown && is_anim)
        {
            btn_use_gem.LocalScale = new(gem_ani_scale);
            btn_use_gem.Scale(1, gem_ani_time).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
        }
        return isShown;
    }

    /// <param name="on_click_help">Called when the player opens or closes the explanation.</param>
    public void SetData(int cost_id, int index, Action on_click_help)
    {
        if (moduleTpl.GetMapBuildingCostTpl(cost_id) is not { } cost || Need(cost, index) is not ({ } item, var needed, var full)) return;
        int owned = Owned(item.id), price = moduleItem.GetItemPrice(needed - owned, item.level);
        Fill(item.id, item.icon, item.name, owned, needed);
        obj_old_cost?.SetActive(needed != full);
        lbl_old_cost?.Value = $"{full}";
        obj_up?.SetActive(full < needed);
        obj_down?.SetActive(needed < full);
        gem_num.Value = $"{price}";

        string go = index < cost.goLogics.Length ? cost.goLogics[index] : NOWHERE;
        btn_help.OnTap(() =>
        {
            if (go is not ("" or NOWHERE))
            {
                Leave();
                moduleItem.ItemGoLogic(cost.costIds[index], go);
            }
            else if (TaskDataManager.Instance.GotoResourceByOutput(item.id, goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
                Leave();
            else
            {
                ToggleTips();
                on_click_help();
            }
        });
        btn_use_gem.OnTap(() =>
        {
            if (needed > owned) moduleItem.OfferMissing(item.id, () => needed - Owned(item.id), price);
        });

        static void Leave()
        {
            GUIManager.Instance.HideLayout(LayoutType.BuildBuildingsView);
            GUIManager.Instance.HideLayout(LayoutType.TurnBuildingsView);
        }
    }

    /// <summary>Shows an item that gems can't buy here.</summary>
    public void SetData(string itemId, int itemNum)
    {
        if (moduleTpl.GetItemTpl(itemId) is not { } item) return;
        Fill(itemId.ToInt(), item.icon, item.nameId, moduleItem.GetItemCount(itemId), itemNum);
        btn_use_gem.SetActive(false);
        btn_help.OnTap(() =>
        {
            if (TaskDataManager.Instance.GotoResourceByOutput(itemId.ToInt(), goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
                GUIManager.Instance.HideLayout(LayoutType.EternalSpringUpdateView);
            else ToggleTips();
        });
    }

    void Fill(int itemId, string[] icon, string name, int owned, int needed)
    {
        texIcon.SetTexture(icon);
        lblName.Value = UtilsFunc.I18n(name);
        lblCount.Value = $"{owned}/{needed}";
        lblCount.Color = SettingConfig.ColorOf(owned, needed);
        mark.SetActive(owned >= needed);
        btn_help.SetActive(owned < needed);
        Node.LeadsTo(btn_help, () => ItemTipsWithGoView.Show($"{itemId}", texIcon.Node.Position));
        HideTips();
        item_desc_tips.SetData(itemId);
    }

    void ToggleTips()
    {
        is_click = !is_click;
        item_desc_tips.Node.SetActive(is_click);
    }

    public void HideTips()
    {
        is_click = false;
        item_desc_tips.Node.SetActive(false);
    }
}
