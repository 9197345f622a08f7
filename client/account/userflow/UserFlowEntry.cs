namespace Town;

/// <summary>The button of the main menu for the invitation to the other game, while that lasts.</summary>
public sealed class UserFlowEntry : MainMenuButton
{
    static ModuleUserFlow Flow => ZOZire.moduleUserFlow;

    public override bool IsOpen => Flow.IsUserFlowOpen;

    public override bool HasNews => Flow.IsGiftCanGet || Flow.IsRewardCanGet;

    public override string Info => Flow.FlowRemainTime < 0 ? "" : UtilsFunc.FormatCooldownTime(Flow.FlowRemainTime);

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Flow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE), (Flow, ModuleUserFlow.EVENT_FLOW_TASK_UPDATE)];

    protected override void OnTapped() => UserFlowMainView.Show();
}
