/*
 * Shows the log of turns from the module's cached list, which it requests only while there is
 * none. Both module events lead back to Refresh, which redraws everything and marks the log as
 * read.
 */
namespace Town;

/// <summary>Which friends have turned the player's wheel, and how many turns are left for others today.</summary>
public sealed class LotteryTurntableLogView : LayoutBase
{
    public GridView gvLogs;
    public Node mask, btnClose, objNoLog;
    public Text txtLeftTimes;

    public static void Show() => Open<LotteryTurntableLogView>(static view => view.Refresh().Forget());

    public override void OnShow()
    {
        // Both stay hidden until Refresh knows whether there are lines, so the "no log" note
        // doesn't show up during loading.
        objNoLog.SetActive(false);
        gvLogs.Node.SetActive(false);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE, () => Refresh().Forget());
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_LOG_UPDATE, () => Refresh().Forget());
    }

    async Task Refresh()
    {
        txtLeftTimes.Value = $"{moduleLotteryTurntable.GetRemainTimesForFriend()}";
        if (moduleLotteryTurntable.GetLogData() is null) await Here(moduleView.Load(moduleLotteryTurntable.GetLotteryTurntableLog()));
        // After a failed load the list is still null and counts as empty, so the note appears
        // instead of the grid.
        var lines = moduleLotteryTurntable.GetLogData() ?? [];
        // This comes after the load because it stores the time of the newest loaded line. It
        // raises only the red-dot event, which this view doesn't listen to, so Refresh doesn't
        // trigger itself.
        moduleLotteryTurntable.SetLatestReadLogTime();
        objNoLog.SetActive(lines.Count == 0);
        gvLogs.Node.SetActive(lines.Count > 0);
        gvLogs.Show<LotteryTurntableLogItem>(lines.Count, (cell, index) => cell.SetData(lines[index]));
    }
}

/// <summary>Somebody who has turned the wheel.</summary>
public sealed class LotteryTurntableLogItem : Component
{
    public Picture img_avatar;
    public Text lbl_name, lbl_time;

    public void SetData(RespLotteryTurntable.Log log)
    {
        img_avatar.SetFace(log.icon);
        img_avatar.OnTap(() => { if (log.playerId != moduleUser.userId) RankOtherInfoView.Show(log.playerId); });
        lbl_name.Value = log.name;
        lbl_time.Value = UtilsFunc.GetDateStringForCurLang(log.time, "d");
    }
}
