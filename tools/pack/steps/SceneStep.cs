using System.Numerics;
using SkiaSharp;
using Town.Art;

namespace Town.Pack;

/// <summary>Painted views: a template asks for one with <c>scene="harbour"</c>. Those of full screens are larger than any screen,
/// so that none shows an edge.</summary>
sealed class SceneStep : IStep
{
    const int Wide = 2560, High = 1440, Header = 1800, HeaderHigh = 360, ChapterHigh = 648;

    static readonly Vector2 Free = new(2330, 1330);

    /// <summary>For the heads of windows: the place in the middle, and how close.</summary>
    static readonly (string Name, float X, float Y, float Unit, bool IsNight)[] Headers =
    [
        ("harbour", 6.4f, 13.6f, 96, false), ("square", 9.4f, 11.4f, 110, false), ("farm", 14.4f, 12.4f, 100, false),
        ("mill", 11, 17.4f, 100, false), ("woods", 17, 6, 90, false), ("night", 9.2f, 10.4f, 100, true), ("shore", 5.4f, 15.4f, 110, true),
    ];

    public IEnumerable<Job> Plan(Source source)
    {
        string folder = Path.Combine(source.Root, "art", "scenes"), file = Path.Combine(folder, "town.txt");
        if (!File.Exists(file)) yield break;
        string[] chapters = [.. Directory.GetFiles(folder, "chapter-*.txt").Order(StringComparer.Ordinal)];
        string[] names = [.. chapters.Prepend(file).SelectMany(File.ReadLines).Select(static line => line.Split(' ')[0])
            .Where(source.Recipes.Has).Distinct(), "cloud", "cloud-2", "glow", "logo-letters"];
        string mark = Cache.Mark([Cache.Code("scenes"), Cache.Code("land"),
            .. names.Select(name => source.Recipes.Mark(source.Recipes[name]))]);
        yield return Job.Bundle("scenes", mark, writer =>
        {
            source.Gallery.Prepare(names);
            List<(string Name, int Width, int Height, SKEncodedImageFormat Format, Action<SKCanvas> Draw)> scenes =
            [
                ("login", Wide, High, SKEncodedImageFormat.Webp, canvas =>
                {
                    var town = Town();
                    town.Day(canvas, Wide, High, new(9.4f, 14.6f), 118);
                    town.Fog(canvas, Wide, High, Free, 5);
                }),
                ("loading", Wide, High, SKEncodedImageFormat.Webp, canvas =>
                {
                    var town = Town();
                    town.Night(canvas, Wide, High, new(8.4f, 13.6f), 138);
                    town.Fog(canvas, Wide, High, Free, 11, new(0xFFA3B4F0));
                }),
                .. Headers.Select(header => (header.Name, Header, HeaderHigh, SKEncodedImageFormat.Webp, (Action<SKCanvas>)(canvas =>
                {
                    if (header.IsNight) Town().Night(canvas, Header, HeaderHigh, new(header.X, header.Y), header.Unit);
                    else Town().Day(canvas, Header, HeaderHigh, new(header.X, header.Y), header.Unit);
                }))),
                .. chapters.Select(chapter =>
                    (Path.GetFileNameWithoutExtension(chapter), Header, ChapterHigh, SKEncodedImageFormat.Webp, (Action<SKCanvas>)(canvas =>
                        Postcards.Drawn(source.Gallery, File.ReadAllText(chapter)).Whole(canvas, Header, ChapterHigh)))),
                ("logo", Title.Width, Title.Height, SKEncodedImageFormat.Png, canvas => Title.Draw(canvas, source.Gallery)),
            ];
            byte[][] files = Crew.Each(scenes, scene => Cache.Get(Cache.Mark(mark, scene.Name), () =>
            {
                using var surface = SKSurface.Create(new SKImageInfo(scene.Width, scene.Height, SKColorType.Rgba8888,
                    scene.Format == SKEncodedImageFormat.Png ? SKAlphaType.Premul : SKAlphaType.Opaque));
                scene.Draw(surface.Canvas);
                using var image = surface.Snapshot();
                using var data = image.Encode(scene.Format, 84);
                return data.ToArray();
            }));
            foreach (var (scene, content) in scenes.Zip(files))
                writer.Add(new("picture", $"scene-{scene.Name}", $"scene-{scene.Name}.{scene.Format}".ToLowerInvariant()), content);

            Postcards Town() => Postcards.Town(source.Gallery, File.ReadAllText(file));
        });
    }
}
