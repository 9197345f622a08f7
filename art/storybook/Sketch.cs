using System.Globalization;
using System.Numerics;

namespace Town.Art;

/// <summary>A thing shown in a picture.</summary>
/// <param name="Picture">Which of a figure's many pictures; "" for things that have only one.</param>
/// <param name="At">Its place in characters of the drawing, from the left and from the top.</param>
/// <param name="Up">How far above the ground.</param>
sealed record Shown(string Name, string Picture, Vector2 At, float Up, float Size);

/// <summary>
/// A picture in words: its size, its light and the pixels for one unit, then a line for each thing ("cow/eat_left_0 12.5,4") with all its
/// places, and if need be how far up and how large. After an empty line follows the land, with the letters of maps; a dot is the sky.
/// </summary>
sealed class Sketch
{
    public const char Sky = '.';

    /// <summary>The names of recipes that exist only for these pictures begin with this; sketches leave it out.</summary>
    const string Own = "use-tale-";

    readonly string[] _land;

    public Sketch(Recipes recipes, string text)
    {
        string[] lines = LinesOf(text), head = lines[0].Split(' ');
        Width = (int)Number(head[0]);
        Height = (int)Number(head[1]);
        Light = Light.Of(head[2]);
        Unit = Number(head[3]);
        _land = text.ReplaceLineEndings("\n").TrimEnd('\n').Split("\n\n")[1].Split('\n');
        Signs = (_land.Max(static row => row.Length), _land.Length);
        Sign = new Vector2(Width, Height) / new Vector2(Signs.Wide, Signs.High);
        Things =
        [
            .. from line in lines[1..]
               let words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries)
               let name = NameOf(recipes, words[0])
               let picture = words[0].Split('/') is [_, var chosen] ? chosen : FirstOf(recipes, name)
               from place in words[1..]
               let numbers = place.Split(',').Select(Number).ToArray()
               orderby numbers[1] // what stands further down covers what stands above it
               select new Shown(name, picture, new(numbers[0], numbers[1]), numbers.ElementAtOrDefault(2),
                   numbers.Length > 3 ? numbers[3] : 1),
        ];

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Pixels for one unit.</summary>
    public float Unit { get; }

    public Light Light { get; }

    public IReadOnlyList<Shown> Things { get; }

    /// <summary>How many characters the drawing of the land has.</summary>
    public (int Wide, int High) Signs { get; }

    /// <summary>How many pixels one of them covers.</summary>
    public Vector2 Sign { get; }

    /// <summary>The letter of the land at a place. Beyond its edges it goes on as it ends.</summary>
    public char this[int x, int y]
    {
        get
        {
            string row = _land[Math.Clamp(y, 0, _land.Length - 1)];
            return row[Math.Clamp(x, 0, row.Length - 1)];
        }
    }

    /// <summary>The recipes that a sketch uses.</summary>
    public static IEnumerable<Recipe> RecipesIn(Recipes recipes, string text) =>
        LinesOf(text)[1..].Select(line => recipes[NameOf(recipes, line.Split(' ')[0])]).Distinct();

    /// <summary>All lines above the land, without the comments.</summary>
    static string[] LinesOf(string text) =>
        [.. text.ReplaceLineEndings("\n").Split("\n\n")[0].Split('\n').Where(static line => line is not ['#', ..])];

    static string NameOf(Recipes recipes, string word)
    {
        string name = word.Split('/')[0];
        return recipes.Has(Own + name) ? Own + name : name;
    }

    static string FirstOf(Recipes recipes, string name)
    {
        var settings = recipes.LookOf(name).Recipe.Settings;
        return settings.Has("figure") ? Figures.Of(settings.Text("figure"))[0].Pictures.First() : "";
    }
}
