namespace Town.Server;

/// <summary>Something that goes wrong with one reply.</summary>
public readonly record struct Fault(Fault.Kind What, double Value = 0)
{
    public enum Kind { Drop, Twice, Late, Slow, Swap, Refuse, Deny, Garbage, Half, Close }

    /// <summary>The reply never comes.</summary>
    public static Fault Drop => new(Kind.Drop);

    /// <summary>The reply comes twice.</summary>
    public static Fault Twice => new(Kind.Twice);

    /// <summary>The reply comes some seconds later, by the server's clock.</summary>
    public static Fault Late(double seconds) => new(Kind.Late, seconds);

    /// <summary>The request itself arrives some seconds later, so that all the news that it brings is late, too.</summary>
    public static Fault Slow(double seconds) => new(Kind.Slow, seconds);

    /// <summary>The reply comes after the message that should follow it.</summary>
    public static Fault Swap => new(Kind.Swap);

    /// <summary>The request isn't carried out, and the reply brings an error code.</summary>
    public static Fault Refuse(int code) => new(Kind.Refuse, code);

    /// <summary>The request is carried out, but the reply brings an error code.</summary>
    public static Fault Deny(int code) => new(Kind.Deny, code);

    /// <summary>A line that nobody can read comes instead of the reply.</summary>
    public static Fault Garbage => new(Kind.Garbage);

    /// <summary>The connection ends in the middle of the reply.</summary>
    public static Fault Half => new(Kind.Half);

    /// <summary>The connection ends instead of a reply.</summary>
    public static Fault Close => new(Kind.Close);
}

/// <summary>Fault injection: what the server does wrong on purpose, for tests. Unless they ask for something, nothing.</summary>
public sealed class Faults
{
    readonly Lock _lock = new();
    readonly List<(string Op, Fault Fault)> _next = [];
    int _held;
    readonly List<(string Path, Func<HttpContext, Task<bool>> Answer)> _http = [];

    /// <summary>What goes wrong with all content files, until this is changed.</summary>
    public volatile ContentFault Content;

    /// <summary>Says for the name of each reply what goes wrong with it, until this is changed.</summary>
    public volatile Func<string, Fault?>? Each;

    /// <summary>By how many seconds every reply is late.</summary>
    public volatile int Delay;

    /// <summary>Whether all frames are compressed.</summary>
    public volatile bool Compress;

    /// <summary>Lets the next reply of this name go wrong, or the next of any name with "". Two calls count for two replies.</summary>
    public void Next(string op, Fault fault)
    {
        lock (_lock) _next.Add((op, fault));
    }

    /// <summary>The next call of the platform service whose path ends like this goes to <paramref name="answer"/> first,
    /// and no further if that returns true.</summary>
    public void NextHttp(string path, Func<HttpContext, Task<bool>> answer)
    {
        lock (_lock) _http.Add((path, answer));
    }

    /// <summary>The next call fails with an HTTP status.</summary>
    public void NextHttp(string path, int status) => NextHttp(path, context =>
    {
        context.Response.StatusCode = status;
        return Task.FromResult(true);
    });

    /// <summary>The next call is answered with this text.</summary>
    public void NextHttp(string path, string text) => NextHttp(path, async context =>
    {
        await context.Response.WriteAsync(text);
        return true;
    });

    /// <summary>The next call is answered some seconds later.</summary>
    public void NextHttpLate(string path, double seconds, TimeProvider clock) => NextHttp(path, async context =>
    {
        await Wait(seconds, clock, context);
        return false;
    });

    /// <summary>Waits until the seconds have passed, or the client has gone.</summary>
    internal async Task Wait(double seconds, TimeProvider clock, HttpContext context)
    {
        var over = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var timer = clock.CreateTimer(_ => End(), null, TimeSpan.FromSeconds(seconds), Timeout.InfiniteTimeSpan);
        using var abort = context.RequestAborted.Register(End);
        Interlocked.Increment(ref _held); // from here on the clock may run
        await over.Task;

        // Counted down at the very moment that the clock gets there, not when the waiting task finds time to go on.
        void End()
        {
            if (over.TrySetResult()) Interlocked.Decrement(ref _held);
        }
    }

    /// <summary>How many calls of the platform service are waiting for the clock now.</summary>
    public int Held => Volatile.Read(ref _held);

    internal Fault? Take(string op)
    {
        lock (_lock)
            return Take(_next, entry => entry.Op == "" || entry.Op == op) is { Op: not null } found ? found.Fault : Each?.Invoke(op);
    }

    internal Func<HttpContext, Task<bool>>? TakeHttp(string path)
    {
        lock (_lock) return Take(_http, entry => path.EndsWith(entry.Path, StringComparison.Ordinal)).Answer;
    }

    static T? Take<T>(List<T> list, Predicate<T> match)
    {
        int index = list.FindIndex(match);
        if (index < 0) return default;
        var found = list[index];
        list.RemoveAt(index);
        return found;
    }
}
