namespace Town;

/// <summary>The place of a note on the model of the order board.</summary>
public sealed class OrderBoardSlot : Component
{
    /// <summary>Which of the map's orders hangs here.</summary>
    public int slot_index;

    /// <summary>The note, and the sign that the order can be filled; then the same for orders of an activity.</summary>
    public Node bg_normal, finish_icon, bg_limit, limit_finsh_icon;

    /// <summary>Shows an order, and returns whether something has become visible by that.</summary>
    public bool Show(OrderBoardItemData? order)
    {
        bool isLimited = order?.IsActivity() == true && moduleActivity.GetActivityOrderScheduleData() is not null,
            isReady = order is { end_time: 0 } && order.IsFinish();
        return Switch(bg_normal, order is not null && !isLimited) | Switch(finish_icon, isReady && !isLimited)
            | Switch(bg_limit, order is not null && isLimited) | Switch(limit_finsh_icon, isReady && isLimited);

        static bool Switch(Node piece, bool isSeen)
        {
            if (piece.ActiveSelf == isSeen) return false;
            piece.SetActive(isSeen);
            return isSeen;
        }
    }
}
