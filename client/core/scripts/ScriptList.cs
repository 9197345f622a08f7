using System.Collections;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>The client's lists, as scripts use them: their items begin at 1, and there is nil after the last one. Tuples and whatever else
/// has an order can be read like lists.</summary>
[ClosedToScripts]
static class ScriptList
{
    public static IList Of(object? target) => target switch
    {
        IList list => list,
        ITuple tuple => Enumerable.Range(0, tuple.Length).Select(place => tuple[place]).ToArray(),
        IEnumerable items and not (string or IDictionary) => items.Cast<object?>().ToArray(),
        _ => throw new InvalidOperationException("only lists have numbered items")
    };

    public static object? Get(object? target, long place)
    {
        var list = Of(target);
        return place > 0 && place <= list.Count ? list[(int)place - 1] : null;
    }

    public static object?[] Set(object? target, long place, object? value)
    {
        var list = target as IList ?? throw new InvalidOperationException("only the items of lists can be set");
        list[(int)place - 1] = ScriptValue.To(value, ItemType(list.GetType()));
        return [];
    }

    public static Type ItemType(Type list) =>
        list.GetElementType() ?? (list.GetGenericArguments() is [var item] ? item
            : list.IsAssignableFrom(typeof(object[])) ? typeof(object)
            : throw new InvalidCastException($"{list.Name} isn't a list"));
}
