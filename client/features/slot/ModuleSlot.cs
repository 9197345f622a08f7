namespace Town;

/// <summary>The slot machine.</summary>
public sealed partial class ModuleSlot : ModuleBase
{
}
