namespace Town;

/// <summary>Settings for developers, read from "debug.json" where there is one.</summary>
public static class QMDebugData
{
    public static bool InitData() => FileManager.Instance.IsFileExist("debug.json");

    /// <summary>Where developers choose among several services; none: there is only one.</summary>
    public static string getPlatformListUrl { get; private set; } = "";

    public static void Destroy() { }
}
