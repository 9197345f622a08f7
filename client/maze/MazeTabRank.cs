namespace Town;

/// <summary>A ranking of the maze. After the end, the player's prizes are claimed automatically.</summary>
public abstract class MazeTabRank : MazeTabBase
{
    const int ENJOY_MS = 2000;

    public LoopList scrollCtrl;
    public Node panelNoRank, rewardMask;
    public RankPrizeItem fixed_prize;

    protected List<List<ScoreRankData>> _datas = [];
    protected string _scheduleId = "";

    FixedBand? _band;
    bool _isWaiting;

    protected bool IsTown => _rankType == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;

    protected abstract int _rankType { get; }

    /// <summary>A list with fewer rows counts as empty. That of all players always ends with a blank row.</summary>
    protected abstract int LeastRows { get; }

    /// <summary>The reward status at which the prizes of this ranking are due.</summary>
    protected abstract int Due { get; }

    protected abstract float Speed { get; }

    protected static int RewardStatus =>
        moduleMaze.GetScheduleInfo() is { status: ActivityState.ENDED } over ? moduleActivity.GetRewardStatus(over) : -1;

    protected override void OnEnabled()
    {
        Listen(moduleMaze, ModuleMaze.EVENT_MAZE_STATUS_UPDATE, () =>
        {
            if (!rewardMask.ActiveSelf && moduleMaze.GetScheduleId() != "") _Refresh().Forget(); // without a run, the window is closing
        });
        _Refresh().Forget();
    }

    protected override void OnDisabled() => StopListening();

    public override void OnViewHide()
    {
        _datas = [];
        panelNoRank.SetActive(true);
        fixed_prize.Node.SetActive(false);
        scrollCtrl.Count = 0;
        scrollCtrl.Clear();
    }

    protected virtual async Task _Refresh()
    {
        if (_datas.Count == 0) panelNoRank.SetActive(false); // only the answer says so
        if (_isWaiting) return;
        _scheduleId = moduleMaze.GetScheduleId();
        using (Meanwhile.On(on => _isWaiting = on)) _datas = await Here(moduleActivity.GetScoreRankDataList(_scheduleId, _rankType));
        panelNoRank.SetActive(_datas.Count < LeastRows);
        scrollCtrl.Show<ScoreActivityRankItem>(_datas.Count < LeastRows ? 0 : _datas.Count, FillRow);
        await _CheckRewards();
    }

    protected virtual void FillRow(ScoreActivityRankItem cell, int index)
    {
        cell.FitHeight(_datas[index], IsTown);
        cell.SetData(_datas[index], _rankType, _scheduleId, index, isNormal: true);
    }

    protected override void Update()
    {
        if (_datas.Count >= LeastRows) (_band ??= new(scrollCtrl, fixed_prize, IsTown)).Follow(_datas);
    }

    /// <summary>If prizes are due, scrolls to the player's own row and claims them.</summary>
    async Task _CheckRewards()
    {
        if (rewardMask.ActiveSelf || RewardStatus < 0 || !Node.Active) return;
        if (RewardStatus == Due && _datas.Count >= LeastRows) await HandOver();
        Follow();
    }

    async Task HandOver()
    {
        using var veil = Meanwhile.On(rewardMask.SetActive);
        int own = _datas.FindIndex(static row => row.Exists(static data => data.userData?.gId == moduleUser.userId));
        await Here(scrollCtrl.ShowOwn(IsTown || own < 3 ? own : own - 2, Speed)); // a street leaves room for two neighbours above
        if (await Here(moduleActivity.GetOperationActivityRankReward(_scheduleId, _rankType))) await Here(Delay(ENJOY_MS));
    }

    /// <summary>Called after the prizes, if there were any.</summary>
    protected virtual void Follow() { }
}

/// <summary>The maze's ranking of the player's group, called a street.</summary>
public sealed class MazeTabRankL : MazeTabRank
{
    protected override int _rankType => QMConfig.ACTIVITY_RANK_TYPE_GROUP;
    protected override int LeastRows => 1;
    protected override int Due => QMConfig.ACTIVITY_REWARD_STATUS_GROUP;
    protected override float Speed => (moduleMaze.GetScoreInfo()?.groupRank ?? 0) * 30 + 500;

    /// <summary>Leads on to the ranking of all players with a story.</summary>
    protected override void Follow()
    {
        if (moduleMaze.GetScheduleInfo()?.actGlobalRankRewardTpl is null) return;
        string story = RewardStatus switch
        {
            QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL => moduleMaze.StoryIdGetGlobalReward,
            0 => moduleMaze.StoryIdWatchGlobalRank,
            _ => ""
        };
        if (story == "" || moduleMaze.IsStoryFinish(story) || !moduleMaze.TriggerStory(story)) return;
        MazeView.Show(MazeView.Tab.RankL); // the story has closed it
    }
}

/// <summary>The maze's ranking of all players, called the town, and the player's own place in it.</summary>
public sealed class MazeTabRankG : MazeTabRank
{
    public Node objSelf;
    public ScoreActivityUserItem itemSelf;

    /// <summary>Whether the list has come to its end: the row that was filled last is the last one.</summary>
    bool isBottom;

    protected override int _rankType => QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;
    protected override int LeastRows => 2;
    protected override int Due => QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL;
    protected override float Speed => OwnPlace * 20 + 500;

    static int OwnPlace => moduleMaze.GetScoreInfo()?.globalRank ?? 0;

    protected override async Task _Refresh()
    {
        if (moduleUser.account is not { } account) return;
        ShowSelf(account);
        await base._Refresh();
        ShowSelf(account);
    }

    void ShowSelf(RespGameInit.Account account) =>
        itemSelf.SetData([new()
        {
            gId = moduleUser.userId, name = account.name, icon = account.icon.Split('|')[0], rank = OwnPlace,
            score = moduleMaze.GetScoreInfo()?.score ?? 0
        }],
            _rankType, moduleMaze.GetScheduleId(), self: true, isNormal: true);

    protected override void FillRow(ScoreActivityRankItem cell, int index)
    {
        base.FillRow(cell, index);
        isBottom = index == _datas.Count - 1;
    }

    protected override void Update()
    {
        base.Update();
        objSelf.SetActive(!scrollCtrl.IsDragging || isBottom);
    }
}
