/*
 * Restarts the client twenty times and checks after each round that the old start object, modules
 * and timers are gone and one event entry remains, then that memory has stayed level.
 */
namespace Town.Tests;

public sealed class RestartTests : ClientTest
{
    [Fact]
    public void Twenty_restarts_leave_nothing_behind()
    {
        Start();
        long early = 0;
        for (int round = 1; round <= 20; round++)
        {
            var (old, modules) = (StartObject, ZOZire.Modules.ToArray());
            TimerManager.Instance.RepeatCallFunc(_ => { }, 1);
            EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART); // a second wish in one frame changes nothing
            Restart();
            Assert.False(old.Exists());
            Assert.Equal(69, ZOZire.Modules.Count);
            Assert.Empty(modules.Intersect(ZOZire.Modules));
            Assert.Equal((0, 1), (Count(TimerManager.Instance, "timerList"), Count(EventManager.Instance, "event_handlers")));
            // Round three is the baseline, so what the first rounds allocate once doesn't count as
            // growth; the last reading may exceed it by a tenth.
            if (round == 3) early = Memory();
        }
        Assert.InRange(Memory(), 0, early * 1.1);

        static int Count(object owner, string list) => ((System.Collections.ICollection)owner.GetFieldEx(list)!).Count;

        long Memory()
        {
            Step();
            return GC.GetTotalMemory(forceFullCollection: true);
        }
    }
}
