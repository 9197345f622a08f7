using System.IO.Compression;
using System.Xml;

namespace Town.Engine;

/// <summary>
/// A packed file of assets: object templates, textures, sprites, materials, sounds, texts. Opening and decoding work beside the
/// game; the answers come on its thread. An asset stays in memory while somebody holds it.
/// </summary>
public sealed partial class Bundle : EngineObject
{
    /// <summary>Icons, window pieces and state machines of all open bundles: every template may name them.</summary>
    static readonly Dictionary<(string Kind, string Name), Bundle> Shared = [];

    readonly string _path;
    readonly ZipArchive _archive;
    readonly ILookup<string, AssetEntry> _entries;
    readonly Dictionary<(Type, string), WeakReference<EngineObject>> _loaded = [];
    readonly Dictionary<(Type, string), Task<EngineObject?>> _loading = [];
    readonly List<EngineObject> _kept = [];

    /// <summary>False: pictures are decoded when they are first drawn, sounds when they are first heard, and every answer comes in the next
    /// frame. For games that nobody watches.</summary>
    public static bool WorksAhead { get; set; } = true;

    /// <summary>What was loaded stays until the bundle closes. Else it depends on the machine when something is loaded anew, and a game
    /// never plays the same way twice.</summary>
    public static bool KeepsAll { get; set; }

    Bundle(string file)
    {
        (_path, Name) = (file, Path.GetFileName(file));
        // An archive has its own buffers.
        _archive = new ZipArchive(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0));
        using var index = new StreamReader((_archive.GetEntry(AssetEntry.Index)
            ?? throw new InvalidDataException("it has no table of contents")).Open());
        _entries = index.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(AssetEntry.Parse)
            .ToLookup(static entry => entry.Name);
    }

    /// <summary>Null, with a line in the log, where the file is missing or damaged.</summary>
    public static async Task<Bundle?> Open(string file)
    {
        try
        {
            var bundle = await Work(() => new Bundle(file));
            foreach (var entry in bundle._entries.SelectMany(static entries => entries))
                if (entry.Kind is "picture" or "machine") Shared[(entry.Kind, entry.Name)] = bundle;
            return bundle;
        }
        catch (Exception failure) when (IsDamage(failure))
        {
            Log.Warning($"The bundle {file} cannot be opened: {failure.Message}");
            return null;
        }
    }

    public bool Has<T>(string name) where T : EngineObject => Entry(typeof(T), name) is not null;

    /// <summary>An asset of that name and kind, or null. Where it is in memory already, the task is done when you get it.</summary>
    public async Task<T?> LoadAsync<T>(string name) where T : EngineObject => await LoadAsync(typeof(T), name) as T;

    public async Task<EngineObject?> LoadAsync(Type type, string name)
    {
        var key = (type, name);
        if (Known(key) is { } known) return known;
        if (_loading.TryGetValue(key, out var loading)) return await loading;
        loading = Load(key);
        if (!loading.IsCompleted) _loading[key] = loading; // else nobody would take it away again
        return await loading;
    }

    /// <summary>The same within this call. Shared things are found whatever bundle they lie in.</summary>
    public T? Find<T>(string name) where T : EngineObject => Find(typeof(T), name) as T;

    /// <summary>With its assets they turn absent for everybody who holds them. That can be said later too.</summary>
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
                return null;
            }
            // The heavy part first, beside the game. Then everything is at hand, and the asset is put together here.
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

    /// <summary>A sprite that a template shows, from here or from the shared pictures.</summary>
    Task<Sprite?> Need(string name) =>
        (Has<Sprite>(name) ? this : Shared.GetValueOrDefault(("picture", name), this)).LoadAsync<Sprite>(name);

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
            using var stream = (_archive.GetEntry(file) ?? throw new FileNotFoundException("the file is not there")).Open();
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
