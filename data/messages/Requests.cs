namespace Town;

/// <summary>What the client asks of the server. It is sent under the name of its record without "Req", with the members in their order.
/// One that has a default is left out when it is null.</summary>
public abstract record Request
{
    /// <summary>The name under which it is sent.</summary>
    public string op => NameOf(GetType());

    public static string NameOf(Type record) => char.ToLowerInvariant(record.Name[3]) + record.Name[4..];
}

/// <summary>A request with the record that answers it. To any other one the server only says whether it accepts it.</summary>
public abstract record Request<TReply> : Request where TReply : class;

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
