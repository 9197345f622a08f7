using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>The land below a map, painted in square pieces: it fills everything that the camera can ever see.</summary>
static class LandStep
{
    const int Piece = 1024;
    const float Unit = 36; // points for one world unit, as the closest view shows them
    const float CellX = Studio.CellX, CellY = Studio.CellY;

    public static Job Job(Source source, MapPlan plan, string id)
    {
        string name = "bg_scene" + id;
        string[] letters = Letters(plan);
        return Pack.Job.Bundle(name, Cache.Mark([name, Cache.Code("land"), Cache.Code("clay"), .. letters]), writer => Paint(source, plan, name, letters, writer));
    }

    public static Landscape Land(Source source, MapPlan plan) => new(Letters(plan), source.Gallery);

    /// <summary>Two cells are one letter of the ground.</summary>
    static string[] Letters(MapPlan plan) =>
        [.. Enumerable.Range(0, plan.Height / 2).Select(y => string.Concat(Enumerable.Range(0, plan.Width / 2).Select(x => Letter(plan, 2 * x, 2 * y))))];

    static char Letter(MapPlan plan, int x, int y) => plan.Block(x / Fog.BLOCK, y / Fog.BLOCK) switch
    {
        MapPlan.Sea or MapPlan.Bay => 'w',
        _ when Enumerable.Range(0, 4).Count(i => plan.IsStreet(x + i % 2, y + i / 2)) >= 2 => 'p',
        MapPlan.Forest => 'f',
        _ => 'g',
    };

    static void Paint(Source source, MapPlan plan, string name, string[] letters, BundleWriter writer)
    {
        float width = (plan.Width + plan.Height) * CellX, up = plan.Width * CellY, down = plan.Height * CellY;
        var land = new Landscape(letters, source.Gallery);
        var template = new XElement("Node", new XAttribute("name", name), new XAttribute("layer", "MapBackground"));
        var places = from row in Enumerable.Range(0, (int)MathF.Ceiling((up + down) * Unit / Piece)) from column in Enumerable.Range(0, (int)MathF.Ceiling(width * Unit / Piece)) select (Column: column, Row: row);
        var pieces = places.AsParallel().AsOrdered().Select(place =>
        {
            var corner = new Vector2(place.Column * Piece / Unit, up - place.Row * Piece / Unit); // world units, y up
            string key = Cache.Mark([name, Cache.Code("land"), Cache.Code("clay"), $"{place}", .. letters]);
            return (place, corner, File: Cache.Get(key, () => Encode(land, corner)));
        });
        foreach (var (place, corner, file) in pieces)
        {
            string piece = $"{place.Column}_{place.Row}";
            writer.Add(new("sheet", piece + ".webp", piece + ".webp"), file);
            writer.Add(new("sprite", piece, piece + ".webp") { ["pivot"] = "0 1", ["unit"] = BundleWriter.Text(Unit) });
            template.Add(new XElement("Node", new XAttribute("name", piece), new XAttribute("layer", "MapBackground"), new XAttribute("place", BundleWriter.Text(corner.X, corner.Y)), new XElement("SpriteRenderer", new XAttribute("sprite", piece))));
        }
        writer.Add(new("template", name, name + ".xml") { ["needs"] = string.Join(' ', places.Select(static place => $"{place.Column}_{place.Row}")) }, template.ToString());
    }

    static byte[] Encode(Landscape land, Vector2 corner)
    {
        // The ground is photographed by the same camera as the models, whose unit is two cells and whose y points down.
        using var image = land.Paint(new(corner.X / 2, -corner.Y / 2), Piece, 2 * Unit);
        using var data = image.Encode(SKEncodedImageFormat.Webp, 84);
        return data.ToArray();
    }
}
