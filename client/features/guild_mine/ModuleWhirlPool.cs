namespace Town;

/// <summary>The whirlpool.</summary>
public sealed partial class ModuleWhirlPool : ModuleBase
{
}
