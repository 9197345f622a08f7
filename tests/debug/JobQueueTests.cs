/*
 * Checks how JobQueue shares jobs among its threads and reports their ends. The tests add jobs,
 * then call Update again and again from their own thread until an expected state is reached. Work
 * counts its runs and its reported ends, and its two events let a test hold a job in the middle of
 * its work, so that order and limits don't depend on timing.
 */
using Town.Test;

namespace Town.Tests;

public sealed class JobQueueTests
{
    sealed class Work(Action<Work> work) : JobItem
    {
        public readonly ManualResetEventSlim Begun = new(), May = new();
        /// <summary>
        /// Runs is raised on the queue's threads, hence the interlocked increment.
        /// </summary>
        public int Runs, Ends;

        protected override void DoWork()
        {
            Interlocked.Increment(ref Runs);
            Begun.Set();
            work(this);
        }

        public override void OnFinished() => Ends++;
    }

    /// <summary>
    /// Keeps its thread busy until May is set. The time limit ends the wait if a test never sets
    /// it.
    /// </summary>
    static Work Patient() => new(static job => Assert.True(job.May.Wait(TimeSpan.FromSeconds(120))));

    /// <summary>
    /// Calls Update before each look at the condition, as ends are reported only while the queue is
    /// being updated.
    /// </summary>
    static void Until(JobQueue<Work> queue, Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        queue.Update();
        return condition();
    }, TimeSpan.FromSeconds(120)));

    /// <summary>
    /// Zero threads still let one job run. With three, the fourth of the five jobs can begin only
    /// after one ends. Each job is released after the one before it was reported, which makes the
    /// order certain.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void So_many_jobs_run_at_a_time_and_the_others_wait_their_turn(int threads, int atATime)
    {
        using var queue = new JobQueue<Work>(threads);
        Work[] jobs = [.. Enumerable.Range(0, 5).Select(static _ => Patient())];
        var order = new List<Work>();
        queue.OnJobFinished += order.Add;
        foreach (var job in jobs) queue.AddJob(job);
        Assert.Equal(atATime, queue.CountActiveJobs());
        foreach (var job in jobs)
        {
            Until(queue, () => job.Begun.IsSet);
            job.May.Set();
            Until(queue, () => job.Ends == 1);
        }
        Assert.Equal(jobs, order);
    }

    [Fact]
    public void What_is_called_off_is_never_reported()
    {
        using var queue = new JobQueue<Work>(1);
        // The last job is a marker: on a single thread, its end shows that the queue has got past
        // both others.
        Work running = Patient(), waiting = Patient(), last = new(static _ => { });
        queue.AddJob(running);
        queue.AddJob(waiting);
        queue.AddJob(last);
        waiting.AbortJob();
        running.AbortJob();
        running.May.Set();
        Until(queue, () => last.Ends == 1);
        Assert.Equal((0, 0, 0), (running.Ends, waiting.Ends, waiting.Runs));
    }

    [Fact]
    public void Nobody_loses_or_repeats_a_job_when_others_are_called_off_at_the_same_moment()
    {
        const int COUNT = 100_000;
        using var queue = new JobQueue<Work>(4);
        var kept = new List<Work>();
        for (int i = 0; i < COUNT; i++)
        {
            var job = new Work(static _ => { });
            queue.AddJob(job);
            if (i % 3 == 0) kept.Add(job);
            else job.AbortJob();
            queue.Update();
        }
        Until(queue, () => queue.CountActiveJobs() == 0);
        // Jobs called off may have run or not, depending on the moment, so only the 33,334 kept
        // ones are checked.
        Assert.All(kept, static job => Assert.Equal((1, 1), (job.Runs, job.Ends)));
    }

    [Fact]
    public void A_job_that_fails_frees_its_thread()
    {
        using var queue = new JobQueue<Work>(1);
        Work bad = new(static _ => throw new InvalidDataException("on purpose")), good = new(static _ => { });
        queue.AddJob(bad);
        queue.AddJob(good);
        Until(queue, () => good.Ends == 1);
        Assert.Equal(0, bad.Ends);
    }

    [Fact]
    public void Other_threads_may_add_until_the_end()
    {
        var queue = new JobQueue<Work>(2);
        var job = new Work(static _ => { });
        var other = new Thread(() =>
        {
            queue.AddJobFromOtherThreads(null);
            queue.AddJobFromOtherThreads(job);
        });
        other.Start();
        other.Join();
        // Jobs from other threads aren't counted as active before the next Update.
        Assert.Equal(0, queue.CountActiveJobs());
        Until(queue, () => job.Ends == 1);
        queue.ShutdownQueue();
        Assert.Throws<InvalidOperationException>(() => queue.AddJob(job));
        Assert.Throws<InvalidOperationException>(() => queue.AddJobFromOtherThreads(job));
    }

    [Fact]
    public void Halves_of_halves_make_two()
    {
        using var queue = new JobQueue<TestJobQueue.CalcLimit2>(1);
        TestJobQueue.CalcLimit2 many = new() { count = 200 }, none = new() { count = 0 }, endless = new() { count = int.MaxValue };
        queue.AddJob(many);
        queue.AddJob(none);
        queue.AddJob(endless);
        // Endless has to be under way before it is called off, which also means that the only
        // thread is done with the two before it.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            queue.Update();
            return endless.IsStarted;
        }, TimeSpan.FromSeconds(120)));
        endless.AbortJob();
        queue.Update();
        Assert.Equal((2, 0, 0), (many.Result, none.Result, endless.Result));
    }
}
