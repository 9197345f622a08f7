using System.Reflection;
using System.Text;
using KeraLua;

namespace Town;

/// <summary>A script has failed; the text says where.</summary>
[ClosedToScripts]
public sealed class LuaException(string message) : Exception(message);

/// <summary>
/// A Lua sandbox: runs scripts that replace methods of the client, and can undo all of that. Scripts get only the harmless
/// libraries of Lua, and only those parts of the client that <see cref="ScriptTypes"/> opens to them. "prelude.lua" is the
/// side of this that runs in Lua.
/// </summary>
[ClosedToScripts]
public sealed partial class LuaEnv : IDisposable
{
    /// <summary>Patched methods may be called on any thread, but only one at a time may use Lua. The client's own code runs without this
    /// lock, also when a script has called it: it may wait for another thread, which may need Lua.</summary>
    readonly Lock _one = new();
    readonly Func<string, byte[]> _modules;
    readonly LuaFunction _host;
    readonly int _objectTable, _knownObjects;
    readonly Lua _main = new(openLibs: false) { Encoding = Encoding.UTF8 };
    readonly ThreadLocal<Lua?> _stacks = new();
    int _running;
    bool _isClosed;

    /// <param name="modules">The text of a module by its name; empty when there is none.</param>
    public LuaEnv(Func<string, byte[]> modules)
    {
        (_modules, _host) = (modules, Host);
        _stacks.Value = _main;
        _lua.OpenBasicLibrary();
        _lua.OpenTableLibrary();
        _lua.OpenStringLibrary();
        _lua.OpenMathLibrary();
        _lua.OpenCoroutineLibrary();
        _lua.OpenUTF8Library();
        _lua.SetTop(0);

        _lua.NewTable();
        _lua.NewTable();
        _lua.PushString("v"); // weak: objects that no script holds any more can be freed
        _lua.SetField(-2, "__mode");
        _lua.SetMetaTable(-2);
        _knownObjects = _lua.Ref(LuaRegistry.Index);

        Load(Prelude(), "=prelude");
        _lua.PushCFunction(_host);
        _lua.NewTable();
        _lua.PushCopy(-1);
        _objectTable = _lua.Ref(LuaRegistry.Index);
        Run(arguments: 2, results: 0);
    }

    /// <summary>Lua's stack on this thread.</summary>
    Lua _lua => _stacks.Value ??= NewStack();

    Lua NewStack()
    {
        var stack = _main.NewThread();
        _main.Ref(LuaRegistry.Index); // or Lua would free it
        return stack;
    }

    public void DoString(string script, string name = "script")
    {
        lock (_one)
        {
            Load(Encoding.UTF8.GetBytes(script), "=" + name);
            Run(arguments: 0, results: 0);
            CloseIfOver();
        }
    }

    /// <summary>Gives every method back its own body. Functions that the client still holds do nothing from now on.</summary>
    public void Dispose()
    {
        lock (_one)
        {
            if (_isClosed) return;
            Restore();
            _isClosed = true;
            CloseIfOver();
        }
    }

    /// <summary>Reads a module: "a.b" is the file Lua/a/b.lua. The one in the update folder is preferred if its
    /// publisher has signed it.</summary>
    public static byte[] ReadModule(string name)
    {
        if (name.Split('.').Any(static part => part == "" || !part.All(static c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-')))
            return [];
        string path = $"Lua/{name.Replace('.', '/')}.lua";
        byte[] script = FileManager.Instance.ReadAllBytesByFullPath(FileManager.Instance.GetWriteablePath() + "Update/" + path);
        return script.Length > 0 && ScriptSignature.Holds(script, path)
            ? script
            : FileManager.Instance.ReadAllBytesByFullPath(FileManager.Instance.GetReadOnlyPath() + path);
    }

    /// <summary>Closes Lua after <see cref="Dispose"/>. A script that restarts the client still runs to its end before that.</summary>
    void CloseIfOver()
    {
        if (_isClosed && _running == 0) _main.Close();
    }

    /// <summary>Calls a function on Lua's stack with the arguments above it, and leaves its results there.</summary>
    void Run(int arguments, int results)
    {
        _running++;
        var status = _lua.PCall(arguments, results, 0);
        _running--;
        if (status == LuaStatus.OK) return;
        string problem = _lua.ToString(-1);
        _lua.Pop(1);
        CloseIfOver();
        throw new LuaException(problem);
    }

    void Load(byte[] script, string name)
    {
        if (_lua.LoadBuffer(script, name, "t") == LuaStatus.OK) return;
        string problem = _lua.ToString(-1);
        _lua.Pop(1);
        throw new LuaException(problem);
    }

    static byte[] Prelude()
    {
        using var text = Assembly.GetExecutingAssembly().GetManifestResourceStream("prelude.lua")!;
        byte[] bytes = new byte[text.Length];
        text.ReadExactly(bytes);
        return bytes;
    }
}
