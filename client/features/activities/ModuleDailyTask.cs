namespace Town;

/// <summary>Daily tasks.</summary>
public sealed partial class ModuleDailyTask : ModuleBase
{
}
