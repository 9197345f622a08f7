namespace Town;

// What can be done with a job, and what happens when one is done.
public sealed partial class MarathonView
{
    bool _isShowingScoreAni;

    /// <summary>When the job began that was last reported as finished, so that no later update reports it again.</summary>
    static int _reported = -1;

    void Delete()
    {
        if (Chosen is not { } order || _isShowingScoreAni) return;
        SoundManager.Instance.PlayEffect("page");
        moduleMarathon.DeleteMarathonOrder(order.Index, _scheduleId).Forget();
        moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_ORDER_REFRESH, AdvertOf(order.Index));
    }

    void Go()
    {
        if (Chosen is not { } order) return;
        Hide();
        ModuleMarathon.MarathonGoto(order);
        moduleActivity.ForgetRanks(_scheduleId);
    }

    void Hurry()
    {
        if (Chosen is not { } order) return;
        string schedule = _scheduleId;
        CostGemConfirmView.ShowHurry(moduleMarathon.GetSpeedUpGemNum(schedule, order.Index),
            moduleMarathon.GetRefestRemainTime(schedule, order.Index),
            () => moduleMarathon.SpeedUpMarathonOrder(order.Index, schedule).Forget());
    }

    void WatchAdvert()
    {
        if (Chosen is not { } order) return;
        string schedule = _scheduleId;
        if (!moduleAd.CanWatch(QMConfig.AD_LOGIC_ORDER_REFRESH, AdvertOf(order.Index))) moduleView.ShowStaticTipsWithId("ui.expired.tips");
        else
            moduleAd.WatchAd(QMConfig.AD_LOGIC_ORDER_REFRESH, () => moduleAd
                .FinishWatchAdvertisement(QMConfig.AD_LOGIC_ORDER_REFRESH, "", "", "", "", order.Index, schedule).Forget());
    }

    /// <summary>Lets the points of a finished job fly to the score, and then reports it to the server.</summary>
    public void PlayOperationActivityScoreAddAnim()
    {
        int began = Record?.data.orderStartTime ?? 0;
        if (_isShowingScoreAni || _reported == began) return;
        _isShowingScoreAni = true;
        _reported = began;
        string schedule = _scheduleId;
        if (UIItemAnimationManager.Instance is { } flights && moduleActivity.GetActIcon(schedule) is { } icon)
            flights.PlaySimpleRewardsAnim(point_start.Position, pos_score.Position, icon, () => Report(schedule).Forget());
        else Report(schedule).Forget();
    }

    async Task Report(string schedule)
    {
        if (!_isShowingScoreAni) return; // the window has closed, and reported it then
        _isShowingScoreAni = false;
        if (!await moduleActivity.FinishMarathonOrder(schedule)) _reported = -1; // the next opening tries again
    }

    protected override void CloseByHand()
    {
        if (!_isShowingScoreAni) Hide();
    }

    /// <summary>Reports a finished job, as a story or another map may close the window while its points are flying.
    /// Only then does its place become free for the next one.</summary>
    public override void OnHide() => Report(_scheduleId).Forget();
}
