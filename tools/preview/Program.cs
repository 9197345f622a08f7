/*
 * Renders each window template named on the command line to a PNG, or with --new writes a first
 * template and exits before the engine is set up. The order of the set-up counts: texts, main
 * thread and screen size, then the bundles, which load while frames run, and then the reader that
 * takes sprites from them. Each template gets its own canvas, destroyed before the next. Problems
 * that the reader collects are printed at the end and leave the exit code at 0.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;
using Town.Engine;

// Draws window templates with their samples, without the game:
// dotnet run --project tools/preview -- FILE.xml... [1920x1080] [zh] [--out FOLDER] [--tree]
// Or writes the first template of a window whose class has none: dotnet run --project tools/preview -- --new BagView
string root = Environment.CurrentDirectory;
while (!File.Exists(Path.Combine(root, "Town.slnx")))
    root = Path.GetDirectoryName(root) ?? throw new InvalidOperationException("Run it inside a checkout of Town.");
// An option that comes last, with no value after it, counts as not given.
string Option(string name, string otherwise) =>
    Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : otherwise;
string output = Option("--out", Path.Combine(Path.GetTempPath(), "town-preview"));
int[] size =
    [.. (args.FirstOrDefault(static arg => char.IsDigit(arg[0]) && arg.Contains('x')) ?? "1920x1080").Split('x').Select(int.Parse)];
int language = args.Contains("zh") ? 2 : 1;
Directory.CreateDirectory(output);

// Lines with fewer than three columns are dropped, because column 2 is read for "zh". Files in
// content/ come before those from the command line, so theirs is the text kept for a duplicate
// key.
var texts = Directory.GetFiles(Path.Combine(root, "content"), "text.tsv", SearchOption.AllDirectories)
    .Concat(args.Where(static arg => arg.EndsWith(".tsv", StringComparison.Ordinal))).SelectMany(File.ReadLines)
    .Select(static line => line.Split('\t')).Where(static parts => parts.Length > 2).GroupBy(static parts => parts[0])
    .ToDictionary(static same => same.Key, same => same.First()[language].Replace("\\n", "\n"));
// A key without a text is shown as itself.
Texts.Find = key => texts.GetValueOrDefault(key, key);

var client = System.Reflection.Assembly.Load("Town"); // where templates find their classes
if (Option("--new", "") is { Length: > 0 } window)
{
    // Exactly one class file has to match, since its folder decides where the template goes.
    if (Directory.GetFiles(Path.Combine(root, "client"), window + ".cs", SearchOption.AllDirectories) is not [var source])
    {
        Console.Error.WriteLine($"There is no {window}.cs in client/ yet: write the class first.");
        return 1;
    }
    if (Directory.GetFiles(Path.Combine(root, "content"), window + ".xml", SearchOption.AllDirectories) is [var known, ..])
    {
        Console.Error.WriteLine($"The window already has a template: {known}");
        return 1;
    }
    // client/features/bag/BagView.cs and client/bag/BagView.cs both give "bag", and so
    // content/bag/windows/BagView.xml.
    string feature = Path.GetRelativePath(Path.Combine(root, "client"), source).Split(Path.DirectorySeparatorChar)
        .First(static folder => folder != "features");
    string file = Path.Combine(root, "content", feature, "windows", window + ".xml");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllText(file, WindowWriter.Write(client.GetType("Town." + window, throwOnError: true)!));
    Console.WriteLine(file);
    return 0;
}
MainThread.Enter();
Screen.Set(size[0], size[1]);
// The loop below runs frames in which no time passes until all bundles are complete; Picture reads
// their results only after that.
var bundles = Directory.GetFiles(Path.Combine(root, ".packed", "assetbundles", "android", "assets")).Select(Bundle.Open).ToArray();
while (!bundles.All(static bundle => bundle.IsCompleted)) Loop.Frame(0);

Sprite? Picture(string name) =>
    bundles.Select(bundle => bundle.Result?.Find<Sprite>(name)).FirstOrDefault(static sprite => sprite is not null);

var town = new Texture(SKImage.FromEncodedData(Path.Combine(root, "art", "town.webp")));
// The camera draws only the UI layer, so the canvas, the town and the veil each set that layer.
var camera = new Node("Camera").Add<Camera>();
(camera.Mask, camera.Background) = (1 << Layers.UI, Color.Parse("#7FB24A"));
string windows = Path.Combine(root, "content", "ui", "windows");
var reader = new WindowReader(new(File.ReadAllText(Path.Combine(windows, "looks.xml"))),
    new([.. Directory.GetFiles(Path.Combine(root, "content"), "cells.xml", SearchOption.AllDirectories)
        .Select(static file => (file, Template(file)))]),
    Picture, withSamples: true);
foreach (string file in args.Where(static arg => arg.EndsWith(".xml", StringComparison.Ordinal)))
{
    string name = Path.GetFileNameWithoutExtension(file);
    var canvas = new Node("canvas") { Layer = Layers.UI };
    canvas.Add<Canvas>();
    // With a reference size of 1920x1080, an output of 1280x1024 compares 0.67 with 0.95 and gets
    // Match 0, the width.
    var scaler = canvas.Add<CanvasScaler>();
    // As the game does it: all of the window is in sight.
    scaler.Match = size[0] / scaler.ReferenceSize.X < size[1] / scaler.ReferenceSize.Y ? 0 : 1;
    // This has to come before PutBehind, which measures the canvas.
    scaler.Rescale();
    PutBehind(canvas, isVeiled: !Regex.IsMatch(File.ReadAllText(file), "behind=\"(town|login)\""));
    // The window is copied in after the town and the veil, so that it lies in front of them.
    reader.Read(Template(file), name, file).Copy(canvas);
    // This frame runs without drawing; the next one draws onto the surface.
    Loop.Frame(1 / 60f);
    using var surface = SKSurface.Create(new SKImageInfo(size[0], size[1]));
    Loop.Frame(1 / 60f, () => Drawing.Frame(surface.Canvas));
    using var image = surface.Snapshot();
    using var png = File.Create(Path.Combine(output, name + ".png"));
    image.Encode(SKEncodedImageFormat.Png, 90).SaveTo(png);
    // The tree is printed after both frames, so it shows the sizes that were drawn, indented by
    // two spaces for each slash in a node's path.
    if (args.Contains("--tree"))
        foreach (var node in canvas.Tree())
            Console.WriteLine($"{new string(' ', 2 * node.Path.Count(static sign => sign == '/'))}{node.Name} {node.Rect.Size} at {node.Rect.AnchoredPosition} from {node.Rect.AnchorMin} {string.Join(' ', node.Components.Select(static component => component.GetType().Name))}");
    canvas.DestroyNow();
}

// Pictures that the game only reads once they are seen are needed at once here.
static string Template(string file) => Regex.Replace(File.ReadAllText(file), @"LatePicture\.icon=""\w+\|scene-([\w-]+)""", "scene=\"$1\"");

// Puts the town behind a window, as in the game: bright, or darkened by a veil.
void PutBehind(Node canvas, bool isVeiled)
{
    var picture = new Node("town", canvas) { Layer = Layers.UI }.Add<RawImage>();
    picture.Texture = town;
    // The larger factor makes the town cover the canvas: a 1000x1000 picture on a 1920x1080 canvas
    // grows by 1.92 to 1920x1920 and sticks out above and below.
    picture.Node.Rect.Size = new Vector2(town.Width, town.Height)
        * MathF.Max(canvas.Rect.Width / town.Width, canvas.Rect.Height / town.Height);
    if (!isVeiled) return;
    var veil = new Node("veil", canvas) { Layer = Layers.UI }.Add<Image>();
    (veil.Color, veil.Node.Rect.Size) = (Color.Parse("#33234BB8"), canvas.Rect.Size);
}

foreach (string problem in reader.Problems.Distinct()) Console.WriteLine(problem);
Console.WriteLine($"The pictures are in {output}");
return 0;
