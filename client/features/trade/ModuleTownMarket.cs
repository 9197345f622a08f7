namespace Town;

/// <summary>Market stalls.</summary>
public sealed partial class ModuleTownMarket : ModuleBase
{
}
