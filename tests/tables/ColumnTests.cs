/*
 * Holds the columns of the table records against the code that reads them and the packed rows that
 * fill them. The column test gathers keys of declaring type and name from reflection, from the
 * bytecode of three assemblies and from the JSON files; a column without a reader or a value must
 * be named in free-columns.txt. The settings test compares the keys in ModuleConfig with the names
 * that GameSettings asks for.
 */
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
        var all = new HashSet<(Type, string)>();
        var used = new HashSet<(Type, string)>();
        foreach (var record in typeof(TableAttribute).Assembly.GetTypes())
        {
            if (record.GetCustomAttribute<TableAttribute>() is not { } table) continue;
            string file = Path.Combine(TestContent.Packed, "Template", $"{table.Name}.json");
            // A table without a packed file counts as having no rows, so its columns are unused
            // unless another table fills the same inherited column.
            var rows = File.Exists(file)
                ? Json.Parse(File.ReadAllText(file)).Properties().Select(static row => row.Value).OfType<JObject>().ToArray()
                : [];
            foreach (var column in record.GetFields(BindingFlags.Public | BindingFlags.Instance))
            {
                if (column.Name is "id" or "name") continue; // for people who read the table
                string name = column.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? column.Name;
                all.Add(KeyOf(column));
                // Defaults don't count as use: a column whose rows hold only 0, false, an empty
                // text or an empty list is still unused.
                if (Array.Exists(rows, row => row[name] is { } value && $"{value}" is not ("" or "0" or "[]" or "False")))
                    used.Add(KeyOf(column));
            }
        }
        var free = all.Where(column => !read.Contains(column) || !used.Contains(column))
            .Select(static column => $"{column.Item1.Name}.{column.Item2}");
        // A line such as "Row: a b: reason" frees Row.a and Row.b; what follows the second ": " is
        // ignored.
        var named = from line in File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "tables", "free-columns.txt"))
                    where line is not ("" or ['#', ..])
                    let words = line.Split(": ")
                    from column in words[1].Split(' ')
                    select $"{words[0]}.{column}";
        string[] lost = [.. free.Except(named).Order()];
        Assert.True(lost is [], $"Nobody reads these, or no row has them. Use them, or name them as free:\n{string.Join('\n', lost)}");
    }

    [Fact]
    public void Every_setting_in_the_tables_has_a_property()
    {
        var known = new HashSet<string>();
        // The lookup notes the name and has no value for it, so reading the properties below
        // reveals the keys they depend on.
        var settings = new GameSettings(name =>
        {
            known.Add(name);
            return null;
        });
        foreach (var property in typeof(GameSettings).GetProperties()) property.GetValue(settings);
        string rows = File.ReadAllText(Path.Combine(TestContent.Packed, "Template", "ModuleConfig.json"));
        Assert.DoesNotContain(Json.Read<Dictionary<string, TplModuleConfig>>(rows)!.Values.Select(static row => $"{row.realKey}"),
            name => !known.Contains(name) && !name.StartsWith("finance.item") && !name.StartsWith("story.voice."));
    }

    /// <summary>Identifies a column. One that several tables share counts once.</summary>
    static (Type, string) KeyOf(FieldInfo column) => (column.DeclaringType!, column.Name);

    static IEnumerable<(Type, string)> FieldsReadBy(Type type)
    {
        const BindingFlags OWN = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.DeclaredOnly;
        foreach (var method in type.GetMethods(OWN).Concat<MethodBase>(type.GetConstructors(OWN)))
        {
            byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            // Tries each byte as the start of an instruction instead of decoding them in turn: one
            // byte of opcode, then a four-byte token, hence the end at Length - 4. The token's top
            // byte is its metadata table, 0x04 for a field and 0x0A for a member reference, which
            // may also be a method.
            for (int i = 0; i < code.Length - 4; i++)
                if ((code[i] == OpCodes.Ldfld.Value || code[i] == OpCodes.Ldflda.Value) && BitConverter.ToInt32(code, i + 1) is var token
                        && token >> 24 is 0x04 or 0x0A && Resolve(method, token) is { } field)
                    yield return KeyOf(field);
        }
    }

    /// <summary>
    /// Gives null for a token that is no field. The generic arguments are needed for tokens that
    /// depend on type parameters.
    /// </summary>
    static FieldInfo? Resolve(MethodBase method, int token)
    {
        try
        {
            return method.Module.ResolveMember(token, method.DeclaringType!.GetGenericArguments(),
                method.IsGenericMethod ? method.GetGenericArguments() : []) as FieldInfo;
        }
        // These bytes only look like a field access.
        catch (Exception failure) when (failure is ArgumentException or BadImageFormatException or TypeLoadException
            or MissingMemberException) { return null; }
    }
}
