namespace Town;

/// <summary>What the player did in a year.</summary>
public sealed partial class ModuleAnniversaryStats : ModuleBase
{
}
