using System.Collections.Concurrent;
using System.Reflection;

namespace Town;

/// <summary>The static members of a class, as an object for scripts.</summary>
[ClosedToScripts]
sealed record StaticSide(Type Type);

/// <summary>
/// What scripts can reach: the classes of client, engine and data, private members and extensions included, and the collections, tasks,
/// messages, progress reports and memory streams that these hand out. No reflection, no files but those of the content, no other programs.
/// </summary>
[ClosedToScripts]
static class ScriptTypes
{
    const string POINTS = "System.Numerics", MESSAGES = "Newtonsoft.Json.Linq";
    const BindingFlags Everything = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static readonly Assembly[] Open = [typeof(StartUp).Assembly, typeof(Json).Assembly, typeof(Node).Assembly];
    static readonly Type[] Shut = [typeof(Folders), typeof(Preferences), typeof(Bundle)];

    /// <summary>Classes that count as if they were marked <see cref="OnlyPatchedAttribute"/>. <see cref="Delegate"/> can make an action of
    /// any method, even of one that scripts mustn't call.</summary>
    static readonly Type[] Uncalled = [typeof(VideoPlayer), typeof(Browser), typeof(Clipboard), typeof(Delegate)];

    static readonly ConcurrentDictionary<(Type, string), MemberInfo[]> Members = new();

    public static Type Named(string name) =>
        Open.Select(assembly => assembly.GetType(name)).FirstOrDefault(static type => type is not null && IsOpen(type))
        ?? (name.StartsWith(POINTS + ".", StringComparison.Ordinal) ? typeof(Vector2).Assembly.GetType(name) : null)
        ?? throw new TypeLoadException($"there is no class '{name}'");

    /// <summary>One method by name; "Name(Int32,String)" chooses among several. If the class inherits it, it's replaced for objects of that
    /// class only, otherwise for every object.</summary>
    public static (MethodBase Method, Type For) Method(Type type, string name)
    {
        string plain = name.Split('(', '[')[0];
        var at = type;
        var found = In(at);
        while (found is [] && at.BaseType is { } parent) found = In(at = parent);
        return found switch
        {
            [var one] => (one, at == type || (one.IsStatic && !ScriptExtensions.IsOne(one)) ? typeof(object) : type),
            [] => throw new MissingMethodException($"{type} has no method '{name}'"),
            _ => throw new AmbiguousMatchException($"'{name}' is ambiguous, choose one: "
                + string.Join(" or ", found.Select(method => name.Contains('(') ? InFull(method) : Signature(method))))
        };

        MethodBase[] In(Type one)
        {
            if (one.IsGenericType) one = one.GetGenericTypeDefinition();
            IEnumerable<MemberInfo> members = one.GetMember(plain, Everything | BindingFlags.DeclaredOnly);
            if (!members.Any()) members = ScriptExtensions.Of(one, plain);
            return [.. members.OfType<MethodBase>()
                .Where(method => !name.Contains('(') || Signature(method) == name || InFull(method) == name)];
        }
    }

    public static object Create(Type type, object?[] given)
    {
        if (type.IsValueType && given is []) return Activator.CreateInstance(type)!;
        var constructors = type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        var constructor = Choose(constructors, given)
            ?? throw new MissingMethodException($"{type} has no constructor with {given.Length} parameters");
        return constructor.Invoke(Arguments(constructor, given));
    }

    /// <summary>Returns whether the member is a method, and its value if it isn't.</summary>
    public static object?[] Get(object? target, string name)
    {
        var (self, type) = Side(target);
        object?[] found = Find(type, name) switch
        {
            [FieldInfo field, ..] => [false, field.GetValue(self)],
            [PropertyInfo property, ..] => [false, property.GetValue(self)],
            [_, ..] => [true],
            [] when Find(type, "get_" + name).Length > 0 => [false, .. Call(target, "get_" + name, [])],
            [] => throw new MissingMemberException($"{type.Name} has no '{name}'")
        };
        return found is not [_, Delegate] || !IsOnlyPatched(type) ? found
            : throw new InvalidOperationException($"{type.Name}.{name} can be replaced, but not called");
    }

    /// <summary>Calls back what the client has handed to a script.</summary>
    public static object?[] Invoke(object? target, object?[] given)
    {
        if (target is not Delegate action) throw new InvalidOperationException($"{target?.GetType().Name} can't be called");
        var method = action.GetType().GetMethod(nameof(Action.Invoke))!;
        object?[] arguments = Arguments(method, given);
        return Results(method, method.Invoke(action, arguments), arguments);
    }

    public static object?[] Set(object? target, string name, object? value)
    {
        var (self, type) = Side(target);
        var found = Find(type, name);
        if (found is [FieldInfo field, ..]) field.SetValue(self, ScriptValue.To(value, field.FieldType));
        else if (found is [PropertyInfo property, ..]) property.SetValue(self, ScriptValue.To(value, property.PropertyType));
        else if (found is [] && Find(type, "set_" + name).Length > 0) Call(target, "set_" + name, [value]);
        else throw new MissingFieldException($"{type.Name}.{name} isn't a field or property");
        return [];
    }

    public static object?[] Call(object? target, string name, object?[] given)
    {
        var (self, type) = Side(target);
        int count = given.Length;
        var methods = Find(type, name).OfType<MethodInfo>().ToArray();
        object?[] before = self is not null && methods is [var first, ..] && ScriptExtensions.IsOne(first) ? [self] : [];
        var method = Choose(methods, [.. before, .. given]);
        if (method is null) // perhaps it's a generic one, with its types before the other arguments
        {
            Type[] types = [.. given.TakeWhile(static one => one is StaticSide).Select(static one => ((StaticSide)one!).Type)];
            given = given[types.Length..];
            method = Choose(methods.Where(one => one.IsGenericMethodDefinition && one.GetGenericArguments().Length == types.Length)
                .Select(one => one.MakeGenericMethod(types)), [.. before, .. given]);
        }
        given = [.. before, .. given];
        if (method is null)
            throw new MissingMethodException($"{type.Name} has no method '{name}' with {count} parameters");
        if (!method.IsDefined(typeof(OpenToScriptsAttribute)) && (IsOnlyPatched(method) || IsOnlyPatched(method.DeclaringType)))
            throw new InvalidOperationException($"{type.Name}.{name} can be replaced, but not called");
        object?[] arguments = Arguments(method, given);
        return Results(method, method.Invoke(self, arguments), arguments);
    }

    /// <summary>The method that can be called with these values. If there are several, those whose types fit come first, and then
    /// those with the fewest parameters.</summary>
    static T? Choose<T>(IEnumerable<T> methods, object?[] given) where T : MethodBase
    {
        return methods.Where(Takes).MinBy(one => (!Fits(one), one.GetParameters().Length));

        bool Takes(T one) =>
            !one.ContainsGenericParameters && one.GetParameters() is var all && all.Length >= given.Length
            && all.Skip(given.Length).All(IsOptional);

        bool Fits(T one) =>
            one.GetParameters().Zip(given).All(static pair => ScriptValue.Fits(pair.Second, TypeOf(pair.First)));
    }

    static bool IsOptional(ParameterInfo parameter) => parameter.HasDefaultValue || parameter.IsOut || IsOpenEnded(parameter);

    /// <summary>Whether C# code can give it any number of values. Scripts give it a list, or nothing.</summary>
    static bool IsOpenEnded(ParameterInfo parameter) => parameter.IsDefined(typeof(ParamArrayAttribute));

    /// <summary>All arguments of a method. Those that weren't given have their default values.</summary>
    public static object?[] Arguments(MethodBase method, ReadOnlySpan<object?> given)
    {
        var parameters = method.GetParameters();
        object?[] arguments = new object?[parameters.Length];
        for (int i = 0; i < arguments.Length; i++)
            arguments[i] = ScriptValue.To(i < given.Length ? given[i] : Default(parameters[i]), TypeOf(parameters[i]));
        return arguments;

        static object? Default(ParameterInfo parameter) =>
            parameter.HasDefaultValue ? parameter.DefaultValue : IsOpenEnded(parameter) ? Array.Empty<object>() : null;
    }

    public static Type TypeOf(ParameterInfo parameter) =>
        parameter.ParameterType is { IsByRef: true } type ? type.GetElementType()! : parameter.ParameterType;

    /// <summary>The result, if there is one, followed by the new values of ref and out arguments.</summary>
    public static object?[] Results(MethodBase method, object? result, ReadOnlySpan<object?> arguments)
    {
        var results = new List<object?>();
        if (method is MethodInfo { ReturnType: var type } && type != typeof(void)) results.Add(result);
        foreach (var parameter in method.GetParameters())
            if (IsChanged(parameter)) results.Add(arguments[parameter.Position]);
        return [.. results];
    }

    public static bool IsChanged(ParameterInfo parameter) => parameter.ParameterType.IsByRef && !parameter.IsIn;

    public static bool IsOpen(Type type) =>
        Open.Contains(type.Assembly) && !Shut.Contains(type) && !type.IsDefined(typeof(ClosedToScriptsAttribute))
        && (type.DeclaringType is null || IsOpen(type.DeclaringType));

    static bool IsOnlyPatched(MemberInfo? member) =>
        member is not null && (member.IsDefined(typeof(OnlyPatchedAttribute)) || Uncalled.Contains(member));

    static (object? Self, Type Type) Side(object? target)
    {
        if (target is StaticSide side) return (null, side.Type);
        var type = target?.GetType() ?? throw new ArgumentNullException(nameof(target), "the object is nil");
        return IsOpen(type) || target is Task or IProgress<float> or MemoryStream
                || type.Namespace is "System.Collections.Generic" or POINTS or MESSAGES
            ? (target, type)
            : throw new InvalidOperationException($"{type} is closed to scripts");
    }

    /// <summary>All members of a name, private ones included: those of the class itself first, then those of its bases. If there are none,
    /// its extensions.</summary>
    static MemberInfo[] Find(Type type, string name) => Members.GetOrAdd((type, name), static key =>
    {
        var found = new List<MemberInfo>();
        for (var at = key.Item1; at is not null; at = at.BaseType)
            found.AddRange(at.GetMember(key.Item2, Everything | BindingFlags.DeclaredOnly));
        // Some members are implemented for an interface only.
        if (found.Count == 0) found.AddRange(key.Item1.GetInterfaces().SelectMany(type => type.GetMember(key.Item2)));
        if (found.Count == 0)
            for (var at = key.Item1; at is not null; at = at.BaseType) found.AddRange(ScriptExtensions.Of(at, key.Item2));
        return [.. found];
    });

    static string Signature(MethodBase method) =>
        $"{method.Name}({string.Join(",", method.GetParameters().Select(static parameter => parameter.ParameterType.Name))})";

    /// <summary>The signature with all that its types consist of: some overloads differ only in what is in a list.</summary>
    static string InFull(MethodBase method) => $"{method}".Split(' ', 2)[1];
}
