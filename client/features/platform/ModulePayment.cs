namespace Town;

/// <summary>Purchases.</summary>
public sealed partial class ModulePayment : ModuleBase
{
}
