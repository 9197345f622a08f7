namespace Town;

// The maze's current map as it was drawn up for this player: a file of its own, kept until they leave it.
public sealed partial class ModuleMaze
{
    public const string MAZE_DIR = "maze/";

    static readonly PersonalLayouts Files = new(MAZE_DIR);

    /// <summary>When the map was drawn up.
    /// When the maze begins again, the same map comes with another time, perhaps while the player was on another device.</summary>
    int _drawn;

    string FileName => $"{_scheduleId.Replace('-', '_')}-{_drawn}-{_mapId}";

    void _CreateMazeMap(string mapId, Dictionary<string, Dictionary<string, int>>? resourceRandom,
        Dictionary<string, int>? resourceRandom0, int time)
    {
        if ((mapId, time) != (_mapId, _drawn)) LeaveMap();
        _mapId = mapId;
        _drawn = time;
        if (mapId == "" || Files.IsWhole(FileName)) return;
        Files.Save(FileName, mapId, layout =>
            moduleTpl.SetRiftResources(layout,
                new() { mapId = mapId, time = time, resourceRandom = resourceRandom ?? [], resourceRandom0 = resourceRandom0 ?? [] }));
    }

    public override string? FileOfMap(int mapId) => IsMazeMap(mapId, isFirstMap: false) ? GetMapFilePath() : null;

    /// <summary>The path of the current map's file; "" if the player isn't on any map of the maze.</summary>
    public string GetMapFilePath() =>
        _mapId == "" ? "" : Files.Has(FileName) ? Files.PathOf(FileName, full: true) : MapManager.GetMapFilePath(_mapId.ToInt());

    /// <summary>Deletes the current map's file, as players never come back to it.</summary>
    public void LeaveMap()
    {
        if (_mapId != "") Files.Delete(FileName, _mapId);
    }

    static void _CleanMapData() => Files.DeleteAll();
}
