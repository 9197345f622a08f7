namespace Town;

// The map of the open rift, drawn for this player and kept in a file of its own.
public partial class ModuleRift
{
    public const string RIFT_DIR = "rift/";

    /// <summary>The rift from which the file on the disk was drawn.</summary>
    (string MapId, int Time) _drawn;

    static readonly PersonalLayouts Files = new(RIFT_DIR);

    public override string? FileOfMap(int mapId) => IsRiftMap(mapId) ? GetMapFilePath() : null;

    /// <summary>Where the map of the open rift lies; "" when there is none.</summary>
    public string GetMapFilePath()
    {
        if (mapId == "") return "";
        if (IsRiftOpen() && !Files.Has(mapId)) SaveLayout();
        return IsRiftOpen() && Files.Has(mapId) ? Files.PathOf(mapId, full: true) : MapManager.GetMapFilePath(mapId.ToInt());
    }

    /// <summary>Draws the map again if it belongs to another rift. Most news from the server doesn't change it.</summary>
    void SaveLayoutWhenNew()
    {
        if (_drawn != (mapId, _rift.time) || !Files.Has(mapId)) SaveLayout();
    }

    void SaveLayout()
    {
        if (Files.Save(mapId, mapId, layout => moduleTpl.SetRiftResources(layout, _rift))) _drawn = (mapId, _rift.time);
    }

    void _DeleteMapData()
    {
        if (mapId != "") Files.Delete(mapId, mapId);
    }

    static void _DeleteRiftCache() => Files.DeleteAll();

    /// <summary>Deletes maps of older versions, once for each player on each device.</summary>
    public static bool ClearOldVersionCache()
    {
        string key = $"clearOldVersionCache_{moduleUser.userId}";
        if (Preferences.GetInt(key) != 0) return false;
        _DeleteRiftCache();
        Preferences.Set(key, 1);
        return true;
    }

    /// <summary>Whether something that counts for orders of a kind still stands in the open rift.</summary>
    public bool FindResByOrderType(int orderType, RespFindResourcesAllMap? found)
    {
        if (!IsRiftOpen() || Json.Read<MapSaveData>(FileManager.Instance.ReadAllText(Files.PathOf(mapId, full: false))) is not { } layout)
            return false;
        var gone = (found?.mapDelete ?? []).ToHashSet();
        return Array.Exists(layout.obj_json_data, one => one.type == OBJECT_TYPE.RESOURCE && !gone.Contains($"{one.id}")
            && moduleTpl.GetMapResourceTpl(one.resource_id)?.orderType == orderType);
    }
}
