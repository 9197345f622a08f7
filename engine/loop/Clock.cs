namespace Town.Engine;

/// <summary>
/// All time of the game. Frame times come from the loop; real time comes from <see cref="Source"/>, which a test replaces
/// to let days pass in a second.
/// </summary>
public static class Clock
{
    public const float FixedDelta = 0.02f;
    public const float LongestFrame = 0.1f;

    static readonly PriorityQueue<(TaskCompletionSource Done, CancellationTokenRegistration Cancelling), (double, long)> Delays = new();
    static TimeProvider _source = TimeProvider.System;
    static long _start = TimeProvider.System.GetTimestamp(), _delays;
    static double _lastReal;
    static float? _step;

    public static TimeProvider Source
    {
        get => _source;
        set => (_source, _start, _lastReal) = (value, value.GetTimestamp(), 0);
    }

    /// <summary>
    /// While it is set, exactly this many seconds pass in each frame, however long it takes to draw: motion can then be looked at
    /// frame by frame. Real time passes in the same way, and carries on from there afterwards.
    /// </summary>
    public static float? Step
    {
        get => _step;
        set
        {
            if (_step is null) _lastReal = RealSeconds;
            else _start = Source.GetTimestamp() - (long)(_lastReal * Source.TimestampFrequency);
            _step = value;
        }
    }

    /// <summary>Seconds that pass in this frame: never more than <see cref="LongestFrame"/>, however long the last one took.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real seconds since the last frame, however many.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Game seconds at the beginning of this frame.</summary>
    public static double Time { get; private set; }

    /// <summary>Game seconds at the last fixed step.</summary>
    public static double FixedTime { get; internal set; }

    public static int Frame { get; private set; }

    /// <summary>Real seconds since the start, right now.</summary>
    public static double RealSeconds => _step is null ? Source.GetElapsedTime(_start).TotalSeconds : _lastReal;

    /// <summary>Real milliseconds; wraps around after 49 days, so compare differences only.</summary>
    public static int Ticks => unchecked((int)(long)(RealSeconds * 1000));

    public static DateTimeOffset UtcNow => Source.GetUtcNow();

    /// <summary>Completes after a number of real milliseconds, in the middle of a frame. A cancelled delay throws.</summary>
    public static Task Delay(int milliseconds, CancellationToken cancel = default)
    {
        if (cancel.IsCancellationRequested) return Task.FromCanceled(cancel);
        if (milliseconds <= 0) return Task.CompletedTask;
        var done = new TaskCompletionSource();
        var cancelling = cancel.Register(() => MainThread.Post(() => done.TrySetCanceled(cancel)));
        Delays.Enqueue((done, cancelling), (RealSeconds + milliseconds / 1000.0, _delays++));
        return done.Task;
    }

    internal static void Advance(float seconds)
    {
        double now = RealSeconds + (_step ?? 0);
        RealDelta = (float)(now - _lastReal);
        _lastReal = now;
        Delta = Math.Clamp(_step ?? seconds, 0, LongestFrame);
        Time += Delta;
        Frame++;
    }

    /// <summary>Forgets all delays, and lets a minute pass, so that nothing counts as having just happened.</summary>
    internal static void Clear()
    {
        Delays.Clear();
        Time += 60;
    }

    internal static void EndDelays()
    {
        double now = RealSeconds;
        while (Delays.TryPeek(out var delay, out var due) && due.Item1 <= now)
        {
            Delays.Dequeue();
            delay.Cancelling.Unregister(); // the token often lives much longer
            delay.Done.TrySetResult();
        }
    }
}
