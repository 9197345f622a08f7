namespace Town;

/// <summary>Content is packed by one at a time, who holds a file while he is at it.
/// A game may run on it already, and waits for what it misses.</summary>
public static class Packing
{
    const string FILE = ".packing";

    /// <summary>Null while somebody else is at it. Whoever ends, however he ends, lets go.</summary>
    public static FileStream? Enter(string content)
    {
        string file = Path.Combine(content, FILE);
        try { return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose); }
        catch (IOException) when (File.Exists(file)) { return null; }
    }

    public static bool IsGoingOn(string content)
    {
        if (!File.Exists(Path.Combine(content, FILE))) return false;
        using var door = Enter(content);
        return door is null;
    }
}
