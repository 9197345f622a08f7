/*
 * Shows the garden's level, the gate's present look and a row of signs for what waits inside, with
 * buttons to the looks and into the garden. Show opens the window and starts SetData, which draws
 * what is known, loads what is missing and then lets RefreshBase put up the signs. After that,
 * each event redraws its own part. EnterGardenMap is static and needs nothing from the window.
 */
namespace Town;

/// <summary>The window at the gate: the garden's level, what waits there, and the way in.</summary>
public sealed class GardenEntryView : LayoutBase
{
    /// <summary>The width of a sign with its gap, and that of the frame around them.</summary>
    const int SIGN = 84, FRAME = 34;

    public Node mask, btn_close, btn_help, btn_appearance, btn_go, obj_info, obj_empty, obj_arrow;
    public Image img_appearance;
    public Text txt_level;
    public Image[] tips;

    string _buildId = "";

    public override bool HideMainMenu => true;

    public static void Show(string buildId) => Open<GardenEntryView>(view => view.SetData(buildId).Forget());

    public override void OnShow()
    {
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, RefreshBase);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, RefreshAppearance);
        btn_help.OnTap(() => HelpItemView.Show("ui.garden.entry.help"));
        btn_appearance.OnTap(() =>
        {
            Hide();
            GardenEntryAppearanceView.Show(_buildId);
        });
        btn_go.OnTap(() =>
        {
            Hide();
            EnterGardenMap();
        });
    }

    /// <summary>
    /// RefreshAppearance may have started this animation, and it has to end with the window.
    /// </summary>
    public override void OnHide() => btn_appearance.Breathe(false);

    public async Task SetData(string buildId)
    {
        // Signs, empty note and arrow stay hidden until RefreshBase knows which of them apply, so
        // a slow load doesn't look like an empty garden.
        foreach (var part in (Node[])[obj_empty, obj_info, obj_arrow]) part.SetActive(false);
        _buildId = buildId;
        txt_level.Value = $"{moduleGarden.GetBaseData()?.level}";
        RefreshAppearance();
        // The two loads run one after the other, and each is skipped if its data is already there.
        if (moduleGarden.GetBaseData() is null) await moduleView.Load(moduleGarden.GetGardenBaseData());
        if (moduleGarden.GetCultivationFieldDatas() is null) await moduleView.Load(moduleGarden.GetGardenData());
        // The player may have closed the window during the loads.
        if (isShow) RefreshBase();
    }

    public void RefreshBase()
    {
        if (moduleGarden.GetBaseData() is not { } garden) return;
        txt_level.Value = $"{garden.level}";
        string[][] news = [.. Signs().Where(static sign => sign.Waits).Select(static sign => (string[])[sign.Bundle, sign.Picture])];
        // There may be more news than places. As the signs come in order of urgency, the least
        // urgent ones drop out.
        int shown = Math.Min(news.Length, tips.Length);
        tips.Show(shown, (cell, i) => cell.SetTexture(news[i]));
        obj_info.SetActive(news.Length > 0);
        // The frame fits the signs that are shown: three of them make 84 * 3 + 34 = 286.
        obj_info.Rect.Width = SIGN * shown + FRAME;
        obj_empty.SetActive(news.Length == 0);
        obj_arrow.SetActive(true);
    }

    /// <summary>The signs for what may wait in the garden, the most urgent first.</summary>
    static (bool Waits, string Bundle, string Picture)[] Signs() =>
    [
        (moduleGarden.CanClaimReward(), "gardenicon", "item-hamper"),
        (moduleReagent.GetCanCollet(), "gardenicon", "item-tea-growing"),
        (moduleGarden.CanCollectPollen(), "gardenicon", "item-pollen-c"),
        (moduleGarden.HasFairy(), "uiicon", "item-moth"),
        (moduleGarden.HasBramble(), "gardenicon", "item-bramble"),
        (modulePlantTrading.GetHasReward(), "uiicon", "item-moonpenny")
    ];

    void RefreshAppearance()
    {
        var worn = (moduleBuildingAppearance.GetMapBuildingAppearanceList(_buildId) ?? [])
            .Find(static row => moduleBuildingAppearance.GetBuildAppearanceById(row.id) is { isUse: 1 });
        // If no look is in use, the picture stays as it was. A look without a big icon shows its
        // small one.
        if (worn is not null) img_appearance.SetTexture(worn.bigIcon.Length > 0 ? worn.bigIcon : worn.icon);
        btn_appearance.Breathe(moduleBuildingAppearance.GetNewBuildingAppearance(_buildId));
    }

    public static void EnterGardenMap()
    {
        string garden = moduleTpl.GetGardenMapId();
        if (moduleMap.curMapId != garden) moduleMap.SwitchMap(garden, force: false);
    }
}
