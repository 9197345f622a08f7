namespace Town;

/// <summary>The menu's button for a contest for points, with the time that is left. After the end it stays while prizes are waiting,
/// first those of the group and then those of all players. There may be several contests, the newest first.</summary>
public sealed class ScoreRankItem : MainMenuButton
{
    static List<RespCommon.OperationScheduleData> All => moduleActivity.GetActivityScoreRankScheduleDataList();

    RespCommon.OperationScheduleData? Data => All.ElementAtOrDefault(^(Index + 1));

    public override int Count => All.Count;

    public override bool IsOpen =>
        Data is { } data && (data.status == ActivityState.RUNNING ? IsKnown(data) : moduleActivity.GetRewardStatus(data) != 0);

    public override string Info =>
        Data is { status: ActivityState.RUNNING } data
            ? UtilsFunc.formatH2M2S2Timer(TimeManager.Instance.GetRemainTime(data.endTime))
            : "";

    /// <summary>Whether prizes are waiting after the end.</summary>
    public override bool HasNews => Data is { } data && moduleActivity.GetRewardStatus(data) != 0;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE), (moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)];

    protected override void OnTapped()
    {
        var data = Data!;
        if (moduleActivity.GetRewardStatus(data) == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL)
            ScoreActivityGlobalRankView.Show(data.scheduleId);
        else ScoreActivityGroupRankView.Show(data.scheduleId);
    }

    /// <summary>Whether the player has been on one of the contest's maps.</summary>
    static bool IsKnown(RespCommon.OperationScheduleData data) =>
        (data.actTpl!.mapId ?? "").Split('|').Any(static map => ModuleActivity.IsEntered(map.ToInt()));
}
