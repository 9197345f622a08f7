using System.Reflection;
using System.Reflection.Emit;
using Newtonsoft.Json;

namespace Town.Tests;

/// <summary>Finds columns of tables that no code reads, or that no row fills. <c>free-columns.txt</c> names those that are allowed, and
/// why.</summary>
public sealed class ColumnTests
{
    static readonly Assembly[] Readers = [typeof(QMConfig).Assembly, typeof(ZOZire).Assembly, typeof(Server.World).Assembly];

    [Fact]
    public void Every_column_is_read_by_somebody_and_used_by_a_row()
    {
        var read = Readers.SelectMany(static one => one.GetTypes()).SelectMany(FieldsReadBy).ToHashSet();
        var (all, used) = (new HashSet<(Type, string)>(), new HashSet<(Type, string)>());
        foreach (var record in typeof(TableAttribute).Assembly.GetTypes())
        {
            if (record.GetCustomAttribute<TableAttribute>() is not { } table) continue;
            string file = Path.Combine(TestContent.Packed, "Template", $"{table.Name}.json");
            var rows = File.Exists(file)
                ? Json.Parse(File.ReadAllText(file)).Properties().Select(static row => row.Value).OfType<JObject>().ToArray()
                : [];
            foreach (var column in record.GetFields(BindingFlags.Public | BindingFlags.Instance))
            {
                if (column.Name is "id" or "name") continue; // for people who read the table
                string name = column.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? column.Name;
                all.Add(KeyOf(column));
                if (Array.Exists(rows, row => row[name] is { } value && $"{value}" is not ("" or "0" or "[]" or "False")))
                    used.Add(KeyOf(column));
            }
        }
        var free = all.Where(column => !read.Contains(column) || !used.Contains(column))
            .Select(static column => $"{column.Item1.Name}.{column.Item2}");
        string[] lost = [.. free.Except(Compiled.NamedIn("tables/free-columns.txt")).Order()];
        Assert.True(lost is [], $"Nobody reads these, or no row has them. Use them, or name them as free:\n{string.Join('\n', lost)}");
    }

    /// <summary>Identifies a column. One that several tables share counts once.</summary>
    static (Type, string) KeyOf(FieldInfo column) => (column.DeclaringType!, column.Name);

    static IEnumerable<(Type, string)> FieldsReadBy(Type type) =>
        from method in Compiled.MethodsOf(type)
        from field in Compiled.UsedBy(method, OpCodes.Ldfld, OpCodes.Ldflda).OfType<FieldInfo>()
        select KeyOf(field);
}
