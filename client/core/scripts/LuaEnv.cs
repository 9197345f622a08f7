namespace Town;

/// <summary>Runs scripts that replace methods of the client, and takes them back.</summary>
public sealed class LuaEnv(Func<string, byte[]> modules) : IDisposable
{
    public void DoString(string script) => _ = modules;

    public void Dispose() { }

    /// <summary>The file of a module "a.b" is Lua/a/b.lua; the one in the update folder wins.</summary>
    public static byte[] ReadModule(string name) => [];
}
