using System.Collections.Concurrent;

namespace Town.Art;

/// <summary>
/// A thread pool that splits drawing at several levels: pictures, their photographs, rows of pixels. One crew, with a thread for each core,
/// does all of it: a thread that waits for others helps them, and no extra thread begins another large picture meanwhile.
/// </summary>
public static class Crew
{
    static readonly ParallelOptions Same = new() { TaskScheduler = null }; // null: the scheduler that runs the caller

    /// <summary>Works on the items in order, with a crew of its own: whatever is split up within the work stays with that crew.
    /// The caller only waits. As one of the crew, it would keep its thread from the last large item.</summary>
    public static void Do<T>(IEnumerable<T> all, Action<T> work)
    {
        var crew = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Environment.ProcessorCount).ConcurrentScheduler;
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), new() { TaskScheduler = crew }, work);
    }

    public static void For(int count, Action<int> work) => Parallel.For(0, count, Same, work);

    /// <summary>Works on the items in order. Each thread takes the next one as soon as it is free: none ends up with a backlog.</summary>
    public static void Each<T>(IEnumerable<T> all, Action<T> work) =>
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), Same, work);

    public static TResult[] Each<T, TResult>(IReadOnlyList<T> all, Func<T, TResult> work)
    {
        var results = new TResult[all.Count];
        Each(Enumerable.Range(0, all.Count), i => results[i] = work(all[i]));
        return results;
    }
}
