namespace Town.Server;

/// <summary>Something that goes wrong with one reply.</summary>
public readonly record struct Fault(Fault.Kind What, double Value = 0)
{
    public enum Kind { Drop, Twice, Late, Swap, Refuse, Deny, Garbage, Half, Close }

    /// <summary>The reply never comes.</summary>
    public static Fault Drop => new(Kind.Drop);

    /// <summary>It comes twice.</summary>
    public static Fault Twice => new(Kind.Twice);

    /// <summary>It comes so many seconds later, on the server's clock.</summary>
    public static Fault Late(double seconds) => new(Kind.Late, seconds);

    /// <summary>It comes behind the message that follows it.</summary>
    public static Fault Swap => new(Kind.Swap);

    /// <summary>Nothing is done, and it brings an error code instead.</summary>
    public static Fault Refuse(int code) => new(Kind.Refuse, code);

    /// <summary>It is done, but the reply brings an error code.</summary>
    public static Fault Deny(int code) => new(Kind.Deny, code);

    /// <summary>In its place comes a line that nobody can read.</summary>
    public static Fault Garbage => new(Kind.Garbage);

    /// <summary>The connection ends in the middle of its frame.</summary>
    public static Fault Half => new(Kind.Half);

    /// <summary>The connection ends instead.</summary>
    public static Fault Close => new(Kind.Close);
}

/// <summary>What tests let the server do wrong. Without a word from them, nothing.</summary>
public sealed class Faults
{
    readonly Lock _lock = new();
    readonly List<(string Op, Fault Fault)> _next = [];
    int _held;
    readonly List<(string Path, Func<HttpContext, Task<bool>> Answer)> _http = [];

    /// <summary>What is wrong with all content files, until it is told otherwise.</summary>
    public volatile ContentFault Content;

    /// <summary>What goes wrong with every reply, until it is told otherwise: asked by name.</summary>
    public volatile Func<string, Fault?>? Each;

    /// <summary>All frames are compressed.</summary>
    public volatile bool Compress;

    /// <summary>The next reply of this name, or the next of any with "". Said twice, it counts for two.</summary>
    public void Next(string op, Fault fault)
    {
        lock (_lock) _next.Add((op, fault));
    }

    /// <summary>The next call of the platform service whose path ends like this goes here first,
    /// and no further when the answer is true.</summary>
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

    /// <summary>The next call is answered so many seconds later.</summary>
    public void NextHttpLate(string path, double seconds, TimeProvider clock) => NextHttp(path, async context =>
    {
        await Wait(seconds, clock, context);
        return false;
    });

    /// <summary>Until so many seconds have passed, or the client has gone.</summary>
    internal async Task Wait(double seconds, TimeProvider clock, HttpContext context)
    {
        var over = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var timer = clock.CreateTimer(_ => End(), null, TimeSpan.FromSeconds(seconds), Timeout.InfiniteTimeSpan);
        using var abort = context.RequestAborted.Register(End);
        Interlocked.Increment(ref _held); // from here on the clock may run
        await over.Task;

        // Counted down in the very moment that the clock gets there, not when somebody finds time to go on.
        void End()
        {
            if (over.TrySetResult()) Interlocked.Decrement(ref _held);
        }
    }

    /// <summary>Calls of the platform service that wait for the clock just now.</summary>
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
        int place = list.FindIndex(match);
        if (place < 0) return default;
        var found = list[place];
        list.RemoveAt(place);
        return found;
    }
}
