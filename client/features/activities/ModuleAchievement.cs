namespace Town;

/// <summary>Achievements and adventure levels.</summary>
public sealed partial class ModuleAchievement : ModuleBase
{
}
