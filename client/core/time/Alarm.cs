namespace Town;

/// <summary>Does something after a while, for example to turn a button green once its wait is over.
/// Setting it again cancels the call before.</summary>
public sealed class Alarm
{
    int _timer = -1;

    /// <param name="seconds">Seconds until it rings; below 1 it never does.</param>
    public void Set(int seconds, Action ring)
    {
        Stop();
        if (seconds < 1) return;
        _timer = TimerManager.Instance.DelayCallFunc(_ =>
        {
            _timer = -1;
            ring();
        }, seconds);
    }

    public void Stop()
    {
        if (_timer >= 0) TimerManager.Instance.DestroyTimer(_timer);
        _timer = -1;
    }
}
