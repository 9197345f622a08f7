using System.Diagnostics;
using Town.Pack;

// pack [OUTPUT]                          packs content/ and art/ of the checkout it runs in, by default into .packed/
// pack --map ID [CELL] [UNIT] [fog]      draws a piece of a map into artifacts/art/map.png: pack --map 1 84,86 18 fog
// pack --publish VERSION [NAME...]       offers the packed content to running games as a newer version; files of these names only when needed
// pack --package FOLDER VERSION [NAME...] makes what a new player installs, without the files of these names
var watch = Stopwatch.StartNew();
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null)
{
    Console.Error.WriteLine("Run it inside a checkout of Town.");
    return 2;
}
if (args is ["--map", var map, .. var options])
{
    MapView.Save(new Source(root), map, options, Path.Combine(root, "artifacts", "art", "map.png"));
    return 0;
}
if (args is ["--publish" or "--package", _, ..])
{
    string packed = Path.Combine(root, ".packed"), releases = Path.Combine(root, ".home", "releases");
    if (args[0] == "--publish") new Publisher(packed, releases, args[2..]).Publish(args[1]);
    else new Publisher(packed, releases, args[3..]).Package(Path.GetFullPath(args[1]), args[2]);
    return 0;
}
if (new Packer(root, Path.GetFullPath(args.FirstOrDefault() ?? Path.Combine(root, ".packed"))).Run() is not { } made) return 1;
if (made > 0) Console.WriteLine($"Packed {made} files in {watch.Elapsed.TotalSeconds:0.0} s.");
return 0;
