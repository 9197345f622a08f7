namespace Town;

/// <summary>A log beside the saved town. It never takes much room, and a full disk only costs its lines.</summary>
public sealed class LogFile
{
    const long LONGEST = 8 << 20;

    readonly Lock _lock = new();
    readonly string _file;

    public LogFile(string file)
    {
        _file = file;
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Write($"{crash.ExceptionObject}");
    }

    public void Write(string line)
    {
        lock (_lock)
            try
            {
                if (new FileInfo(_file) is { Exists: true, Length: > LONGEST }) File.Move(_file, _file + ".old", overwrite: true);
                File.AppendAllText(_file, $"{TimeProvider.System.GetLocalNow():yyyy-MM-dd HH:mm:ss.fff} {line}\n");
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }
}
