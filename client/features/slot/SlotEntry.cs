/*
 * Links a main menu button to the slot module. It keeps no state: each question goes to
 * moduleSlot, and News names the events, with their senders, that can change the answers.
 */
namespace Town;

/// <summary>The slot machine, with its visitors and rewards.</summary>
public sealed class SlotEntry : MainMenuButton
{
    protected override LayoutType Window => LayoutType.SlotView;

    public override bool IsOpen => ZOZire.moduleSlot.CanOpenSlotView();

    public override bool HasNews => ZOZire.moduleSlot.NeedShowEntranceTips() || ZOZire.moduleSlot.HasUnreadLog() || ZOZire.moduleSlot.HasReward();

    /// <summary>
    /// The reward event is paired with moduleActivity, since that module and not moduleSlot
    /// declares it.
    /// </summary>
    public override IEnumerable<(ModuleBase?, string)> News =>
    [
        (ZOZire.moduleSlot, ModuleSlot.EVENT_STATUS_UPDATE), (ZOZire.moduleSlot, ModuleSlot.EVENT_BASE_UPDATE), (ZOZire.moduleSlot, ModuleSlot.EVENT_LOG_RP_UPDATE),
        (ZOZire.moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE)
    ];

    protected override void OnTapped() => ZOZire.moduleSlot.SelectSlotView();
}
