namespace Town.Test;

public sealed partial class JobQueue<T>
{
    /// <summary>One thread, which sleeps until it gets a job.</summary>
    sealed class ThreadItem
    {
        /// <summary>Never disposed: the owner may signal it while the thread is ending.</summary>
        readonly AutoResetEvent m_Event = new(false);
        volatile bool m_Abort;

        /// <summary>The next job. It is taken by an exchange, because the owner may cancel it at the same moment and put
        /// another one here.</summary>
        T? _given;

        public ThreadItem? NextActive;

        /// <summary>The job it was given last, for the owner.</summary>
        public T? Data { get; private set; }

        public ThreadItem() => new Thread(ThreadMainLoop) { Name = nameof(JobQueue<>) }.Start();

        void ThreadMainLoop()
        {
            while (!m_Abort)
            {
                m_Event.WaitOne();
                if (m_Abort) break;
                if (Interlocked.Exchange(ref _given, null) is { } job) Do(job);
            }
        }

        static void Do(T job)
        {
            try { job.Execute(); }
            catch (Exception failure)
            {
                job.AbortJob(); // else the owner would wait for it for ever
                Log.Error("a job", failure);
            }
        }

        public void StartJob(T job)
        {
            job.ResetJobState();
            Data = job;
            Volatile.Write(ref _given, job);
            m_Event.Set();
        }

        public void Abort()
        {
            m_Abort = true;
            Data?.AbortJob();
            m_Event.Set();
        }

        public void Reset()
        {
            Data = null;
            NextActive = null;
            Interlocked.Exchange(ref _given, null);
        }
    }
}
