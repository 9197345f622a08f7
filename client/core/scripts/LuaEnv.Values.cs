/*
 * Moves values between the client and Lua. Push and Value are opposites: simple values are copied,
 * while other objects stay in _objects and Lua gets a userdata with their number. Lua functions
 * become ScriptFunction objects that hold a reference in Lua's registry, and Call uses that
 * reference to run them. All of this needs the lock, except Forget, which only queues a reference
 * for Function to release later.
 */
using System.Runtime.InteropServices;
using KeraLua;

namespace Town;

public sealed partial class LuaEnv
{
    // An object is passed to Lua as a number in a userdata. It is the same userdata as long as a script holds it,
    // so == and table keys work.
    readonly List<object?> _objects = [];
    readonly Stack<int> _free = new();
    /// <summary>
    /// Compares by reference, so two objects that are equal but distinct keep separate numbers.
    /// </summary>
    readonly Dictionary<object, int> _numbers = new(ReferenceEqualityComparer.Instance);

    // A Lua function is the same object as long as the client holds it, so a listener that was added can also be removed.
    readonly Dictionary<nint, WeakReference<ScriptFunction>> _functions = [];
    /// <summary>
    /// A finalizer must not touch Lua, so references wait here until Function next runs under the
    /// lock.
    /// </summary>
    readonly System.Collections.Concurrent.ConcurrentQueue<int> _unused = new();

    /// <summary>The results of a function; null if it does nothing any more.</summary>
    internal object?[]? Call(int function, ReadOnlySpan<object?> arguments)
    {
        lock (_one)
        {
            if (_isClosed) return null;
            int top = _lua.GetTop();
            _lua.CheckStack(arguments.Length + 4);
            _lua.RawGetInteger(LuaRegistry.Index, function);
            foreach (object? argument in arguments) Push(argument);
            Run(arguments.Length, -1);
            // With a top of 3 before the call and 5 after it, there are two results, at 4 and 5.
            object?[] results = _lua.GetTop() == top ? [] : new object?[_lua.GetTop() - top];
            try { for (int i = 0; i < results.Length; i++) results[i] = Value(top + 1 + i); }
            finally
            {
                // Needed also when a result can't be converted, or its values would stay on the
                // stack. Closing comes last, because Dispose may have been called during this run
                // and the results had to be read first.
                _lua.SetTop(top);
                CloseIfOver();
            }
            return results;
        }
    }

    /// <summary>The script and line where a function begins.</summary>
    internal string PlaceOf(int function)
    {
        lock (_one)
        {
            if (_isClosed) return "a script";
            var about = new LuaDebug();
            _lua.RawGetInteger(LuaRegistry.Index, function);
            _lua.GetInfo(">S", ref about);
            return $"{about.ShortSource}:{about.LineDefined}";
        }
    }

    /// <summary>Whether two functions can't differ: they begin at the same place, and all variables from outside are the same.</summary>
    internal bool AreSame(int one, int other)
    {
        lock (_one)
        {
            if (PlaceOf(one) != PlaceOf(other)) return false;
            _lua.RawGetInteger(LuaRegistry.Index, one);
            _lua.RawGetInteger(LuaRegistry.Index, other);
            // Compares the variables themselves, not their values: two closures with a counter of
            // their own differ even if both stand at 0. The loop ends at the first difference or
            // after the last variable, where the id is 0.
            int variable = 1;
            while (_lua.UpValueId(-1, variable) is not 0 and var id && id == _lua.UpValueId(-2, variable)) variable++;
            bool areSame = _lua.UpValueId(-1, variable) == 0;
            _lua.Pop(2);
            return areSame;
        }
    }

    /// <summary>Called by the finalizer of a function, on its own thread.</summary>
    internal void Forget(int function) => _unused.Enqueue(function);

    void Push(object? value)
    {
        switch (value)
        {
            case null: _lua.PushNil(); break;
            case bool flag: _lua.PushBoolean(flag); break;
            case string text: _lua.PushString(text); break;
            case float or double or decimal: _lua.PushNumber(Convert.ToDouble(value)); break;
            // Keeps the bits instead of failing on large numbers: ulong.MaxValue arrives as -1.
            case ulong number: _lua.PushInteger(unchecked((long)number)); break;
            case sbyte or byte or short or ushort or int or uint or long or Enum: _lua.PushInteger(Convert.ToInt64(value)); break;
            case ScriptFunction function when function.Owner == this: _lua.RawGetInteger(LuaRegistry.Index, function.Reference); break;
            default: PushObject(value); break;
        }
    }

    void PushObject(object value)
    {
        _lua.RawGetInteger(LuaRegistry.Index, _knownObjects);
        // A value type is boxed anew each time, so its reference would never be found again.
        bool lasts = !value.GetType().IsValueType;
        if (lasts && _numbers.TryGetValue(value, out int number))
        {
            // The table is weak, so Lua may have dropped the userdata before its number was freed.
            // Then the object gets a new number.
            if (_lua.RawGetInteger(-1, number) == LuaType.UserData)
            {
                _lua.Remove(-2);
                return;
            }
            _lua.Pop(1);
        }
        if (!_free.TryPop(out number))
        {
            number = _objects.Count;
            _objects.Add(null);
        }
        _objects[number] = value;
        if (lasts) _numbers[value] = number;
        Marshal.WriteInt32(_lua.NewUserData(sizeof(int)), number);
        _lua.RawGetInteger(LuaRegistry.Index, _objectTable);
        _lua.SetMetaTable(-2);
        _lua.PushCopy(-1);
        _lua.RawSetInteger(-3, number);
        _lua.Remove(-2);
    }

    void Free(int number)
    {
        // Without this check a number freed twice would be handed to two objects.
        if (_objects[number] is not { } value) return;
        _objects[number] = null;
        _free.Push(number);
        // If an object had number 3 and was pushed again as 7, freeing 3 must leave the entry for
        // 7 alone.
        if (_numbers.TryGetValue(value, out int now) && now == number) _numbers.Remove(value);
    }

    /// <param name="depth">In how many tables the value is.</param>
    object? Value(int index, int depth = 0) => _lua.Type(index) switch
    {
        LuaType.Boolean => _lua.ToBoolean(index),
        LuaType.String => _lua.ToString(index, callMetamethod: false),
        LuaType.Number when _lua.IsInteger(index) => _lua.ToInteger(index),
        LuaType.Number => _lua.ToNumber(index),
        LuaType.Function => Function(index),
        LuaType.UserData => _objects[NumberOf(index)],
        LuaType.Table => Table(index, depth + 1),
        _ => null
    };

    ScriptTable Table(int index, int depth)
    {
        const int DEEPEST = 10;
        // The outermost table has depth 1, so ten levels pass and the eleventh fails, before
        // endless recursion could overflow the stack.
        if (depth > DEEPEST) throw new LuaException("a table contains itself, or too many others");
        var values = new Dictionary<object, object?>();
        _lua.CheckStack(4);
        // The index must count from the bottom, as the pushes would shift a relative one. Popping
        // only the value leaves the key that Next needs to go on.
        for (_lua.PushNil(); _lua.Next(index); _lua.Pop(1))
            if (Value(_lua.GetTop() - 1, depth) is { } key) values[key] = Value(_lua.GetTop(), depth);
        return new(values, _lua.RawLen(index));
    }

    int NumberOf(int index) => Marshal.ReadInt32(_lua.ToUserData(index));

    ScriptFunction Function(int index)
    {
        while (_unused.TryDequeue(out int unused)) _lua.Unref(LuaRegistry.Index, unused);
        nint address = _lua.ToPointer(index);
        if (_functions.TryGetValue(address, out var known) && known.TryGetTarget(out var function)) return function;
        // Ref pops what it stores, so it gets a copy and the caller's stack stays as it was.
        _lua.PushCopy(index);
        function = new(this, _lua.Ref(LuaRegistry.Index));
        _functions[address] = new(function);
        return function;
    }
}
