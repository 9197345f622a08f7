namespace Town;

/// <summary>What grows on a field, when it will be ripe, and two ways to wait less.
/// After either of them it moves on to the next field.</summary>
public sealed class CropsInfoView : CountdownView
{
    public Text lbl_crop_name, lbl_output_num, lbl_item_cost, lbl_gem_cost;
    public Picture tex_icon_item, tex_icon_gem, tex_crop_icon;
    public Node btn_speedup_gem, btn_speedup_item;

    CropsData? crop_data;
    TplMapBuilding? _row;
    TplCompose? _recipe;

    /// <summary>How many pieces the field gives without the help of research tickets.</summary>
    int output_num;

    public static void Show(CropsData crop, BuildGameObject field) => Open<CropsInfoView>(view =>
    {
        if (field.Exists()) view.SetCropData(crop, field);
    });

    protected override void OnCreated()
    {
        btn_speedup_gem.OnTap(BuyTime);
        btn_speedup_item.OnTap(UseItem);
    }

    public override void OnShow()
    {
        base.OnShow();
        Listen(EventConfig.EVENT_UI_DOWN, param =>
        {
            if (param is [PointerEvent { Hovered: { } pressed }, ..] && !IsOn(btn_speedup_gem) && !IsOn(btn_speedup_item)
                    && pressed.GetAbove<LayoutBase>() is not CostGemConfirmView)
                Hide();

            bool IsOn(Node button) => pressed == button || pressed.IsBelow(button);
        });
    }

    protected override int RemainTime => crop_data!.GetRemainTime();

    int Items => Making.ItemsForCrops(output_num, _row!.composeOutputRatio, _recipe!.speedUpItemNum);

    int Gems =>
        Making.GemsForCrops(RemainTime, crop_data!.GetTotalTime(), output_num, _row!.composeOutputRatio, _recipe!.speedUpSuperMoneyNum);

    public void SetCropData(CropsData crop, BuildGameObject field)
    {
        _row = moduleTpl.GetMapBuildingTpl(moduleMap.GetMapItem($"{field.GetID()}")?.resourceId);
        _recipe = moduleTpl.GetComposeTplByOutput(crop.crop_id);
        if (_row is null || _recipe is null || ItemConfig.GetRow(crop.crop_id) is not { } item)
        {
            Hide();
            return;
        }
        crop_data = crop;
        output_num = Making.Pieces(_row.composeItemIds, _row.composeItemNums, $"{crop.crop_id}");
        lbl_crop_name.Value = UtilsFunc.I18n(item.name);
        lbl_output_num.Value = Yield.Words(output_num, moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_FIELD));
        tex_crop_icon.SetTexture(item.icon);
        tex_icon_gem.SetTexture(ItemConfig.GetRow(QMConfig.ITEM_SUPERMONEY.ToInt())?.icon);
        tex_icon_item.SetTexture(ItemConfig.GetRow(CropsDataManager.SPEED_UP_ITEM_ID)?.icon);
        lbl_gem_cost.Value = ""; // another field's price is a new one, even if it is the same
        btn_speedup_item.SetActive(field.build_config.gemSpeedupOnly == 0);
        Begin(field);
    }

    protected override void OnSecond(int left)
    {
        lbl_gem_cost.Value = $"{Gems}";
        Hourglasses.ShowPrice(lbl_item_cost, CropsDataManager.SPEED_UP_ITEM_ID, Items);
    }

    void BuyTime()
    {
        if (crop_data is not { } crop || build_obj is not BuildGameObject field) return;
        if (RemainTime == 0) Hide();
        else CostGemConfirmView.ShowHurry(Gems, RemainTime, () => Hurry(crop, field, Making.BY_GEMS).Forget());
    }

    void UseItem()
    {
        if (crop_data is not { } crop || build_obj is not BuildGameObject field) return;
        if (Hourglasses.SufficeOrTell(CropsDataManager.SPEED_UP_ITEM_ID, Items, "crop_speed_up_item"))
            Hurry(crop, field, Making.BY_ITEMS).Forget();
    }

    /// <summary>Makes the crop ripe at once. If the server refuses, it grows on as before.</summary>
    async Task Hurry(CropsData crop, BuildGameObject field, int costType)
    {
        if (moduleProduct.GetProductByItem(field.GetID(), QMConfig.PRODUCT_STATUS_WORK) is not [var product, ..])
        {
            Hide(); // it has been harvested meanwhile
            return;
        }
        int before = crop.end_time;
        var request = moduleProduct.ProductSpeedup(product.gId, costType);
        crop.end_time = Now;
        CropsDataManager.Instance.UpdateCropsData(crop);
        CheckOtherCropsOnHide();
        if (await request) return;
        if (CropsDataManager.Instance.GetCropsData(crop.item_id) is { } still && still.crop_id == crop.crop_id) still.end_time = before;
    }

    /// <summary>Moves on to the nearest field where something still grows, or closes.</summary>
    public void CheckOtherCropsOnHide()
    {
        if (build_obj is not { } field) return;
        var here = field.GetLogicPosition();
        var next = Fields.All.Where(static data => CropsDataManager.Instance.GetCropsData(data.id)?.GetRemainTime() > 0)
            .MinBy(data => (data.logic_pos - here).sqrMagnitude);
        QuickTaps.IgnoreTapsBelow(Node, makesRoom: true); // the window moves away from under the finger
        if (next is null) Hide();
        else SetCropData(CropsDataManager.Instance.GetCropsData(next.id)!, (BuildGameObject)next.mBaseGameObject!);
    }
}
