namespace Town;

/// <summary>The order board, the merchant ship and other orders.</summary>
public sealed partial class ModuleOrder : ModuleBase
{
}
