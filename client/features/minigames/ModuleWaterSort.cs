namespace Town;

/// <summary>The sorting puzzle.</summary>
public sealed partial class ModuleWaterSort : ModuleBase
{
    public void HandleWaterSortingDatas(RespCommon.RespWaterSortData[]? datas) { }
}
