/*
 * Runs one screen in two modes, breeding from pollen or trading, as curFuncType decides. Show
 * picks the mode and the tab, then SetData draws; tabs, page arrows and bag updates come back to
 * SelectTgl, which rebuilds the list and switches the panels. Fill draws the cells, whose taps
 * return through OnSelectItem and OnReduce to the methods for trade or breeding.
 */
namespace Town;

/// <summary>Breeds a seed from two kinds of pollen, or offers something on the garden's market at a price.</summary>
public sealed partial class GardenStorageFuncView : GardenTabsView
{
    public Node line, btnHelp, obj_pollen, obj_trade, obj_noselect, lblEmptyTrading;
    public Text lbl_noselect, lbl_ratio, lblEmptyText, lblEmptyTradingText;

    int curFuncType, _tradIdx;

    bool IsTrade => curFuncType == QMConfig.GARDEN_FUNC_TYPE_TRADE;

    /// <param name="type">Pollen, seeds or plants: one of QMConfig.GARDEN_TYPE_*.</param>
    /// <param name="func">One of QMConfig.GARDEN_FUNC_TYPE_*.</param>
    /// <param name="tradIdx">The place on the shelf.</param>
    public static void Show(int type, int func, int tradIdx) => Open<GardenStorageFuncView>(view =>
    {
        // The mode comes first, because ResetTgl leads to VerifyPageIndex, which reads IsTrade.
        // ResetTgl only picks the tab; SetData draws it.
        view.curFuncType = func;
        view.ResetTgl(type);
        view.SetData(type, func, tradIdx);
    });

    protected override void OnCreated()
    {
        base.OnCreated();
        btnReturn.OnTap(() =>
        {
            // OnHide leaves curFuncType alone, so IsTrade still tells where to go back to.
            Hide();
            if (IsTrade) PlantingTradingView.ShowChoosePancel();
            else GardenStorageSelectView.Show(false);
        });
        btnHelp.OnTap(() => HelpItemView.Show("ui.garden.pollen.help"));
        WireHybrid();
        WireTrade();
    }

    public override void OnShow()
    {
        _pressType = NONE; // forgets a long press that was cut off
        // The tab stays, but SelectTgl empties curGId, so a choice for trade starts over after a
        // bag update.
        Listen(EventConfig.BAG_INFO_UPDATE, () => SetData(curItemType, curFuncType, _tradIdx));
    }

    public override void OnHide()
    {
        curSelectTgl = 0;
        curPageIndex = 0;
        curGId = "";
        ClearHybrid();
    }

    public void ResetTgl(int type)
    {
        // Choose sets tglCount, by which OpenAt limits the page. Indexes count from 0 over all
        // pages: with 5 tabs a page, index 7 is the third tab of the second page.
        Choose(type);
        OpenAt(type switch
        {
            QMConfig.GARDEN_TYPE_POLLEN => moduleGarden.GetFirstPollenTglIndex(),
            QMConfig.GARDEN_TYPE_PLANT => moduleGarden.GetFirstPlantTglIndex(true),
            QMConfig.GARDEN_TYPE_SEED => moduleGarden.GetFirstSeedTglIndex(true),
            _ => 0
        });
    }

    public void SetData(int type, int func, int tradIdx)
    {
        curFuncType = func;
        _tradIdx = tradIdx;
        btnHelp.SetActive(!IsTrade);
        Choose(type);
        SelectTgl(curSelectTgl, forceRefresh: true);
    }

    void Choose(int type)
    {
        curItemType = type;
        tglCount = moduleTpl.GetGardenPlantTypeCount();
        lblTitle.Value = UtilsFunc.I18n("ui.garden.text."
            + type switch { QMConfig.GARDEN_TYPE_POLLEN => "pollen", QMConfig.GARDEN_TYPE_PLANT => "plant", _ => "seed" });
    }

    protected override bool HasNews(string type) =>
        curItemType == QMConfig.GARDEN_TYPE_POLLEN && moduleGarden.HasNoticeInCategory(curItemType, type);

    protected override List<string>? List() => curItemType switch
    {
        QMConfig.GARDEN_TYPE_POLLEN => moduleGarden.GetPollenIdsByType(CurType),
        QMConfig.GARDEN_TYPE_PLANT => moduleGarden.GetPlantGIdsByType(CurType, IsTrade),
        QMConfig.GARDEN_TYPE_SEED => moduleGarden.GetSeedGIdsByType(CurType, IsTrade),
        _ => null
    };

    public override void VerifyPageIndex(int index)
    {
        int before = curPageIndex;
        base.VerifyPageIndex(index);
        // On a new page the base has already set curSelectTgl to 0, and TurnTo passes that same 0
        // to SelectTgl, whose own check then sees no change and doesn't clear the breeding.
        if (curPageIndex != before && !IsTrade) ClearHybrid();
    }

    public override void SelectTgl(int index, bool forceRefresh)
    {
        // Compared before the base call overwrites curSelectTgl. curGId is emptied before it too,
        // as the base call draws the cells with their marks; curGids is new only afterwards.
        if (index != curSelectTgl) ClearHybrid();
        curGId = "";
        base.SelectTgl(index, forceRefresh);
        bool isEmpty = curGids.Count == 0;
        obj_pollen.SetActive(!IsTrade);
        obj_trade.SetActive(false);
        obj_noselect.SetActive(IsTrade && !isEmpty);
        line.SetActive(!IsTrade || !isEmpty);
        lblEmpty.SetActive(!IsTrade && isEmpty);
        lblEmptyTrading.SetActive(IsTrade && isEmpty);
        if (!IsTrade)
        {
            lblEmptyText.Value = UtilsFunc.I18n("ui.garden.pollen.text.empty");
            RefreshHybrid();
            return;
        }
        bool isPlant = curItemType == QMConfig.GARDEN_TYPE_PLANT;
        lblEmptyTradingText.Value = UtilsFunc.I18n(isPlant ? "ui.garden.trading.plant.empty" : "ui.garden.trading.seed.empty");
        lbl_noselect.Value = UtilsFunc.I18n(isPlant ? "ui.plantingstall.chooseoneflower" : "ui.plantingstall.chooseoneseed");
        lbl_ratio.Value = UtilsFunc.I18n("ui.plantingstall.ratio", moduleTpl.GetPlantingTradingTpl()?.ratio ?? 0);
    }

    protected override void Fill() => gvItems.Show<GardenStorageFuncItem>(curGids.Count, (cell, index) =>
    {
        // Held in a local, so that the taps keep this id when curGids is replaced.
        string gId = curGids[index];
        int chosen = !IsTrade ? PlacesOf(gId) : gId == curGId ? sellCount : 0;
        cell.SetData(curItemType, gId, chosen, () => OnSelectItem(gId), () => OnReduce(gId));
    });

    public void OnSelectItem(string gId)
    {
        if (IsTrade) RefreshTradeingInfo(gId);
        else AddPollen(gId);
    }

    /// <summary>
    /// Trade works on the one chosen thing: 3 goes to 2, then to 1, and the next tap drops the
    /// choice, since SetSellNum stops at 1.
    /// </summary>
    void OnReduce(string gId)
    {
        if (!IsTrade) TakeBack(gId);
        else if (sellCount > 1) SetSellNum(sellCount - 1);
        else RefreshTradeingInfo("");
    }
}
