using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Town.Art;

// dotnet run --project art -c Release -- WORD...    draws all recipes with one of the words in their name, or as their file's name
// Without words it draws everything.
// A name with an ending shows that look: bakery_1 is a ruin, bakery_style1 is mirrored.
// "frames" among the words shows every picture of things that move.
// A number among the words is the scale: 1 shows every pixel.
// The contact sheet is saved as artifacts/art/sheet.png, with the pictures drawn from sketches in art/storybook beside it.
var watch = Stopwatch.StartNew();
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null) throw new DirectoryNotFoundException("Run it inside a checkout of Town.");

float scale = 0.62f;
bool withFrames = false;
var words = new List<string>();
foreach (string word in args)
    if (float.TryParse(word, CultureInfo.InvariantCulture, out float number)) scale = number;
    else if (word == "frames") withFrames = true;
    else words.Add(word);

var gallery = new Gallery(new Recipes(Path.Combine(root, "art", "recipes")));
string drawn = Path.Combine(root, "artifacts", "art");
Directory.CreateDirectory(drawn);
foreach (string file in Directory.GetFiles(Path.Combine(root, "art", "storybook"), "*.txt", SearchOption.AllDirectories))
    if (Path.GetFileNameWithoutExtension(file) is var name && words.Any(name.Contains))
    {
        var book = new Storybook(gallery, File.ReadAllText(file));
        using var surface = SKSurface.Create(new SKImageInfo(book.Width, book.Height));
        book.Draw(surface.Canvas);
        Save(surface.Snapshot(), name);
    }

string[] names =
    [.. gallery.Recipes.All.Where(recipe => words.Count == 0 || words.Any(word => recipe.Name.Contains(word) || recipe.Group == word))
        .Select(recipe => recipe.Name)];
string[] looks = [.. names, .. words.Where(word => word.Contains('_')).Except(names)];
if (looks.Length > 0) Save(new ContactSheet(gallery, withFrames).Draw(looks, scale), "sheet");

void Save(SKImage image, string name)
{
    string output = Path.Combine(drawn, name + ".png");
    using (image)
    using (var data = image.Encode(SKEncodedImageFormat.Png, 100)) File.WriteAllBytes(output, data.ToArray());
    Console.WriteLine($"{output} in {watch.ElapsedMilliseconds} ms");
}
