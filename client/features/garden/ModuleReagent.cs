namespace Town;

/// <summary>What helps plants grow.</summary>
public sealed partial class ModuleReagent : ModuleBase
{
}
