namespace Town;

/// <summary>The menu's button for the marathon, with the job that the player is working on.</summary>
public sealed class MarathonEntry : MainMenuButton
{
    public Node obj_marathon_ad;

    static ModuleActivity Activity => ZOZire.moduleActivity;

    static ModuleMarathon Marathon => ZOZire.moduleMarathon;

    static string Id => Activity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);

    static MarathonData? Taken => Marathon.GetMarathonItemData(Id)?.data is { OrderIndex: not -1 } taken ? taken : null;

    static TplMarathonOrder? Order => Taken is { } taken ? Marathon.GetMarathonOrderTplByIndex(Id, taken.OrderIndex) : null;

    public override bool IsOpen =>
        ZOZire.moduleUser.GetLevel() >= ModuleActivity.MinReqLevel
        && Activity.GetOperationSchedeleDataByScheduleId(Id) is { status: ActivityState.RUNNING or ActivityState.ENDED };

    protected override string[] Icon => Order?.icon ?? ["rankicon", "contract"];

    public override string Info => Order is { } order ? $"{Taken!.current}/{order.targetNum}" : "";

    public override bool IsUnderWay => Order is not null;

    protected override bool IsDone => Marathon.IsCurContractFinish(Id);

    /// <summary>Whether points of a finished job are waiting or, after the end, rewards.</summary>
    public override bool HasNews =>
        IsDone || Activity.GetOperationSchedeleDataByScheduleId(Id) is { } schedule && Activity.GetRewardStatus(schedule) != 0;

    public override IEnumerable<(ModuleBase?, string)> News =>
    [
        (Activity, ModuleActivity.EVENT_MARATHON_START), (Marathon, ModuleMarathon.EVENT_UPDATE_MARATHON),
        (ZOZire.moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE), (Activity, ModuleActivity.EVENT_REWARD_UPDATE),
        (null, EventConfig.ACTIVITY_REWARD_FINISH), (null, EventConfig.ACTIVITY_SCORE_REFRESH)
    ];

    protected override void OnTapped() => Activity.CheckScoreActivityReward(isClick: true, isUpdate: false);

    protected override void Redraw()
    {
        base.Redraw();
        obj_marathon_ad.SetActive(ZOZire.moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_ORDER_REFRESH)
            && ZOZire.moduleAd.GetShowingAdParam(QMConfig.AD_LOGIC_ORDER_REFRESH) is [_, var where, ..]
            && where.Contains(QMConfig.LOGIC_ACTIVITY_MARATHON, StringComparison.Ordinal));
    }
}
