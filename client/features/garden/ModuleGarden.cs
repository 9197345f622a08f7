namespace Town;

/// <summary>The garden map.</summary>
public sealed partial class ModuleGarden : ModuleBase
{
}
