/*
 * Turns the words in recipes into colours and surfaces. Surface splits off the pattern and passes
 * the last word to Paint, which gets its bytes from Color. An unknown word throws a
 * FormatException that lists the valid ones, which Recipes rethrows with the place in the recipe.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>All colours of the game. Recipes say "colour" or "pattern colour", for example "planks oak".</summary>
public static class Palette
{
    /// <summary>
    /// Red, green and blue only; Color adds full opacity.
    /// </summary>
    static readonly Dictionary<string, uint> Colors = new()
    {
        ["white"] = 0xFFFAF0, ["cream"] = 0xFFEFCF, ["sand"] = 0xF6DCA2, ["straw"] = 0xF2C75F, ["honey"] = 0xFBB040, ["gold"] = 0xFFC62E,
        ["orange"] = 0xF98B3A, ["red"] = 0xE9573F, ["brick"] = 0xD9714E, ["rose"] = 0xF9949A, ["berry"] = 0xC93A5E,
        ["plum"] = 0x8F55A8, ["lilac"] = 0xB79CEB, ["navy"] = 0x3F5E9E, ["blue"] = 0x559CE0, ["sky"] = 0x93D2F6, ["teal"] = 0x42B3A6,
        ["mint"] = 0x9FE3B8, ["lime"] = 0xB6DB45, ["grass"] = 0x8FCB45, ["leaf"] = 0x66B53A, ["pine"] = 0x2F8F5B, ["moss"] = 0x7F9A3F,
        ["birch"] = 0xE6C391, ["oak"] = 0xC08549, ["walnut"] = 0x8A5633, ["soil"] = 0x94623D,
        ["stone"] = 0xCDC6BC, ["slate"] = 0x8390AB, ["iron"] = 0x6E7689, ["ink"] = 0x43384A,
        ["skin"] = 0xFFD0A6, ["tan"] = 0xD99A6C, ["cocoa"] = 0x9A6243,
    };

    public static SKColor Color(string name) =>
        Colors.TryGetValue(name, out uint color)
            ? new(0xFF000000 | color)
            : throw new FormatException($"there is no colour \"{name}\"; choose one of {string.Join(", ", Colors.Keys)}");

    /// <summary>
    /// Scales each channel to between 0 and 1: "red" is 233, 87, 63 and gives about 0.91, 0.34,
    /// 0.25.
    /// </summary>
    public static Vector3 Paint(string name)
    {
        var color = Color(name);
        return new Vector3(color.Red, color.Green, color.Blue) / 255;
    }

    /// <summary>
    /// A single word is a colour with the plain pattern, so "oak" works as well as "planks oak".
    /// </summary>
    public static Surface Surface(string text)
    {
        var words = text.Split(' ');
        var pattern = words.Length < 2 ? Pattern.Plain
            : Enum.TryParse(words[0], ignoreCase: true, out Pattern known) ? known
            : throw new FormatException($"there is no pattern \"{words[0]}\"; choose one of {string.Join(", ", Enum.GetNames<Pattern>())}");
        return new(Paint(words[^1]), pattern);
    }
}
