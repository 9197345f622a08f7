namespace Town;

/// <summary>The chests of a contest. While it runs they fill up; after the end a tap on one opens all that were reached.</summary>
public sealed class ScoreRewardView : LayoutBase
{
    const int ROW = 3, _minRewardInd = 9, STEP_MS = 500, LOOK_MS = 1000;

    public Text lbl_activity_name, lbl_remain_time, lbl_Integral, lbl_reward_desc;
    public Node mask, btn_close;
    public TogglesItem togglesItem;

    /// <summary>The node in which prizes fly.</summary>
    public Node poolReward;

    /// <summary>Each cell is a shelf of three chests.</summary>
    public GridView reward_grid;

    string _scheduleId = "";
    List<RespCommon.RewardTargetList> _steps = [];

    /// <summary>The highest chest that the player has reached; -1: none.</summary>
    int _maxRewardInd;

    /// <summary>Which chests were opened since the window was filled.</summary>
    bool[] _isShowedScoreAni = [];

    /// <summary>Whether chests open.</summary>
    bool _isOpening;

    OperationActivityScoreRewardData Score => moduleActivity.GetScoreInfo(_scheduleId);

    int RewardStatus =>
        moduleActivity.GetOperationSchedeleDataByScheduleId(_scheduleId) is { } schedule ? moduleActivity.GetRewardStatus(schedule) : 0;

    public static void Show(string scheduleId) => Open<ScoreRewardView>(view => view.SetData(scheduleId));

    [Sample("tuesday-chests")]
    static void ShowMarathon() => Show(moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));

    public override void OnShow()
    {
        moduleActivity.isOpenScoreRewardView = true;
        // Points may come late, or the contest may end, after which the chests can be opened.
        foreach (string news in (string[])[ModuleActivity.EVENT_SCORE_UPDATE, ModuleActivity.EVENT_REWARD_UPDATE])
            Listen(moduleActivity, news, () => { if (!_isOpening) SetData(_scheduleId); });
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () =>
        {
            if (moduleActivity.IsGone(_scheduleId)) Hide();
            else togglesItem.SetData(_scheduleId); // players without points get no news of rewards
        });
    }

    public void SetData(string scheduleId)
    {
        _scheduleId = scheduleId;
        _steps = moduleActivity.GetScoreRewardList(scheduleId);
        _maxRewardInd = _steps.FindLastIndex(step => step.score <= Score.score);
        _isShowedScoreAni = new bool[_steps.Count];
        bool isOver = moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId) is { status: ActivityState.ENDED };
        reward_grid.updateItemHandler = (cell, row, col) => FillShelf(cell, reward_grid.RowColToIndex(row, col));
        reward_grid.Show(_steps.Count / ROW);
        reward_grid.MoveToItemPos(0, tween: false);
        reward_grid.SetEnabled(!isOver);
        lbl_reward_desc.Value = UtilsFunc.I18n(!isOver ? "ui.marathon.claim.desc1"
            : Score.targetReward.Contains(1) ? "ui.marathon.claim.done"
            : "ui.marathon.claim.desc2");
        lbl_activity_name.Value = UtilsFunc.I18n(moduleActivity.GetActName(scheduleId));
        lbl_Integral.Value = $"{Score.score}";
        togglesItem.SetData(scheduleId);
        UpdatePerSecond();
    }

    public override void UpdatePerSecond() =>
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(moduleActivity.GetRemainTime(_scheduleId));

    void FillShelf(Node shelf, int row)
    {
        shelf.Name = $"rewardItem{row}";
        bool canClaim = RewardStatus == QMConfig.ACTIVITY_REWARD_STATUS_SCORE;
        foreach (var (index, chest) in ChestsOf(shelf).Index())
        {
            int step = index + row * ROW;
            chest.SetData(_steps[step], canClaim, _scheduleId, Score.targetReward.Contains(1) || _isShowedScoreAni[step]);
            if (canClaim) chest.image_reach.OnTap(OpenAll);
        }
    }

    static IEnumerable<ScoreActivityRewardItem> ChestsOf(Node shelf) =>
        shelf.Children.Select(static child => child.Get<ScoreActivityRewardItem>()).OfType<ScoreActivityRewardItem>();

    void OpenAll()
    {
        if (!_isOpening && _maxRewardInd >= 0)
            ShowRewardAni(_scheduleId, 0, Math.Min(_minRewardInd - 1, _maxRewardInd)).Forget();
    }

    /// <summary>Opens the chests page by page, one after the other, and then claims all their prizes at once. If a story or another map
    /// closes the window before that, they open anew the next time.</summary>
    public async Task ShowRewardAni(string scheduleId, int startInd, int endInd)
    {
        StopWaiting(); // earlier chests stop
        using (Meanwhile.On(on => _isOpening = on))
        {
            await OpenPages(startInd, endInd);
            await Here(moduleActivity.GetOperationActivityAfterScoreReward(scheduleId));
        }
        if (RewardStatus == QMConfig.ACTIVITY_REWARD_STATUS_GROUP)
        {
            StoryDataManager.Instance.TriggerStoryById(Settings.AccpetGroupRewardStoryId);
            Show(scheduleId);
            return;
        }
        EventManager.Instance.PostEvent(EventConfig.ACTIVITY_REWARD_FINISH);
        Hide();
    }

    async Task OpenPages(int startInd, int endInd)
    {
        using var playing = Meanwhile.On(on => moduleActivity.isPlayRewardStory = on);
        using var still = Meanwhile.On(on => reward_grid.SetEnabled(!on));
        while (true)
        {
            for (int step = startInd; step <= endInd; step++)
            {
                if (reward_grid.GetItemByIndex(step / ROW) is { } shelf)
                    ChestsOf(shelf).ElementAt(step % ROW).ShowAni(endInd - startInd, step - startInd, poolReward).Forget();
                _isShowedScoreAni[step] = true;
                await Here(Delay(STEP_MS));
            }
            await Here(Delay(LOOK_MS));
            if (endInd >= _maxRewardInd) return;
            startInd = endInd + 1;
            endInd = Math.Min(endInd + _minRewardInd, _maxRewardInd);
            var there = new TaskCompletionSource();
            reward_grid.MoveToItemPos(Math.Max(0, endInd / ROW - 2), tween: true, () => there.TrySetResult());
            await Here(there.Task);
        }
    }

    /// <summary>Closes the window, but not while chests open.</summary>
    protected override void CloseByHand()
    {
        if (!moduleActivity.isPlayRewardStory) Hide();
    }

    public override void OnHide()
    {
        moduleActivity.isOpenScoreRewardView = false;
        poolReward.DestroyAllChild();
    }
}
