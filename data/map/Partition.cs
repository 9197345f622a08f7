namespace Town;

/// <summary>Parts of a building that are built one by one have numbers of their own on the map, below zero.</summary>
public static class Partition
{
    const int MOST = 20;

    public static int GlobalId(int itemId, string partitionId) =>
        itemId < 0 || string.IsNullOrEmpty(partitionId) ? itemId : -(itemId * MOST + int.Parse(partitionId));

    public static string GlobalId(string itemId, string partitionId) =>
        string.IsNullOrEmpty(partitionId) ? itemId : GlobalId(int.Parse(itemId), partitionId).ToString();

    /// <summary>The building to which a part belongs; anything else is itself.</summary>
    public static int ItemId(int globalId) => globalId < 0 ? -globalId / MOST : globalId;

    /// <summary>Empty for what is no part.</summary>
    public static string PartitionId(int globalId) => globalId < 0 ? $"{-globalId % MOST}" : "";
}
