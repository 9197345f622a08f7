using System.Collections;

namespace Town;

/// <summary>The client's lists, as scripts use them: their items begin at 1, and there is nil after the last one.</summary>
[ClosedToScripts]
static class ScriptList
{
    public static IList Of(object? target) => target as IList ?? throw new InvalidOperationException("only lists have numbered items");

    public static object? Get(object? target, long place) =>
        Of(target) is var list && place > 0 && place <= list.Count ? list[(int)place - 1] : null;

    public static object?[] Set(object? target, long place, object? value)
    {
        var list = Of(target);
        list[(int)place - 1] = ScriptValue.To(value, ItemType(list.GetType()));
        return [];
    }

    /// <summary>Makes an array, or another collection that can be made from one.</summary>
    public static object Make(object?[] items, Type type)
    {
        var itemType = ItemType(type);
        var made = Array.CreateInstance(itemType, items.Length);
        for (int i = 0; i < items.Length; i++) made.SetValue(ScriptValue.To(items[i], itemType), i);
        return type.IsInstanceOfType(made) ? made : Activator.CreateInstance(type, made)!;
    }

    static Type ItemType(Type list) => list.GetElementType() ?? list.GetGenericArguments() switch
    {
        [var item] => item,
        _ => throw new InvalidCastException($"{list.Name} isn't a list")
    };
}
