namespace Town.Tests;

/// <summary>A folder with just the content files that a test needs, or with the sample world, and the modules that read them.</summary>
public sealed class TestContent : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("town").FullName, _contentBefore = Folders.Content,
        _homeBefore = Folders.Home;
    readonly List<string> _log = [];

    /// <param name="sampleWorld">Whether the folder also holds the packed sample world. What the test writes replaces files for this test
    /// alone.</param>
    public TestContent(bool sampleWorld = false)
    {
        Folders.Set(Path.Combine(_folder, "content"), Path.Combine(_folder, "home"));
        if (sampleWorld) Link(Packed, Folders.Content);
        else Directory.CreateDirectory(Path.Combine(Folders.Content, "Template"));
        moduleUpdate = new();
        moduleTpl = new();
        moduleLang = new();
        moduleNet = new();
        moduleSDK = new();
        moduleUser = new();
        moduleMap = new();
        moduleItem = new();
        moduleGift = new();
        moduleRift = new();
        moduleTask = new();
        moduleBuildingAppearance = new();
        Log.Written += Note;
    }

    /// <summary>Warnings and errors, in order.</summary>
    public IReadOnlyList<string> Complaints => _log;

    public void ForgetComplaints() => _log.Clear();

    /// <param name="rows">Relaxed JSON: 'single quotes' and bare names will do.</param>
    public TestContent Table(string name, string rows) => File($"Template/{name}.json", rows);

    /// <param name="texts">English ones, each as "id = text".</param>
    public TestContent Texts(params string[] texts) => Table("Language_English",
        $"[\n{string.Join(",\n", texts.Select(static text => text.Split(" = ")).Select(static text => $"{{\n\"id\":\"{text[0]}\",\n\"str\":\"{text[1]}\"\n}}"))}\n]");

    public TestContent File(string name, string text) => File(name, System.Text.Encoding.UTF8.GetBytes(text));

    public TestContent File(string name, byte[] content)
    {
        Remove(name);
        System.IO.File.WriteAllBytes(Path.Combine(Folders.Content, name), content);
        return this;
    }

    public void Remove(string name) => System.IO.File.Delete(Own(name));

    /// <summary>Returns the path of a file that may be replaced for this test alone. Until then, the folders above it are links to packed
    /// ones.</summary>
    public string Own(string name)
    {
        string folder = Folders.Content;
        foreach (string next in name.Split('/')[..^1])
        {
            folder = Path.Combine(folder, next);
            if (new DirectoryInfo(folder).LinkTarget is not { } packed) continue;
            Directory.Delete(folder);
            Link(packed, folder);
        }
        Directory.CreateDirectory(folder);
        return Path.Combine(Folders.Content, name);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        Folders.Set(_contentBefore, _homeBefore);
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The folder with the sample world as the game gets it.</summary>
    public static string Packed { get; } = Path.Combine(Checkout(), ".packed");

    static string Checkout()
    {
        string? root = AppContext.BaseDirectory;
        while (root is not null && !System.IO.File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
        return root ?? throw new DirectoryNotFoundException("tests run inside a checkout");
    }

    /// <summary>Links whole folders at once: the sample world has a thousand files, and most tests change none.</summary>
    static void Link(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (string entry in Directory.EnumerateFileSystemEntries(from))
            Directory.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(entry)), entry);
    }

    void Note(string text, string stack, LogKind kind)
    {
        if (kind != LogKind.Info) _log.Add(text);
    }
}
