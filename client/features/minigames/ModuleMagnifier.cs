namespace Town;

/// <summary>The magnifier puzzle.</summary>
public sealed partial class ModuleMagnifier : ModuleBase
{
}
