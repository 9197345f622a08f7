using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.ExceptionServices;

namespace Town;

/// <summary>Replaces a method by Lua functions. One that fails is taken off, and the error is logged.</summary>
[ClosedToScripts]
sealed class ScriptPatch : Patch
{
    static readonly ConcurrentDictionary<MethodBase, ScriptPatch> Made = new();
    static readonly ConcurrentDictionary<MethodInfo, DynamicMethod> Callers = new();

    readonly MethodBase _method;
    readonly ParameterInfo[] _changed;

    readonly bool _isExtension;

    /// <summary>The latest call of a replaced method on this thread that isn't over.</summary>
    [ThreadStatic] static Calling? _now;

    /// <summary>By the class whose objects they are for.</summary>
    Dictionary<Type, Replacement> _replacements = [];

    ScriptPatch(MethodBase method)
    {
        _method = method;
        _changed = [.. method.GetParameters().Where(ScriptTypes.IsChanged)];
        _isExtension = ScriptExtensions.IsOne(method);
    }

    protected override bool IsOn => _replacements.Count > 0;

    public static ScriptPatch Of(MethodBase method) => Made.GetOrAdd(method, static method =>
    {
        var patch = new ScriptPatch(method);
        Slot(method).SetValue(null, patch);
        return patch;
    });

    /// <summary>Returns the function that objects of this class have had so far. One that is installed again only replaces
    /// itself.</summary>
    public ScriptFunction? Install(Type type, ScriptFunction function)
    {
        var before = InPlace(type);
        if (before?.Function.IsSame(function) == true) before = before.Before;
        _replacements = new(_replacements) { [type] = new(function, before) };
        return before?.Function;
    }

    public void TakeOff() => _replacements = [];

    /// <summary>Puts the function from before back in the place of one that has failed.</summary>
    void TakeOff(Replacement failed) => _replacements = new(
        from one in _replacements
        let now = one.Value == failed ? failed.Before : one.Value
        where now is not null
        select KeyValuePair.Create(one.Key, now));

    // ---- instead of the method

    public override void Call(object? self, object?[] args) => Call<object>(self, args);

    public override T Argument<T>(object?[] args, int index) => ScriptValue.To<T>(args[index]);

    public override R Call<R>(object? self, object?[] args)
    {
        var before = _now;
        _now = new(this, TakeTypes(), args);
        try { return Answer<R>(self, args, _now); }
        finally { _now = before; }
    }

    R Answer<R>(object? self, object?[] args, Calling call)
    {
        if (InPlace((_isExtension ? args.FirstOrDefault() : self)?.GetType()) is { } replacement)
            try
            {
                if (replacement.Function.Call(_method.IsStatic ? args : [self, .. args]) is { } results)
                    return ReadResults<R>(results is [] && call.Results is { } own ? own : results, args); // "return" is easily forgotten
            }
            catch (Exception failure)
            {
                if (call.Failure is null || !failure.Message.EndsWith(call.Failure.Message, StringComparison.Ordinal))
                {
                    TakeOff(replacement);
                    Log.Error($"the patch of {_method.DeclaringType}.{_method.Name} in {replacement.Function} failed and is off now: "
                        + failure.Message);
                }
            }
        if (call.Failure is not null) ExceptionDispatchInfo.Throw(call.Failure);
        return ReadResults<R>(call.Results ?? Body(self, args), args);
    }

    /// <summary>What is in place for objects of a class. That of its own class goes before those of the bases.</summary>
    Replacement? InPlace(Type? type)
    {
        for (type ??= typeof(object); type is not null; type = type.BaseType)
            if (_replacements.TryGetValue(type, out var found)) return found;
        return null;
    }

    R ReadResults<R>(object?[] results, object?[] args)
    {
        int first = _method is MethodInfo { ReturnType: var type } && type != typeof(void) ? 1 : 0;
        var result = ScriptValue.To<R>(first == 1 ? results.ElementAtOrDefault(0) : null);
        for (int i = 0; i < _changed.Length; i++)
            args[_changed[i].Position] = ScriptValue.To(results.ElementAtOrDefault(first + i), ScriptTypes.TypeOf(_changed[i]));
        return result;
    }

    // ---- the method's own body

    /// <param name="given">The arguments, after the object itself unless the method is static.</param>
    public object?[] Original(ReadOnlySpan<object?> given) =>
        _method.IsStatic ? Body(null, given)
        : given is [{ } self, .. var arguments] ? Body(self, arguments)
        : throw new ArgumentException($"{_method.Name} needs its object first");

    object?[] Body(object? self, ReadOnlySpan<object?> given)
    {
        var call = _now is { } now && now.Patch == this ? now : new(this, [], []);
        var method = _method;
        var types = call.Types;
        if (method.DeclaringType is { ContainsGenericParameters: true } holder)
        {
            int count = self is null ? holder.GetGenericArguments().Length : 0; // an object knows them itself
            method = Closed(self?.GetType() ?? holder.MakeGenericType(types[..count]));
            types = types[count..];
        }
        if (method is MethodInfo { IsGenericMethodDefinition: true } generic) method = generic.MakeGenericMethod(types);
        object?[] arguments = ScriptTypes.Arguments(method, given), before = [.. arguments];
        try { return call.Results = ScriptTypes.Results(method, Invoke(method, self, arguments), arguments); }
        catch (Exception failure) when (before.SequenceEqual(ScriptTypes.Arguments(method, call.Arguments)))
        {
            call.Failure = failure;
            throw;
        }
    }

    object? Invoke(MethodBase method, object? self, object?[] arguments)
    {
        if (method is not MethodInfo { IsVirtual: true } virtually) return CallThrough(() => Run(method, self, arguments));
        object?[] all = [self, .. arguments];
        object? result = CallThrough(() => Run(Callers.GetOrAdd(virtually, Exactly), null, all));
        all.AsSpan(1).CopyTo(arguments);
        return result;

        static object? Run(MethodBase method, object? self, object?[] arguments) =>
            method.Invoke(self, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    /// <summary>The method of a generic class, in the form that a class of certain types has.</summary>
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

    sealed record Replacement(ScriptFunction Function, Replacement? Before);

    /// <summary>A call of the method, as the client makes it.</summary>
    /// <param name="Types">Those for which a generic method, or a static one of a generic class, is called.</param>
    sealed record Calling(ScriptPatch Patch, Type[] Types, object?[] Arguments)
    {
        /// <summary>What the method's own body has returned, if the replacement has called it. It doesn't run a second time if the
        /// replacement fails after that.</summary>
        public object?[]? Results { get; set; }

        /// <summary>What the body has thrown. That's the business of the client, not the fault of the replacement.</summary>
        public Exception? Failure { get; set; }
    }
}
