namespace Town;

/// <summary>Rewarded adverts.</summary>
public sealed partial class ModuleAd : ModuleBase
{
}
