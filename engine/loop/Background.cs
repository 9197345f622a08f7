namespace Town.Engine;

/// <summary>Runs work on threads other than the game's. It is counted: while some is under way, tests hold the clock.</summary>
public static class Background
{
    static int _running;
    static long _turns;

    public static int Running => Volatile.Read(ref _running);

    public static Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    public static Task<T> Run<T>(Func<T> work) => Count(Task.Run(work));

    public static Task<T> Run<T>(Func<Task<T>> work) => Count(Task.Run(work));

    /// <summary>Counts a task until the game's thread has been told of its end.
    /// The returned task ends in a later frame, however quick the work was.</summary>
    public static Task<T> Count<T>(Task<T> task)
    {
        Interlocked.Increment(ref _running);
        long turn = Interlocked.Increment(ref _turns);
        var counted = new TaskCompletionSource<T>();
        task.ContinueWith(Finish, TaskScheduler.Default);
        return counted.Task;

        void Finish(Task<T> done)
        {
            MainThread.Post(() => counted.SetFromTask(done), turn);
            Interlocked.Decrement(ref _running);
        }
    }
}
