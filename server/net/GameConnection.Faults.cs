namespace Town.Server;

// What tests want to go wrong with replies.
public sealed partial class GameConnection
{
    /// <summary>Stands in place of a line where a frame breaks off.</summary>
    const string BREAK = "\0";

    /// <summary>A reply that waits until the next one has gone.</summary>
    string? _swapped;

    /// <summary>Does to a reply what a test has asked for. False if nobody wants anything to go wrong.</summary>
    bool Spoil(string op, Func<string> reply)
    {
        var fault = faults.Take(op);
        if (fault is null && _swapped is null && faults.Delay == 0) return false;
        if (fault is { What: Fault.Kind.Slow, Value: var delay })
        {
            Later(delay, () => { lock (world.Lock) SendLines(reply()); });
            return true;
        }
        string line = fault is { What: Fault.Kind.Refuse, Value: var code } ? Line(op, (int)code) : reply();
        switch (fault?.What)
        {
            case Fault.Kind.Drop: break;
            case Fault.Kind.Twice: SendLines(line, line); break;
            case Fault.Kind.Late: Later(fault.Value.Value, () => SendLines(line)); break;
            case Fault.Kind.Swap: _swapped = line; return true;
            case Fault.Kind.Deny: SendLines(Line(op, (int)fault.Value.Value)); break;
            case Fault.Kind.Garbage: SendLines("[\"" + op); break;
            case Fault.Kind.Half: SendLines(line, BREAK); break;
            case Fault.Kind.Close: Close(); break;
            default:
                if (faults.Delay is > 0 and var seconds) Later(seconds, () => SendLines(line));
                else SendLines(line);
                break;
        }
        if (_swapped is not { } before) return true;
        _swapped = null;
        SendLines(before);
        return true;
    }

    void Later(double seconds, Action action)
    {
        ITimer? timer = null;
        timer = world.Clock.CreateTimer(_ =>
        {
            action();
            timer?.Dispose();
        }, null, TimeSpan.FromSeconds(seconds), Timeout.InfiniteTimeSpan);
    }
}
