namespace Town;

/// <summary>Trade with plants.</summary>
public sealed partial class ModulePlantTrading : ModuleBase
{
    public const string PlANTING_TRADING_GOLD_UPDATE = "PlANTING_TRADING_GOLD_UPDATE";

    /// <summary>What plants are paid with.</summary>
    public static string RiftGoldItemId => ModuleItem.ConfigText("garden.RiftGoldItemId");

    [Unbuilt] public void GetPlantingTradingDataBySelf() { }
}
