using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>Icons and the pieces of windows: a bundle for each recipe file, named after it,
/// and another for small pictures of what it puts on the map. What the building shop sells has its own: it would need them all.</summary>
sealed class PictureStep : IStep
{
    const string Things = "thingicon";
    const int LargestThing = 256;

    static readonly string Code = Cache.Mark(Cache.Code(typeof(Gallery).Assembly),
        Cache.Code(typeof(PictureStep).Assembly, "steps/PictureStep"));

    public static string BundleOf(Recipe recipe, Source source) => recipe.Kind != Kind.Thing ? recipe.Bundle
        : $"{Things}-{(source.Tables.Sold.Contains(recipe.Name) ? "shop" : recipe.Group)}";

    /// <summary>The bundles of all that the first windows show, up to the way into the town.</summary>
    public static readonly string[] First = ["skin", "logo", "uiicon", "itemicon", "npcicon", SceneStep.First];

    /// <summary>The bundles of everything that windows may show.</summary>
    public static string All(Source source) =>
        string.Join(' ', source.Recipes.All.Select(recipe => BundleOf(recipe, source)).Distinct().Order(StringComparer.Ordinal));

    public IEnumerable<Job> Plan(Source source) => Drawn(source).Concat(SmallThings(source));

    static IEnumerable<Job> SmallThings(Source source) =>
        from recipe in source.Recipes.All
        where recipe.Kind == Kind.Thing
        group recipe by BundleOf(recipe, source) into bundle
        let things = bundle.ToList()
        select Job.Bundle(bundle.Key, Cache.Mark([.. things.Select(source.Recipes.Mark)]), writer =>
        {
            var drawn = Crew.Each(things, thing =>
                (thing.Name, Cache.Get(Cache.Mark(Code, thing.Name, source.Recipes.Mark(thing)), () => Small(source.Gallery[thing.Name]))));
            foreach (var (name, picture) in drawn) writer.Add(new("picture", name, name + ".png"), picture);
        }) with { Reach = Reach.Gate };

    static byte[] Small(Sheet kept)
    {
        var sheet = new Sheet(kept.File, kept.Pieces); // hundreds of kept ones would stay in memory decoded
        using var decoded = sheet.Image;
        using var whole = sheet.Whole().Image;
        float scale = MathF.Min(1, LargestThing / (float)Math.Max(whole.Width, whole.Height));
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(whole.Width * scale),
            (int)MathF.Ceiling(whole.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawImage(whole, surface.Canvas.LocalClipBounds, Sheet.Resized);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    static IEnumerable<Job> Drawn(Source source) =>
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
                foreach (string name in recipe.Names)
                    writer.Add(new("picture", name, recipe.Name + ".png")
                    {
                        ["border"] = border == default ? "" : BundleWriter.Text(border.Left, border.Bottom, border.Right, border.Top)
                    });
                writer.File(recipe.Name + ".png", picture.File);
            }
        }) with { Reach = First.Contains(bundle.Key) ? Reach.Nowhere : Reach.Gate };
}
