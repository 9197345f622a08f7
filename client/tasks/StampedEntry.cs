namespace Town;

/// <summary>The menu's button for the tasks of a map. Once all are done, a check mark falls on it, with the day below.</summary>
public abstract class StampedEntry : MainMenuButton
{
    const float FALLS = 0.2f, FROM = 2;

    public Node bg_compelete, obj_claim;
    public Text lbl_compelete_time;

    /// <summary>The map that the player is on.</summary>
    protected static TplMap? CurrentMap => moduleTpl.GetMapTpl(moduleMap.curMapId);

    /// <summary>The event map that is open and that the player knows.</summary>
    protected static TplMap? OpenEvent => moduleTpl.GetMapTpl(moduleActivity.GetOpenActivityMapID(true));

    protected abstract bool IsFinished { get; }

    /// <summary>Whether a task is done and its reward waits.</summary>
    protected virtual bool CanClaim => false;

    /// <summary>The preference that keeps the day.</summary>
    protected abstract string DayKey { get; }

    /// <summary>True once after the last task was done.</summary>
    protected virtual bool FallsNow() => false;

    protected static bool TakeOnce(ref bool flag)
    {
        (bool was, flag) = (flag, false);
        return was;
    }

    protected override void Redraw()
    {
        base.Redraw();
        obj_claim.SetActive(CanClaim);
        bg_compelete.SetActive(IsFinished);
        int day = Preferences.GetInt(DayKey);
        if (day == 0) Preferences.Set(DayKey, day = Now);
        lbl_compelete_time.Value = UtilsFunc.GetDataStringYearHalf(day);
        if (!FallsNow()) return;
        Tweens.Kill(bg_compelete);
        bg_compelete.LocalScale = new(FROM);
        bg_compelete.Scale(1, FALLS).SetEase(Ease.InSine);
    }
}
