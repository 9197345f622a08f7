namespace Town;

/// <summary>Little helpers on the map.</summary>
public sealed partial class ModuleMinion : ModuleBase
{
}
