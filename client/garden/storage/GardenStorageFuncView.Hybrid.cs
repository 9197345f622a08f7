namespace Town;

// Two kinds of pollen, and the seed that comes of them.
public partial class GardenStorageFuncView
{
    public Image img_pollen_l, img_pollen_r, img_seed_m;
    public Node btn_compose, hybrid_pos, storage_pos;

    /// <summary>The pollen in the left and in the right place; "" while a place is free.</summary>
    string pollenIdOne = "", pollenIdTwo = "";

    TplGardenHybridizationFormula? Formula =>
        IsPair ? moduleTpl.GetGardenHybridizationFormulaIdByPollenIds(pollenIdOne, pollenIdTwo) : null;

    bool IsPair => pollenIdOne != "" && pollenIdTwo != "";

    void WireHybrid()
    {
        img_pollen_l.Node.OnTap(() => Free(pollenIdOne, () => pollenIdOne = ""));
        img_pollen_r.Node.OnTap(() => Free(pollenIdTwo, () => pollenIdTwo = ""));
        btn_compose.OnTap(Compose);
    }

    void Free(string pollen, Action take)
    {
        if (pollen == "") moduleView.ShowStaticTipsWithId("ui.garden.pollen.tips.unavailable");
        take();
        RefreshHybrid();
    }

    int PlacesOf(string pollen) => (pollen == pollenIdOne ? 1 : 0) + (pollen == pollenIdTwo ? 1 : 0);

    void AddPollen(string pollen)
    {
        int before = PlacesOf(pollen);
        if (pollenIdOne == "") pollenIdOne = pollen;
        else if (pollenIdTwo == "") pollenIdTwo = pollen;
        RefreshHybrid();
        if (PlacesOf(pollen) > before) return;
        // Both places are taken, or there is no more of it: what lies there shows why.
        if (pollenIdOne != "") img_pollen_l.Node.Pulse();
        if (pollenIdTwo != "") img_pollen_r.Node.Pulse();
    }

    void TakeBack(string pollen)
    {
        if (pollenIdTwo == pollen) pollenIdTwo = "";
        else if (pollenIdOne == pollen) pollenIdOne = "";
        RefreshHybrid();
    }

    public void ClearHybrid() => pollenIdOne = pollenIdTwo = "";

    /// <summary>Shows both places and the seed. Pollen that is no longer in the bag leaves its place.</summary>
    public void RefreshHybrid()
    {
        if (PlacesOf(pollenIdTwo) > moduleItem.GetItemCount(pollenIdTwo)) pollenIdTwo = "";
        if (PlacesOf(pollenIdOne) > moduleItem.GetItemCount(pollenIdOne)) pollenIdOne = "";
        img_pollen_l.SetTexture(IconOf(pollenIdOne));
        img_pollen_r.SetTexture(IconOf(pollenIdTwo));
        var seed = Formula is { } formula ? moduleTpl.GetGardenSeedTpl(formula.seedId) : null;
        img_seed_m.SetTexture(seed?.icon);
        img_seed_m.Node.Parent!.SetActive(seed is not null);
        btn_compose.Grey(seed is null);
        Fill();
    }

    static string[]? IconOf(string pollen) => moduleTpl.GetItemTpl(pollen)?.icon;

    /// <summary>Breeds the seed. Notes first what will fly, as the pollen is gone before the answer arrives.</summary>
    async Task Compose()
    {
        if (Formula is not { } formula)
        {
            moduleView.ShowStaticTipsWithId(IsPair ? "ui.garden.pollen.tips.nothing" : "ui.garden.pollen.tips.unavailable");
            return;
        }
        var left = IconOf(pollenIdOne);
        var right = IconOf(pollenIdTwo);
        var seed = moduleTpl.GetGardenSeedTpl(formula.seedId)?.icon;
        btn_compose.Grey(true);
        bool isSeed = await Here(moduleGarden.GetHybridSeed(formula.id));
        if (isSeed)
        {
            SoundManager.Instance.PlayEffect("discover");
            UIItemAnimationManager.Instance.PlayHybridAnim(left, img_pollen_l.Node.Position, right, img_pollen_r.Node.Position, seed,
                hybrid_pos.Position, storage_pos.Position);
        }
        RefreshHybrid(); // another try is welcome
    }
}
