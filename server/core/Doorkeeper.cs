namespace Town.Server;

/// <summary>A lock file: lets one server at a time use a home folder. The server writes down there on which port it answers.</summary>
public sealed class Doorkeeper : IDisposable
{
    readonly FileStream _door;
    readonly string _home, _word;

    Doorkeeper(FileStream door, string home, string word)
    {
        _door = door;
        _home = home;
        _word = word;
        File.Delete(word); // left behind by a server that was killed
    }

    /// <summary>Takes the home folder. If another server uses it, returns null and its HTTP port, or 0 until that is known.</summary>
    public static Doorkeeper? Enter(string home, out int otherPort)
    {
        Directory.CreateDirectory(home);
        string word = Path.Combine(home, "server.port");
        otherPort = 0;
        try { return new(new(Path.Combine(home, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), home, word); }
        catch (IOException)
        {
            if (File.Exists(word)) otherPort = File.ReadAllText(word).Trim().ToInt();
            return null;
        }
    }

    /// <summary>Asks the server that uses the home folder to go on until the result is disposed; null if it can't be asked.</summary>
    public static IDisposable? Join(string home) => Open(GuestList(home), FileShare.ReadWrite);

    /// <summary>Whether other games have joined this server and are still open.</summary>
    public bool HasGuests
    {
        get
        {
            if (!File.Exists(GuestList(_home))) return false;
            using var list = Open(GuestList(_home), FileShare.None);
            return list is null;
        }
    }

    /// <summary>The file that all guests hold open.</summary>
    static string GuestList(string home) => Path.Combine(home, "server.guests");

    static FileStream? Open(string file, FileShare share)
    {
        try { return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, share); }
        catch (IOException) { return null; }
    }

    /// <summary>Writes down the HTTP port. Returns false if the disk has no room for it.</summary>
    public bool WritePort(int httpPort)
    {
        try
        {
            File.WriteAllText(_word + ".new", $"{httpPort}");
            File.Move(_word + ".new", _word, overwrite: true); // readers find the whole file or none
            return true;
        }
        catch (IOException) { return false; }
    }

    public void Dispose()
    {
        File.Delete(_word);
        _door.Dispose();
    }
}
