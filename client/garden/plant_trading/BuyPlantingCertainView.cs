/*
 * Shows a neighbour's offer and buys it. Show passes in the record that ModulePlantTrading keeps,
 * not a copy, so Update sees when the module changes its status, and closes the window. Once the
 * player buys, Buy lets go of the record and reports the result itself.
 */
namespace Town;

/// <summary>A neighbour's offer on the garden's market, which can be bought here.</summary>
public sealed class BuyPlantingCertainView : LayoutBase
{
    public Node mask, btn_cancel, btn_buy, obj_beauty, obj_pollen, obj_parent, seed_tips;
    public Image image_item, icon_pollen, icon_parent1, icon_parent2;
    public Text lbl_name, lbl_num, lbl_beauty, lbl_pollen, lbl_cost;

    /// <summary>The shelf's own record, which shows whether the offer still stands.</summary>
    PlantingStallData? _data;

    public static void Show(PlantingStallData data, string playerId) =>
        Open<BuyPlantingCertainView>(view => view.SetData(data, playerId), about: data);

    protected override void OnCreated() => btn_cancel.OnTap(Hide);

    /// <summary>
    /// Stops Update from watching an offer that is no longer on show.
    /// </summary>
    public override void OnHide() => _data = null;

    public void SetData(PlantingStallData data, string playerId)
    {
        _data = data;
        var plant = data.goodsType == QMConfig.MAPITEM_TYPE_PLANT ? moduleTpl.GetGardenPlantTpl(data.goodsId) : null;
        var seed = data.goodsType == QMConfig.MAPITEM_TYPE_SEED ? moduleTpl.GetGardenSeedTpl(data.goodsId) : null;
        // The same paramStr has two meanings: for a seed it is the key of the formula, for a plant
        // the pollen left.
        var formula = seed is null ? null : moduleTpl.GetGardenHybridizationFormulaTpl(data.paramStr);
        string[] parents = formula?.parentPlantIds ?? [];
        image_item.SetTexture(PlantingTradingStallItem.IconOf(data));
        lbl_name.Value = UtilsFunc.I18n(plant?.nameId ?? seed?.nameId ?? "");
        lbl_num.Value = $"x{data.num}";
        lbl_cost.Value = $"{data.num * data.price}";
        obj_beauty.SetActive(plant is not null);
        obj_pollen.SetActive(plant is not null);
        // Needs two parents, as the pattern below does, so the icons are never shown unfilled.
        obj_parent.SetActive(parents.Length > 1);
        seed_tips.SetActive(formula is not null);
        if (plant is not null)
        {
            lbl_beauty.Value = $"{plant.exp}";
            // A plant with 3 pollen left of 5 shows 3/5.
            lbl_pollen.Value = $"{data.paramStr}/{plant.pollenCount}";
            icon_pollen.SetTexture(moduleTpl.GetItemTpl(plant.pollenId)?.icon);
        }
        if (formula is not null) moduleView.BindGardenSeedTips(seed_tips, data.goodsId);
        if (parents is [var left, var right, ..])
        {
            icon_parent1.SetTexture(moduleTpl.GetGardenPlantTpl(left)?.smallIcon);
            icon_parent2.SetTexture(moduleTpl.GetGardenPlantTpl(right)?.smallIcon);
        }
        btn_buy.OnTap(() => Buy(data, playerId).Forget());
    }

    async Task Buy(PlantingStallData data, string playerId)
    {
        // Checks the whole price before asking the server: 3 pieces at 20 need 60 coins.
        if (ModulePlantTrading.Coins < data.num * data.price)
        {
            moduleView.ShowStaticTipsWithId("ui.plantingstall.notcost");
            return;
        }
        // The module marks the place as empty when it gets an answer. With the record still set,
        // Update would then say that the offer was sold, even to the one who bought it.
        _data = null; // from now on, the answer says how it went
        // Taken while the window is still open, as the picture flies only after it has closed.
        var from = image_item.Node.Position;
        var answer = modulePlantTrading.BuyPlantingTradingGoods(playerId, data.index, data.goodsType, data.goodsId,
            data.paramStr, data.num, data.price);
        await HideAfter(answer);
        // The task is awaited a second time just to read its result; the request isn't sent again.
        // A result below 0, for no answer, matches no branch and shows no message here.
        int result = await answer;
        if (result == QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED && PlantingTradingStallItem.IconOf(data) is { } icon)
        {
            SoundManager.Instance.PlayEffect("till");
            GardenLooks.FlyToShed(icon, from, data.num);
        }
        else if (result == QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD) moduleView.ShowStaticTipsWithId("ui.plantingstall.sold");
        else if (result == QMConfig.PLANTINGSTALL_BUY_RESULT_CANCEL) moduleView.ShowStaticTipsWithId("ui.plantingstall.cancel");
    }

    protected override void Update()
    {
        // While reloading, the module marks offers as empty and puts standing ones back on sale
        // without awaiting in between, so a reload alone doesn't close the window.
        if (_data is null || _data.status == QMConfig.PLANTINGSTALL_STATUS_SALE) return;
        Hide();
        moduleView.ShowStaticTipsWithId("ui.plantingstall.sold");
    }
}
