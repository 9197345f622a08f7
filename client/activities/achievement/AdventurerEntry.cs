namespace Town;

/// <summary>The menu's button for a chest of the adventurer that waits. It stands where the map will be,
/// which leads there as soon as the player has one.</summary>
public sealed class AdventurerEntry : MainMenuButton
{
    public override bool IsOpen => ZOZire.moduleAchievement.GetHasAdvReward() && !MainMenuView.HasMaps;

    public override bool HasNews => true;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleAchievement, ModuleAchievement.EVENT_ADVENTURER_UPDATE)];

    protected override void OnTapped() => AdventureView.Show();
}
