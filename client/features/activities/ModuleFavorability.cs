namespace Town;

/// <summary>How much the townspeople like the player.</summary>
public sealed partial class ModuleFavorability : ModuleBase
{
    public bool CheckTriggerRewardStory() => false;
}
