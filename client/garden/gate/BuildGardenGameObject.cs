/*
 * Runs the gate to the garden, with a badge for what waits behind it and a tap that leads in. Init
 * shows the badge and subscribes to the events; after that, events, the end of editing and a check
 * every second lead to RefreshHudDisplay, which passes News on to HudGardenEntry.Refresh. The
 * badge remembers what it shows in curShowType, and UpdatePerSecond reads that to decide whether
 * to look again. On somebody else's map there is neither badge nor subscription: the model takes
 * the host's look, and a tap asks whether to visit the host's garden.
 */
namespace Town;

/// <summary>The gate to the garden.
/// A badge shows one thing that waits there: the weekly reward, brambles, or a tea that is ready.</summary>
[ForBuildings(BuildType.Garden)]
public sealed class BuildGardenGameObject : BuildGameObject
{
    readonly PooledHud hud_garden_entry_tips = new("hud_garden_entry_tips");

    string BuildingId => $"{GetConfigID()}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // Nothing below runs on a visit, so the badge's Piece may be missing in any other method
        // and is reached with ?. there.
        if (moduleOtherUser.Viewing) return;
        hud_garden_entry_tips.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            // A refresh that comes before the piece exists does nothing, so the badge is filled in
            // here, once it is there.
            RefreshHudDisplay();
        });
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_ENTRY_TIPS_UPDATE, RefreshHudDisplay);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, RefreshModel);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_PREVIEW, TryOn);
    }

    // ---- the badge

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        if (IsEditing(editEnd)) hud_garden_entry_tips.Piece?.SetActive(false);
        else RefreshHudDisplay();
    }

    /// <summary>Looks for news every second, as the server doesn't report when a cup of tea is ready.</summary>
    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        // Only an empty badge is checked, so this fills it but never swaps a picture that is
        // already up. A reward that Refresh turned down for want of garden data is tried again the
        // next second. The way through RefreshTips keeps the badge hidden during editing.
        if (!moduleOtherUser.Viewing && hud_garden_entry_tips.Piece?.Get<HudGardenEntry>() is { curShowType: HudGardenEntry.ShowType.None }
                && News != HudGardenEntry.ShowType.None)
            RefreshTips(false);
    }

    public void RefreshHudDisplay() => hud_garden_entry_tips.Piece?.Get<HudGardenEntry>()?.Refresh(News);

    /// <summary>
    /// The rank is reward, bramble, reagent, whatever the order of the statuses: a reward returns
    /// at once, a bramble overwrites, and a reagent only fills an empty place. A ready reagent
    /// followed by a bramble thus gives Bramble.
    /// </summary>
    static HudGardenEntry.ShowType News
    {
        get
        {
            int now = Now;
            var news = HudGardenEntry.ShowType.None;
            foreach (var status in moduleGarden.GetStatus())
                switch (status.type)
                {
                    case "rewardChest" when status.value != 0: return HudGardenEntry.ShowType.Reward;
                    case "bramble" when status.value != 0: news = HudGardenEntry.ShowType.Bramble; break;
                    // The value is the time at which the tea is ready, and 0 means that there is
                    // none. With a clock of 100, a value of 90 counts and 110 doesn't yet.
                    case "reagent" when status.value != 0 && status.value <= now && news == HudGardenEntry.ShowType.None:
                        news = HudGardenEntry.ShowType.Reagent;
                        break;
                }
            return news;
        }
    }

    // ---- looks

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        if (moduleOtherUser.Viewing) RefreshModel();
        RefreshHudDisplay();
    }

    void RefreshModel()
    {
        string host = moduleOtherUser.HostsLook(BuildingId);
        // Without a look from the host, the building's own resource name is used as it is. The
        // style is added only to a host's look, so that "gate" in style 2 becomes "gate_style2".
        SetModelName(host == "" ? m_data.GetResName() : host + Style);
    }

    string Style => GetStyle() == 0 ? "" : $"_style{GetStyle()}";

    void TryOn(string name, params object?[] param)
    {
        // The first parameter is the look and the second the building. Too few parameters, another
        // building's id or a look without a row leave the model alone.
        if (param is not [string look, string building, ..] || building != BuildingId
                || moduleTpl.GetMapBuildingAppearanceTpl(look) is not { } row)
            return;
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
        // Only the model changes and nothing is stored, so the next RefreshModel puts another name
        // in its place.
        SetModelName(row.resName + Style);
    }

    // ---- taps

    public override bool HasLooks => true;

    public override bool AnswersVisitors => true;

    /// <summary>
    /// The order of the cases matters: a visitor is asked first, an unfinished building keeps the
    /// base behaviour, and only then does the level count. With an unlockLevel of 12, level 11 gets
    /// the hint and level 12 the window. If the map has no row, there is no limit.
    /// </summary>
    public override void OnClick()
    {
        if (moduleOtherUser.Viewing) AskToVisit();
        else if (!m_data.IsFinished) base.OnClick();
        else if (moduleTpl.GetMapTpl(moduleTpl.GetGardenMapId()) is { unlockLevel: var level } && moduleUser.GetLevel() < level)
            Tell(UtilsFunc.I18n("tips.levellimited", level), "tips.levellimited");
        else GardenEntryView.Show(BuildingId);
    }

    static void AskToVisit()
    {
        // The id is taken before the question is put, so the answer leads to the host who was
        // being viewed at that time.
        if (moduleOtherUser.account?.gId is not { } host) return;
        ConfirmView.Show(UtilsFunc.I18n("ui.garden.entry.btn.go"), UtilsFunc.I18n("ui.rift.garden.confirm"),
            btnOK: UtilsFunc.I18n("ui.garden.entry.btn.go"), btnCancel: UtilsFunc.I18n("ui.time.not"),
            tex_info: moduleTpl.GetMapTpl(moduleTpl.GetGardenMapId())?.icon, funcOK: () =>
            {
                GUIManager.Instance.HideLayout(LayoutType.ChapterView);
                moduleOtherUser.ViewHomeMap(host, null, isGarden: true);
            });
    }
}

/// <summary>The badge at the gate, with one thing that waits in the garden.</summary>
public sealed class HudGardenEntry : hud_base
{
    public enum ShowType { None, Reward, Bramble, Reagent }

    public Image imageReward;
    public Node imageBramble, imageReagent;

    public ShowType curShowType { get; private set; }

    public void Refresh(ShowType type)
    {
        var garden = moduleGarden.GetBaseData();
        // The picture of the chest depends on the garden's level, so a reward without base data
        // becomes None and hides the badge. The garden! further down relies on this.
        curShowType = type == ShowType.Reward && garden is null ? ShowType.None : type;
        Node.SetActive(curShowType != ShowType.None);
        imageReward.Node.SetActive(curShowType == ShowType.Reward);
        imageBramble.SetActive(curShowType == ShowType.Bramble);
        imageReagent.SetActive(curShowType == ShowType.Reagent);
        if (curShowType == ShowType.Reward) imageReward.SetTexture(moduleTpl.GetGardenPrestigeLevelTpl(garden!.level)?.chestIcon);
    }
}
