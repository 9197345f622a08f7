namespace Town;

/// <summary>Records that are parts of requests.</summary>
public class ReqCommon
{
    /// <summary>A map object that an action uncovered, which may count as found for a task.</summary>
    public record UnlockItemData
    {
        public string mapId = "", itemId = "";
        /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
        public int resourceType;
        public string resourceId = "";
    }

    // ---- commands of testers

    public class Money
    {
        public string financeId = "";
        public int amount;
    }

    public class Prize
    {
        public string type = "", itemId = "";
        public int prizeType, itemNum, itemType;
    }
}
