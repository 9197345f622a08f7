namespace Town;

/// <summary>Reports for analysis.</summary>
public sealed partial class ModuleAnalyze : ModuleBase
{
}
