/*
 * Adds a chest for many turns and a contest score to the shared wheel window. SetData finds the
 * row and the contest of the map, lets Begin fill the wheel, then draws score and chest. Both are
 * drawn again when a turn finishes, and the chest also after a claim. Begin and RefreshReward read
 * _tpl, so it is set first.
 */
namespace Town;

/// <summary>The window of the event wheel that gives prizes (Ebb's wheel). Every few turns a chest is due as well.</summary>
public sealed class RewardTurntableView : ActivityTurntableWindow
{
    public RewardTurntableItem turntable;

    /// <summary>Shows the player's points in this map's contest, and opens its ranking.</summary>
    public Node btn_score;
    public Text txt_score;

    /// <summary>The chest for many turns.</summary>
    public Slider sld_reward;
    public Picture img_reward;
    public Text txt_reward;
    public Motion anim_reward;

    TplRewardTurntable _tpl;
    /// <summary>
    /// Null unless the map's contest is running; the score button is then hidden and RefreshScore
    /// does nothing.
    /// </summary>
    string? _scheduleId;

    protected override ActivityTurntableItem Turntable => turntable;

    public static void Show(string mapId, string itemId, string resourceId) =>
        Open<RewardTurntableView>(view => view.SetData(mapId, itemId, resourceId));

    public override void OnShow()
    {
        base.OnShow();
        btn_score.OnTap(() => { if (_scheduleId is not null) ScoreActivityGroupRankView.Show(_scheduleId); });
        Listen(moduleActivityTurntable, ModuleActivityTurntable.EVENT_TARGET_REWARD_UPDATE, RefreshReward);
    }

    void SetData(string mapId, string itemId, string resourceId)
    {
        if (moduleTpl.GetRewardTurntableTpl(moduleTpl.GetMapBuildingParamTpl(resourceId)?.tplId) is not { } row)
        {
            Hide();
            return;
        }
        _tpl = row;
        string? contest = moduleActivity.GetScoreRankScheduleIdByMapID(moduleTpl.GetMainMapId(mapId).ToInt());
        // Turns only count while the contest runs. That of the last event is there for some days more.
        _scheduleId = moduleActivity.GetOperationSchedeleDataByScheduleId(contest ?? "") is { status: ActivityState.RUNNING }
            ? contest
            : null;
        btn_score.SetActive(_scheduleId is not null);
        Begin(mapId, itemId, row.itemId, row.costNum, row.rateList);
        RefreshScore();
        RefreshReward();
    }

    /// <summary>
    /// Holding 3 with a cost of 5 writes 3/5 with the 3 in red. During a turn Owned is the amount
    /// left after paying.
    /// </summary>
    protected override void WriteCost() => txt_spin_cost.Value = CanSpin ? $"{Owned}/{Cost}" : $"<color=#F13300>{Owned}</color>/{Cost}";

    protected override void FillTurntable() => turntable.Refresh(_mapId, _itemId, _tpl.id, _tpl.libId, _curRate);

    protected override void OnSpinFinish()
    {
        base.OnSpinFinish();
        RefreshScore();
        RefreshReward();
    }

    protected override bool TellsStory() => StoryDataManager.Instance.CheckRewardTurntableStory(_tpl.id);

    void RefreshScore()
    {
        if (_scheduleId is not null) txt_score.Value = UtilsFunc.Number(moduleActivity.GetScoreInfo(_scheduleId).score);
    }

    void RefreshReward()
    {
        int next = moduleActivityTurntable.NextTarget(_tpl), total = moduleActivityTurntable.GetTotalTimes(_tpl.id);
        // NextTarget gives -1 once all chests are claimed. ElementAtOrDefault turns that into
        // null, which stands for "none left" below.
        var target = ModuleActivityTurntable.TargetsOf(_tpl).ElementAtOrDefault(next);
        bool isDue = target is not null && total >= target.times;
        sld_reward.Node.SetActive(target is not null);
        // 12 turns towards a chest at 20 fill 0.6 of the bar; without the cast the whole-number
        // division would give 0. A threshold of 0 counts as full.
        sld_reward.Value = target is { times: > 0 } ? total / (float)target.times : 1;
        txt_reward.Value = target is null ? UtilsFunc.I18n("button.received") : $"{total}/{target.times}";
        if (isDue) anim_reward.Play();
        else
        {
            anim_reward.Restart();
            anim_reward.Pause();
        }
        // This method runs again on the same picture, so handlers of the previous state are
        // cleared or replaced: a due chest is claimed by a tap, a later one shows its contents,
        // and with none left a tap shows a message.
        EventListener.Get(img_reward.Node).onPress = null;
        // The index counts in the order of TargetsOf, as the request expects. A successful claim
        // raises the event that brings RefreshReward back for the next chest.
        if (isDue) img_reward.OnTap(() => moduleActivityTurntable.GetRewardTurntableTargetReward(_mapId, _itemId, next, _tpl.id));
        else img_reward.OnTap((Action?)null);
        if (target is null) img_reward.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.msg.manager.peak"));
        else if (!isDue)
            moduleView.BindCommonRewardTips(img_reward.Node, target.RewardItems, numPrefix: "x", yOffset: -60);
    }
}
