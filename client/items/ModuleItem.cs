namespace Town;

/// <summary>What the player owns.</summary>
public sealed partial class ModuleItem : ModuleBase
{
}
