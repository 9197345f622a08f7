/*
 * Plans a bundle for each name under which the game may ask for a thing on the map. Wanted pairs
 * these names with the drawings to use, from the recipes, the resources (Resources) and the
 * buildings with their stages (Stages) and styles. Plan then looks up each drawing and leaves the
 * writing to a ModelWriter, which runs only when the job's callback does.
 */
using Town.Art;

namespace Town.Pack;

/// <summary>Things of the map: a bundle for each, with its pictures and the template that puts them together.</summary>
sealed class ModelStep : IStep
{
    /// <summary>
    /// DistinctBy keeps the first drawing of a name, so the order in Wanted decides: recipes, then
    /// resources, then buildings. The mark also covers the smoke and the things held or shown at
    /// marks, because their contents end up in the bundle.
    /// </summary>
    public IEnumerable<Job> Plan(Source source) =>
        from model in Wanted(source).DistinctBy(static model => model.Name)
        let look = source.Recipes.LookOf(model.Drawing)
        let held = look.Recipe.Settings.Text("holds").Split(' ', StringSplitOptions.RemoveEmptyEntries)
        let marked = ModelWriter.PicturesOf(look.Recipe.Settings).ToArray()
        let chimneys = look.Ruined ? [] : look.Recipe.PartsOf("chimney").ToArray()
        let smoke = chimneys.Length > 0 ? source.Text("content/effects/smoke.xml") : ""
        let moves = look.Recipe.Settings.Has("figure") || look.Recipe.Settings.Has("frames")
        let needsMachines = moves || held.Length > 0 || ModelWriter.HasMachine(look.Recipe.Settings)
        select Job.Bundle(model.Name, Cache.Mark([source.Recipes.Mark(look), smoke,
            .. held.Concat(marked).Select(name => source.Recipes.Mark(source.Recipes.LookOf(name)))]), writer =>
            {
                var drawn = new ModelWriter(writer, model.Name, source.Gallery[model.Drawing], look);
                // Smoke has to come before Write, which writes out the finished template and the
                // list of pictures it needs.
                if (chimneys.Length > 0) drawn.Smoke(chimneys, EffectStep.Read(source, "smoke"));
                drawn.Write(Sheets(held), Sheets(marked));

                // ToDictionary throws on a repeated key, so a recipe must not name the same thing
                // twice in "holds".
                Dictionary<string, Sheet> Sheets(string[] names) => names.ToDictionary(static name => name, name => source.Gallery[name]);
            }, $"{(needsMachines ? "machines " : "")}{(chimneys.Length > 0 ? EffectStep.Pictures : "")}".Trim()) with
            {
                Reach = Reach.Gate
            };

    /// <summary>Every recipe, under all names that the game makes of its own: buildings have stages and can be turned.</summary>
    static IEnumerable<(string Name, string Drawing)> Wanted(Source source)
    {
        foreach (var recipe in source.Recipes.All)
            if (recipe.Kind == Kind.Thing) yield return (recipe.Name, recipe.Name);
        foreach (var resource in Resources(source)) yield return resource;
        foreach (var row in source.Tables["MapBuildingTemplate"].Values)
        {
            // A row without a picture, or with the wrong size, is reported and yields no names.
            // One cell of a picture is two cells of the map, so a picture of 3 x 2 needs a row of
            // 6 x 4; figures are exempt.
            string name = row.Text("resName");
            if (!source.Recipes.Has(name)) source.Problem(row.Place, $"there is no picture \"{name}\"");
            else if (source.Recipes[name].Cells is var (width, depth) && !source.Recipes[name].Settings.Has("figure")
                    && (row.Number("sizeX"), row.Number("sizeY")) != (2 * width, 2 * depth))
                source.Problem(row.Place,
                    $"it has {row.Number("sizeX")} x {row.Number("sizeY")} cells, its picture \"{name}\" has {2 * width} x {2 * depth}");
            else
                foreach (var (stage, drawing) in Stages(source, row, name).Prepend(("", name)))
                    for (int style = 0; style < (MapRows.LooksAlike(row) ? 1 : Math.Max(1, row.Number("styleCount"))); style++)
                    {
                        // Style 0 has no suffix. Stage 1 of "mill" in style 2 is "mill_1_style2",
                        // perhaps drawn as "site_style2".
                        string turned = style == 0 ? "" : $"_style{style}";
                        yield return (name + stage + turned, drawing + turned);
                        if (source.Recipes[name].Settings.Has("passes"))
                            yield return ($"{name}{stage}{turned}_pass", $"{drawing}{turned}_pass");
                    }
        }
    }

    /// <summary>Things to gather, which are also drawn mirrored, and as they look until they have come back.</summary>
    static IEnumerable<(string, string)> Resources(Source source)
    {
        foreach (var row in source.Tables["MapResourceTemplate"].Values)
            for (int style = 0; style < MapRows.ResourceStyles; style++)
            {
                string name = style == 0 ? row.Text("resName") : $"{row.Text("resName")}_style{style}";
                yield return (name, name);
                // The suffixes change places: the bundle "bush_style1_1" shows the drawing
                // "bush_1_style1".
                if (row.Number("cdTime") > 0)
                    yield return (name + "_1", style == 0 ? name + "_1" : $"{row.Text("resName")}_1_style{style}");
            }
    }

    /// <summary>The stages of a building: sites for those with a price, ruins for those that stood there before the fog.</summary>
    static IEnumerable<(string, string)> Stages(Source source, Tables.Row row, string name)
    {
        // The order of the sides counts: 6 x 4 gets the long site, 4 x 6 the plain one.
        string site = (row.Number("sizeX"), row.Number("sizeY")) switch
        {
            (2, 2) => "site-small",
            (6, 4) => "site-long",
            (6, 6) => "site-large",
            _ => "site"
        };
        // Stages count up from 1 and end at the first gap: with stageCost1, 2 and 4, only _1 and
        // _2 exist. A stage uses its own picture if there is one or the building has no price
        // type, otherwise the site.
        for (int stage = 1; row.Json.TryGetProperty($"stageCost{stage}", out _); stage++)
            yield return ($"_{stage}", source.Recipes.Has($"{name}_{stage}") || row.Text("priceType") == "" ? $"{name}_{stage}" : site);
    }
}
