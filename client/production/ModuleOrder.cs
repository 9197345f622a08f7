namespace Town;

/// <summary>The order board, the merchant ship and other orders.</summary>
public sealed partial class ModuleOrder : ModuleBase
{
    /// <summary>Seconds that the merchant ship stays.</summary>
    public int orderShipOpenTotalTime => ModuleTemplate.GetConfigValue("account.orderShipOpenTime", 0);
}
