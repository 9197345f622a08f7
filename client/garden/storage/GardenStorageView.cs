/*
 * Shows one kind of stored thing at a time, with a tab for each family if the kind has families.
 * Show lets ResetTgl pick page and tab, then SetData draws them; updates come back through
 * Refresh, which keeps the tab. Choose must run before tabs are counted or selected, because
 * TypeOf, List and the paging rest on its curItemType and tglCount. SelectTgl then takes the ids
 * from List and calls Fill.
 */
namespace Town;

/// <summary>The garden's storage (the shed): seeds, plants in pots, looks for the beds, and teas.</summary>
public sealed class GardenStorageView : GardenTabsView
{
    public Node objTgl, objText, tipsRiftCoin;
    public Text lblText, lblRiftCoin, lblEmptyText;
    public Image imgRiftCoin;

    /// <param name="type">One of QMConfig.GARDEN_TYPE_*.</param>
    public static void Show(int type) => Open<GardenStorageView>(view =>
    {
        view.ResetTgl(type);
        view.SetData(type);
    });

    public override void OnShow()
    {
        btnReturn.OnTap(() =>
        {
            Hide();
            GardenStorageSelectView.Show(false);
        });
        // Without forceRefresh the cells are filled again but the shelf isn't sent back to the
        // top, as Refresh does.
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, () => SelectTgl(curSelectTgl, forceRefresh: false));
        foreach (string name in (string[])[ModuleGarden.EVENT_GARDEN_PLANT_UPDATE, ModuleGarden.EVENT_GARDEN_SEED_UPDATE])
            Listen(moduleGarden, name, Refresh);
        Listen(moduleItem, ModulePlantTrading.PlANTING_TRADING_GOLD_UPDATE, RefreshCoin);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    void Refresh() => SetData(curItemType);

    public void RefreshCoin() => GardenLooks.ShowMoonpennies(lblRiftCoin, imgRiftCoin, tipsRiftCoin);

    /// <summary>Opens at the first family of which there is something.</summary>
    public void ResetTgl(int type)
    {
        // OpenAt limits the page by tglCount, so this comes first. Looks and teas have no tabs,
        // yet index 0 still works, as there is at least one page.
        Choose(type);
        OpenAt(type switch
        {
            QMConfig.GARDEN_TYPE_SEED => moduleGarden.GetFirstSeedTglIndex(false),
            QMConfig.GARDEN_TYPE_PLANT => moduleGarden.GetFirstPlantTglIndex(false),
            _ => 0
        });
    }

    public void SetData(int type)
    {
        Choose(type);
        RefreshCoin();
        SelectTgl(curSelectTgl, forceRefresh: true);
    }

    void Choose(int type)
    {
        int families = moduleTpl.GetGardenPlantTypeCount();
        curItemType = type;
        // Seeds get one tab more than there are families, for the strays: 6 families make 7 tabs
        // for seeds and 6 for plants. At 0, a heading takes the place of the tabs.
        tglCount = type switch { QMConfig.GARDEN_TYPE_SEED => families + 1, QMConfig.GARDEN_TYPE_PLANT => families, _ => 0 };
        string name = type switch
        {
            QMConfig.GARDEN_TYPE_SEED => "seed",
            QMConfig.GARDEN_TYPE_PLANT => "plant",
            QMConfig.GARDEN_TYPE_FIELD => "field",
            _ => "reagent"
        };
        objTgl.SetActive(tglCount > 0);
        objText.SetActive(tglCount == 0);
        if (tglCount == 0) lblText.Value = UtilsFunc.I18n($"ui.garden.storage.{name}.title");
        lblTitle.Value = UtilsFunc.I18n($"ui.garden.text.{name}");
        lblEmptyText.Value = UtilsFunc.I18n($"ui.garden.{name}.text.empty");
    }

    /// <summary>
    /// Tabs count from 1, so tglCount is the last one: with 6 families, seed tab 7 gives STRAYS and
    /// 1 to 6 go to the base.
    /// </summary>
    protected override string TypeOf(int tab) =>
        curItemType == QMConfig.GARDEN_TYPE_SEED && tab == tglCount ? Gardening.STRAYS : base.TypeOf(tab);

    protected override bool HasNews(string type) => moduleGarden.HasNoticeInCategory(curItemType, type);

    protected override List<string>? List() => curItemType switch
    {
        QMConfig.GARDEN_TYPE_SEED => moduleGarden.GetSeedGIdsByType(CurType, isTrading: false),
        QMConfig.GARDEN_TYPE_PLANT => moduleGarden.GetPlantGIdsByType(CurType, isTrading: false),
        QMConfig.GARDEN_TYPE_FIELD => GetFieldList(),
        QMConfig.GARDEN_TYPE_REAGENT => moduleGarden.GetReagentIds(),
        _ => null
    };

    /// <summary>Looks for the beds: the player's own, those for sale, and those that must be earned.</summary>
    public static List<string> GetFieldList()
    {
        // The looks are listed for the config id of the first bed; without a bed the list is
        // empty.
        if (MapManager.Instance.FindCultivationData() is not [var bed, ..]) return [];
        // OrderBy is stable, so within a group the looks keep the order in which the module lists
        // them.
        return [.. (moduleBuildingAppearance.GetMapBuildingAppearanceList($"{bed.GetConfigID()}") ?? []).OrderBy(GroupOf)
            .Select(static look => look.id)];

        // Ownership is asked first, so a look already bought is in group 0 and not in 1 with those
        // for sale. Looks to be earned come last.
        static int GroupOf(TplMapBuildingAppearance look) =>
            moduleBuildingAppearance.GetBuildAppearanceById(look.id) is not null ? 0
            : look.unlockLogic is QMConfig.BUILDING_UNLOCK_LOGIC_SUPERMONEY or QMConfig.BUILDING_UNLOCK_LOGIC_MONEY
                or QMConfig.BUILDING_UNLOCK_LOGIC_RIFTGOLD ? 1
            : 2;
    }

    protected override void Fill()
    {
        gvItems.Show<GardenStorageItem>(curGids.Count, (cell, index) => cell.SetData(curGids[index], curItemType));
        // SelectTgl replaces curGids before it calls Fill, so the label fits the new list.
        lblEmpty.SetActive(curGids.Count == 0);
    }
}
