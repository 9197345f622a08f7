/*
 * Gives a node the behaviour of its element's kind, its switchable styles and, for a list, its
 * cell arrangement. Furnish calls Equip once Paint has added the pictures, and before Make hangs
 * the children on the node; Vary and Arrange come after the children. Helper nodes such as veils,
 * fills and marks are blueprints built here and hung on the node. Reading an attribute also
 * strikes it from the element's Unread list, and what stays there is reported as ignored, so a new
 * attribute must be read through the element.
 */
using System.Numerics;

namespace Town.Engine;

public sealed partial class WindowReader
{
    /// <summary>Adds what an element can do besides being seen.</summary>
    void Equip(Node node, Element element)
    {
        switch (element.Kind)
        {
            case "Window": node.Add<Canvas>().Order = (int)element.Number("order"); Veil(node, element); break;
            case "Canvas": node.Add<Canvas>().Order = (int)element.Number("order"); break;
            case "Row" or "Column" or "Grid": Group(node, element); break;
            case "List": List(node, element); break;
            case "Button": Press(node.Add<Button>(), element); break;
            case "Slider": Bar(node, element); break;
            case "Toggle":
                Check(node, element);
                Press(node.Add<Button>(), element);
                break;
            case "Input": Writing(node, element); break;
            // Paint has done everything for these; without this case they would be reported as
            // unknown.
            case "Panel" or "Text" or "Image" or "Badge" or "Node": break;
            default:
                // Other kinds name a component type directly. For an unknown one the node stays,
                // with its children, and only a problem is noted.
                if (AuthoredFields.TypeOf(element.Kind) is { } type) node.Add(type);
                else Problems.Add($"{element.Place}: there is no element {element.Kind}");
                break;
        }
    }

    /// <summary>Darkens the town behind a window. The veil is larger than the screen,
    /// because it grows and shrinks with the window.</summary>
    void Veil(Node node, Element element)
    {
        if (element["behind"] != "veil") return;
        var veil = Node.Blueprint("veil");
        veil.Layer = Layers.UI;
        // An eighth more on every side makes it 1.25 times the window, so at a scale of 0.8 it
        // still covers the full area.
        veil.Rect.AnchorMin = new(-0.125f);
        veil.Rect.AnchorMax = new(1.125f);
        veil.Rect.SizeDelta = default;
        var image = veil.Add<Image>();
        image.Sprite = Find(element, "veil");
        veil.SetParent(node, keepPlace: false);
    }

    /// <summary>Adds the looks that code can switch an element to.</summary>
    void Vary(Node node, Element element, Element? parent)
    {
        // Entries are parted by "|" and read "key: look words name=value", for example "sold: grey
        // color=soft|new: glow".
        var styles = node.Add<Styles>();
        styles.When = element["when"].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        styles.HasGround = element.Has("skin");
        foreach (string entry in element["styles"].Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            // Without a colon the single part serves as both key and look: "on" gives the key "on"
            // and adds the look "on".
            string[] parts = entry.Split(':', 2);
            string[] words = parts[^1].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Starts from the look alone, without the element's other values: Dress lets existing
            // values win, so copied ones would hide what the added look changes.
            var varied = new Element(element.Kind, element.Place, parent)
            {
                ["look"] = string.Join(' ', words.Where(static word => !word.Contains('=')).Prepend(element["look"]))
            };
            // Set before Dress, so that they override the looks.
            foreach (string[] value in words.Where(static word => word.Contains('=')).Select(static word => word.Split('=', 2)))
                varied[value[0]] = value[1];
            looks.Dress(varied);
            styles.Known.Add(new()
            {
                Key = parts[0].Trim(),
                Ground = varied.Has("skin") ? Find(varied, varied["skin"]) : null,
                Icon = varied.Has("icon") ? Find(varied, varied["icon"]) : null,
                Place = varied.Has("at")
                    ? (Vector2)AuthoredFields.Parse(typeof(Vector2), varied["at"].Replace(',', ' '), static (_, _) => null)!
                    : null,
                Color = ColorOf(varied),
                Tint = element.Kind != "Text" && Array.Exists(words, static word => word.StartsWith("color=", StringComparison.Ordinal))
                    ? looks.Color(varied["color"])
                    : null,
                Outline = varied["outline"] is "" or "none" ? Color.Clear : looks.Color(varied["outline"]),
            });
        }
        // The outline must exist before a style can colour it; clear, it stays unseen until then.
        // Write has already added one if the element itself has an outline.
        if (element.Kind == "Text" && node.Get<Outline>() is null && styles.Known.Exists(static style => style.Outline.A > 0))
            node.Add<Outline>().Color = Color.Clear;
    }

    void Group(Node node, Element element)
    {
        var group = node.Add<LayoutGroup>();
        // Flow comes before columns, and a Grid without columns ends up as a Column.
        group.Kind = element.Kind == "Row" || element["flow"] == "across" ? LayoutKind.Row
            : element.Has("columns") ? LayoutKind.Grid
            : LayoutKind.Column;
        group.Columns = Math.Max(1, (int)element.Number("columns", 1));
        group.Gap = GapOf(element);
        group.Padding = element.Padding;
        group.Pack = element["pack"] switch { "center" => Pack.Center, "end" => Pack.End, "spread" => Pack.Spread, _ => Pack.Start };
        // One word leaves the other axis in the middle: "top" gives (0.5, 1).
        if (element["align"] is { Length: > 0 } align) group.Spot = Element.SpotOf(align);
    }

    void List(Node node, Element element)
    {
        bool isAcross = element["flow"] == "across", isPlain = element.Has("plain");
        var mask = node.Add<Mask>();
        mask.Inset = new(-14, 0, -14, -14); // badges may stick out
        if (!element.Has("skin")) node.Add<Image>().Color = Color.Clear; // fingers may drag between the cells, too
        // A plain list is cut by its mask but doesn't scroll.
        if (isPlain) return;
        // A list with a class gets a plain scroll area, as that class may place the cells itself,
        // see Arrange.
        var scroll = element.Has("class") ? node.Add<ScrollArea>() : node.Add<LoopList>();
        scroll.Horizontal = isAcross;
        scroll.Vertical = !isAcross;
        scroll.Fade = 44;
        if (scroll is LoopList list)
        {
            list.Gap = element.Numbers("gap").FirstOrDefault();
            // The padding at the start of the scrolling: X is left, W is top.
            list.Margin = isAcross ? element.Padding.X : element.Padding.W;
            list.Packs = element["pack"] == "center";
        }
    }

    /// <summary>Lets a list's class place the cells, if it has its own way to do so.</summary>
    static void Arrange(Node node, Element element)
    {
        // The cell is found by name among the children, so they must hang on the node already.
        if (element.Kind != "List" || node.Get<IArrangesCells>() is not { } own || node.Find("cell") is not { } cell) return;
        own.Arrange(cell, element["flow"] == "across", GapOf(element), element.Padding, (int)element.Number("columns"));
    }

    /// <summary>
    /// "8" gives (8, 8) and "8 4" gives (8, 4); no number, or more than two, gives no gap.
    /// </summary>
    static Vector2 GapOf(Element element) =>
        element.Numbers("gap") switch { [var all] => new(all), [var across, var up] => new(across, up), _ => default };

    static void Press(Button button, Element element)
    {
        button.PressedScale = element.Number("press", 1);
        // "no" lets an element refuse the sound that its look brings.
        if (element["sound"] is { Length: > 0 } and not "no") button.Sound = element["sound"];
    }

    void Bar(Node node, Element element)
    {
        var (_, height) = element.Size;
        // A height of 40 gives a rim of 3.6; at 20 it would be 1.8 and is raised to 2. Without a
        // fixed height, 28 counts.
        float high = height.Kind == ExtentKind.Fixed ? height.Value : 28, rim = MathF.Max(2, high * 0.09f);
        var room = Node.Blueprint("room");
        var fill = Node.Blueprint("fill");
        room.Layer = fill.Layer = Layers.UI;
        room.Rect.Fill(rim);
        fill.Rect.AnchorMin = Vector2.Zero;
        fill.Rect.AnchorMax = Vector2.One;
        fill.Rect.SizeDelta = default;
        var image = fill.Add<Image>();
        image.Sprite = Find(element, element["fill"]);
        image.BorderScale = high / 27;
        image.Hits = false;
        fill.SetParent(room, keepPlace: false);
        room.SetParent(node, keepPlace: false);
        var slider = node.Add<Slider>();
        slider.Fill = fill;
        // A missing picture leaves a null in its place, so the others keep their positions.
        slider.Fills = [.. element["fills"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => Find(element, name))];
        slider.Value = element.Number("value");
    }

    void Check(Node node, Element element)
    {
        var toggle = node.Add<Toggle>();
        // The starting state comes from the word "on" in the look, and the mark is shown or hidden
        // to match.
        if (element["look"].Split(' ').Contains("on")) toggle.On = true;
        var mark = Node.Blueprint("mark");
        mark.Layer = Layers.UI;
        mark.Rect.Fill();
        var image = mark.Add<Image>();
        image.Sprite = Find(element, element.Has("mark") ? element["mark"] : "check-on");
        image.KeepsShape = true;
        image.Hits = false;
        mark.SetParent(node, keepPlace: false);
        mark.SetActive(toggle.On);
        toggle.Mark = mark;
    }

    /// <summary>A line to write in: the letters move inside a frame that cuts them.</summary>
    void Writing(Node node, Element element)
    {
        var input = node.Add<TextInput>();
        input.MostLetters = (int)element.Number("most");
        input.IsMultiline = element.Has("lines");
        var frame = Node.Blueprint("frame");
        frame.Layer = Layers.UI;
        frame.Rect.Fill();
        // The frame fills the input less 48 in width and 28 in height.
        frame.Rect.SizeDelta = new(-48, -28);
        frame.Add<Mask>();
        input.Placeholder = Line("placeholder", "soft", element["hint"]);
        input.Shown = Line("shown", "ink", "");
        frame.SetParent(node, keepPlace: false);

        Text Line(string name, string color, string words)
        {
            var line = Node.Blueprint(name);
            line.Layer = Layers.UI;
            line.Rect.Fill();
            var text = line.Add<Text>();
            text.FontSize = element.Number("font", 28);
            text.Color = looks.Color(color);
            text.Align = Align.Left;
            text.Hits = false;
            // Words like "shop.search_hint" are taken for the key of a text, "Your name" or
            // nothing for the text itself.
            if (Key().IsMatch(words)) text.Key = words;
            else text.Value = words;
            line.SetParent(frame, keepPlace: false);
            return text;
        }
    }
}
