namespace Town;

/// <summary>The cake tower.</summary>
public sealed partial class ModuleFlyingCake : ModuleBase
{
}
