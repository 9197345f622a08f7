using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Town.Engine;

/// <summary>Finds components by their class's name and fills their fields from text, as templates write them.</summary>
public static class AuthoredFields
{
    static readonly ConcurrentDictionary<(Type, string), Type?> Types = new();
    static readonly ConcurrentDictionary<(Type, string), FieldInfo?> Fields = new();

    /// <summary>Finds a component class of the engine or the game, or returns null.</summary>
    public static Type? TypeOf(string name) => TypeOf<Component>(name);

    /// <summary>Finds a class that derives from T, or returns null.</summary>
    public static Type? TypeOf<T>(string name) => Types.GetOrAdd((typeof(T), name), static key => AppDomain.CurrentDomain.GetAssemblies()
        .Where(static assembly => assembly.GetName().Name is "Town" or ['T', 'o', 'w', 'n', '.', ..])
        .Select(assembly => assembly.GetType("Town.Engine." + key.Item2) ?? assembly.GetType("Town." + key.Item2))
        .FirstOrDefault(static type => typeof(T).IsAssignableFrom(type)));

    /// <summary>Finds a public field, or a private one marked as authored: "order" finds <c>_order</c>.</summary>
    public static FieldInfo? Field(Type type, string name) => Fields.GetOrAdd((type, name), static key =>
    {
        for (var level = key.Item1; level is not null && level != typeof(EngineObject); level = level.BaseType)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
                    | BindingFlags.DeclaredOnly))
                if ((field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)))
                        && Plain(field.Name).Equals(Plain(key.Item2), StringComparison.OrdinalIgnoreCase))
                    return field;
        return null;
    });

    /// <summary>The plain name of a field: without its underscore, or without the angle brackets around a property's name.</summary>
    static ReadOnlySpan<char> Plain(string name) =>
        name.StartsWith('<') ? name.AsSpan(1, name.IndexOf('>') - 1) : name.AsSpan().TrimStart('_');

    /// <summary>Turns text into a value for a field. The items of lists are separated by blanks, those of lists of texts by "|".</summary>
    /// <param name="find">Finds what a reference names: an asset, a node or a component.</param>
    public static object? Parse(Type type, string text, Func<Type, string, EngineObject?> find)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return text == "" ? null : Parse(inner, text, find);
        if (type == typeof(string)) return text;
        if (type == typeof(bool))
            return text switch
            {
                "yes" or "true" or "1" => true,
                "no" or "false" or "0" => false,
                _ => throw new FormatException($"\"{text}\" must be yes or no")
            };
        if (type.IsEnum)
            return Enum.TryParse(type, text, ignoreCase: true, out object? named)
                ? named
                : throw new FormatException($"there is no {type.Name} \"{text}\"; choose one of {string.Join(", ", Enum.GetNames(type))}");
        if (type == typeof(Color)) return Color.Parse(text);
        if (type == typeof(Curve)) return Curve.Parse(text);
        if (type == typeof(Vector2)) return new Vector2(Numbers(text, 2));
        if (type == typeof(Vector3)) return new Vector3(Numbers(text, 3));
        if (type == typeof(Vector4)) return new Vector4(Numbers(text, 4));
        if (type.IsPrimitive) return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        if (typeof(EngineObject).IsAssignableFrom(type))
            return text == "" ? null : find(type, text) ?? throw new FormatException($"there is no {type.Name} \"{text}\"");
        if (type.IsArray)
        {
            var element = type.GetElementType()!;
            char between = element == typeof(string) ? '|'
                : element.IsClass && element.IsDefined(typeof(SerializableAttribute)) ? ';'
                : ' ';
            string[] parts = text.Split(between, StringSplitOptions.RemoveEmptyEntries);
            var array = Array.CreateInstance(element, parts.Length);
            for (int i = 0; i < parts.Length; i++) array.SetValue(Parse(element, parts[i], find), i);
            return array;
        }
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Activator.CreateInstance(type, Parse(type.GetGenericArguments()[0].MakeArrayType(), text, find));
        if (type.GetMethod("Parse", BindingFlags.Static | BindingFlags.Public, [typeof(string)]) is { } parse)
            return parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null);
        if (type.IsDefined(typeof(SerializableAttribute))) return Record(type, text, find);
        throw new FormatException($"a field of the type {type.Name} can't be written as text");
    }

    /// <summary>Reads a record such as "resource_id=25001 end_pos=60,82"; several of them are separated by semicolons.</summary>
    static object Record(Type type, string text, Func<Type, string, EngineObject?> find)
    {
        object record = Activator.CreateInstance(type)!;
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] pair = part.Split('=', 2);
            var field = type.GetField(pair[0]) ?? throw new FormatException($"{type.Name} has no field {pair[0]}");
            field.SetValue(record, Parse(field.FieldType, pair.Length == 2 ? pair[1] : "yes", find));
        }
        return record;
    }

    static float[] Numbers(string text, int count)
    {
        float[] given = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static part => float.Parse(part, CultureInfo.InvariantCulture))];
        return given.Length <= count
            ? [.. given, .. new float[count - given.Length]]
            : throw new FormatException($"\"{text}\" has more than {count} numbers");
    }
}
