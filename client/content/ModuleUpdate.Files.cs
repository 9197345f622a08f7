namespace Town;

public partial class ModuleUpdate
{
    HashSet<string>? _listed;

    /// <summary>Empty when there is no such file.</summary>
    public string ReadAllText(string name)
    {
        string updated = Path.Combine(Folders.Home, "Update", name), packed = Path.Combine(Folders.Content, name);
        return File.Exists(updated) ? File.ReadAllText(updated) : File.Exists(packed) ? File.ReadAllText(packed) : "";
    }

    /// <summary>Whether the lists of the content name this table. A file that only lies there doesn't count.</summary>
    public bool TemplateExist(string name)
    {
        _listed ??= [.. new[] { "update_file_list", "extra_file_list" }.SelectMany(list => ReadAllText(list).Split('\n')).Select(static row => row.Split(' ')[0])];
        return _listed.Contains(name.StartsWith("Template/", StringComparison.Ordinal) ? name["Template/".Length..] : name);
    }

    /// <summary>Empty when there is no such file. Each call reads it anew.</summary>
    public byte[] ReadZipBytes(string name)
    {
        string updated = Path.Combine(Folders.Home, "Update", name), packed = Path.Combine(Folders.Content, name);
        return File.Exists(updated) ? File.ReadAllBytes(updated) : File.Exists(packed) ? File.ReadAllBytes(packed) : [];
    }

    public string ReadZipText(string name) => ReadAllText(name);
}
