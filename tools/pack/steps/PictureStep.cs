using Town.Art;

namespace Town.Pack;

/// <summary>Icons and the pieces of windows: a bundle for each recipe file, called like it.</summary>
sealed class PictureStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from recipe in source.Recipes.All
        where recipe.Kind != Kind.Thing
        group recipe by recipe.Bundle into bundle
        select Job.Bundle(bundle.Key, Cache.Mark([.. bundle.Select(source.Recipes.Mark)]), writer =>
        {
            source.Gallery.Prepare(bundle.Select(recipe => recipe.Name));
            foreach (var recipe in bundle)
            {
                var picture = source.Gallery[recipe.Name];
                var border = picture.Pieces[0].Border;
                foreach (string name in (string[])[recipe.Name, .. recipe.Settings.Text("also").Split(' ', StringSplitOptions.RemoveEmptyEntries)])
                    writer.Add(new("picture", name, recipe.Name + ".png") { ["border"] = border == default ? "" : BundleWriter.Text(border.Left, border.Bottom, border.Right, border.Top) });
                writer.File(recipe.Name + ".png", picture.File);
            }
        });
}
