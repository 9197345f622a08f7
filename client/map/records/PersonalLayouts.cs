using System.Text;
using Newtonsoft.Json;

namespace Town;

/// <summary>Maps that were drawn for one player. Each is a file of its own, from which the map is loaded as from any other.</summary>
/// <param name="dir">Their folder below the game's own; it ends in "/".</param>
public sealed class PersonalLayouts(string dir)
{
    string Folder => FileManager.Instance.GetWriteablePath() + dir;

    /// <summary>All files of this player begin like this. Ids come from the server and become names of files.</summary>
    static string Prefix => Plain(moduleUser.userId[(moduleUser.userId.IndexOf('-') + 1)..]) + "-";

    static string Plain(string id) => string.Concat(id.Where(static sign => char.IsAsciiLetterOrDigit(sign) || sign == '-'));

    public string PathOf(string name, bool full) => (full ? Folder : dir) + Prefix + Plain(name);

    public bool Has(string name) => File.Exists(PathOf(name, full: true));

    /// <summary>Whether a map's file is there and can be read, whatever the disk has been through.</summary>
    public bool IsWhole(string name)
    {
        try { return Has(name) && Json.Read<MapSaveData>(File.ReadAllText(PathOf(name, full: true))) is not null; }
        catch (Exception damage) when (damage is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the player's map {name} can't be read and is made anew: {damage.Message}");
            return false;
        }
    }

    /// <summary>Draws a map for the player and keeps it. Without its file the map is as it was laid out.</summary>
    public bool Save(string name, string mapId, Action<MapSaveData> draw)
    {
        if (Json.Read<MapSaveData>(moduleUpdate.ReadZipText(MapManager.GetMapFilePath(mapId.ToInt()))) is not { } layout) return false;
        draw(layout);
        try
        {
            FileManager.Instance.WriteAllBytes(PathOf(name, full: true), Encoding.UTF8.GetBytes(Json.Write(layout)));
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error("saving a player's map", failure);
            return false;
        }
    }

    public void Delete(string name, string mapId)
    {
        if (Has(name)) File.Delete(PathOf(name, full: true)); // without its folder it would throw
        ForgetPlace(mapId);
    }

    /// <summary>Deletes everything that is left of this player. The number of the map stands at the end of each file name.</summary>
    public void DeleteAll()
    {
        if (!Directory.Exists(Folder)) return;
        foreach (string file in Directory.GetFiles(Folder, Prefix + "*"))
        {
            File.Delete(file);
            ForgetPlace(Path.GetFileName(file).Split('-')[^1]);
        }
    }

    /// <summary>Forgets where somebody stood on a map, so that the next one begins at its own start.</summary>
    public static void ForgetPlace(string mapId)
    {
        foreach (string axis in (string[])["X", "Y"]) Preferences.Delete($"NPC_POS_{axis}_{moduleUser.userId}_{mapId}");
    }
}
