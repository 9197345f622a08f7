namespace Town;

/// <summary>The merchant ship of the town on the screen.</summary>
public sealed class OrderMerchantShipDataManager
{
    public static OrderMerchantShipDataManager Instance { get; } = new();

    /// <summary>The ship as the server sent it last.</summary>
    [ForScripts] Player.OrderShipInfo? _info;

    public void UpdateDataFromServer(Player.OrderShipInfo info) => _info = info;

    /// <summary>Null while no ship is known.</summary>
    public Player.OrderShipInfo? GetCurMerchantShipInfo() =>
        moduleOtherUser.Viewing ? moduleOtherUser.AsPlayerOrderShipInfo() : moduleOrder.AsPlayerOrderShipInfo();

    /// <summary>How many gems bring the player's own ship in now.</summary>
    public int GetShipSpeedCost() =>
        moduleOrder.AsPlayerOrderShipInfo() is { } ship
            ? moduleTpl.GetOrderSpeedupCostGem(ship.StartTime - Now, moduleOrder.orderShipUnopenTime)
            : 0;
}
