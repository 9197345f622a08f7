/*
 * Draws one cell of the chapter window and keeps it up to date. SetData binds the cell to a map
 * id, resets what an earlier place may have left, and starts the animations; Refresh then rewrites
 * the texts in each frame and, for normal maps that aren't unlocked, the lock and the done mark.
 * Row and Info look the map up again on each use, so a changed record shows without another
 * SetData. The half of the class that handles taps supplies IsUnlocked and OnClick.
 */
using System.Collections;

namespace Town;

/// <summary>A place in the chapter window: its picture and name, how long it stays, and whether the player may go there.</summary>
public sealed partial class MapUIItem : Component
{
    const float UNLOCK_TIME = 1.5f, UNLOCK_FALL = 60;
    static readonly Color colorNormal = new(99 / 255f, 54 / 255f, 33 / 255f), colorGreen = new(84 / 255f, 148 / 255f, 1 / 255f);

    public Picture spr_bg, map_icon;
    public Text lbl_name, lbl_left_time;
    public Node? spr_locked, spr_new;
    public Picture spr_unlock;
    public Node spr_done;

    /// <summary>For the contest's map: its ground, and from when until when it is open.</summary>
    public Node spriteSpecial, imageBg2;
    public Text txtTimeStart, txtTimeEnd;

    Routine? _routine;
    /// <summary>
    /// 0 until SetData has run; OnEnabled and Refresh do nothing before that.
    /// </summary>
    int _map_id;

    TplMap? Row => moduleTpl.GetMapTpl(_map_id);

    Player.MapInfo? Info => MapChapterDataManager.Instance.GetMapInfo(_map_id);

    /// <summary>
    /// 0 without a player, so a place that requires level 1 or more stays shut.
    /// </summary>
    static int PlayerLevel => PlayerDataManager.Instance.Player?.Level ?? 0;

    public void SetData(int mapId)
    {
        _map_id = mapId;
        // A date animation still running for an earlier place would go on writing into
        // txtTimeStart.
        _routine?.Stop();
        imageBg2.SetActive(false);
        spriteSpecial.SetActive(false);
        spr_new?.SetActive(false);
        Node.OnTap(OnClick);
        if (Row is not { } row) return;
        map_icon.SetTexture(row.icon);
        Spin();
        // Only normal maps with at least two numbers in pos are placed here; other cells stay
        // where they are.
        if (row is { type: QMConfig.MAP_TYPE_NORMAL, pos: [var x, var y, ..] }) Node.LocalPosition = new(x, y, 0);
        spr_done.SetActive(false);
        // For places that aren't normal maps the lock is set just here; Refresh leaves it alone.
        spr_locked?.SetActive(!IsUnlocked());
        PlayUnlock(moduleMap.CheckMapUnlockAnimate(mapId));
        if (row.type == QMConfig.MAP_TYPE_EVENT && ModuleMap.ScheduleOf(row) is { } schedule) ShowEvent(schedule);
        Refresh();
    }

    protected override void OnEnabled()
    {
        // OnDisabled turned the light off, so it has to be started again.
        if (_map_id != 0) Spin();
    }

    protected override void OnDisabled()
    {
        _routine?.Stop();
        spr_bg.Node.Spin(false);
    }

    protected override void Update() => Refresh();

    void Spin() => spr_bg.Node.Spin(MapManager.CurMapId == _map_id);

    /// <summary>The lock of a place that has just opened fades and falls.</summary>
    void PlayUnlock(bool isNew)
    {
        spr_unlock.Node.SetActive(isNew);
        if (!isNew || spr_locked is null) return;
        // An earlier fall on the same node would otherwise keep moving it against the new one.
        Tweens.Kill(spr_unlock.Node);
        spr_unlock.Color = Color.White;
        spr_unlock.Node.LocalPosition = spr_locked.LocalPosition;
        spr_unlock.Fade(0, UNLOCK_TIME).SetEase(Ease.InCubic);
        spr_unlock.Node.LocalMoveY(spr_locked.LocalPosition.Y - UNLOCK_FALL, UNLOCK_TIME);
    }

    // ---- what it says

    /// <summary>Updates the texts, in every frame because times run down while the window is open.</summary>
    void Refresh()
    {
        if (_map_id == 0 || Row is not { } row) return;
        var (name, time) = Texts(row);
        lbl_name.Value = name;
        lbl_left_time.Node.SetActive(time != "");
        lbl_left_time.Value = time;
        if (imageBg2.ActiveSelf && ModuleMap.ScheduleOf(row)?.startTime <= Now) imageBg2.SetActive(false); // it has opened by now
        if (row.type != QMConfig.MAP_TYPE_NORMAL || MapChapterDataManager.Instance.GetMapStatusByID(_map_id) == QMConfig.MAP_STATUS_UNLOCK)
            return;
        // With 103 as the current main map, 102 gets the done mark and 104 the lock.
        bool isBehind = _map_id < MapChapterDataManager.Instance.GetCurMainMapID();
        spr_done.SetActive(isBehind);
        spr_locked?.SetActive(!isBehind);
    }

    /// <summary>The name and the line below it, which isn't shown if it is empty.</summary>
    (string Name, string Time) Texts(TplMap row)
    {
        string name = UtilsFunc.I18n(row.nameId);
        // 0 without a record, which Left turns into the timeout text.
        int end = Info?.Timestamp ?? 0;
        switch (row.type)
        {
            case QMConfig.MAP_TYPE_NORMAL or QMConfig.MAP_TYPE_NPC_LIMIT:
                return (name,
                    MapChapterDataManager.Instance.GetMapStatusByID(_map_id) == QMConfig.MAP_STATUS_UNLOCK && end > Now ? Left(end) : "");
            // Once the map is entered, the countdown takes the place of the name.
            case QMConfig.MAP_TYPE_LIMIT: return (Info is { IsEnter: true } ? Left(end) : name, "");
            // An event without a schedule ends up in default and shows its name alone.
            case QMConfig.MAP_TYPE_EVENT when ModuleMap.ScheduleOf(row) is { } schedule:
                // A running event counts down to the Timestamp of the map's record, not to the end
                // of the schedule.
                if (schedule.startTime <= Now) return (name, Left(end));
                return (name, IsContest(schedule)
                    ? ""
                    : $"{UtilsFunc.GetDateStringMonth(schedule.startTime)}-{UtilsFunc.GetDateStringMonth(schedule.endTime)}");
            case QMConfig.MAP_TYPE_MAZE: return (moduleMaze.GetActName(), Left(moduleMaze.GetScheduleInfo()?.endTime ?? 0));
            case QMConfig.MAP_TYPE_GUILDMINE_ENTER:
                var season = ModuleMap.ScheduleOf(row);
                // A pending season counts down to its start, any other to its end; no season gives
                // 0 and so the timeout text.
                return (name, Left(season is { status: ActivityState.PENDING } ? season.startTime : season?.endTime ?? 0));
            default: return (name, "");
        }
    }

    static string Left(int end) => end > Now ? UtilsFunc.formatH2M2S2Timer(end - Now) : UtilsFunc.I18n("ui.timeout");

    // ---- the contest of the great building has its dates on the cell

    static bool IsContest(RespCommon.OperationScheduleData schedule) =>
        moduleUnionBuild.GetCurrentUnionBuildId() is { Length: > 0 } building
        && moduleUnionBuild.GetSecondScheculeInfo(building)?.actId == schedule.actId;

    void ShowEvent(RespCommon.OperationScheduleData schedule)
    {
        if (schedule.actTpl?.unionBuildingId is { Length: > 0 } building)
            spr_new?.SetActive(moduleUnionBuild.IsRewardsAvaiable(building));
        if (!IsContest(schedule)) return;
        spriteSpecial.SetActive(true);
        imageBg2.SetActive(schedule.startTime > Now);
        txtTimeEnd.Value = UtilsFunc.GetDateStringMinute(schedule.endTime);
        ShowStart(schedule.startTime, colorNormal);
        // The date shown last is kept outside the cell, so the run back plays only when the start
        // has moved to an earlier time, not at each opening.
        if (schedule.startTime >= moduleUnionBuild.lastShowActTime) return;
        _routine = StartRoutine(_TimeAnimRoutine(moduleUnionBuild.lastShowActTime, schedule.startTime));
        // Stored after the routine got the old value; stored earlier, both ends would be the same
        // and nothing would run.
        moduleUnionBuild.lastShowActTime = schedule.startTime;
    }

    void ShowStart(int time, Color color) => (txtTimeStart.Value, txtTimeStart.Color) = (UtilsFunc.GetDateStringMinute(time), color);

    /// <summary>Lets the date of the start run back to an earlier one.</summary>
    IEnumerator _TimeAnimRoutine(int start, int end)
    {
        const int STEPS = 150;
        imageBg2.LocalScale = new(1.2f);
        imageBg2.Scale(1, 0.4f).SetEase(Ease.OutBack);
        ShowStart(start, colorGreen);
        yield return Wait.Seconds(0.2f);
        // Integer division: from 1,000,000 back to 985,000 the step is -100, taken once per frame
        // for 150 frames. A gap of 90 gives 0, which becomes -1.
        int step = Math.Min((end - start) / STEPS, -1); // it always ends
        for (int time = start; time > end; time += step)
        {
            ShowStart(time, colorGreen);
            yield return null;
        }
        // The last step may jump past end, so the exact date is written here, in the normal colour
        // again.
        ShowStart(end, colorNormal);
    }
}
