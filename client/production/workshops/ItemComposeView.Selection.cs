/*
 * Fills the middle of the workshop window for one selected good and turns taps on it into orders
 * or purchases. The wheel, its cells and EventUpdate all lead to OnSelectItem, which records the
 * good in cur_select_item and repaints ingredients, lock, workers and buttons from the current
 * stock. CreateIngredients has to run before that, as a slot number indexes parts, dragDropItems
 * and the recipe's cost arrays alike. Buying goes through BuyParts and BuyAndBegin, and ends in
 * the same ThrowNow as a direct throw.
 */
namespace Town;

// The good that stands in the middle of the wheel: what it takes, how long, and what keeps the player from making it.
public partial class ItemComposeView
{
    const float PULSE = 0.66f, SMALL = 0.8f;

    public StuffUIItem[] parts;
    public Text lbl_select_name, lbl_select_cost_time, lbl_cur_select_num, lbl_unlock_level, lbl_parts_cost_gems;
    public Node btn_throw, obj_cost_time, obj_buy_parts, btn_buy_parts, lbl_buy_worker, lbl_buy_worker_free;
    public StuffTipsItem tips_obj;
    public Image img_up, img_down;

    /// <summary>What the player drags, one on each ingredient.</summary>
    [NonSerialized] public ComposeDragDropItem[] dragDropItems = [];

    void CreateIngredients()
    {
        dragDropItems = [.. parts.Select(static part => part.tex_icon.Node.GetOrAdd<ComposeDragDropItem>())];
        btn_buy_parts.OnTap(BuyParts);
        btn_throw.OnTap(() => dragDropItems[0].ThrowNow());
    }

    /// <summary>
    /// Clamps instead of refusing, because a remembered index may come from a longer list: 7 with
    /// five goods selects 4, and -1 selects 0. Choose is called directly, so the selection doesn't
    /// depend on the wheel reporting that it has stopped.
    /// </summary>
    public void SetSelectItem(int index, bool tween)
    {
        if (tb_target_items.Length == 0) return;
        index = Math.Clamp(index, 0, tb_target_items.Length - 1);
        gv_targets.MoveToItemPos(index, tween);
        Choose(index);
    }

    /// <summary>Selects the good that the wheel brings to the middle, or has brought there.</summary>
    void Choose(int index)
    {
        if (index < 0 || index >= tb_target_items.Length) return;
        // EventUpdate compares this index with the good's present place to notice that the list
        // has shifted, so it must change together with cur_select_item.
        cur_select_idx = index;
        OnSelectItem(tb_target_items[index]);
    }

    public void OnSelectItem(int itemId)
    {
        // Without a building or a recipe the previous selection stays as it is, on screen and in
        // the fields.
        if (itemId == 0 || m_building_data is not { } data || moduleTpl.GetComposeTplByOutput(itemId) is not { } recipe) return;
        int index = Array.IndexOf(tb_target_items, itemId);
        // A good that isn't on the wheel has index -1; it is remembered as 0, so that the window
        // next opens on the first good.
        ComposeDataManager.Instance.compose_index_cache[data.id] = Math.Max(index, 0);
        // Has to be set before the loop below, since ShowIngredient passes this field on to the
        // drag items.
        cur_select_item = itemId;
        bool shines = tplLimitCompose?.recipeItemEffects.ElementAtOrDefault(index) == 1;
        for (int i = 0; i < parts.Length; i++) ShowIngredient(i, recipe, shines);

        var product = new BagItemData(itemId);
        int pieces = PiecesOf(itemId);
        lbl_select_name.Value = pieces < 2 ? product.Name : $"{product.Name} x{pieces}";
        lbl_cur_select_num.Value = $"x{moduleUser.GetResCount(recipe.outputType, $"{itemId}")}";
        bool isLocked = ShowLock(product, recipe);
        bool hasWorkers = ShowWorkers();
        if (!hasWorkers)
        {
            bool isFree = moduleAd.CanWatch(QMConfig.AD_LOGIC_WORKER, "");
            lbl_buy_worker_free.SetActive(isFree);
            lbl_buy_worker.SetActive(!isFree);
        }
        obj_buy_worker.SetActive(!hasWorkers && !isLocked); // it would cover the text that says why
        // Stays 0 while the good is locked or workers are lacking, so no ingredients are offered
        // then. It is also 0 when a missing ingredient isn't for sale; the throw button then
        // shows, but grey.
        int gems = hasWorkers && !isLocked ? PriceOfMissing(recipe) : 0;
        obj_buy_parts.SetActive(gems > 0);
        btn_throw.SetActive(gems == 0 && hasWorkers && !lbl_unlock_level.Node.ActiveSelf); // it would show behind the other buttons
        btn_throw.Grey(WorkshopRules.Missing(recipe).Any());
        lbl_parts_cost_gems.Value = $"{gems}";
        // Each arrow needs at least three goods beyond the middle on its side. With seven goods,
        // index 3 lights both (7 - 3 = 4), while index 4 lights only the upper one.
        img_up.Enabled = index >= 3;
        img_down.Enabled = tb_target_items.Length - index >= 4;
    }

    void ShowIngredient(int slot, TplCompose recipe, bool shines)
    {
        var part = parts[slot];
        part.Node.SetActive(slot < recipe.costIds.Length);
        if (slot >= recipe.costIds.Length) return;
        string id = recipe.costIds[slot];
        int owned = moduleUser.GetResCount(recipe.costTypes[slot], id);
        part.tex_icon.SetTexture(new BagItemData(recipe.costTypes[slot], id).icon);
        part.DemandNum = recipe.costNums[slot];
        part.CurrentNum = owned;
        bool isAbove = IsAbove(slot, recipe);
        if (moduleMap.IsGuildMineMap()) moduleView.BindTipsForReward(part.tips!, id, QMConfig.MAPITEM_TYPE_ITEM, owned, isAbove);
        else moduleView.BindStaticTipsForItem(part.tips!, id, isTop: isAbove);
        if (shines) part.particle?.Restart();
        else part.particle?.Node.SetActive(false);

        var drag = dragDropItems[slot];
        drag.SetData(cur_select_item, m_building_data!, drag_root);
        var touches = EventListener.Get(drag.Node);
        // Handlers are assigned, not added, so each repaint replaces those of the previous good.
        // The owned count is captured here and stays that of the last repaint.
        touches.onClick = _ =>
        {
            if (owned >= recipe.costNums[slot]) drag.ThrowNow();
            else ShowWhereToGet(slot);
        };
        touches.onDrag = static (_, _) => { }; // it is the good that moves, not the wheel
        touches.onPress = (_, isDown) =>
        {
            tips_obj.Node.SetActive(isDown);
            tips_obj.Node.Position = drag.Node.Position;
            if (isDown) tips_obj.SetData(id.ToInt());
            Pulse(slot, isDown, isDown);
        };
    }

    void ShowWhereToGet(int slot)
    {
        if (moduleTpl.GetComposeTplByOutput(cur_select_item) is { } recipe)
            ItemTipsWithGoView.Show(recipe.costIds[slot], parts[slot].Node.Position, isTop: IsAbove(slot, recipe));
    }

    /// <summary>Whether an ingredient stands above the others, as the first of three does.</summary>
    static bool IsAbove(int slot, TplCompose recipe) => slot == 0 && recipe.costIds.Length == 3;

    /// <summary>Shows or hides the light behind an ingredient. It pulses while the ingredient is held.</summary>
    void Pulse(int slot, bool isLit, bool breathes)
    {
        if (parts[slot].tex_scale?.Node is not { } light) return;
        // An earlier pulse would go on changing the scale, so it ends before the size is reset.
        Tweens.Kill(light);
        light.SetActive(isLit);
        light.LocalScale = Vector3.One;
        if (breathes) light.Scale(SMALL, PULSE).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <returns>Whether the player can't make it yet.</returns>
    bool ShowLock(BagItemData product, TplCompose recipe)
    {
        int level = moduleIndustry.GetIndustryBuffByBuilding("compose", Kind);
        bool isYoung = moduleUser.GetLevel() < product.unlock;
        // Without a taught list the player's level decides, otherwise the trade's level does.
        // ChooseList shows the goods of the next trade level: at level 2 a good that needs 3 is
        // locked, and the text names 2 + 1 = 3.
        string why = _taught is null && isYoung ? UtilsFunc.I18n("ui.requires.level", product.unlock)
            : _taught is not null && level < moduleIndustry.GetComposeBuffLevelByItemId(Kind, $"{product.Id}")
                ? UtilsFunc.I18n("ui.compose.locklevel", level + 1)
            : "";
        obj_cost_time.SetActive(why == "");
        lbl_unlock_level.Node.SetActive(why != "");
        lbl_unlock_level.Value = why;
        lbl_select_cost_time.Value = UtilsFunc.FormatH2M2S2Trim(TimeFor(recipe), -1);
        return isYoung || why != "";
    }

    int TimeFor(TplCompose recipe) => Making.Seconds(
        moduleTpl.GetMapBuildingTpl(Kind)?.composeTimeRatio ?? 1, recipe.costTime, moduleIndustry.GetIndustryBuffByBuilding("time", Kind),
        moduleMap.IsHomeMap()
            ? moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_COMPOSE_TIME)
            : 0);

    /// <summary>The price of what is missing, in gems; 0 when nothing is, or when some of it isn't for sale.</summary>
    static int PriceOfMissing(TplCompose recipe)
    {
        int total = 0;
        foreach (var (type, id, _, missing) in WorkshopRules.Missing(recipe))
        {
            // One ingredient that can't be bought voids the whole sum, even if others were already
            // added, because a partial purchase wouldn't let the good be made.
            if (new BagItemData(type, id).GemCost is not (> 0 and var each) || !moduleItem.CheckBuyGoods(id)) return 0;
            total += moduleItem.GetItemPrice(missing, each);
        }
        return total;
    }

    void BuyParts()
    {
        // The price is worked out anew, as stock may have changed since the button was painted. A
        // purchase still awaiting its answer blocks a second one.
        if (moduleTpl.GetComposeTplByOutput(cur_select_item) is not { } recipe
                || PriceOfMissing(recipe) is not (> 0 and var gems)
                || moduleNet.IsWaiting<ReqBuyMissingIngredients>())
            return;
        // Checked before any gems are spent, since the purchase is meant to start production at
        // once.
        if (WorkshopRules.NoRoom(m_building_data!, Places) is { } hindrance)
        {
            hindrance.Tell();
            return;
        }
        int wanted = cur_select_item;
        CostGemConfirmView.Show(gems, () => BuyAndBegin(recipe, wanted).Forget());
    }

    /// <summary>Buys what is missing, and begins to make the good at once.</summary>
    async Task BuyAndBegin(TplCompose recipe, int wanted)
    {
        // Missing is lazy and reads the stock each time it is enumerated; the array keeps ids and
        // amounts matched by position.
        var missing = WorkshopRules.Missing(recipe).ToArray();
        // The selection can change while the purchase is under way. ThrowNow acts on the good now
        // selected, so after a change the ingredients are merely kept.
        if (await Here(moduleItem.BuyMissing([.. missing.Select(static good => good.Id.ToInt())],
                    [.. missing.Select(static good => good.Missing)]))
                && cur_select_item == wanted)
            dragDropItems[0].ThrowNow();
    }
}
