namespace Town;

/// <summary>The one connection to the game server: requests and their replies, pushes, and the server's clock.</summary>
public sealed partial class ModuleNet : ModuleBase
{
    /// <summary>Gets the body of a reply or push. For a request, null means that it failed.</summary>
    public delegate void ObjCallback(JObject? body);

    /// <summary>Sent with true when the first request begins to wait, and with false when nothing waits any more.</summary>
    public const string EVENT_NET_WAITING = "EVENT_NET_WAITING";

    /// <summary>Sent when the connection breaks, or when the server signs the player out: then with the argument "logout".</summary>
    public const string EVENT_NET_FAILED = "EVENT_NET_FAILED";

    /// <summary>Sent when the server refuses a request, with the body of its reply.</summary>
    public const string EVENT_PROTO_ERROR = "EVENT_PROTO_ERROR";

    /// <summary>The server's clock in Unix seconds; 0 until its first reply.</summary>
    public double sysTime;

    /// <summary>How far the server's wall clock is behind Unix time, in minutes and in seconds.</summary>
    public int timeZoneOffset, timeZoneOffsetSecond;

    /// <summary>Whether further messages wait, because an earlier answer is still being processed and they are newer.</summary>
    public bool isHeld;

    double _lastUpdateTime;

    public override void OnDestroy()
    {
        _destroyed = true; // callbacks of requests that fail now must not connect again
        Disconnect();
        _objCbs.Clear();
        base.OnDestroy();
    }

    public override void OnUpdate()
    {
        double now = Clock.RealSeconds;
        if (sysTime > 0 && _lastUpdateTime > 0) sysTime += now - _lastUpdateTime;
        _lastUpdateTime = now;

        for (int i = 0; i < QMConfig.NET_PKG_PRE_FRAME && !isHeld && _TakeReceived() is { } ary; i++) _Dispatch(ary, now);

        // Received messages go first: the awaited reply may be among them, or the reason why the connection ends.
        bool isOver = _HaveException();
        if (!_HasReceived() && (isOver || _TimedOut(now))) _HandleError();
    }
}
