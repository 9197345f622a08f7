namespace Town;

/// <summary>What buildings make, and their queues.</summary>
public sealed partial class ModuleProduct : ModuleBase
{
}
