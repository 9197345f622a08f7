/*
 * Shows the map that follows a building and keeps it locked until its schedule starts. SetData
 * stores the building and calls Refresh, which reads the schedule anew and sets what is visible.
 * While the map is locked, Refresh also starts ShowCountdown, which calls Refresh again once the
 * start time is reached, so that the button replaces the clock. Refresh begins with Clear, so an
 * older countdown never runs beside a new one.
 */
using System.Collections;

namespace Town;

/// <summary>The map that opens when building ends: how long until then, and a button that leads there.</summary>
public sealed class UnionBuildMapEntryItem : Component
{
    const int FRAMES = 50;

    public Picture imageIcon;
    public Node imageLock, btnGoto, panelTime;
    public Text txtTime1, txtTime2;

    string _buildId = "", _mapId = "", _unitD = "", _unitH = "", _unitM = "", _unitS = "";
    RespCommon.OperationScheduleData? _schedule;
    Routine? _routine;

    protected override void OnCreated()
    {
        _unitD = Unit("day");
        _unitH = Unit("hour");
        _unitM = Unit("minute");
        _unitS = Unit("second");
        btnGoto.OnTap(Go);
        imageIcon.OnTap(Go);

        static string Unit(string name) => UtilsFunc.I18n($"timetask.deadline.{name}");
    }

    void Go()
    {
        // The button is active only while the map is open, so its state decides for taps on the
        // icon too.
        if (btnGoto.ActiveSelf) moduleMap.SwitchMap(_mapId, force: false);
        else
        {
            imageLock.PunchScale(new(0.3f), 0.3f);
            ModuleUnionBuild.ExplainTime();
        }
    }

    public void SetData(string buildId)
    {
        _buildId = buildId;
        Refresh(0);
    }

    /// <param name="seconds">By how much the opening has just come nearer. The clock runs down by as much.</param>
    public void Refresh(int seconds)
    {
        Clear();
        _schedule = moduleUnionBuild.GetSecondScheculeInfo(_buildId);
        // Without a schedule, or from endTime on, the whole entry is hidden and its parts stay as
        // they were.
        Node.SetActive(_schedule is not null && Now < _schedule.endTime);
        if (_schedule is null || !Node.ActiveSelf) return;
        _mapId = $"{_schedule.actTpl!.GetMapId()}";
        imageIcon.SetTexture(moduleTpl.GetMapTpl(_mapId)?.icon);
        bool isLocked = Now < _schedule.startTime;
        imageLock.SetActive(isLocked);
        panelTime.SetActive(isLocked);
        btnGoto.SetActive(!isLocked);
        if (isLocked) _routine = StartRoutine(ShowCountdown(_schedule, seconds));
    }

    public void Clear()
    {
        _routine?.Stop();
        _routine = null;
    }

    IEnumerator ShowCountdown(RespCommon.OperationScheduleData schedule, int seconds)
    {
        // Starts at the old, longer time and runs down to the real one, a step each frame. With
        // 3600 seconds the step is 72, which takes 50 frames; below 100 seconds the step is 1, so
        // 30 seconds take 30 frames. With 0 the loop is skipped.
        for (int step = Math.Max(1, seconds / FRAMES); seconds > 0; seconds -= step)
        {
            _RefreshCountdown(schedule.startTime + seconds);
            yield return null;
        }
        while (Now < schedule.startTime)
        {
            _RefreshCountdown(schedule.startTime);
            yield return Wait.Seconds(1);
        }
        // Forgotten before Refresh, whose Clear would otherwise stop the routine that is making
        // this very call.
        _routine = null;
        Refresh(0);
    }

    /// <summary>
    /// With 90000 seconds left the texts show 1 day and 01 hours; at zero or below both are empty.
    /// </summary>
    void _RefreshCountdown(int time) => (txtTime1.Value, txtTime2.Value) = TextsOf(time - Now);

    /// <summary>The two largest units that are left.</summary>
    (string, string) TextsOf(int seconds) => TimeSpan.FromSeconds(seconds) switch
    {
        { Ticks: <= 0 } => ("", ""),
        { Days: > 0 } left => ($"{left.Days}{_unitD}", $"{left.Hours:D2}{_unitH}"),
        { Hours: > 0 } left => ($"{left.Hours:D2}{_unitH}", $"{left.Minutes:D2}{_unitM}"),
        var left => ($"{left.Minutes:D2}{_unitM}", $"{left.Seconds:D2}{_unitS}")
    };
}
