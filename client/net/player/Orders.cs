/*
 * Holds the order board, the merchant ship and the traders as plain data for the order windows.
 * OrderReplies builds orders, ships and traders from server records, and nothing here checks or
 * calculates.
 */
namespace Town.Player;

public sealed class OrderInfo
{
    public int OrderId { get; set; }
    public List<StructIDNum> OrderLists { get; set; } = [];
    public bool WithTools { get; set; }
    public int NpcId { get; set; }
    public int EndTime { get; set; }
    public string FirstToolId { get; set; } = "";
    public bool IsActivity { get; set; }
}

public sealed class OrderBoardInfo
{
    public List<OrderInfo> OrderBoardItems { get; set; } = [];
}

public sealed class OrderBoardReward
{
    public List<StructIDNum> ItemRewards { get; set; } = [];
}

/// <summary>The merchant ship: three rows of cargo, one after the other.</summary>
public sealed class OrderShipInfo
{
    /// <summary>
    /// A finished slot stays in the list with ItemNum 0, so that a position still tells the row and
    /// column.
    /// </summary>
    public List<StructIDNum> OrderLists { get; set; } = [];
    public List<StructIDNum> RewardIds { get; set; } = [];
    /// <summary>
    /// Empty unless the ship is at its gift stage; then it has the entries of RewardIds.
    /// </summary>
    public List<StructIDNum> LastRewardIds { get; set; } = [];
    public int StartTime { get; set; }
}

public sealed class BusinessmanInfo
{
    public int BusinessmanId { get; set; }
    public int[] SaleInfoes { get; set; }
    public int EndTime { get; set; }
    public RewardStatus Status { get; set; }
}

public sealed class BusinessmanList
{
    public List<BusinessmanInfo> BusinessmanInfoes { get; set; } = [];
}
