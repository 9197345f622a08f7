namespace Town;

// After a delivery: the carrier sets off with the goods, the pay flies, and a present comes last.
public partial class OrderBoardView
{
    const int PAY_COMES = 200, PRESENT_COMES = 2200; // milliseconds
    const float PAID = 2.5f;

    static double _payComes;

    /// <summary>Whether the goods for an order were handed over since the board was opened. It then closes by itself.</summary>
    bool _isGiving;

    /// <summary>Whether the pay of an order is about to appear. Stories wait for it.</summary>
    public static bool IsPaying => moduleNet.IsWaiting<ReqSubmitOrderBoard>() || Clock.Time < _payComes;

    async Task Deliver(OrderBoardItemData order, bool autoBuy)
    {
        bool hasPresent = order.IsItemReward(), isLimited = order.IsActivity() && moduleActivity.GetActivityOrderScheduleData() is not null;
        GUIManager.Instance.KeepViewFree(PAID); // a new level waits until the pay has flown
        _isGiving = true;
        if (await moduleOrder.MapOrderSubmit(order.OrderId, autoBuy) is not { } reply)
        {
            _isGiving = false;
            if (isShow) UpdateOrderBoardInfo();
            return;
        }
        _payComes = Clock.Time + PAY_COMES / 1000f;
        SoundManager.Instance.PlayEffect("order_done");
        if (!autoBuy) Leave();
        if (StoryDataManager.Instance.IsTold(Settings.OrderBoardAnimOpen)) OrderCarrier.SetOff().Forget();
        await Delay(PAY_COMES);
        if (autoBuy) Leave();
        if (reply.rewards is not { } rewards) return;

        var (pay, present) = ModuleOrder.Split(rewards);
        ClaimRewardsView.Show((hasPresent ? pay : rewards).AsPlayerDropOutList(), show_mask: false,
            rcItems: reply.rcRewards?.AsPlayerDropOutList(), idsItems: reply.idsRewards?.AsPlayerDropOutList());
        if (!hasPresent || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        await Delay(PRESENT_COMES);
        GUIManager.Instance.AtOnceOrLater(() => OrderBoardItemRewardAnimView.ShowRewards(present, isLimited)).Forget();
    }

    /// <summary>Closes the board, unless the player has done so already: it may be open again, for another order.</summary>
    void Leave()
    {
        if (!isShow || !_isGiving) return;
        Hide();
        InputManager.Instance.IgnoreTownTaps();
    }
}
