namespace Town;

// The open yawn as it was drawn for this player: a map file of its own.
public partial class ModuleRift
{
    public const string RIFT_DIR = "rift/";

    /// <summary>What the file on the disk was drawn from.</summary>
    (string MapId, int Time) _drawn;

    static string Folder => FileManager.Instance.GetWriteablePath() + RIFT_DIR;

    /// <summary>All files of this player begin like this. Ids come from the server and become names of files.</summary>
    static string Prefix => Plain(ZOZire.moduleUser.userId[(ZOZire.moduleUser.userId.IndexOf('-') + 1)..]) + "-";

    static string Plain(string id) => string.Concat(id.Where(static sign => char.IsAsciiLetterOrDigit(sign) || sign == '-'));

    string _GetMapFilePath(bool full) => (full ? Folder : RIFT_DIR) + Prefix + Plain(mapId);

    /// <summary>Where the map of the open yawn lies; "" when there is none.</summary>
    public string GetMapFilePath()
    {
        if (mapId == "") return "";
        if (IsRiftOpen() && !File.Exists(_GetMapFilePath(true))) SaveLayout();
        return IsRiftOpen() && File.Exists(_GetMapFilePath(true)) ? _GetMapFilePath(true) : MapManager.GetMapFilePath(mapId.ToInt());
    }

    /// <summary>Most news from the server change nothing about it.</summary>
    void SaveLayoutWhenNew()
    {
        if (_drawn != (mapId, _rift.time) || !File.Exists(_GetMapFilePath(true))) SaveLayout();
    }

    void SaveLayout()
    {
        if (Json.Read<MapSaveData>(ZOZire.moduleUpdate.ReadZipText(MapManager.GetMapFilePath(mapId.ToInt()))) is not { } layout) return;
        Tables.DrawRift(layout, _rift);
        try
        {
            Directory.CreateDirectory(Folder);
            File.WriteAllText(_GetMapFilePath(true), Json.Write(layout));
            _drawn = (mapId, _rift.time);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { Log.Error("keeping the map of a yawn", failure); }
    }

    void _DeleteMapData()
    {
        if (mapId == "") return;
        File.Delete(_GetMapFilePath(true));
        _DeletePosCache(mapId);
    }

    /// <summary>A new yawn begins where it begins, not where somebody stood in the last one.</summary>
    static void _DeletePosCache(string mapId)
    {
        foreach (string axis in (string[])["X", "Y"]) Preferences.Delete($"NPC_POS_{axis}_{ZOZire.moduleUser.userId}_{mapId}");
    }

    static void _DeleteRiftCache()
    {
        if (!Directory.Exists(Folder)) return;
        foreach (string file in Directory.GetFiles(Folder, Prefix + "*"))
        {
            File.Delete(file);
            _DeletePosCache(Path.GetFileName(file)[Prefix.Length..]);
        }
    }

    /// <summary>Once for each player on each device.</summary>
    public static bool ClearOldVersionCache()
    {
        string key = $"clearOldVersionCache_{ZOZire.moduleUser.userId}";
        if (Preferences.GetInt(key) != 0) return false;
        _DeleteRiftCache();
        Preferences.Set(key, 1);
        return true;
    }

    /// <summary>Whether something that orders of a kind count still stands in the open yawn.</summary>
    public bool FindResByOrderType(int orderType, RespFindResourcesAllMap? found)
    {
        if (!IsRiftOpen() || Json.Read<MapSaveData>(FileManager.Instance.ReadAllText(_GetMapFilePath(false))) is not { } layout) return false;
        var gone = (found?.mapDelete ?? []).ToHashSet();
        return Array.Exists(layout.obj_json_data, one => one.type == OBJECT_TYPE.RESOURCE && !gone.Contains($"{one.id}") && Tables.GetMapResourceTpl(one.resource_id)?.orderType == orderType);
    }
}
