using System.Reflection;

namespace Town;

/// <summary>Marks a record that the server sends by itself, and names the message that brings it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class PushedAttribute(string op) : Attribute
{
    public string Op => op;

    /// <summary>Whether the record is the member "data" of the message, instead of the whole message.</summary>
    public bool InData { get; init; }

    /// <summary>Whether only those members are sent that differ from a new record's.</summary>
    public bool Partial { get; init; }

    /// <summary>Finds out how a record is sent. Throws if it isn't marked, or not with this name: nobody would hear of it.</summary>
    /// <param name="op">Only needed if the record has several names.</param>
    public static PushedAttribute Of<T>(string? op = null) =>
        typeof(T).GetCustomAttributes<PushedAttribute>().Where(mark => op is null || mark.Op == op).ToArray() switch
        {
            [var mark] => mark,
            [] => throw new InvalidOperationException($"{typeof(T).Name} isn't marked with [Pushed(\"{op ?? "name"}\")]"),
            _ => throw new InvalidOperationException($"{typeof(T).Name} has several names: say which one")
        };
}
