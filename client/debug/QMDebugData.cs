namespace Town;

/// <summary>Settings for developers, read from "debug.json" where there is one.</summary>
public static class QMDebugData
{
    public static bool InitData() => FileManager.Instance.IsFileExist("debug.json");

    public static void Destroy() { }
}
