namespace Town;

/// <summary>One feature of the game, alive from the start of the client to its end.</summary>
public interface IModule
{
    void Init();

    /// <summary>Forgets everything that belongs to the player of the last login.</summary>
    void ClearUserCache();

    /// <summary>Asks the server for what the feature needs. False keeps the player out of the game.</summary>
    Task<bool> OnGameInit();

    void OnUpdate();

    void OnDestroy();
}

/// <summary>Gives a module its own named events and lets go of everything it listened to when it ends.</summary>
public abstract class ModuleBase : IModule
{
    public delegate void Listener(string name, params object?[] param);

    readonly Dictionary<string, Listeners> _listeners = [];
    readonly List<Node> _objects = [];
    readonly List<(string Op, ModuleNet.ObjCallback Callback)> _netWatches = [];
    readonly Dictionary<ModuleBase, List<(string Name, Listener Callback)>> _watches = [];

    /// <summary>Pushes that came while the state was on its way.</summary>
    List<Action>? _early;

    /// <summary>Long operations ask this after every wait.</summary>
    protected bool _destroyed;

    public virtual void Init() { }

    public virtual void ClearUserCache() { }

    public virtual Task<bool> OnGameInit() => Task.FromResult(true);

    public virtual void OnUpdate() { }

    // ---- what only some features have to do with

    /// <summary>A map of the player's own is there, with all that stands on it.</summary>
    public virtual void OnMapReady() { }

    /// <summary>Whether it may open windows of its own accord: not while a story is told, nor between two maps.</summary>
    public virtual void OnStage(bool isFree) { }

    /// <summary>A story of its own: it notes itself how far that has come, or tells it again and again.</summary>
    public virtual bool IsOwnStory(string id) => false;

    public virtual void SetStoryStatus(string storyId, int status) { }

    /// <summary>A story that isn't told in the garden or in dreams.</summary>
    public virtual bool IsTownStory(string id) => IsOwnStory(id);

    public virtual void OnDestroy()
    {
        RemoveAllGameObjects();
        RemoveAllListeners();
        RemoveAllWatches();
        RemoveAllProtocols();
        ClearUserCache();
        _destroyed = true;
    }

    // ---- own events

    public void RegistListener(string name, Listener callback)
    {
        _listeners.GetOrAdd(name).Add(callback);
    }

    public void RegistListenerOnce(string name, Listener callback)
    {
        RegistListener(name, Once);

        void Once(string given, object?[] param)
        {
            RemoveListener(name, Once);
            callback(given, param);
        }
    }

    /// <summary>Removes the last equal one.</summary>
    public void RemoveListener(string name, Listener callback) => _listeners.GetValueOrDefault(name)?.Remove(callback);

    public void RemoveAllListeners() => _listeners.Clear();

    public void DispatchEvent(string name, params object?[] param)
    {
        foreach (var listener in _listeners.GetValueOrDefault(name)?.Now ?? []) listener(name, param);
    }

    /// <summary>The arguments of the next dispatch of that name.</summary>
    public Task<object?[]> EventTask(string name)
    {
        var next = new TaskCompletionSource<object?[]>();
        RegistListenerOnce(name, (_, param) => next.TrySetResult(param));
        return next.Task;
    }

    // ---- what it listens to elsewhere

    public void WatchEvent(ModuleBase module, string name, Listener callback)
    {
        module.RegistListener(name, callback);
        _watches.GetOrAdd(module).Add((name, callback));
    }

    public void RemoveAllWatches()
    {
        foreach (var (module, list) in _watches)
            foreach (var (name, callback) in list) module.RemoveListener(name, callback);
        _watches.Clear();
    }

    public void WatchProtocol(string op, ModuleNet.ObjCallback callback)
    {
        ZOZire.moduleNet.RegistHandler(op, callback);
        _netWatches.Add((op, callback));
    }

    /// <summary>Watches a push that changes what <see cref="Load"/> brings: one that comes too early waits, for it is newer.</summary>
    protected void WatchState(string op, ModuleNet.ObjCallback callback) => WatchProtocol(op, data =>
    {
        if (_early is null) callback(data);
        else _early.Add(() => callback(data));
    });

    /// <summary>Asks for the module's whole state at once. False, and nothing is applied, when one of the replies is missing.</summary>
    protected async Task<bool> Load(string[] ops, Action<JObject[]> apply)
    {
        var early = _early = [];
        var replies = await ZOZire.moduleNet.SendsAsync(ops);
        if (_early != early) return false; // another login has begun
        _early = null;
        if (replies.Contains(null)) return false;
        apply(replies!);
        foreach (var push in early) push();
        return true;
    }

    public void RemoveAllProtocols()
    {
        foreach (var (op, callback) in _netWatches) ZOZire.moduleNet.RemoveHandler(op, callback);
        _netWatches.Clear();
    }

    // ---- scene objects that want to be told by method name

    public void RegistGameObject(Node obj)
    {
        if (!_objects.Contains(obj)) _objects.Add(obj);
    }

    public void RegistGameObject(Component obj) => RegistGameObject(obj.Node);

    public void RemoveGameObject(Node obj) => _objects.Remove(obj);

    public void RemoveGameObject(Component obj) => RemoveGameObject(obj.Node);

    public void RemoveAllGameObjects() => _objects.Clear();

    /// <summary>Calls the method of that name on every component of the registered objects that has one.</summary>
    public void TriggerFunction(string name, object? param)
    {
        foreach (var obj in _objects.ToArray())
            if (obj.Exists()) Messages.Send(obj, name, param);
    }

    /// <summary>Everything on a map may listen to one event, and all of it leaves at once:
    /// a chain of delegates would be copied for each.</summary>
    sealed class Listeners
    {
        readonly List<Listener> _all = [];
        Listener[]? _now;

        /// <summary>As they stand now; who comes or goes during a dispatch changes nothing about that one.</summary>
        public Listener[] Now => _now ??= [.. _all];

        public void Add(Listener callback)
        {
            _all.Add(callback);
            _now = null;
        }

        public void Remove(Listener callback)
        {
            int place = _all.LastIndexOf(callback);
            if (place < 0) return;
            _all.RemoveAt(place);
            _now = null;
        }
    }
}
