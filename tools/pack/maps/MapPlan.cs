using System.Globalization;
using Town.Art;

namespace Town.Pack;

/// <summary>
/// A map as its author writes it (<c>content/*/maps/ID.txt</c>): a sketch of fog blocks, streets, what stands there, and what grows
/// by itself. The rest of the map follows from that by rules, always in the same way.
/// </summary>
sealed class MapPlan
{
    public const char Forest = '^', Sea = '~', Bay = 'b';

    readonly string[] _sketch;
    readonly List<Vector2i[]> _streets = [];
    readonly Func<string, int> _resourceOf;

    /// <param name="resourceOf">The template of what is called like this model.</param>
    public MapPlan(string file, string text, Func<string, int> resourceOf)
    {
        _resourceOf = resourceOf;
        var sketch = new List<string>();
        bool sketching = false;
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line is "" or ['#', ..]) sketching = false;
            else if (sketching) sketch.Add(line);
            else
                try { sketching = Read(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)); }
                catch (Exception failure) when (failure is FormatException or IndexOutOfRangeException or KeyNotFoundException) { throw new FormatException($"{file}:{i + 1}: {failure.Message}"); }
        }
        _sketch = [.. sketch];
        if (_sketch.Length * Fog.BLOCK != Height || _sketch.Any(row => row.Length * Fog.BLOCK != Width)) throw new FormatException($"{file}: the sketch is not as large as the map");
    }

    public int Width { get; private set; }
    public int Height { get; private set; }
    public Vector2i Start { get; private set; }
    public float Brightness { get; private set; }

    public List<Placed> Objects { get; } = [];

    public Dictionary<char, (float Share, string[] Names)> Growth { get; } = [];

    public int Columns => Width / Fog.BLOCK;
    public int Rows => Height / Fog.BLOCK;

    /// <summary>What the sketch says of a block; beyond its edges it goes on as it ends.</summary>
    public char Block(int x, int y) => _sketch[Math.Clamp(y, 0, Rows - 1)][Math.Clamp(x, 0, Columns - 1)];

    public bool IsDistrict(int x, int y) => x >= 0 && y >= 0 && x < Columns && y < Rows && char.IsLetterOrDigit(_sketch[y][x]) && _sketch[y][x] != Bay;

    /// <summary>Something that somebody placed by hand.</summary>
    public sealed record Placed(char District, OBJECT_TYPE Type, int Template, Vector2i Cell, int Status);

    public bool IsStreet(int x, int y) => _streets.Exists(street =>
    {
        for (int i = 1; i < street.Length; i++)
            if (Distance(x + 0.5f, y + 0.5f, street[i - 1], street[i]) <= 1.6f) return true;
        return false;
    });

    /// <summary>True where a sketch follows.</summary>
    bool Read(string[] words)
    {
        switch (words)
        {
            case ["sketch"]: return true;
            case ["size", var width, var height]: (Width, Height) = (int.Parse(width, CultureInfo.InvariantCulture), int.Parse(height, CultureInfo.InvariantCulture)); break;
            case ["start", var cell]: Start = Cell(cell); break;
            case ["dark", var brightness]: Brightness = float.Parse(brightness, CultureInfo.InvariantCulture); break;
            case ["street", .. var cells]: _streets.Add([.. cells.Where(static word => word != ">").Select(Cell)]); break;
            case [[var district], "grow", var share, .. var names]:
                Growth[district] = (float.Parse(share, CultureInfo.InvariantCulture), [.. names.SelectMany(static name => name.Split('*') is [var one, var times] ? Enumerable.Repeat(one, int.Parse(times, CultureInfo.InvariantCulture)) : [name])]);
                foreach (string name in Growth[district].Names) _resourceOf(name);
                break;
            case [[var district], var kind, var template, var cell, .. var settings]:
                var type = kind switch { "build" => OBJECT_TYPE.BUILD, "chest" => OBJECT_TYPE.CHEST, "actor" => OBJECT_TYPE.ACTOR, "res" => OBJECT_TYPE.RESOURCE, _ => throw new FormatException($"nothing is a \"{kind}\"") };
                Objects.Add(new(district, type, int.Parse(template, CultureInfo.InvariantCulture), Cell(cell), settings is ["status", var status] ? int.Parse(status, CultureInfo.InvariantCulture) : 0));
                break;
            default: throw new FormatException("nobody understands this line");
        }
        return false;
    }

    static Vector2i Cell(string text) => text.Split(',') is [var x, var y] ? new(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)) : throw new FormatException($"\"{text}\" is no cell");

    static float Distance(float x, float y, Vector2i from, Vector2i to)
    {
        float dx = to.x - from.x, dy = to.y - from.y, along = Math.Clamp(((x - from.x) * dx + (y - from.y) * dy) / (dx * dx + dy * dy), 0, 1);
        return MathF.Sqrt(MathF.Pow(x - from.x - along * dx, 2) + MathF.Pow(y - from.y - along * dy, 2));
    }
}
