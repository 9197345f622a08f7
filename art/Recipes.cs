using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;

namespace Town.Art;

/// <summary>
/// Pictures as data. A part is one line: {"barrel": [x, y, z, turn], ...settings}. Its first name is a block
/// or another recipe; "scale", "lean", "facing", "copies" and "moves" work for every part.
/// </summary>
public sealed class Recipes
{
    static readonly Dictionary<string, Action<Model, Part>> Blocks = new()
    {
        ["box"] = Shapes.Box, ["prism"] = Shapes.Prism, ["lathe"] = Shapes.Lathe, ["blob"] = Shapes.Blob, ["stone"] = Shapes.Stone,
        ["tube"] = Shapes.Tube, ["leaf"] = Shapes.Leaf, ["house"] = Buildings.House, ["tower"] = Buildings.Tower, ["door"] = Buildings.Door,
        ["window"] = Buildings.Window, ["canopy"] = Buildings.Canopy, ["chimney"] = Props.Chimney, ["awning"] = Props.Awning,
        ["sign"] = Props.Sign, ["fence"] = Props.Fence, ["crate"] = Props.Crate, ["barrel"] = Props.Barrel, ["sack"] = Props.Sack,
        ["hay"] = Props.Hay, ["lamp"] = Props.Lamp, ["sails"] = Props.Sails, ["wheel"] = Props.Wheel, ["fire"] = Props.Fire,
        ["flame"] = Props.Flame, ["spray"] = Props.Spray, ["scaffold"] = Props.Scaffold, ["floor"] = Props.Floor, ["flag"] = Props.Flag,
        ["logs"] = Props.Logs, ["hoist"] = Props.Hoist, ["boat"] = Boats.Boat, ["ship"] = Boats.Ship,
        ["jar"] = Treasures.Jar, ["coffer"] = Treasures.Coffer, ["hoard"] = Treasures.Hoard, ["quilt"] = Woollens.Quilt,
        ["yarn"] = Woollens.Yarn, ["nightcap"] = Woollens.Nightcap, ["cushion"] = Woollens.Cushion, ["feather"] = Woollens.Feather,
        ["tree"] = Nature.Tree, ["pine"] = Nature.Pine, ["bush"] = Nature.Bush, ["hedge"] = Nature.Hedge, ["crown"] = Nature.Palm,
        ["rock"] = Nature.Rock, ["ore"] = Nature.Ore, ["flowers"] = Nature.Flowers, ["tuft"] = Nature.Tuft, ["cliff"] = Nature.Cliff,
        ["cloud"] = Nature.Cloud, ["fog"] = Nature.Fog, ["rain"] = Nature.Rain, ["field"] = Crops.Field, ["leaves"] = Plants.Leaves,
        ["pollen"] = Plants.Pollen, ["bramble"] = Plants.Bramble, ["person"] = People.Person, ["bust"] = Portraits.Bust,
        ["cow"] = Creatures.Cow, ["sheep"] = Creatures.Sheep, ["chicken"] = Creatures.Chicken, ["cat"] = Creatures.Cat,
        ["moth"] = Creatures.Moth,
    };

    /// <summary>Parts that ruins don't have: people took them along, or they withered.</summary>
    static readonly string[] Belongings =
        ["crate", "sack", "flag", "hay", "flowers", "chicken", "cat", "use-can", "use-anvil", "use-cat-face", "use-cat-bowl"];

    readonly Dictionary<string, Recipe> _all = [];
    readonly ConcurrentDictionary<string, string> _marks = [];

    public Recipes(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
        {
            JsonDocument document;
            try
            {
                document = JsonDocument.Parse(File.ReadAllText(file),
                    new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            }
            catch (JsonException failure)
            {
                throw new RecipeException($"{file}:{failure.LineNumber + 1}: {failure.Message.Split(" LineNumber:")[0]}");
            }
            foreach (var entry in document.RootElement.EnumerateObject())
                if (!_all.TryAdd(entry.Name, new(entry.Name, Path.GetFileNameWithoutExtension(file), file, entry.Value)))
                    throw new RecipeException($"{file}: the name \"{entry.Name}\" is taken, see {_all[entry.Name].Place}");
        }
    }

    /// <summary>All recipes that become pictures: those whose names begin with "use-" are only parts of others.</summary>
    public IEnumerable<Recipe> All => _all.Values.Where(recipe => !recipe.Name.StartsWith("use-", StringComparison.Ordinal));

    public Recipe this[string name] =>
        _all.TryGetValue(name, out var recipe) ? recipe : throw new RecipeException($"there is no recipe \"{name}\"");

    public bool Has(string name) => _all.ContainsKey(name);

    /// <summary>
    /// Finds the look that a model's name in the game stands for: "bakery" is the recipe itself, "bakery_1" its ruin (unless a recipe has
    /// that name), "bakery_style1" is mirrored, or turned by quarters where the recipe has "turns", "raft_pass" shows the "pass" parts too.
    /// </summary>
    public Look LookOf(string name)
    {
        int end = name.LastIndexOf('_');
        if (_all.TryGetValue(name, out var recipe) || end < 0) return new(recipe ?? this[name]);
        return name[(end + 1)..] switch
        {
            ['s', 't', 'y', 'l', 'e', var turns and >= '0' and <= '9'] when LookOf(name[..end]) is var look
                    && look.Recipe.Settings.Has("turns") =>
                look with { Quarters = turns - '0' },
            "pass" => LookOf(name[..end]) with { Passed = true },
            "style1" => LookOf(name[..end]) with { Turned = true },
            [>= '0' and <= '9'] => LookOf(name[..end]) with { Ruined = true },
            _ => new(this[name]),
        };
    }

    public string Mark(Look look) =>
        Cache.Mark(Mark(look.Recipe),
            $"{look.Turned} {look.Ruined}" + (look.Quarters > 0 || look.Passed ? $" {look.Quarters} {look.Passed}" : ""));

    /// <summary>A mark that changes with the recipe and with every recipe it uses.</summary>
    public string Mark(Recipe recipe)
    {
        return _marks.GetOrAdd(recipe.Name, _ =>
            Cache.Mark([recipe.Name, recipe.Json.GetRawText(),
                .. recipe.Json.TryGetProperty("parts", out var parts) ? parts.EnumerateArray().SelectMany(Used) : []]));

        IEnumerable<string> Used(JsonElement line)
        {
            string block = line.EnumerateObject().First().Name;
            if (!Blocks.ContainsKey(block))
                yield return Mark(_all.TryGetValue(block, out var used)
                    ? used
                    : throw new RecipeException($"{recipe.Place}: \"{recipe.Name}\": there is no block or recipe \"{block}\""));
            if (line.TryGetProperty("as", out var other)) yield return Mark(this[other.GetString()!]);
        }
    }

    /// <summary>Builds the model of a recipe at a moment of its animation, the moving parts last or not at all.</summary>
    /// <param name="last">The model of an earlier moment that nobody needs any more: its memory is used again.</param>
    public Model Build(Look look, Moment moment = default, bool moving = true, Model? last = null)
    {
        var recipe = look.Recipe;
        var model = last ?? new Model { Ruined = look.Ruined, Passed = look.Passed };
        model.Clear();
        var center = new Vector2(recipe.Cells.Width, recipe.Cells.Depth) / 2;
        // Icons float, so that warm light reaches them from below.
        float middle = recipe.Settings.Has("figure") ? Figures.Middle(recipe.Settings.Text("figure")) : 0,
            lift = recipe.Kind == Kind.Icon ? 0.2f : 0;
        using (model.At(middle, middle, lift, moment.Turn))
        using (model.At(center.X, center.Y, turn: 90 * look.Quarters))
        using (model.At(-center.X, -center.Y))
        {
            Build(model, recipe, moment, moves: false);
            model.StartMoving();
            if (moving) Build(model, recipe, moment, moves: true);
        }
        if (look.Turned) model.Mirror(recipe.Cells.Width, recipe.Cells.Depth);
        return model;
    }

    void Build(Model model, Recipe recipe, Moment moment, bool? moves)
    {
        foreach (var line in recipe.Json.GetProperty("parts").EnumerateArray())
        {
            string block = line.EnumerateObject().First().Name;
            var part = new Part(line, moment,
                line.TryGetProperty("as", out var other) ? this[other.GetString()!].Json.GetProperty("parts")[0] : null)
            {
                Asked = ["as", "moves"]
            };
            if (moves is { } wanted && part.Has("moves") != wanted) continue;
            if (model.Ruined && Belongings.Contains(block)) continue;
            if (part.Has("built") && model.Ruined) continue;
            if (part.Has("pass") && !model.Passed) continue;
            if (part.Has("rests") && moment.Frame > 0) continue;
            try
            {
                float[] at = part.Numbers(block, 0, 0, 0, 0), copies = part.Numbers("copies", 1, 0, 0, 0),
                    lean = part.Numbers("lean", 0, 0);
                float beat = MathF.Sin(part.Frame * MathF.Tau), scale = part.Number("scale", 1) * (1 + part.Number("breathes", 0) * beat),
                    sway = part.Number("sways", 0) * beat;
                for (int i = 0; i < copies[0]; i++)
                    using (model.At(at[0] + i * copies[1], at[1] + i * copies[2], at[2] + i * copies[3], at[3], scale))
                    using (model.Within(part.Has("facing") ? Studio.Facing : Matrix4x4.Identity))
                    using (model.Lean(lean[0], lean[1] + sway))
                        if (Blocks.TryGetValue(block, out var build)) build(model, part);
                        else Build(model, this[block], moment, null);
                if (part.Unread is { } word) throw new FormatException($"it has no setting \"{word}\"");
            }
            catch (Exception failure) when (failure is not RecipeException)
            {
                throw new RecipeException($"{recipe.Place}: \"{recipe.Name}\", part \"{block}\": {failure.Message}", failure);
            }
        }
    }
}

/// <summary>Something in a recipe cannot be drawn; the message says where.</summary>
public sealed class RecipeException(string message, Exception? inner = null) : Exception(message, inner);
