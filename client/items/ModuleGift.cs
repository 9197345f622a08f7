namespace Town;

/// <summary>Gifts, prizes and the daily sign-in.</summary>
public sealed partial class ModuleGift : ModuleBase
{
}
