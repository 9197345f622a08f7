namespace Town;

/// <summary>Trade with plants.</summary>
public sealed partial class ModulePlantTrading : ModuleBase
{
    public void GetPlantingTradingDataBySelf() { }
}
