namespace Town;

/// <summary>The slot machine's button in the main menu, with a dot when there are spins left, rewards, or visitors to the fort.</summary>
public sealed class SlotEntry : MainMenuButton
{
    public override bool IsOpen => moduleSlot.CanOpenSlotView();

    public override bool HasNews => moduleSlot.NeedShowEntranceTips() || moduleSlot.HasReward()
        || (moduleSlot.HasUnreadLog()
            && moduleSlot.GetScheduleData() is { status: ActivityState.RUNNING }); // afterwards nobody can read it any more

    public override IEnumerable<(ModuleBase?, string)> News =>
    [
        (moduleSlot, ModuleSlot.EVENT_STATUS_UPDATE), (moduleSlot, ModuleSlot.EVENT_BASE_UPDATE),
        (moduleSlot, ModuleSlot.EVENT_LOG_RP_UPDATE), (moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE)
    ];

    protected override void OnTapped() => moduleSlot.SelectSlotView();
}
