namespace Town;

/// <summary>The merchant ship as its window and its place at the pier show it.</summary>
public sealed partial class OrderMerchantShipDataManager
{
    public static OrderMerchantShipDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateDataFromServer(Player.OrderShipInfo info) { }
}
