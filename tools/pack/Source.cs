using System.Xml;
using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Everything there is to pack, read once. Problems are collected, so that one run shows them all.</summary>
sealed class Source
{
    readonly Dictionary<string, string> _texts = [];

    public Source(string root)
    {
        Root = root;
        Recipes = new(Path.Combine(root, "art", "recipes"));
        Gallery = new(Recipes);
        Files = [.. FilesIn("content", "*")];
        Code = [.. ((string[])["client", "server", "data/config"]).Where(folder => Directory.Exists(Path.Combine(root, folder)))
            .SelectMany(folder => FilesIn(folder, "*.cs"))];
        Tables = new(this);
        Stories = new(this);

        IEnumerable<string> FilesIn(string folder, string names) =>
            Directory.GetFiles(Path.Combine(root, folder), names, SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    public string Root { get; }

    /// <summary>All files of content/, as paths from the root.</summary>
    public IReadOnlyList<string> Files { get; }

    /// <summary>The files of the game's own code, which asks for texts, too.</summary>
    public IReadOnlyList<string> Code { get; }

    public Recipes Recipes { get; }

    public Gallery Gallery { get; }

    public Tables Tables { get; }

    public StoryBook Stories { get; }

    /// <summary>What is wrong, each with its file and place.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>How many texts wait for a translation, by language. They are shown in English.</summary>
    public SortedDictionary<string, int> Waiting { get; } = new(StringComparer.Ordinal);

    /// <summary>All files with an ending that lie in a folder of a name, whatever feature they belong to.</summary>
    public IEnumerable<string> In(string folder, string ending) =>
        Files.Where(file => file.EndsWith(ending, StringComparison.Ordinal) && file.Split('/') is [.., var parent, _] && parent == folder);

    public string Text(string file) =>
        _texts.TryGetValue(file, out string? text) ? text : _texts[file] = File.ReadAllText(Path.Combine(Root, file));

    /// <summary>What an XML file holds, or null after a problem.</summary>
    public XElement? Xml(string file)
    {
        try { return XElement.Parse(Text(file)); }
        catch (XmlException failure)
        {
            Problem($"{file}:{failure.LineNumber}", failure.Message);
            return null;
        }
    }

    public void Problem(string place, string what) => Problems.Add($"{place}: {what}");
}
