namespace Town;

/// <summary>Star stones.</summary>
public sealed partial class ModuleStarStone : ModuleBase
{
}
