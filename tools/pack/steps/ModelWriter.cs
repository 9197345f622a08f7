using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Writes one model into a bundle.</summary>
sealed class ModelWriter(BundleWriter writer, string name, Sheet sheet, Look look)
{
    const float WorldUnits = 2; // an art unit is two cells, so its pictures shrink to half in world units

    /// <summary>Blocks that bend in the wind.</summary>
    static readonly string[] Leaves = ["tree", "pine", "crown"];

    readonly Part _settings = look.Recipe.Settings;
    readonly string _file = name + ".png";
    readonly XElement _root = OnMap(name);
    readonly List<string> _specks = [];

    /// <summary>Adds smoke above the chimneys: somebody is at home.</summary>
    public void Smoke(Part[] chimneys, XElement effect)
    {
        _specks.AddRange(EffectStep.SpritesOf(effect));
        foreach (var chimney in chimneys)
        {
            float[] at = chimney.Numbers("chimney", 0, 0, 0);
            _root.Add(OnMap("smoke", Place(at[0], at[1], at[2] + chimney.Number("height", 0.5f)), effect.Elements()));
        }
    }

    /// <summary>Words of a mark that show a picture: "spr_icon=picture:note-red".</summary>
    const string Picture = "picture:", Machine = " machine=";

    /// <summary>Words of a mark that show a text, with the height of its letters: "lbl_score=letters:0.6".</summary>
    const string Letters = "letters:";

    /// <summary>The pictures that scripts show, hide and move at the marks of a recipe.</summary>
    public static IEnumerable<string> PicturesOf(Part settings) =>
        settings.Json("marks") is not { } marks ? [] : marks.EnumerateObject().SelectMany(static mark => mark.Name.Split(' ', '='))
            .Where(static word => word.StartsWith(Picture, StringComparison.Ordinal))
            .Select(static word => word[Picture.Length..].Split('@')[0]).Distinct();

    /// <summary>Whether one of its marks is moved by a machine: "machine=ferry".</summary>
    public static bool HasMachine(Part settings) =>
        settings.Json("marks") is { } marks
        && marks.EnumerateObject().Any(static mark => mark.Name.Contains(Machine, StringComparison.Ordinal));

    /// <param name="held">Other things that hide inside.</param>
    /// <param name="marked">Pictures that scripts move at its marks.</param>
    public void Write(Dictionary<string, Sheet> held, Dictionary<string, Sheet> marked)
    {
        foreach (var (picture, other) in marked) Bring(picture, other);
        writer.Add(new("sheet", _file, _file), sheet.File);
        foreach (var piece in sheet.Pieces) WriteSprite(piece, piece.Name, _file);
        if (_settings.Has("figure")) Figure(_settings.Text("figure"));
        else Thing(look.Ruined ? 0 : _settings.Count("frames", 0));
        if (held.Count > 0) Hold(held);
        string needs = string.Join(' ', sheet.Pieces.Select(static piece => piece.Name).Concat(held.Keys).Concat(marked.Keys).Concat(_specks));
        writer.Add(new("template", name, name + ".xml") { ["needs"] = needs }, _root.ToString());
    }

    /// <summary>Adds things that look out when their machines say so, in the order of the recipe.</summary>
    void Hold(Dictionary<string, Sheet> held)
    {
        var holder = OnMap("holds", new XElement("MoleNode"));
        foreach (var (inside, other) in held)
        {
            Bring(inside, other);
            holder.Add(OnMap(inside, Shown(inside), new XElement("Shape"), new XElement("Animator", new XAttribute("machine", "mole"))));
        }
        _root.Add(holder);
    }

    /// <summary>Adds the picture of another thing.</summary>
    void Bring(string picture, Sheet other)
    {
        writer.Add(new("sheet", picture + ".png", picture + ".png"), other.File);
        WriteSprite(other.Still, picture, picture + ".png");
    }

    void WriteSprite(Piece piece, string sprite, string file)
    {
        float width = piece.Area.Width, height = piece.Area.Height, unit = UnitOf(piece);
        writer.Add(new("sprite", sprite, file)
        {
            ["area"] = BundleWriter.Text(piece.Area.Left, piece.Area.Top, width, height),
            ["pivot"] = BundleWriter.Text(piece.Anchor.X / width, 1 - piece.Anchor.Y / height),
            ["unit"] = BundleWriter.Text(unit),
            ["outlines"] = string.Join(';', OutlinesOf(piece).Select(outline => BundleWriter.Text(outline.SelectMany(point => new[]
            {
                (point.X - piece.Anchor.X) / unit, (piece.Anchor.Y - point.Y) / unit
            })))),
        });
    }

    /// <summary>Where taps hit a picture. If the recipe says "whole", the air between its parts belongs to it.</summary>
    Vector2[][] OutlinesOf(Piece piece) => _settings.Has("whole") && piece.Outlines.Length > 0
        ? [Outline.Hull(piece.Outlines.SelectMany(static outline => outline))]
        : piece.Outlines;

    /// <summary>A picture that stands still, and one on top of it for what moves:
    /// while the building works, while it idles too, or always.</summary>
    void Thing(int frames)
    {
        var body = _settings.Numbers("floats") is [var height, var seconds] ? Floating(height, seconds) : _root;
        var picture = Shown("still");
        body.Add(picture, new XElement("Shape"));
        if (look.Recipe.Cells == (1, 1) && Leaves.Any(block => look.Recipe.PartsOf(block).Any())) body.Add(new XElement("Leafy"));
        if (_settings.Has("lift")) _root.Add(new XElement("RenderOrderOffset", new XAttribute("Offset", _settings.Count("lift", 0))));
        if (_settings.Has("layer")) picture.Add(new XAttribute("sortingLayer", _settings.Count("layer", 0)));
        if (frames > 0)
        {
            string[] pictures = [.. Enumerable.Range(0, frames).Select(static i => $"{i}")];
            bool always = _settings.Has("always");
            body.Add(OnMap("moving", Shown("0"), new XElement("Shape")));
            float rate = _settings.Number("rate", 10);
            string moving = body == _root ? "moving" : "floating/moving";
            Clips(Clip("idle", always || _settings.Has("idles") ? pictures : pictures[..1], rate, moving),
                Clip("work", _settings.Has("rests") ? pictures[1..] : pictures, rate, moving));
            _root.Add(always ? new XElement("ClipPlayer", new XAttribute("clips", name)) : Animator("building"));
        }
        var still = sheet["still"];
        if (_settings.Json("marks") is { } marks) Marks(marks, body);
        Light();
        if (look.Recipe.Cells.Width == 0 || still.Outlines.Length == 0) return;
        // Labels hang over the middle of what can be seen.
        var seen = still.Outlines.SelectMany(static outline => outline).ToList();
        Anchors(new((look.Recipe.Cells.Width + look.Recipe.Cells.Depth) * Studio.CellX / 2 * WorldUnits,
                (still.Anchor.Y - seen.Min(static point => point.Y)) / UnitOf(still)),
            tips: 0);
    }

    /// <summary>Lets the model float up and down: on water or in the air nothing stands quite still.</summary>
    XElement Floating(float height, float seconds)
    {
        string clips = name + "_floats";
        writer.Add(new("clips", clips, clips + ".clips.xml"), new XElement("Clips",
            new XElement("Clip", new XAttribute("name", "floats"), new XAttribute("loops", "yes"), new XElement("Track",
                new XAttribute("what", "y"), new XAttribute("keys", FormattableString.Invariant($"0:0 {seconds / 2}:{height} {seconds}:0")),
                new XAttribute("ease", "InOutSine")))).ToString());
        var body = OnMap("floating", new XElement("ClipPlayer", new XAttribute("clips", clips)));
        _root.Add(body);
        return body;
    }

    /// <summary>Somebody who walks about: a shadow, the figure above it, its clips, and a machine that chooses among them.</summary>
    void Figure(string kind)
    {
        Strip[] strips = [.. look.Recipe.Strips];
        string first = strips[0].Pictures.First();
        Clips([.. strips.Select(strip => Clip(strip.Name, [.. strip.Pictures], strip.Frames / strip.Seconds, "", strip.Call))]);
        _root.Add(OnMap("shadow", Shown("shadow")),
            OnMap("spr_anim", Shown(first), new XElement("Shape"), Animator(kind == "animal" ? "animal" : "actor"),
                kind == "animal" ? null : new XElement("ActorAnimationEventListener")));
        Light();
        var piece = sheet.Still;
        Anchors(new(Figures.Middle(kind) * 2 * Studio.CellX * WorldUnits, piece.Anchor.Y / UnitOf(piece)), tips: 0.7f);
    }

    /// <summary>Adds the places for labels, which hang above it, and for tips, which rise from it. Near the upper edge of the screen
    /// labels come down as far as the tips.</summary>
    void Anchors(Vector2 top, float tips) =>
        _root.Add(new XElement("Node", new XAttribute("name", "hud"), new XAttribute("place", BundleWriter.Text(top.X, top.Y)),
                new XElement("ObjHudNode"), new XElement("ObjArrowNode")),
            new XElement("Node", new XAttribute("name", "tips"), new XAttribute("place", BundleWriter.Text(top.X, top.Y * tips)),
                new XElement("ObjTipsNode")));

    /// <summary>Places that the game looks for, each a component with its place in art units, and with pictures of its own where its fields
    /// ask for some. They move with what they belong to.</summary>
    void Marks(JsonElement marks, XElement body)
    {
        var taken = new HashSet<string>();
        foreach (var mark in marks.EnumerateObject())
        {
            if (look.Ruined && mark.Name.Contains(Machine, StringComparison.Ordinal)) continue; // no ship comes to a ruined dock
            float[] at = [.. mark.Value.EnumerateArray().Select(static number => number.GetSingle())];
            string[] words = mark.Name.Split(' '); // "Component field=value field=picture:NAME"
            var component = new XElement(words[0]);
            var node = new XElement("Node", new XAttribute("name", words[0]), new XAttribute("layer", "MapUnit"), Place(at), component);
            foreach (string[] field in words[1..].Select(static word => word.Split('=')))
                if (field[1].StartsWith(Letters, StringComparison.Ordinal))
                {
                    node.Add(OnMap(field[0], new XElement("TextMesh", new XAttribute("LetterSize", field[1][Letters.Length..]))));
                    component.Add(new XAttribute(field[0], field[0]));
                }
                else if (field[1].StartsWith(Picture, StringComparison.Ordinal))
                {
                    // Fields find nodes by name, so each needs one of its own.
                    string own = taken.Add(field[0]) ? field[0] : $"{field[0]}{taken.Count}";
                    taken.Add(own);
                    string[] picture = field[1][Picture.Length..].Split('@');
                    node.Add(OnMap(own,
                        picture is [_, var beside] ? Place([.. beside.Split(',')
                            .Select(static number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture))]) : null,
                        Shown(picture[0])));
                    component.Add(new XAttribute(field[0], own));
                }
                else if (field[0] == "machine") node.Add(new XElement("Animator", new XAttribute("machine", field[1])));
                else component.Add(new XAttribute(field[0], field[1]));
            body.Add(node);
        }
    }

    /// <summary>Where a point of the recipe lies in the model, as that is turned.</summary>
    XAttribute Place(params float[] at)
    {
        var place = Studio.Project(look.Place(new(at))) * WorldUnits;
        return new("place", BundleWriter.Text(place.X, -place.Y));
    }

    /// <summary>A lantern that the map switches on by its name: its place, how far it reaches, its colour.</summary>
    void Light()
    {
        if (_settings.Numbers("light") is not [var x, var y, var z, var radius, ..] || look.Ruined) return;
        _root.Add(new XElement("Node", new XAttribute("name", "lantern"), new XAttribute("off", "yes"), Place(x, y, z),
            new XElement("PointLight", new XAttribute("radius", radius), new XAttribute("color", _settings.Text("glow", "FFD890") + "C0")),
            Beam()));
    }

    /// <summary>Some lanterns also shine in one direction: where to, how wide, how far.</summary>
    XElement? Beam() =>
        _settings.Numbers("beam") is [var direction, var angle, var reach]
            ? new("FanLight", new XAttribute("direction", direction), new XAttribute("angle", angle), new XAttribute("radius", reach),
                new XAttribute("color", _settings.Text("glow", "FFD890") + "FF"))
            : null;

    void Clips(params XElement[] clips) => writer.Add(new("clips", name, name + ".clips.xml"), new XElement("Clips", clips).ToString());

    static XElement Clip(string clip, string[] pictures, float rate, string node, string call = "") =>
        new("Clip", new XAttribute("name", clip), new XAttribute("loops", "yes"),
            new XElement("Frames", new XAttribute("of", node), new XAttribute("show", string.Join(' ', pictures)),
                new XAttribute("rate", rate)),
            call == "" ? null : new XElement("Event", new XAttribute("call", call)));

    /// <summary>A node that only the map's camera sees.</summary>
    static XElement OnMap(string node, params object?[] content) =>
        new("Node", new XAttribute("name", node), new XAttribute("layer", "MapUnit"), content);

    static XElement Shown(string sprite) => new("SpriteRenderer", new XAttribute("sprite", sprite));

    XElement Animator(string machine) => new("Animator", new XAttribute("machine", machine), new XAttribute("clips", name));

    /// <summary>Pixels per world unit.</summary>
    float UnitOf(Piece piece) =>
        Studio.Unit / WorldUnits * _settings.Number("detail", 1) * (piece.Name == "shadow" ? Gallery.ShadowDetail : 1);
}
