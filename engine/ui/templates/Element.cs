using System.Globalization;
using System.Numerics;

namespace Town.Engine;

/// <summary>One element of a window template after all cells are in their places:
/// its kind, what it and its looks say, and where it was written.</summary>
sealed class Element(string kind, string place, Element? parent)
{
    static readonly string[] HandedDown = ["font", "color", "outline"], Edges = ["left", "right", "top", "bottom", "center"];

    /// <summary>Between the words on a button and its rim.</summary>
    const float Rim = 12;

    /// <summary>The width of a digit at size 1.</summary>
    const float Digit = 0.62f;

    readonly Dictionary<string, string> _values = [];

    public string Kind => kind;

    Element? Parent => parent;

    /// <summary>File and line, for messages.</summary>
    public string Place => place;

    public List<Element> Children { get; } = [];

    public IReadOnlyDictionary<string, string> Own => _values;

    /// <summary>Attributes in the template that nothing has read yet: they are misspelt, or mean nothing here.</summary>
    public List<string> Unread { get; } = [];

    /// <summary>The value of an attribute, or "". Text looks the same in everything inside, unless that says otherwise.</summary>
    public string this[string name]
    {
        get
        {
            Unread.Remove(name);
            return _values.GetValueOrDefault(name) ?? (parent is not null && HandedDown.Contains(name) ? parent[name] : "");
        }
        set => _values[name] = value;
    }

    /// <summary>Sets an attribute that stands in the template.</summary>
    public void Write(string name, string value)
    {
        this[name] = value;
        Unread.Add(name);
    }

    public bool Has(string name) => this[name] != "";

    public float Number(string name, float otherwise = 0) => Has(name) ? Parse(this[name]) : otherwise;

    public float[] Numbers(string name) => [.. this[name].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Parse)];

    /// <summary>Written as all, as sides and ends, or as left, top, right, bottom; given as left, bottom, right, top.</summary>
    public Vector4 Padding => Numbers("pad") switch
    {
        [var all] => new(all),
        [var sides, var ends] => new(sides, ends, sides, ends),
        [var left, var top, var right, var bottom] => new(left, bottom, right, top),
        _ => default,
    };

    public (Extent Width, Extent Height) Size
    {
        get
        {
            string[] words = this["size"].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return words.Length == 0 ? (Extent.Hug, Extent.Hug) : (Extent.Parse(words[0]), Extent.Parse(words[^1]));
        }
    }

    /// <summary>Its width, if the template alone determines it; otherwise 0.</summary>
    float Width => Size.Width switch
    {
        { Kind: ExtentKind.Fixed, Value: var width } => width,
        { Kind: ExtentKind.Fill } when parent is { Kind: "Panel", Width: > 0 } => parent.Width - parent.Padding.X - parent.Padding.Z,
        _ => 0
    };

    /// <summary>The width, or width and height, that something that hugs its content may reach.</summary>
    public Vector2 Largest =>
        Numbers("largest") switch
        {
            [var width] => new(width, 0),
            [var width, var height] => new(width, height),
            _ => new(ButtonTextWidth, 0)
        };

    /// <summary>How wide text in the middle of a button may be beside its pictures, so that it stays on it in every language. 0 for
    /// everything else.</summary>
    float ButtonTextWidth
    {
        get
        {
            if (Kind != "Text" || Spot is { Spot: not { X: 0.5f, Y: 0.5f } }) return 0;
            var row = parent is { Kind: "Row" } ? parent : null;
            if ((row is null ? parent : row.Parent) is not { Kind: "Button", Width: > 0 and var width }) return 0;
            if (row is null) return width - 2 * Rim;
            bool isInstead = Has("off"); // it starts hidden, and takes the place of a price
            return width - 2 * Rim - row.Children.Where(other => other != this)
                .Sum(other => row.Number("gap") + (isInstead ? other.Size.Width.Value : other.Needed));
        }
    }

    /// <summary>Its width on a button. A price is as wide as the template's own, and has two digits at least;
    /// other words take what is left.</summary>
    float Needed => IsPrice ? Math.Max(2, this["text"].Length) * Digit * Number("font") : Size.Width.Value;

    bool IsPrice => Kind == "Text" && Size.Width.Value == 0 && !this["text"].Contains('.'); // keys of texts have dots

    /// <summary>"top-right 12 8": the point of the parent it keeps to (0 to 1 from the lower left), and how far inwards.</summary>
    public (Vector2 Spot, Vector2 Offset)? Spot
    {
        get
        {
            string[] words = this["place"].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return words.Length == 0
                ? null
                : (SpotOf(words[0]), new(words.Length > 1 ? Parse(words[1]) : 0, words.Length > 2 ? Parse(words[2]) : 0));
        }
    }

    public static Vector2 SpotOf(string words)
    {
        if (words.Split('-').FirstOrDefault(static word => !Edges.Contains(word)) is { } unknown)
            throw new FormatException($"there is no place \"{unknown}\"; combine {string.Join(", ", Edges)} like this: top-left");
        return new(Between("left", "right"), Between("bottom", "top"));

        float Between(string start, string end) =>
            words.Contains(start, StringComparison.Ordinal) ? 0 : words.Contains(end, StringComparison.Ordinal) ? 1 : 0.5f;
    }

    internal static float Parse(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number)
            ? number
            : throw new FormatException($"\"{text}\" isn't a number");
}
