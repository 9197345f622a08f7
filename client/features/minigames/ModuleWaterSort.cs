/*
 * Receives the sorting puzzle's data through a handler whose array may be null.
 */
namespace Town;

/// <summary>The sorting puzzle.</summary>
public sealed partial class ModuleWaterSort : ModuleBase
{
    [Unbuilt] public void HandleWaterSortingDatas(RespCommon.RespWaterSortData[]? datas) { }
}
