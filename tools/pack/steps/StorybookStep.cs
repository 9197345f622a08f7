/*
 * Draws the sketches of each storybook folder into WebP pictures, bundled by folder. Names and
 * marks are worked out while planning; Draw is handed to the cache inside the bundle's writer,
 * under the sketch's mark. MarkOf and Draw both read their sketch through Told, so a mistake
 * surfaces as a RecipeException naming the file, whichever comes first.
 */
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>Pictures drawn from the sketches in <c>art/storybook</c>: a bundle for each folder there, named after it.</summary>
sealed class StorybookStep : IStep
{
    const int Quality = 86;

    public IEnumerable<Job> Plan(Source source)
    {
        string shelf = Path.Combine(source.Root, "art", "storybook");
        string[] folders = Directory.Exists(shelf) ? Directory.GetDirectories(shelf) : [];
        // Ordinal sorting keeps a bundle's mark independent of the order in which the file system
        // lists files. ToList fixes the sketches, so mark and writer work from the same list.
        return from folder in folders.Order(StringComparer.Ordinal)
               let sketches = Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).Select(file =>
                   (File: file, Picture: PictureOf(file), Mark: MarkOf(source, file))).ToList()
               select Job.Bundle(Path.GetFileName(folder),
                   Cache.Mark([.. sketches.Select(static sketch => sketch.Picture + sketch.Mark)]), writer =>
                   {
                       foreach (var (file, picture, mark) in sketches)
                           writer.Add(new("picture", picture, picture + ".webp"), Cache.Get(mark, () => Draw(source, file)));
                   }) with { Reach = Reach.Town };
    }

    static string PictureOf(string file)
    {
        // A sketch "well.txt" becomes "scene-well", while "harbour.txt" is refused because
        // SceneStep has a header of that name.
        string picture = $"scene-{Path.GetFileNameWithoutExtension(file)}";
        // Windows would show whichever of the two was loaded last.
        if (SceneStep.IsHeader(picture)) throw new RecipeException($"{file}: a view of the town has the same name");
        return picture;
    }

    /// <summary>
    /// Covers the drawing code, the sketch's text and the recipes it uses, so a change to one of
    /// them gives a new mark and the picture is drawn again.
    /// </summary>
    static string MarkOf(Source source, string file) =>
        Told(file, sketch =>
            Cache.Mark([Cache.Code("storybook"), Cache.Code("land"), Cache.Code("clay"), sketch,
                .. Storybook.RecipesIn(source.Recipes, sketch).Select(source.Recipes.Mark)]));

    static byte[] Draw(Source source, string file) => Told(file, sketch =>
    {
        var book = new Storybook(source.Gallery, sketch);
        using var surface = SKSurface.Create(new SKImageInfo(book.Width, book.Height, SKColorType.Rgba8888, book.Alpha));
        book.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();
    });

    /// <summary>Reads a sketch. Mistakes in it are reported with the file's name.</summary>
    static T Told<T>(string file, Func<string, T> read)
    {
        // Other exceptions, such as a failure to read the file, pass through unchanged.
        try { return read(File.ReadAllText(file)); }
        catch (Exception failure) when (failure is RecipeException or FormatException or IndexOutOfRangeException)
        {
            throw new RecipeException($"{file}: {failure.Message}", failure);
        }
    }
}
