namespace Town;

/// <summary>Swaps between players.</summary>
public sealed partial class ModuleExchangeBoard : ModuleBase
{
}
