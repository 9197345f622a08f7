using System.Globalization;
using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Things of the map: a bundle for each, with its pictures and the template that puts them together.</summary>
sealed class ModelStep : IStep
{
    public IEnumerable<Job> Plan(Source source) => Drawn(source).Concat(Sites(source));

    /// <summary>While a building is raised it looks like its name with the stage behind it. Those without a recipe of their own are plain building sites.</summary>
    static IEnumerable<Job> Sites(Source source) =>
        from row in source.Tables["MapBuildingTemplate"].Values
        from stage in (int[])[1, 2, 3]
        where row.Json.TryGetProperty($"stageCost{stage}", out _)
        let name = $"{row.Text("resName")}_{stage}"
        where !source.Recipes.Has(name)
        group row by name into same
        let size = (same.First().Number("sizeX"), same.First().Number("sizeY"))
        let site = source.Recipes[size switch { (2, 2) => "site-small", (6, 4) => "site-long", (6, 6) => "site-large", _ => "site" }]
        select Job.Bundle(same.Key, source.Recipes.Mark(site), writer => Model(writer, same.Key, source.Gallery[site.Name], site));

    static IEnumerable<Job> Drawn(Source source) =>
        from recipe in source.Recipes.All
        where recipe.Kind == Kind.Thing
        select Job.Bundle(recipe.Name, source.Recipes.Mark(recipe), writer => Model(writer, recipe.Name, source.Gallery[recipe.Name], recipe), IsBuilding(recipe) ? "machines" : "");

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
        string[] frames = [.. sheet.Pieces.Select(piece => piece.Name)];
        if (frames.Length > 1)
        {
            writer.Add(new("clips", name, name + ".clips.xml"), new XElement("Clips", Clip("work", frames), Clip("idle", IsBuilding(recipe) ? frames[..1] : frames)).ToString());
            template.Add(IsBuilding(recipe) ? new XElement("Animator", new XAttribute("machine", "building"), new XAttribute("clips", name)) : new XElement("ClipPlayer", new XAttribute("clips", name), new XAttribute("clip", "idle")));
        }
        writer.Add(new("template", name, name + ".xml") { ["needs"] = string.Join(' ', frames) }, template.ToString());
    }

    /// <summary>Stands on the ground and moves only while it works.</summary>
    static bool IsBuilding(Recipe recipe) => recipe.Cells.Width > 0 && recipe.Settings.Has("frames");

    static XElement Clip(string name, string[] frames) =>
        new("Clip", new XAttribute("name", name), new XAttribute("loops", "yes"), new XElement("Frames", new XAttribute("show", string.Join(' ', frames)), new XAttribute("rate", 8)));
}
