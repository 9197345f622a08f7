using System.Diagnostics;
using SkiaSharp;
using Town.Art;
var watch = Stopwatch.StartNew();
var art = new Gallery(new Recipes(args[0]));
art.Prepare(art.Recipes.All.Where(r => !r.Is(Kind.Skin)).Select(r => r.Name));
Console.WriteLine($"done in {watch.ElapsedMilliseconds} ms");
File.WriteAllBytes("/tmp/art/mill.png", art["mill"].File);
foreach (var o in art["mill"].Pieces[0].Outlines) Console.WriteLine(o.Length + ": " + string.Join(' ', o));
