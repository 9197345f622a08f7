using System.Reflection;
using Newtonsoft.Json;

namespace Town.Server;

/// <summary>What is kept for one owner: each feature has a class of its own, with public fields, and changes it in place.
/// <see cref="KeptAttribute"/> gives it its name.</summary>
public sealed class State
{
    /// <summary>The names of all parts that there can be.</summary>
    internal static readonly string[] Names =
    [
        .. from assembly in (Assembly[])[typeof(State).Assembly, typeof(KeptAttribute).Assembly]
           from part in assembly.GetTypes()
           where part.IsDefined(typeof(KeptAttribute))
           select NameOf(part)
    ];

    readonly Store _store;
    readonly string _owner;
    readonly Dictionary<Type, (object Part, string Saved)> _parts = [];
    readonly HashSet<Type> _touched = [];
    readonly List<(Type Part, string Text)> _written = [];

    /// <summary>The parts that the current request has asked for, as they were before it; null between requests.</summary>
    Dictionary<Type, string>? _before;

    internal State(Store store, string owner) => (_store, _owner) = (store, owner);

    /// <summary>Returns a feature's part of the state, or a new one if there is none yet.</summary>
    public T Get<T>() where T : class, new()
    {
        if (!_parts.TryGetValue(typeof(T), out var known))
        {
            string saved = _store.Read(_owner, NameOf(typeof(T)));
            _parts[typeof(T)] = known = (ReadKept(typeof(T), saved), saved);
        }
        if (_before?.ContainsKey(typeof(T)) == false)
            _before[typeof(T)] = _touched.Contains(typeof(T)) ? Json.Write(known.Part) : known.Saved;
        _touched.Add(typeof(T));
        return (T)known.Part;
    }

    internal static string NameOf(Type part) => part.GetCustomAttribute<KeptAttribute>()?.Name
        ?? throw new InvalidOperationException($"{part} needs a name before it can be saved: write [Kept(\"...\")] above it");

    internal void Begin() => _before = [];

    /// <summary>Ends a request. One that failed leaves everything as it was.</summary>
    internal void End(bool failed)
    {
        if (failed)
            foreach (var (type, text) in _before!)
                if (Json.Write(_parts[type].Part) != text) _parts[type] = (Read(type, text), _parts[type].Saved);
        _before = null;
    }

    /// <summary>How many parts could not be read since the player was last told.</summary>
    public int Damaged { get; set; }

    /// <summary>Reads a saved part. If it is damaged, its text is put aside under another name, and the part starts over.</summary>
    object ReadKept(Type type, string text)
    {
        try { return Read(type, text); }
        catch (Exception damage) when (damage is JsonException or FormatException or ArgumentException)
        {
            _store.SetAside(_owner, NameOf(type), text, damage.Message);
            Damaged++;
            return Activator.CreateInstance(type)!;
        }
    }

    static object Read(Type type, string text) =>
        (text == "" ? null : Json.Read(Json.Parse(text), type)) ?? Activator.CreateInstance(type)!;

    /// <summary>Writes what has changed. It counts as saved only when <see cref="Keep"/> has been called.</summary>
    internal void Write()
    {
        _written.Clear();
        foreach (var type in _touched)
        {
            var (part, saved) = _parts[type];
            string text = Json.Write(part);
            if (text == saved) continue;
            _store.Write(_owner, NameOf(type), text);
            _written.Add((type, text));
        }
    }

    internal void Keep(Action<string, string, string, string>? tell)
    {
        foreach (var (type, text) in _written)
        {
            tell?.Invoke(_owner, NameOf(type), _parts[type].Saved, text);
            _parts[type] = (_parts[type].Part, text);
        }
        _touched.Clear();
    }
}
