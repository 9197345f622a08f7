namespace Town;

/// <summary>Which friends have turned the player's wheel, and how many turns are left for others today.</summary>
public sealed class LotteryTurntableLogView : LayoutBase
{
    public GridView gvLogs;
    public Node mask, btnClose, objNoLog;
    public Text txtLeftTimes;

    static ModuleLotteryTurntable LotteryTurntable => ZOZire.moduleLotteryTurntable;

    public static void Show() => Open<LotteryTurntableLogView>(static view => view.Refresh().Forget());

    public override void OnShow()
    {
        objNoLog.SetActive(false);
        gvLogs.Node.SetActive(false);
        Listen(LotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE, () => Refresh().Forget());
        Listen(LotteryTurntable, ModuleLotteryTurntable.EVENT_LOG_UPDATE, () => Refresh().Forget());
    }

    async Task Refresh()
    {
        txtLeftTimes.Value = $"{LotteryTurntable.GetRemainTimesForFriend()}";
        if (LotteryTurntable.GetLogData() is null) await Here(ZOZire.moduleView.Load(LotteryTurntable.GetLotteryTurntableLog()));
        var lines = LotteryTurntable.GetLogData() ?? [];
        LotteryTurntable.SetLatestReadLogTime();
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
        img_avatar.OnTap(() => { if (log.playerId != ZOZire.moduleUser.userId) RankOtherInfoView.Show(log.playerId); });
        lbl_name.Value = log.name;
        lbl_time.Value = UtilsFunc.GetDateStringForCurLang(log.time, "d");
    }
}
