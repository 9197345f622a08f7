using System.Collections;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>A table that a script has given. What becomes of it depends on what the client expects there.</summary>
/// <param name="length">How many items it has as a list, from 1 on.</param>
[ClosedToScripts]
sealed class ScriptTable(Dictionary<object, object?> values, int length)
{
    IEnumerable<object?> Items => Enumerable.Range(1, length).Select(place => values.GetValueOrDefault((long)place));

    /// <summary>Whether the type is a collection that can hold these items. Texts and numbers can be turned into each other.</summary>
    public bool Fits(Type type) => typeof(ITuple).IsAssignableFrom(type) || (typeof(IEnumerable).IsAssignableFrom(type)
        && type != typeof(string) && (type.GetGenericArguments() is not [var kind] || typeof(IConvertible).IsAssignableFrom(kind)
            || Items.All(item => ScriptValue.Fits(item, kind))));

    /// <summary>Makes a dictionary, a tuple, an array or another collection that can be made from one.</summary>
    public object To(Type type)
    {
        if (type == typeof(object)) type = length == 0 && values.Count > 0 ? typeof(Dictionary<string, object>) : typeof(object[]);
        var kinds = type.GetGenericArguments();
        if (typeof(ITuple).IsAssignableFrom(type)) return Activator.CreateInstance(type, [.. Items.Zip(kinds, ScriptValue.To)])!;
        if (kinds.Length == 2 && typeof(IEnumerable).IsAssignableFrom(type)) return Book(type, kinds[0], kinds[1]);

        var kind = ScriptList.ItemType(type);
        var list = Array.CreateInstance(kind, length);
        int count = 0;
        foreach (object? item in Items) list.SetValue(ScriptValue.To(item, kind), count++);
        return type.IsInstanceOfType(list) ? list : Activator.CreateInstance(type, list)!;
    }

    IDictionary Book(Type type, Type key, Type value)
    {
        var book = (IDictionary)Activator.CreateInstance(type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(key, value) : type)!;
        foreach (var one in values) book[ScriptValue.To(one.Key, key)!] = ScriptValue.To(one.Value, value);
        return book;
    }
}
