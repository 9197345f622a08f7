/*
 * Hands out copies of bundle assets and takes them back for reuse, with one pool for each pair of
 * bundle and asset name. The first request creates the pool, whose constructor starts loading the
 * template; later requests share that one task. Returned nodes wait inactive on a stack for the
 * next request. Return a node under the names it was requested with, or it lands in another pool
 * or is destroyed.
 */
namespace Town;

/// <summary>Keeps map objects and pieces of windows for their next use.</summary>
public sealed class ObjectPoolManager
{
    static ObjectPoolManager? instance_;

    readonly Dictionary<string, ObjectPool> pools_ = [];
    readonly Node root_ = new("ObjectPoolManager"), ui_root_ = new("UIPoolManager");

    /// <summary>
    /// A manager whose root node no longer exists is replaced by a new one with empty pools.
    /// </summary>
    public static ObjectPoolManager Instance => instance_ is { } known && known.root_.Exists() ? known : instance_ = new();

    public Node GetRoot(bool is_ui) => is_ui ? ui_root_ : root_;

    /// <summary>Answers within the call where the asset is at hand, else frames later; with null where there is none.</summary>
    public void GetObject(string bundle_name, string asset_name, Action<Node?> callback, bool is_ui = false)
    {
        string key = $"{bundle_name}:{asset_name}";
        if (!pools_.TryGetValue(key, out var pool)) pools_[key] = pool = new(bundle_name, asset_name);
        pool.GetObject(is_ui ? ui_root_ : root_, callback);
    }

    public void ReturnObject(string bundle_name, string asset_name, Node obj, bool is_ui = false)
    {
        if (pools_.TryGetValue($"{bundle_name}:{asset_name}", out var pool)) pool.ReturnObject(obj, is_ui ? ui_root_ : root_);
        else obj.Destroy();
    }

    /// <summary>Lets go of what nobody uses.</summary>
    public void RecycleNoUsedObjects()
    {
        foreach (var pool in pools_.Values) pool.RecycleNoUsedObjects();
    }

    public static void Destory()
    {
        instance_?.root_.Destroy();
        instance_?.ui_root_.Destroy();
        instance_ = null;
    }
}

/// <summary>The copies of one asset.</summary>
sealed class ObjectPool
{
    readonly string _name;
    readonly Stack<Node> _idle = [];
    readonly Task<Template?> _template;

    public ObjectPool(string bundle, string asset)
    {
        _name = asset;
        _template = Load(bundle, asset);
    }

    static async Task<Template?> Load(string bundle, string asset) =>
        await Bundle.Open(FileManager.Instance.GetBundleReadOnlyPath() + bundle) is { } open ? await open.LoadAsync<Template>(asset) : null;

    public void GetObject(Node root, Action<Node?> callback)
    {
        if (_template.IsCompletedSuccessfully) callback(Take(_template.Result, root));
        else Wait().Forget();

        async Task Wait() => callback(Take(await _template, root));
    }

    Node? Take(Template? template, Node root)
    {
        // The root is checked here because it can be destroyed while the template is still
        // loading.
        if (template is null || !root.Exists()) return null;
        // Nodes destroyed while idle are dropped: with two of them on top of a live one, the loop
        // pops three and returns the third.
        while (_idle.TryPop(out var kept))
            if (kept.Exists())
            {
                kept.Position = default;
                kept.SetActive(true);
                return kept;
            }
        var made = template.Make(root);
        made.Name = _name;
        return made;
    }

    public void ReturnObject(Node obj, Node root)
    {
        obj.SetActive(false);
        obj.SetParent(root, keepPlace: false);
        // Return a node only once: pushed twice, it would go to two callers.
        _idle.Push(obj);
    }

    /// <summary>
    /// Nodes in use are not on the stack and stay untouched. The template is kept, too, so the next
    /// request can make a copy without loading.
    /// </summary>
    public void RecycleNoUsedObjects()
    {
        while (_idle.TryPop(out var kept)) kept.Destroy();
    }
}
