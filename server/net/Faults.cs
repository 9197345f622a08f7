namespace Town.Server;

/// <summary>Something that goes wrong with one reply.</summary>
public readonly record struct Fault(Fault.Kind What, double Value = 0)
{
    public enum Kind { Drop, Twice, Late, Swap, Refuse, Garbage, Half, Close }

    /// <summary>The reply never comes.</summary>
    public static Fault Drop => new(Kind.Drop);

    /// <summary>It comes twice.</summary>
    public static Fault Twice => new(Kind.Twice);

    /// <summary>It comes so many seconds later, on the server's clock.</summary>
    public static Fault Late(double seconds) => new(Kind.Late, seconds);

    /// <summary>It comes behind the message that follows it.</summary>
    public static Fault Swap => new(Kind.Swap);

    /// <summary>It brings an error code instead.</summary>
    public static Fault Refuse(int code) => new(Kind.Refuse, code);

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
    readonly List<(string Path, Func<HttpContext, Task> Answer)> _http = [];

    /// <summary>All frames are compressed.</summary>
    public volatile bool Compress;

    /// <summary>The next reply of this name, or the next of any with "". Said twice, it counts for two.</summary>
    public void Next(string op, Fault fault)
    {
        lock (_lock) _next.Add((op, fault));
    }

    /// <summary>The next call of the platform service whose path ends like this gets this answer.</summary>
    public void NextHttp(string path, Func<HttpContext, Task> answer)
    {
        lock (_lock) _http.Add((path, answer));
    }

    /// <summary>The next call fails with an HTTP status.</summary>
    public void NextHttp(string path, int status) => NextHttp(path, context =>
    {
        context.Response.StatusCode = status;
        return Task.CompletedTask;
    });

    internal Fault? Take(string op)
    {
        lock (_lock) return Take(_next, entry => entry.Op == "" || entry.Op == op) is { Op: not null } found ? found.Fault : null;
    }

    internal Func<HttpContext, Task>? TakeHttp(string path)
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
