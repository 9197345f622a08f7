using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>Painted views of the town: for the title, for loading screens and for the tops of windows.</summary>
public sealed class Postcards
{
    const int Letters = 60; // two for each unit, as on maps

    /// <summary>The size of a land drawn with text, in characters, and how many units of the screen one of them covers.</summary>
    const int SignsWide = 60, SignsHigh = 18;
    const float SignWidth = 0.75f, SignHeight = 0.9f;

    const string Way = "way";

    /// <summary>The place in the middle of a drawn land.</summary>
    static readonly Vector2 DrawnMiddle = new(23);

    /// <summary>The lights of things at night: how far up, and how large.</summary>
    static readonly Dictionary<string, (float Up, float Size)[]> Lights = new()
    {
        ["lamp"] = [(0.82f, 2.6f)], ["home-1"] = [(0.35f, 2.4f), (0.35f, 1.6f)], ["home-2"] = [(0.35f, 2.4f), (0.35f, 1.6f)],
        ["home-3"] = [(0.4f, 2.6f), (0.95f, 1.6f)], ["home-4"] = [(0.4f, 2.6f), (0.95f, 1.6f)],
        ["bakery"] = [(0.35f, 2.4f), (0.35f, 1.6f)], ["shop"] = [(0.35f, 2.4f), (0.35f, 1.6f)], ["lighthouse"] = [(1.8f, 5)],
        ["fountain"] = [(0.5f, 2.4f)], ["mill"] = [(0.8f, 1.8f)],
    };

    readonly Gallery _gallery;
    readonly Landscape _land;
    readonly List<(string Name, Vector2 At)> _things;
    readonly Dictionary<string, Photo> _photos = [];

    Postcards(Gallery gallery, int cells, Func<int, int, char> letter, IEnumerable<(string Name, Vector2 At)> things)
    {
        _gallery = gallery;
        _land = new([.. Enumerable.Range(0, cells).Select(y => string.Concat(Enumerable.Range(0, cells).Select(x => letter(x, y))))],
            gallery);
        _things = [.. things];
        _things.Sort((a, b) => Depth(a).CompareTo(Depth(b)));
    }

    /// <param name="sketch">Each line has a recipe's name and the places where it stands.</param>
    public static Postcards Town(Gallery gallery, string sketch) =>
        new(gallery, Letters, static (x, y) => Letter(x / 2, y / 2), Things(sketch));

    /// <summary>A land drawn with text, seen from the hill.</summary>
    /// <param name="sketch">The things, with their places in the drawing, and the "way" from place to place; then an empty line and the
    /// drawing, with the letters of maps.</param>
    public static Postcards Drawn(Gallery gallery, string sketch)
    {
        string[] halves = sketch.ReplaceLineEndings("\n").Split("\n\n"), signs = halves[1].Split('\n');
        var things = Things(halves[0]).ToLookup(static thing => thing.Name == Way);
        Vector2[] way = [.. things[true].Select(static thing => thing.At)];
        return new(gallery, (int)DrawnMiddle.X * 4, LetterAt,
            things[false].Select(thing => (thing.Name, Ground(thing.At) - Half(gallery, thing.Name))));

        char LetterAt(int x, int y)
        {
            var at = Studio.Project(new(new Vector2(x, y) / 2 - DrawnMiddle, 0)) / new Vector2(SignWidth, SignHeight)
                + new Vector2(SignsWide, SignsHigh) / 2;
            if (way.Zip(way.Skip(1)).Any(piece => IsNear(at, piece.First, piece.Second))) return 'd';
            // Nature has no corners: let the borders wander.
            at += 2.2f * new Vector2(Noise.Cloudy(x * 0.14f, y * 0.14f) - 0.5f, Noise.Cloudy(x * 0.14f + 30, y * 0.14f) - 0.5f);
            return signs[Math.Clamp((int)at.Y, 0, SignsHigh - 1)][Math.Clamp((int)at.X, 0, SignsWide - 1)];
        }

        static Vector2 Ground(Vector2 sign)
        {
            var (across, down) =
                ((sign.X - SignsWide / 2f) * SignWidth / Studio.CellX, (sign.Y - SignsHigh / 2f) * SignHeight / Studio.CellY);
            return DrawnMiddle + new Vector2(across - down, across + down) / 2;
        }

        static bool IsNear(Vector2 at, Vector2 from, Vector2 to)
        {
            const float wide = 0.5f;
            float share = Math.Clamp(Vector2.Dot(at - from, to - from) / (to - from).LengthSquared(), 0, 1);
            return Vector2.Distance(at, Vector2.Lerp(from, to, share)) < wide;
        }
    }

    static IEnumerable<(string Name, Vector2 At)> Things(string sketch) =>
        from line in sketch.Split('\n')
        where line is not ("" or ['#', ..])
        let words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        from place in words[1..]
        let numbers = place.Split(',')
        select (words[0],
            new Vector2(float.Parse(numbers[0], CultureInfo.InvariantCulture), float.Parse(numbers[1], CultureInfo.InvariantCulture)));

    static Vector2 Half(Gallery gallery, string name) =>
        gallery.Recipes[name].Cells is var (wide, deep) ? new Vector2(wide, deep) / 2 : default;

    /// <summary>Paints all of a drawn land.</summary>
    public void Whole(SKCanvas canvas, int width, int height) => Day(canvas, width, height, DrawnMiddle, width / (SignsWide * SignWidth));

    /// <param name="middle">The place in the middle of the picture.</param>
    /// <param name="unit">Pixels for one unit.</param>
    public void Day(SKCanvas canvas, int width, int height, Vector2 middle, float unit)
    {
        var corner = Corner(width, height, middle, unit);
        using (var land = _land.Paint(corner, width, height, unit)) canvas.DrawImage(land, 0, 0, SKSamplingOptions.Default);
        foreach (var (name, place) in _things) Stand(canvas, name, (Studio.Project(new(place, 0)) - corner) * unit, unit / Studio.Unit);
    }

    /// <summary>Paints the same view at night: everything blue, every window and lamp warm.</summary>
    public void Night(SKCanvas canvas, int width, int height, Vector2 middle, float unit)
    {
        using var dusk = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([0.34f, 0.12f, 0.04f, 0, 0.02f, 0.10f, 0.40f, 0.08f, 0, 0.05f, 0.10f, 0.24f,
                0.56f, 0, 0.17f, 0, 0, 0, 1, 0])
        };
        canvas.SaveLayer(dusk);
        Day(canvas, width, height, middle, unit);
        canvas.Restore();
        var corner = Corner(width, height, middle, unit);
        using var add = new SKPaint
        {
            BlendMode = SKBlendMode.Plus, ColorFilter = SKColorFilter.CreateBlendMode(new(0xFFA86420), SKBlendMode.Modulate)
        };
        var glow = _gallery["glow"].Image;
        foreach (var (name, place) in _things)
            foreach (var (up, size) in Lights.GetValueOrDefault(name, []))
            {
                var (wide, deep) = _gallery.Recipes[name].Cells;
                var at = (Studio.Project(new(place + new Vector2(wide, deep) / 2, up)) + new Vector2(0, deep > 1 ? 0.35f : 0) - corner)
                    * unit;
                float reach = size * unit;
                canvas.DrawImage(glow, SKRect.Create(at.X - reach / 2, at.Y - reach / 2, reach, reach),
                    new SKSamplingOptions(SKFilterMode.Linear), add);
            }
    }

    /// <summary>Paints fog around the middle, which stays free.</summary>
    public void Fog(SKCanvas canvas, int width, int height, Vector2 free, int seed, SKColor? light = null)
    {
        using var paint = new SKPaint
        {
            ColorFilter = light is { } color ? SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate) : null
        };
        for (int row = -1; row * 74 < height + 160; row++)
            for (int column = -1; column * 130 < width + 160; column++)
            {
                float x = column * 130 + 80 * (Noise.Hash(column, row, seed) - 0.5f),
                    y = row * 74 + 48 * (Noise.Hash(column, row, seed + 1) - 0.5f), size = 0.65f + 0.4f * Noise.Hash(column, row, seed + 2);
                float away = MathF.Pow(
                    MathF.Pow(MathF.Abs(x - width / 2f) / free.X, 2.6f) + MathF.Pow(MathF.Abs(y - height / 2f) / free.Y, 2.6f), 1 / 2.6f);
                if (away <= 0.5f) continue;
                var image = Of(Noise.Hash(column, row, seed + 3) < 0.5f ? "cloud" : "cloud-2").Image;
                canvas.DrawImage(image,
                    SKRect.Create(x - image.Width * size / 2, y - image.Height * size / 2, image.Width * size, image.Height * size),
                    Sheet.Resized, paint);
            }
    }

    void Stand(SKCanvas canvas, string name, Vector2 at, float scale)
    {
        var photo = Of(name);
        scale /= _gallery.Recipes[name].Settings.Number("detail", 1);
        var target = SKRect.Create(at.X - photo.Anchor.X * scale, at.Y - photo.Anchor.Y * scale, photo.Image.Width * scale,
            photo.Image.Height * scale);
        if (target.IntersectsWith(canvas.LocalClipBounds)) canvas.DrawImage(photo.Image, target, Sheet.Resized);
    }

    Photo Of(string name) => _photos.TryGetValue(name, out var photo) ? photo : _photos[name] = _gallery.Still(name).Whole();

    static Vector2 Corner(int width, int height, Vector2 middle, float unit) =>
        Studio.Project(new(middle, 0)) - new Vector2(width, height) / unit / 2;

    float Depth((string Name, Vector2 At) thing)
    {
        var (wide, deep) = _gallery.Recipes[thing.Name].Cells;
        return thing.At.Y + deep / 2f - thing.At.X - wide / 2f;
    }

    /// <summary>The town's ground: the sea in the west, a street from north to south, one to the fields.</summary>
    static char Letter(int x, int y)
    {
        bool isStreet = x == 8 || (y == 13 && x > 5) || (x == 14 && y < 13) || (x is 7 or 8 && y is 12 or 14),
            isSquare = x is >= 15 and <= 17 && y is >= 9 and <= 12,
            isField = x > 23 || y > 26 || y < 1;
        return x < 6 ? 'w' : isStreet ? 'p' : isSquare ? 's' : isField ? 'f' : 'g';
    }
}
