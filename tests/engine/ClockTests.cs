/*
 * Checks that a delay which has ended is not kept alive by its cancellation token, and that fixed
 * steps follow the clock through uneven frames.
 */
using System.Runtime.CompilerServices;

namespace Town.Tests;

public sealed class ClockTests : EngineTest
{
    [Fact]
    public void Who_has_waited_is_forgotten_though_he_could_have_been_stopped()
    {
        using var rest = new CancellationTokenSource();
        var waited = WaitOnce(rest.Token);
        Clock.Step = 0.1f;
        Step(3);
        Clock.Step = null;
        Machine.Memory();
        // The token source is still in use below, so a registration left on it would keep the task
        // alive.
        Assert.False(waited.IsAlive);

        var stopped = Clock.Delay(10_000, rest.Token);
        rest.Cancel();
        Step();
        Assert.True(stopped.IsCanceled);
    }

    [Fact]
    public void Fixed_steps_keep_up_with_the_time_however_slow_some_frames_are()
    {
        for (int i = 0; i < 40; i++)
        {
            FrameTime = i % 2 == 0 ? 0.017f : 1;
            Step();
        }
        Assert.InRange(Clock.Time - Clock.FixedTime, -0.001, Clock.FixedDelta + 0.001);
    }

    /// <summary>
    /// Must not be inlined, or the caller's stack could still hold the task.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference WaitOnce(CancellationToken cancel) => new(Clock.Delay(100, cancel));
}
