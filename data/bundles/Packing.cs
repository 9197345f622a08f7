namespace Town;

/// <summary>Makes sure that only one process packs the content at a time, by a file that it keeps open.
/// A game may already run on the content, and waits for what is still missing.</summary>
public static class Packing
{
    const string FILE = ".packing";

    /// <summary>Opens the file that allows packing; null while another process holds it.
    /// It is released however that process ends.</summary>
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
