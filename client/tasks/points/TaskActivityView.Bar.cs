namespace Town;

// The bar of points. It climbs from where the player saw it last, and opens each chest that it reaches.
public partial class TaskActivityView
{
    const int TURN_PAGE = 200;

    public Slider progressbar_point;
    public TaskActivityTargetUIItem[] targets_ui;
    public TaskActivityTips reward_tips;

    /// <summary>Whether the bar is climbing, or a chest is being opened.</summary>
    public bool isShowingRewardAnim { get; private set; }

    int _reward_page;

    int[] Points => _task_activity_config.rewardPoints;

    /// <summary>Which chests a page shows; without pages all stand on one.</summary>
    (int From, int To) ChestsOf(int page) =>
        _task_activity_config.rewardPointPageCount is { Length: > 0 } ends
            ? (page == 0 ? 0 : ends[page - 1], ends[page])
            : (0, Points.Length);

    /// <summary>The first page that is not full yet.</summary>
    int PageAt(int score, int otherwise)
    {
        int page = Array.FindIndex(_task_activity_config.rewardPointPageCount, end => Points[end - 1] > score);
        return page >= 0 ? page : otherwise;
    }

    /// <summary>Fills the bar, where each chest has the same share, however many points it wants. True when the page is full.</summary>
    public bool CalculateSchedule(float curShowPoint)
    {
        var (from, to) = ChestsOf(_reward_page);
        progressbar_point.Value = TaskRules.BarAt(curShowPoint, Points, from, to);
        return to == 0 || curShowPoint >= Points[to - 1];
    }

    public void SetTargetUIsState(int curPoints)
    {
        var (from, to) = ChestsOf(_reward_page);
        int next = Array.FindIndex(Points, from, to - from, points => points > curPoints);
        targets_ui.Show(to - from,
            (cell, i) => cell.SetData(_task_activity_config, from + i, curPoints, showCurrent: from + i == next, reward_tips));
    }

    /// <summary>Lets the bar climb and opens the chests that it reaches. There is one run at a time, which also sees later news.</summary>
    public async Task RefreshTargetUI()
    {
        if (isShowingRewardAnim || Record is null) return;
        float shown = moduleTask.GetCacheTaskActScore(TaskId);
        using (Meanwhile.On(on => isShowingRewardAnim = on))
        {
            float speed = MathF.Max(1, Record.point - shown); // it climbs for at most a second
            while (Record is { } task)
            {
                int chest = Array.IndexOf(task.rewardStatus, QMConfig.TASKSCORE_REWARD_STATUS_NOT_GET);
                if (chest >= 0 && shown >= Points[chest])
                {
                    moduleTask.SetCacheTaskActScore(TaskId, (int)shown, init: false);
                    if (!await Here(OpenChest(chest))) break;
                }
                else if (shown < task.point)
                {
                    await Here(Clock.Delay(1));
                    shown = MathF.Min(chest >= 0 ? Math.Min(task.point, Points[chest]) : task.point, shown + Clock.Delta * speed);
                }
                else break;
                SetTargetUIsState((int)shown);
                if (CalculateSchedule(shown) && PageAt((int)shown, _reward_page) != _reward_page) break;
            }
        }
        await EndRun((int)shown);
    }

    async Task EndRun(int shown)
    {
        CalculateSchedule(shown);
        SetTargetUIsState(shown);
        moduleTask.SetCacheTaskActScore(TaskId, shown, init: false);
        int page = PageAt(shown, _reward_page);
        if (page == _reward_page) return;
        await Here(Clock.Delay(TURN_PAGE));
        _reward_page = page;
        UpdateDatas();
    }

    /// <summary>Opens a chest. Returns false if the player has to choose first, or the server refuses.</summary>
    async Task<bool> OpenChest(int index)
    {
        int task = TaskId.ToInt();
        if (moduleView.GetLayout(LayoutType.RewardConvertView) is { isShow: true }) return false;
        if (_task_activity_config.ownerMapId is { Length: > 0 } map
            && moduleTask.ConversionsOf(RewardsOf(index), [map]) is { Count: > 0 } exchanged)
        {
            RewardConvertView.Show(exchanged, chosen => Claim(index, chosen).Forget(), noClose: false);
            return false;
        }
        return await Claim(index, null);

        async Task<bool> Claim(int chest, List<TplReproductionConversion>? chosen)
        {
            if (!await Here(moduleTask.GetScoreTaskReward(task, chest, chosen))) return false;
            PlayRewardAnim(chest, chosen);
            return true;
        }
    }

    List<RewardItemData> RewardsOf(int index) => TaskActivityTips.RewardsOf(_task_activity_config.rewardIds[index]);

    /// <param name="exchanged">Rewards that don't fly, as what the player has chosen in their place is shown already.</param>
    public void PlayRewardAnim(int index, List<TplReproductionConversion>? exchanged = null)
    {
        int slot = index - ChestsOf(_reward_page).From;
        if (slot < 0 || slot >= targets_ui.Length) return;
        SoundManager.Instance.PlayEffect("chest_bar");
        foreach (var reward in RewardsOf(index))
            if (exchanged?.Exists(row => row.resourceId == reward.rewardId && row.resourceType == reward.rewardType) != true)
                UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(reward, targets_ui[slot].Node);
    }
}
