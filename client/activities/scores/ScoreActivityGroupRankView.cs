/*
 * Shows a contest's street ranking with the player's score and the remaining time, and brings the
 * handing over of prizes to its end. Enjoy waits while claimed rewards are on view, and Follow
 * starts a story. Follow and Update share isCheckCurStoryFinish: one raises it, the other posts
 * ACTIVITY_REWARD_FINISH when no story is playing. If town prizes are still to be claimed, it
 * stays down, and ModuleActivity posts that event after their claim.
 */
namespace Town;

/// <summary>A contest's ranking of the player's group, called a street.</summary>
public sealed class ScoreActivityGroupRankView : ScoreRankWindow
{
    const string TEMPLATE = nameof(ScoreActivityGroupRankView), OF_MAPS = "ScoreActivityGroupScoreRankView";
    const int ENJOY_MS = 2000;

    public Text lbl_remain_time, lbl_score;
    public Picture icon_score;
    public LoopList group_rank_scroll;

    /// <summary>Whether all prizes are handed over, and only the end of the story about them has to be waited for.</summary>
    bool isCheckCurStoryFinish;

    protected override int RankType => QMConfig.ACTIVITY_RANK_TYPE_GROUP;

    protected override LoopList Scroll => group_rank_scroll;

    protected override int LeastRows => 1;

    protected override int OwnPlace => Score.groupRank;

    /// <summary>
    /// Rows count from 0, so place 2 is row 1. From place 4 on, the way ends two rows above the
    /// player's own: place 10 leads to row 7, at a speed of 800.
    /// </summary>
    protected override (int Row, float Speed) WayToOwn => (OwnPlace >= 4 ? OwnPlace - 3 : OwnPlace - 1, OwnPlace * 30 + 500);

    public static void Show(string scheduleId) =>
        Open<ScoreActivityGroupRankView>(view => view.SetData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GROUP).Forget(),
            asset: TemplateOf(scheduleId, TEMPLATE, OF_MAPS));

    [Sample("street")]
    static void ShowStreet() => Show(moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));

    [Sample("procession")]
    static void ShowProcession() => Show(moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_SCORERANK));

    protected override void WriteHead()
    {
        base.WriteHead();
        lbl_score.Value = $"{Score.score}";
        if (moduleActivity.GetActIcon(_scheduleId) is { } icon) icon_score.SetTexture(icon);
        UpdatePerSecond();
    }

    public override void UpdatePerSecond() =>
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(moduleActivity.GetRemainTime(_scheduleId));

    /// <summary>
    /// Also false when the schedule is unknown.
    /// </summary>
    bool HasTown => moduleActivity.GetRankRewardTpl(_scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL) is not null;

    protected override async Task Enjoy()
    {
        if (!HasTown) return;
        // Checked only after a full delay, so the wait lasts at least 2000 ms.
        do await Here(Delay(ENJOY_MS));
        while (IsEnjoying);
    }

    /// <summary>Leads on to the ranking of all players, if there is one.</summary>
    protected override void Follow()
    {
        if (!HasTown)
        {
            isCheckCurStoryFinish = true;
            return;
        }
        // This status needs groupReward to be 1, so the claim of the street's prizes must be
        // recorded first.
        bool isTownNext = moduleActivity.GetOperationSchedeleDataByScheduleId(_scheduleId) is { } schedule
            && moduleActivity.GetRewardStatus(schedule) == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL;
        StoryDataManager.Instance.TriggerStoryById(isTownNext ? Settings.AccpetGlobalRewardStoryId : Settings.WatchGlobalRankStoryId);
        isCheckCurStoryFinish = !isTownNext;
        Show(_scheduleId);
    }

    /// <summary>Whether the player is still looking at the prizes. No story should begin over them.</summary>
    static bool IsEnjoying => moduleView.IsOpenOrComing(LayoutType.ClaimRewardsView);

    protected override void Update()
    {
        base.Update();
        if (!isCheckCurStoryFinish || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        // Lowered before posting, so that later frames do not post the event again.
        isCheckCurStoryFinish = false;
        EventManager.Instance.PostEvent(EventConfig.ACTIVITY_REWARD_FINISH);
    }
}
