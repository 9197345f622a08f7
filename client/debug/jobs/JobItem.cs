namespace Town.Test;

/// <summary>Work for a thread of its own. Long work has to check <see cref="IsAborted"/> now and then.</summary>
public abstract class JobItem
{
    protected volatile bool m_Abort;
    volatile bool m_Started, m_DataReady;

    public bool IsAborted => m_Abort;
    public bool IsStarted => m_Started;
    public bool IsDataReady => m_DataReady;

    /// <summary>Runs on the worker's thread.</summary>
    protected abstract void DoWork();

    /// <summary>Runs on the owner's thread, afterwards.</summary>
    public virtual void OnFinished() { }

    public void Execute()
    {
        m_Started = true;
        DoWork();
        m_DataReady = true;
    }

    public void AbortJob() => m_Abort = true;

    public void ResetJobState() => m_Started = m_DataReady = m_Abort = false;
}
