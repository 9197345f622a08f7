namespace Town.Engine;

/// <summary>Which components want to be called every frame. Only classes that override a hook are ever in its list.</summary>
static class Hooks
{
    public static readonly HookList Updates = new("Update"), LateUpdates = new("LateUpdate"), FixedUpdates = new("FixedUpdate");

    static List<Component> _starting = [], _spare = [];

    public static void Add(Component component, bool started)
    {
        if (!started) _starting.Add(component);
        Updates.Add(component);
        LateUpdates.Add(component);
        FixedUpdates.Add(component);
    }

    public static void Remove(Component component)
    {
        Updates.Remove(component);
        LateUpdates.Remove(component);
        FixedUpdates.Remove(component);
    }

    /// <summary>Everything that became active since the last call has its first frame now.</summary>
    public static void Start()
    {
        while (_starting.Count > 0)
        {
            (_starting, _spare) = (_spare, _starting);
            foreach (var component in _spare) component.RunStart();
            _spare.Clear();
        }
    }
}

/// <summary>Components in the order they became active; it may change while it is walked.</summary>
sealed class HookList(string hook)
{
    readonly Dictionary<Type, bool> _overrides = [];
    readonly Dictionary<Component, int> _places = [];
    readonly List<Component?> _items = [];
    int _holes;

    public void Add(Component component)
    {
        if (!Overrides(component.GetType()) || _places.ContainsKey(component)) return;
        _places[component] = _items.Count;
        _items.Add(component);
    }

    public void Remove(Component component)
    {
        if (!_places.Remove(component, out int place)) return;
        _items[place] = null;
        _holes++;
    }

    public void Run(Action<Component> call)
    {
        for (int i = 0, end = _items.Count; i < end; i++)
            if (_items[i] is { } component)
                try { call(component); }
                catch (Exception failure) { Log.Error($"{component.GetType().Name}.{hook} of {component.Node.Path}", failure); }
        if (_holes > 64 && _holes > _items.Count / 2) Close();
    }

    void Close()
    {
        _items.RemoveAll(static item => item is null);
        for (int i = 0; i < _items.Count; i++) _places[_items[i]!] = i;
        _holes = 0;
    }

    bool Overrides(Type type)
    {
        if (!_overrides.TryGetValue(type, out bool does))
            _overrides[type] = does = type.GetMethod(hook, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Public, [])!.DeclaringType != typeof(Component);
        return does;
    }
}
