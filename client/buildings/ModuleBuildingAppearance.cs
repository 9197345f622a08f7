namespace Town;

/// <summary>Other looks for buildings.</summary>
public sealed partial class ModuleBuildingAppearance : ModuleBase
{
}
