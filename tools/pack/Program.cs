/*
 * Reads the command line, finds the checkout by climbing from the current folder, and hands the
 * work to Packer and, for releases, to Publisher. The commands other than --play return early;
 * what remains is plain packing. Packer.Run calls back into Count for progress and, with --play,
 * into Finish; both share isCounting and isBegun with the top level. The exit code is 0 on
 * success, 1 after problems in the content and 2 for wrong use.
 */
using System.Diagnostics;
using Town.Pack;

const string Usage = """
    pack [OUTPUT]                            packs content/ and art/ of the checkout it runs in, by default into .packed/
    pack --play [OUTPUT]                     the same; prints a line as soon as the game can begin, and goes on
    pack --draw                              only draws what the game needs to begin: for that the game need not be built
    pack --translate LANGUAGE...             puts what waits for a translation at the end of content/languages/LANGUAGE.tsv
    pack --publish VERSION [NAME...]         offers the packed content to running games as a newer version;
                                             files of these names only when needed
    pack --package FOLDER VERSION [NAME...]  makes what a new player installs, without the files of these names
    """;
bool isCommand = args is [] or [not ['-', ..]] or ["--play"] or ["--play", _] or ["--draw"]
    or ["--translate" or "--publish", _, ..] or ["--package", _, _, ..];
// The patterns accept anything in the places of names, so a dash there, as in "--translate
// --draw", is refused here.
if (!isCommand || args.Skip(1).Any(static arg => arg.StartsWith('-')))
{
    Console.Error.WriteLine(Usage);
    return 2;
}

var watch = Stopwatch.StartNew();
// GetDirectoryName gives null above the topmost folder, which ends the climb.
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null)
{
    Console.Error.WriteLine("Run it inside a checkout of Town.");
    return 2;
}
if (args is ["--translate", .. var languages])
{
    // Stops at the first language with problems; the files of those before it are already written.
    foreach (string language in languages)
        if (new Packer(root, "").Translate(language) is { } waiting)
            Console.WriteLine($"{language}: {waiting} texts wait for a translation.");
        else return 1;
    return 0;
}
// As a background thread, its endless loop does not keep the process alive.
new Thread(Tidy) { IsBackground = true }.Start();
if (args is ["--draw"])
{
    new Packer(root, "").Draw();
    return 0;
}
if (args is ["--publish" or "--package", ..])
{
    string packed = Path.Combine(root, ".packed"), releases = Path.Combine(root, ".home", "releases");
    if (new Packer(root, packed).Run() is null) return 1; // somebody may have played before everything was there
    if (args[0] == "--publish") new Publisher(packed, releases, args[2..]).Publish(args[1]);
    else new Publisher(packed, releases, args[3..]).Package(Path.GetFullPath(args[1]), args[2]);
    return 0;
}
bool toPlay = args is ["--play", ..], isCounting = false, isBegun = false;
var packer = new Packer(root, Path.GetFullPath(args.FirstOrDefault(static arg => !arg.StartsWith('-')) ?? Path.Combine(root, ".packed")))
{
    Progress = Count
};
// With --play, Finish has run before the rest is made, so a problem in the rest still ends in exit
// code 1 after that line.
if (packer.Run(toPlay ? Finish : null) is not { } made) return 1;
if (!toPlay) Finish(made);
return 0;

// Pictures in the making are large and soon done with. On a machine with much memory the collector would keep gigabytes for the next ones.
static void Tidy()
{
    const long Most = 1_200_000_000;
    const int AWhile = 300;
    for (; ; Thread.Sleep(AWhile))
        // All threads wait for it: tidying up as well as possible would take a third of the time.
        if (GC.GetGCMemoryInfo().TotalCommittedBytes > Most)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: false);
}

void Count(int done, int all)
{
    // The counter rewrites its own line by "\r", which is of no use in a redirected stream.
    if (isBegun || Console.IsErrorRedirected) return;
    isCounting = true;
    Console.Error.Write($"\rPacking {done} of {all} ... ");
}

// The rest is made in silence: the game runs by then.
void Finish(int made)
{
    if (isCounting) Console.Error.WriteLine();
    isBegun = true;
    // With --play a line is due even if nothing was made; it is empty then.
    if (made > 0 || toPlay)
        Console.WriteLine(made > 0 ? $"Packed {made} files in {watch.Elapsed.TotalSeconds:0.0} s. {packer.Waiting}".TrimEnd() : "");
}
