using System.Globalization;
using System.Numerics;

namespace Town.Pack;

/// <summary>
/// A map as its author writes it, see <c>content/map/maps/README.md</c>: a sketch of fog blocks, ground, what stands there, and what
/// grows in which places. The rest of the map follows from that by rules, always in the same way.
/// </summary>
sealed class MapPlan
{
    public const char Forest = '^', Sea = '~', Bay = 'b';

    readonly string[] _sketch;
    readonly MapRows _rows;
    readonly Dictionary<Vector2i, Placed> _standing = [];

    public MapPlan(MapRows rows, string file, string text)
    {
        _rows = rows;
        var sketch = new List<string>();
        bool sketching = false;
        Read(file, text, line =>
        {
            if (sketching && !line.Contains(' ')) sketch.Add(line);
            else sketching = ReadLine(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        });
        _sketch = [.. sketch.Select(row => row.PadRight(Columns, row[^1]))]; // rows may stop where nothing new comes
        if (_sketch.Length != Rows || _sketch.Any(row => row.Length != Columns))
            throw new FormatException($"{file}: the sketch needs {Rows} rows of {Columns} characters, one for each fog block of the map");
    }

    /// <summary>Adds what another feature brings to this map.</summary>
    public void Add(string file, string text) => Read(file, text, line => ReadLine(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    public int Width { get; private set; }
    public int Height { get; private set; }
    public Vector2i Start { get; private set; }
    public float Brightness { get; private set; }

    /// <summary>The letter of the ground where the plan names no other, as the painter of land knows it.</summary>
    public char Floor { get; private set; } = 'g';

    /// <summary>The letter of what encloses the map.</summary>
    public char Wall { get; private set; } = 'f';

    /// <summary>What stands there from the start.</summary>
    public List<Placed> Objects { get; } = [];

    /// <summary>What may grow where, as long as the fog can still be cleared around it.</summary>
    public List<Growth> Growths { get; } = [];

    public List<Strip> Strips { get; } = [];

    /// <summary>Cells in whose blocks the fog stops opening further.</summary>
    public List<Vector2i> Shut { get; } = [];

    /// <summary>Places where nothing that was cleared grows back.</summary>
    public List<Strip> Tidy { get; } = [];

    public int Columns => Width / Fog.BLOCK;
    public int Rows => Height / Fog.BLOCK;

    /// <summary>What the sketch says of a block; beyond its edges it goes on as it ends.</summary>
    public char Block(int x, int y) => _sketch[Math.Clamp(y, 0, Rows - 1)][Math.Clamp(x, 0, Columns - 1)];

    public bool IsDistrict(int x, int y) =>
        x >= 0 && y >= 0 && x < Columns && y < Rows && char.IsLetterOrDigit(_sketch[y][x]) && _sketch[y][x] != Bay;

    /// <summary>Something that stands in a district. Without an id of its own it gets the district's next one.</summary>
    public sealed record Placed(char District, OBJECT_TYPE Type, int Template, Vector2i Cell)
    {
        public int Id { get; init; }
        public int Status { get; init; }
        public int Style { get; init; }
        public string Light { get; init; } = "";
        public string Needs { get; init; } = "";

        /// <summary>The text that says so to a player who taps it.</summary>
        public string Says { get; init; } = "";

        /// <summary>Whether the player may move it.</summary>
        public bool Edit { get; init; }

        /// <summary>The question that the player has to answer first.</summary>
        public string Question { get; init; } = "";

        /// <summary>Pillars of one group are solved together, when each has the style of <see cref="Solved"/>.
        /// Other things of a group only belong together.</summary>
        public int Group { get; init; }
        public int Solved { get; init; }

        /// <summary>The story that begins when the fog over it opens.</summary>
        public int Story { get; init; }
        public int Task { get; init; }

        /// <summary>Its place in the order in which the player is led from thing to thing.</summary>
        public int Guide { get; init; }

        /// <summary>The goal of a task that it belongs to.</summary>
        public string Goal { get; init; } = "";

        /// <summary>Seconds from the player's first visit until it can be used.</summary>
        public int Rests { get; init; }

        /// <summary>Whether it stands where something would have grown. All else that grows keeps its number,
        /// because saved towns refer to it.</summary>
        public bool Instead { get; init; }

        /// <summary>What grows in a bed of the garden.</summary>
        public string Plant { get; init; } = "";

        /// <summary>In a yawn: the library from which an event comes to this place.</summary>
        public string Event { get; init; } = "";
    }

    /// <summary>Resources in a circle, by chance or in rows.</summary>
    /// <param name="Group">In a yawn each group turns into something else every time.</param>
    public sealed record Growth(char District, string[] Names, Vector2i Middle, float Radius, int Step, int Group = 0);

    /// <summary>Ground of a kind along a line of cells, or around a single one.</summary>
    public sealed record Strip(char Letter, Vector2i[] Cells, float Reach)
    {
        public bool Covers(float x, float y)
        {
            if (Cells.Length == 1) return Vector2.Distance(new(x, y), new(Cells[0].x, Cells[0].y)) <= Reach;
            for (int i = 1; i < Cells.Length; i++)
                if (Distance(new(x, y), new(Cells[i - 1].x, Cells[i - 1].y), new(Cells[i].x, Cells[i].y)) <= Reach) return true;
            return false;
        }
    }

    static void Read(string file, string text, Action<string> read)
    {
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Trim() is "" or ['#', ..]) continue;
            try { read(lines[i].TrimEnd()); }
            catch (Exception failure) when (failure is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                throw new FormatException($"{file}:{i + 1}: {failure.Message}");
            }
        }
    }

    /// <summary>Reads one line. Returns true if a sketch follows.</summary>
    bool ReadLine(string[] words)
    {
        switch (words)
        {
            case ["sketch"]: return true;
            case ["size", var width, var height]: (Width, Height) = (Whole(width), Whole(height)); break;
            case ["start", var cell]: Start = Cell(cell); break;
            case ["cave"]: (Floor, Wall) = ('c', 'R'); break;
            case ["attic"]: (Floor, Wall) = ('b', 'H'); break;
            case ["quilt"]: (Floor, Wall) = ('q', 'W'); break;
            case ["snow"]: (Floor, Wall) = ('n', 'N'); break;
            case ["desert"]: (Floor, Wall) = ('a', 'P'); break;
            case ["street"]: (Floor, Wall) = ('p', 'L'); break;
            case ["dark", var brightness]: Brightness = Number(brightness); break;
            case ["cobbles" or "dirt" or "sand" or "soil" or "meadow" or "square", ..]: ReadGround(words); break;
            case ["tidy", ..]: Tidy.Add(ReadWay(words, 't')); break;
            case ["shut", .. var cells]: Shut.AddRange(cells.Select(Cell)); break;
            case [[var district], "grow", var middle, var radius, .. var names, "group", var group]:
                Growths.Add(new(district, Names(names), Cell(middle), Number(radius), 0, Whole(group)));
                break;
            case [[var district], "grow", var middle, var radius, .. var names]:
                Growths.Add(new(district, Names(names), Cell(middle), Number(radius), 0));
                break;
            case [[var district], "along", var step, .. var way]: ReadAlong(district, Number(step), way); break;
            case [[var district], "rows", var middle, var radius, var step, .. var names]:
                Growths.Add(new(district, Names(names), Cell(middle), Number(radius), Whole(step)));
                break;
            case [[var district], var kind, var template, .. var rest]: ReadThing(district, kind, template, rest); break;
            default: throw new FormatException("unknown line; content/map/maps/README.md lists all kinds");
        }
        return false;
    }

    /// <summary>"cobbles 84,86 > 84,76 wide 3": a kind, its cells, how wide it is.</summary>
    void ReadGround(string[] words) =>
        Strips.Add(ReadWay(words,
            words[0] switch { "cobbles" => 'p', "dirt" => 'd', "sand" => 'a', "soil" => 's', "square" => 'o', _ => 'm' }));

    static Strip ReadWay(string[] words, char letter)
    {
        int end = Array.IndexOf(words, "wide");
        float wide = end < 0 ? 3 : Number(words[end + 1]);
        return new(letter, [.. words[1..(end < 0 ? words.Length : end)].Where(static word => word != ">").Select(Cell)], wide / 2);
    }

    /// <summary>"0 build 2020001 70,86 > 78,86 style 1": a thing, or the same one again and again between two cells.</summary>
    void ReadThing(char district, string kind, string template, string[] rest)
    {
        var type = kind switch
        {
            "build" => OBJECT_TYPE.BUILD,
            "chest" => OBJECT_TYPE.CHEST,
            "actor" => OBJECT_TYPE.ACTOR,
            "res" => OBJECT_TYPE.RESOURCE,
            _ => throw new FormatException($"\"{kind}\" isn't a kind of thing; write build, chest, actor or res")
        };
        var thing = new Placed(district, type, int.TryParse(template, out int id) ? id : _rows.ResourceOf(template), Cell(rest[0]))
        {
            Id = Setting("id"), Status = Setting("status"), Style = Setting("style"), Edit = Setting("edit") > 0,
            Light = Word("light"), Group = Setting("group"), Solved = Setting("solved"), Question = Word("question"), Needs = Word("needs"),
            Says = Word("says"), Story = Setting("story"), Task = Setting("task"), Guide = Setting("guide"), Goal = Word("goal"),
            Event = Word("event"), Plant = Word("plant"), Rests = Setting("rests"), Instead = Setting("instead") > 0
        };
        var size = _rows.SizeOf(thing);
        Place(thing);
        if (rest is not [_, ">", var last, ..]) return;
        var from = thing.Cell;
        var to = Cell(last);
        var step = from.y == to.y ? new Vector2i(Math.Sign(to.x - from.x) * size.X, 0)
            : from.x == to.x ? new Vector2i(0, Math.Sign(to.y - from.y) * size.Y)
            : throw new FormatException("the first and the last cell of a row must have the same x or the same y");
        for (var cell = from + step; (to.x - cell.x) * step.x + (to.y - cell.y) * step.y >= 0; cell += step)
            Place(thing with { Cell = cell });

        int Setting(string name) => Word(name) is { Length: > 0 } word ? Whole(word) : 0;
        string Word(string name) => Array.IndexOf(rest, name) is var at and >= 0 ? rest[at + 1] : "";
    }

    /// <summary>Places a thing, but never inside another one: a tap would only reach one of them.</summary>
    void Place(Placed thing)
    {
        var (width, height) = _rows.SizeOf(thing);
        foreach (int x in Enumerable.Range(thing.Cell.x, width))
            foreach (int y in Enumerable.Range(thing.Cell.y, height))
                if (!_standing.TryAdd(new(x, y), thing))
                    throw new FormatException($"{thing.Template} and {_standing[new(x, y)].Template} both stand on {x},{y}");
        Objects.Add(thing);
    }

    /// <summary>"1 along 3 10,20 > 20,12 > 34,12 birch*2 pine": a thing every 3 cells, from cell to cell.</summary>
    void ReadAlong(char district, float step, string[] words)
    {
        Vector2i[] way = [.. words.Where(static word => word.Contains(',')).Select(Cell)];
        string[] names = Names([.. words.Where(static word => word != ">" && !word.Contains(','))]);
        float next = 0;
        for (int i = 1; i < way.Length; i++)
        {
            Vector2 from = new(way[i - 1].x, way[i - 1].y), to = new(way[i].x, way[i].y);
            float length = Vector2.Distance(from, to);
            for (; next <= length; next += step)
            {
                var at = Vector2.Lerp(from, to, next / length);
                var cell = new Vector2i((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
                Place(new(district, OBJECT_TYPE.RESOURCE, _rows.ResourceOf(names[(cell.x * 7 + cell.y * 13) % names.Length]), cell)
                {
                    Style = (cell.x + cell.y) / 2 % MapRows.ResourceStyles
                });
            }
            next -= length;
        }
    }

    string[] Names(string[] words)
    {
        string[] names =
            [.. words.SelectMany(static word => word.Split('*') is [var one, var times] ? Enumerable.Repeat(one, Whole(times)) : [word])];
        foreach (string name in names) _rows.ResourceOf(name);
        return names;
    }

    static Vector2i Cell(string text) =>
        text.Split(',') is [var x, var y]
            ? new(Whole(x), Whole(y))
            : throw new FormatException($"\"{text}\" isn't a cell; write x and y like this: 60,82");

    static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        float along = Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + way * along);
    }
}
