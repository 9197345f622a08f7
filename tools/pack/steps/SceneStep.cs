using System.Numerics;
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>Painted views of the town: a template asks for one with <c>scene="harbour"</c>. Those that a new player sees
/// on the way into the town have a bundle of their own.</summary>
sealed class SceneStep : IStep
{
    public const string First = "title", Others = "scenes";

    static readonly string[] OnTitle = ["scene-login", "scene-loading", "scene-logo"];

    const int Quality = 84;

    /// <summary>The size of those that fill the screen.</summary>
    const int ScreenWidth = 2560, ScreenHeight = 1440;

    /// <summary>The size of those for the heads of windows, and for chapters, which are as wide.</summary>
    const int HeaderWidth = 1800, HeaderHeight = 360, ChapterHeight = 648;

    /// <summary>The size of what the fog leaves free in the middle of a screen.</summary>
    static readonly Vector2 Free = new(2330, 1330);

    /// <summary>For the heads of windows: the place in the middle, and how close.</summary>
    static readonly (string Name, float X, float Y, float Unit, bool IsNight)[] Headers =
    [
        ("harbour", 6.4f, 13.6f, 96, false), ("square", 9.4f, 11.4f, 110, false), ("farm", 14.4f, 12.4f, 100, false),
        ("mill", 11, 17.4f, 100, false), ("woods", 17, 6, 90, false), ("night", 9.2f, 10.4f, 100, true), ("shore", 5.4f, 15.4f, 110, true),
    ];

    sealed record Scene(string Name, int Width, int Height, Action<SKCanvas> Paint)
    {
        /// <summary>Whether what lies behind it shows through.</summary>
        public bool IsTransparent { get; init; }

        public string Picture => $"scene-{Name}";

        public string FileName => $"{Picture}.{(IsTransparent ? "png" : "webp")}";
    }

    public static string BundleOf(string picture) => OnTitle.Contains(picture) ? First : Others;

    /// <summary>Whether it is one of the views for the heads of windows.</summary>
    public static bool IsHeader(string picture) => Headers.Any(header => picture == $"scene-{header.Name}");

    public IEnumerable<Job> Plan(Source source)
    {
        string folder = Path.Combine(source.Root, "art", "scenes"), town = Path.Combine(folder, "town.txt");
        if (!File.Exists(town)) yield break;
        string[] chapters = [.. Directory.GetFiles(folder, "chapter-*.txt").Order(StringComparer.Ordinal)];
        yield return Views(First, town) with { Reach = Reach.Nowhere };
        yield return Views(Others, [town, .. chapters]) with { Reach = Reach.Gate };

        Job Views(string bundle, params string[] sketches)
        {
            string[] names = [.. sketches.SelectMany(File.ReadLines).Select(static line => line.Split(' ')[0]).Where(source.Recipes.Has)
                .Distinct(), "cloud", "cloud-2", "glow", "logo-letters"];
            string mark = Cache.Mark([Cache.Code("scenes"), Cache.Code("land"),
                .. names.Select(name => source.Recipes.Mark(source.Recipes[name]))]);
            return Job.Bundle(bundle, mark, writer =>
            {
                Crew.Each(names, name => _ = source.Gallery.Still(name));
                var scenes = Scenes(source.Gallery, File.ReadAllText(town), chapters).FindAll(scene => BundleOf(scene.Picture) == bundle);
                byte[][] files = Crew.Each(scenes, scene => Cache.Get(Cache.Mark(mark, scene.Name), () => Draw(scene)));
                foreach (var (scene, file) in scenes.Zip(files)) writer.Add(new("picture", scene.Picture, scene.FileName), file);
            });
        }
    }

    static List<Scene> Scenes(Gallery gallery, string sketch, string[] chapters) =>
    [
        new("login", ScreenWidth, ScreenHeight, canvas => PaintTitle(canvas, Postcards.Town(gallery, sketch))),
        new("loading", ScreenWidth, ScreenHeight, canvas => PaintLoading(canvas, Postcards.Town(gallery, sketch))),
        .. Headers.Select(header => new Scene(header.Name, HeaderWidth, HeaderHeight,
            canvas => PaintHeader(canvas, Postcards.Town(gallery, sketch), new(header.X, header.Y), header.Unit, header.IsNight))),
        .. chapters.Select(file => new Scene(Path.GetFileNameWithoutExtension(file), HeaderWidth, ChapterHeight,
            canvas => Postcards.Drawn(gallery, File.ReadAllText(file)).Whole(canvas, HeaderWidth, ChapterHeight))),
        new("logo", Title.Width, Title.Height, canvas => Title.Draw(canvas, gallery)) { IsTransparent = true },
    ];

    static void PaintTitle(SKCanvas canvas, Postcards town)
    {
        town.Day(canvas, ScreenWidth, ScreenHeight, new(9.4f, 14.6f), 118);
        town.Fog(canvas, ScreenWidth, ScreenHeight, Free, 5);
    }

    static void PaintLoading(SKCanvas canvas, Postcards town)
    {
        town.Night(canvas, ScreenWidth, ScreenHeight, new(8.4f, 13.6f), 138);
        town.Fog(canvas, ScreenWidth, ScreenHeight, Free, 11, new(0xFFA3B4F0));
    }

    static void PaintHeader(SKCanvas canvas, Postcards town, Vector2 middle, float unit, bool isNight)
    {
        if (isNight) town.Night(canvas, HeaderWidth, HeaderHeight, middle, unit);
        else town.Day(canvas, HeaderWidth, HeaderHeight, middle, unit);
    }

    /// <summary>Draws a scene and returns its file.</summary>
    static byte[] Draw(Scene scene)
    {
        var (format, alpha) = scene.IsTransparent ? (SKEncodedImageFormat.Png, SKAlphaType.Premul)
            : (SKEncodedImageFormat.Webp, SKAlphaType.Opaque);
        using var surface = SKSurface.Create(new SKImageInfo(scene.Width, scene.Height, SKColorType.Rgba8888, alpha));
        scene.Paint(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(format, Quality);
        return data.ToArray();
    }
}
