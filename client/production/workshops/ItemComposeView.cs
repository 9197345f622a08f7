namespace Town;

/// <summary>The window of a workshop: what it can make turns on a wheel, the ingredients are thrown into the house,
/// and the queue shows what is being made.</summary>
public sealed partial class ItemComposeView : WorkshopView
{
    public Node obj_level;
    public Text lbl_level;
    public GridView gv_targets;

    int[] tb_target_items = [], orig_tb_target_items = [];
    int cur_select_item, cur_select_idx;

    /// <summary>The goods of the current season; null without any.</summary>
    TplLimitBuildingCompose? tplLimitCompose;

    /// <summary>What the trade of a building on an event map has taught so far; null while the wheel shows something else.</summary>
    TplMapIndustryCompose? _taught;

    /// <summary>Whether a recipe has given way to another one. It may be the selected one.</summary>
    bool isChangeCompose;

    public static void Show(BaseGameObjectData building)
    {
        MapCameraController.instance.MoveToTarget(building, ZoomType.In);
        Open<ItemComposeView>(view =>
        {
            view.SetData(building);
            var known = ComposeDataManager.Instance;
            int wanted = known.wanted_items.Remove(building.id, out int good) ? Array.IndexOf(view.tb_target_items, good) : -1;
            view.SetSelectItem(wanted >= 0 ? wanted : known.compose_index_cache.GetValueOrDefault(building.id), tween: false);
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        CreateFlights();
        CreateIngredients();
        CreateQueue();
        obj_level.OnTap(OnClickLevel);
        gv_targets.onClickContent = CloseByHand;
        gv_targets.updateItemHandler = FillTarget;
        gv_targets.onEndDragCenter = Choose;
        gv_targets.onDragCenter = (cell, isCenter) =>
        {
            if (cell?.Get<ComposeTargetUIItem>() is not { } target || m_building_data is null) return;
            target.isSelect = isCenter;
            target.IsShowEffect(tplLimitCompose, orig_tb_target_items, Kind);
        };
    }

    public override void OnShow()
    {
        base.OnShow();
        tips_obj.Node.SetActive(false);
        img_speed_up.SetTexture(moduleItem.GetSpeedupComposeItemTpl()?.icon);
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, (_, param) => EventUpdate(param));
        Listen(moduleProduct, ModuleProduct.EVENT_COMPOSE_TIMES_LIMIT, (_, _) => isChangeCompose = true);
        Listen(moduleProduct, ModuleProduct.EVENT_PRODUCT_MAKE, (_, _) =>
        {
            if (m_building_data is not null) moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_COMPOSE_QUEUE, Id);
        });
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, (_, param) =>
        {
            if (param is [QMConfig.AD_LOGIC_COMPOSE_QUEUE or QMConfig.AD_LOGIC_COMPOSE_TIME or QMConfig.AD_LOGIC_WORKER, ..])
                EventUpdate(param);
        });
    }

    public override void OnHide()
    {
        base.OnHide();
        foreach (var drag in dragDropItems) drag.OnEndDrag(null);
        StopFlights();
    }

    public void SetData(BaseGameObjectData building)
    {
        m_building_data = building;
        isTriggerAd = moduleAd.IsAdEnabledForBuilding(Kind);
        if (isTriggerAd) moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_COMPOSE_TIME, Id);
        moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_WORKER, Id);
        Refresh();
        ShowQueue(); // so that the window fades in with its queue
    }

    protected override void EventUpdate(object?[] all_params)
    {
        base.EventUpdate(all_params);
        if (!Node.Active || m_building_data is null) return;
        // A good may have given way to the next one, or its season may be over.
        if (tb_target_items.Length > 0 && (isChangeCompose || !tb_target_items.Contains(cur_select_item)))
            cur_select_item = tb_target_items[Math.Min(cur_select_idx, tb_target_items.Length - 1)];
        isChangeCompose = false;
        if (Array.IndexOf(tb_target_items, cur_select_item) is >= 0 and var index && index != cur_select_idx)
            SetSelectItem(index, tween: false); // goods of the season have come to the wheel, or left it
        else OnSelectItem(cur_select_item);
        ShowQueue();
    }

    public override void Refresh()
    {
        if (Building is not { } building) return;
        lbl_title.Value = UtilsFunc.I18n(building.name);
        tplLimitCompose = moduleTpl.GetLimitComposeTplByBuildingId(Kind);
        ShowLevel();
        ShowPlaces();
        ChooseList(building);
        gv_targets.getItemCountHandler = () => tb_target_items.Length;
        gv_targets.ReloadData();
    }

    /// <summary>Chooses the goods on the wheel: those of the season, else what the trade has taught, else the building's own.</summary>
    void ChooseList(MapBuildingConfig building)
    {
        orig_tb_target_items = Known(building.compose_item_id.Select(id => moduleProduct.GetChangeOutputId(Kind, id)));
        _taught = null;
        if (tplLimitCompose is { composeItemIds.Length: > 0 } season)
        {
            tb_target_items = Known(season.composeItemIds.Select(static id => id.ToInt()));
            return;
        }
        int level = moduleIndustry.GetIndustryBuffByBuilding("compose", Kind);
        if (!moduleIndustry.IsMapBuffMaxByType(moduleMap.curMapId, Kind, "compose")) level++;
        _taught = moduleTpl.GetMapIndustryComposeTpl(TplMapIndustryCompose.IdOf(Kind, level));
        tb_target_items = _taught is null ? orig_tb_target_items : [.. _taught.composeItemIds.Select(static id => id.ToInt())];
    }

    /// <summary>The goods that the player can make already, and the next one to look forward to.</summary>
    static int[] Known(IEnumerable<int> goods)
    {
        List<int> known = [];
        foreach (int good in goods.Where(WorkshopRules.HasRecipe))
        {
            known.Add(good);
            if (moduleUser.GetLevel() < new BagItemData(good).unlock) break;
        }
        return [.. known];
    }

    int PiecesOf(int good) => moduleTpl.GetMapBuildingTpl(Kind) is { } row
        ? Workshops.Pieces($"{good}", tplLimitCompose, _taught, row, id => $"{moduleProduct.GetChangeOutputId(Kind, id.ToInt())}") : 0;

    void FillTarget(Node cell, int row, int col)
    {
        int index = gv_targets.RowColToIndex(row, col);
        cell.GetOrAdd<CurveTransformItem>().curveSetting = Wheel;
        var target = cell.Get<ComposeTargetUIItem>()!;
        target.SetData(tb_target_items[index], tplLimitCompose, index, Kind);
        target.IsShowEffect(tplLimitCompose, orig_tb_target_items, Kind);
        cell.OnTap(() =>
        {
            SetSelectItem(index, tween: true);
            if (index == 0 || index == tb_target_items.Length - 1) QuickTaps.IgnoreTapsBelow(cell); // behind it the wheel is empty
        });
        EventListener.Get(cell).onPress = (_, isDown) => Pulse(0, isDown, isDown && index == cur_select_idx);
    }

    // ---- its trade

    void ShowLevel()
    {
        Tweens.Kill(obj_level);
        obj_level.LocalScale = Vector3.One;
        if (moduleMap.IsHomeMap())
        {
            var trade = moduleTpl.GetIndustryTplByBuilding(Kind);
            obj_level.SetActive(trade is not null && ModuleIndustry.IsLevelReached);
            if (trade is not null) lbl_level.Value = $"{moduleIndustry.GetIndustryDataById(trade.id).totalLevel}";
            return;
        }
        obj_level.SetActive(moduleTpl.GetMapIndustryTpl(Kind) is not null);
        if (!obj_level.ActiveSelf) return;
        lbl_level.Value = $"{moduleIndustry.GetMapIndustryDataById(moduleMap.curMapId, Kind).totalLevel}";
        if (moduleIndustry.CanUpGrade(Kind)) obj_level.PunchScale(new(0.2f), 1).SetLoops(-1);
    }

    void OnClickLevel()
    {
        if (!moduleMap.IsHomeMap()) MapIndustryUpgradeView.Show(moduleMap.curMapId, Kind);
        else if (moduleTpl.GetIndustryTplByBuilding(Kind) is { } trade) IndustryUpgradeView.Show(trade.id);
    }
}
