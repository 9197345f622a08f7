namespace Town.Player;

// The player's state as the client keeps it, with numbers for ids. Replies are turned into these records. They are never sent or stored,
// and a manager keeps the very record that it was given.

public enum MapStatus { Locked, UnLocked, Done }

public enum RewardStatus { NotReached, Reached, Claimed }

/// <summary>An object on a map; parts of a building have numbers below zero.</summary>
public sealed class MapItem
{
    public int ItemId { get; set; }
    public int ResourceId { get; set; }
    public int PosId { get; set; }
    public int Style { get; set; }
    public int Status { get; set; }
    public int LeftCost { get; set; }
    public int TotalCost { get; set; }
    public int QueueNum { get; set; }

    /// <summary>One entry for each piece that lies ready.</summary>
    public int[] Outputs { get; set; }

    public int ResourceType { get; set; }
    public bool CanEdit { get; set; }
    public string TargetItemIds { get; set; }
    public string MineSubTaskId { get; set; }
    public int TraderId { get; set; }
    public string LightName { get; set; }
    public string QuestionId { get; set; }
    public int CurrQuestion { get; set; }
    public int CDTime { get; set; }
    public int LeftCount { get; set; }
    public int ActiveTime { get; set; }
    public string BuildLockItemIds { get; set; }
}

public sealed class MapData
{
    public List<MapItem> mapItems { get; set; } = [];

    /// <summary>Base64; empty when the fog did not change.</summary>
    public string FogData { get; set; } = "";
}

public sealed class MapDelete
{
    public int[] ItemIdLists { get; set; }
}

public sealed class MapInfo
{
    public int MapId { get; set; }
    public MapStatus MapState { get; set; }
    public bool IsEnter { get; set; }

    /// <summary>The end of a map that is open for a while only.</summary>
    public int Timestamp { get; set; }

    public string MainActors { get; set; } = "";
    public string FollowActors { get; set; }
}

public sealed class MapInfoList
{
    public List<MapInfo> MapInfoes { get; set; } = [];
}

public sealed class AirshipInfo
{
    public int AppearTime { get; set; }
}
