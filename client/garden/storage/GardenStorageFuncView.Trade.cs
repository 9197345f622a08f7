/*
 * Prices and counts one chosen seed or plant and offers it on the market. A choice arrives in
 * RefreshTradeingInfo, which describes the thing and sets its limits; taps and held buttons go
 * through Step to SetPrice or SetSellNum, and Offer sends the result. SetPrice ends in SetSellNum,
 * which redraws the texts and buttons for both values. The shelf marks the chosen cell from curGId
 * and sellCount, so a change of either must end in Fill.
 */
namespace Town;

// A seed or a plant to offer on the garden's market: how many, and for how much.
public partial class GardenStorageFuncView
{
    const int NONE = -1;

    public Text txt_trade_title, lbl_seed_num, txt_sell_count, txt_price, txt_pollen, txt_beauty;
    public Image img_icon, img_parent_l, img_parent_r, icon_pollen;
    public Node obj_seed_info, obj_parent, seed_tips, obj_num, obj_plant_info, btn_trade;
    public Node btn_num_add, btn_num_reduce, btn_cost_add, btn_cost_reduce, btn_cost_min, btn_cost_max;

    /// <summary>What was chosen; empty for nothing.</summary>
    string curGId = "";
    int sellCount, _curPrice, _minPrice, _maxPrice, _maxCount;

    /// <summary>Which button is held: one of QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_*.</summary>
    int _pressType = NONE;

    void WireTrade()
    {
        Steps(btn_cost_add, QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_ADDCOST);
        Steps(btn_cost_reduce, QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_REDUCECOST);
        Steps(btn_num_add, QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_ADDNUM);
        Steps(btn_num_reduce, QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_REDUCENUM);
        btn_cost_max.OnTap(() => SetPrice(_maxPrice));
        btn_cost_min.OnTap(() => SetPrice(_minPrice));
        btn_trade.OnTap(Offer);

        void Steps(Node button, int type)
        {
            button.OnTap(() => Step(type));
            EventListener.Get(button).clickCDTime = 0; // each click is a step
            EventListener.Get(button).onLongPress = (_, isHeld) => _pressType = isHeld ? type : NONE;
        }
    }

    /// <summary>A held button takes a step in every frame.</summary>
    protected override void LateUpdate()
    {
        // The speed follows the frame rate: at 30 frames a second, holding for a second raises a
        // price by up to 30. At a limit the setters leave the value where it is.
        if (_pressType != NONE) Step(_pressType);
    }

    void Step(int type)
    {
        switch (type)
        {
            case QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_ADDCOST: SetPrice(_curPrice + 1); break;
            case QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_REDUCECOST: SetPrice(_curPrice - 1); break;
            case QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_ADDNUM: SetSellNum(sellCount + 1); break;
            case QMConfig.PLANTINGSTALL_LONGPRESS_TYPE_REDUCENUM: SetSellNum(sellCount - 1); break;
        }
    }

    /// <summary>
    /// The price is for one piece. Math.Clamp throws if its lower bound is above the upper one, so
    /// the upper is raised to _minPrice at least: limits of 5 and 0 give 5. SetSellNum then redraws
    /// the total, though the count stays.
    /// </summary>
    void SetPrice(int price)
    {
        _curPrice = Math.Clamp(price, _minPrice, Math.Max(_minPrice, _maxPrice));
        SetSellNum(sellCount);
    }

    /// <summary>
    /// With a limit of 5, a count of 0 becomes 1 and 6 becomes 5. The upper limit is applied last,
    /// so a _maxCount of 0 gives 0. The price shown is the total: 3 pieces at 20 each read 60.
    /// </summary>
    public void SetSellNum(int num)
    {
        int before = sellCount;
        sellCount = Math.Min(Math.Max(1, num), _maxCount);
        txt_sell_count.Value = $"x{sellCount}";
        txt_price.Value = $"{_curPrice * sellCount}";
        btn_num_add.Grey(sellCount >= _maxCount);
        btn_num_reduce.Grey(sellCount < 2);
        btn_cost_add.Grey(_curPrice >= _maxPrice);
        btn_cost_reduce.Grey(_curPrice <= _minPrice);
        // The shelf shows the count but not the price, so a change of price alone doesn't redraw
        // the cells.
        if (sellCount != before) Fill();
    }

    /// <summary>Chooses something. If it was chosen already, there is one more of it.</summary>
    public void RefreshTradeingInfo(string gId)
    {
        if (gId != "" && gId == curGId)
        {
            SetSellNum(sellCount + 1);
            return;
        }
        curGId = gId;
        obj_noselect.SetActive(gId == "");
        obj_trade.SetActive(gId != "");
        if (gId != "")
        {
            if (curItemType == QMConfig.GARDEN_TYPE_PLANT) DescribePlant(gId);
            else DescribeSeed(gId);
        }
        // Needed for a new choice even after SetSellNum(1), which doesn't redraw if the count was
        // 1 already; the mark would stay on the former cell.
        Fill();
    }

    void DescribePlant(string gId)
    {
        if (moduleGarden.GetPlantData(gId) is not { } plant || moduleTpl.GetGardenPlantTpl(plant.plantId) is not { } row) return;
        Describe(row.nameId, row.desc, row.icon, isPlant: true);
        txt_pollen.Value = $"{plant.leftCost}/{row.pollenCount}";
        icon_pollen.SetTexture(moduleTpl.GetItemTpl(row.pollenId)?.icon);
        txt_beauty.Value = $"{plant.exp}";
        SetLimits(1, row.tradingMinPrice, row.tradingMaxPrice);
    }

    void DescribeSeed(string gId)
    {
        if (moduleGarden.GetSeedData(gId) is not { } seed || moduleTpl.GetGardenSeedTpl(seed.seedId) is not { } row) return;
        Describe(row.nameId, row.desc, row.icon, isPlant: false);
        moduleView.BindGardenSeedTips(seed_tips, seed.seedId);
        lbl_seed_num.Value = UtilsFunc.I18n("ui.guild.help.own", seed.stack);
        string[] parents = moduleTpl.GetGardenHybridizationFormulaTpl(seed.parentTplId)?.parentPlantIds ?? [];
        obj_parent.SetActive(parents.Length > 1);
        if (parents is [var left, var right, ..])
        {
            img_parent_l.SetTexture(moduleTpl.GetGardenPlantTpl(left)?.smallIcon);
            img_parent_r.SetTexture(moduleTpl.GetGardenPlantTpl(right)?.smallIcon);
        }
        // The smaller of the stack and seedMaxNum: 12 seeds against 10 give 10. Without a trading
        // row the stack alone is the limit.
        SetLimits(Math.Min(seed.stack, moduleTpl.GetPlantingTradingTpl()?.seedMaxNum ?? seed.stack),
            row.tradingMinPrice, row.tradingMaxPrice);
    }

    void Describe(string nameId, string desc, string[] icon, bool isPlant)
    {
        obj_plant_info.SetActive(isPlant);
        foreach (var part in (Node[])[obj_seed_info, seed_tips, obj_num]) part.SetActive(!isPlant);
        txt_trade_title.Value = UtilsFunc.I18n(nameId);
        img_icon.SetTexture(icon);
        moduleView.BindCommonHorizontalTips(img_icon.Node, UtilsFunc.I18n(nameId), UtilsFunc.I18n(desc), forceDir: 2);
    }

    /// <summary>
    /// All limits are stored before SetSellNum, which clamps and greys by them. A new choice starts
    /// with one piece at the lowest price.
    /// </summary>
    void SetLimits(int most, int lowest, int highest)
    {
        _maxCount = most;
        _minPrice = lowest;
        _maxPrice = highest;
        _curPrice = lowest;
        SetSellNum(1);
    }

    /// <summary>
    /// The thing is looked up before Hide, since OnHide empties curGId. If it is no longer in the
    /// garden's data, nothing is sent and the view stays open. The price sent is for one piece, not
    /// the total. A plant sends its leftCost where a seed sends its parentTplId.
    /// </summary>
    void Offer()
    {
        int index = _tradIdx;
        int price = _curPrice;
        int count = sellCount;
        if (curItemType == QMConfig.GARDEN_TYPE_PLANT)
        {
            if (moduleGarden.GetPlantData(curGId) is not { } plant) return;
            Hide();
            modulePlantTrading.SellPlantingTradingGoods(index, QMConfig.MAPITEM_TYPE_PLANT,
                plant.plantId, $"{plant.leftCost}", 1, price, plant.gId).Forget();
        }
        else if (moduleGarden.GetSeedData(curGId) is { } seed)
        {
            Hide();
            modulePlantTrading.SellPlantingTradingGoods(index, QMConfig.MAPITEM_TYPE_SEED,
                seed.seedId, seed.parentTplId, count, price, "").Forget();
        }
    }
}
