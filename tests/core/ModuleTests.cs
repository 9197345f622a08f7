/*
 * Checks the registry of modules in ZOZire and what runs beside it: actions from other threads,
 * awaited work mixed with routines, and the question for storage. Each test calls Start first,
 * because the modules and managers exist only once the client is up, and most then run it frame by
 * frame. Exceptions thrown on purpose end up in the log, where ExpectError looks for them.
 */
namespace Town.Tests;

/// <summary>The registry of modules, and what runs beside them.</summary>
public sealed class ModuleTests : ClientTest
{
    public sealed class Late : ModuleBase
    {
        /// <summary>
        /// Static, as the registry makes the instance itself. It is not emptied, so a second test
        /// that creates Late would find "init" twice.
        /// </summary>
        public static readonly List<string> Log = [];

        public override void Init() => Log.Add("init");

        public override void OnUpdate() => throw new InvalidOperationException("no update today");

        public override void OnDestroy() => throw new InvalidOperationException("stays");
    }

    [Fact]
    public void A_module_is_made_once_and_replaced_in_its_place()
    {
        Start();
        Assert.Same(moduleUser, ZOZire.Create<ModuleUser>());
        var old = moduleTpl;
        int count = ZOZire.Modules.Count;
        moduleTpl = ZOZire.Replace<ModuleTemplate>();
        Assert.NotSame(old, moduleTpl);
        // Place 4, counted from 0, is that of ModuleTemplate in the start order; an append would
        // have moved it to the end. Changing that order means changing this number.
        Assert.Equal((count, 4), (ZOZire.Modules.Count, ZOZire.Modules.ToList().IndexOf(moduleTpl)));
    }

    [Fact]
    public void A_module_that_fails_starves_nobody_and_goes_like_the_others()
    {
        Start();
        // Late has to be registered before Next: its exception then comes first, and only so does
        // the update of Next prove that the loop went on.
        ZOZire.Replace<Late>();
        bool updated = false;
        ZOZire.Create<Next>().Updated = () => updated = true;
        Step();
        Assert.True(updated);
        ZOZire.Destroy();
        Assert.Empty(ZOZire.Modules);
        Assert.Equal(["init"], Late.Log);
        ExpectError("Late: InvalidOperationException: no update today");
        ExpectError("Late: InvalidOperationException: stays");
    }

    public sealed class Next : ModuleBase
    {
        public Action? Updated;

        public override void OnUpdate() => Updated?.Invoke();
    }

    [Fact]
    public void Actions_from_other_threads_run_in_order_and_outside_the_lock()
    {
        Start();
        Until(() => TaskManager.instance.Exists());
        var tasks = TaskManager.instance!;
        var done = new List<int>();
        var other = new Thread(() =>
        {
            tasks.AddMainThreadTasks(() =>
            {
                done.Add(1);
                var third = new Thread(() => tasks.AddMainThreadTasks(() => done.Add(3)));
                third.Start();
                third.Join(); // would wait for ever if the lock were held
            });
            tasks.AddMainThreadTasks(() => throw new InvalidOperationException("on purpose"));
            tasks.AddMainThreadTasks(() => done.Add(2));
        });
        other.Start();
        // Joining before the first Step puts all three actions in the queue before a frame can
        // take any, so the outcome does not depend on timing. The one added by the third thread
        // lands behind them.
        other.Join();
        Step();
        Assert.Equal([1], done); // after a failure the others wait
        Step();
        Assert.Equal([1, 2, 3], done);
        ExpectError("on purpose");

        tasks.AddMainThreadTasks(() => done.Add(4));
        tasks.ClearAllTasks();
        Step();
        // Still 3, since the action that would add 4 was cleared before a frame could run it.
        Assert.Equal(3, done.Count);
    }

    [Fact]
    public void Awaited_work_and_routines_wait_for_each_other()
    {
        Start();
        int frame = 0, after = 0;
        TaskRunner.Invoke(async () =>
        {
            await Wait.Seconds(0.05f);
            await Count(3);
            after = Clock.Frame;
        });
        Until(() => after > 0);
        // The awaiting code goes on in the very frame in which the routine ends, not one later.
        Assert.Equal(frame, after);

        TaskRunner.Invoke(static async () => await Task.FromException(new InvalidOperationException("seen in the log")));
        Step();
        ExpectError("seen in the log");

        System.Collections.IEnumerator Count(int frames)
        {
            for (int i = 0; i < frames; i++) yield return null;
            // The other direction: here the routine waits for a task, wrapped so that it can be
            // yielded.
            yield return Task.CompletedTask.AsEnum();
            frame = Clock.Frame;
        }
    }

    [Fact]
    public void Storage_is_asked_for_when_the_system_wants_it()
    {
        Start();
        bool? answer = null;
        App.RequestCrossStoragePermission("Pictures go there.", given => answer = given);
        // The answer arrives within the call, without a Step. Starting from null tells no answer
        // apart from a refusal.
        Assert.True(answer);
    }
}
