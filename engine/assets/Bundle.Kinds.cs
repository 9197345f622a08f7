/*
 * Turns the entries of a bundle's table of contents into assets. Entry picks the entry that can
 * serve a type and a name, and Read runs the matching delegate from Kinds, so Read needs a type
 * that Kinds lists. Some delegates come back to the bundle for other assets: a sprite needs its
 * texture, a window needs the texts "looks" and "cells". Damage is logged here and answered with a
 * placeholder or null. Textures can carry a way to read their pixels again, which works even after
 * the bundle is closed.
 */
using System.IO.Compression;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;

namespace Town.Engine;

public sealed partial class Bundle
{
    /// <summary>How the assets of one class are read. Beside: this may happen on another thread, while the game goes on.</summary>
    sealed record Reader(string[] Entries, bool Beside, Func<Bundle, AssetEntry, EngineObject> Read);

    /// <summary>
    /// Keyed by the exact class, so a derived class needs its own row. One entry may serve two
    /// classes: a "picture" gives a Texture, and also a Sprite that covers it, while a "sheet"
    /// gives only a Texture and its sprites have entries of their own.
    /// </summary>
    static readonly Dictionary<Type, Reader> Kinds = new()
    {
        [typeof(Texture)] = new(["picture", "sheet"], Beside: true, static (bundle, entry) => Named(bundle.Picture(entry), entry)),
        [typeof(Sprite)] = new(["picture", "sprite"], Beside: false,
            static (bundle, entry) => entry.ToSprite(bundle.Find<Texture>(entry.TextureName)!)),
        [typeof(Template)] = new(["template", "window"], Beside: false, static (bundle, entry) => new Template(entry.Kind == "window"
            ? bundle.Window(entry)
            : NodeReader.Read(bundle.Text(entry), bundle, $"{bundle.Name}/{entry.File}")) { Name = entry.Name }),
        [typeof(SoundClip)] = new(["sound"], Beside: true, static (bundle, entry) =>
            Named(WorksAhead ? SoundClip.Decode(bundle.Bytes(entry.File)) : SoundClip.Open(bundle.Bytes(entry.File)), entry)),
        [typeof(Machine)] = new(["machine"], Beside: false,
            static (bundle, entry) => Named(MachineReader.Read(XElement.Parse(bundle.Text(entry)), bundle.Find<Sprite>), entry)),
        [typeof(ClipSet)] = new(["clips"], Beside: false,
            static (bundle, entry) => Named(ClipReader.Read(XElement.Parse(bundle.Text(entry)), bundle.Find<Sprite>), entry)),
        [typeof(Material)] = new(["material"], Beside: false, static (_, entry) => new Material(entry["effect"]) { Name = entry.Name }),
        [typeof(Shader)] = new(["shader"], Beside: false, static (_, entry) => new Shader(entry["effect"]) { Name = entry.Name }),
        [typeof(TextAsset)] = new(["text"], Beside: true,
            static (bundle, entry) => new TextAsset(bundle.Text(entry)) { Name = entry.Name }),
        [typeof(BundleManifest)] = new(["manifest"], Beside: true,
            static (bundle, entry) => new BundleManifest(bundle.Text(entry)) { Name = entry.Name }),
    };

    /// <summary>
    /// Drawn at the first damage and then shared by the placeholders. Lazy lets only one thread
    /// draw it, which matters because textures may be read on another thread.
    /// </summary>
    static readonly Lazy<SKImage> Missing = new(DrawMissing);

    /// <summary>The cells and looks read last. They are mostly the same in all bundles, even after a restart, and slow to read.</summary>
    static (string Text, CellBook Book) _lastCells;
    static (string Text, Looks Looks) _lastLooks;

    /// <summary>
    /// Made with the first window and kept for the later ones, so looks and cells are looked up
    /// once per bundle.
    /// </summary>
    WindowReader? _windows;

    /// <summary>Reads a window, with the looks and cells that lie in the same bundle.</summary>
    Node Window(AssetEntry entry)
    {
        _windows ??= new(Shared("looks", ref _lastLooks, static text => new(text)),
            Shared("cells", ref _lastCells, static text => new(("cells.xml", text))), name => Find<Sprite>(name)) { Assets = Find };
        var window = _windows.Read(Text(entry), entry.Name, entry.File);
        foreach (string problem in _windows.Problems) Log.Warning($"{Name}/{problem}");
        // The reader outlives this window, so problems left in its list would be logged again
        // under the next one.
        _windows.Problems.Clear();
        return window;

        // Compares the whole text, not the bundle's name: a bundle with the same text gets the
        // object that was parsed before, and a different text replaces it. The bundle must contain
        // a text asset of this name.
        T Shared<T>(string name, ref (string Text, T Read) last, Func<string, T> read)
        {
            string text = Find<TextAsset>(name)!.Text;
            if (last.Text != text) last = (text, read(text));
            return last.Read;
        }
    }

    AssetEntry? Entry(Type type, string name)
    {
        var kinds = Kinds.TryGetValue(type, out var reader)
            ? reader.Entries
            : throw new NotSupportedException($"bundles can't contain assets of the type {type.Name}");
        // The same name may stand for entries of several kinds; the first one that suits the type
        // wins.
        foreach (var entry in _entries[name])
            if (kinds.Contains(entry.Kind)) return entry;
        return null;
    }

    /// <summary>Reads an asset. If it is damaged, that is logged, and a picture is replaced by one that nobody overlooks.</summary>
    EngineObject? Read(Type type, AssetEntry entry)
    {
        try { return Kinds[type].Read(this, entry); }
        catch (ObjectDisposedException) when (IsDestroyed) { return null; } // closed while it was read
        catch (Exception failure) when (IsDamage(failure))
        {
            Log.Warning($"{Name}/{entry.File} is damaged: {failure.Message}");
            if (type == typeof(Texture)) return new Texture(Missing.Value) { Name = entry.Name };
            if (type != typeof(Template)) return null;
            var node = Node.Blueprint(entry.Name);
            node.Add<SpriteRenderer>().Sprite = new Sprite(new Texture(Missing.Value));
            return new Template(node) { Name = entry.Name };
        }
    }

    static EngineObject Named(EngineObject asset, AssetEntry entry)
    {
        asset.Name = entry.Name;
        return asset;
    }

    string Text(AssetEntry entry) => Encoding.UTF8.GetString(Bytes(entry.File));

    /// <summary>Reads a texture. Those on the map may release their pixels: most are on the graphics card, or out of sight.</summary>
    Texture Picture(AssetEntry entry)
    {
        var points = Decode(Bytes(entry.File));
        return new(points)
        {
            Reopen = entry.Kind == "sheet" || Pages.IsLarge(points.Width, points.Height) ? () => ReadAgain(entry.File) : null
        };
    }

    /// <summary>Reads a picture again, even if the bundle has been closed since.</summary>
    SKImage ReadAgain(string file)
    {
        try
        {
            if (!IsDestroyed) return SKImage.FromEncodedData(Bytes(file));
            // The bundle's own archive is closed by now, so the file is opened anew from its path,
            // just for this one picture.
            using var bundle = ZipFile.OpenRead(_path);
            using var stream = bundle.GetEntry(file)!.Open();
            return SKImage.FromEncodedData(stream);
        }
        catch (Exception failure) when (IsDamage(failure))
        {
            Log.Warning($"{Name}/{file} cannot be read again: {failure.Message}");
            // A new image instead of the shared one, so that releasing it can't take the picture
            // away from other placeholders.
            return DrawMissing();
        }
    }

    static SKImage Decode(byte[] file)
    {
        // Without working ahead, the image keeps the encoded data and unpacks it when it is first
        // needed. Otherwise all pixels are unpacked here, so the drawing code doesn't have to wait
        // for that.
        if (!WorksAhead) return SKImage.FromEncodedData(file) ?? throw new InvalidDataException("it isn't a picture");
        using var codec = SKCodec.Create(new MemoryStream(file)) ?? throw new InvalidDataException("it isn't a picture");
        using var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888,
            codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        // A file that ends too early gives IncompleteInput, which counts as damage too, although
        // part of the picture is there.
        if (codec.GetPixels(bitmap.Info, bitmap.GetPixels()) != SKCodecResult.Success)
            throw new InvalidDataException("the picture is cut off");
        bitmap.SetImmutable(); // the image takes the pixels over instead of copying them
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// A white cross on an orange-red square with round corners. The square runs from 4 to 92 of 96
    /// pixels; the cross runs from 30 to 66, and its stroke of 12 adds 6 on each side.
    /// </summary>
    static SKImage DrawMissing()
    {
        using var surface = SKSurface.Create(new SKImageInfo(96, 96, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFFE9573F) };
        surface.Canvas.DrawRoundRect(4, 4, 88, 88, 16, 16, paint);
        paint.Color = SKColors.White;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 12;
        paint.StrokeCap = SKStrokeCap.Round;
        surface.Canvas.DrawLine(30, 30, 66, 66, paint);
        surface.Canvas.DrawLine(66, 30, 30, 66, paint);
        return surface.Snapshot();
    }
}
