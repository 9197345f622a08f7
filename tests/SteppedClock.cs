/*
 * Replaces the system's time with a tick count that moves only when Now is set. Setting it stores
 * the new time, collects the due timers under the lock, then rings them outside it, earliest
 * first, on the setting thread. The list holds timers that wait: Change enters one, and Ring,
 * Dispose or a negative due time takes it out.
 */
namespace Town.Tests;

/// <summary>A fake clock: time only passes when a test says so, for client and server alike.</summary>
public sealed class SteppedClock : TimeProvider
{
    readonly Lock _lock = new();
    readonly List<Timer> _timers = [];
    long _now = Rehearsal.Begin.UtcTicks;

    public TimeZoneInfo Zone = TimeZoneInfo.Utc;

    /// <summary>How far the machine's clock is ahead of the real time, or behind it.</summary>
    public TimeSpan Wrong;

    /// <summary>The current time. However far it jumps, each timer that is due rings once.</summary>
    public DateTimeOffset Now
    {
        get => new(Volatile.Read(ref _now), TimeSpan.Zero);
        set
        {
            // The time is stored before any timer rings, since a periodic one counts its next turn
            // from Now: with a period of 1 s, a jump of 10 s rings it once and sets it to 11 s.
            Volatile.Write(ref _now, value.UtcTicks);
            Timer[] due;
            lock (_lock) due = [.. _timers.Where(timer => timer.Due <= value).OrderBy(static timer => timer.Due)];
            foreach (var timer in due) timer.Ring();
        }
    }

    /// <summary>
    /// Wrong shifts this reading alone; timestamps and timers go by Now.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => Now + Wrong;
    public override long GetTimestamp() => Volatile.Read(ref _now);
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override TimeZoneInfo LocalTimeZone => Zone;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    sealed class Timer(SteppedClock clock, Action callback) : ITimer
    {
        TimeSpan _period;

        public DateTimeOffset Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._lock)
            {
                clock._timers.Remove(this);
                if (dueTime < TimeSpan.Zero) return true;
                Due = clock.Now + dueTime;
                _period = period;
                clock._timers.Add(this);
                return true;
            }
        }

        public void Ring()
        {
            lock (clock._lock)
            {
                // An earlier callback of the same jump may have disposed this timer; it then stays
                // silent.
                if (!clock._timers.Remove(this)) return;
                if (_period > TimeSpan.Zero) Change(_period, _period);
            }
            callback();
        }

        public void Dispose()
        {
            lock (clock._lock) clock._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
