/*
 * Turns the names written in stories into ids, checked element paths and picture references. The
 * constructor reads the text.tsv files once into two dictionaries that the lookups share, while
 * window files are read only at the first element check. Any tries people before things, so a
 * person's name hides a thing of the same name. Person returns null for an unknown name; the other
 * lookups throw a FormatException.
 */
using System.Globalization;

namespace Town.Pack;

/// <summary>Finds the people and things that stories speak of.</summary>
sealed class StoryNames
{
    const string PERSON = "npc.name.";

    static readonly string[] Things = ["MapBuildingTemplate", "MapResourceTemplate"];

    readonly Source _source;
    readonly Dictionary<string, string> _people = [], _english = [];
    readonly Lazy<string[]> _windows;

    public StoryNames(Source source)
    {
        _source = source;
        _windows = new(() => [.. source.In("windows", ".xml").Select(source.Text)]);
        foreach (string line in source.Files.Where(static file => file.EndsWith("/text.tsv", StringComparison.Ordinal))
                .SelectMany(file => source.Text(file).Split('\n')))
            if (line.Split('\t') is [var key, var name, ..])
            {
                // The first line for a key wins; later duplicates are ignored.
                _english.TryAdd(key, name);
                // A line "npc.name.12", "Old Tom" makes both "Old" and "Tom" lead to "12", but not
                // "Old Tom" as a whole. A word that two people share stays with the first.
                if (key.StartsWith(PERSON, StringComparison.Ordinal))
                    foreach (string word in name.Split(' ')) _people.TryAdd(word, key[PERSON.Length..]);
            }
    }

    /// <summary>Finds a person by any word of their English name.</summary>
    public string? Person(string name) => _people.GetValueOrDefault(name);

    /// <summary>Finds a person, or a thing by its number, picture or name.</summary>
    public string Any(string name) => Person(name) ?? Thing(name);

    public string Thing(string name)
    {
        // Plain digits pass through without a check that such a row exists.
        if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out _)) return name;
        string[] found =
        [
            .. Things.SelectMany(table => _source.Tables[table]
                .Where(row => row.Value.Text("resName") == name || Dashed(row.Value.Text("nameId")) == name).Select(static row => row.Key)),
            .. Chests(name)
        ];
        return found switch
        {
            [var only] => only,
            [] => throw new FormatException($"there is no person or thing called \"{name}\""),
            _ => throw new FormatException($"\"{name}\" could be several things; write the number of one: {string.Join(", ", found)}")
        };
    }

    /// <summary>"Order board" is "order-board" here: pictures may change.</summary>
    string Dashed(string nameId) => _english.GetValueOrDefault(nameId, "").ToLowerInvariant().Replace(' ', '-');

    /// <summary>
    /// A chest row has no picture name of its own, only the id of an appearance that has one.
    /// Chests without a known appearance are skipped, and two with the same look make the name
    /// ambiguous.
    /// </summary>
    IEnumerable<string> Chests(string look) =>
        _source.Tables["MapChestTemplate"]
            .Where(row => _source.Tables["MapChestAppearanceTemplate"].TryGetValue(row.Value.Text("appearanceId"), out var appearance)
                && appearance.Text("resName") == look)
            .Select(static row => row.Key);

    /// <summary>Makes sure that some window has such an element; of a path the last one counts.</summary>
    public string Element(string path)
    {
        // "Bag/List|Item" searches for "Item" with its quotes, so "ItemIcon" doesn't match.
        string name = $"\"{path.Split('/', '|')[^1]}\"";
        return _windows.Value.Any(window => window.Contains(name, StringComparison.Ordinal))
            ? path
            : throw new FormatException($"no window has an element called {name}");
    }

    /// <summary>The picture with its bundle, as steps name it.</summary>
    public string Picture(string name)
    {
        if (_source.Recipes.Has(name)) return $"{PictureStep.BundleOf(_source.Recipes[name], _source)}|{name}";
        string shelf = Path.Combine(_source.Root, "art", "storybook");
        // A sketch at storybook/harbor/dawn.txt gives "harbor|scene-dawn": its folder names the
        // bundle.
        return Directory.Exists(shelf)
                && Directory.EnumerateFiles(shelf, $"{name}.txt", SearchOption.AllDirectories).FirstOrDefault() is { } sketch
            ? $"{Path.GetFileName(Path.GetDirectoryName(sketch))}|scene-{name}"
            : throw new FormatException($"there is no picture \"{name}\"");
    }
}
