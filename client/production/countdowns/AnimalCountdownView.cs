/*
 * Fills a countdown bubble with the product that a building will finish first, and offers to hurry
 * it for gems or for an item. Subclasses name that item and send the request. SetAnimalData has to
 * come first, because the remaining time, the building's row and the gem price are all read
 * through animal_data. From then on the base class calls OnSecond whenever the number of seconds
 * left changes, which keeps both prices up to date.
 */
namespace Town;

/// <summary>What an animal, a hive or a hut makes just now, how long it takes, and two ways to shorten that.</summary>
public abstract class AnimalCountdownView : CountdownView
{
    public Text lbl_durability, lbl_crop_name, lbl_output_num, lbl_item_cost, lbl_gem_cost;
    public Picture tex_crop_icon, tex_icon_item, tex_icon_gem;
    public Node obj_durability, obj_speedup, btn_speedup_gem, btn_speedup_item;

    protected AnimalData? animal_data;
    protected int output_num;

    /// <summary>The item that speeds it up.</summary>
    protected abstract string HurryItem { get; }

    /// <summary>How many per cent research tickets add to the yield.</summary>
    protected virtual int Bonus => 0;

    /// <param name="costType">As in <see cref="ModuleProduct.ProductSpeedup"/>.</param>
    protected abstract Task Hurry(int costType);

    protected override int RemainTime => animal_data!.GetRemainTime();

    protected TplMapBuilding Row => moduleTpl.GetMapBuildingTpl(animal_data!.resource_id)!;

    int Price => Making.GemsForAnimals(RemainTime, animal_data!.GetCostTime(), Row.composeSuperMoneySpeedUpRatio);

    public void SetAnimalData(AnimalData data, BuildGameObject building)
    {
        // Products of any status count; the list is sorted by end time, so the first is the one
        // that ends soonest.
        if (moduleProduct.GetProductByItem(data.id, -1) is not [var product, ..]
            || ItemConfig.GetRow(product.resourceId.ToInt()) is not { } item)
        {
            Hide(); // nothing is being made
            return;
        }
        animal_data = data;
        output_num = building.GetOutputNum().FirstOrDefault();
        var param = moduleTpl.GetMapBuildingParamTpl(data.resource_id);
        // Only a fickle building with exactly two icon entries replaces the good's icon, and its
        // name too unless productName is empty.
        string[] own = param is { IsFickle: true } ? param.productIcon : [];
        lbl_crop_name.Value = UtilsFunc.I18n(own is { Length: 2 } && param!.productName != "" ? param.productName : item.name);
        lbl_output_num.Value = Yield.Words(output_num, Bonus);
        tex_crop_icon.SetTexture(own is { Length: 2 } ? own : item.icon);
        tex_icon_gem.SetTexture(ItemConfig.GetRow(QMConfig.ITEM_SUPERMONEY.ToInt())?.icon);
        var helper = moduleTpl.GetItemTpl(HurryItem);
        tex_icon_item.SetTexture(helper?.icon);
        btn_speedup_gem.SetActive(Row.composeSuperMoneySpeedUpRatio > 0);
        btn_speedup_item.SetActive(Row.composeItemSpeedUpRatio > 0 && helper is not null);
        obj_speedup.SetActive(btn_speedup_gem.ActiveSelf || btn_speedup_item.ActiveSelf);
        int total = building.GetTotalDurability();
        obj_durability.SetActive(total != 0);
        lbl_durability.Value = total == 0 ? "" : $"{data.GetRemainDurability()}/{total}";
        // Price and RemainTime are read at the tap, not here, so the confirmation gets the current
        // figures.
        btn_speedup_gem.OnTap(() => CostGemConfirmView.ShowHurry(Price, RemainTime, () => End(Making.BY_GEMS)));
        btn_speedup_item.OnTap(() =>
        {
            if (Hourglasses.SufficeOrTell(HurryItem.ToInt(), Row.HurryItems, "animal_speed_up_item")) End(Making.BY_ITEMS);
        });
        // Comes last, since Begin runs LateUpdate at once, which needs animal_data for the first
        // time and price.
        Begin(building);
    }

    /// <summary>
    /// The answer isn't awaited: the window closes whether or not the server agrees.
    /// </summary>
    void End(int costType)
    {
        Hurry(costType).Forget();
        Hide();
    }

    protected override void OnSecond(int left)
    {
        lbl_gem_cost.Value = $"{Price}";
        Hourglasses.ShowPrice(lbl_item_cost, HurryItem.ToInt(), Row.composeItemSpeedUpRatio);
    }
}
