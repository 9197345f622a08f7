using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Town;

/// <summary>Replaces a method by a Lua function. If that fails, the error is logged and the method has its own body again.</summary>
[ClosedToScripts]
sealed class ScriptPatch : Patch
{
    static readonly ConcurrentDictionary<MethodBase, ScriptPatch> Made = new();
    static readonly ConcurrentDictionary<MethodInfo, DynamicMethod> Callers = new();

    readonly MethodBase _method;
    readonly ParameterInfo[] _changed;
    ScriptFunction? _replacement;

    ScriptPatch(MethodBase method) => (_method, _changed) = (method, [.. method.GetParameters().Where(ScriptTypes.IsChanged)]);

    protected override bool IsOn => _replacement is not null;

    public static ScriptPatch Of(MethodBase method) => Made.GetOrAdd(method, static method =>
    {
        var patch = new ScriptPatch(method);
        Slot(method).SetValue(null, patch);
        return patch;
    });

    public void Install(ScriptFunction replacement) => _replacement = replacement;

    public void TakeOff() => _replacement = null;

    // ---- instead of the method

    public override R Call<R>(object? self, object?[] args) => ScriptValue.To<R>(Run(self, args));

    public override void Call(object? self, object?[] args) => Run(self, args);

    public override T Argument<T>(object?[] args, int index) => ScriptValue.To<T>(args[index]);

    object? Run(object? self, object?[] args)
    {
        object?[] results;
        try
        {
            results = _replacement is not { } replacement ? Body(self, args)
                : _method.IsStatic ? replacement.Call(args)
                : replacement.Call([self, .. args]);
        }
        catch (LuaException failure)
        {
            TakeOff();
            Log.Error($"the patch of {_method.DeclaringType}.{_method.Name} failed and is off now: {failure.Message}");
            results = Body(self, args);
        }
        int first = _method is MethodInfo { ReturnType: var type } && type != typeof(void) ? 1 : 0;
        for (int i = 0; i < _changed.Length; i++) args[_changed[i].Position] = results.ElementAtOrDefault(first + i);
        return first == 1 ? results.ElementAtOrDefault(0) : null;
    }

    // ---- the method's own body

    /// <param name="given">The arguments, after the object itself unless the method is static.</param>
    public object?[] Original(ReadOnlySpan<object?> given) => _method.IsStatic ? Body(null, given) : Body(given[0], given[1..]);

    object?[] Body(object? self, ReadOnlySpan<object?> given)
    {
        var method = _method.DeclaringType!.ContainsGenericParameters ? Closed(self!.GetType()) : _method;
        object?[] arguments = ScriptTypes.Arguments(method, given);
        if (method is not MethodInfo { IsVirtual: true } virtually)
            return ScriptTypes.Results(method, CallThrough(() => method.Invoke(self, arguments)), arguments);
        var caller = Callers.GetOrAdd(virtually, Exactly);
        object?[] all = [self, .. arguments];
        return ScriptTypes.Results(method, CallThrough(() => caller.Invoke(null, all)), all.AsSpan(1));
    }

    /// <summary>The method of a generic class, in the form that the object's class has.</summary>
    MethodBase Closed(Type type)
    {
        while (!type.IsGenericType || type.GetGenericTypeDefinition() != _method.DeclaringType) type = type.BaseType!;
        return MethodBase.GetMethodFromHandle(_method.MethodHandle, type.TypeHandle)!;
    }

    /// <summary>Makes a caller for exactly this method, not for an override of it.</summary>
    static DynamicMethod Exactly(MethodInfo method)
    {
        Type[] parameters = [method.DeclaringType!, .. method.GetParameters().Select(static parameter => parameter.ParameterType)];
        var caller = new DynamicMethod(method.Name, method.ReturnType, parameters, method.DeclaringType!, skipVisibility: true);
        var il = caller.GetILGenerator();
        for (int i = 0; i < parameters.Length; i++) il.Emit(OpCodes.Ldarg, i);
        il.Emit(OpCodes.Call, method);
        il.Emit(OpCodes.Ret);
        return caller;
    }

    /// <summary>The field that holds the patch. It is the first thing that the woven method loads.</summary>
    static FieldInfo Slot(MethodBase method)
    {
        const byte LoadStaticField = 0x7E, FieldTable = 4, JumpIfNull = 0x2C, JumpFarIfNull = 0x39;
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i < code.Length - 5; i++)
            if (code[i] == LoadStaticField && code[i + 4] == FieldTable && code[i + 5] is JumpIfNull or JumpFarIfNull
                    && method.Module.ResolveField(BitConverter.ToInt32(code, i + 1), method.DeclaringType!.GetGenericArguments(),
                        null) is { DeclaringType.Name: "PatchSlots" } slot)
                return slot;
        throw new NotSupportedException($"{method.DeclaringType}.{method.Name} can't be patched");
    }
}
