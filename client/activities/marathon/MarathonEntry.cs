/*
 * Draws the marathon's menu button from what moduleActivity and moduleMarathon hold at that
 * moment. Id finds the event, Taken the record of the job in progress and Order that job's table
 * row; icon, progress text and state follow from these.
 */
namespace Town;

/// <summary>The menu's button for the marathon, with the job that the player is working on.</summary>
public sealed class MarathonEntry : MainMenuButton
{
    public Node obj_marathon_ad;

    static string Id => moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);

    /// <summary>
    /// OrderIndex is -1 while no job is taken, so that case and a missing record both come out as
    /// null.
    /// </summary>
    static MarathonData? Taken => moduleMarathon.GetMarathonItemData(Id)?.data is { OrderIndex: not -1 } taken ? taken : null;

    static TplMarathonOrder? Order => Taken is { } taken ? moduleMarathon.GetMarathonOrderTplByIndex(Id, taken.OrderIndex) : null;

    /// <summary>
    /// Id also finds an event that is only announced, so the status is checked here; an ended one
    /// is found only while rewards wait.
    /// </summary>
    public override bool IsOpen =>
        moduleUser.GetLevel() >= ModuleActivity.MinReqLevel
        && moduleActivity.GetOperationSchedeleDataByScheduleId(Id) is { status: ActivityState.RUNNING or ActivityState.ENDED };

    protected override string[] Icon => Order?.icon ?? ["rankicon", "contract"];

    /// <summary>
    /// Order is found only through Taken, so Taken can't be null here. 3 of 10 reads "3/10".
    /// </summary>
    public override string Info => Order is { } order ? $"{Taken!.current}/{order.targetNum}" : "";

    public override bool IsUnderWay => Order is not null;

    protected override bool IsDone => moduleMarathon.IsCurContractFinish(Id);

    /// <summary>Whether points of a finished job are waiting or, after the end, rewards.</summary>
    public override bool HasNews =>
        IsDone || (moduleActivity.GetOperationSchedeleDataByScheduleId(Id) is { } schedule
            && moduleActivity.GetRewardStatus(schedule) != 0);

    public override IEnumerable<(ModuleBase?, string)> News =>
    [
        (moduleActivity, ModuleActivity.EVENT_MARATHON_START), (moduleMarathon, ModuleMarathon.EVENT_UPDATE_MARATHON),
        (moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE), (moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE),
        (null, EventConfig.ACTIVITY_REWARD_FINISH), (null, EventConfig.ACTIVITY_SCORE_REFRESH)
    ];

    protected override void OnTapped() => moduleActivity.CheckScoreActivityReward(isClick: true, isUpdate: false);

    protected override void Redraw()
    {
        base.Redraw();
        // The list pattern fails on null or on fewer than two entries, and the node is then
        // hidden.
        obj_marathon_ad.SetActive(moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_ORDER_REFRESH)
            && moduleAd.GetShowingAdParam(QMConfig.AD_LOGIC_ORDER_REFRESH) is [_, var where, ..]
            && where.Contains(QMConfig.LOGIC_ACTIVITY_MARATHON, StringComparison.Ordinal));
    }
}
