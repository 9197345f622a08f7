using System.Xml.Linq;

namespace Town.Engine;

/// <summary>
/// The style sheets, which say how everything looks. A look holds for every element whose kind and <c>look</c> contain all its words; one
/// with more words overrides the others. "behind-veil" and the like hold for windows with that behind them.
/// </summary>
public sealed class Looks
{
    readonly List<(HashSet<string> Words, Dictionary<string, string> Values)> _looks = [];
    readonly Dictionary<string, Color> _colors = [];

    public Looks(string xml)
    {
        var root = XDocument.Parse(xml).Root!;
        foreach (var color in root.Elements("Color"))
            _colors[(string)color.Attribute("name")!] = Engine.Color.Parse((string)color.Attribute("value")!);
        foreach (var look in root.Elements("Look"))
            _looks.Add(([.. ((string)look.Attribute("name")!).Split(' ')],
                look.Attributes().Where(static attribute => attribute.Name != "name")
                    .ToDictionary(static attribute => attribute.Name.LocalName, static attribute => attribute.Value)));
        _looks = [.. _looks.OrderBy(static look => look.Words.Count)];
    }

    /// <summary>The colour of a role such as "good", or a plain #RRGGBB.</summary>
    public Color Color(string role) => _colors.TryGetValue(role, out var color) ? color : Engine.Color.Parse(role);

    /// <summary>Words of an element's look that no look has.</summary>
    internal IEnumerable<string> Unknown(Element element) =>
        element["look"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(word => !_looks.Exists(look => look.Words.Contains(word)));

    /// <summary>Gives an element the values of its looks, except those that it has itself.</summary>
    internal void Dress(Element element)
    {
        HashSet<string> words = [element.Kind.ToLowerInvariant(), $"behind-{element.Own.GetValueOrDefault("behind")}",
            .. element["look"].Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        var own = element.Own.ToArray();
        foreach (var (_, values) in _looks.Where(look => look.Words.IsSubsetOf(words)))
            foreach (var (name, value) in values) element[name] = value;
        foreach (var (name, value) in own) element[name] = value;
    }
}
