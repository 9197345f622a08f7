namespace Town;

/// <summary>The invitation to the other game, while it stands.</summary>
public sealed class UserFlowEntry : MainMenuEntry
{
    public Node img_userflow_notice;
    public Text txt_userflow_time;

    static ModuleUserFlow Flow => ZOZire.moduleUserFlow;

    protected override LayoutType Window => LayoutType.UserFlowMainView;

    protected override bool IsOpen => Flow.IsUserFlowOpen;

    public override IEnumerable<(ModuleBase?, string)> News => [(Flow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE), (Flow, ModuleUserFlow.EVENT_FLOW_TASK_UPDATE)];

    protected override void OnTapped() => UserFlowMainView.Show();

    protected override void Redraw() => img_userflow_notice.SetActive(Flow.IsGiftCanGet || Flow.IsRewardCanGet);

    public override void Tick()
    {
        txt_userflow_time.Node.SetActive(Flow.FlowRemainTime >= 0);
        txt_userflow_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, Flow.FlowRemainTime), false);
    }
}
