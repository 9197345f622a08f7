using System.Collections.Concurrent;

namespace Town.Art;

/// <summary>
/// Drawing is split again and again: pictures, their photographs, rows of points. All of it is done by one crew, with a hand for each core:
/// whoever waits for others helps them, and nobody else begins another large picture meanwhile.
/// </summary>
public static class Crew
{
    static readonly ParallelOptions Same = new() { TaskScheduler = null }; // the one that is at work here already

    /// <summary>Whatever is split within this work stays with its crew.</summary>
    public static void Do(Action work)
    {
        var crew = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Environment.ProcessorCount).ConcurrentScheduler;
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, crew).GetAwaiter().GetResult();
    }

    public static void For(int count, Action<int> work) => Parallel.For(0, count, Same, work);

    /// <summary>One after the other in this order, each by whoever is free: nobody is left with a pile at the end.</summary>
    public static void Each<T>(IEnumerable<T> all, Action<T> work) =>
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), Same, work);

    public static TResult[] Each<T, TResult>(IReadOnlyList<T> all, Func<T, TResult> work)
    {
        var results = new TResult[all.Count];
        Each(Enumerable.Range(0, all.Count), i => results[i] = work(all[i]));
        return results;
    }
}
