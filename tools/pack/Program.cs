using System.Diagnostics;
using Town.Pack;

// Packs content/ and art/ of the checkout it runs in: pack [OUTPUT], by default .packed/
var watch = Stopwatch.StartNew();
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null)
{
    Console.Error.WriteLine("Run it inside a checkout of Town.");
    return 2;
}
if (new Packer(root, Path.GetFullPath(args.FirstOrDefault() ?? Path.Combine(root, ".packed"))).Run() is not { } made) return 1;
if (made > 0) Console.WriteLine($"Packed {made} files in {watch.Elapsed.TotalSeconds:0.0} s.");
return 0;
