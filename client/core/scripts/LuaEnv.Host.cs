/*
 * Carries out what scripts ask of the client. Host takes a request from Lua's stack, turns its
 * arguments into client values, lets Do carry it out, and leaves true with the results, or false
 * with a message. It gives up the lock on Lua only around Do, where the client's own code runs.
 * Install and Restore take the lock again for the list of patches.
 */
using System.Reflection;
using System.Text;
using System.Text.Unicode;
using KeraLua;

namespace Town;

public sealed partial class LuaEnv
{
    /// <summary>
    /// A patch's index is the number that scripts know it by, so nothing is ever removed, not even
    /// by Restore.
    /// </summary>
    readonly List<ScriptPatch> _patches = [];

    /// <summary>
    /// Receives every request of a script. Failures are returned as a value and raised by the prelude:
    /// an exception must never pass through Lua.
    /// </summary>
    int Host(nint state)
    {
        var caller = _stacks.Value;
        _stacks.Value = Lua.FromIntPtr(state); // a coroutine has a stack of its own
        try
        {
            string operation = _lua.ToString(1, callMetamethod: false);
            if (operation == "free")
            {
                // Done while the lock is still held, because it changes the same lists as
                // PushObject.
                Free(NumberOf(2));
                _lua.PushBoolean(true);
                return 1;
            }
            object?[] arguments = new object?[_lua.GetTop() - 1];
            for (int i = 0; i < arguments.Length; i++) arguments[i] = Value(i + 2);
            object?[] results;
            // Call and DoString enter the lock once, so one Exit really frees it for other
            // threads. It must be taken back even after a failure: the answer needs Lua's stack,
            // and the caller will leave the lock itself.
            _one.Exit();
            try { results = Do(operation, arguments); }
            finally { _one.Enter(); }
            _lua.SetTop(0);
            _lua.CheckStack(results.Length + 4);
            _lua.PushBoolean(true);
            foreach (object? result in results)
                if (result is byte[] copy && arguments is [MemoryStream, ..] && Utf8.IsValid(copy)) _lua.PushBuffer(copy); // a file's text
                else Push(result);
            return results.Length + 1;
        }
        catch (Exception failure)
        {
            _lua.SetTop(0);
            _lua.PushBoolean(false);
            // Reflection wraps what a called method throws, so the script is told the inner
            // message.
            _lua.PushString(Place() + (failure is TargetInvocationException { InnerException: { } inner } ? inner : failure).Message);
            return 2;
        }
        finally { _stacks.Value = caller; }
    }

    /// <summary>The script and line that a request comes from.</summary>
    string Place()
    {
        string place = "prelude:";
        for (int level = 1; place.StartsWith("prelude:", StringComparison.Ordinal); level++)
        {
            // Level 1 is whoever called Host. After "prelude:30: " the loop looks one level
            // further up and may find "quest:12: ". Beyond the last level Where gives an empty
            // text, which ends the loop, too.
            _lua.Where(level);
            place = _lua.ToString(-1);
            _lua.Pop(1);
        }
        return place;
    }

    /// <summary>
    /// Arms for a whole number as key must stand before those of the same name that need a text.
    /// Whatever throws here reaches the script as a failed request.
    /// </summary>
    object?[] Do(string operation, object?[] given) => operation switch
    {
        "module" => [_modules(Name(given)) is { Length: > 0 } script
            ? Encoding.UTF8.GetString(script)
            : throw new FileNotFoundException($"there is no module '{given[0]}'")],
        "patch" => Install(ScriptTypes.Method(Class(given), Name(given, 1)), Need<ScriptFunction>(given, 2, "a function")),
        "original" => _patches[(int)(long)given[0]!].Original(given.AsSpan(1)),
        "restore" => Restore(),
        "new" => [ScriptTypes.Create(Class(given), given[1..])],
        "static" => [new StaticSide(Class(given))],
        "after" => [After(Need<Task>(given, 0, "a task"), Need<ScriptFunction>(given, 1, "a function"))],
        "count" => [ScriptList.Of(given[0]).Count],
        "get" when given[1] is long place => [false, ScriptList.Get(given[0], place)],
        "get" => ScriptTypes.Get(given[0], Name(given, 1)),
        "set" when given[1] is long place => ScriptList.Set(given[0], place, given[2]),
        "set" => ScriptTypes.Set(given[0], Name(given, 1), given[2]),
        "call" => ScriptTypes.Call(given[0], Name(given, 1), given[2..]),
        "invoke" => ScriptTypes.Invoke(given[0], given[1..]),
        "equal" => [Equals(given[0], given[1])],
        "text" => [given[0] is byte[] text ? Encoding.UTF8.GetString(text) : $"{given[0]}"],
        "print" => Print(given),
        _ => throw new NotSupportedException(operation)
    };

    static T Need<T>(object?[] given, int place, string what) =>
        given.ElementAtOrDefault(place) is T fits ? fits : throw new ArgumentException($"argument {place + 1} isn't {what}");

    static string Name(object?[] given, int place = 0) => Need<string>(given, place, "a name");

    static Type Class(object?[] given) => ScriptTypes.Named(Name(given));

    /// <summary>Returns the number of the patch, and the function that has replaced the method before, if there is one.</summary>
    object?[] Install((MethodBase Method, Type For) place, ScriptFunction replacement)
    {
        var patch = ScriptPatch.Of(place.Method);
        lock (_one)
        {
            // Host has given up the lock, so Dispose may have come first. Checking and adding
            // under one lock means that no patch is installed after Dispose has restored the
            // methods.
            ObjectDisposedException.ThrowIf(_isClosed, this);
            var before = patch.Install(place.For, replacement);
            _patches.Add(patch);
            return [_patches.Count - 1, before];
        }
    }

    object?[] Restore()
    {
        lock (_one)
            foreach (var patch in _patches) patch.TakeOff();
        return [];
    }

    static object?[] Print(object?[] values)
    {
        Log.Info(string.Join("\t", values));
        return [];
    }

    /// <summary>Returns a task whose result the script works out once the other task is done. If the script fails or is gone by then, the
    /// other's result stands.</summary>
    static async Task<object?> After(Task task, ScriptFunction then)
    {
        await task;
        object? result = task.GetType().GetProperty(nameof(Task<object>.Result))?.GetValue(task);
        // Null leaves the task's result as it is. A function that returns nothing gives an empty
        // array instead, which makes the result null.
        try { return then.Call(result) is { } results ? results.FirstOrDefault() : result; }
        catch (LuaException failure)
        {
            Log.Error($"{then} failed after a task: {failure.Message}");
            return result;
        }
    }
}
