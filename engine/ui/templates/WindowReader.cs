using System.Text.RegularExpressions;

namespace Town.Engine;

/// <summary>
/// Turns a window template into a blueprint: places, looks, widgets, and the fields of its classes wired to nodes by name.
/// Problems are collected with file and line; what can be shown is shown.
/// </summary>
public sealed partial class WindowReader(Looks looks, CellBook cells, Func<string, Sprite?> picture)
{
    readonly Cells _cells = new(cells, looks);

    public List<string> Problems => _cells.Problems;

    /// <summary>Finds what templates refer to besides pictures: machines, clips. Without it such references stay open.</summary>
    public Func<Type, string, EngineObject?>? Assets { get; init; }

    public Node Read(string xml, string name, string file)
    {
        var wiring = new Wiring(Problems, Assets);
        var top = _cells.Read(xml, file);
        top.Unread.Remove("bundle"); // says where it is packed
        var root = Make(top, null, wiring);
        if (root.Name == "") root.Name = name;
        wiring.Finish();
        return root;
    }

    Node Make(Element element, Element? parent, Wiring wiring)
    {
        var node = Node.Blueprint(element.Has("name") ? element["name"] : element["id"]);
        node.Layer = Layers.UI;
        try { Furnish(node, element, parent); }
        catch (FormatException failure)
        {
            Problems.Add($"{element.Place}: {failure.Message}");
            element.Unread.Clear(); // the mistake kept them from being read
        }
        foreach (var child in element.Children) Make(child, element, wiring).SetParent(node, keepPlace: false);
        if (element.Kind is "Button" or "Toggle")
            foreach (var words in node.All<Text>(inactiveToo: true)) words.Hits = true; // even those that stand beside it
        if (element.Has("styles") || element.Has("when")) Vary(node, element, parent);
        if (element.Has("off")) node.SetActive(false);
        wiring.Add(node, element);
        Arrange(node, element);
        Check(element);
        return node;
    }

    void Furnish(Node node, Element element, Element? parent)
    {
        if (parent is null)
        {
            node.Rect.Fill();
            // For the group that it will hang in.
            if (element.Own.ContainsKey("size")) (node.Add<LayoutSize>().Width, node.Get<LayoutSize>()!.Height) = element.Size;
        }
        else Place(node.Rect, node, element, parent);
        if (element.Has("turn")) node.LocalAngles = new(0, 0, -element.Number("turn"));
        if (element.Has("flip")) node.LocalScale = new(-1, 1, 1);
        if (element.Has("alpha") || element.Has("fade")) node.Add<AlphaGroup>().Alpha = element.Number("alpha", 1);
        Paint(node, element);
        Equip(node, element);
    }

    /// <summary>Reports looks and attributes that mean nothing: otherwise nobody would notice.</summary>
    void Check(Element element)
    {
        foreach (string word in looks.Unknown(element)) Problems.Add($"{element.Place}: there is no look \"{word}\"");
        foreach (string name in element.Unread.Where(static name => !name.Contains('.')))
            Problems.Add($"{element.Place}: {element.Kind} ignores {name}=\"{element.Own[name]}\"");
    }

    /// <summary>The pictures and letters of an element: first the ground, then the picture, then the text on it.</summary>
    void Paint(Node node, Element element)
    {
        bool isNamed = element.Has("name") || element.Has("id");
        if (element.Has("skin"))
        {
            var ground = node.Add<Image>();
            ground.Sprite = Find(element, element["skin"]);
            ground.BorderScale = element.Number("scale", 1);
            if (element.Kind == "Toggle") ground.KeepsShape = true;
            if (element["skin"] == "frame" && !isNamed) ground.Hits = false; // it is open in the middle: touches are for what it frames
        }
        // In a list they are meant for its cells.
        if (element.Kind == "Image" || (element.Kind != "List" && (element.Has("icon") || element.Has("scene"))))
        {
            var image = node.Add<Image>();
            string name = element.Has("icon") ? element["icon"] : element.Has("scene") ? $"scene-{element["scene"]}" : "";
            image.Sprite = name == "" ? null : Find(element, name);
            (image.KeepsShape, image.Hits) = (true, isNamed && !element.Has("light")); // light lies over things, and covers none
            image.Shade = element.Number("shade");
            image.Round = element.Number("round");
            image.Light = element.Has("light");
            if (element.Numbers("focus") is [var x, var y, var zoom]) image.Focus = new(x, y, zoom);
            if (element.Has("grey")) image.Material = new("mat_ui_grey");
            if (element.Own.ContainsKey("color")) image.Color = looks.Color(element["color"]);
            else image.NeedsSprite = true;
        }
        if (element.Kind == "Text") Write(node.Add<Text>(), node, element, isNamed);
        // Anything that can be tapped needs something that takes the hit, even if that is invisible.
        if ((element.Kind is "Button" or "Input" && !element.Has("skin"))
                || (element.Kind == "Panel" && isNamed && element.Children.Count == 0 && !element.Has("skin")))
            node.Add<Image>().Color = Color.Clear;
        // Figures in a panel may stick out of its top and sides.
        if (element.Has("cut")) node.Add<Mask>().Inset = new(-9999, element.Number("cut"), -9999, -9999);
    }

    void Write(Text text, Node node, Element element, bool isNamed)
    {
        string words = element["text"];
        if (Key().IsMatch(words)) text.Key = words;
        else text.Value = words;
        int lines = (int)element.Number("lines", 1);
        text.FontSize = element.Number("font", 28);
        text.Color = ColorOf(element);
        text.Hits = isNamed;
        text.Padding = element.Padding;
        text.Wraps = lines > 1;
        text.MostLines = lines > 1 ? lines : int.MaxValue;
        text.Align = element["align"] switch { "left" => Align.Left, "right" => Align.Right, _ => Align.Center };
        if (element["valign"] is { Length: > 0 } vertical) text.VerticalAlign = Enum.Parse<VerticalAlign>(vertical, ignoreCase: true);
        if (element["outline"] is { Length: > 0 } and not "none") node.Add<Outline>().Color = looks.Color(element["outline"]);
    }

    Color ColorOf(Element text) => looks.Color(text.Has("color") ? text["color"] : "ink");

    Sprite? Find(Element element, string name)
    {
        if (name.EndsWith('-')) return null; // the rest of the name comes with the data
        if (picture(name) is { } sprite) return sprite;
        Problems.Add($"{element.Place}: there is no picture \"{name}\"");
        return null;
    }

    [GeneratedRegex(@"^[a-zA-Z][\w]*(\.[\w]+)+$")]
    private static partial Regex Key();
}
