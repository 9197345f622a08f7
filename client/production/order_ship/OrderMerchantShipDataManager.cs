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
        ZOZire.moduleOtherUser.Viewing ? ZOZire.moduleOtherUser.AsPlayerOrderShipInfo() : ZOZire.moduleOrder.AsPlayerOrderShipInfo();

    /// <summary>How many gems bring the player's own ship in now.</summary>
    public int GetShipSpeedCost() =>
        ZOZire.moduleOrder.AsPlayerOrderShipInfo() is { } ship
            ? ZOZire.moduleTpl.GetOrderSpeedupCostGem(ship.StartTime - TimeManager.Instance.GetServerTime(),
                ZOZire.moduleOrder.orderShipUnopenTime)
            : 0;
}
