using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Town;

/// <summary>Converts what a script gives (texts, integers, fractions, functions, lists) into the types that the client expects.</summary>
[ClosedToScripts]
static class ScriptValue
{
    static readonly ConcurrentDictionary<Type, Func<object?, Task>> Tasks = new();

    public static T To<T>(object? value) => typeof(T) != typeof(object) && value is T fits ? fits : (T)To(value, typeof(T))!;

    public static object? To(object? value, Type type)
    {
        if (type == typeof(object) && AsUsual(value) is { } usual) return usual;
        if (type.IsInstanceOfType(value) || type.ContainsGenericParameters) return value;
        if (type == typeof(byte[]) && value is string text) return Encoding.UTF8.GetBytes(text);
        if (type == typeof(Type)) return (value as StaticSide)?.Type;
        if (type == typeof(Task)) return Task.CompletedTask;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Task<>)) return Tasks.GetOrAdd(type, MakeTask)(value);
        if (value is null) return type.IsValueType && type != typeof(void) ? Activator.CreateInstance(type) : null;
        if (value is ScriptFunction function) return typeof(Delegate).IsAssignableFrom(type) ? function.As(type)
            : type == typeof(IEnumerator) ? function.Steps()
            : throw new InvalidCastException($"a function can't be turned into a {type.Name}");
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (value is ScriptTable table) return table.To(type);
        return type.IsEnum ? Enum.ToObject(type, value) : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
    }

    /// <summary>A number or table of a script in the form that the client uses, where anything may be given, as with events.</summary>
    static object? AsUsual(object? value) => value switch
    {
        long whole and >= int.MinValue and <= int.MaxValue => (int)whole,
        double fraction => (float)fraction,
        ScriptTable table => table.To(typeof(object)),
        _ => null
    };

    /// <summary>Whether a value is of the kind that a type expects. Many others can be converted, such as a text into a number.</summary>
    public static bool Fits(object? value, Type type) => type.IsInstanceOfType(value) || value switch
    {
        null => !type.IsValueType || Nullable.GetUnderlyingType(type) is not null,
        long => Type.GetTypeCode(Nullable.GetUnderlyingType(type) ?? type) is >= TypeCode.SByte and <= TypeCode.Decimal,
        double => Type.GetTypeCode(Nullable.GetUnderlyingType(type) ?? type) is >= TypeCode.Single and <= TypeCode.Decimal,
        ScriptFunction => typeof(Delegate).IsAssignableFrom(type) || type == typeof(IEnumerator),
        ScriptTable table => table.Fits(type),
        StaticSide => type == typeof(Type),
        _ => false
    };

    static Func<object?, Task> MakeTask(Type type) =>
        typeof(ScriptValue).GetMethod(nameof(TaskOf), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type.GetGenericArguments()).CreateDelegate<Func<object?, Task>>();

    /// <summary>Makes a task of a value. A plain value gives a task that is already done.</summary>
    static Task<T> TaskOf<T>(object? value)
    {
        return value is Task<object?> other ? Later(other) : Task.FromResult(To<T>(value));

        static async Task<T> Later(Task<object?> other) => To<T>(await other);
    }
}
