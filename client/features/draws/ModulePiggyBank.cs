namespace Town;

/// <summary>A savings offer.</summary>
public sealed partial class ModulePiggyBank : ModuleBase
{
}
