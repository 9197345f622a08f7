namespace Town;

/// <summary>The order board, the merchant ship and other orders.</summary>
public sealed partial class ModuleOrder : ModuleBase
{
    /// <summary>Seconds that the merchant ship stays.</summary>
    public int orderShipOpenTotalTime => ModuleTemplate.GetConfigValue("account.orderShipOpenTime", 0);

    /// <summary>The orders of the map that was just entered. False when the server doesn't answer.</summary>
    [Unbuilt] public Task<bool> HandleOrderMapData() => Task.FromResult(true);

    [Unbuilt] public void OrderBusinessmanInfoUpdateAll(RespCommon.OrderBusinessmanInfo[] list) { }

}
