using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Reads and writes members of records whose names come from data.</summary>
public static class ObjectExtension
{
    const BindingFlags FIELDS = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly ConcurrentDictionary<(Type, string), MemberInfo?> PropertiesByName = new(), FieldsByName = new();

    [ForScripts] public static string? GetProperty(this object obj, string key) => Property(obj, key)?.GetValue(obj)?.ToString();

    /// <summary>Whether a property has this value. A missing property counts as null.</summary>
    [ForScripts]
    public static bool CheckProperty(this object obj, string key, object? val) => Equals(val, Property(obj, key)?.GetValue(obj));

    /// <summary>The value of a public field as text; null if there is none.</summary>
    [ForScripts] public static string? GetField(this object obj, string key) =>
        Field(obj, key) is { IsPublic: true } field ? field.GetValue(obj)?.ToString() : null;

    public static object? GetFieldEx(this object obj, string key) => Field(obj, key)?.GetValue(obj);

    [ForScripts] public static void SetField(this object obj, string key, object? value) =>
        (Field(obj, key) ?? throw new MissingFieldException(obj.GetType().Name, key)).SetValue(obj, value);

    static PropertyInfo? Property(object obj, string key) =>
        (PropertyInfo?)PropertiesByName.GetOrAdd((obj.GetType(), key), static at => at.Item1.GetProperty(at.Item2));

    static FieldInfo? Field(object obj, string key) =>
        (FieldInfo?)FieldsByName.GetOrAdd((obj.GetType(), key), static at => at.Item1.GetField(at.Item2, FIELDS));
}

/// <summary>Look-ups of keys that may be missing.</summary>
public static class DictionaryExtension
{
    [ForScripts]
    public static TValue? ValueOrNull<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> map, TKey key) where TKey : notnull =>
        map.GetValueOrDefault(key);

    /// <summary>Returns the value of a key. A missing key first gets a new value.</summary>
    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) where TValue : new() =>
        map.GetOrAdd(key, static _ => new());

    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, Func<TKey, TValue> make) =>
        map.TryGetValue(key, out var value) ? value : map[key] = make(key);
}

/// <summary>Calculates a value on first use and keeps it as long as the object whose method calculated it.</summary>
public static class ValueWhenUse
{
    static readonly ConditionalWeakTable<object, Dictionary<MethodInfo, object?>> Values = [];

    public static T Get<T>(Func<T> getter)
    {
        var ofOwner = Values.GetOrCreateValue(getter.Target ?? typeof(ValueWhenUse));
        if (!ofOwner.TryGetValue(getter.Method, out object? value)) ofOwner[getter.Method] = value = getter();
        return (T)value!;
    }
}
