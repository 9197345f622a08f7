namespace Town;

/// <summary>Maps that open for a while.</summary>
public sealed partial class ModuleRift : ModuleBase
{
}
