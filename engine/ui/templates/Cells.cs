using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Town.Engine;

/// <summary>
/// Expands partial templates: puts shared cells in the place of their uses. The use fills a hole like <c>{icon}</c>; an empty one
/// removes its attribute. An element is left out if its <c>show</c> is empty, or its <c>hide</c> is not. Cells that code fills
/// (<c>fields="icon:item_icon"</c>) keep all their elements: the one with the hole gets the field's name. What a use itself
/// contains lies on top of its cell.
/// </summary>
sealed partial class Cells(CellBook book, Looks looks)
{
    /// <summary>Attributes of a use that belong to the cell as a whole; all others fill holes.</summary>
    static readonly string[] Whole = ["name", "id", "place", "size", "turn", "off", "class", "free"];

    static readonly string[] AboutCells = ["cell", "fields", "look"];

    readonly Dictionary<XElement, HashSet<string>> _holes = [];

    public List<string> Problems { get; } = [];

    /// <param name="User">Where the cell is used.</param>
    sealed record Holes(Dictionary<string, string> Given, Dictionary<string, string> Fields, string User)
    {
        public static readonly Holes None = new([], [], "");

        public bool AreFilledByCode => Fields.Count > 0;

        public string Fill(string text) => Hole().Replace(text, hole => Given.GetValueOrDefault(hole.Groups[1].Value, ""));

        /// <summary>The field through which code fills this attribute.</summary>
        public string? FieldOf(string? text) =>
            text is not null && Hole().Match(text) is { Success: true } hole ? Fields.GetValueOrDefault(hole.Groups[1].Value) : null;

        public bool Says(XElement element, string question) =>
            (string?)element.Attribute(question) is { } text && Fill(text) is not ("" or "no");
    }

    public Element Read(string window, string file) =>
        Expand(XDocument.Parse(window, LoadOptions.SetLineInfo).Root!, Holes.None, null, file, [])!;

    Element? Expand(XElement from, Holes holes, Element? parent, string file, Dictionary<string, string> whole)
    {
        bool isGone = (from.Attribute("show") is not null && !holes.Says(from, "show")) || holes.Says(from, "hide");
        if (isGone && !holes.AreFilledByCode) return null;
        if (from.Name == "Use") return Use(from, holes, parent, file, null);

        string place = CellBook.PlaceOf(from, file);
        // Messages name the use, too: it says what belongs to which field.
        var element = new Element(from.Name.LocalName,
            holes.AreFilledByCode || whole.ContainsKey("class") ? $"{holes.User} ({place})" : place, parent);
        foreach (var attribute in from.Attributes())
            if (attribute.Name.LocalName is not ("show" or "hide") && (attribute.Name != "cell" || from.Name == "List")
                    && holes.Fill(attribute.Value) is { Length: > 0 } value)
                element.Write(attribute.Name.LocalName, value);
        if (holes.AreFilledByCode && !element.Has("name") && FieldOf(from, holes) is { } field) element["name"] = field;
        if (isGone && from.Attribute("show") is not null) element["off"] = "yes";
        foreach (var (name, value) in whole) element[name] = name == "look" ? $"{element["look"]} {value}" : value;
        looks.Dress(element);

        // These are meant for its cells.
        if (element.Kind == "List" && book.Find(element["cell"], out var cell))
            element.Unread.RemoveAll(name => name is "cell-class" or "fields" || HolesOf(cell.Pattern).Contains(name));
        if (element.Kind == "Button" && (element.Has("icon") || element.Has("text"))) element.Children.Add(Label(element));
        foreach (var child in from.Elements())
            if (Expand(child, holes, element, file, []) is { } made) element.Children.Add(made);
        if (element.Kind == "List" && element.Has("cell")) element.Children.Add(Pattern(from, element, file));
        return element;
    }

    /// <summary>The field that names an element: the one in its "show", or else the first one that fills a hole.</summary>
    static string? FieldOf(XElement element, Holes holes) =>
        holes.FieldOf((string?)element.Attribute("show"))
        ?? element.Attributes().Select(attribute => holes.FieldOf(attribute.Value)).FirstOrDefault(static field => field is not null);

    /// <summary>The hidden cell that a list copies for its rows.</summary>
    Element Pattern(XElement list, Element parent, string file)
    {
        var use = new XElement("Use", new XAttribute("class", parent["cell-class"]), new XAttribute("id", "cell"),
            new XAttribute("off", "yes"));
        return Use(use, Holes.None, parent, file, list)!;
    }

    /// <param name="list">Its attributes hold for its cells.</param>
    Element? Use(XElement use, Holes holes, Element? parent, string file, XElement? list)
    {
        string cell = (string?)(use.Attribute("cell") ?? list?.Attribute("cell")) ?? "";
        string place = CellBook.PlaceOf(((IXmlLineInfo)use).HasLineInfo() ? use : list!, file);
        if (!book.Find(cell, out var known)) throw new FormatException($"{place}: there is no cell \"{cell}\"");
        var given = new Dictionary<string, string>();
        var whole = new Dictionary<string, string>();
        var (pattern, cellsFile) = known;
        var open = HolesOf(pattern);
        foreach (var attribute in list?.Attributes() ?? [])
            if (!Whole.Contains(attribute.Name.LocalName) && attribute.Name != "look")
                given[attribute.Name.LocalName] = holes.Fill(attribute.Value);
        foreach (var attribute in use.Attributes())
        {
            string name = attribute.Name.LocalName, value = holes.Fill(attribute.Value);
            given[name] = value;
            if (!open.Contains(name) && !Whole.Contains(name) && !AboutCells.Contains(name))
                Problems.Add($"{place}: the cell \"{cell}\" ignores {name}=\"{attribute.Value}\"");
            // Some cells have a hole called "free".
            if (value != "" && (name == "look" || Whole.Contains(name)) && (name != "free" || value == "yes")) whole[name] = value;
        }
        var fields = given.GetValueOrDefault("fields", "").Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static pair => pair.Split(':')).ToDictionary(static pair => pair[0], static pair => pair[^1]);
        foreach (var attribute in use.Attributes()) // a cell inside a filled one is filled through it
            if (holes.FieldOf(attribute.Value) is { } field) fields.TryAdd(attribute.Name.LocalName, field);
        var made = Expand(pattern, new(given, fields, holes.AreFilledByCode ? holes.User : place), parent, cellsFile, whole);
        foreach (var more in use.Elements())
            if (made is not null && Expand(more, holes, made, file, []) is { } child) made.Children.Add(child);
        return made;
    }

    HashSet<string> HolesOf(XElement cell) =>
        _holes.TryGetValue(cell, out var known) ? known : _holes[cell] = [.. cell.DescendantsAndSelf().Attributes()
            .SelectMany(static attribute => Hole().Matches(attribute.Value)).Select(static hole => hole.Groups[1].Value)];

    /// <summary>The short form of a button: a picture and a text side by side.</summary>
    Element Label(Element button)
    {
        var label = Make("Row", button, "look", button["look"].Split(' ').Contains("tab") ? "label tab" : "label");
        foreach (string part in (string[])["icon", "text"])
            if (button.Has(part))
            {
                label.Children.Add(Make(part == "icon" ? "Image" : "Text", label, part, button[part]));
                button[part] = "";
            }
        return label;
    }

    Element Make(string kind, Element parent, string name, string value)
    {
        var element = new Element(kind, parent.Place, parent) { [name] = value };
        looks.Dress(element);
        return element;
    }

    [GeneratedRegex(@"\{([\w-]+)\}")]
    private static partial Regex Hole();
}
