/*
 * Compares the goals as the player saw them last with the live ones in moduleTask. ShowTaskMap and
 * news of a sub-task lead to SetData, which starts Play; Play repeats PlayOnce until no news is
 * left. A pass lets the cells count, has Claim take the rewards and let them fly, and then makes
 * the new states the seen ones. OnShow makes a cancellation source for the showing, and OnHide
 * cancels it to end the waits.
 */
namespace Town;

/// <summary>
/// The task of a map. It counts on from what the player saw last, takes the reward of every goal that is reached, and in the end that of
/// the whole task.
/// </summary>
public sealed class TaskMapView : LayoutBase
{
    const float FLIGHT_DELAY = 0.3f;
    const int REST = 500;

    public Text titleText, rightDescText;
    public LoopList scrollView;
    public RewardBoxTipsItem specialReward;
    public Node closeBtn;
    public RewardFlyAnimationPart animationPart;

    string _curShowMap = "";

    /// <summary>The goals as the cells show them now.</summary>
    List<RespCommon.TaskSubData> _subTaskUIStateList = [];

    /// <summary>Whether rewards fly.</summary>
    bool _isPlayingRewardAnim;
    bool _isUnderWay, _hasNews;
    CancellationTokenSource _taskCtrl = new();

    /// <summary>A sub-map shows the task of its main map.</summary>
    public static void ShowTaskMap(string mapId) => Open<TaskMapView>(view => view.SetData(moduleTpl.GetMainMapId(mapId)));

    [Sample("map-task")] static void ShowSample() => ShowTaskMap("101");

    public override void OnShow()
    {
        _taskCtrl = new();
        Listen(moduleTask, ModuleTask.EVENT_TASKMAP_SUB_UPDATE, () => SetData(_curShowMap));
    }

    public override void OnHide()
    {
        _taskCtrl.Cancel();
        _isUnderWay = false; // the next showing doesn't wait for an answer to this one
        animationPart.ClearRewardItemList();
        moduleTask.SetTaskMapUIStateWhenRefreshView(_curShowMap);
        // An empty list makes the next SetData read the seen states afresh, even for the same map.
        _subTaskUIStateList = [];
    }

    /// <summary>Closes the window, but not while rewards fly.</summary>
    protected override void CloseByHand()
    {
        if (!_isPlayingRewardAnim) Hide();
    }

    public void SetData(string mapId)
    {
        if (_curShowMap != mapId || _subTaskUIStateList.Count == 0)
        {
            _curShowMap = mapId;
            // The order is settled here once. Later passes keep it, so a goal doesn't jump to
            // another row when its status changes.
            _subTaskUIStateList =
                [.. (moduleTask.GetTaskMapUIState(mapId)?.taskSubs ?? []).Select(Copy).OrderBy(static goal => goal.status)];
            if (moduleTpl.GetTaskMapTplByMapId(mapId) is { } row)
            {
                titleText.Value = UtilsFunc.I18n(row.nameId);
                rightDescText.Value = UtilsFunc.I18n(row.desc);
                specialReward.SetRewardDatas([.. row.RewardItems]);
            }
        }
        Play(_taskCtrl.Token).Forget();
    }

    static RespCommon.TaskSubData Copy(RespCommon.TaskSubData goal) => new()
    {
        taskMainId = goal.taskMainId, taskSubId = goal.taskSubId, status = goal.status, current = goal.current, param = goal.param
    };

    void ShowCells(List<RespCommon.TaskSubData> now) =>
        scrollView.Show<TaskMapSubItem>(_subTaskUIStateList.Count, (cell, row) => cell.SetData(_subTaskUIStateList[row], now[row]));

    /// <summary>Shows the progress and claims rewards. Passes never overlap: news during one of them causes another.</summary>
    async Task Play(CancellationToken closed)
    {
        // Set before the check, so that a call which is turned away still leaves its mark for the
        // loop that is running.
        _hasNews = true;
        if (_isUnderWay) return;
        _isUnderWay = true;
        try
        {
            while (_hasNews && !closed.IsCancellationRequested)
            {
                // Cleared before the pass: if it were cleared afterwards, news that came during
                // the waits would be lost.
                _hasNews = false;
                await PlayOnce(closed);
            }
        }
        catch (OperationCanceledException) { }
        finally
        {
            // After a quick close and reopen, an old run may end while a new one is under way. Its
            // token differs then, and it must not clear the flag of the new run.
            if (closed == _taskCtrl.Token) _isUnderWay = false;
        }
        // Only the call that ran the loop gets here, so the reward of the whole task is asked for
        // once the goals have been dealt with.
        if (!closed.IsCancellationRequested && moduleTask.GetTaskMapData(_curShowMap) is { status: TaskState.DONE })
            moduleTask.GetTaskMapReward(_curShowMap).Forget();
    }

    async Task PlayOnce(CancellationToken closed)
    {
        // Copies, as news replaces the originals.
        List<RespCommon.TaskSubData> now = [.. _subTaskUIStateList.Select(shown =>
            moduleTask.GetTaskMapSubData(_curShowMap, shown.taskSubId) is { } goal ? Copy(goal) : shown)];
        // Row i is the same goal in both lists, because the new one is built from the shown one in
        // its order. The cells still draw the old state, but need both to count.
        ShowCells(now);
        bool counts = false;
        for (int i = 0; i < now.Count; i++)
        {
            if (_subTaskUIStateList[i].current >= now[i].current) continue;
            CellOf(i)?.PlayCountAnimation();
            counts = true;
        }
        // One wait of 2000 ms serves all cells, as they count at the same time. If no goal has
        // moved on, claiming starts at once.
        if (counts) await Clock.Delay((int)(TaskMapSubItem.CountAnimationDuration * 1000), closed);
        await Claim(now, closed);
        // A cancelled wait throws before this line, so an ended showing doesn't put its goals over
        // the list that OnHide has emptied.
        _subTaskUIStateList = now;
        ShowCells(now);
    }

    TaskMapSubItem? CellOf(int row) => scrollView.CellOf(row)?.Get<TaskMapSubItem>();

    /// <summary>
    /// Asks for one reward after the other and stops asking once the window is closed. Rewards and
    /// places grow in step, one place for each reward.
    /// </summary>
    async Task Claim(List<RespCommon.TaskSubData> now, CancellationToken closed)
    {
        List<RewardItemData> rewards = [];
        List<Vector3> places = [];
        for (int i = 0; i < now.Count && !closed.IsCancellationRequested; i++)
        {
            // A refused goal stays DONE, so a later pass that still finds it so asks again.
            if (now[i].status != TaskState.DONE || !await moduleTask.GetTaskMapSubReward(_curShowMap, now[i].taskSubId)) continue;
            now[i].status = TaskState.OVER;
            // The answer can arrive after the window has closed, and then the cell is left alone.
            if (!closed.IsCancellationRequested) CellOf(i)?.ShowDone();
            if (moduleTpl.GetTaskMapSubTpl(now[i].taskSubId) is not { } row) continue;
            foreach (var reward in row.RewardItems)
            {
                rewards.Add(reward);
                // A row may have no cell at the moment; its reward still needs a place to keep the
                // lists equally long.
                places.Add(CellOf(i)?.rewardItemPosition ?? Vector3.Zero);
            }
        }
        // These rewards were granted, but the window closed before they could fly. They are shown
        // in ClaimRewardsView instead, which has to be arranged before the throw below.
        if (rewards.Count > 0 && closed.IsCancellationRequested)
            GUIManager.Instance.WhenFree(() => ClaimRewardsView.Show([.. rewards.Select(static won => new Player.StructIDNum
            {
                ItemId = QMConvert.ConvertRewardStrToConfigItemId(won.rewardType, won.rewardId), ItemNum = won.rewardCount
            })])).Forget();
        closed.ThrowIfCancellationRequested();
        if (rewards.Count == 0) return;
        // The flag holds until the method is left, also by cancellation, and CloseByHand does
        // nothing in that time.
        using var flight = Meanwhile.On(on => _isPlayingRewardAnim = on);
        animationPart.SetData(rewards, places, RewardFlyAnimationPart.FlyAnimationType.DirectToEnd, FLIGHT_DELAY);
        await Clock.Delay(animationPart.AnimationDuration + REST, closed);
    }
}
