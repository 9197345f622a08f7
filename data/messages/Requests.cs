namespace Town;

/// <summary>Holds what requests are made of, where a name is worth it.</summary>
public class ReqCommon
{
    /// <summary>A map object that an action on the map brought to its task's goal.</summary>
    public record UnlockItemData
    {
        public string mapId = "", itemId = "";
        public int resourceType;
        public string resourceId = "";
    }

    // ---- what testers order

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
