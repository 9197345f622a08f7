namespace Town.Test;

/// <summary>
/// A thread pool: runs jobs on a fixed number of threads and hands each back to the owner's thread, which calls <see cref="Update"/> once a
/// frame. Only <see cref="AddJobFromOtherThreads"/> may be called elsewhere. The classes beside it show this and other things at work.
/// </summary>
[ForScripts]
public sealed partial class JobQueue<T> : IDisposable where T : JobItem
{
    readonly Queue<T> m_NewJobs = [];
    volatile bool m_NewJobsAdded;

    // Every thread is in one of these two; both are null after the shutdown.
    Stack<ThreadItem>? m_Threads = [];
    ThreadItem? m_Active;

    Queue<T>? m_Jobs = [];

    /// <summary>Raised after the job's own <see cref="JobItem.OnFinished"/>.</summary>
    public event Action<T>? OnJobFinished;

    public JobQueue(int threadCount)
    {
        for (int i = 0; i < Math.Max(threadCount, 1); i++) m_Threads.Push(new());
    }

    public int CountActiveJobs()
    {
        int count = 0;
        for (var worker = m_Active; worker is not null; worker = worker.NextActive) count++;
        return count;
    }

    Queue<T> Jobs => m_Jobs ?? throw new InvalidOperationException("AddJob not allowed. JobQueue has already been shutdown");

    public void AddJob(T? job)
    {
        var jobs = Jobs;
        if (job is null) return;
        jobs.Enqueue(job);
        ProcessJobQueue();
    }

    public void AddJobFromOtherThreads(T? job)
    {
        lock (m_NewJobs)
        {
            _ = Jobs;
            if (job is null) return;
            m_NewJobs.Enqueue(job);
            m_NewJobsAdded = true;
        }
    }

    public void Update()
    {
        CheckActiveJobs();
        ProcessJobQueue();
    }

    public void ProcessJobQueue()
    {
        if (m_Jobs is null) return;
        if (m_NewJobsAdded)
            lock (m_NewJobs)
            {
                while (m_NewJobs.TryDequeue(out var added)) m_Jobs.Enqueue(added);
                m_NewJobsAdded = false;
            }
        while (m_Threads is { Count: > 0 } idle && m_Jobs.TryDequeue(out var job))
        {
            if (job.IsAborted) continue;
            var worker = idle.Pop();
            worker.StartJob(job);
            worker.NextActive = m_Active;
            m_Active = worker;
        }
    }

    /// <summary>Takes back threads whose jobs are done. Cancelled jobs are never reported.</summary>
    public void CheckActiveJobs()
    {
        ThreadItem? before = null;
        for (var worker = m_Active; worker is not null;)
        {
            var next = worker.NextActive;
            var job = worker.Data!;
            if (!job.IsAborted && !job.IsDataReady)
            {
                before = worker;
                worker = next;
                continue;
            }
            if (!job.IsAborted)
            {
                job.OnFinished();
                OnJobFinished?.Invoke(job);
                if (m_Threads is null) return; // the queue has been shut down meanwhile
            }
            if (before is not null) before.NextActive = next;
            else if (m_Active == worker) m_Active = next;
            else // more jobs have begun meanwhile, and come before it
            {
                before = m_Active!;
                while (before.NextActive != worker) before = before.NextActive!;
                before.NextActive = next;
            }
            worker.Reset();
            m_Threads!.Push(worker);
            worker = next;
        }
    }

    public void ShutdownQueue()
    {
        for (var worker = m_Active; worker is not null; worker = worker.NextActive) worker.Abort();
        foreach (var worker in m_Threads ?? []) worker.Abort();
        foreach (var job in m_Jobs ?? []) job.AbortJob();
        lock (m_NewJobs)
        {
            m_Threads = null;
            m_Jobs = null;
            m_Active = null;
        }
    }

    public void Dispose() => ShutdownQueue();
}
