namespace Town;

/// <summary>Makes sure that only one process packs the content at a time, by a file that it keeps open.
/// A game may already run on the content. It waits for what is still missing, and says what that is.</summary>
public static class Packing
{
    const string FILE = ".packing", WANTED = ".wanted";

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

    /// <summary>Asks the packer to make a bundle next, by an empty file of the same name. If that can't be written, it comes in its
    /// turn.</summary>
    public static void Want(string content, string name)
    {
        string folder = Path.Combine(content, WANTED);
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(Path.Combine(folder, name), []);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>The names of what games wait for, the latest wish first.</summary>
    public static string[] Wanted(string content) =>
        new DirectoryInfo(Path.Combine(content, WANTED)) is { Exists: true } folder
            ? [.. folder.GetFiles().OrderByDescending(static wish => wish.LastWriteTimeUtc).Select(static wish => wish.Name)]
            : [];

    /// <summary>Forgets all wishes.</summary>
    public static void Forget(string content)
    {
        string folder = Path.Combine(content, WANTED);
        if (!Directory.Exists(folder)) return;
        try { Directory.Delete(folder, recursive: true); }
        catch (IOException) { } // somebody has just made another
    }
}
