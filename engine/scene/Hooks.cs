using System.Collections.Concurrent;

namespace Town.Engine;

/// <summary>The hooks of <see cref="Component"/>, by their names.</summary>
[Flags]
enum Hook
{
    OnCreated = 1, OnEnabled = 2, OnStarted = 4, OnDisabled = 8, OnDestroyed = 16, Update = 32, LateUpdate = 64, FixedUpdate = 128
}

/// <summary>Which components want to be called every frame. Only classes that override a hook are ever in its list.</summary>
static class Hooks
{
    public static readonly HookList Updates = new("Update"), LateUpdates = new("LateUpdate"), FixedUpdates = new("FixedUpdate");

    static readonly ConcurrentDictionary<Type, Hook> Overridden = new();

    static List<Component> _starting = [], _spare = [];

    /// <summary>The hooks that a component's class overrides. A window has hundreds of components, and most override none.</summary>
    public static Hook Of(Component component) => Overridden.GetOrAdd(component.GetType(), static (_, component) =>
    {
        Hook all = 0;
        foreach (var (hook, method) in component.Hooked)
            if (method.Method.DeclaringType != typeof(Component)) all |= hook;
        return all;
    }, component);

    public static void Add(Component component, bool started)
    {
        if (!started && component.Has(Hook.OnStarted)) _starting.Add(component);
        if (component.Has(Hook.Update)) Updates.Add(component);
        if (component.Has(Hook.LateUpdate)) LateUpdates.Add(component);
        if (component.Has(Hook.FixedUpdate)) FixedUpdates.Add(component);
    }

    public static void Remove(Component component)
    {
        if (component.Has(Hook.Update)) Updates.Remove(component);
        if (component.Has(Hook.LateUpdate)) LateUpdates.Remove(component);
        if (component.Has(Hook.FixedUpdate)) FixedUpdates.Remove(component);
    }

    /// <summary>Starts everything that has become active since the last call.</summary>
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
    readonly Dictionary<Component, int> _places = [];
    readonly List<Component?> _items = [];
    int _holes;

    public void Add(Component component)
    {
        if (_places.TryAdd(component, _items.Count)) _items.Add(component);
    }

    public void Remove(Component component)
    {
        if (!_places.Remove(component, out int index)) return;
        _items[index] = null;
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
}
