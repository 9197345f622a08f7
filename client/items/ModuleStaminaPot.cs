namespace Town;

/// <summary>The pot that saves stamina.</summary>
public sealed partial class ModuleStaminaPot : ModuleBase
{
}
