namespace Town;

/// <summary>Questions that buildings ask.</summary>
public sealed partial class ModuleBuildingQuestion : ModuleBase
{
}
