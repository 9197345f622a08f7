/*
 * Gives a test a temporary content folder and new global modules, so that it reads only the tables
 * it writes. Table and File can be chained, and Complaints collects what is logged above Info.
 * Dispose restores the earlier folders and deletes the temporary one, but leaves the new modules
 * in place.
 */
namespace Town.Tests;

/// <summary>A folder with just the content files that a test needs, and the modules that read them.</summary>
public sealed class TestContent : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so these still see the folders that
    /// were set before.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("town").FullName, _contentBefore = Folders.Content, _homeBefore = Folders.Home;
    readonly List<string> _log = [];

    public TestContent()
    {
        Folders.Set(Path.Combine(_folder, "content"), Path.Combine(_folder, "home"));
        Directory.CreateDirectory(Path.Combine(Folders.Content, "Template"));
        ZOZire.moduleUpdate = new();
        ZOZire.moduleTpl = new();
        ZOZire.moduleLang = new();
        ZOZire.moduleNet = new();
        ZOZire.moduleSDK = new();
        ZOZire.moduleUser = new();
        ZOZire.moduleMap = new();
        ZOZire.moduleItem = new();
        ZOZire.moduleGift = new();
        ZOZire.moduleRift = new();
        ZOZire.moduleBuildingAppearance = new();
        Log.Written += Note;
    }

    /// <summary>Warnings and errors, in order.</summary>
    public IReadOnlyList<string> Complaints => _log;

    /// <param name="rows">Relaxed JSON: 'single quotes' and bare names will do.</param>
    public TestContent Table(string name, string rows) => File($"Template/{name}.json", rows);

    /// <summary>
    /// Overwrites a file of that name; the name may contain folders, which are created.
    /// </summary>
    public TestContent File(string name, string text)
    {
        string file = Path.Combine(Folders.Content, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        System.IO.File.WriteAllText(file, text);
        return this;
    }

    public void Dispose()
    {
        // Log.Written outlives this object and would go on calling it.
        Log.Written -= Note;
        Folders.Set(_contentBefore, _homeBefore);
        Directory.Delete(_folder, recursive: true);
    }

    void Note(string text, string stack, LogKind kind)
    {
        if (kind != LogKind.Info) _log.Add(text);
    }
}
