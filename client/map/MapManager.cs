namespace Town;

/// <summary>The map that stands on the screen.</summary>
public sealed partial class MapManager : Component
{
    public static MapManager? Instance => null;

    /// <summary>A map is being built up: what the server says of it is kept until then.</summary>
    public bool is_enter_map;

    public void ClearMap() { }

    public int Pos2Index(Vector2i pos) => 0;

    public BaseGameObjectData? GetGameObjectData(int item_id) => null;

    public void UpdateOnEnter(Player.MapData mapData) { }

    public void UpdateOnEnter(List<int> deleteIds) { }

    public void UpdateMapFromServerData(List<Player.MapItem> items) { }

    public void UpdateMapFromServerData(List<int> deleteIds) { }

    /// <summary>Parts of a building have numbers below zero.</summary>
    public static int GetGlobalId(int itemId, string partitionId) => Partition.GlobalId(itemId, partitionId);

    public static bool IsPartition(int globalId) => globalId < 0;

    public static bool IsPartition(string globalId) => IsPartition(int.Parse(globalId));
}
