namespace Town.Server;

/// <summary>
/// A monotonic clock with the town's own time. It is the machine's, but it never runs back: if that clock was ahead once, the town goes on
/// from there until the machine has caught up. Nor does it know summer time: no day and no event begins twice, whatever becomes of the
/// clocks and wherever the player travels.
/// </summary>
sealed class TownClock
{
    /// <summary>Times are seconds in 32 bits, so a machine that shows <c>End</c> or later isn't believed.
    /// A new town on such a machine begins at <c>First</c>.</summary>
    static readonly DateTimeOffset End = new(2038, 1, 1, 0, 0, 0, default), First = new(2026, 1, 1, 0, 0, 0, default);

    /// <summary>When the clock leaps ahead, the machine may have slept for days. But mostly somebody has set it by mistake and soon puts it
    /// right, so such a leap counts only after a while. Mistakes are mostly of whole days or hours, so the limit lies in between.</summary>
    static readonly TimeSpan Leap = TimeSpan.FromHours(22.5), Doubt = TimeSpan.FromMinutes(3);

    readonly TimeProvider _machine;
    readonly State _town;
    Moment _last;

    /// <param name="Stamp">When that was, on a clock that nobody can set.</param>
    sealed record Moment(DateTimeOffset Time, long Stamp);

    [Kept("Town.Server.TownClock+TownTime")]
    sealed class TownTime
    {
        /// <summary>How many minutes the town is behind UTC. Never changes after the first start.</summary>
        public int timeZoneOffset;

        /// <summary>The latest second that the town has lived through, and what the machine's clock showed then.</summary>
        public long latest, machine;
    }

    /// <param name="lastLogin">The last login in a town that was played before it had a clock of its own; 0 in a new town.</param>
    public TownClock(TimeProvider machine, State town, Func<int> lastLogin)
    {
        _machine = machine;
        _town = town;
        var kept = town.Get<TownTime>();
        var now = machine.GetUtcNow();
        if (kept.latest == 0)
        {
            kept.latest = lastLogin() is > 0 and var login ? login : (now < End ? now : First).ToUnixTimeSeconds();
            kept.timeZoneOffset = -(int)machine.LocalTimeZone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(kept.latest)).TotalMinutes;
        }
        var latest = DateTimeOffset.FromUnixTimeSeconds(kept.latest);
        var left = DateTimeOffset.FromUnixTimeSeconds(kept.machine);
        // The machine is behind the town. Half of the time that nobody played counts: stamina comes back overnight, and the machine still
        // catches up. If it is more than a month, the machine's clock was wrong before.
        if (IsWrong(now, latest) && kept.machine > 0 && !IsWrong(now, left))
            latest += TimeSpan.FromDays(Math.Min((now - left).TotalDays, 30) / 2);
        _last = new(IsWrong(now, latest) ? latest : now, machine.GetTimestamp());
        TimeZoneOffset = kept.timeZoneOffset;
    }

    /// <summary>How many minutes the town's day is behind UTC: -480 if it was founded in Beijing.</summary>
    public int TimeZoneOffset { get; }

    public DateTimeOffset Now
    {
        get
        {
            var last = _last;
            var now = _machine.GetUtcNow();
            var since = _machine.GetElapsedTime(last.Stamp);
            var own = last.Time + since;
            return IsWrong(now, own) || (now - own > Leap && since < Doubt) ? own : now;
        }
    }

    /// <summary>Whether the machine can't be right: it is behind the town, or nearer to <c>End</c> than to the town, which would go on from
    /// there and reach the end before the machine has caught up. A town from before <c>First</c> believes it: until then the machine had no
    /// date at all.</summary>
    static bool IsWrong(DateTimeOffset machine, DateTimeOffset town) =>
        machine < town || machine >= End || (town >= First && machine - town > End - machine);

    /// <summary>Called once a second: the town's time will never again be earlier than now.</summary>
    /// <param name="time">The town's current time. It is saved once a minute.</param>
    public void Keep(DateTimeOffset time, bool atOnce = false)
    {
        var own = Now;
        var now = _machine.GetUtcNow();
        if (now - own < Leap) _last = new(own, _machine.GetTimestamp()); // else the last one shows how long the leap has lasted
        var kept = _town.Get<TownTime>();
        if (time.ToUnixTimeSeconds() - kept.latest < (atOnce ? 0 : MINUTE)) return;
        kept.latest = time.ToUnixTimeSeconds();
        kept.machine = now.ToUnixTimeSeconds();
    }
}
