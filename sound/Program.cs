using System.Collections.Concurrent;
using System.Diagnostics;
using Town.Sound;

// dotnet run --project sound -c Release -- [WORD...]    renders all sounds whose name contains one of the words (none: all)
// They are saved in artifacts/sound.
string? root = Environment.CurrentDirectory;
while (root is not null && !File.Exists(Path.Combine(root, "Town.slnx"))) root = Path.GetDirectoryName(root);
if (root is null) throw new DirectoryNotFoundException("Run it inside a checkout of Town.");

string output = Path.Combine(root, "artifacts", "sound");
Directory.CreateDirectory(output);
var watch = Stopwatch.StartNew();
var book = new SoundBook(Path.Combine(root, "sound", "recipes"));
// The tunes take longest, so they come first.
string[] names =
    [.. book.Names.Where(name => args.Length == 0 || args.Any(name.Contains)).OrderBy(name => !book.Tunes.ContainsKey(name))];
string[] files = [.. names.Select(name => Path.Combine(output, book.FileName(name)))];
Parallel.ForEach(Partitioner.Create(names.Zip(files), EnumerablePartitionerOptions.NoBuffering),
    sound => File.WriteAllBytes(sound.Second, book.Render(sound.First)));
Console.WriteLine(
    $"{output}: {files.Length} sounds in {watch.Elapsed.TotalSeconds:0.0} s, {files.Sum(file => new FileInfo(file).Length) / 1e6:0.0} MB");
