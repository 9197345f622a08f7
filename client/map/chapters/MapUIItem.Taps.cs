/*
 * Decides for a tapped place whether the player goes there, is asked first, or gets a tip. OnClick
 * clears guides that point elsewhere, then picks a handler by the type of the row. The handlers
 * test schedule, level and map record in turn, and the first test that matches gives the answer.
 * The way into the tapped map is Switch, which leaves the last check to MapChapterDataManager;
 * only the maze is entered through its own module.
 */
namespace Town;

// A tap leads there, or says why not.
public sealed partial class MapUIItem
{
    /// <summary>
    /// Decides the lock picture and whether OnClick forgets other maps. An end time counts just for
    /// normal maps, where a Timestamp of 0 means that there is none. Limited maps, events and the
    /// maze are tested for level and start at most, so their handlers have to check the end
    /// themselves.
    /// </summary>
    public bool IsUnlocked()
    {
        if (PlayerDataManager.Instance.Player is null || Row is not { } row) return false;
        return row.type switch
        {
            QMConfig.MAP_TYPE_NORMAL when IsOpen && Info is { Timestamp: not 0 and var end } && end < Now => false,
            QMConfig.MAP_TYPE_LIMIT => PlayerLevel >= row.unlockLevel,
            QMConfig.MAP_TYPE_EVENT =>
                PlayerLevel >= row.unlockLevel && ModuleMap.ScheduleOf(row) is { } schedule && schedule.startTime <= Now,
            QMConfig.MAP_TYPE_MAZE =>
                moduleMaze.GetScheduleInfo() is { } maze && maze.startTime <= Now && PlayerLevel >= maze.actTpl?.minLevel,
            _ => IsOpen
        };
    }

    bool IsOpen => MapChapterDataManager.Instance.GetMapStatusByID(_map_id) == QMConfig.MAP_STATUS_UNLOCK;

    void OnClick()
    {
        if (Row is not { } row) return;
        if (row.type != QMConfig.MAP_TYPE_HOME && moduleTask.isNeedChapterAni) moduleTask.SetHasNeedChapterAni(false);
        // Guides to other maps go even when this place turns out to be locked; those to this map
        // stay.
        TaskDataManager.Instance.task_guide_list.RemoveAll(guide => guide.target_map_id != _map_id);
        if (IsUnlocked()) TaskDataManager.Instance.ForgetOtherMaps(_map_id);
        switch (row.type)
        {
            case QMConfig.MAP_TYPE_HOME: Switch(_map_id); break;
            case QMConfig.MAP_TYPE_NORMAL: GoToChapterMap(row); break;
            case QMConfig.MAP_TYPE_LIMIT: GoToLimitedMap(row); break;
            case QMConfig.MAP_TYPE_EVENT: GoToEvent(row); break;
            case QMConfig.MAP_TYPE_MAZE: GoToMaze(); break;
            case QMConfig.MAP_TYPE_GUILDMINE_ENTER: GoToGuildMine(row); break;
        }
    }

    /// <summary>
    /// Hides the chapter window even when the request is refused with a tip or the player is
    /// already there.
    /// </summary>
    static void Switch(int mapId)
    {
        MapChapterDataManager.Instance.RequestSwitchMap(mapId);
        GUIManager.Instance.HideLayout(LayoutType.ChapterView);
    }

    /// <summary>For the answer to a question: the cell may show another place by then, as events come and go.</summary>
    static Action Going(int mapId) => () => Switch(mapId);

    static void Tip(string key, string id, params object[] values) => moduleView.ShowStaticTips(UtilsFunc.I18n(key, values), id);

    static void NotYet() => Tip(CommonTexts.NO_SUCH_MAP, CommonTexts.NO_SUCH_MAP);

    static void Closed() => Tip("ui.mapclose", "ui.mapclose");

    static void ShowLevelTip(int level) => Tip("ui.requires.level", "stage_unlock_level", level);

    /// <summary>
    /// Takes text that is already translated, whereas Tip translates its key itself.
    /// </summary>
    static void Ask(string text, Action go, string yes = "", string no = "") =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), text, tex: true, go, oneBtn: false, yes, no);

    static void AskToGo(string text, Action go) => Ask(text, go, UtilsFunc.I18n("button.goto"), UtilsFunc.I18n("ui.time.not"));

    /// <summary>
    /// Locked and finished maps are dealt with first, so the later cases hold for unlocked ones,
    /// where the map before decides.
    /// </summary>
    void GoToChapterMap(TplMap row)
    {
        int before = moduleMap.GetLastMapId(_map_id);
        switch (MapChapterDataManager.Instance.GetMapStatusByID(_map_id))
        {
            case QMConfig.MAP_STATUS_LOCKED:
                SoundManager.Instance.PlayEffect("cant_use");
                // The button leads to the map before, found as the id minus one: from 104 to 103.
                ConfirmView.Show("", UtilsFunc.I18n("ui.unavailable.2"), tex: false,
                    () => TaskDataManager.Instance.GotoMapID(_map_id - 1), oneBtn: true, UtilsFunc.I18n("button.goto"));
                break;
            case QMConfig.MAP_STATUS_DONE: Tip("map.finish.tips", "map_finish_tips"); break;
            // There is no question when no map comes before or this one has been entered already.
            // The last test also ensures that the next case finds a row for the map before.
            case var _ when before < 1 || Info is { IsEnter: true } || moduleTpl.GetMapTpl(before) is null: Switch(_map_id); break;
            case var _ when TaskDataManager.Instance.IsMapCanEnter(before, out _):
                Ask(UtilsFunc.I18n("ui.closedafter.24", UtilsFunc.I18n(row.nameId), UtilsFunc.I18n(moduleTpl.GetMapTpl(before)!.nameId)),
                    Going(_map_id));
                break;
            default:
                // Asked again for openTask, which the case above discards; the button opens that
                // task.
                TaskDataManager.Instance.IsMapCanEnter(before, out int openTask);
                ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.unavailable.2"), tex: true, () =>
                {
                    GUIManager.Instance.HideLayout(LayoutType.ChapterView);
                    TaskView.Show(openTask, 0);
                }, oneBtn: true, UtilsFunc.I18n("button.goto"));
                break;
        }
    }

    /// <summary>
    /// A missing record counts as not entered. When the time is over but HasClosed is still false,
    /// the player can go after a different question.
    /// </summary>
    void GoToLimitedMap(TplMap row)
    {
        string name = UtilsFunc.I18n(row.nameId);
        if (PlayerLevel < row.unlockLevel) ShowLevelTip(row.unlockLevel);
        else if (MapChapterDataManager.HasClosed(_map_id)) Closed();
        else if (Info is not { IsEnter: true }) AskToGo(UtilsFunc.I18n("ui.sevendays.land", name), Going(_map_id));
        else if (Now < Info.Timestamp) Switch(_map_id);
        else AskToGo(UtilsFunc.I18n("ui.another.chance.collect", name), Going(_map_id));
    }

    /// <summary>
    /// A missing record counts as closed, even while the schedule runs. The time left comes from
    /// the record's Timestamp, not from the schedule.
    /// </summary>
    void GoToEvent(TplMap row)
    {
        if (ModuleMap.ScheduleOf(row) is not { } schedule) Closed();
        else if (Now < schedule.startTime) NotYet();
        else if (PlayerLevel < row.unlockLevel) ShowLevelTip(row.unlockLevel);
        else if (Info is not { } info || Now >= info.Timestamp) Closed();
        else if (info.IsEnter) Switch(_map_id);
        else
            AskToGo(UtilsFunc.I18n("ui.somedays.land", UtilsFunc.I18n(row.nameId), UtilsFunc.formatH2M2S2Timer(info.Timestamp - Now)),
                Going(_map_id));
    }

    /// <summary>
    /// A missing schedule reads as not yet, whereas for events it reads as closed. Without actTpl
    /// the comparison with null is false, so no level tip appears.
    /// </summary>
    static void GoToMaze()
    {
        var schedule = moduleMaze.GetScheduleInfo();
        if (schedule is null || Now < schedule.startTime) NotYet();
        else if (PlayerLevel < schedule.actTpl?.minLevel) ShowLevelTip(schedule.actTpl.minLevel);
        else if (Now < schedule.endTime) moduleMaze.EnterMap();
        else Closed();
    }

    /// <summary>
    /// Only a record with IsEnter false leads to the question; without a record, as after entering,
    /// the status in the base data decides. A player who has joined goes to OpenDream if it is set,
    /// otherwise to this map.
    /// </summary>
    void GoToGuildMine(TplMap row)
    {
        if (ModuleMap.ScheduleOf(row) is not { } season) Closed();
        else if (Now < season.startTime)
        {
            // Players without an opened and joined guild get a tip of their own, as waiting alone
            // won't let them in.
            if (moduleGuild.IsOpened() && moduleGuild.IsJoined()) NotYet();
            else moduleView.ShowStaticTipsWithId("ui.guildmine.addguild.enter");
        }
        else if (PlayerLevel < row.unlockLevel) ShowLevelTip(row.unlockLevel);
        else if (season.endTime <= Now) Closed();
        else if (Info is { IsEnter: false })
            AskToGo(UtilsFunc.I18n("ui.somedays.land", UtilsFunc.I18n(row.nameId), UtilsFunc.formatH2M2S2Timer(season.endTime - Now)),
                Going(_map_id));
        else if (moduleGuildMine.GetBaseData() is { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN })
            Switch(moduleGuildMine.OpenDream?.ToInt() ?? _map_id);
        else moduleView.ShowStaticTipsWithId("ui.guildmine.no.condition");
    }
}
