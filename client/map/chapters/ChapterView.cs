/*
 * Shows buttons for home, limited and event maps, and a grid with a page for each chapter. OnShow
 * subscribes to events, reads the chapters and fills the window; InitView fills it again on later
 * events. The current chapter is held both as an id and as an index into chapter_ids, and
 * SetCurChapterId keeps these two, the arrows and the title in step. GotoMap selects a chapter,
 * redraws, scrolls if needed, and then lets _RealGotoMap find the button and point the finger at
 * it.
 */
namespace Town;

/// <summary>All places that one can go to: home and events above, below them a page for each chapter.</summary>
public sealed class ChapterView : LayoutBase
{
    const float AT_ONCE = 1000;

    public Node btn_help, canvasChapter, canvasStatic;
    public ChapterPageRift canvasRift;
    public Node mask, btn_close, LeftBtn, RightBtn, obj_adventurer, adv_reward_sign;
    public Text lbl_title, lbl_adv_level, lbl_adv_schedule;
    public Slider slider_adv;
    public MapUIItem btn_home, btn_limited;
    public MapUIItem[] btn_activity_list = [];
    public GridView gv_chapter;
    public ChapterItemTabs canvasTab;

    /// <summary>
    /// An index of -1 means that the current chapter isn't in chapter_ids, which is also what
    /// IndexOf gives.
    /// </summary>
    int cur_chapter_id, cur_chapter_index = -1, home_map_id;
    List<int> chapter_ids = [], activityMapList = [];

    public static void Show(Action<ChapterView>? opened = null) => Open(opened);

    protected override void OnCreated()
    {
        // The tabs work on nodes of this window, so they get them here, before OnShow calls
        // OnTabsShow.
        canvasTab.btn_help = btn_help;
        canvasTab.canvasChapter = canvasChapter;
        canvasTab.canvasStatic = canvasStatic;
        canvasTab.canvasRift = canvasRift;
        btn_help.OnTap(static () => HelpItemView.Show("ui.chapterview.help", ""));
        obj_adventurer.OnTap(AdventureView.Show);
        LeftBtn.OnTap(() => SetChapterItemMove(-1));
        RightBtn.OnTap(() => SetChapterItemMove(1));
    }

    public override void OnShow()
    {
        Listen(EventConfig.CLEAR_FINGER_ANI, ClearFingerAni);
        Listen(moduleAchievement, ModuleAchievement.EVENT_ADVENTURER_UPDATE, RefreshAdventureData);
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, RefreshMapView);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BASE_UPDATE, RefreshMapView);

        home_map_id = moduleTpl.GetHomeMapId().ToInt();
        chapter_ids = MapChapterDataManager.Instance.GetChapterNormalIDs();
        gv_chapter.onEndDragCenter = index =>
        {
            // The player has already dragged the grid here, so only the selection follows and
            // nothing scrolls.
            if (index >= 0 && index < chapter_ids.Count) SetCurChapterId(chapter_ids[index]);
        };
        // Needs chapter_ids, and has to come before InitView, which scrolls to the index set here.
        SetCurChapterId(MapChapterDataManager.Instance.GetCurChapterID());
        InitView();
        RefreshAdventureData("");
        canvasTab.OnTabsShow();
    }

    public override void OnHide()
    {
        GuideArrow.Hide();
        canvasTab.OnTabsHide();
    }

    public void RefreshMapView(string eventName, params object?[] args) => InitView();

    void InitView()
    {
        btn_home.SetData(home_map_id);
        int limited = MapChapterDataManager.Instance.GetCurLimitedMapId();
        btn_limited.Node.SetActive(limited != 0);
        if (limited != 0) btn_limited.SetData(limited);
        // Kept in the order of the buttons, since CellOf turns a map's index in this list into a
        // button.
        activityMapList = EventMaps();
        btn_activity_list.Show(activityMapList, static (cell, map) => cell.SetData(map));
        gv_chapter.Show<MapChapterUIItem>(chapter_ids.Count, (page, index) => page.SetData(chapter_ids[index]));
        // A step of 0 puts the refilled grid back on the current chapter; at index -1 it does
        // nothing.
        SetChapterItemMove(0);
    }

    /// <summary>Open and announced event maps: the way to the guild mine first, then what ends first.</summary>
    static List<int> EventMaps()
    {
        List<int> maps = [.. moduleMap.curEventMapId.Select(static id => id.ToInt()), .. moduleActivity.GetNotOpenMapID() ?? []];
        if (moduleMap.curNPCLimitMapId.ToInt() is > 0 and var guest) maps.Add(guest);
        if (moduleMaze.GetStatus() == ActivityState.RUNNING && moduleMaze.GetMapId() is { Length: > 0 } maze) maps.Add(maze.ToInt());
        if (moduleGuildMine.GetGuildMineEntryMapId() is not 0 and var entry) maps.Add(entry);
        // False sorts before true, hence the negation to put the entry first. A map without a
        // schedule counts as ending last. Ends of 900, none and 500 plus the entry give: entry,
        // 500, 900, none. Distinct keeps a map named by two sources from getting two buttons.
        return [.. maps.Distinct().OrderBy(static id => !IsGuildMineEntry(id))
            .ThenBy(static id => moduleActivity.GetOperationSchedeleDataByMapID(id)?.endTime ?? int.MaxValue)];
    }

    static bool IsGuildMineEntry(int mapId) => moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER };

    // ---- from chapter to chapter

    void SetCurChapterId(int id)
    {
        cur_chapter_id = id;
        cur_chapter_index = chapter_ids.IndexOf(id);
        // With three chapters, index 0 hides the left arrow and index 2 the right one. At -1 only
        // the right one shows, and a step from there leads to index 0.
        LeftBtn.SetActive(cur_chapter_index > 0);
        RightBtn.SetActive(cur_chapter_index < chapter_ids.Count - 1);
        if (moduleTpl.GetChapterTpl(id) is { } chapter) lbl_title.Value = UtilsFunc.I18n(chapter.nameId);
    }

    public void SetChapterItemMove(int offset)
    {
        int target = cur_chapter_index + offset;
        if (target < 0 || target >= chapter_ids.Count) return;
        SetCurChapterId(chapter_ids[target]);
        gv_chapter.MoveToItemPos(target, tween: false, speed: AT_ONCE);
    }

    /// <summary>Turns to a chapter and points at one of its maps.</summary>
    /// <param name="autoHide">Whether the finger disappears with the next tap.</param>
    public void GotoMap(int chapterId, int mapId, bool autoHide)
    {
        // Read before SetCurChapterId overwrites it; it tells below whether the finger has to wait
        // for the grid.
        int before = cur_chapter_id;
        SetCurChapterId(chapterId);
        InitView();
        canvasTab.SwitchTab(ChapterItemTabs.TabType.Chapter);
        string main = moduleTpl.GetMainMapId($"{mapId}");
        TaskDataManager.Instance.PointedMap = main.ToInt();
        // The place among the chapter's maps, which is also the place of the button on its page.
        // It is -1 for a map outside the chapter, such as an event map, and CellOf copes with
        // that.
        int slot = moduleTpl.GetChapterTpl(chapterId) is { } chapter ? Array.IndexOf(chapter.mapIds, main) : 0;
        // The finger's place is measured from the button, so on a change of chapter it is worked
        // out only when the grid has arrived.
        if (chapterId != before && cur_chapter_index >= 0)
            gv_chapter.MoveToItemPos(cur_chapter_index, tween: true, () => _RealGotoMap(slot, mapId, autoHide), AT_ONCE);
        else _RealGotoMap(slot, mapId, autoHide);
    }

    void _RealGotoMap(int slot, int mapId, bool autoHide)
    {
        int main = moduleTpl.GetMainMapId($"{mapId}").ToInt();
        if (main != mapId) moduleTask.fingerAniMapId = mapId; // from the main map the finger leads on
        if (CellOf(main, slot) is not { } cell) return;
        const float INWARDS = 36; // it lies on the picture, and leaves the title free
        var middle = GUIManager.Instance.ugui_cache_root!.ToLocal(cell.Node.Position);
        // CopySign moves the finger sideways away from the root's origin, on the side where the
        // button lies. For a button at x -200 with a height of 200, x becomes -236 and y grows by
        // 100 - 36 = 64.
        GuideArrow.Show(middle + new Vector3(MathF.CopySign(INWARDS, middle.X), cell.Node.Rect.Size.Y / 2 - INWARDS, 0), autoHide,
            needOffset: false, this);
    }

    /// <summary>
    /// The limited, event and home buttons are tried before the slot is looked at, because their
    /// maps may have slot -1. Null means that no finger is shown; a missing button or page falls
    /// back to home.
    /// </summary>
    MapUIItem? CellOf(int main, int slot)
    {
        if (main == MapChapterDataManager.Instance.GetCurLimitedMapId()) return btn_limited;
        if (activityMapList.IndexOf(main) is >= 0 and var index) return btn_activity_list.ElementAtOrDefault(index) ?? btn_home;
        if (main == home_map_id) return btn_home;
        if (slot < 0) return null;
        // Found by the chapter that a page was last filled with, not by its position among the
        // grid's children.
        var shown = gv_chapter.Node.All<MapChapterUIItem>().Find(page => page.chapter_id == cur_chapter_id);
        return shown?.map_ui_item.ElementAtOrDefault(slot) ?? btn_home;
    }

    public void ClearFingerAni(object?[] args) => GuideArrow.Hide();

    // ---- the adventurer

    public void RefreshAdventureData(string eventName, params object?[] args)
    {
        int level = moduleAchievement.GetAdvLevelData().level;
        int exp = moduleAchievement.GetAdvLevelData().exp;
        // The cast avoids whole-number division, and Max avoids division by zero. With 30 of 120
        // points the share is 0.25: the slider gets 0.25 and the label 25.
        float share = exp / (float)Math.Max(moduleTpl.GetCurrLevelMaxScore(level), 1);
        lbl_adv_level.Value = $"{level}";
        lbl_adv_schedule.Value = UtilsFunc.Percent(share * 100, "0.#");
        slider_adv.Value = share;
        adv_reward_sign.SetActive(moduleAchievement.GetHasAdvReward());
    }
}

/// <summary>The page of a chapter: its picture, and its maps where they lie.</summary>
public sealed class MapChapterUIItem : Component
{
    public Picture tex_chapter_bg;
    public MapUIItem[] map_ui_item = [];
    [NonSerialized] public int chapter_id;

    public void SetData(int chapterId)
    {
        // Set even if the chapter has no row, so that CellOf can still find the page.
        chapter_id = chapterId;
        if (moduleTpl.GetChapterTpl(chapterId) is not { } chapter) return;
        tex_chapter_bg.SetTexture(chapter.icon);
        // Button i stands for mapIds[i]; GotoMap's slot relies on this order.
        map_ui_item.Show(chapter.mapIds.Length, (cell, i) => cell.SetData(chapter.mapIds[i].ToInt()));
    }
}
