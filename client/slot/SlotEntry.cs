namespace Town;

/// <summary>The slot machine's button in the main menu, with a dot when there are spins left, rewards, or visitors to the fort.</summary>
public sealed class SlotEntry : MainMenuButton
{
    static ModuleSlot Slot => ZOZire.moduleSlot;

    public override bool IsOpen => Slot.CanOpenSlotView();

    public override bool HasNews => Slot.NeedShowEntranceTips() || Slot.HasReward()
        || Slot.HasUnreadLog() && Slot.GetScheduleData() is { status: ActivityState.RUNNING }; // afterwards nobody can read it any more

    public override IEnumerable<(ModuleBase?, string)> News =>
    [
        (Slot, ModuleSlot.EVENT_STATUS_UPDATE), (Slot, ModuleSlot.EVENT_BASE_UPDATE), (Slot, ModuleSlot.EVENT_LOG_RP_UPDATE),
        (ZOZire.moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE)
    ];

    protected override void OnTapped() => Slot.SelectSlotView();
}
