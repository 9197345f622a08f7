using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town.Server;

/// <summary>
/// Marks a static method that answers a request of the client. It takes the account, and members of the request by their names;
/// it returns the reply's record, or nothing.
/// </summary>
public sealed class RequestAttribute<T>() : RequestAttribute(Request.NameOf(typeof(T))) where T : Request;

/// <summary>Marks a method that answers a request without a record, which the game itself doesn't send.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public class RequestAttribute(string op) : Attribute
{
    public string Op => op;
}

/// <summary>The request cannot be granted: the client gets this error code instead of a reply. The log says which line refused.</summary>
public sealed class RefusedException(int code, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : Exception($"refused with {ErrorCodes.Describe(code)} by {Path.GetFileName(file)}:{line}")
{
    public int Code => code;
}

/// <summary>The request router: finds the method that answers a request. If there is none, the request is
/// refused, with a loud line in the log.</summary>
static class Handlers
{
    /// <summary>The methods that answer each request, by its name: one each, as <see cref="RequestCheck"/> makes sure.</summary>
    public static readonly ILookup<string, MethodInfo> Methods = MethodsWith<RequestAttribute>()
        .ToLookup(static found => found.Attribute.Op, static found => found.Method);

    public static object? Answer(GameConnection connection, string op, JObject body) =>
        Answer(connection.World, connection.Account, connection, op, body);

    /// <param name="connection">Null for a townsperson.</param>
    public static object? Answer(World world, Account? account, GameConnection? connection, string op, JObject body)
    {
        if (Methods[op].SingleOrDefault() is not { } method)
        {
            if (account is null) throw new RefusedException(ErrorCodes.NOT_LOGGED_IN);
            world.Log($"NO METHOD ANSWERS \"{op}\" {Secrets.Hide(body.ToString(Newtonsoft.Json.Formatting.None))}");
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        }
        object?[] values = [.. method.GetParameters().Select(parameter => Value(parameter, world, account, connection, op, body))];
        return method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    /// <summary>All methods with this attribute, sorted by class and name, so that the order is the same in every checkout. It means
    /// nothing: a method that needs another one to come first calls it.</summary>
    public static IEnumerable<(T Attribute, MethodInfo Method)> MethodsWith<T>() where T : Attribute =>
        from type in typeof(Handlers).Assembly.GetTypes().OrderBy(static type => type.FullName, StringComparer.Ordinal)
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .OrderBy(static method => method.Name, StringComparer.Ordinal)
        from attribute in method.GetCustomAttributes<T>()
        select (attribute, method);

    /// <summary>Returns a parameter's value. Refuses if it is missing and has no default: a misspelt name would become 0.</summary>
    static object? Value(ParameterInfo parameter, World world, Account? account, GameConnection? connection, string op, JObject body)
    {
        if (parameter.ParameterType == typeof(Account)) return account ?? throw new RefusedException(ErrorCodes.NOT_LOGGED_IN);
        if (parameter.ParameterType == typeof(GameConnection)) return connection ?? throw new RefusedException(ErrorCodes.NOT_LOGGED_IN);
        if (body[parameter.Name!] is { Type: not JTokenType.Null } given)
        {
            if (!HasOneSpelling(parameter.Name!, given)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
            if (Read(given, parameter.ParameterType) is { } value) return value;
            world.Log($"\"{op}\" was refused because its \"{parameter.Name}\" is no {parameter.ParameterType.Name}");
            throw new RefusedException(ErrorCodes.INCOMPLETE);
        }
        if (parameter.HasDefaultValue) return parameter.DefaultValue;
        if (parameter.ParameterType.IsArray) return Wire.Empty(parameter.ParameterType); // clients leave out empty lists
        world.Log($"\"{op}\" was refused because it has no \"{parameter.Name}\"");
        throw new RefusedException(ErrorCodes.INCOMPLETE);
    }

    /// <summary>Reads a value. Null for words where a number belongs, or lists with holes: they are no fault of the server's.</summary>
    static object? Read(JToken given, Type type)
    {
        try
        {
            object? value = Json.Read(given, type);
            if (value is not null && (value is not Array list || list.Cast<object?>().All(static one => one is not null))) return value;
        }
        catch (Exception failure) when (failure is Newtonsoft.Json.JsonException or OverflowException or FormatException
            or ArgumentException) { }
        return null;
    }

    /// <summary>Whether an id is written in its one proper way: "01" would be another map than "1", and yet the same.</summary>
    static bool HasOneSpelling(string member, JToken given) =>
        !member.EndsWith("Id", StringComparison.Ordinal) || given.Type != JTokenType.String || !int.TryParse((string)given!, out int number)
        || (string)given! == $"{number}";
}
