using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;

namespace Town;

/// <summary>Names the table whose rows a record holds. What a row leaves out keeps the record's default.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>The tables of the game's rules. Each is read when it is first asked for, and everybody shares its rows.</summary>
/// <param name="textsOf">The texts of a table by its name: its file, then those that replace or add rows. Empty ones don't count.</param>
/// <param name="warn">Called for settings that make no sense.</param>
public sealed partial class Tables(Func<string, IEnumerable<string>> textsOf, Action<string> warn)
{
    readonly Dictionary<Type, object> _rows = [], _sorted = [];
    readonly Dictionary<object, object> _groups = new(ReferenceEqualityComparer.Instance);

    /// <param name="key">A text or a number.</param>
    public T? Row<T>(object? key) where T : class => key is null ? null : Load<T>()?.GetValueOrDefault(TextOf(key));

    /// <summary>The row whose key is made of two numbers: <paramref name="whole"/> x <paramref name="per"/> +
    /// <paramref name="part"/>.</summary>
    public T? Part<T>(object? whole, int part, int per) where T : class =>
        long.TryParse($"{whole}", out long number) ? Row<T>(number * per + part) : null;

    /// <summary>All rows by key, in the order of the file.</summary>
    public IReadOnlyDictionary<string, T> Rows<T>() where T : class => Load<T>() ?? [];

    /// <summary>All rows in the order of their keys: 2 before 10, numbers before words.</summary>
    public T[] Sorted<T>() where T : class
    {
        if (_sorted.TryGetValue(typeof(T), out object? known)) return (T[])known;
        if (Load<T>() is not { } rows) return [];
        T[] sorted = [.. rows.OrderBy(static row => Order(row.Key)).Select(static row => row.Value)];
        _sorted[typeof(T)] = sorted;
        return sorted;
    }

    /// <summary>
    /// The rows that share a key, in the order of the file unless told otherwise. They are grouped once for each place that calls this,
    /// so the functions must be static.
    /// </summary>
    /// <param name="keyOf">Null leaves the row out.</param>
    public RowGroups<T> Group<T>(Func<T, object?> keyOf, Func<T, IComparable>? orderBy = null) where T : class
    {
        if (_groups.TryGetValue(keyOf, out object? known)) return (RowGroups<T>)known;
        if (Load<T>() is not { } rows) return RowGroups<T>.None;
        var groups = new RowGroups<T>(orderBy is null ? rows.Values : rows.Values.OrderBy(orderBy), keyOf);
        _groups[keyOf] = groups;
        return groups;
    }

    /// <summary>The row whose list contains this id; if there are several, the last one in the order of keys. The function must be static,
    /// as for <see cref="Group{T}"/>.</summary>
    public T? Owner<T>(object? id, Func<T, string[]> idsOf) where T : class
    {
        if (id is null) return null;
        if (!_groups.TryGetValue(idsOf, out object? known))
        {
            var owners = new Dictionary<string, T>();
            foreach (var row in Sorted<T>())
                foreach (string member in idsOf(row)) owners[member] = row;
            if (owners.Count == 0) return null;
            _groups[idsOf] = known = owners;
        }
        return ((Dictionary<string, T>)known).GetValueOrDefault(TextOf(id));
    }

    /// <summary>Sorts ids as <see cref="Sorted{T}"/> does.</summary>
    public static (bool IsWord, int Number, string Word) Order(string id) =>
        int.TryParse(id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? (false, number, "") : (true, 0, id);

    internal static string TextOf(object key) => key as string ?? Convert.ToString(key, CultureInfo.InvariantCulture)!;

    /// <summary>Null while there is no file: one may still be on its way.</summary>
    Dictionary<string, T>? Load<T>() where T : class
    {
        if (_rows.TryGetValue(typeof(T), out object? known)) return (Dictionary<string, T>)known;
        string name = typeof(T).GetCustomAttribute<TableAttribute>()!.Name;
        Dictionary<string, T>? rows = null;
        foreach (string text in textsOf(name))
        {
            if (text == "") continue;
            var read = Read<T>(name, text);
            if (rows is null) rows = read;
            else foreach (var (key, row) in read) rows[key] = row;
        }
        if (rows is not null) _rows[typeof(T)] = rows;
        return rows;
    }

    static Dictionary<string, T> Read<T>(string name, string text)
    {
        try { return Json.Read<Dictionary<string, T>>(text) ?? []; }
        catch (Exception failure) when (failure is JsonException or FormatException)
        {
            throw new JsonSerializationException($"table {name}: {failure.Message}", failure);
        }
    }
}

/// <summary>Rows by something that several of them share.</summary>
public sealed class RowGroups<T>
{
    readonly Dictionary<string, T[]> _groups;

    internal RowGroups(IEnumerable<T> rows, Func<T, object?> keyOf) =>
        _groups = rows.Where(row => keyOf(row) is not null).GroupBy(row => Tables.TextOf(keyOf(row)!))
            .ToDictionary(static group => group.Key, static group => group.ToArray());

    internal static RowGroups<T> None { get; } = new([], static _ => null);

    /// <summary>Null when no row has this key.</summary>
    public T[]? this[object? key] => key is null ? null : _groups.GetValueOrDefault(Tables.TextOf(key));

    /// <summary>The keys in the order in which they first occur.</summary>
    public IEnumerable<string> Keys => _groups.Keys;
}
