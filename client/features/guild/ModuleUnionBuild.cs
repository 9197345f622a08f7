namespace Town;

/// <summary>What all players build together.</summary>
public sealed partial class ModuleUnionBuild : ModuleBase
{
}
