namespace Town;

/// <summary>Trade with plants.</summary>
public sealed partial class ModulePlantTrading : ModuleBase
{
    public const string PlANTING_TRADING_GOLD_UPDATE = "PlANTING_TRADING_GOLD_UPDATE";

    /// <summary>What plants are paid with.</summary>
    public static string RiftGoldItemId => ModuleItem.ConfigText("garden.RiftGoldItemId");

    [Unbuilt] public void GetPlantingTradingDataBySelf() { }

    /// <param name="index">The place on the shelf.</param>
    /// <param name="goodsType">A seed or a plant: QMConfig.MAPITEM_TYPE_*.</param>
    /// <param name="paramStr">What a seed was bred from, or the pollen that a plant still has.</param>
    [Unbuilt] public Task<bool> SellPlantingTradingGoods(int index, int goodsType, string goodsId, string paramStr, int num, int price, string plantGid) => Task.FromResult(false);

    /// <summary>Something was sold.</summary>
    [Unbuilt] public bool GetHasReward() => false;
}
