/*
 * Fills one day's cell from its table row and the player's sign-in state. SetData works out
 * whether the day is claimed, claimable or next in line, and ends with Tick, which can then be
 * repeated to renew the countdown from the stored _opens.
 */
namespace Town;

/// <summary>One day of an event and its gift.</summary>
public sealed class ActivityLoginRewardItem : Component
{
    const float BEAT = 0.5f, LARGE = 1.12f;

    public Picture icon;
    public Text lbl_count, lbl_days, lbl_time;
    public Node mask, obj_gift, obj_time, obj_received, bg_normal, bg_special, cur_normal;

    /// <summary>When this day's gift can be claimed; 0 if it isn't the next one.</summary>
    int _opens;

    public void SetData(TplActivityGiftSign row, ActicityGiftSignData data)
    {
        // With signDay 3 and status WAITING, days 1 and 2 are claimed and day 3 can be claimed;
        // with another status, day 3 counts as claimed too.
        bool isToday = row.day == data.signDay, canClaim = isToday && data.status == ActicityGiftSignData.WAITING,
            isClaimed = row.day < data.signDay || (isToday && !canClaim);
        lbl_days.Value = UtilsFunc.I18n("ui.comeback.day", row.day);
        bg_special.SetActive(row.isSpecial == 1);
        bg_normal.SetActive(row.isSpecial != 1);
        icon.SetTexture(moduleTpl.GetItemTpl(row.itemId)?.icon);
        moduleView.BindTipsForItem(Node, row.itemId);
        lbl_count.Value = row.rewardIds.Length > 1 ? "" : $"x{row.rewardNums.FirstOrDefault()}";
        mask.SetActive(isClaimed);
        obj_received.SetActive(isClaimed);
        cur_normal.SetActive(canClaim);
        cur_normal.OnTap(() => moduleGift.GetActivityGiftSignReward().Forget());
        // The beat loops without end, so a refill has to stop it and reset the scale, or a gift
        // just claimed would go on pulsing.
        Tweens.Kill(obj_gift);
        obj_gift.LocalScale = Vector3.One;
        if (canClaim) obj_gift.Scale(LARGE, BEAT).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
        // With signDay 3, day 4 gets the countdown, but not while the gift of day 3 is still
        // waiting.
        _opens = row.day == data.signDay + 1 && data.status != ActicityGiftSignData.WAITING ? data.nextRewardTime : 0;
        Tick();
    }

    public void Tick()
    {
        obj_time.SetActive(_opens > 0);
        if (_opens > 0) lbl_time.Value = UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(_opens));
    }
}
