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

    /// <summary>The bundle that holds it: each thing has its own, icons and window pieces share one named after their file.</summary>
    public string Bundle => Kind == Kind.Thing ? Name : Group;

    /// <summary>Its own name, and the others under which the game finds its picture.</summary>
    public string[] Names => [Name, .. Settings.Text("also").Split(' ', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>The animations of a figure: all that there are, or only those listed in "clips".</summary>
    public IEnumerable<Strip> Strips
    {
        get
        {
            string[] clips = Settings.Text("clips").Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return Figures.Of(Settings.Text("figure"))
                .Where(strip => clips.Length == 0 || clips.Any(clip => strip.Name.EndsWith(clip, StringComparison.Ordinal)));
        }
    }

    /// <summary>Its parts that use the given block.</summary>
    public IEnumerable<Part> PartsOf(string block) =>
        Json.TryGetProperty("parts", out var parts)
            ? parts.EnumerateArray().Where(part => part.EnumerateObject().First().Name == block).Select(static part => new Part(part))
            : [];

    /// <summary>The ground it covers, in units of two map cells.</summary>
    public (float Width, float Depth) Cells => Settings.Numbers("cells", 0, 0) is [var width, var depth, ..] ? (width, depth) : default;
}

/// <summary>A recipe in one of its looks on the map: mirrored, in ruins, turned by quarters, or with water running through it.</summary>
public sealed record Look(Recipe Recipe, bool Turned = false, bool Ruined = false, int Quarters = 0, bool Passed = false)
{
    /// <summary>Where a point of the recipe lies in this look, as <see cref="Model.Mirror"/> moves the whole model.</summary>
    public Vector3 Place(Vector3 at) => Turned ? new(Recipe.Cells.Depth - at.Y, Recipe.Cells.Width - at.X, at.Z) : at;
}
