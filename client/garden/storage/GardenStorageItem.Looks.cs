/*
 * Decides what a cell shows for a look of the beds and what its button does. SetField tells apart
 * looks in use, owned, sold for money, ready to unlock and still out of reach. An owned look leads
 * to TryOn, the others to AskToUnlock once StockOf reaches unlockParam. SetData has hidden the
 * optional parts by then, so a case only turns on its own.
 */
using static Town.QMConfig;

namespace Town;

// Looks for the beds: in use, to be tried on, for sale, or to be earned.
public partial class GardenStorageItem
{
    void SetField(string id)
    {
        if (moduleTpl.GetMapBuildingAppearanceTpl(id) is not { } row) return;
        Describe(PictureOf(row), row.nameId);
        if (moduleBuildingAppearance.GetBuildAppearanceById(id) is { } owned)
        {
            if (owned.isUse == 1) Note(UtilsFunc.I18n("ui.appearance.using"), txt_available);
            else Offer("ui.appearance.change", () => TryOn(row));
            return;
        }
        // unlockParam is both a price and a goal to reach: a stock of 300 against 500 isn't
        // enough, while 500 is.
        bool isEnough = ModuleBuildingAppearance.StockOf(row.unlockLogic) >= row.unlockParam;
        // SetData reads the notice after SetField, so the mark shows in the same pass.
        if (isEnough) moduleGarden.SetNotice(id, 1, checkPrev: true);
        // Asked before isEnough, because a look sold for money shows its price even to a player
        // who can't pay.
        if (PriceIcon(row.unlockLogic) is { } money) ShowPrice(row, money, isEnough);
        else if (isEnough) Unlock(UtilsFunc.I18n("ui.hunting.unlock"), () => AskToUnlock(row));
        else
        {
            itemMask.SetActive(true);
            Note(WhatFor(row), txt_unavailable);
        }
    }

    static string[] PictureOf(TplMapBuildingAppearance row) => row.bigIcon.Length > 0 ? row.bigIcon : row.icon;

    void Note(string text, Color color)
    {
        lblFieldDesc.Node.SetActive(true);
        lblFieldDesc.Value = text;
        lblFieldDesc.Color = color;
    }

    /// <summary>
    /// Null means there is no price to show. That is also the result if the money's row is missing,
    /// and SetField then treats the look as one to be earned.
    /// </summary>
    static string[]? PriceIcon(string unlockLogic) => unlockLogic switch
    {
        BUILDING_UNLOCK_LOGIC_MONEY => ItemConfig.GetRow(2)?.icon,
        BUILDING_UNLOCK_LOGIC_SUPERMONEY => ItemConfig.GetRow(1)?.icon,
        BUILDING_UNLOCK_LOGIC_RIFTGOLD => moduleTpl.GetItemTpl(ModulePlantTrading.RiftGoldItemId)?.icon,
        _ => null
    };

    /// <summary>What the player has to do to get this look.</summary>
    static string WhatFor(TplMapBuildingAppearance row) => row.unlockLogic switch
    {
        BUILDING_UNLOCK_LOGIC_LIKE => UtilsFunc.I18n("ui.appearance.unlockby.like", row.unlockParam),
        BUILDING_UNLOCK_LOGIC_PRESTIGELEVEL => UtilsFunc.I18n("ui.garden.entry.text.unlockby", row.unlockParam),
        _ => UtilsFunc.I18n(row.unlockBtnNameId)
    };

    void ShowPrice(TplMapBuildingAppearance row, string[] money, bool isEnough)
    {
        iconUnlockCost.Node.SetActive(true);
        iconUnlockCost.SetTexture(money);
        // isEnough is the answer from when the cell was filled, not from the tap.
        Unlock($"{row.unlockParam}", () =>
        {
            if (isEnough) AskToUnlock(row);
            else SayWhatIsMissing(row);
        });
    }

    /// <summary>
    /// Unlike Offer, this leaves the storage open, so a player who declines is still there.
    /// </summary>
    void Unlock(string text, Action tap)
    {
        lblUse.Value = text;
        btnUse.SetActive(true);
        btnUse.OnTap(tap);
    }

    static void SayWhatIsMissing(TplMapBuildingAppearance row)
    {
        switch (row.unlockLogic)
        {
            case BUILDING_UNLOCK_LOGIC_MONEY: PaymentView.Show(PaymentView.GOLD); break;
            case BUILDING_UNLOCK_LOGIC_SUPERMONEY: modulePayment.HandleGemNotEnough(); break;
            case BUILDING_UNLOCK_LOGIC_RIFTGOLD: moduleView.ShowStaticTipsWithId("ui.appearance.notenough.riftgold"); break;
        }
    }

    internal static void AskToUnlock(TplMapBuildingAppearance row) =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.appearance.unlock", ModuleBuildingAppearance.PriceOf(row)),
            tex_info: PictureOf(row), funcOK: () => moduleBuildingAppearance.UnlockBuildAppearance(row.id).Forget());

    /// <summary>Shows a look on all beds until the player has decided.</summary>
    static void TryOn(TplMapBuildingAppearance row)
    {
        var middle = moduleGarden.GetFieldCenter();
        // Offer has hidden the storage before this runs. A middle of zero counts as no place to go
        // to, and the camera stays where it is.
        if (middle != Vector2i.zero) MapCameraController.instance.MoveToPosLerp(middle, 0, ZoomType.Out);
        moduleBuildingAppearance.PreviewAppearance(row.id, Settings.PlantCultivationBuildingId,
            static () => GardenStorageView.Show(GARDEN_TYPE_FIELD));
    }
}
