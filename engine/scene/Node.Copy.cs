/*
 * Copies a node tree in two passes. Shape first builds the new nodes with bare components and
 * notes each original with its twin in one map; then a Copies plan, cached per component class,
 * fills the fields and looks up each reference in that map. Two passes are needed because a
 * component may refer to one that comes later in the tree. Only the filled copy is hung into the
 * tree and made active.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Town.Engine;

public sealed partial class Node
{
    /// <summary>
    /// A deep copy with the current values. References inside the tree point into the copy, all others stay; listeners bound by
    /// code are not copied. The copy of an inactive node is inactive.
    /// </summary>
    public Node Copy(Node? parent = null, string? name = null)
    {
        if (!IsBlueprint) Layouts.Run(); // copies take sizes and places as they are
        var made = new Dictionary<EngineObject, EngineObject>(ReferenceEqualityComparer.Instance);
        var copy = Shape(made);
        // Nodes are in the map only as targets for references, since Shape has already copied
        // their own values.
        foreach (var (from, to) in made)
            if (from is Component component) Copies.Of(component.GetType()).Fill(component, (Component)to, made);
        if (name is not null) copy._name = name;
        copy.Parent = parent;
        if (parent is null) Scene.Add(copy);
        else parent._children.Add(copy);
        Scene.OrderVersion++;
        Layouts.Touch(parent);
        if (copy._rect is { Stretches: true } rect && rect.Size != Rect.Size) copy.Resized(); // laid out for another screen
        // This comes last because hooks may run inside the call, and they need filled fields and
        // the parent in place.
        copy.RefreshActive();
        return copy;
    }

    Node Shape(Dictionary<EngineObject, EngineObject> made)
    {
        var copy = new Node(_name, isBlueprint: false)
        {
            _self = _self, Layer = Layer, _position = _position, _angles = _angles, _scale = _scale
        };
        if (_rect is not null) copy.Rect.CopyFrom(_rect);
        made[this] = copy;
        foreach (var component in _components)
        {
            // A destroyed component gets no entry in the map, so a reference to it goes on
            // pointing to the destroyed original.
            if (component.IsDestroyed) continue;
            var twin = Copies.Of(component.GetType()).Make();
            // Fill would not set this, as the field behind Node is neither public nor authored.
            twin.Node = copy;
            copy._components.Add(twin);
            made[component] = twin;
        }
        foreach (var child in _children)
        {
            if (child.IsDestroyed) continue;
            var twin = child.Shape(made);
            twin.Parent = copy;
            copy._children.Add(twin);
        }
        return copy;
    }
}

/// <summary>How components of one class are copied: a new one by its constructor, then every public and every
/// <see cref="AuthoredAttribute"/> field.</summary>
sealed class Copies
{
    static readonly ConcurrentDictionary<Type, Copies> Known = new();

    readonly Type _type;
    readonly List<FieldInfo> _fields = [];

    Copies(Type type)
    {
        _type = type;
        // Reflection does not return the private fields of base classes, so each level is asked
        // for its own. Component's _enabled comes along this way, while _created, _started and
        // _running don't: the twin starts its own life.
        for (var level = type; level != typeof(EngineObject) && level is not null; level = level.BaseType)
            _fields.AddRange(
                level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(IsCopied));
    }

    public static Copies Of(Type type) => Known.GetOrAdd(type, static type => new(type));

    public Component Make() => (Component)Activator.CreateInstance(_type, nonPublic: true)!;

    public void Fill(object from, object to, Dictionary<EngineObject, EngineObject> made)
    {
        foreach (var field in _fields) field.SetValue(to, Translate(field.GetValue(from), made));
    }

    /// <summary>
    /// Read-only fields and delegates are left out even when marked as authored; that mark does
    /// outweigh NonSerialized.
    /// </summary>
    static bool IsCopied(FieldInfo field) =>
        ((field.IsPublic && !field.IsDefined(typeof(NonSerializedAttribute))) || field.IsDefined(typeof(AuthoredAttribute)))
        && !field.IsInitOnly && !typeof(Delegate).IsAssignableFrom(field.FieldType);

    /// <summary>
    /// The map decides for engine objects: with A copied to A2, a list [A, B] becomes [A2, B] if B
    /// is outside the tree. What reaches the last case is passed on as it is, so both components
    /// share such a class instance.
    /// </summary>
    static object? Translate(object? value, Dictionary<EngineObject, EngineObject> made) => value switch
    {
        null or string => value,
        EngineObject it => made.GetValueOrDefault(it, it),
        Array { Rank: 1 } list => TranslateAll(list, Array.CreateInstance(list.GetType().GetElementType()!, list.Length), made),
        IList list when list.GetType().IsGenericType => TranslateAll(list, (IList)Activator.CreateInstance(list.GetType())!, made),
        _ when value.GetType() is { IsValueType: false } type && type.IsDefined(typeof(SerializableAttribute)) =>
            TranslateRecord(value, type, made),
        _ => value,
    };

    static IList TranslateAll(IList from, IList to, Dictionary<EngineObject, EngineObject> made)
    {
        // An array already has its full length and is filled by index; a list starts empty and
        // grows.
        for (int i = 0; i < from.Count; i++)
            if (to.IsFixedSize) to[i] = Translate(from[i], made);
            else to.Add(Translate(from[i], made));
        return to;
    }

    /// <summary>Small records inside a component (a tab with its six parts) say [Serializable] to be copied with it.</summary>
    static object TranslateRecord(object from, Type type, Dictionary<EngineObject, EngineObject> made)
    {
        // Needs a public constructor without parameters. Records are not noted in the map, so one
        // held by two fields becomes two.
        object to = Activator.CreateInstance(type)!;
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (IsCopied(field)) field.SetValue(to, Translate(field.GetValue(from), made));
        return to;
    }
}
