namespace Town;

// How long small bombs are still of use, and how long the moles still play.
public partial class MainMenuView
{
    public Node obj_mini_bomb_timer;
    public Text lbl_mini_bomb_timer, lbl_timer;

    /// <summary>When the bombs lose their use; 0 if there is nothing to warn of.</summary>
    int _miniBombEndTime;

    static string DaysKey => $"lastMiniBombShowLeftDays-{moduleMap.curMapId}";

    int LeftForBombs => TimeManager.Instance.GetRemainTime(_miniBombEndTime);

    /// <summary>Decides whether to show how long the bombs are of use:
    /// always on the last day, before that once on each of certain days.</summary>
    void RefreshMiniBombTimerShowStatus()
    {
        _miniBombEndTime = MiniBombs > 0 ? moduleActivity.GetOperationSchedeleDataByMapID(MapManager.CurMapId)?.endTime ?? 0 : 0;
        int days = LeftForBombs / DAY;
        if (days >= 1 && (days == Preferences.GetInt(DaysKey) || !Settings.MiniBombShowDays.Contains(days)))
            _miniBombEndTime = 0;
    }

    void ShowTimers()
    {
        int left = LeftForBombs;
        obj_mini_bomb_timer.SetActive(left > 0);
        lbl_mini_bomb_timer.Value = left >= DAY ? left / DAY + UtilsFunc.I18n("timetask.deadline.day")
            : left >= HOUR ? left / HOUR + UtilsFunc.I18n("timetask.deadline.hour")
            : Math.Max(1, left / MINUTE) + UtilsFunc.I18n("timetask.deadline.minute");
        lbl_timer.Node.SetActive(moduleMap.IsWhackingMole());
        lbl_timer.Value = UtilsFunc.I18n("ui.whackamole.countdown", moduleMap.GetWhackingMoleRemainTime());
    }

    void RememberBombTimer()
    {
        if (obj_mini_bomb_timer.ActiveSelf) Preferences.Set(DaysKey, LeftForBombs / DAY);
        _miniBombEndTime = 0;
    }
}
