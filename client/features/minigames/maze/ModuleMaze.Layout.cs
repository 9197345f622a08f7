namespace Town;

// The patch as it was drawn for this player: a map file of its own, kept until he leaves it.
public sealed partial class ModuleMaze
{
    public const string MAZE_DIR = "maze/";

    static readonly PersonalLayouts Files = new(MAZE_DIR);

    string FileName => $"{_scheduleId.Replace('-', '_')}-{_mapId}";

    void _CreateMazeMap(string mapId, Dictionary<string, Dictionary<string, int>>? resourceRandom, Dictionary<string, int>? resourceRandom0, int time)
    {
        if (mapId != _mapId) LeaveMap();
        _mapId = mapId;
        if (mapId == "" || Files.Has(FileName)) return;
        Files.Save(FileName, mapId, layout => Tables.DrawRift(layout, new() { mapId = mapId, time = time, resourceRandom = resourceRandom ?? [], resourceRandom0 = resourceRandom0 ?? [] }));
    }

    /// <summary>Where the map lies; "" when there is none.</summary>
    public string GetMapFilePath() => _mapId == "" ? "" : Files.Has(FileName) ? Files.PathOf(FileName, full: true) : MapManager.GetMapFilePath(_mapId.ToInt());

    /// <summary>Nobody comes back to a patch.</summary>
    public void LeaveMap()
    {
        if (_mapId != "") Files.Delete(FileName, _mapId);
    }

    static void _CleanMapData() => Files.DeleteAll();
}
