/*
 * Drives the shared TimerManager by hand, frame by frame, and compares what its callbacks have
 * written to a log. Tick advances time without a real clock, and Take returns the log and empties
 * it, so each check sees only what came since the last one.
 */
namespace Town.Tests;

/// <summary>Calls that come later, once or again and again.</summary>
public sealed class TimerTests : EngineTest
{
    readonly List<string> _log = [];

    static TimerManager Timers => TimerManager.Instance;

    static void Tick(float dt, int frames = 1)
    {
        for (int i = 0; i < frames; i++) Timers.Tick(dt);
    }

    void Note(float elapsed) => _log.Add($"{elapsed}");

    string Take()
    {
        string all = string.Join(" ", _log);
        _log.Clear();
        return all;
    }

    [Fact]
    public void A_delayed_call_comes_one_frame_after_its_time()
    {
        Timers.DelayCallFunc(Note, 0.5f);
        // 0.6 seconds have passed, more than the 0.5 asked for, yet the call waits for the fourth
        // frame.
        Tick(0.2f, 3);
        Assert.Equal("", Take());
        Tick(0.2f);
        Assert.Equal("0", Take());
        Tick(0.2f, 5);
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_repeated_call_ticks_at_once_then_every_interval_until_its_duration_is_over()
    {
        Timers.RepeatCallFunc(Note, 1, 3, () => _log.Add("begin"), () => _log.Add("end"));
        var passes = new List<string>();
        for (int pass = 1; pass <= 16; pass++)
        {
            Tick(0.25f);
            if (Take() is { Length: > 0 } heard) passes.Add($"{pass}: {heard}");
        }
        // Passes are 0.25 seconds long, so the interval of 1 takes four of them. The duration of 3
        // is reached at pass 13, and the end follows one pass later.
        Assert.Equal(["1: begin 0", "5: 1", "9: 1", "13: 1", "14: end"], passes);
    }

    [Fact]
    public void The_newest_timer_comes_first_and_what_a_callback_starts_waits_for_the_next_frame()
    {
        Timers.DelayCallFunc(_ => _log.Add("old"), 0);
        Timers.DelayCallFunc(_ =>
        {
            _log.Add("new");
            Timers.DelayCallFunc(_ => _log.Add("later"), 0);
        }, 0);
        Tick(0.1f);
        Assert.Equal("new old", Take());
        Tick(0.1f);
        Assert.Equal("later", Take());
    }

    [Fact]
    public void A_destroyed_timer_ends_in_the_next_frame_even_if_it_never_began()
    {
        int waiting = Timers.StartTimer(Note, 0, 9, 1, 0, () => _log.Add("begin"), () => _log.Add("end"));
        Timers.DestroyTimer(waiting);
        // DestroyTimer only marks the end; the callback waits for the next frame. Destroying the
        // ended timer again does nothing.
        Assert.Equal("", Take());
        Tick(0.1f, 2);
        Assert.Equal("end", Take());
        Timers.DestroyTimer(waiting);
        Tick(0.1f);
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_timer_that_fails_ticks_again_and_the_others_go_on()
    {
        int ticks = 0;
        Timers.RepeatCallFunc(_ => _log.Add("good"), 0);
        Timers.RepeatCallFunc(_ => _log.Add(ticks++ == 0 ? throw new InvalidOperationException("broken tick") : "again"), 0);
        Timers.StartTimer(_ => throw new InvalidOperationException("broken call"), 0, 0, 1, 0, null,
            () => throw new InvalidOperationException("broken end"));
        Tick(0.1f, 4);
        // The newer timer comes first in a frame. Its first tick throws and leaves no text, so
        // only "good" is heard in frame one.
        Assert.Equal("good again good again good again good", Take());
        foreach (string part in (string[])["broken tick", "broken call", "broken end"]) ExpectError(part); // each of them only once
    }

    [Fact]
    public void A_callback_may_end_all_timers()
    {
        int first = Timers.RepeatCallFunc(Note, 0, 0, null, () => _log.Add("old ends"));
        Timers.StartTimer(_ => Timers.Destroy(), 0, 0, 1, 0, null, () => _log.Add("new ends"));
        Tick(0.1f, 3);
        // The newest timer clears everything before the older one's turn, so Note never runs, but
        // both end callbacks do.
        Assert.Equal("old ends new ends", Take());
        // Numbers go on rising after Destroy, so an old one can't hit a new timer.
        Assert.True(Timers.DelayCallFunc(Note, 0) > first);
    }

    public override void Dispose()
    {
        // The manager outlives the test, and leftover timers would run in the next one.
        Timers.Destroy();
        base.Dispose();
    }
}
