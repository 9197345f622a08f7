namespace Town;

/// <summary>Logs the first files of the content: those that came with the game, and those that updates have brought.</summary>
[ForScripts]
public static class TestFileReadAndWrite
{
    public static void TestFile()
    {
        var files = FileManager.Instance;
        foreach (string address in (string[])[$"file:///{files.GetWriteablePath()}version_config",
            $"{files.GetReadOnlyPath()}version_config", $"{files.GetBundleReadOnlyPath()}Android",
            $"file:///{files.GetBundleWriteablePath()}Android"])
        {
            Log.Info(address);
            Log.Info(files.ReadAllTextByFullPath(address));
        }
    }
}
