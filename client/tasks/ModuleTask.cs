namespace Town;

/// <summary>Main, side and activity tasks.</summary>
public sealed partial class ModuleTask : ModuleBase
{
}
