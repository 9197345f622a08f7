using System.Numerics;
using System.Text.Json;

namespace Town.Art;

/// <summary>What a recipe is for: something on the map, an icon of one size, or a piece of a window.</summary>
public enum Kind { Thing, Icon, Skin }

/// <summary>One entry of a recipe file. Its group is the file's name.</summary>
public sealed record Recipe(string Name, string Group, string File, JsonElement Json)
{
    public Part Settings { get; } = new(Json);

    /// <summary>File and line, for messages.</summary>
    public string Place => $"{File}:{System.IO.File.ReadLines(File).TakeWhile(line => !line.Contains($"\"{Name}\":")).Count() + 1}";

    public Kind Kind => Settings.Has("skin") ? Kind.Skin : Settings.Has("icon") ? Kind.Icon : Kind.Thing;

    /// <summary>Which bundle holds it: things have their own, icons and window pieces share one that is called like their file.</summary>
    public string Bundle => Kind == Kind.Thing ? Name : Group;

    /// <summary>Its own, and those by which the game finds its picture too.</summary>
    public string[] Names => [Name, .. Settings.Text("also").Split(' ', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>What a figure can do: everything, or only its "clips".</summary>
    public IEnumerable<Strip> Strips
    {
        get
        {
            string[] clips = Settings.Text("clips").Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return Figures.Of(Settings.Text("figure"))
                .Where(strip => clips.Length == 0 || clips.Any(clip => strip.Name.EndsWith(clip, StringComparison.Ordinal)));
        }
    }

    /// <summary>Its parts that are made by that block.</summary>
    public IEnumerable<Part> PartsOf(string block) =>
        Json.TryGetProperty("parts", out var parts)
            ? parts.EnumerateArray().Where(part => part.EnumerateObject().First().Name == block).Select(static part => new Part(part))
            : [];

    /// <summary>The ground it covers, in units of two map cells.</summary>
    public (float Width, float Depth) Cells => Settings.Numbers("cells", 0, 0) is [var width, var depth, ..] ? (width, depth) : default;
}

/// <summary>A recipe as it stands on the map: in a mirror, long abandoned, turned by quarters, or with water coming through.</summary>
public sealed record Look(Recipe Recipe, bool Turned = false, bool Ruined = false, int Quarters = 0, bool Passed = false)
{
    /// <summary>Where a point of the recipe comes to lie: <see cref="Model.Mirror"/> moves the whole model like that.</summary>
    public Vector3 Place(Vector3 at) => Turned ? new(Recipe.Cells.Depth - at.Y, Recipe.Cells.Width - at.X, at.Z) : at;
}
