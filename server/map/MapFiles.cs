namespace Town.Server;

/// <summary>The maps as they were laid out. Each is read when the first player comes.</summary>
public sealed class MapFiles(string content)
{
    readonly Dictionary<int, MapFile?> _maps = [];

    /// <summary>Returns the map with this id, or null if there is none.</summary>
    public MapFile? Find(string mapId)
    {
        if (!int.TryParse(mapId, out int id)) return null; // the name becomes part of a path
        return _maps.GetOrAdd(id, Read);
    }

    MapFile? Read(int id)
    {
        string layout = PathOf($"scene_map_{id}");
        if (!File.Exists(layout) || Json.Read<MapLayout<MapObject>>(File.ReadAllText(layout)) is not { } map) return null;
        return new(map, File.ReadAllBytes(PathOf($"block_data_{map.scene_id}")), File.ReadAllBytes(PathOf($"fog_data_{map.scene_id}")));
    }

    string PathOf(string file) => Path.Combine(content, "SavedMap", file);
}

/// <summary>One map: what stands on it from the start, its ground and its fog. Shared by all players, never changed.</summary>
public sealed record MapFile(MapLayout<MapObject> Layout, byte[] Ground, byte[] Fog)
{
    public Dictionary<string, MapObject> Objects { get; } = Layout.obj_json_data.ToDictionary(static one => $"{one.id}");

    public int FogLength => Layout.width / Town.Fog.BLOCK * (Layout.height / Town.Fog.BLOCK);
}
