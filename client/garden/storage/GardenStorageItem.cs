/*
 * Fills one reusable cell of the storage with whichever kind of thing it is given. SetData settles
 * the former id, hides the optional parts and hands over to the method for the kind, which turns
 * on what it needs. Seeds and plants can be sold from here, and using a thing goes through Offer,
 * which closes the storage first. The mark for new things is read last, and Forget clears it when
 * a cell that was seen moves on.
 */
namespace Town;

/// <summary>A seed, a plant, a look for the beds, or a tea on the shelf, and what can be done with it.</summary>
public sealed partial class GardenStorageItem : GardenCell
{
    static readonly Color txt_available = Color.Parse("#549401"), txt_unavailable = Color.Parse("#917E63"),
        txt_normal = Color.Parse("#A35A3A");

    public Image icon, iconUnlockCost, iconParentL, iconParentR, iconPollen;
    public Text lblName, lblCount, lblDesc, lblFieldDesc, lblUse, lblExp, lblLeft;
    public Node itemMask, btnUse, btnSell, iconTips, iconNew, objParents, objUnknown, objExp, objLeft;

    int curItemType;

    public void SetData(string id, int itemType)
    {
        // Must come before curItemType changes: a new id makes SetId call Forget for the old one,
        // and Forget chooses checkPrev by the old thing's type.
        SetId(id);
        curItemType = itemType;
        // The cell may have shown another kind before, so a part missing from this list would stay
        // visible. iconPollen isn't listed, because SetPlant sets it both ways.
        foreach (var part in (Node[])[itemMask, iconUnlockCost.Node, lblCount.Node, lblDesc.Node, lblFieldDesc.Node, btnUse, btnSell,
                iconTips, objParents, objUnknown, objExp, objLeft])
            part.SetActive(false);
        switch (itemType)
        {
            case QMConfig.GARDEN_TYPE_SEED: SetSeed(id); break;
            case QMConfig.GARDEN_TYPE_PLANT: SetPlant(id); break;
            case QMConfig.GARDEN_TYPE_FIELD: SetField(id); break;
            case QMConfig.GARDEN_TYPE_REAGENT: SetReagent(id); break;
        }
        iconNew.SetActive(moduleGarden.GetNotice(id));
    }

    /// <summary>Seeds and teas are new again when more of them come.</summary>
    protected override void Forget(string id) =>
        moduleGarden.SetNotice(id, 0, checkPrev: curItemType is QMConfig.GARDEN_TYPE_PLANT or QMConfig.GARDEN_TYPE_FIELD);

    /// <summary>Shows picture and name. A thing without a row in the tables lacks them, but can still be sold.</summary>
    void Describe(string[]? picture, string? nameId)
    {
        icon.SetTexture(picture);
        lblName.Value = UtilsFunc.I18n(nameId ?? "");
    }

    void Offer(string key, Action use)
    {
        lblUse.Value = UtilsFunc.I18n(key);
        btnUse.SetActive(true);
        btnUse.OnTap(() =>
        {
            // Hidden before use runs, since use may lead back to the storage, as TryOn does, and
            // hiding last could close it again.
            GUIManager.Instance.HideLayout(LayoutType.GardenStorageView);
            use();
        });
    }

    void OfferToSell(string gId)
    {
        btnSell.SetActive(true);
        btnSell.OnTap(() => GardenSellView.Show(curItemType, gId, null));
    }

    void SetSeed(string gId)
    {
        var seed = moduleGarden.GetSeedData(gId);
        var row = moduleTpl.GetGardenSeedTpl(seed?.seedId);
        Describe(row?.icon, row?.nameId);
        // The checks go in steps: selling needs only the seed's data, while everything after the
        // second check needs its table row too.
        if (seed is null) return;
        OfferToSell(gId);
        if (row is null) return;
        iconTips.SetActive(true);
        moduleView.BindGardenSeedTips(iconTips, seed.seedId, isTop: true, isHide: false);
        Count(seed.stack);
        string[] parents = moduleTpl.GetGardenHybridizationFormulaTpl(seed.parentTplId)?.parentPlantIds ?? [];
        // Exactly one of the two is on: a formula that is missing or names fewer than two parents
        // shows objUnknown in place of the pictures.
        objParents.SetActive(parents.Length > 1);
        objUnknown.SetActive(parents.Length < 2);
        if (parents is [var left, var right, ..])
        {
            iconParentL.SetTexture(moduleTpl.GetGardenPlantTpl(left)?.smallIcon);
            iconParentR.SetTexture(moduleTpl.GetGardenPlantTpl(right)?.smallIcon);
        }
        Offer("ui.garden.seed.btn.use", () => moduleGarden.UseSeedFromStorage(seed.seedId, seed.parentTplId, isFirst: true));
    }

    void Count(int owned)
    {
        lblCount.Node.SetActive(true);
        lblCount.Value = $"{UtilsFunc.I18n("ui.researchcenter.own")}{owned}";
    }

    void SetPlant(string gId)
    {
        var plant = moduleGarden.GetPlantData(gId);
        var row = moduleTpl.GetGardenPlantTpl(plant?.plantId);
        Describe(row?.icon, row?.nameId);
        if (plant is null) return;
        OfferToSell(gId);
        if (row is null) return;
        objExp.SetActive(true);
        objLeft.SetActive(true);
        lblExp.Value = $"{row.exp}";
        // With 2 left of 3 the label reads 2/3 in the normal colour; with a pollenCount of 0 it
        // gets the text for no pollen in the muted one. The colour is set either way, because
        // SetData doesn't reset it.
        bool givesPollen = row.pollenCount >= 1;
        iconPollen.Node.SetActive(givesPollen);
        iconPollen.SetTexture(moduleTpl.GetItemTpl(row.pollenId)?.icon);
        lblLeft.Value = givesPollen ? $"{plant.leftCost}/{row.pollenCount}" : UtilsFunc.I18n("ui.garden.text.nopollen");
        lblLeft.Color = givesPollen ? txt_normal : txt_unavailable;
        Offer("ui.garden.plant.btn.use", () => moduleGarden.UsePlantFromStorage(gId, moduleGarden.GetPlantResName(gId), isFirst: true));
    }

    /// <summary>
    /// Teas are counted in the bag, which takes the id as a number, and they get no sell button. A
    /// missing row fails the bigIcon pattern, so the picture and name are emptied and the rest
    /// stays hidden.
    /// </summary>
    void SetReagent(string itemId)
    {
        var row = moduleTpl.GetItemTpl(itemId);
        Describe(row is { bigIcon.Length: > 0 } ? row.bigIcon : row?.icon, row?.nameId);
        if (row is null) return;
        Count(BagDataManager.Instance.GetItemCountById(itemId.ToInt()));
        lblDesc.Node.SetActive(true);
        lblDesc.Value = UtilsFunc.I18n(row.desc);
        Offer("ui.garden.reagent.btn.use", () => moduleGarden.UseReagentFromStorage(itemId));
    }
}
