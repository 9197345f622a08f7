using System.IO.Compression;
using System.Xml;

namespace Town.Engine;

/// <summary>
/// An asset bundle: a packed file of object templates, textures, sprites, materials, sounds, texts. Opening and decoding happen on other
/// threads, the results arrive on the game's. An asset stays in memory as long as something refers to it.
/// </summary>
public sealed partial class Bundle : EngineObject
{
    /// <summary>The name of a tune's bundle begins like this.</summary>
    public const string TUNE = "tune-";

    /// <summary>Icons, window pieces, state machines and sounds of all open bundles: every template may name them.</summary>
    static readonly Dictionary<(string Kind, string Name), Bundle> Shared = [];

    readonly string _path;
    readonly ZipArchive _archive;
    readonly ILookup<string, AssetEntry> _entries;
    readonly Dictionary<(Type, string), WeakReference<EngineObject>> _loaded = [];
    readonly Dictionary<(Type, string), Task<EngineObject?>> _loading = [];
    readonly List<EngineObject> _kept = [];

    /// <summary>Whether assets are decoded in advance, on other threads. False is for games that nobody watches: pictures are then decoded
    /// when they are first drawn, sounds when they are first heard, and every result arrives in the next frame.</summary>
    public static bool WorksAhead { get; set; } = true;

    /// <summary>Whether all that was loaded stays until the bundle closes. Otherwise it depends on the garbage collector when something is
    /// loaded again, and a game never plays the same way twice.</summary>
    public static bool KeepsAll { get; set; }

    Bundle(string file)
    {
        _path = file;
        Name = Path.GetFileName(file);
        // An archive has its own buffers.
        _archive = new ZipArchive(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0));
        using var index = new StreamReader((_archive.GetEntry(AssetEntry.Index)
            ?? throw new InvalidDataException("it has no table of contents")).Open());
        _entries = index.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(AssetEntry.Parse)
            .ToLookup(static entry => entry.Name);
    }

    /// <summary>Opens a bundle. If the file is missing or damaged, that is logged, and the result is null.</summary>
    public static async Task<Bundle?> Open(string file)
    {
        try
        {
            var bundle = await Work(() => new Bundle(file));
            foreach (var entry in bundle._entries.SelectMany(static entries => entries))
                if (entry.Kind is "picture" or "machine" or "sound") Shared[(entry.Kind, entry.Name)] = bundle;
            return bundle;
        }
        catch (Exception failure) when (IsDamage(failure))
        {
            Log.Warning($"The bundle {file} cannot be opened: {failure.Message}");
            return null;
        }
    }

    /// <summary>The other bundles that hold an asset, or what it shows; null if it may need all that this bundle needs.</summary>
    public string[]? BundlesFor(Type type, string name) => Entry(type, name) switch
    {
        { Kind: "window" } window => window["bundles"].Split(' ', StringSplitOptions.RemoveEmptyEntries),
        { Kind: "sound" } => [],
        null when type == typeof(SoundClip) => [TUNE + name],
        _ => null
    };

    /// <summary>Loads an asset by its kind and name, or returns null. If it is in memory already, the task is complete at once.</summary>
    public async Task<T?> LoadAsync<T>(string name) where T : EngineObject => await LoadAsync(typeof(T), name) as T;

    public async Task<EngineObject?> LoadAsync(Type type, string name)
    {
        var key = (type, name);
        if (Known(key) is { } known) return known;
        if (_loading.TryGetValue(key, out var loading)) return await loading;
        loading = Load(key);
        if (!loading.IsCompleted) _loading[key] = loading; // one that is complete would never be removed again
        return await loading;
    }

    /// <summary>Loads an asset within this call. Shared ones are found in whichever bundle they are.</summary>
    public T? Find<T>(string name) where T : EngineObject => Find(typeof(T), name) as T;

    /// <summary>Closes the file. "withAssets" also destroys all that was loaded from it, for those who still use it.
    /// A later call can do that, too.</summary>
    public void Close(bool withAssets)
    {
        if (withAssets)
            foreach (var kept in _loaded.Values)
                if (kept.TryGetTarget(out var asset)) asset.DestroyNow();
        if (IsDestroyed) return;
        this.DestroyNow();
        foreach (var key in Shared.Where(pair => pair.Value == this).Select(static pair => pair.Key).ToArray()) Shared.Remove(key);
        lock (_archive) _archive.Dispose();
    }

    internal EngineObject? Find(Type type, string name)
    {
        if (Known((type, name)) is { } known) return known;
        if (Entry(type, name) is { } entry) return Keep((type, name), Read(type, entry));
        foreach (string kind in Kinds[type].Entries)
            if (Shared.TryGetValue((kind, name), out var other) && other != this) return other.Find(type, name);
        return null;
    }

    async Task<EngineObject?> Load((Type Type, string Name) key)
    {
        try
        {
            if (Entry(key.Type, key.Name) is not { } entry)
            {
                await Task.Yield();
                return key.Type == typeof(SoundClip) && Shared.TryGetValue(("sound", key.Name), out var tune)
                    ? await tune.LoadAsync(key.Type, key.Name)
                    : null;
            }
            // The heavy part comes first, on other threads. Then everything is at hand, and the asset is put together on the game's.
            var held = await Task.WhenAll(entry["needs"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Need));
            var picture = key.Type == typeof(Sprite) ? await LoadAsync<Texture>(entry.TextureName) : null;
            var asset = Kinds[key.Type].Beside ? await Work(() => Read(key.Type, entry)) : null;
            if (IsDestroyed) return null;
            asset = Known(key) ?? Keep(key, asset ?? Read(key.Type, entry));
            GC.KeepAlive((held, picture));
            return asset;
        }
        finally { _loading.Remove(key); }
    }

    /// <summary>Loads a sprite that a template shows, from this bundle or from the shared pictures.</summary>
    Task<Sprite?> Need(string name) =>
        (Entry(typeof(Sprite), name) is null ? Shared.GetValueOrDefault(("picture", name), this) : this).LoadAsync<Sprite>(name);

    EngineObject? Known((Type, string) key) =>
        _loaded.TryGetValue(key, out var kept) && kept.TryGetTarget(out var asset) && asset.Exists() ? asset : null;

    EngineObject? Keep((Type, string Name) key, EngineObject? asset)
    {
        if (asset is null) return null;
        _loaded[key] = new(asset);
        if (KeepsAll) _kept.Add(asset);
        return asset;
    }

    byte[] Bytes(string file)
    {
        lock (_archive)
        {
            using var stream = (_archive.GetEntry(file) ?? throw new FileNotFoundException("the file is missing")).Open();
            using var memory = new MemoryStream();
            stream.CopyTo(memory);
            return memory.ToArray();
        }
    }

    static async Task<T> Work<T>(Func<T> work)
    {
        if (WorksAhead) return await Background.Run(work);
        await Task.Yield();
        return work();
    }

    static bool IsDamage(Exception failure) =>
        failure is IOException or InvalidDataException or UnauthorizedAccessException or FormatException or ArgumentException
            or IndexOutOfRangeException or InvalidOperationException or XmlException;
}
