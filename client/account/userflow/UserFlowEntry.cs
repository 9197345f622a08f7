namespace Town;

/// <summary>The button of the main menu for the invitation to the other game, while that lasts.</summary>
public sealed class UserFlowEntry : MainMenuButton
{
    public override bool IsOpen => moduleUserFlow.IsUserFlowOpen;

    public override bool HasNews => moduleUserFlow.IsGiftCanGet || moduleUserFlow.IsRewardCanGet;

    public override string Info => moduleUserFlow.FlowRemainTime < 0 ? "" : UtilsFunc.FormatCooldownTime(moduleUserFlow.FlowRemainTime);

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleUserFlow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE), (moduleUserFlow, ModuleUserFlow.EVENT_FLOW_TASK_UPDATE)];

    protected override void OnTapped() => UserFlowMainView.Show();
}
