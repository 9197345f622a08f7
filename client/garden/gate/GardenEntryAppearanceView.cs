/*
 * Offers the looks for the gate in a grid, where the player can unlock one, try it on or see the
 * level that it needs. Show opens the window and hands the building's id to SetData;
 * RefreshAppearance then sorts the looks and gives each cell its own. News about the garden or the
 * looks draws the grid again for the same building. A cell's use button closes the window for a
 * preview and passes on a callback that opens it again.
 */
namespace Town;

/// <summary>Looks for the gate. They become available with the garden's level.</summary>
public sealed class GardenEntryAppearanceView : LayoutBase
{
    public Node mask, btnClose, btnReturn;
    public Text lblMaxPLevel;
    public GridView gvItems;

    string _buildId = "";

    public override bool HideMainMenu => true;

    public static void Show(string buildId) => Open<GardenEntryAppearanceView>(view => view.SetData(buildId));

    public override void OnShow()
    {
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, RefreshAppearance);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, RefreshAppearance);
        btnReturn.OnTap(() =>
        {
            Hide();
            GardenEntryView.Show(_buildId);
        });
    }

    public void SetData(string buildId)
    {
        _buildId = buildId;
        gvItems.Clear();
        RefreshAppearance();
    }

    /// <summary>Lists the looks, those that the player owns first.</summary>
    public void RefreshAppearance()
    {
        lblMaxPLevel.Value = $"{moduleGarden.GetGardenMaxLevel()}";
        // False sorts before true, so looks with an entry come first, and the stable sort keeps
        // the list's order within both groups. A list that is null gives an empty grid.
        TplMapBuildingAppearance[] looks =
            [.. (moduleBuildingAppearance.GetMapBuildingAppearanceList(_buildId) ?? [])
                .OrderBy(static row => moduleBuildingAppearance.GetBuildAppearanceById(row.id) is null)];
        gvItems.Show<GardenEntryAppearanceItem>(looks.Length, (cell, index) => cell.SetData(looks[index]));
    }
}

/// <summary>A look for the gate: in use, owned, for sale, or still locked.</summary>
public sealed class GardenEntryAppearanceItem : GardenCell
{
    public Image imgIcon;
    public Text lblName, lblUnlockLvl;
    public Node itemMask, btnUse, btnUnlock, objUsing, objLocked, iconNew;

    public void SetData(TplMapBuildingAppearance tpl)
    {
        SetId(tpl.id);
        var owned = moduleBuildingAppearance.GetBuildAppearanceById(tpl.id);
        // An entry settles it whatever the level is. Without one, a look with an unlockParam of 8
        // is locked at level 7 and for sale at level 8.
        bool isLocked = owned is null && moduleGarden.GetGardenMaxLevel() < tpl.unlockParam, isForSale = owned is null && !isLocked;
        // This has to come before iconNew reads the notice below, so that a look that has just
        // come up for sale can show its mark in the same pass.
        if (isForSale) moduleGarden.SetNotice(tpl.id, 1, checkPrev: true);
        imgIcon.SetTexture(tpl.bigIcon.Length > 0 ? tpl.bigIcon : tpl.icon);
        lblName.Value = UtilsFunc.I18n(tpl.nameId);
        lblUnlockLvl.Value = UtilsFunc.I18n("ui.garden.entry.text.unlockby", tpl.unlockParam);
        itemMask.SetActive(isLocked);
        objLocked.SetActive(isLocked);
        btnUnlock.SetActive(isForSale);
        // Neither this pattern nor the next one matches null, so a look without an entry shows
        // neither the mark nor the use button.
        objUsing.SetActive(owned is { isUse: 1 });
        btnUse.SetActive(owned is { isUse: not 1 });
        iconNew.SetActive(moduleGarden.GetNotice(tpl.id));
        btnUnlock.OnTap(() => GardenStorageItem.AskToUnlock(tpl));
        btnUse.OnTap(() =>
        {
            GUIManager.Instance.HideLayout(LayoutType.GardenEntryAppearanceView);
            moduleBuildingAppearance.PreviewAppearance(tpl.id, tpl.buildingId, () => Show(tpl.buildingId));
        });

        static void Show(string building) => GardenEntryAppearanceView.Show(building);
    }

    /// <summary>
    /// Writes 0 under the same id for which SetData writes 1.
    /// </summary>
    protected override void Forget(string id) => moduleGarden.SetNotice(id, 0, checkPrev: true);
}
