using System.Text;

namespace Town.Server;

/// <summary>The server's log, a file beside its state. It never takes much room, and a full disk only costs its lines.</summary>
public sealed class ServerLog(string home)
{
    const long LONGEST = 8 << 20;

    readonly Lock _lock = new();
    readonly string _file = Path.Combine(home, "server.log");

    public void Write(string line)
    {
        lock (_lock)
            try
            {
                if (new FileInfo(_file) is { Exists: true, Length: > LONGEST }) File.Move(_file, _file + ".old", overwrite: true);
                File.AppendAllText(_file, line + "\n", Encoding.UTF8);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }
}
