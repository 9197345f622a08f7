/*
 * Opens for a schedule id, lays a button over the picture for each place in the event's list, and
 * lets a tap on one fill the shared tip. The window keeps the id and looks the schedule up again
 * when it needs it, so it notices when the schedule is gone. SetData has to store the id first;
 * after that UpdatePerSecond runs the countdown and hides the window at zero.
 */
namespace Town;

/// <summary>Shows the prizes of an event once, when it begins: a picture with places to tap.</summary>
public sealed class ActivityRewardShowView : LayoutBase
{
    public ActivityRewardTips objTips;
    public Picture sprBG;
    public Node[] btnsReward;
    public Text lblDesc, lblTime;
    public Node btnGo;

    string _scheduleId = "";

    RespCommon.OperationScheduleData? Schedule => moduleActivity.GetOperationSchedeleDataByScheduleId(_scheduleId);

    public static void Show(string scheduleId) => Open<ActivityRewardShowView>(view => view.SetData(scheduleId));

    [Sample("event-prizes")] static void ShowSample() =>
        Show(moduleActivity.GetNeedShowRewardScheduleData()?.scheduleId
            ?? moduleActivity.GetActivityGiftSignScheduleData()?.scheduleId ?? "");

    public override void OnShow() => objTips.Node.SetActive(false);

    void SetData(string scheduleId)
    {
        _scheduleId = scheduleId;
        if (Schedule?.actTpl is not { } act)
        {
            Hide();
            return;
        }
        var spots = act.rewardShowList ?? [];
        for (int i = 0; i < btnsReward.Length; i++)
        {
            // With 5 buttons and 3 places, the last two buttons are hidden; places beyond the
            // number of buttons are not shown.
            btnsReward[i].SetActive(i < spots.Length);
            if (i >= spots.Length) continue;
            var spot = spots[i];
            var button = btnsReward[i];
            button.LocalPosition = new(spot.x, spot.y, 0);
            button.OnTap(() => objTips.SetData(spot.desc, button, right: spot.x > 0));
        }
        if (act.rewardShowImage is { Length: 2 } picture) sprBG.SetTexture(picture);
        lblDesc.Value = UtilsFunc.I18n(act.actDesc);
        btnGo.OnTap(() =>
        {
            Hide();
            // The parameter holds a map id and, after a bar, an optional number: "a|5" gives
            // goMapId "a" and itemNums [5], while "a" alone leaves itemNums empty.
            string[] way = act.rewardShowGoParam.Split('|');
            moduleItem.GotoWithLogicParams(new TplGoLogic
            {
                id = "activityRewardShow", goLogic = act.rewardShowGoLogic, goMapId = way[0],
                itemNums = way.Length > 1 ? [way[1].ToInt()] : []
            });
        });
        UpdatePerSecond();
    }

    /// <summary>Shows the time that is left, and closes the window when the event ends.</summary>
    public override void UpdatePerSecond()
    {
        // Before SetData has run there is no schedule to find, so a tick would count 0 seconds
        // left and hide the window at once.
        if (_scheduleId == "") return;
        int left = Schedule is { } schedule ? TimeManager.Instance.GetRemainTime(schedule.endTime) : 0;
        lblTime.Value = UtilsFunc.FormatCooldownTime(left);
        if (left < 1) Hide();
    }
}

/// <summary>Explains one of these places.</summary>
public sealed class ActivityRewardTips : Component
{
    public Node mask, trans_Bg, trans_InfoNode;
    public Text lblDesc;

    protected override void OnCreated() => mask.Closes(Node);

    /// <param name="right">Whether the place lies on the right half, so that the tip opens to the left.</param>
    public void SetData(string key, Node target, bool right)
    {
        Node.SetActive(true);
        trans_Bg.Position = target.Position;
        // An x scale of -1 mirrors the tip so that it opens to the left. The 1 has to be written
        // back for places on the left, as one tip serves all the buttons.
        trans_Bg.LocalScale = trans_InfoNode.LocalScale = new(right ? -1 : 1, 1, 1);
        lblDesc.Value = UtilsFunc.I18n(key);
    }
}
