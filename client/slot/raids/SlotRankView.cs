namespace Town;

/// <summary>The rankings of the slot machine's event, by the stars of everybody's fort. After its end, the prizes are here.</summary>
public sealed class SlotRankView : ScoreRankWindow
{
    const int ENJOY_MS = 2000;

    public ToggleTag tglGroup, tglGlobal;
    public Node objGroup, objGlobal;
    public Text lbl_remain_time, lbl_score;
    public Picture score_icon;
    public LoopList group_rank_scroll, global_rank_scroll;

    /// <summary>The player's own row, below the town's ranking. That of the street is short enough to find it there.</summary>
    public Node bg_self;

    int _rankType = QMConfig.ACTIVITY_RANK_TYPE_GROUP;

    protected override int RankType => _rankType;

    protected override LoopList Scroll => IsTown ? global_rank_scroll : group_rank_scroll;

    protected override int LeastRows => IsTown ? 2 : 1;

    protected override int OwnPlace => IsTown ? Score.globalRank : Score.groupRank;

    /// <summary>False, as the window that opens after a visit to one of the first is that of another contest.</summary>
    protected override bool IsWayBack => false;

    protected override (int Row, float Speed) WayToOwn =>
        IsTown ? (OwnPlace - 3, OwnPlace * 20 + 500) : (OwnPlace > 3 ? OwnPlace - 3 : OwnPlace - 1, OwnPlace * 30 + 500);

    [Sample("forts")]
    public static void Show() => Open<SlotRankView>(static view => view.InitData());

    public override void OnShow()
    {
        base.OnShow();
        Choose(tglGroup, QMConfig.ACTIVITY_RANK_TYPE_GROUP);
        Choose(tglGlobal, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL);

        void Choose(ToggleTag tab, int rankType) =>
            tab.obj.OnTap(() => { if (_rankType != rankType && !moduleActivity.isPlayRewardStory) RefreshSelect(rankType); });
    }

    public void InitData()
    {
        _scheduleId = moduleSlot.GetActiveScheduleId();
        bool isTownNext = moduleSlot.GetScheduleData() is { } schedule
            && moduleActivity.GetRewardStatus(schedule) == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL;
        RefreshSelect(isTownNext ? QMConfig.ACTIVITY_RANK_TYPE_GLOBAL : QMConfig.ACTIVITY_RANK_TYPE_GROUP);
    }

    public void RefreshSelect(int rankType)
    {
        _rankType = rankType;
        list = [];
        fixed_prize.Node.SetActive(false);
        tglGroup.Show(!IsTown);
        tglGlobal.Show(IsTown);
        objGroup.SetActive(!IsTown);
        objGlobal.SetActive(IsTown);
        SetData(_scheduleId, rankType).Forget();
    }

    protected override void WriteHead()
    {
        base.WriteHead();
        bg_self.SetActive(IsTown && obj_rank.ActiveSelf);
        lbl_score.Value = $"{Score.score}";
        if (moduleActivity.GetActIcon(_scheduleId) is { } icon) score_icon.SetTexture(icon);
        UpdatePerSecond();
    }

    public override void UpdatePerSecond()
    {
        int left = moduleActivity.GetRemainTime(_scheduleId);
        lbl_remain_time.Value = left < 1 ? UtilsFunc.I18n("ui.unionbuild.ended") : UtilsFunc.formatH2M2S2Timer(left);
    }

    protected override Task Enjoy() => Here(Delay(ENJOY_MS));

    /// <summary>Goes on to the ranking of all players, if the player has won something there as well.</summary>
    protected override void Follow()
    {
        if (!IsTown && moduleSlot.GetScheduleData() is { } schedule
                && moduleActivity.GetRewardStatus(schedule) == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL)
            RefreshSelect(QMConfig.ACTIVITY_RANK_TYPE_GLOBAL);
    }
}
