namespace Town;

/// <summary>A ranking of a contest: who stands where and what it wins. After the end the player's prizes come by themselves.</summary>
public abstract class ScoreRankWindow : LayoutBase
{
    const int LOOK_MS = 1000;

    public Text lbl_activity_name;
    public Node mask, btn_close;
    public TogglesItem? togglesItem;
    public Node obj_rank, obj_no_rank_info;

    /// <summary>Nothing can be tapped while prizes are handed over.</summary>
    public Node rewardMask;

    /// <summary>What the band at the top wins; it stays while its rows pass below.</summary>
    public RankPrizeItem fixed_prize;
    public ScoreActivityUserItem? self_item;

    protected string _scheduleId = "";
    protected List<List<ScoreRankData>> list = [];

    FixedBand? _band;
    bool _isHandingOver, _isOwed;

    protected static ModuleActivity Activity => ZOZire.moduleActivity;

    protected OperationActivityScoreRewardData Score => Activity.GetScoreInfo(_scheduleId);

    protected bool IsTown => RankType == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;

    /// <summary>1: all players, 2: those of a street.</summary>
    protected abstract int RankType { get; }

    protected abstract LoopList Scroll { get; }

    /// <summary>Fewer rows are none: one may be only the end of the list.</summary>
    protected abstract int LeastRows { get; }

    protected abstract int OwnPlace { get; }

    /// <summary>The row from which the player's own is in sight, and how fast the list goes there.</summary>
    protected abstract (int Row, float Speed) WayToOwn { get; }

    /// <summary>A contest of a map looks different.</summary>
    protected static string TemplateOf(string scheduleId, string usual, string ofMaps) =>
        Activity.GetOperationSchedeleDataByScheduleId(scheduleId)?.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_SCORERANK ? ofMaps : usual;

    public override void OnShow()
    {
        // The end has come while he looked: the places are final, and their prizes due.
        Listen(Activity, ModuleActivity.EVENT_REWARD_UPDATE, () => { if (!_isHandingOver) SetData(_scheduleId, RankType).Forget(); });
        Listen(Activity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () => { if (Activity.IsGone(_scheduleId)) Hide(); });
    }

    public async Task SetData(string scheduleId, int rank_type)
    {
        _scheduleId = scheduleId;
        WriteHead();
        togglesItem?.SetData(scheduleId);
        var rows = await Activity.GetScoreRankDataList(scheduleId, rank_type);
        if (!isShow || _scheduleId != scheduleId || RankType != rank_type) return;
        list = rows;
        bool isRanked = list.Count >= LeastRows;
        obj_rank.SetActive(isRanked);
        obj_no_rank_info.SetActive(!isRanked);
        if (isRanked) Scroll.Show<ScoreActivityRankItem>(list.Count, FillRow);
        self_item?.SetData([OwnRow()], rank_type, scheduleId, self: true, isNormal: true);
        WriteHead();
        int due = IsTown ? QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL : QMConfig.ACTIVITY_REWARD_STATUS_GROUP;
        if (isRanked && !_isHandingOver && Activity.GetOperationSchedeleDataByScheduleId(scheduleId) is { } schedule
                && Activity.GetRewardStatus(schedule) == due)
            await HandOver();
    }

    protected virtual void WriteHead() => lbl_activity_name.Value = UtilsFunc.I18n(Activity.GetActName(_scheduleId));

    /// <summary>A visit to one of the first three ends here.</summary>
    protected virtual bool IsWayBack => true;

    protected virtual void FillRow(ScoreActivityRankItem cell, int index)
    {
        cell.FitHeight(list[index], IsTown);
        cell.SetData(list[index], RankType, _scheduleId, index, isNormal: IsWayBack);
    }

    UserRankData OwnRow() => new()
    {
        gId = ZOZire.moduleUser.userId, name = PlayerDataManager.Instance.Player?.UserName ?? "",
        icon = ZOZire.moduleUser.account?.icon.Split('|')[0] ?? "", rank = OwnPlace, score = Score.score
    };

    // ---- prizes

    async Task HandOver()
    {
        _isHandingOver = _isOwed = Activity.isPlayRewardStory = true;
        rewardMask.SetActive(true);
        var (row, speed) = WayToOwn;
        await Scroll.ScrollAsync(Math.Clamp(row, 0, list.Count - 1), speed);
        await ZOZire.Delay(LOOK_MS);
        if (!_isOwed) return; // it was closed, and has seen to it
        _isOwed = false;
        bool isGiven = await Activity.GetOperationActivityRankReward(_scheduleId, RankType);
        if (isGiven && isShow) await Follow();
        Release();
    }

    /// <summary>What comes after the prizes.</summary>
    protected virtual Task Follow() => Task.CompletedTask;

    protected void Release()
    {
        if (!_isHandingOver) return;
        _isHandingOver = Activity.isPlayRewardStory = false;
        rewardMask.SetActive(false);
    }

    protected override void CloseByHand()
    {
        if (!Activity.isPlayRewardStory) Hide();
        Activity.ForgetRanks(_scheduleId);
    }

    /// <summary>A story or another map may close it at any time; nobody loses his prizes by that.</summary>
    public override void OnHide()
    {
        if (_isOwed) Activity.GetOperationActivityRankReward(_scheduleId, RankType).Forget();
        _isOwed = false;
        Release();
    }

    protected override void Update()
    {
        if (list.Count < LeastRows) return;
        if (_band?.Scroll != Scroll) _band = new(Scroll, fixed_prize, IsTown); // each tab has a list of its own
        _band.Follow(list);
    }
}
