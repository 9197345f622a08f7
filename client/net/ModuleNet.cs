namespace Town;

/// <summary>The one connection to the game server.</summary>
public sealed partial class ModuleNet : ModuleBase
{
    /// <summary>Gets the body of a push.</summary>
    public delegate void ObjCallback(JObject body);

    /// <summary>The server's clock in Unix seconds; 0 until its first reply.</summary>
    public double sysTime;

    /// <summary>The server's wall clock is this far behind Unix time.</summary>
    public int timeZoneOffset, timeZoneOffsetSecond;

    public void RegistHandler(string op, ObjCallback callback) { }

    public void RemoveHandler(string op, ObjCallback callback) { }

    /// <summary>Sends a request named by its field "op" and waits for its reply; null when it failed.</summary>
    /// <param name="skipErr">The caller looks at "err" itself and gets such replies too.</param>
    public Task<JObject?> SendAsync(object body, bool skipErr = false) => Task.FromResult<JObject?>(null);
}
