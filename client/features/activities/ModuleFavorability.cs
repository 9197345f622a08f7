namespace Town;

/// <summary>How much the townspeople like the player.</summary>
public sealed partial class ModuleFavorability : ModuleBase
{
    [Unbuilt] public bool CheckTriggerRewardStory() => false;
}
