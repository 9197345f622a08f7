namespace Town;

/// <summary>The maps, and everything that can be done on them.</summary>
public sealed partial class ModuleMap : ModuleBase
{
}
