namespace Town;

/// <summary>The orders of the current map as board and windows show them.</summary>
public sealed class OrderBoardDataManager
{
    /// <summary>Milliseconds between two deliveries.</summary>
    public const int COOL_DOWN_TIME = 10_000;

    public static OrderBoardDataManager Instance { get; } = new();

    /// <summary>When the last delivery began, by the server's clock in milliseconds.</summary>
    public ulong last_deliver_time;

    List<OrderBoardItemData> order_items = [];

    public List<OrderBoardItemData> GetOrderItemData() => moduleOtherUser.Viewing ? moduleOtherUser.GetOrderItemData() : order_items;

    /// <summary>From 1 on the next delivery may begin.</summary>
    public float GetDeliverCoolDown() => (TimeManager.Instance.GetServerTimeMS() - last_deliver_time) / (float)COOL_DOWN_TIME;

    public void RpOrderBoardList(Player.OrderBoardInfo data)
    {
        if (moduleOtherUser.Viewing) return;
        order_items = data.OrderBoardItems.ConvertAll(static order => new OrderBoardItemData(order));
        OrderBoardView.instance.OrNull()?.OrdersChanged();
        OrderBoardBuildGameObject.instance.OrNull()?.UpdateOrderSlots();
    }
}
