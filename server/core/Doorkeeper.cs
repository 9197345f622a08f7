namespace Town.Server;

/// <summary>Who may use this home: one server at a time. It leaves word at which port it answers.</summary>
public sealed class Doorkeeper : IDisposable
{
    readonly FileStream _door;
    readonly string _word;

    Doorkeeper(FileStream door, string word)
    {
        (_door, _word) = (door, word);
        File.Delete(word); // of one that was killed
    }

    /// <summary>Null when another server lives here; then its HTTP port, if it has said it already.</summary>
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

    /// <summary>False while there is no room for it.</summary>
    public bool Say(int httpPort)
    {
        try
        {
            File.WriteAllText(_word + ".new", $"{httpPort}");
            File.Move(_word + ".new", _word, overwrite: true); // whoever looks finds all of it or nothing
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
