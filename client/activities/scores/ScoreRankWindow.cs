namespace Town;

/// <summary>A ranking of a contest, with the prizes for each place. After the end, the player's own are claimed automatically.</summary>
public abstract class ScoreRankWindow : LayoutBase
{
    public Text lbl_activity_name;
    public Node mask, btn_close;
    public TogglesItem? togglesItem;
    public Node obj_rank, obj_no_rank_info;

    /// <summary>Covers the window while prizes are handed over, so that nothing can be tapped.</summary>
    public Node rewardMask;

    /// <summary>The prizes for the band at the top. They stay in place while its rows pass below.</summary>
    public RankPrizeItem fixed_prize;
    public ScoreActivityUserItem? self_item;

    protected string _scheduleId = "";
    protected List<List<ScoreRankData>> list = [];

    FixedBand? _band;

    protected OperationActivityScoreRewardData Score => moduleActivity.GetScoreInfo(_scheduleId);

    protected bool IsTown => RankType == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;

    /// <summary>1: all players, 2: those of the player's group.</summary>
    protected abstract int RankType { get; }

    protected abstract LoopList Scroll { get; }

    /// <summary>A list with fewer rows counts as empty. That of all players always ends with a blank row.</summary>
    protected abstract int LeastRows { get; }

    protected abstract int OwnPlace { get; }

    /// <summary>The row to scroll to so that the player's own is in sight, and how fast the list goes there.</summary>
    protected abstract (int Row, float Speed) WayToOwn { get; }

    /// <summary>The window's template: the usual one, or that for contests that take place on a map.</summary>
    protected static string TemplateOf(string scheduleId, string usual, string ofMaps) =>
        moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId)?.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_SCORERANK
            ? ofMaps : usual;

    public override void OnShow()
    {
        // The contest may end while the window is open. Then the places are final, and their prizes due.
        Listen(moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE, () =>
        {
            if (!rewardMask.ActiveSelf) SetData(_scheduleId, RankType).Forget();
        });
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () =>
        {
            if (moduleActivity.IsGone(_scheduleId)) Hide();
            else togglesItem?.SetData(_scheduleId); // players without points get no news of rewards
        });
    }

    public async Task SetData(string scheduleId, int rank_type)
    {
        _scheduleId = scheduleId;
        WriteHead();
        togglesItem?.SetData(scheduleId);
        var rows = await Here(moduleActivity.GetScoreRankDataList(scheduleId, rank_type));
        if (_scheduleId != scheduleId || RankType != rank_type) return;
        list = rows;
        bool isRanked = list.Count >= LeastRows;
        obj_rank.SetActive(isRanked);
        obj_no_rank_info.SetActive(!isRanked);
        if (isRanked) Scroll.Show<ScoreActivityRankItem>(list.Count, FillRow);
        WriteHead();
        int due = IsTown ? QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL : QMConfig.ACTIVITY_REWARD_STATUS_GROUP;
        if (isRanked && !rewardMask.ActiveSelf && moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId) is { } schedule
                && moduleActivity.GetRewardStatus(schedule) == due)
            await HandOver();
    }

    /// <summary>Shows the contest's name, and where the player stands as far as that is known.</summary>
    protected virtual void WriteHead()
    {
        lbl_activity_name.Value = UtilsFunc.I18n(moduleActivity.GetActName(_scheduleId));
        self_item?.SetData([OwnRow()], RankType, _scheduleId, self: true, isNormal: true);
    }

    /// <summary>Whether a visit to one of the first three leads back to this window.</summary>
    protected virtual bool IsWayBack => true;

    protected virtual void FillRow(ScoreActivityRankItem cell, int index)
    {
        cell.FitHeight(list[index], IsTown);
        cell.SetData(list[index], RankType, _scheduleId, index, isNormal: IsWayBack);
    }

    UserRankData OwnRow() => new()
    {
        gId = moduleUser.userId, name = PlayerDataManager.Instance.Player?.UserName ?? "",
        icon = moduleUser.account?.icon.Split('|')[0] ?? "", rank = OwnPlace, score = Score.score
    };

    // ---- prizes

    /// <summary>Claims them after a look at the own row. If the window closes before, they wait for the next time.</summary>
    async Task HandOver()
    {
        using (Meanwhile.On(on => moduleActivity.isPlayRewardStory = on))
        using (Meanwhile.On(rewardMask.SetActive))
        {
            var (row, speed) = WayToOwn;
            await Here(Scroll.ShowOwn(row, speed));
            if (!await Here(moduleActivity.GetOperationActivityRankReward(_scheduleId, RankType))) return;
            await Enjoy();
        }
        Follow();
    }

    /// <summary>Waits until the player has looked at the prizes.</summary>
    protected virtual Task Enjoy() => Task.CompletedTask;

    /// <summary>Called after that, when the window can be tapped again.</summary>
    protected virtual void Follow() { }

    protected override void CloseByHand()
    {
        if (!moduleActivity.isPlayRewardStory) Hide();
        moduleActivity.ForgetRanks(_scheduleId);
    }

    protected override void Update()
    {
        if (list.Count < LeastRows) return;
        if (_band?.Scroll != Scroll) _band = new(Scroll, fixed_prize, IsTown); // each tab has a list of its own
        _band.Follow(list);
    }
}
