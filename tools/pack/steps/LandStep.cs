using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>The land below a map, painted in square pieces: it fills everything that the camera can ever see.</summary>
static class LandStep
{
    const int Piece = 1024;
    const float Unit = 36;         // pixels for one world unit, as the closest view shows them
    const float Largest = 34e6f;   // pixels of a whole map: beyond that it is painted coarser
    const float CellX = Studio.CellX, CellY = Studio.CellY;
    const float Look = 60 * 34;    // the area that the rates of effects over the land are meant for
    const int Wave = 7;            // cells of water for each place where a wave may rise

    public static Job Job(Source source, MapPlan plan, string id)
    {
        string[] letters = Letters(plan);
        string name = "bg_scene" + id, mark = Cache.Mark([name, Cache.Code("land"), Cache.Code("clay"), .. letters]);
        return Pack.Job.Bundle(name,
            Cache.Mark(mark, source.Text($"content/effects/{AirOf(plan)}.xml"), source.Text("content/effects/waves.xml")),
            writer => Paint(source, plan, letters, name, mark, writer), EffectStep.Pictures);
    }

    static Landscape Land(Source source, MapPlan plan, string[] letters) =>
        new(letters, source.Gallery, [.. plan.Strips.Where(static strip => strip.Letter == 'o')
            .Select(static square => new Vector2(square.Cells[0].x, square.Cells[0].y))]);

    /// <summary>The ground of every cell. Woods and sea don't end as straight as their blocks:
    /// they leave a strip of meadow or beach.</summary>
    static string[] Letters(MapPlan plan)
    {
        string[] blocks = [.. Enumerable.Range(0, plan.Height)
            .Select(y => string.Concat(Enumerable.Range(0, plan.Width).Select(x => plan.Block(x / Fog.BLOCK, y / Fog.BLOCK))))];
        char open = plan.Floor;
        Distance land = new(blocks, static letter => letter is not (MapPlan.Forest or MapPlan.Sea or MapPlan.Bay)),
            sea = new(blocks, static letter => letter is MapPlan.Sea or MapPlan.Bay);
        return [.. Enumerable.Range(0, plan.Height).Select(y => string.Concat(Enumerable.Range(0, plan.Width).Select(x => Letter(x, y))))];

        char Letter(int x, int y)
        {
            char block = blocks[y][x];
            // The map's edge goes on like this outside.
            if (block is not (MapPlan.Sea or MapPlan.Bay) && (x == 0 || y == 0 || x == plan.Width - 1 || y == plan.Height - 1))
                return plan.Wall;
            float wander = Noise.Cloudy(x * 0.23f, y * 0.23f, 6), fromLand = land.At(x + 0.5f, y + 0.5f);
            if (block is MapPlan.Sea or MapPlan.Bay) return fromLand < 0.4f + 2.4f * wander ? 'a' : 'w';
            if (block == MapPlan.Forest && sea.At(x + 0.5f, y + 0.5f) < 0.6f + 2 * wander) return 'a';
            if (block == MapPlan.Forest) return fromLand > 0.3f + 1.3f * wander ? plan.Wall == 'f' && IsHigh(x, y) ? 'F' : plan.Wall : open;
            foreach (char letter in "opdsam")
                if (plan.Strips.Exists(strip => strip.Letter == letter && strip.Covers(x + 0.5f, y + 0.5f))) return letter;
            return sea.At(x + 0.5f, y + 0.5f) < 0.8f + 2.2f * wander ? 'a' : open;
        }

        // Pines stand behind the districts where pines grow.
        bool IsHigh(int x, int y) =>
            plan.Growths.Where(static growth => growth.Names.Length > 0)
                .MinBy(growth => Math.Abs(growth.Middle.x - x) + Math.Abs(growth.Middle.y - y))?.Names.Contains("pine") == true;
    }

    static void Paint(Source source, MapPlan plan, string[] letters, string name, string mark, BundleWriter writer)
    {
        float width = (plan.Width + plan.Height) * CellX, up = plan.Width * CellY, down = plan.Height * CellY,
            unit = MathF.Min(Unit, MathF.Sqrt(Largest / (width * (up + down))));
        var land = Land(source, plan, letters);
        var template = new XElement("Node", new XAttribute("name", name), new XAttribute("layer", "MapBackground"));
        (int Column, int Row)[] places = [.. from row in Enumerable.Range(0, (int)MathF.Ceiling((up + down) * unit / Piece))
            from column in Enumerable.Range(0, (int)MathF.Ceiling(width * unit / Piece))
            select (column, row)];
        var pieces = Crew.Each(places, place =>
        {
            var corner = new Vector2(place.Column * Piece / unit, up - place.Row * Piece / unit); // world units, y up
            return (place, corner, File: Cache.Get(Cache.Mark(mark, $"{place}"), () => Encode(land, corner, unit)));
        });
        foreach (var (place, corner, file) in pieces)
        {
            string piece = $"{place.Column}_{place.Row}";
            writer.Add(new("sheet", piece + ".webp", piece + ".webp"), file);
            writer.Add(new("sprite", piece, piece + ".webp") { ["pivot"] = "0 1", ["unit"] = BundleWriter.Text(unit) });
            template.Add(new XElement("Node", new XAttribute("name", piece), new XAttribute("layer", "MapBackground"),
                new XAttribute("place", BundleWriter.Text(corner.X, corner.Y)),
                new XElement("SpriteRenderer", new XAttribute("sprite", piece))));
        }
        string[] sprites = [.. Air(source, plan, letters, template, width * (up + down) / Look)];
        string needs = string.Join(' ', places.Select(static place => $"{place.Column}_{place.Row}").Concat(sprites));
        writer.Add(new("template", name, name + ".xml") { ["needs"] = needs }, template.ToString());
    }

    /// <summary>The effect that floats over the whole map.</summary>
    static string AirOf(MapPlan plan) => plan.Floor switch { 'c' => "glimmers", 'b' => "motes", _ => "sky" };

    /// <summary>Adds what moves by itself over the whole land: clouds, gulls, waves. Returns the pictures it needs.</summary>
    static IEnumerable<string> Air(Source source, MapPlan plan, string[] letters, XElement template, float looks)
    {
        float[] water = [.. from y in Enumerable.Range(0, plan.Height)
            from x in Enumerable.Range(0, plan.Width)
            where letters[y][x] == 'w' && Noise.Hash(x + y * plan.Width) * Wave < 1
            from number in new[] { (x + y + 1) * CellX, (x - y) * CellY }
            select number];
        var air = EffectStep.Read(source, AirOf(plan));
        var waves = EffectStep.Read(source, "waves");
        Add(air, "MapUnit", looks, new("area", BundleWriter.Text((plan.Width + plan.Height) * CellX, (plan.Width + plan.Height) * CellY)));
        if (water.Length > 0) Add(waves, "MapBackground", water.Length / 2, new("places", BundleWriter.Text(water)));
        return template.Elements().SelectMany(EffectStep.SpritesOf);

        void Add(XElement effect, string layer, float times, XAttribute where)
        {
            foreach (var node in effect.DescendantsAndSelf("Node")) node.SetAttributeValue("layer", layer);
            foreach (var particles in effect.Descendants("Particles"))
            {
                particles.SetAttributeValue("rate", BundleWriter.Text((float)particles.Attribute("rate")! * times));
                particles.SetAttributeValue(where.Name, where.Value);
            }
            if (layer == "MapUnit")
                effect.SetAttributeValue("place",
                    BundleWriter.Text((plan.Width + plan.Height) * CellX / 2, (plan.Width - plan.Height) * CellY / 2));
            template.Add(effect);
        }
    }

    static byte[] Encode(Landscape land, Vector2 corner, float unit)
    {
        // The ground is photographed by the same camera as the models, whose unit is two cells and whose y points down.
        using var image = land.Paint(new(corner.X / 2, -corner.Y / 2), Piece, Piece, 2 * unit);
        using var data = image.Encode(SKEncodedImageFormat.Webp, 84);
        return data.ToArray();
    }
}
