/*
 * Edits a copy of the player's star plate on pages for gems, backgrounds and upgrades. Show checks
 * that editing is possible, then Init copies the saved plate and SetData picks the page. Choices
 * change only cachedPlate; SaveChanges compares it with the module's plate and sends what differs,
 * on a page change and when the window hides. Upgrades go to the module at once. Events of the
 * module and the bag lead back to Refresh, which draws the current page alone. The grids fill
 * their cells from _curIds, and taps on cells come back to ChooseGem or ChooseSky.
 */
namespace Town;

/// <summary>Lets the player choose the gems for the star plate's three slots and the background behind them, and upgrade gems.</summary>
public sealed class DreamStarPlateSetView : LayoutBase
{
    /// <summary>The pages.</summary>
    const int GEMS = QMConfig.DREAMSTARPLATE_PAGE_EDITGEM, SKIES = QMConfig.DREAMSTARPLATE_PAGE_EDITPLATE,
        POLISH = QMConfig.DREAMSTARPLATE_PAGE_UPGRADEGEM;

    /// <summary>What can be chosen to be filled besides the slots: the sky, or nothing.</summary>
    const int SKY = QMConfig.DREAMSTARPLATE_PARTPOS_BG, NOTHING = -1;

    public Node mask, btnClose;
    public ToggleTag[] toggles;
    public GridView gvGems, gvPlates, gvUpgradeGems;
    public DreamStarPlateItem editgem_plate, editplate_plate;

    /// <summary>What the gem in each slot does.</summary>
    public CommonItem[] buffs;
    public Text txt_count;

    /// <summary>The plate as the player wants it. It is saved with the next page, and when the window closes.</summary>
    RespDreamStarPlate.Plate cachedPlate = new();

    /// <summary>The saved plate from which that was made.</summary>
    string _copied = "";
    /// <summary>
    /// _curPos is a slot from 0 on the gem page, SKY on the page of backgrounds and NOTHING on that
    /// for upgrades; ChooseGem uses it as an index.
    /// </summary>
    int _curPage, _curPos = NOTHING;
    List<string> _curIds = [];

    public static void Show(int page)
    {
        if (!moduleDreamStarPlate.IsUnlocked()) moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.none");
        else if (!moduleDreamStarPlate.CanEdit()) moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.inmap");
        else Open<DreamStarPlateSetView>(view => view.Init(page));
    }

    protected override void OnCreated()
    {
        for (int page = 0; page < toggles.Length; page++)
        {
            // Each handler needs its own copy: the loop variable is shared, and after the loop it
            // would equal toggles.Length for every tap.
            int at = page;
            toggles[page].unselect.OnTap(() => SetData(at));
            toggles[page].NewFlag?.OnTap(() => SetData(at));
        }
        for (int slot = 0; slot < editgem_plate.imgGems.Length; slot++)
        {
            int at = slot;
            editgem_plate.imgGems[slot].Node.OnTap(() => SetPos(at));
        }
        editgem_plate.EnableLevelTips();
        editplate_plate.EnableLevelTips();
    }

    public override void OnShow()
    {
        Listen(moduleDreamStarPlate, ModuleDreamStarPlate.EVENT_PLATE_UPDATE, () =>
        {
            // Other news, such as a polished gem, leaves what the player has chosen since.
            if (Json.Write(moduleDreamStarPlate.GetCurPlateData()!) != _copied) RefreshCachedPlate();
            Refresh();
        });
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    public override void OnHide() => SaveChanges();

    /// <summary>
    /// The copy must come first, because SetData saves: an old or empty cachedPlate would otherwise
    /// be sent as if the player had chosen it.
    /// </summary>
    void Init(int page)
    {
        RefreshCachedPlate();
        SetData(page);
    }

    void RefreshCachedPlate()
    {
        if (moduleDreamStarPlate.GetCurPlateData() is not { } plate) return;
        // gemIds gets an array of its own, since ChooseGem writes into it. Were it shared, the
        // saved plate would change along with it and SaveChanges would find no difference. The
        // gems' levels aren't copied; with isSelf the icons take them from the module.
        cachedPlate = new() { level = plate.level, background = plate.background, gemIds = [.. plate.gemIds] };
        _copied = Json.Write(plate);
    }

    /// <summary>
    /// Sends gems and background separately, and only if they differ, so a page change without a
    /// choice costs no request. The module changes its own plate before it asks the server; if that
    /// refuses, the plate is loaded again and the event lets an open window copy it anew.
    /// </summary>
    void SaveChanges()
    {
        if (moduleDreamStarPlate.GetCurPlateData() is not { } plate) return;
        if (!cachedPlate.gemIds.SequenceEqual(plate.gemIds)) moduleDreamStarPlate.UpdateDreamStarPlateGems(cachedPlate.gemIds).Forget();
        if (cachedPlate.background != plate.background)
            moduleDreamStarPlate.UpdateDreamStarPlateBackground(cachedPlate.background).Forget();
    }

    void SetData(int page)
    {
        // The page changes before the save, so a redraw that the save's event brings already draws
        // the new page.
        _curPage = page;
        SaveChanges();
        for (int i = 0; i < toggles.Length; i++)
        {
            toggles[i].Show(i == page);
            toggles[i].obj.SetActive(i == page);
        }
        SetPos(page switch { GEMS => 0, SKIES => SKY, _ => NOTHING });
    }

    void SetPos(int pos)
    {
        _curPos = pos;
        Refresh();
    }

    void Refresh()
    {
        if (moduleDreamStarPlate.GetCurPlateData() is null) return; // another login is under way
        toggles[SKIES].NewFlag?.SetActive(_curPage != SKIES && moduleDreamStarPlate.HasNewBackgrounds());
        toggles[POLISH].NewFlag?.SetActive(_curPage != POLISH && moduleDreamStarPlate.CanUpgradeAnyGems());
        switch (_curPage)
        {
            case GEMS: ShowGems(); break;
            case SKIES: ShowSkies(); break;
            default: ShowPolish(); break;
        }
    }

    void ShowGems()
    {
        editgem_plate.Show(cachedPlate, isSelf: true);
        editgem_plate.SetSelection(_curPos);
        for (int slot = 0; slot < buffs.Length; slot++)
        {
            string gem = cachedPlate.gemIds[slot];
            // An empty slot, or a gem without a row for its level, leaves level null and shows the
            // text for an inactive slot.
            var level = gem == "" ? null : moduleTpl.GetDreamStarPlateGemLevelTpl(gem, moduleDreamStarPlate.GetGemLevel(gem));
            buffs[slot].SetData(level?.icon, "", level is null ? "ui.dreamstarplate.text.inactive" : "");
            if (level is not null) buffs[slot].item_name!.Value = DreamStarPlateUpgradeItem.HelpOf(level);
        }
        // False sorts before true, so owned gems lead: an owned gem with sort 5 stands before a
        // locked one with sort 1.
        _curIds = [.. moduleTpl.GetDreamStarPlateGemTplIds()
            .OrderBy(static id => moduleDreamStarPlate.GetGemData(id) is null).ThenBy(SortOfGem)];
        gvGems.Show<DreamStarPlateSetItem>(_curIds.Count, (cell, index) =>
        {
            // Held in a local, so a tap still means the gem drawn here after _curIds has been
            // replaced.
            string id = _curIds[index];
            cell.ShowGem(id, cachedPlate.gemIds.Contains(id));
            cell.Node.OnTap(() => ChooseGem(id));
        });
    }

    void ShowSkies()
    {
        editplate_plate.Show(cachedPlate, isSelf: true);
        txt_count.Value = UtilsFunc.I18n("ui.youhave.title", moduleDreamStarPlate.GetBackgroundCount());
        _curIds = [.. moduleTpl.GetDreamStarPlateBackgroundTplIds().OrderBy(static id => moduleDreamStarPlate.GetBackgroundData(id) is null)
            .ThenBy(static id => moduleTpl.GetDreamStarPlateBackgroundTpl(id)!.sort)];
        gvPlates.Show<DreamStarPlateSetItem>(_curIds.Count, (cell, index) =>
        {
            string id = _curIds[index];
            cell.ShowSky(id, cachedPlate.background == id);
            cell.Node.OnTap(() => ChooseSky(id));
        });
    }

    void ShowPolish()
    {
        // The groups follow the numbers of the DREAMSTARPLATE_GEMSTATUS constants, so changing
        // those numbers reorders this page.
        _curIds = [.. moduleTpl.GetDreamStarPlateGemTplIds().OrderBy(moduleDreamStarPlate.GetGemStatus).ThenBy(SortOfGem)];
        gvUpgradeGems.Show<DreamStarPlateUpgradeItem>(_curIds.Count, (cell, index) => cell.SetData(_curIds[index]));
    }

    static int SortOfGem(string id) => moduleTpl.GetDreamStarPlateGemTpl(id)!.sort;

    /// <summary>Puts a gem into the chosen slot. One from another slot changes places; one that is there already comes out.</summary>
    void ChooseGem(string id)
    {
        if (moduleDreamStarPlate.GetGemData(id) is null)
        {
            moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.gemlocked");
            return;
        }
        if (!moduleDreamStarPlate.CanEdit())
        {
            moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.inmap");
            return;
        }
        string[] slots = cachedPlate.gemIds;
        int other = Array.IndexOf(slots, id);
        // With slots A, B, empty and the first one chosen: A comes out and leaves empty, B, empty;
        // B changes places to give B, A, empty; C replaces A. So choosing never puts a gem into
        // two slots.
        if (other == _curPos) slots[_curPos] = "";
        else
        {
            if (other >= 0) slots[other] = slots[_curPos];
            slots[_curPos] = id;
        }
        Refresh();
    }

    void ChooseSky(string id)
    {
        if (moduleDreamStarPlate.GetBackgroundData(id) is null)
        {
            moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.bglocked");
            return;
        }
        // This raises the module's event but leaves the plate itself as it was, so the listener
        // keeps what has been chosen.
        moduleDreamStarPlate.RemoveBackgroundNewSign(id);
        cachedPlate.background = id;
        Refresh();
    }
}

/// <summary>A gem or a background to choose.</summary>
public sealed class DreamStarPlateSetItem : Component
{
    public Image icon;
    public Node newIcon, selectIcon, inuseIcon;
    public Text txtLevel;

    public void ShowGem(string id, bool isUsed)
    {
        int level = moduleDreamStarPlate.GetGemLevel(id);
        var tpl = moduleTpl.GetDreamStarPlateGemTpl(id)!;
        Show(moduleDreamStarPlate.GetGemIcon(id), tpl.nameId, tpl.desc, level > 0, isUsed, isNew: false);
        txtLevel.Value = UtilsFunc.I18n("ui.dreamstarplate.text.gemlevel", level);
    }

    public void ShowSky(string id, bool isUsed)
    {
        var tpl = moduleTpl.GetDreamStarPlateBackgroundTpl(id)!;
        var sky = moduleDreamStarPlate.GetBackgroundData(id);
        // Without data the background isn't owned and is drawn grey. The sign for new ones also
        // stays off on the background in use.
        Show(tpl.icon, tpl.nameId, tpl.desc, sky is not null, isUsed, isNew: sky is { isNew: true } && !isUsed);
        txtLevel.Value = UtilsFunc.I18n(tpl.nameId);
    }

    /// <summary>Draws a gem or a background. A long press says what it is.</summary>
    void Show(string[]? picture, string nameId, string desc, bool isOwned, bool isUsed, bool isNew)
    {
        icon.SetTexture(picture);
        icon.SetGreyColor(!isOwned);
        selectIcon.SetActive(isUsed);
        inuseIcon.SetActive(isUsed);
        newIcon.SetActive(isNew);
        moduleView.BindCommonTips(Node, UtilsFunc.I18n(nameId), UtilsFunc.I18n(desc), held: true);
    }
}
