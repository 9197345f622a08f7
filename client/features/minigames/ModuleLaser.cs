namespace Town;

/// <summary>The light puzzle.</summary>
public sealed partial class ModuleLaser : ModuleBase
{
}
