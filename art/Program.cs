using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Town.Art;

// dotnet run --project art -c Release -- WORD...    draws all recipes whose name or file contains one of the words (none: all)
// A number among the words is the scale: 1 shows every point.
// The contact sheet is saved as artifacts/art/sheet.png.
var watch = Stopwatch.StartNew();
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null) throw new DirectoryNotFoundException("Run it inside a checkout of Town.");

float scale = 0.62f;
string[] words = [.. args.Where(word => !float.TryParse(word, CultureInfo.InvariantCulture, out float number) || (scale = number) < 0)];

var gallery = new Gallery(new Recipes(Path.Combine(root, "art", "recipes")));
using var sheet = new ContactSheet(gallery).Draw([.. gallery.Recipes.All.Where(recipe => words.Length == 0 || words.Any(word => recipe.Name.Contains(word) || recipe.Group == word))], scale);
string output = Path.Combine(root, "artifacts", "art", "sheet.png");
Directory.CreateDirectory(Path.GetDirectoryName(output)!);
using (var data = sheet.Encode(SKEncodedImageFormat.Png, 100)) File.WriteAllBytes(output, data.ToArray());
Console.WriteLine($"{output} in {watch.ElapsedMilliseconds} ms");
