using System.Collections;
using System.Linq.Expressions;
using System.Reflection;

namespace Town;

/// <summary>A Lua function that the client can call.</summary>
[ClosedToScripts]
sealed class ScriptFunction(LuaEnv owner, int reference)
{
    readonly Dictionary<Type, Delegate> _delegates = [];
    bool _isFailing;

    public LuaEnv Owner => owner;

    public int Reference => reference;

    ~ScriptFunction() => owner.Forget(reference);

    public override string ToString() => owner.PlaceOf(reference);

    public bool IsSame(ScriptFunction other) => owner.AreSame(reference, other.Reference);

    public object?[]? Call(params ReadOnlySpan<object?> arguments) => owner.Call(reference, arguments);

    /// <summary>The function as a delegate of the client. It is the same one each time, so that it can be removed again.</summary>
    public Delegate As(Type type)
    {
        if (_delegates.TryGetValue(type, out var made)) return made;
        var invoke = type.GetMethod("Invoke")!;
        var parameters = invoke.GetParameters().Select(static parameter => Expression.Parameter(parameter.ParameterType)).ToArray();
        var call = Expression.Call(Expression.Constant(this),
            Answer.MakeGenericMethod(invoke.ReturnType == typeof(void) ? typeof(object) : invoke.ReturnType),
            Expression.NewArrayInit(typeof(object), parameters.Select(static parameter => Expression.Convert(parameter, typeof(object)))));
        return _delegates[type] = Expression.Lambda(type, call, parameters).Compile();
    }

    /// <summary>The function as a routine: each call gives the next step, until there is none.</summary>
    public IEnumerator Steps()
    {
        while (Call() is [{ } next, ..]) yield return next;
    }

    static readonly MethodInfo Answer = typeof(ScriptFunction).GetMethod(nameof(AnswerAs), BindingFlags.Instance | BindingFlags.NonPublic)!;

    /// <summary>Answers the client, which must go on if the script fails. The script may itself listen to the log.</summary>
    T AnswerAs<T>(object?[] arguments)
    {
        try
        {
            if (!_isFailing) return ScriptValue.To<T>(Call(arguments) is [var first, ..] ? first : null);
        }
        catch (Exception failure)
        {
            _isFailing = true;
            Log.Error($"the function {this} failed: {failure.Message}");
            _isFailing = false;
        }
        return ScriptValue.To<T>(null);
    }
}
