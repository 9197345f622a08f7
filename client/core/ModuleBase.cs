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

    /// <summary>Pushes that arrived before the state that they change.</summary>
    List<Action>? _early;

    /// <summary>Whether the module has been destroyed. Long operations check this after every wait.</summary>
    protected bool _destroyed;

    public virtual void Init() { }

    public virtual void ClearUserCache() { }

    public virtual Task<bool> OnGameInit() => Task.FromResult(true);

    public virtual void OnUpdate() { }

    // ---- what only some features need

    /// <summary>The file of a map that this module has drawn for the player; null for all other maps.</summary>
    public virtual string? FileOfMap(int mapId) => null;

    /// <summary>Called when the server has let the player onto one of their own maps, with what it says about that map. Nothing can be
    /// seen there yet.</summary>
    public virtual void OnMapEntered(RespEnterMap reply) { }

    /// <summary>Called when one of the player's own maps has been loaded, with everything on it.</summary>
    public virtual void OnMapReady() { }

    /// <summary>Called when the server has changed something on the player's maps: the one on the screen, one that is still loading, or
    /// any other.</summary>
    public virtual void OnObjectsChanged(RespMapDataUpdate news) { }

    /// <summary>Called before everything on the map goes, no matter whose it is. On the title it stays; it goes when the next one
    /// comes.</summary>
    public virtual void OnMapLeft() { }

    /// <summary>Called when the player sets out for another player's town, which waits until this has ended.</summary>
    public virtual Task OnVisit(RespCommon.OtherAccount host) => Task.CompletedTask;

    /// <summary>Called when an event is announced, begins, ends or is over, which its status says. What runs at login isn't told.</summary>
    /// <param name="isNew">Whether the player has only just heard of it.</param>
    public virtual void OnEventChanged(RespCommon.OperationScheduleData schedule, bool isNew) { }

    /// <summary>Called when the store has been paid for something. The goods are still on their way then.</summary>
    /// <param name="what">A kind and its ids, such as "PiggyBank" and "1".</param>
    public virtual void OnPaid(string[] what) { }

    /// <summary>Called when the module may open windows of its own accord, and when it no longer may: not during a story,
    /// nor between two maps.</summary>
    public virtual void OnWindowsAllowed(bool allowed) { }

    /// <summary>Called before all windows close at once, except these.</summary>
    public virtual void OnWindowsClosing(IReadOnlyCollection<LayoutType> except) { }

    /// <summary>Whether a story belongs to this module, which then keeps the story's progress itself,
    /// or tells it again and again.</summary>
    public virtual bool IsOwnStory(string id) => false;

    public virtual void SetStoryStatus(string storyId, int status) { }

    /// <summary>Whether a story belongs to this module and must not be told in the garden or in the guild mine.</summary>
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

    /// <summary>Removes the last listener that equals this one.</summary>
    public void RemoveListener(string name, Listener callback) => _listeners.GetValueOrDefault(name)?.Remove(callback);

    public void RemoveAllListeners() => _listeners.Clear();

    public void DispatchEvent(string name, params object?[] param)
    {
        foreach (var listener in _listeners.GetValueOrDefault(name)?.Now ?? []) listener(name, param);
    }

    /// <summary>Waits for the next event of this name and returns its arguments.</summary>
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
        moduleNet.RegistHandler(op, callback);
        _netWatches.Add((op, callback));
    }

    /// <summary>Watches for a record that the server pushes. One that can't be read changes nothing. Call it in <see cref="Init"/>: in
    /// <see cref="OnGameInit"/> it would add another callback at each login.</summary>
    /// <param name="op">Only needed if the record has several names.</param>
    protected void Watch<T>(Action<T> callback, string? op = null) where T : class
    {
        var mark = PushedAttribute.Of<T>(op);
        WatchProtocol(mark.Op, body => { if (Json.Read<T>(mark.InData ? body?["data"] : body) is { } news) callback(news); });
    }

    /// <summary>The same for a method that scripts may replace: it gets the message as it came, and reads the record itself.</summary>
    protected void Watch<T>(ModuleNet.ObjCallback callback, string? op = null) where T : class =>
        WatchProtocol(PushedAttribute.Of<T>(op).Op, callback);

    /// <summary>Watches for a record that changes the state that <see cref="Load"/> brings. One that arrives before that state is newer,
    /// so it is applied after it.</summary>
    protected void WatchState<T>(Action<T> callback, string? op = null) where T : class =>
        Watch<T>(news => AfterLoading(() => callback(news)), op);

    protected void WatchState<T>(ModuleNet.ObjCallback callback, string? op = null) where T : class =>
        Watch<T>(body => AfterLoading(() => callback(body)), op);

    void AfterLoading(Action change)
    {
        if (_early is null) change();
        else _early.Add(change);
    }

    /// <summary>A request for a part of the module's state, and what stores the reply.</summary>
    protected sealed record Loading(Request Request, Action<JObject> Store);

    /// <summary>Names a part of the state for <see cref="Load"/>. What is stored is null if the reply can't be read.</summary>
    protected static Loading For<T>(Request<T> request, Action<T?> store) where T : class =>
        new(request, reply => store(Json.Read<T>(reply)));

    /// <summary>Names a part without which nobody can play.</summary>
    protected static Loading Need<T>(Request<T> request, Action<T> store) where T : class =>
        new(request, reply => store(Json.Need<T>(reply)));

    /// <summary>Asks for the module's whole state at once. If one of the replies is missing, nothing is stored and the
    /// result is false.</summary>
    protected async Task<bool> Load(params Loading[] parts)
    {
        var early = _early = [];
        var replies = await moduleNet.SendsAsync([.. parts.Select(static part => part.Request)]);
        if (_early != early) return false; // another login has begun
        _early = null;
        if (replies.Contains(null)) return false;
        foreach (var (part, reply) in parts.Zip(replies)) part.Store(reply!);
        foreach (var push in early) push();
        return true;
    }

    /// <inheritdoc cref="Load(Loading[])"/>
    protected Task<bool> Load<T>(Request<T> request, Action<T?> store) where T : class => Load(For(request, store));

    public void RemoveAllProtocols()
    {
        foreach (var (op, callback) in _netWatches) moduleNet.RemoveHandler(op, callback);
        _netWatches.Clear();
    }

    // ---- scene objects whose methods are called by name

    public void RegistGameObject(Node obj)
    {
        if (!_objects.Contains(obj)) _objects.Add(obj);
    }

    [ForScripts] public void RegistGameObject(Component obj) => RegistGameObject(obj.Node);

    public void RemoveGameObject(Node obj) => _objects.Remove(obj);

    [ForScripts] public void RemoveGameObject(Component obj) => RemoveGameObject(obj.Node);

    public void RemoveAllGameObjects() => _objects.Clear();

    /// <summary>Calls the method of that name on every component of the registered objects that has one.</summary>
    [ForScripts] public void TriggerFunction(string name, object? param)
    {
        foreach (var obj in _objects.ToArray())
            if (obj.Exists()) Messages.Send(obj, name, param);
    }

    /// <summary>The listeners of one event. Everything on a map may listen to it, and all of it stops at once: a multicast delegate would
    /// be copied for each.</summary>
    sealed class Listeners
    {
        readonly List<Listener> _all = [];
        Listener[]? _now;

        /// <summary>The current listeners. A dispatch keeps its copy, whoever is added or removed meanwhile.</summary>
        public Listener[] Now => _now ??= [.. _all];

        public void Add(Listener callback)
        {
            _all.Add(callback);
            _now = null;
        }

        public void Remove(Listener callback)
        {
            int index = _all.LastIndexOf(callback);
            if (index < 0) return;
            _all.RemoveAt(index);
            _now = null;
        }
    }
}
