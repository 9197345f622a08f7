namespace Town;

/// <summary>Parts and decorations of buildings.</summary>
public sealed partial class ModuleMapBuilding : ModuleBase
{
}
