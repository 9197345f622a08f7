using System.Collections;
using System.Reflection;

namespace Town.Engine;

/// <summary>
/// Binds the fields of window classes to the nodes that bear their names. Arrays take <c>name0</c>, <c>name1</c> …; below an array's entry
/// or a small record its fields are looked up again. A field without a node is a problem, and so is a name without a field.
/// </summary>
sealed class Wiring(List<string> problems, Func<Type, string, EngineObject?>? assets)
{
    static readonly NullabilityInfoContext Nullability = new();

    readonly List<(Node Node, Element Element, Component Component)> _classes = [];
    readonly Dictionary<Node, Element> _named = [];

    /// <summary>Adds an element, after everything below it. Its node gets the class it names, with its plain fields filled.</summary>
    public void Add(Node node, Element element)
    {
        if (element.Has("name")) _named[node] = element;
        if (element.Has("class"))
            if (AuthoredFields.TypeOf(element["class"]) is { } type) _classes.Add((node, element, node.Get(type) ?? node.Add(type)));
            else problems.Add($"{element.Place}: there is no class {element["class"]}");
        foreach (var (name, value) in element.Own)
            if (name.IndexOf('.') is > 0 and var dot) Fill(node, element, name[..dot], name[(dot + 1)..], value);
    }

    public void Finish()
    {
        foreach (var (node, element, component) in _classes) Wire(component, node, element, component.GetType().Name);
        foreach (var element in _named.Values)
            problems.Add($"{element.Place}: no field is called \"{element["name"]}\" (if code looks up this element by name, write id instead of name)");
    }

    void Fill(Node node, Element element, string owner, string field, string value)
    {
        if (AuthoredFields.TypeOf(owner) is not { } type || AuthoredFields.Field(type, field) is not { } found)
        {
            problems.Add($"{element.Place}: there is no field {owner}.{field}");
            return;
        }
        if (type.IsAbstract && node.Get(type) is null) return; // a look holds for many elements, and not all of them have such a component
        if (assets is not null || !typeof(EngineObject).IsAssignableFrom(found.FieldType))
            try
            {
                found.SetValue(node.Get(type) ?? node.Add(type),
                    AuthoredFields.Parse(found.FieldType, value, assets ?? (static (_, _) => null)));
            }
            catch (Exception failure) when (failure is FormatException or OverflowException)
            {
                problems.Add($"{element.Place}: {owner}.{field}: {failure.Message}");
            }
    }

    void Wire(object owner, Node below, Element element, string path)
    {
        foreach (var field in FieldsOf(owner.GetType()))
        {
            if (!IsWired(field.FieldType, out var each)) continue;
            if (field.GetValue(owner) is EngineObject) continue; // known already: a widget's own parts
            object? value = each is null ? One(field.FieldType, field.Name) : Many(field.FieldType, each, field.Name);
            if (value is not null) field.SetValue(owner, value);
            else if (IsNeeded(field))
                problems.Add($"{element.Place}: {path}.{field.Name} needs a suitable element with name=\"{field.Name}{(each is null ? "" : "0")}\"");
        }

        object? One(Type type, string name)
        {
            if (Find(below, name) is not { } node) return null;
            _named.Remove(node, out var named);
            if (type == typeof(Node)) return node;
            if (typeof(Component).IsAssignableFrom(type))
            {
                if (node.Get(type) is { } component) return component;
                if (type == typeof(RawImage) && node.Get<Image>() is { } image) return RawImage.Of(image);
                // What can be seen must stand in the template; any other component is added for its field.
                if (!type.IsAbstract && !typeof(Graphic).IsAssignableFrom(type) && !typeof(Renderer).IsAssignableFrom(type))
                    return node.Add(type);
                problems.Add($"{(named ?? element).Place}: {path}.{name} must be of the type {type.Name}");
                return null;
            }
            object record = Activator.CreateInstance(type)!;
            Wire(record, node, named ?? element, $"{path}.{name}");
            return record;
        }

        IList? Many(Type list, Type each, string name)
        {
            var found = new List<object>();
            while (One(each, name + found.Count) is { } next) found.Add(next);
            if (found.Count == 0) return null;
            var made = list.IsArray ? Array.CreateInstance(each, found.Count) : (IList)Activator.CreateInstance(list)!;
            for (int i = 0; i < found.Count; i++)
                if (made.IsFixedSize) made[i] = found[i];
                else made.Add(found[i]);
            return made;
        }
    }

    static bool IsNeeded(FieldInfo field) => Nullability.Create(field).WriteState != NullabilityState.Nullable;

    /// <summary>Finds a node by name, but not below another class, which has its own names.</summary>
    Node? Find(Node node, string name)
    {
        if (node.Name == name && _named.ContainsKey(node)) return node;
        foreach (var child in node.Children)
            if (child.Name == name) return child;
            else if (!_classes.Exists(other => other.Node == child) && Find(child, name) is { } found) return found;
        return null;
    }

    static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var level = type; level is not null && level != typeof(Component) && level != typeof(object); level = level.BaseType)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
                    | BindingFlags.DeclaredOnly))
                if (((field.IsPublic && !field.IsDefined(typeof(NonSerializedAttribute)))
                            || (field.IsDefined(typeof(AuthoredAttribute)) && !field.Name.StartsWith('<')))
                        && !field.IsInitOnly)
                    yield return field;
    }

    /// <param name="each">What a list holds.</param>
    static bool IsWired(Type type, out Type? each)
    {
        each = type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
            : null;
        var one = each ?? type;
        return one == typeof(Node) || typeof(Component).IsAssignableFrom(one)
            || (one is { IsClass: true } && one.IsDefined(typeof(SerializableAttribute)) && one != typeof(string)
                && one.Namespace?.StartsWith("Town", StringComparison.Ordinal) == true);
    }
}
