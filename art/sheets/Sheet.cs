using System.Numerics;
using System.Security.Cryptography;
using SkiaSharp;

namespace Town.Art;

/// <summary>One picture on a sheet: where it lies, and the point of it that stands on the map.</summary>
/// <param name="Outlines">Around what can be tapped, in pixels from its upper left.</param>
/// <param name="Border">The edges that keep their size when the picture is stretched, in pixels.</param>
public sealed record Piece(string Name, SKRectI Area, Vector2 Anchor, Vector2[][] Outlines, SKRectI Border = default);

/// <summary>A sprite sheet: all pictures of one recipe in one file, with its poses, frames and layers.</summary>
public sealed class Sheet(byte[] file, IReadOnlyList<Piece> pieces)
{
    /// <summary>How pictures are drawn at another size than their own.</summary>
    public static readonly SKSamplingOptions Resized = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    const int Gap = 2; // neighbours must not shine through when pictures are drawn smaller

    readonly Lazy<SKImage> _image = new(() =>
    {
        using var encoded = SKImage.FromEncodedData(file);
        return encoded.ToRasterImage(true); // otherwise it is decoded again for every drawing
    });

    /// <summary>The picture file.</summary>
    public byte[] File => file;

    public IReadOnlyList<Piece> Pieces => pieces;

    public SKImage Image => _image.Value;

    /// <summary>The picture that stands for the thing where only one is shown.</summary>
    public Piece Still => pieces.First(static piece => piece.Name != "shadow");

    /// <summary>The thing with its moving parts at rest, as one picture.</summary>
    public Photo Whole()
    {
        Piece[] layers = pieces.Any(static piece => piece.Name == "0") ? [Still, this["0"]] : [Still];
        var area = layers.Select(static layer => SKRect.Create(-layer.Anchor.X, -layer.Anchor.Y, layer.Area.Width, layer.Area.Height))
            .Aggregate(SKRect.Union);
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(area.Width), (int)MathF.Ceiling(area.Height),
            SKColorType.Rgba8888, SKAlphaType.Premul));
        foreach (var layer in layers)
            surface.Canvas.DrawImage(Image, layer.Area,
                SKRect.Create(-layer.Anchor.X - area.Left, -layer.Anchor.Y - area.Top, layer.Area.Width, layer.Area.Height),
                SKSamplingOptions.Default);
        return new(surface.Snapshot(), new(-area.Left, -area.Top));
    }

    public Piece this[string name] => pieces.First(piece => piece.Name == name);

    /// <summary>Lays photographs side by side, the tallest first, on a sheet that is about square.</summary>
    public static Sheet Join(IReadOnlyList<(string Name, Photo Photo, bool Outline)> photos)
    {
        var twins = photos.GroupBy(static p => Look(p.Photo))
            .SelectMany(static same => same.Skip(1).Select(twin => (twin.Name, same.First().Name))).ToDictionary();
        if (twins.Count > 0)
        {
            var sheet = Join([.. photos.Where(p => !twins.ContainsKey(p.Name))]);
            return new(sheet.File, [.. photos.Select(p => sheet[twins.GetValueOrDefault(p.Name, p.Name)] with { Name = p.Name })]);
        }
        int total = photos.Sum(p => (p.Photo.Image.Width + Gap) * (p.Photo.Image.Height + Gap));
        int width = Math.Max(photos.Max(p => p.Photo.Image.Width), (int)MathF.Sqrt(total * 1.1f)), x = 0, y = 0, line = 0;
        var places = new SKPointI[photos.Count];
        foreach (int i in Enumerable.Range(0, photos.Count).OrderByDescending(i => photos[i].Photo.Image.Height).ThenBy(i => i))
        {
            var image = photos[i].Photo.Image;
            if (x > 0 && x + image.Width > width)
            {
                x = 0;
                y = y + line + Gap;
                line = 0;
            }
            places[i] = new(x, y);
            x += image.Width + Gap;
            line = Math.Max(line, image.Height);
        }
        width = photos.Select((p, i) => places[i].X + p.Photo.Image.Width).Max();
        using var surface = SKSurface.Create(new SKImageInfo(width, y + line, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pieces = new List<Piece>();
        for (int i = 0; i < photos.Count; i++)
        {
            var (name, (image, anchor), outline) = photos[i];
            surface.Canvas.DrawImage(image, places[i].X, places[i].Y, SKSamplingOptions.Default);
            pieces.Add(new(name, SKRectI.Create(places[i].X, places[i].Y, image.Width, image.Height), new(anchor.X, anchor.Y),
                outline ? Outline.Trace(image) : []));
        }
        using var picture = surface.Snapshot();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return new(data.ToArray(), pieces);
    }

    /// <summary>A text that is the same for photographs that nobody could tell apart.</summary>
    static string Look(Photo photo) =>
        $"{photo.Anchor} {photo.Image.Width} {Convert.ToHexString(SHA256.HashData(photo.Image.PeekPixels().GetPixelSpan()))}";

    public static Sheet Of(SkinPiece piece)
    {
        using var data = piece.Image.Encode(SKEncodedImageFormat.Png, 100);
        return new(data.ToArray(), [new("still", new(0, 0, piece.Image.Width, piece.Image.Height), default, [], piece.Border)]);
    }

    public byte[] Save()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(pieces.Count);
        foreach (var piece in pieces)
        {
            writer.Write(piece.Name);
            Write4(piece.Area);
            Write4(piece.Border);
            Write(piece.Anchor);
            writer.Write(piece.Outlines.Length);
            foreach (var outline in piece.Outlines)
            {
                writer.Write(outline.Length);
                foreach (var point in outline) Write(point);
            }
        }
        writer.Write(file.Length);
        writer.Write(file);
        return stream.ToArray();

        void Write4(SKRectI area)
        {
            foreach (int side in (ReadOnlySpan<int>)[area.Left, area.Top, area.Right, area.Bottom]) writer.Write(side);
        }

        void Write(Vector2 point)
        {
            writer.Write(point.X);
            writer.Write(point.Y);
        }
    }

    public static Sheet Load(byte[] saved)
    {
        using var reader = new BinaryReader(new MemoryStream(saved));
        var pieces = new Piece[reader.ReadInt32()];
        for (int i = 0; i < pieces.Length; i++)
        {
            string name = reader.ReadString();
            SKRectI area = Four(), border = Four();
            pieces[i] = new(name, area, Point(), Many(() => Many(Point)), border);
        }
        return new(reader.ReadBytes(reader.ReadInt32()), pieces);

        SKRectI Four() => new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());

        Vector2 Point() => new(reader.ReadSingle(), reader.ReadSingle());

        T[] Many<T>(Func<T> read)
        {
            var all = new T[reader.ReadInt32()];
            for (int i = 0; i < all.Length; i++) all[i] = read();
            return all;
        }
    }
}
