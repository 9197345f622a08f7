namespace Town;

/// <summary>Swaps between players.</summary>
public sealed partial class ModuleExchangeBoard : ModuleBase
{
    /// <summary>What can be had at such a board.</summary>
    [Unbuilt] public TplExchangeBoardLib[] GetExLib(string buildingId) => [];
}
