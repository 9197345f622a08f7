using System.Reflection;

namespace Town.Server;

/// <summary>Compares the record of each request with the method that answers it. Otherwise a misspelt name would only show when a player
/// sends that request.</summary>
public static class RequestCheck
{
    /// <summary>The records of all requests.</summary>
    public static readonly Type[] Records =
        [.. typeof(Request).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(Request)))];

    static readonly Lazy<string[]> Misfits = new(static () =>
        [.. Records.SelectMany(static record => Compare(record, [.. Handlers.Methods[Request.NameOf(record)]]))]);

    /// <summary>Throws if something doesn't fit, with a line for each fault. The server does this when it starts.</summary>
    public static void Run()
    {
        if (Misfits.Value is not []) throw new InvalidOperationException("These requests wouldn't work:\n" + string.Join('\n', Misfits.Value));
    }

    /// <summary>What is wrong with a request, given all methods that answer it.</summary>
    public static IEnumerable<string> Compare(Type record, IReadOnlyList<MethodInfo> methods)
    {
        string name = record.Name;
        if (!name.StartsWith("Req", StringComparison.Ordinal)) yield return $"{name}: its name must begin with \"Req\"";
        if (record.GetFields(BindingFlags.Instance | BindingFlags.Public) is [var field, ..])
            yield return $"{name}: {field.Name} must be in the brackets behind the name, or nothing else is sent";
        if (methods is not [var method])
        {
            yield return methods is []
                ? $"{name}: no static method of the server has [Request<{name}>]"
                : $"{name}: only one of these methods can answer it: {string.Join(", ", methods.Select(Place))}";
            yield break;
        }
        var reply = record.BaseType!.GenericTypeArguments is [var promised] ? promised : typeof(void);
        if (method.ReturnType != reply) yield return $"{name}: {Place(method)} returns {method.ReturnType.Name}, but {reply.Name} is promised";
        foreach (var read in method.GetParameters())
        {
            if (read.ParameterType == typeof(Account) || read.ParameterType == typeof(GameConnection)) continue;
            var sent = record.GetProperty(read.Name!)?.PropertyType;
            if (sent is null) yield return $"{name}: it has no \"{read.Name}\", which {Place(method)} wants";
            else if (!Fits(sent, read.ParameterType))
                yield return $"{name}: \"{read.Name}\" is sent as {sent.Name}, but {Place(method)} reads {read.ParameterType.Name}";
        }
    }

    /// <summary>Whether what is sent can be read. Some ids are sent as numbers, and read as texts.</summary>
    static bool Fits(Type sent, Type read) =>
        sent == read || Nullable.GetUnderlyingType(sent) == read || (sent, read) == (typeof(int), typeof(string))
        || (sent.GenericTypeArguments is [var item] && read.IsArray && Fits(item, read.GetElementType()!));

    static string Place(MethodInfo method) => $"{method.DeclaringType!.Name}.{method.Name}";
}
