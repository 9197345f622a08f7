/*
 * Feeds the bomb and compass buttons of the menu. ShowCompass redraws the compass button from what
 * the player owns and from the times that the module reports; ClickBtnCompass leads to the exit at
 * once, gives a hint, or asks and then spends a compass. Both read _baseTpl, which Redraw sets
 * before it calls ShowCompass.
 */
namespace Town;

// Items that the player uses on the way: bombs and the compass.
public sealed partial class GuildMineMenuView
{
    public Node btn_compass, bg_compass_count, effect_compass;
    public Picture icon_compass;
    public Text lbl_compass_count;

    protected override void ShowBombs() =>
        ShowBombs(
            moduleTpl.GetItemTpl(moduleTpl.GetBombTpl(Settings.GuildMineBombTplId)?.costId)?.icon,
            BagDataManager.Instance.GetGuildMineBombCount());

    static void TakeBomb()
    {
        if (!MapManager.Instance.isBombing && !StoryDataManager.Instance.IsCurrentStoryPlaying())
            MapCameraController.instance.PreCreateGuildMineBomb(new(CanvasScalerEx.screenSize / 2, 0));
    }

    /// <summary>
    /// Counts in the mine's own bag only. A null or empty id gives 0, so callers may pass an id
    /// from a missing season.
    /// </summary>
    static int Owned(string? compass) =>
        string.IsNullOrEmpty(compass) ? 0 : moduleItem.GetItemCount(compass, QMConfig.BAG_TYPE_FORCE_GUILDMINE);

    void ShowCompass()
    {
        int times = moduleGuildMine.GetCompassTimes(), old = Owned(_baseTpl?.oldCompassItemId);
        // The new kind wins over the old. With 0 new, 3 old and times at 0, the old icon appears
        // with "3"; a single new one hides that count.
        bool isNew = Owned(_baseTpl?.newCompassItemId) > 0 || times == GuildMineBuffRules.FOREVER;
        btn_compass.SetActive(IsInGuildMine && (isNew || old > 0 || times != 0));
        icon_compass.SetTexture(moduleTpl.GetItemTpl(isNew ? _baseTpl?.newCompassItemId : _baseTpl?.oldCompassItemId)?.icon);
        bg_compass_count.SetActive(!isNew && old > 0);
        lbl_compass_count.Value = $"{old}";
        effect_compass.SetActive(times != 0);
    }

    /// <summary>Shows the way out of the map. Asks before using a compass, and keeps it if the way out is in sight already.</summary>
    void ClickBtnCompass()
    {
        if (moduleGuildMine.GetCompassTimes() != 0) ShowExit();
        else if (MapManager.Instance.GetObjectDataByResourceID(
                QMConfig.BUILDING_ID_GUILDMINE_MAPEXIT, find_in_fog: false, find_fog_first: false) is { mBaseGameObject: not null })
            moduleView.ShowStaticTipsWithId("ui.guildmine.exitbuilding.out");
        else
        {
            bool isNew = Owned(_baseTpl?.newCompassItemId) > 0;
            string compass = (isNew ? _baseTpl?.newCompassItemId : _baseTpl?.oldCompassItemId) ?? "";
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"),
                UtilsFunc.I18n(isNew ? "ui.guildmine.compass.new" : "ui.guildmine.compass.old"), funcOK: () => Use(compass).Forget(),
                tex_info: moduleTpl.GetItemTpl(compass)?.icon);
        }

        static async Task Use(string compass)
        {
            // The bag is counted again because it may have changed while the question was open.
            // The exit is shown only after the call has returned true.
            if (Owned(compass) > 0 && await moduleGuildMine.GuildMineCompass(compass)) ShowExit();
        }
    }

    static void ShowExit() =>
        TaskDataManager.Instance.GotoBuilding(QMConfig.BUILDING_ID_GUILDMINE_MAPEXIT, goto_in_fog: true, go_fog_first: false,
            zoomType: ZoomType.Stay);
}
