namespace Town;

/// <summary>A contest's ranking of all players, called the town.</summary>
public sealed class ScoreActivityGlobalRankView : ScoreRankWindow
{
    const string TEMPLATE = nameof(ScoreActivityGlobalRankView), OF_MAPS = "ScoreActivityGlobalScoreRankView";

    public LoopList global_rank_scroll;

    /// <summary>The player's own row. It makes room for the list while that is being dragged.</summary>
    public Node bg_self;

    /// <summary>Whether the list has come to its end: the row that was filled last is the last one.</summary>
    bool isBottom;

    protected override int RankType => QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;

    protected override LoopList Scroll => global_rank_scroll;

    protected override int LeastRows => 2;

    protected override int OwnPlace => Score.globalRank;

    protected override (int Row, float Speed) WayToOwn => (OwnPlace - 3, OwnPlace * 20 + 500);

    public static void Show(string scheduleId) =>
        Open<ScoreActivityGlobalRankView>(view => view.SetData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL).Forget(),
            asset: TemplateOf(scheduleId, TEMPLATE, OF_MAPS));

    [Sample("town")]
    static void ShowTown() => Show(moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));

    public override void OnShow()
    {
        base.OnShow();
        Listen(EventConfig.ACTIVITY_REWARD_FINISH, Hide);
    }

    protected override void FillRow(ScoreActivityRankItem cell, int index)
    {
        base.FillRow(cell, index);
        isBottom = index == list.Count - 1;
    }

    protected override void Update()
    {
        base.Update();
        bg_self.SetActive(!global_rank_scroll.IsDragging || isBottom);
    }
}
