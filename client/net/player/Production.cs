namespace Town.Player;

public sealed class ComposeItem
{
    public int Id { get; set; }
    public int ItemId { get; set; }
    public int ResourceId { get; set; }
    public int EndTime { get; set; }
    public int ProductionStatus { get; set; }
}

public sealed class ComposeList
{
    public List<ComposeItem> ComposeItems { get; set; } = [];
}

/// <summary>What the animals of one building make.</summary>
public sealed class LivestockData
{
    public int ItemId { get; set; }
    public int ProductNum { get; set; }

    /// <summary>0 when nothing is being made.</summary>
    public int LastProductStartTime { get; set; }

    public int TotalProductNum { get; set; }
    public int ResourceId { get; set; }
    public string GId { get; set; }
}

public sealed class LivestockDataList
{
    public List<LivestockData> LivestockDatas { get; set; } = [];
}

public sealed class CropData
{
    public int ItemId { get; set; }
    public int CropId { get; set; }
    public int EndTime { get; set; }
}

/// <summary>A melting building; each of its three places is busy until its end time.</summary>
public sealed class MeltItem
{
    public int ItemId { get; set; }
    public int CurrentQueue { get; set; }
    public int CurrentQueuePoint { get; set; }
    public int EndTime1 { get; set; }
    public int EndTime2 { get; set; }
    public int EndTime3 { get; set; }
}

public sealed class MeltList
{
    public List<MeltItem> MeltItems { get; set; } = [];
}

/// <summary>The research that is under way. If no cost is left, there is none.</summary>
public sealed class GraduateInfo
{
    public int ResourceId { get; set; }
    public int EndTime { get; set; }
    public int LeftCost { get; set; }
}

public sealed class UserWorker
{
    public int WorkerNum { get; set; }
    public int Timestamp { get; set; }
}

public sealed class UserWorkerList
{
    public List<UserWorker> UserWorkers { get; set; } = [];
}
