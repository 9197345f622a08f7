namespace Town;

/// <summary>Clothes.</summary>
public sealed partial class ModuleDressUp : ModuleBase
{
}
