using System.Reflection;
using Newtonsoft.Json.Serialization;
using Town.Server;

namespace Town.Tests;

/// <summary>What players own is found again by the names of its parts and their fields, and can only be read if their types still fit.
/// <c>kept.txt</c> lists them all.</summary>
public sealed class KeptTests
{
    static readonly Json.FieldsOnly Contracts = new();

    [Fact]
    public void Nobody_loses_what_is_saved_under_a_name_that_was_changed()
    {
        Type[] parts = [.. Parts().Distinct()];
        Assert.All(parts, static part => Assert.True(part.IsDefined(typeof(KeptAttribute)), $"{part} needs a name: [Kept(\"...\")]"));
        Assert.Distinct(parts.Select(NameOf));

        string list = Path.Combine(TestContent.Packed, "..", "tests", "net", "kept.txt");
        string[] known = File.ReadAllLines(list),
            now = [.. parts.SelectMany(static part => FieldsOf(part, NameOf(part), [])).Order(StringComparer.Ordinal)],
            lost = [.. known.Except(now)], added = [.. now.Except(known)];
        Assert.True(lost is [], $"Players lose these. If they may, delete them from kept.txt:\n{string.Join('\n', lost)}");
        if (Environment.GetEnvironmentVariable("KEEP") is not null) File.WriteAllLines(list, now);
        else Assert.True(added is [], $"These are new. KEEP=1 ./test Kept adds them to kept.txt:\n{string.Join('\n', added)}");
    }

    static string NameOf(Type part) => part.GetCustomAttribute<KeptAttribute>()!.Name;

    /// <summary>All classes that the server saves: those with which it calls a method "Get".</summary>
    static IEnumerable<Type> Parts()
    {
        const int FIRST = 0x2B000001; // of the generic methods that a program calls, each with its types
        for (int call = FIRST; ; call++)
        {
            MethodBase? method = null;
            try { method = typeof(World).Module.ResolveMethod(call); }
            catch (ArgumentOutOfRangeException) { yield break; }
            catch (Exception open) when (open is ArgumentException or BadImageFormatException) { } // called by another generic method
            if (method is { Name: "Get", DeclaringType.Namespace: "Town.Server" }) yield return method.GetGenericArguments()[0];
        }
    }

    /// <summary>Everything that is saved of a record, as a path of names with the type at its end. Lists are marked with [], dictionaries
    /// with the type of their keys.</summary>
    static IEnumerable<string> FieldsOf(Type type, string path, Type[] around) => Contracts.ResolveContract(type) switch
    {
        JsonArrayContract list => FieldsOf(list.CollectionItemType!, $"{path}[]", around),
        JsonDictionaryContract book => FieldsOf(book.DictionaryValueType!, $"{path}[{Type.GetTypeCode(book.DictionaryKeyType)}]", around),
        JsonObjectContract record when !around.Contains(type) =>
            record.Properties.SelectMany(field => FieldsOf(field.PropertyType!, $"{path}.{field.PropertyName}", [.. around, type])),
        _ => [$"{path}: {Type.GetTypeCode(type)}"]
    };
}
