namespace Town;

/// <summary>Rewarded adverts.</summary>
public sealed partial class ModuleAd : ModuleBase
{
    public bool IsAdEnabledForBuilding(string tplId) => false;

    /// <summary>Offers an advert that speeds something up.</summary>
    public void TryTriggerAd(string type, string itemId) { }
}
