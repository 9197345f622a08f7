using System.Globalization;
using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Things of the map: a bundle for each, with its pictures and the template that puts them together.</summary>
sealed class ModelStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from recipe in source.Recipes.All
        where recipe.Kind == Kind.Thing
        select Job.Bundle(recipe.Name, source.Recipes.Mark(recipe), writer => Model(writer, recipe.Name, source.Gallery[recipe.Name], recipe));

    static void Model(BundleWriter writer, string name, Sheet sheet, Recipe recipe)
    {
        const float UnitsPerCell = 2; // an art unit is two cells, so its pictures shrink to half in world units
        float unit = Studio.Unit / UnitsPerCell * recipe.Settings.Number("detail", 1);
        string file = name + ".png";
        writer.Add(new("sheet", file, file), sheet.File);
        foreach (var piece in sheet.Pieces)
        {
            float width = piece.Area.Width, height = piece.Area.Height;
            writer.Add(new("sprite", piece.Name, file)
            {
                ["area"] = BundleWriter.Text(piece.Area.Left, piece.Area.Top, width, height),
                ["pivot"] = BundleWriter.Text(piece.Anchor.X / width, 1 - piece.Anchor.Y / height),
                ["unit"] = BundleWriter.Text(unit),
                ["outlines"] = string.Join(';', piece.Outlines.Select(outline => BundleWriter.Text(outline.SelectMany(point => new[] { (point.X - piece.Anchor.X) / unit, (piece.Anchor.Y - point.Y) / unit })))),
            });
        }
        var template = new XElement("Node", new XAttribute("name", name), new XAttribute("layer", "MapUnit"), new XElement("SpriteRenderer", new XAttribute("sprite", "still")));
        writer.Add(new("template", name, name + ".xml") { ["needs"] = "still" }, template.ToString());
    }
}
