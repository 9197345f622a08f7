namespace Town;

/// <summary>The object pools, which keep windows, map objects and effects for their next use: one for each asset.</summary>
public sealed class ObjectPoolManager
{
    const float SWEEP_SECONDS = 10;

    static ObjectPoolManager? instance_;
    static int timer_id_ = -1;

    readonly Dictionary<string, ObjectPool> pools_ = [];

    ObjectPoolManager()
    {
        Scene.KeepAcrossLoads(root);
        Scene.KeepAcrossLoads(ui_root);
    }

    /// <summary>Idle objects are kept below this node, idle windows below <see cref="ui_root"/>.</summary>
    public Node root { get; } = new("ObjectPoolManager");
    public Node ui_root { get; } = new("UIPoolManager");

    public static ObjectPoolManager Instance
    {
        get
        {
            if (instance_ is { } known && known.root.Exists()) return known;
            Destory();
            instance_ = new();
            timer_id_ = TimerManager.Instance.RepeatCallFunc(static _ => Sweep(), SWEEP_SECONDS);
            return instance_;
        }
    }

    public Node GetRoot(bool is_ui) => is_ui ? ui_root : root;

    /// <summary>Takes an object from its pool for the callback, which gets null if there is no such template.
    /// It is called within this call if the template is loaded, otherwise frames later.</summary>
    public void GetObject(string bundle_name, string asset_name, Action<Node?> callback, bool is_ui = false)
    {
        string key = KeyOf(bundle_name, asset_name);
        if (!pools_.TryGetValue(key, out var pool))
        {
            pools_[key] = pool = new(asset_name);
            AssetBundleManager.LoadAsset(bundle_name, asset_name, pool.OnTemplate);
        }
        pool.GetObject(GetRoot(is_ui), callback);
    }

    /// <summary>Returns an object to its pool. Do so only once: afterwards it may be in use elsewhere.</summary>
    public void ReturnObject(string bundle_name, string asset_name, Node obj, bool is_ui = false)
    {
        string key = KeyOf(bundle_name, asset_name);
        if (pools_.TryGetValue(key, out var pool)) pool.ReturnObject(obj, GetRoot(is_ui));
        else
        {
            Log.Error("回收了一个不存在的pool的对象 " + key);
            obj.Destroy();
        }
    }

    /// <summary>Destroys objects that haven't been used for a while.</summary>
    public void RecycleNoUsedObjects()
    {
        foreach (var (key, pool) in pools_)
        {
            pool.RecycleNoUsedObjects();
            if (pool.IsPoolEmpty()) pools_.Remove(key);
        }
        if (!GUIManager.Instance.HasViewOpenExceptMainMenu()) RawImageHelper.Forget();
        Drawing.ForgetFar();
        // The garbage collector frees unused textures, but doesn't know how large they are.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        if (Drawing.Gpu is not { } card) return;
        card.PurgeUnusedResources((long)SWEEP_SECONDS * 1000); // the graphics card also keeps what closed windows showed
        Memory.GiveBack();
    }

    /// <summary>Also destroys what is in use: after a long sleep the old scene lives for one more frame, in which it would return to pools
    /// that have gone.</summary>
    public static void Destory()
    {
        if (instance_ is not { } known) return;
        TimerManager.Instance.DestroyTimer(timer_id_);
        foreach (var pool in known.pools_.Values.ToArray()) pool.DestroyAll();
        known.root.Destroy();
        known.ui_root.Destroy();
        instance_ = null;
    }

    static void Sweep()
    {
        if (!Input.IsBlocked) instance_?.RecycleNoUsedObjects();
    }

    static string KeyOf(string bundle_name, string asset_name) => $"{bundle_name}:{asset_name}";
}

/// <summary>All copies of one asset, in use and idle.</summary>
sealed class ObjectPool(string asset_name)
{
    const int RECYCLE_TIME = 20_000, RECYCLE_TIME_FOR_SMALL_MACHINES = 1_000;

    sealed class ObjectData(Node instance)
    {
        public readonly Node obj_instance = instance;
        public bool is_in_use = true;
        public int last_return_time_stamp = Clock.Ticks;
    }

    readonly List<ObjectData> object_list_ = [];
    readonly List<(Node Root, Action<Node?> Callback)> _waiting = [];
    Template? _template;
    bool pool_prefab_load_failed;

    [ForScripts] public int GetPoolCount() => object_list_.Count;

    /// <summary>Whether the pool can be removed. One whose template is still loading or missing can't,
    /// because it has to remember that.</summary>
    public bool IsPoolEmpty() => _template is not null && object_list_.Count == 0;

    public void OnTemplate(Template? template)
    {
        _template = template;
        pool_prefab_load_failed = template is null;
        foreach (var (root, callback) in _waiting)
            try { GetObject(root, callback); }
            catch (Exception failure) { Log.Error($"taking {asset_name} from its pool", failure); }
        _waiting.Clear();
    }

    public void GetObject(Node root, Action<Node?> callback)
    {
        if (_template is not null) callback(Take(_template, root));
        else if (pool_prefab_load_failed) callback(null);
        else _waiting.Add((root, callback));
    }

    Node Take(Template template, Node root)
    {
        var idle = object_list_.Find(static data => !data.is_in_use && data.obj_instance.Exists());
        if (idle is null) object_list_.Add(idle = new(template.Make(root)));
        idle.is_in_use = true;
        var taken = idle.obj_instance;
        taken.Name = asset_name;
        taken.Position = default;
        taken.SetActive(true);
        return taken;
    }

    public void ReturnObject(Node obj, Node root)
    {
        if (object_list_.Find(data => data.obj_instance == obj) is not { } known) return;
        known.is_in_use = false;
        known.last_return_time_stamp = Clock.Ticks;
        if (!obj.Exists()) return;
        obj.SetActive(false);
        obj.SetParent(root, keepPlace: false);
    }

    public void RecycleNoUsedObjects()
    {
        int limit = ModuleSDK.IsPoolMemDevice() ? RECYCLE_TIME_FOR_SMALL_MACHINES : RECYCLE_TIME;
        object_list_.RemoveAll(data =>
        {
            if (data.obj_instance.Exists() && (data.is_in_use || unchecked(Clock.Ticks - data.last_return_time_stamp) < limit))
                return false;
            data.obj_instance.Destroy();
            return true;
        });
    }

    public void DestroyAll()
    {
        foreach (var data in object_list_.ToArray()) data.obj_instance.Destroy();
    }
}
