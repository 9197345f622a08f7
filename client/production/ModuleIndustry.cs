namespace Town;

/// <summary>Trades that make buildings better.</summary>
public sealed partial class ModuleIndustry : ModuleBase
{
}
