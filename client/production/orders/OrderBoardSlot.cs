namespace Town;

/// <summary>The place of a note on the model of the order board.</summary>
public sealed class OrderBoardSlot : Component
{
    /// <summary>Whose note it is, among the orders of the map.</summary>
    public int slot_index;

    /// <summary>The note, and what lies on it when everything is there; both also as an activity has them.</summary>
    public Node bg_normal, finish_icon, bg_limit, limit_finsh_icon;

    /// <summary>True when something is seen now that wasn't before.</summary>
    public bool Show(OrderBoardItemData? order)
    {
        bool isLimited = order?.IsActivity() == true && ZOZire.moduleActivity.GetActivityOrderScheduleData() is not null,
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
