using Newtonsoft.Json;

namespace Town;

/// <summary>Settings for developers, read from "debug.json" beside the content or in the game's own folder.
/// Whoever has such a file counts as a developer.</summary>
public static class QMDebugData
{
    const string _fileName = "debug.json";

    /// <summary>Null while the file is missing, empty or damaged.</summary>
    public static DebugSettingData? CurrentData { get; private set; }

    /// <returns>Whether there is such a file.</returns>
    public static bool InitData()
    {
        if (!FileManager.Instance.IsFileExist(_fileName)) return false;
        try { CurrentData = Json.Read<DebugSettingData>(FileManager.Instance.ReadAllText(_fileName)); }
        catch (JsonException damage) { Log.Warning($"{_fileName} can't be read: {damage.Message}"); }
        return true;
    }

    public static void Destroy() => CurrentData = null;

    public sealed class DebugSettingData
    {
        /// <summary>The address of a list of services from which developers choose; empty if there is only one.</summary>
        public string getPlatformListUrl = "";

        public string getMapMineProgressListUrl = "";

        /// <summary>The key that signs testers' commands. The server reads it from the same file.</summary>
        public string gmKey = "";
    }
}
