/*
 * Draws one cell of a sign-in round by comparing its index with CurrentDay and the claim status.
 * SetData sets looks and taps anew, so it can run again on the same cell after a claim. Update
 * then only keeps the countdown moving.
 */
namespace Town;

/// <summary>One day of the sign-in: over, today's gift, or still to come.</summary>
public sealed class LoginRewardItem : Component
{
    public Text lbl_day;
    public Node obj_finish, obj_gift, obj_timer;
    public Text lbl_remain_time;
    public Node obj_final_reward, obj_special, tex_bg_normal, tex_bg;

    /// <param name="day_index">From 0 on, within the current round.</param>
    public void SetData(int day_index, TplGiftSign config, bool is_last_day, Action claim_callback)
    {
        var gifts = LoginRewardDataManager.Instance;
        bool isClaimed = gifts.IsTotalClaimed(), isToday = day_index == CurrentDay;
        tex_bg_normal.SetActive(!isToday || isClaimed);
        tex_bg.SetActive(isToday && !isClaimed);
        lbl_day.Value = $"{day_index + 1}";
        lbl_day.Node.SetActive(day_index > CurrentDay);
        obj_finish.SetActive(day_index < CurrentDay);
        obj_gift.SetActive(isToday);
        obj_timer.SetActive(isClaimed);
        // The pulse loops without end, so the earlier one is stopped and its leftover scale reset
        // before another may start.
        Tweens.Kill(obj_gift);
        obj_gift.LocalScale = Vector3.One;
        if (isToday && !isClaimed) obj_gift.PunchScale(new(0.2f), 1, vibrato: 1, elasticity: 0).SetEase(Ease.InSine).SetLoops(-1);
        lbl_remain_time.Value = UtilsFunc.FormatH2M2S2Trim(gifts.GetNextSignRemainTime());
        obj_final_reward.SetActive(is_last_day);
        obj_special.SetActive(day_index >= CurrentDay && config.isSpecial == QMConfig.GIFTSIGN_IS_SPECIAL);
        obj_gift.OnTap(isClaimed ? null : claim_callback);
        // After the claim CurrentDay is already the next cell, so a tap there gets the "later"
        // tip.
        Node.OnTap(isToday && !isClaimed
            ? claim_callback
            : () => moduleView.ShowStaticTipsWithId(day_index < CurrentDay ? "button.received" : "ui.signin.later"));
    }

    /// <summary>The index of today's gift or, once that is claimed, of the next one.</summary>
    static int CurrentDay
    {
        get
        {
            var gifts = LoginRewardDataManager.Instance;
            var days = moduleTpl.giftSigns;
            // Days per round, taking the last loopId as the number of rounds: 14 days and loopId 2
            // give 7. An empty table gives 1, which keeps the modulo below from dividing by zero.
            int round = days is [.., { loopId: > 0 } last] ? Math.Max(1, days.Length / last.loopId) : 1;
            // Login days count from 1. In rounds of 7, day 9 gives index 1 before the claim and 2
            // after it.
            int day = gifts.GetLoginDays() - (gifts.IsTotalClaimed() ? 0 : 1);
            // Without a login the day is -1, and % keeps the sign; adding the round makes it 6 of
            // 7.
            return (day % round + round) % round;
        }
    }

    protected override void Update()
    {
        if (LoginRewardDataManager.Instance.IsTotalClaimed())
            lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(LoginRewardDataManager.Instance.GetNextSignRemainTime());
    }
}
