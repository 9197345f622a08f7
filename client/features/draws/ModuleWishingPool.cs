namespace Town;

/// <summary>The wishing pool.</summary>
public sealed partial class ModuleWishingPool : ModuleBase
{
}
