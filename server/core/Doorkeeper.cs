namespace Town.Server;

/// <summary>A lock file: lets one server at a time use a home folder. The server writes down there on which port it answers.</summary>
public sealed class Doorkeeper : IDisposable
{
    readonly FileStream _door;
    readonly string _word;

    Doorkeeper(FileStream door, string word)
    {
        _door = door;
        _word = word;
        File.Delete(word); // left behind by a server that was killed
    }

    /// <summary>Takes the home folder. If another server uses it, returns null and its HTTP port, or 0 until that is known.</summary>
    public static Doorkeeper? Enter(string home, out int otherPort)
    {
        Directory.CreateDirectory(home);
        string word = Path.Combine(home, "server.port");
        otherPort = 0;
        try { return new(new(Path.Combine(home, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), word); }
        catch (IOException)
        {
            if (File.Exists(word)) otherPort = File.ReadAllText(word).Trim().ToInt();
            return null;
        }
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
