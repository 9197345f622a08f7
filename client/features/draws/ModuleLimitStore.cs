namespace Town;

/// <summary>Shops that stay for a few days.</summary>
public sealed partial class ModuleLimitStore : ModuleBase
{
}
