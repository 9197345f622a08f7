namespace Town;

/// <summary>Shows a job of the marathon before it starts. Its time begins to run with a tap.</summary>
public sealed class MarathonContractStartView : LayoutBase
{
    public Node mask, btn_close, btn_start;
    public Picture score_icon;

    static string Key => $"PlayMarathonStory{moduleUser.userId}";

    /// <summary>Whether this player has ever started a job, and so knows how it works.</summary>
    public static bool HasEverStarted => Preferences.GetInt(Key) == 1;

    public static void Show(MarathonOrder order, string scheduleId) =>
        Open<MarathonContractStartView>(view => view.SetData(order, scheduleId));

    [Sample("tuesday-job")]
    static void ShowFirst()
    {
        string marathon = moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);
        if (moduleMarathon.GetMarathonOrderList(marathon) is [var first, ..]) Show(first, marathon);
    }

    public void SetData(MarathonOrder order, string scheduleId)
    {
        score_icon.SetTexture(moduleTpl.GetMarathonOrderTpl(order.orderId)?.icon);
        btn_start.OnTap(() =>
        {
            SoundManager.Instance.PlayEffect("quill");
            moduleMarathon.StartMarathonOrder(order.Index, scheduleId).Forget();
            Hide();
            Preferences.Set(Key, 1);
        });
    }
}
