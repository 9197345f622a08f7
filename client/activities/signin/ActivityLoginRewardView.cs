namespace Town;

/// <summary>The gifts of an event, one for each day. Closing the window also claims today's.</summary>
public sealed class ActivityLoginRewardView : LayoutBase
{
    public Text lbl_title, lbl_desc;
    public ActivityLoginRewardItem[] items;
    public Node paper;

    bool _isLeaving;

    public static void Show() => Open<ActivityLoginRewardView>(static view => view.Refresh());

    public override void OnShow()
    {
        _isLeaving = false;
        Listen(moduleGift, ModuleGift.EVENT_ACTIVITY_GIFTSIGN_UPDATE, Refresh);
        Listen(moduleActivity, ModuleActivity.EVENT_GIFTSIGN_UPDATE, Refresh);
    }

    void Refresh()
    {
        if (moduleGift.GetActivityGiftSignData() is not { } data || moduleActivity.GetActivityGiftSignScheduleData()?.actTpl is not { } act)
        {
            Hide();
            return;
        }
        lbl_title.Value = UtilsFunc.I18n(act.title ?? "");
        lbl_desc.Value = UtilsFunc.I18n(act.text ?? "");
        var days = moduleTpl.GetActGiftSignByActId(act.groupId ?? "");
        items.Show(days.Length, (cell, i) => cell.SetData(days[i], data));
        items[0].lbl_days.Node.SetActive(days.Length > 1);
        paper.Rect.Size = new(Math.Max(1060, 70 + 254 * days.Length), days.Length > 1 ? 700 : 580);
    }

    public override void UpdatePerSecond()
    {
        foreach (var item in items) item.Tick();
    }

    protected override void CloseByHand() => Leave().Forget();

    /// <summary>Claims today's gift, closes the window, and goes on to the daily gift that doesn't belong to any event.</summary>
    async Task Leave()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        if (!moduleGift.IsActivityRewardClaim()) await Here(moduleGift.GetActivityGiftSignReward());
        Hide();
        LoginRewardDataManager.Instance.CheckPopupLoginReward();
    }
}
