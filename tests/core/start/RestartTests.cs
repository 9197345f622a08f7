/*
 * Restarts the game many times in one process and compares what is left with the state after the
 * first start. Timers and event handlers are counted in private lists of their managers, modules
 * are compared as objects, and memory is measured. A second test checks that repeated sounds still
 * play after a restart.
 */
using System.Collections;

namespace Town.Tests;

/// <summary>Restarting in the same process, as after a change of the language.</summary>
public sealed class RestartTests() : ClientTest(sampleWorld: true)
{
    static int Timers => ((ICollection)TimerManager.Instance.GetFieldEx("timerList")!).Count;

    static int Handlers =>
        ((Dictionary<string, List<EventManager.EventHandler>>)EventManager.Instance.GetFieldEx("event_handlers")!).Values
            .Sum(static list => list.Count);

    [Fact]
    public void Twenty_restarts_leave_nothing_behind()
    {
        Start();
        int timers = Timers;
        int handlers = Handlers;
        long early = 0L;
        for (int round = 1; round <= 20; round++)
        {
            var old = StartObject;
            var modules = ZOZire.Modules.ToArray();
            // Each round adds a timer and a handler that nobody removes. The restart has to drop
            // both, or the counts below grow by one a round.
            TimerManager.Instance.RepeatCallFunc(_ => { }, 1);
            EventManager.Instance.RegisterEvent(EventConfig.BAG_INFO_UPDATE, _ => { });
            EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART); // a second request in the same frame changes nothing
            Restart();
            Assert.False(old.Exists());
            Assert.Equal(modules.Length, ZOZire.Modules.Count);
            Assert.Empty(modules.Intersect(ZOZire.Modules));
            Assert.Equal((timers, handlers), (Timers, Handlers));
            // Growth during the first three rounds is not held against the game. Afterwards a
            // tenth more is allowed.
            if (round == 3) early = Memory();
        }
        Assert.InRange(Memory(), 0, early * 1.1);

        long Memory()
        {
            Step();
            return Machine.Memory();
        }
    }

    [Fact]
    public void A_sound_that_comes_again_and_again_is_heard_afterwards_too()
    {
        Start();
        for (int run = 0; run < 2; run++)
        {
            SoundManager.Instance.PlayRapidEffect("slot_spin");
            Step(30);
            // The second run matters: its sources must belong to the new SoundManager.
            SoundManager.Instance.PlayRapidEffect("slot_spin");
            Assert.Contains(SoundManager.Instance.Node.Components.OfType<SoundSource>(), static source => source.IsPlaying);
            Step(300);
            Restart();
        }
    }
}
