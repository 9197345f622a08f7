namespace Town;

/// <summary>Parts of a building that are built one by one have ids of their own on the map, below zero.</summary>
public static class Partition
{
    const int MOST = 20;

    public static int GlobalId(int itemId, string partitionId) =>
        itemId < 0 || string.IsNullOrEmpty(partitionId) ? itemId : -(itemId * MOST + int.Parse(partitionId));

    public static string GlobalId(string itemId, string partitionId) =>
        string.IsNullOrEmpty(partitionId) ? itemId : GlobalId(int.Parse(itemId), partitionId).ToString();

    /// <summary>The id of the building to which a part belongs. Any other id stays as it is.</summary>
    public static int ItemId(int globalId) => globalId < 0 ? -globalId / MOST : globalId;

    /// <summary>The id of a part within its building; empty for anything that isn't a part.</summary>
    public static string PartitionId(int globalId) => globalId < 0 ? $"{-globalId % MOST}" : "";
}
